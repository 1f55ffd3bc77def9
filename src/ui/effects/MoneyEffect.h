#pragma once
#include <string>
#include <vector>

#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"

namespace PvMobile {

/// An amount in a bitmap font, whose digits can jump one after another from the right.
class MoneyEffect : public engine::Node {
public:
    static MoneyEffect* Create(std::int64_t value, const std::string& font, int spacing, int minDigits) {
        return engine::Make<MoneyEffect>(value, font, spacing, minDigits);
    }
    using Node::Init;
    bool Init(std::int64_t value, const std::string& font, int spacing, int minDigits);

    void SetValue(std::int64_t value);
    void JumpMoney();

private:
    void CountDigits(std::int64_t value);
    void CountArtDigits();

    std::vector<int> m_digits;  // starts with the last digit
    std::vector<engine::Strong<engine::BitmapText>> m_labels;
    std::string m_font;
    engine::Size m_digitSize;
    float m_spacing = 0;
    std::size_t m_minDigits = 1;
};

}

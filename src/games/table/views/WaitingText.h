#pragma once
#include <array>

#include "engine/tree/Node.h"
#include "ui/View.h"

namespace Table {

/// A text that says what the player is waiting for, followed by animated dots. The node's position is that of the text's anchor. Hidden at
/// first.
class WaitingText : public engine::Node {
public:
    using Dots = std::array<const char*, 4>;
    static constexpr Dots kDots{"", ".", ". .", ". . ."}, kWideDots{"", "．", "．．", "．．．"};

    static WaitingText* Create(const PvMobile::ui::Look& look, float interval = 0.7f, const Dots& dots = kDots) {
        return engine::Make<WaitingText>(look, interval, dots);
    }
    using Node::Init;
    bool Init(const PvMobile::ui::Look& look, float interval, const Dots& dots);

    void Show(const std::string& text);
    void Hide();

private:
    void UpdateWaitDot();

    engine::Strong<engine::Label> m_text, m_dots;
    Dots m_steps{};
    float m_interval = 0;  // seconds
    std::size_t m_count = 0;
};

}

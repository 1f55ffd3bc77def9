#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// The message line, which shows the table's notices.
class UserNotifiedMessage : public engine::Node {
public:
    bool Init() override;

    void showTips(bool show, const std::string& text);  // an empty text leaves the old one on the line
    bool IsShowing() const { return m_bar->IsVisible(); }
    const std::string& LastText() const { return m_last; }

private:
    engine::Strong<engine::Node> m_bar, m_ground, m_text;
    std::string m_last;
};

}

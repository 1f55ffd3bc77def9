#include "games/mahjong/views/hud/UserNotifiedMessage.h"

#include "core/time/TickClock.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Scene.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

namespace {

constexpr int kReadingTag = 1;

}

bool UserNotifiedMessage::Init() {
    Node& root = LoadScene(GameFile("Csd/Play/Message/Message.csb"));
    AddChild(&root);
    m_bar = NodeIn(root, "TipsAutoPlay");
    m_bar->SetVisible(false);
    m_bar->SetX(PvMobile::DisplayFix::Center().x);
    m_ground = NodeIn(*m_bar, "BlackBg");
    m_text = NodeIn(*m_bar, "TipTxt");
    return true;
}

void UserNotifiedMessage::ShowRuleNotice(const std::string& text) {
    showTips(true, text);
    m_isRuleNotice = true;
    m_shownAt = Velkor::TickClock::Now();
}

void UserNotifiedMessage::EndRuleNotice() {
    constexpr float kReading = 3;
    if (!m_isRuleNotice) return;
    StopActionByTag(kReadingTag);  // it may have ended before
    const float shown = static_cast<float>(Velkor::TickClock::Now() - m_shownAt) / 1000;
    RunLater(*this, std::max(0.0f, kReading - shown), {this, [this] { showTips(false, ""); }}, kReadingTag);
}

void UserNotifiedMessage::showTips(bool show, const std::string& text) {
    StopActionByTag(kReadingTag);
    m_isRuleNotice = false;
    m_bar->SetVisible(show);
    m_last = text;
    if (text.empty()) return;
    PvMobile::WriteText(m_text, text);
    m_ground->SetContentSize({m_text->ContentSize().width + 40, m_ground->ContentSize().height});
}

}

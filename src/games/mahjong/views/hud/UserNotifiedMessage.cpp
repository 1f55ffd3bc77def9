/*
 * Loads the message bar hidden and centred across the screen, then shows or hides it and fits its
 * background to the text.
 */
#include "games/mahjong/views/hud/UserNotifiedMessage.h"

#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Scene.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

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

void UserNotifiedMessage::showTips(bool show, const std::string& text) {
    m_bar->SetVisible(show);
    // Noted even when empty, so `LastText` can differ from what the line still shows.
    m_last = text;
    if (text.empty()) return;
    PvMobile::WriteText(m_text, text);
    // Measures the text just written, so it must come after `WriteText`.
    m_ground->SetContentSize({m_text->ContentSize().width + 40, m_ground->ContentSize().height});
}

}

/*
 * Shows a help text over the screen, with a title bar and a close button built from a table of
 * rows. Init makes this frame and hides the layer. The first ShowHelpView loads the text into a
 * panel, and later ones reuse that panel. Showing also enables the panel and hides the keyboards,
 * and HideHelpView, which the close button calls, undoes all three.
 */
#include "login/HelpView.h"

#include "app/device/KeyboardMgr.h"
#include "app/text/MultiLanguage.h"
#include "engine/Loop.h"
#include "engine/system/Files.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/ScrollPanel.h"

namespace PvMobile {
namespace {

constexpr engine::Rgba SCROLL_BG_COLOR{255, 250, 235, 255};
// Compared with the number of the current language. A language with neither number gets an empty
// suffix.
constexpr int kEnglish = 8, kSimplifiedChinese = 3;

// clang-format off
const ui::Rows kRows{"CommonResource/Register/Pics/", {
    {"ground", ui::Picture,  "RegisterBg.png",                  "", ui::kCentre},
    {"bar",    ui::Picture,  "Titlebar.png",                    "", ui::kTop,      {.anchor = ui::kTop}},
    {"title",  ui::Text,     "STRING_TITLE_HELP",               "", ui::kTop,      {.anchor = ui::kTop, .size = 36, .font = "Helvetica"}},
    {"close",  ui::MenuItem, "RegisterCancel{Normal,Push}.png", "", ui::kRightTop, {.anchor = ui::kRightTop, .offset = {-10, 0}}},
}};
// clang-format on

std::string LanguageSuffix() {
    const auto language = static_cast<int>(MultiLanguage::GetCurrentLanguage());
    return language == kEnglish ? "_en" : language == kSimplifiedChinese ? "_chs" : "";
}

}

HelpView::HelpView() = default;
HelpView::~HelpView() = default;

bool HelpView::Init() {
    if (!Layer::Init()) return false;
    SetTakesTouches(true);
    m_view.Build(*this, kRows);
    m_view.OnClick("close", {this, &HelpView::HideHelpView});
    SetVisible(false);
    return true;
}

void HelpView::AddTextPanel() {
    const engine::Size screen = engine::Screen::VisibleSize();
    // Tries the file of the player's language first and the plain one second: for number 3 that is
    // help_chs.txt, then help.txt. Once a panel exists, the second pass is skipped.
    for (const std::string& suffix : {LanguageSuffix(), std::string()}) {
        const std::string file = "CommonResource/Login/help" + suffix + ".txt";
        if (m_textPanel || !engine::Files::Exists(file)) continue;
        m_textPanel = ScrollPanel::CreateTextPanelWithFile(file, "Helvetica", 28, engine::kBlack,
                                                           {screen.width * 0.87f, screen.height * 0.8f}, SCROLL_BG_COLOR);
    }
    if (!m_textPanel) return;
    const engine::Size panel = m_textPanel->ContentSize();
    const float below = screen.height - m_view.Node("bar").ContentSize().height;
    // Centres the panel across the screen and in the height left under the bar. With a screen 1000
    // high, a bar of 100 and a panel of 800, it sits (900 - 800) / 2 = 50 above the lower edge.
    m_textPanel->SetPosition(engine::Screen::VisibleOrigin() + engine::Vec2{screen.width - panel.width, below - panel.height} * 0.5f);
    m_textPanel->SetIsEnable(false);
    AddChild(m_textPanel);
}

void HelpView::ShowHelpView() {
    if (!m_textPanel) AddTextPanel();  // not in Init, since drawing the glyphs takes time
    if (m_textPanel) m_textPanel->SetIsEnable(true);
    SetVisible(true);
    KeyboardMgr::Instance()->HideKeyboards();
}

void HelpView::HideHelpView() {
    if (m_textPanel) m_textPanel->SetIsEnable(false);
    SetVisible(false);
    KeyboardMgr::Instance()->ShowKeyboards();
}

}

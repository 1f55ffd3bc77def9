/*
 * Builds the result page under a root node that the owner passes in, and places the players' lines
 * on it. `Build` has to come first, because `Page`, `AddLine` and `ShowChoice` look up nodes by
 * the names given there. `ShowChoice` can then hide the headings and buttons while the page, its
 * title and the lines stay.
 */
#include "games/table/views/FinalSheet.h"

#include "engine/widgets/LookItem.h"
#include "games/table/views/Idioms.h"

namespace Table {

using namespace PvMobile;

void FinalSheet::Build(engine::Node& root, const FinalSheetLook& look, bool mayContinue, engine::Slot onContinue, engine::Slot onLeave) {
    constexpr ui::Look kHeading = Bold(35, {20, 180, 221}, ui::kBlack);
    // Without "continue", the leave button takes the middle.
    const engine::Vec2 leavePlace{mayContinue ? 0.375f : 0.5f, 0.09f};
    // clang-format off
    m_view.Build(root, {"CommonResource/CommonGameUI/Result/", {
        {"page",         ui::Picture,  "/CommonResource/Lobby/LobbyBg.png",    "",               ui::kCentre},
        {"title",        ui::Picture,  "FinalResult_Title.png",                look.titleParent, {0.5f, look.titleY}, {.anchor = ui::kTop}},
        {"nameHeading",  ui::Text,     "暱稱",                                 "page",           {0.285f, 0.765f},    kHeading},
        {"coin",         ui::Picture,  "AwardIcoin.png",                       "page",           {0.492f, 0.765f},    {.scale = 0.6f}},
        {"totalHeading", ui::Text,     "本場結算",                             "page",           {0.570f, 0.765f},    kHeading},
        {"thirdHeading", ui::Text,     look.thirdHeading,                      "page",           {0.755f, 0.765f},    kHeading},
        {"leaveGame",    ui::MenuItem, "result_btn_leave_{dark,light}.png",    "",               leavePlace,          {.z = 2}},
        {"continue",     ui::MenuItem, "result_btn_continue_{dark,light}.png", "",               {0.625f, 0.09f},     {.z = 2}},
    }});
    // clang-format on
    m_view.OnClick("continue", std::move(onContinue));
    m_view.OnClick("leaveGame", std::move(onLeave));
    // The touch areas reach beyond the buttons by a quarter of the width on both sides and half
    // the height above and below: -0.25 + 1.5 = 1.25, and -0.5 + 2 = 1.5.
    for (const char* button : {"continue", "leaveGame"}) m_view.MenuItem(button).SetTouchArea({-0.25f, -0.5f, 1.5f, 2});
    // Has to be set before `ShowChoice` reads it. It keeps later calls with true from showing
    // "continue" when the game can't go on.
    m_mayContinue = mayContinue;
    ShowChoice(true);
}

void FinalSheet::AddLine(FinalLine& line, int index) {
    // A line is as large as the page and has its content at half the height, so it is moved by the
    // difference: index 0 by 0.678 - 0.5 = 0.178 of the height, index 2 by 0.396 - 0.5 = -0.104.
    line.SetPosition(DisplayFix::Percent(&Page(), {0.15f, HeightOf(index) - 0.5f}));
    Page().AddChild(&line, 2, "finalRow" + std::to_string(index));
}

void FinalSheet::ShowChoice(bool on) {
    m_view.Show("continue", on && m_mayContinue);
    for (const char* name : {"leaveGame", "nameHeading", "coin", "totalHeading", "thirdHeading"}) m_view.Show(name, on);
}

}

/*
 * Builds the plate from one table of named rows and then changes single rows by those names. The
 * stake line and the win line have the same place under `figures`, so `ChangeICoinType` shows one
 * and hides the other. Writing a number doesn't switch the lines, so a win can be written while
 * its line is still hidden. `Init` has to run before the other methods, since they look up rows
 * that it creates.
 */
#include "games/dragon/views/FigurePanel.h"

#include "games/dragon/views/Assets.h"
#include "games/table/views/Idioms.h"

namespace DragonShoot {

namespace ui = PvMobile::ui;

namespace {

constexpr ui::Look kTitle{.size = 22, .colour = {185, 176, 220}}, kFigure{.size = 24, .colour = {255, 217, 102}};
constexpr char kCoin[] = "/CommonResource/CommonUI/UserInfo/CommonUI_User_Coin.png";

// clang-format off
const ui::Rows kRows{"Lua/CrossCommonResource/Info/", {
    {"figures",   ui::Mirrored,   "iCoin_Bg.png",  "",          {0.5f, 0.12f}},
    {"stakeLine", ui::Node,       "",              "figures",   ui::kCentre,     {.box = {500, 146}}},
    {"betTitle",  ui::Text,       "下注",          "stakeLine", {0.18f, 0.61f},  kTitle},
    {"stake",     ui::Text,       "0",             "stakeLine", {0.38f, 0.61f},  kFigure},
    {"postTitle", ui::Text,       "撞柱金",        "stakeLine", {0.53f, 0.61f},  kTitle},
    {"post",      ui::Text,       "0",             "stakeLine", {0.78f, 0.61f},  kFigure},
    {"winLine",   ui::Node,       "",              "figures",   ui::kCentre,     {.box = {500, 146}, .hidden = true}},
    {"winIcon",   ui::Picture,    "Icon_Win.png",  "winLine",   {0.39f, 0.61f}},
    {"leftStar",  ui::Picture,    "Icon_Star.png", "winLine",   {0.16f, 0.61f}},
    {"rightStar", ui::Picture,    "Icon_Star.png", "winLine",   {0.84f, 0.61f}},
    {"win",       ui::BitmapText, "0",             "winLine",   {0.605f, 0.66f}, {.font = Table::kWinFont, .scale = 0.6f}},
    {"coin",      ui::Picture,    kCoin,           "figures",   {0.3f, 0.35f},   {.anchor = ui::kLeft, .scale = 0.8f}},
    {"money",     ui::Text,       "0",             "figures",   {0.52f, 0.35f},  {.size = 28}},
}};
// clang-format on

}

bool FigurePanel::Init() {
    m_view.Build(*this, kRows);
    return true;
}

void FigurePanel::ShowRoomIcon(std::uint8_t roomKind) {
    // A kind other than the two tested here gets the small dragon, so `SmallDragon` needs no test
    // of its own.
    const char* icon = roomKind == RoomKind::HappyDragon ? "iCoin_HappyDragon.png"
                       : roomKind == RoomKind::BigDragon ? "iCoin_BigDragon.png"
                                                         : "iCoin_SmallDragon.png";
    // The row goes into the same view as the plate because its parent `figures` is looked up
    // there. The file name also serves as the row's name.
    m_view.Build(*this, {GameFile("Table/"), {{icon, ui::Picture, icon, "figures", {0.5f, 0.87f}}}});
}

void FigurePanel::ChangeICoinType(ICOIN_TYPE type) {
    m_view.Show("stakeLine", type != ICOIN_WIN);
    m_view.Show("winLine", type == ICOIN_WIN);
}

void FigurePanel::ShowStake(std::int64_t stake) {
    for (const char* name : {"stake", "post"}) m_view.Write(name, std::to_string(stake));
}

void FigurePanel::PulseStake() {
    for (const char* name : {"stake", "post"}) Table::Pulse(m_view.Node(name), 1.5f, 0.2f);
}

void FigurePanel::UpdateMoney(std::int64_t money) {
    // The number is kept beside the text, so that `ShownMoney` can return it without reading the
    // label back.
    m_ShownMoney = money;
    Table::WriteMoney(m_view, money);
}

void FigurePanel::UpdateWin(std::int64_t win) {
    m_WinShown = win;
    m_view.Write("win", std::to_string(win));
}

}

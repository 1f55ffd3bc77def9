/*
 * Fills a list cell from a table of named parts and then shows or hides its marks according to the
 * game's record. All parts hang from "body", and the marks hang from the picture, so moving the
 * body moves everything. The picture is requested from the web, with a local one in its place from
 * the start. A "new" or "hot" mark also gets an endless animation.
 */
#include "lobby/menus/LobbyGameCell.h"

#include "app/settings/AppConstants.h"
#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/trace/ExceptionCatcher.h"
#include "engine/motion/Action.h"
#include "engine/pictures/SpriteFrame.h"
#include "net/records/PrizeCode.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

constexpr engine::Size kSize{200, 240};
constexpr ui::WebPictures kGamePictures{"LobbyGameUrl", LOBBY_GAME_URL, "LobbyGame"};

// clang-format off
const ui::Rows kRows{"CommonResource/CommonUI/LobbyGame/", {
    {"body",    ui::Node,       "",                                   "",        ui::kCentre,    {.box = kSize}},
    {"picture", ui::WebPicture, "CommonUI_LobbyGame_None.png",        "body",    {0.5f, 0.62f},  {.box = {150, 150}}},
    {"name",    ui::Text,       "",                                   "body",    {0.5f, 0.22f},  {.size = 28}},
    {"text",    ui::Text,       "",                                   "body",    {0.5f, 0.08f},  {.size = 20, .colour = {185, 176, 220}}},
    {"hotNew",  ui::Picture,    "CommonUI_LobbyGame_New_01.png",      "picture", {0.1f, 0.95f}},
    {"gold",    ui::Picture,    "CommonUI_LobbyGame_Prize_Gold.png",  "picture", {0.95f, 0.95f}},
    {"missing", ui::Picture,    "CommonUI_LobbyGame_Uninstall.png",   "picture", {0.92f, 0.1f}},
    {"hd",      ui::Picture,    "CommonUI_LobbyGame_HD.png",          "picture", {0.12f, 0.1f}},
}};
// clang-format on

bool IsGold(const std::string& prizeCode) {
    bool isGold = false;
    // The result starts as false and is only set once the code has been read, so a prize code that
    // throws counts as not gold.
    Velkor::ExceptionCatcher<void>([&] { isGold = Pv2::PrizeCode(prizeCode).IsGold(); });
    return isGold;
}

}

bool LobbyGameCell::Init(const LobbyGameCellEntry& entry) {
    if (!BaseCell::Init()) return false;
    const LobbyGameData& game = entry.game;
    // Comes before Build, because the body is placed at the centre of the cell's size at that
    // moment.
    SetContentSize(DisplayFix::Points(kSize));
    m_view.Build(*this, kRows);
    ui::LoadWebPicture(m_view.WebPicture("picture"), kGamePictures, game.fileName);
    m_view.Write("name", game.appName);
    m_view.Write("text", entry.text);
    m_view.Show("gold", IsGold(game.prizeCode));
    m_view.Show("missing", !entry.isInstalled);
    // Looks for capital "HD" anywhere in the name; "hd" doesn't count.
    m_view.Show("hd", game.appName.find("HD") != std::string::npos);

    // Any other value hides the mark, and then no animation is started on it either.
    const bool isMarked = game.hotNew == MARK_NEW || game.hotNew == MARK_HOT;
    m_view.Show("hotNew", isMarked);
    if (isMarked)
        RunAnimation(m_view.Picture("hotNew"),
                     game.hotNew == MARK_NEW ? "CommonUI_LobbyGame_New_%02d.png" : "CommonUI_LobbyGame_Hot_%02d.png");
    return true;
}

// Widens the cell without stretching its contents. The body keeps the position it was given, so it
// has to be centred again.
void LobbyGameCell::SetCellWidth(float width) {
    SetContentSize({width, ContentSize().height});
    m_view.Node("body").SetPosition(DisplayFix::Center(this));
}

void LobbyGameCell::RunAnimation(engine::Sprite& sprite, const std::string& pattern) {
    std::vector<engine::Strong<engine::SpriteFrame>> frames;
    for (const int number : {1, 2}) {
        // The pattern ending in "New_%02d.png" gives New_01.png and New_02.png. A picture that
        // can't be found is skipped, and if both are, the sprite keeps the one it has.
        if (auto* frame = engine::SpriteFrames::FrameOrFile(kRows.folder + Velkor::Sprintf(pattern, number))) frames.emplace_back(frame);
    }
    if (!frames.empty()) sprite.RunAction(engine::Forever(engine::Animate(engine::FrameAnimation::Create(std::move(frames), 0.5f))));
}

}

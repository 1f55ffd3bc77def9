/*
 * Builds and updates what surrounds the table: a panel per seat, the opponents' countdowns, the
 * info bar and the door cards. `Init` creates the nodes and `Reset` blanks them; `Initialize` then
 * fills the panels from the `PlayerManager`, which is only read here. `m_isReady` holds back
 * `SetFadeEffect` until there is something to show, and `m_isShowFinalResult` keeps later updates
 * away from the final result. Seat 0 is the local player and has no countdown, so loops over the
 * countdowns start at seat 1.
 */
#include "games/zavir13/views/ProfileManager.h"

#include "core/Random.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "games/table/views/Idioms.h"
#include "games/zavir13/stage/PlayerManager.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/DoorCards.h"
#include "ui/effects/CountDownBar.h"

namespace Zavir13 {

using namespace engine;
using Table::kSeats;
using Table::SeatMarks;

namespace {

const std::string kFolder = "CommonResource/CommonGameUI/PlayerInfo/";

constexpr Table::SeatLook kSeatLook = {
    .owner = "ProfileManager",
    .places = {{{0.15f, 0.26f}, {0.82f, 0.79f}, {0.5f, 0.9f}, {0.18f, 0.79f}}},
    .scales = {0.8f, 0.58f, 0.58f, 0.58f},
    .avatarZ = 12900,
};
constexpr Vec2 kPanelPlaces[kSeats] = {{0.5f, 0.305f}, {0.82f, 0.56f}, {0.5f, 0.67f}, {0.18f, 0.56f}};
constexpr float kTextWidth = 0.66f;  // fraction of a panel's width, so that a long amount doesn't cover the coin

// The panel must have been built before, because the limit is measured on it. A panel 200 wide
// leaves 0.66 * 200 = 132 for the text.
void WriteOnPanel(ui::View& view, const char* name, const std::string& text) {
    Table::WriteToFit(view, name, text, kTextWidth * view.Node("panel").ContentSize().width);
}

}

ProfileManager::ProfileManager() = default;
ProfileManager::~ProfileManager() { Velkor::Trace::WriteInfo("ProfileManager::clear"); }

bool ProfileManager::Init(std::shared_ptr<const PlayerManager> players) {
    if (!SeatLayer::Init(kSeatLook)) return false;
    m_playerManager = std::move(players);
    for (int seat = 0; seat < kSeats; ++seat) CreatePlayerInfo(seat);
    for (int seat = 1; seat < kSeats; ++seat) CreateCountdown(seat);
    CreateInfoBar();
    m_doorCards = DoorCards::Create();
    AddChild(m_doorCards, 0, "doorCards");
    // This has to be the last step, because `Reset` uses everything created above: the texts, the
    // countdowns, the info bar and the door cards.
    Reset();
    return true;
}

void ProfileManager::CreatePlayerInfo(int seat) {
    ui::View& view = m_seats[seat].view;
    const char* ground = seat == 0 ? "IMG_SELF_PLAYER_INFO_BG.png" : "IMG_OTHER_PLAYER_INFO_BG.png";
    // This sprite serves only to measure the picture. The nine-slice plate below is made larger
    // than that, by 1.2 in width and 1.35 in height.
    const Size plate = Sprite::Create(kFolder + "IMG_NICKNAME_BG.png")->ContentSize() * Screen::ContentScale();
    // clang-format off
    view.Build(*this, {kFolder, {
        {"panel",      ui::Picture,   ground,                "",      kPanelPlaces[seat], {.z = 3, .hidden = true}},
        {"plate",      ui::NineSlice, "IMG_NICKNAME_BG.png", "panel", {0.50f, 0.70f},     {.box = {1.2f * plate.width, 1.35f * plate.height}}},
        {"nickname",   ui::Text,      "",                    "plate", ui::kCentre,        Bold(30, {240, 240, 240})},
        {"cumulation", ui::Text,      "",                    "panel", {0.50f, 0.40f},     Bold(34, {255, 180, 0})},
        {"money",      ui::Text,      "",                    "panel", {0.56f, 0.17f},     Bold(34)},
        {"coin",       ui::Picture,   "/CommonResource/CommonGameUI/Result/AwardIcoin.png", "panel", {0.14f, 0.17f}, {.scale = 0.6f}},
    }});
    // clang-format on
    AddToPeek(view.Node("panel"));
}

// The clock's ring surrounds the avatar.
void ProfileManager::CreateCountdown(int seat) {
    auto& countdown = m_seats[seat].countdown = PvMobile::CountDownBar::Create();
    countdown->SetPosition(DisplayFix::Percent(kSeatLook.places[seat]));
    AddChild(countdown, -2, "countdown" + std::to_string(seat));
    ui::View& view = m_seats[seat].view;
    view.Build(*this, {kEffectFolder, {{"extended", ui::Picture, "to_extend.png", "", {}, {.z = 12910, .hidden = true}}}});
    // The mark's place depends on the countdown's size and position, so it is set here and not in
    // the row above: half the countdown's height below its position.
    view.Node("extended").SetPosition(countdown->Position() - countdown->ContentSize().At(0, 0.5f));
}

void ProfileManager::CreateInfoBar() {
    constexpr ui::Look kLetters = Bold(30, {243, 234, 172});
    // The bar gets half of the picture's height. Before scaling, a picture 100 high gives a bar of
    // 50 and a shade of 0.62 * 50 = 31, and the texts at 0.28 * 50 = 14 lie near the middle of
    // that shade.
    const float height = Sprite::Create(kFolder + "IMG_PLAYERINFO_TIP_BG.png")->ContentSize().height / 2;
    const Size bar = Size{Screen::VisibleSize().width, height} * Screen::ContentScale();
    // clang-format off
    m_infoBar.Build(*this, {kFolder, {
        {"infoBar",   ui::Node,    "",                          "",        ui::kBottom,    {.anchor = ui::kBottom, .box = bar}},
        {"shade",     ui::Picture, "IMG_PLAYERINFO_TIP_BG.png", "infoBar", ui::kBottom,    {.anchor = ui::kBottom, .box = {bar.width, 0.62f * bar.height}}},
        {"theme",     ui::Text,    "",                          "infoBar", {0.25f, 0.28f}, kLetters},
        {"round",     ui::Text,    "",                          "infoBar", {0.50f, 0.28f}, kLetters},
        {"pileScore", ui::Text,    "",                          "infoBar", {0.75f, 0.28f}, kLetters},
    }});
    // clang-format on
    AddToPeek(m_infoBar.Node("infoBar"));
}

// Puts the table back to the state before the players are known. It is the only place that clears
// `m_isShowFinalResult`, so after a final result `Initialize` and `UpdateProfile` do nothing until
// this has run.
void ProfileManager::Reset() {
    m_isReady = m_isShowFinalResult = false;
    for (int seat = 0; seat < kSeats; ++seat) {
        Avatar(seat).SetVisible(false);
        Avatar(seat).ClearPlayer();
        SetPlayingPosition(seat);
        for (const char* text : {"nickname", "money", "cumulation"}) m_seats[seat].view.Write(text, "");
    }
    HidePanels();
    DisableCountdown();
    Marks().ClearPlayerState();
    Marks().Clear(SeatMarks::Crown);
    Marks().SetHourglasses();
    SetTableTexts("", "", "");
    m_doorCards->Clear();
}

void ProfileManager::SetTableTexts(const std::string& theme, const std::string& round, const std::string& pileScore) {
    Table::WriteToFit(m_infoBar, "theme", theme, 0.3f * Screen::VisibleSize().width);
    m_infoBar.Write("round", round);
    m_infoBar.Write("pileScore", pileScore);
}

// Guards the functions that would otherwise write table data over the final result, and logs a
// call that comes too late.
bool ProfileManager::IsOver() const {
    if (m_isShowFinalResult) Velkor::Trace::WriteInfo("Already show m_isShowFinalResult");
    return m_isShowFinalResult;
}

void ProfileManager::Initialize() {
    if (IsOver()) return;
    SetPlayerNickname();
    SetPlayerMoney();
    m_isReady = true;
}

void ProfileManager::SetPlayerNickname() {
    int seat = 0;
    // The position in `Players()` is taken as the seat, here and in `SetPlayerMoney`. The list
    // must therefore be in seat order and hold no more than `kSeats` players. `seat` advances in
    // the last statement that uses it, so keep that one last.
    for (const GamePlayerData& player : m_playerManager->Players()) {
        WriteOnPanel(m_seats[seat].view, "nickname", m_playerManager->GetLengthedNicknameById(player.Id()));
        Avatar(seat++).SetPlayer(player.m_accountId, player.m_fbId);
    }
}

void ProfileManager::SetPlayerMoney() {
    int seat = 0;
    for (const GamePlayerData& player : m_playerManager->Players()) {
        WriteOnPanel(m_seats[seat].view, "money", std::to_string(player.m_iCoin));
        WriteOnPanel(m_seats[seat++].view, "cumulation", Table::SignedText(player.m_cumulation));
    }
}

// Ignored until `Initialize` or `UpdateProfile` has set `m_isReady`, so that empty panels don't
// appear. The panels and the bar are made visible before the base class gets the call. When fading
// out, this function doesn't hide them itself; `HidePanels` does that.
void ProfileManager::SetFadeEffect(bool fadeIn, bool showAll) {
    if (!m_isReady) return;
    for (int seat = 0; seat < kSeats; ++seat) {
        if (showAll) Avatar(seat).SetVisible(true);
        if (fadeIn) m_seats[seat].view.Show("panel");
    }
    if (fadeIn) m_infoBar.Show("infoBar");
    SeatLayer::SetFadeEffect(fadeIn, showAll);
}

void ProfileManager::HidePanels() {
    for (Seat& seat : m_seats) seat.view.Hide("panel");
    m_infoBar.Hide("infoBar");
    HideDim();
}

void ProfileManager::SetIsAble(bool able) {
    SetPeekEnabled(able);
    m_doorCards->SetVisible(able);
}

void ProfileManager::ShowDoorCard(Card door, int multiplier) {
    m_doorCards->Show(door, multiplier);
    // An earlier `SetIsAble(false)` may have hidden the whole layer, so a new door card has to
    // make it visible again.
    m_doorCards->SetVisible(true);
}

void ProfileManager::ShowCrown() {
    // A best player who has no seat at this table gets no crown. An existing crown isn't removed
    // here; `UpdateProfile` and `Reset` do that.
    const int seat = m_playerManager->SeatOf(m_playerManager->m_lastResult.bestId);
    if (seat != PlayerManager::kNoSeat) Marks().Set(SeatMarks::Crown, seat);
}

void ProfileManager::SetRoundResultPosition(const std::vector<Vec2>& places) {
    MoveAvatars(places, 0.6f);
    HidePanels();
}

// Does nothing once the final result is on the screen, so a late call can't pull the avatars away
// from it. The nicknames aren't rewritten, but money and cumulation are, since a round changes
// them.
void ProfileManager::UpdateProfile() {
    if (IsOver()) return;
    Marks().Clear(SeatMarks::Crown);
    for (int seat = 0; seat < kSeats; ++seat) SetPlayingPosition(seat);
    // The local player's avatar is made transparent, not invisible, after it has returned to its
    // playing place.
    Avatar(0).SetOpacity(0);
    SetPlayerMoney();
    m_isReady = true;
}

void ProfileManager::SetFinalResultPosition(const std::vector<Vec2>& places) {
    // Set before anything moves: from here on, `IsOver` holds back `Initialize` and
    // `UpdateProfile`. The hourglasses and the red man are cleared below, while the crown is left
    // as it is.
    m_isShowFinalResult = true;
    SetIsAble(false);
    Marks().Clear(SeatMarks::Hourglass);
    Marks().Clear(SeatMarks::RedMan);
    MoveAvatars(places, 0.5f);
    HidePanels();
}

void ProfileManager::ShowWaiting(float seconds) {
    for (int seat = 1; seat < kSeats; ++seat) m_seats[seat].countdown->Start(seat, seconds, {}, true);
}

// The range starts at 1 to leave out the local player. The 20 is in seconds.
void ProfileManager::ShowRandomExtended() { Extend(static_cast<int>(Velkor::GenRandomUint(1, kSeats - 1)), 20); }

void ProfileManager::SetExtend(Table::PlayerId id, float seconds) { Extend(m_playerManager->SeatOf(id), seconds); }

void ProfileManager::Extend(int seat, float seconds) {
    // Seat 0 has no countdown to restart, so it is ignored, as is any negative seat.
    if (seat < 1) return;
    m_seats[seat].countdown->Start(seat, seconds, {}, true);
    Node& mark = m_seats[seat].view.Node("extended");
    // A second extension can come while the mark of the first is still fading. Without this stop,
    // the old sequence would go on and hide the mark too early. The opacity is restored for the
    // same reason: the fade may have left it anywhere below 255.
    mark.StopAllActions();
    mark.SetOpacity(255);
    mark.SetVisible(true);
    mark.RunAction(Sequence({FadeOut(2.5f), HideNode()}));
}

void ProfileManager::DisableCountdown(int seat) {
    // Seat 0 passes without effect. A seat of `kSeats` or more makes `at` throw.
    if (seat >= 1) m_seats.at(seat).countdown->Stop();
}

void ProfileManager::DisableCountdown() {
    for (int seat = 1; seat < kSeats; ++seat) DisableCountdown(seat);
}

}

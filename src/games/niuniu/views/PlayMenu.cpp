/*
 * Runs the player's money plate and bet buttons through a round. `OnRoomInfo` must come first,
 * because the betting and fee code reads `m_room`. `StartBetting` holds the chosen bet back from
 * the displayed money, a tap or the end of the countdown sends it, and `OnPlayerBetResult`
 * replaces it with the amount the server confirms. `OnGameResult` takes the fee at once and books
 * the win or loss later; `RefreshMoney` ends this private count. `m_stake` links these steps: it
 * is the amount that `m_money` already lacks.
 */
#include "games/niuniu/views/PlayMenu.h"

#include "app/gateway/UserApplication.h"
#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/widgets/LookItem.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/rules/Hands.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/OddsTable.h"
#include "games/niuniu/views/Places.h"
#include "games/table/arcade/CornerButtons.h"
#include "games/table/views/Idioms.h"
#include "ui/Sounds.h"

namespace NiuNiu {
namespace {

using namespace engine;
using namespace PvMobile;

constexpr float kBetSeconds = 4.5f;
constexpr float kRevealSeconds = 16;  // from the result until the displayed money includes it; by then, all hands are open
constexpr int kResultTag = 1;

// clang-format off
const ui::Rows kPlate{GameFile("GameInfo/"), {
    {"plate",     ui::Mirrored,   "InfoBg.png",    "",      {0.500f, 0.105f}, {.box = {500, 146}}},
    {"",          ui::Picture,    "BetSymbol.png", "plate", {0.625f, 0.425f}},
    {"betAmount", ui::BitmapText, "",              "plate", {0.775f, 0.450f}, {.font = Table::kGoldFont, .scale = 0.7f}},
    {"coin",      ui::Picture,    "/CommonResource/CommonUI/UserInfo/CommonUI_User_Coin.png", "plate", {0.1f, 0.425f}, {.anchor = ui::kLeft, .scale = 0.9f}},
    {"money",     ui::Text,       "0",             "plate", {0.325f, 0.425f}, {.size = 27, .outline = Rgb{180, 51, 0}, .align = AlignX::Right}},
    {"fee",       ui::Text,       "0",             "plate", {},               {.size = 26, .colour = {232, 255, 160}, .outline = Rgb{0, 36, 24}, .outlineWidth = 3, .z = 1, .hidden = true}},
}};
// clang-format on

const char* RoomName(const BaseSetting& setting) {
    return setting.mode == 3 || setting.mode == 13 ? "ThemNameBig.png" : "ThemNameSmall.png";
}

}

bool PlayMenu::Init(CommandMgr* commandMgr, Node* host) {
    if (!Layer::Init()) return false;
    m_commandMgr = commandMgr;
    m_view.Build(*this, kPlate);
    m_view.Build(*this, {kPlate.folder, {{"roomName", ui::Picture, RoomName(commandMgr->GetSetting()), "plate", {0.5f, 0.685f}}}});
    Table::AddCornerButtons(m_view, *this,
                            {{"bet", Table::Corner::kGreenLeft, "Str_Bet.png", {this, &PlayMenu::OnClickBet}},
                             {"deal", Table::Corner::kPurpleRight, "Str_Deal.png", {this, &PlayMenu::OnClickDeal}},
                             {"nextBet", Table::Corner::kGreyLeft, "Str_Bet.png", {this, &PlayMenu::OnClickBet}}});
    m_countdown = CountDownBar::Create();
    m_countdown->SetAnchor(ui::kCentre);
    m_countdown->SetPosition(OnScreen({0.5f, 0.375f}));
    AddChild(m_countdown);
    OddsTable::Create(host);
    ShowBetingView(false);
    return true;
}

void PlayMenu::OnRoomInfo(const RoomInfo& room, std::uint32_t money, bool isBanker) {
    m_room = room;
    RefreshMoney(money);
    m_view.Show("betAmount", !isBanker);
    if (!isBanker && m_bet == 0) m_bet = room.baseBet;
}

// --- Betting

void PlayMenu::StartBetting() {
    // The bet may date from an earlier round, so it is checked before it is shown and subtracted.
    CheckBetLimit();
    ShowBetingView(true);
    UpdateBetMoney();
    HoldBack(m_bet);
    m_countdown->Start(0, kBetSeconds, {this, &PlayMenu::OnClickDeal}, true);
}

void PlayMenu::OnClickBet() {
    if (!m_room) return;
    const std::uint64_t largest = m_room->LargestBet();
    // Steps up by the base bet and starts again after the largest. With a base of 100 and a
    // largest bet of 500, 400 becomes 500, and 500 becomes 0 + 100 = 100. A largest bet of 0 can't
    // be a divisor, so it leads straight to the base bet.
    const std::uint64_t next = (largest == 0 ? 0 : m_bet % largest) + m_room->baseBet;
    m_bet = next > UINT32_MAX ? m_room->baseBet : static_cast<std::uint32_t>(next);
    CheckBetLimit();
    PlayClick();
    UpdateBetMoney();
    // Outside betting, a tap chooses the bet for the next round, so the stake of the current one
    // must stay.
    if (m_isBetting) HoldBack(m_bet);
}

void PlayMenu::CheckBetLimit() {
    // Tests the account's money, not `m_money`, from which a stake may be missing. The product can
    // exceed 32 bits.
    if (UserApplication::sharedUserApplication()->GetMoney() >= std::uint64_t{m_bet} * kHighestOdds) return;
    Events::Send(RoomEvent::kShowLimit);
    m_bet = m_room->baseBet;
}

void PlayMenu::OnClickDeal() {
    // Stops the countdown and disables the buttons before the request, so that the bet isn't
    // placed twice.
    ShowBetingView(false);
    m_bet = static_cast<std::uint32_t>(std::min<std::uint64_t>(m_bet, m_room->LargestBet()));
    if (m_bet == 0) m_bet = m_room->baseBet;
    m_commandMgr->RequestBet(m_bet);
    PlayClick();
    Events::Send(RoomEvent::kDealCard);
}

void PlayMenu::OnPlayerBetResult(const PlayerBetResult& confirmed) {
    m_bet = confirmed.money;
    UpdateBetMoney();
    // Changes the money only by the difference from the stake held so far: with 300 held and 100
    // confirmed, 200 come back.
    HoldBack(m_bet);
    ShowBetingView(false);
}

void PlayMenu::ShowBetingView(bool betting) {
    m_isBetting = betting;
    m_view.MenuItem("bet").SetEnabled(betting);
    m_view.MenuItem("deal").SetEnabled(betting);
    m_view.Show("nextBet", !betting);
    if (!betting) m_countdown->Stop();
}

// --- Money

void PlayMenu::HoldBack(std::uint32_t stake) { ChangeMoney(std::int64_t{std::exchange(m_stake, stake)} - stake); }

void PlayMenu::OnGameResult(const WinLostInfo& own) {
    TakeFee();
    // A win includes the stake. A loss is the whole loss, but the stake has been subtracted from the money already.
    const std::int64_t change = own.money > 0 ? own.money : std::int64_t{own.money} + m_stake;
    // With a stake of 100, a win of 200 adds 200, and a loss of 300 subtracts only 200 more.
    RunAction(Sequence({Delay(kRevealSeconds), Call({this, [this, change] { ChangeMoney(change); }})}), kResultTag);
}

void PlayMenu::TakeFee() {
    constexpr float kSeconds = 1.5f;
    const std::int64_t change = -std::int64_t{m_room->tableFee};
    if (change == 0) return;
    Label& fee = m_view.Text("fee");
    // An earlier run may have left the label moved up and transparent, so its place and opacity
    // are set anew.
    fee.StopAllActions();
    fee.SetText(Velkor::Sprintf("桌費 %s", Table::SignedText(change)));
    fee.SetPosition(m_view.Node("money").Position());
    fee.SetOpacity(255);
    fee.SetVisible(true);
    fee.RunAction(Together({MoveBy(kSeconds, {0, 50}), FadeOut(kSeconds)}));
    ChangeMoney(change);
}

void PlayMenu::RefreshMoney(std::uint32_t money) {
    StopActionByTag(kResultTag);
    // If the old stake were kept, an equal bet in the next round would subtract nothing: 100 - 100
    // = 0.
    m_stake = 0;
    UpdateMoney(money);
}

void PlayMenu::UpdateMoney(std::int64_t money) {
    m_money = money;
    Table::WriteMoney(m_view, money);
}

}

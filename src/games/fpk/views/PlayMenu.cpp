/*
 * Runs the player's side of a game: the bet, the deal, the hold and what happens to the win. The
 * room calls the methods for each phase, which show and enable the buttons; a click moves `m_step`
 * on and sends a request through the command manager, an event, or both. `m_step` also blocks
 * repeated clicks, so `InitBet` and `InitFever` must set it back before the next round. The
 * displayed money already lacks the bet, and `ChangeBet` keeps the two in balance. `OnGlobalInfo`
 * has to come before `InitBet`, which needs the bet step.
 */
#include "games/fpk/views/PlayMenu.h"

#include "core/trace/Trace.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/LookItem.h"
#include "games/fpk/room/Events.h"
#include "games/fpk/views/Assets.h"
#include "games/table/arcade/BetButton.h"
#include "games/table/arcade/CornerButtons.h"
#include "games/table/arcade/Machine.h"
#include "games/table/views/Idioms.h"
#include "ui/Sounds.h"
#include "ui/layers/LoadingView.h"

namespace FPK {

using engine::Events;
using PvMobile::PlayClick;
using Velkor::Trace::WriteInfo;
namespace ui = PvMobile::ui;

namespace {

constexpr float kLine = 0.3382f;
constexpr ui::Look kFigure{.size = 26, .colour = {220, 225, 209}, .outline = engine::Rgb{12, 12, 12}};

// clang-format off
const ui::Rows kRows{"CommonResource/", {
    {"figures",  ui::Mirrored, "/Lua/CrossCommonResource/Info/iCoin_Bg.png", "",        {0.5f, 0.12f}},
    {"coin",     ui::Picture,  "CommonUI/UserInfo/CommonUI_User_Coin.png",   "figures", {0.18f, kLine}},
    {"money",    ui::Text,     "0",                                          "figures", {0.58f, kLine},  kFigure},
    {"betTitle", ui::Text,     "Bet",                                        "figures", {0.35f, kLine},  {.size = 27, .colour = {180, 51, 0}, .outline = ui::kWhite}},
    {"stake",    ui::Text,     "0",                                          "figures", {0.75f, kLine},  kFigure},
    {"machine",  ui::Picture,  "",                                           "figures", {0.5f, 0.863f}},
    {"ranking",  ui::MenuItem, "PokerRanking/RankButton_{Normal,Light}.png", "",        {0.86f, 0.995f}, {.anchor = ui::kRightTop, .hidden = true}},
}};
// clang-format on

}

PlayMenu::PlayMenu() = default;
PlayMenu::~PlayMenu() = default;

bool PlayMenu::Init(CommandMgr* commandMgr) {
    m_commandMgr = commandMgr;
    m_view.Build(*this, kRows);
    m_view.Picture("machine").SetPicture(GameFile(commandMgr->GetCustomInfo().themeKind == 0 ? "FPK_them01.png" : "FPK_them02.png"));
    m_view.OnClick("ranking", [] {
        PlayClick();
        Events::Send(RoomEvent::kShowRank);
    });
    Table::AddHintPanel(m_view, *this, true);

    AddChild(m_betButton = Table::BetButton::Create());
    m_betButton->onTap = {this, &PlayMenu::OnClickBet};
    m_betButton->onRepeat = {this, &PlayMenu::OnKeepBet};
    m_betButton->onRepeatEnd = [] { PlayClick(); };
    using namespace Table::Corner;
    // clang-format off
    Table::AddCornerButtons(m_view, *this, {
        {"deal",      kYellowRight, "Str_Deal.png",     {this, &PlayMenu::OnClickDeal}},
        {"hold",      kYellowRight, "Str_Deal.png",     {this, &PlayMenu::OnClickHold},      true},
        {"feverHold", kYellowRight, "Str_Deal.png",     {this, &PlayMenu::OnClickHoldFever}, true},
        {"take",      kRedRight,    "Str_Score.png",    {this, &PlayMenu::OnClickTake},      true},
        {"double",    kBlueLeft,    "Str_Multiple.png", {this, &PlayMenu::OnClickMultiple},  true},
    });
    // clang-format on
    m_betButton->SetEnabled(false);  // until `InitBet`
    Enable("deal", false);
    WantFrames();
    return true;
}

void PlayMenu::OnFrame(float) { Table::UpdateRankButton(m_view.Node("ranking"), m_commandMgr->GetGameClientId()); }

void PlayMenu::OnGlobalInfo(const FPK_GLOBAL_INFO& info) {
    m_info = info;
    m_view.Write("jackPotMin", std::to_string(info.jackPotMinBet));
    m_view.Write("feverMin", std::to_string(info.feverMinBet));
}

void PlayMenu::UpdateMoney(std::int64_t money) {
    m_money = money;
    constexpr float kFree = 90;  // greatest width of the money, which leaves room for a stake with five digits
    Table::WriteToFit(m_view, "money", std::to_string(money), kFree);
}

void PlayMenu::Enable(const char* button, bool on) { m_view.MenuItem(button).SetEnabled(on); }

bool PlayMenu::Advance(Step step, std::initializer_list<const char*> buttonsToDisable) {
    // Only a repeat of the same step is refused; the order of the steps isn't checked here. The
    // step changes before the caller sends anything, so a quick second click finds it already set
    // and sends nothing twice.
    if (std::exchange(m_step, step) == step) return false;
    for (const char* button : buttonsToDisable) Enable(button, false);
    PlayClick();
    return true;
}

void PlayMenu::OnAdClick() {
    PlayClick();
    // A player who has joined a room leaves it before the logout request goes out. Otherwise the
    // logout is all that is needed.
    if (m_commandMgr->IsJoined()) {
        PvMobile::LoadingView::Instance()->AlphaLoading();
        m_commandMgr->NotifyLeftTheme();
        m_commandMgr->Leave();
        PvMobile::PlayLobbyMusic();
    }
    m_commandMgr->RequestLogout();
}

// --- The bet

void PlayMenu::InitBet() {
    // Allows `Advance` to accept a deal again after the previous game left a later step behind.
    m_step = Betting;
    m_betButton->SetVisible(true);
    m_betButton->SetEnabled(true);
    // These may still be visible from the end of the previous game. `feverHold` isn't among them,
    // because `EndFever` hides it.
    for (const char* button : {"hold", "take", "double"}) m_view.Hide(button);
    m_view.Show("deal");
    Enable("deal", true);
    m_view.Show("hint");

    // Repeat the last bet, or begin with the lowest. If the player can't afford that, bet as much as they can.
    const std::int64_t step = m_info.betStep, affordable = step == 0 ? 0 : m_money / step * step;
    // With a step of 100, money of 250 and a last bet of 300, `affordable` is 200, so 200 is bet
    // and 50 stays displayed. With money of 80 it is 0, and the bet stays 0. A step of 0 is
    // handled above to avoid a division by zero.
    const std::int64_t wanted = m_bet == 0 ? step : m_bet;
    m_bet = 0;  // no bet has been subtracted from the displayed money yet
    ChangeBet(static_cast<std::uint32_t>(std::min(wanted, affordable)));
}

void PlayMenu::ChangeBet(std::uint32_t bet) {
    // Gives back the old bet before it takes the new one. With 900 displayed and a bet of 100, a
    // new bet of 200 leaves 800. This must run before `m_bet` is overwritten.
    UpdateMoney(m_money + m_bet - bet);
    m_bet = bet;
    m_view.Write("stake", std::to_string(bet));
    // Sent last, so that `GetBet` and `GetMoney` already return the new values.
    Events::Send(RoomEvent::kBetMoney);
}

bool PlayMenu::RaiseBet() {
    const std::int64_t step = m_info.betStep;
    // `step` is 64 bits wide, so the sum with the 32-bit bet can't wrap around and slip under the
    // limit.
    if (m_money < step || m_bet + step > m_info.maxBet) return false;
    ChangeBet(m_bet + m_info.betStep);
    // The stake pulses when this was the last possible raise, either because of the limit or
    // because the money left is less than a step.
    if (m_bet == m_info.maxBet || m_money < step) Table::Pulse(m_view.Node("stake"), 1.5f, 0.2f);
    return true;
}

void PlayMenu::OnClickBet() {
    PlayClick();
    WriteInfo(" =======PlayMenu::OnClickBet ======= ");
    if (m_bet == 0) return Events::Send(RoomEvent::kNotEnoughMoney);
    // A tap that can't raise the bet goes back to the lowest one. With a step of 100 and a limit
    // of 500, taps lead from 400 to 500 and then to 100. The money for it is there, since the old
    // bet is given back first.
    if (!RaiseBet()) ChangeBet(m_info.betStep);
}

// Unlike a single tap, holding the button stops at the highest possible bet instead of starting
// over, and then returns false.
bool PlayMenu::OnKeepBet() {
    if (m_bet == 0) Events::Send(RoomEvent::kNotEnoughMoney);
    return m_bet != 0 && RaiseBet();
}

void PlayMenu::OnClickDeal() {
    if (m_step == DealSent) return;
    WriteInfo(" ======= PlayMenu::OnClickDeal======= ");
    // Checked before `Advance`, so that a refused deal leaves the step and the button as they were
    // and the player can try again.
    if (!CheakBet()) {
        PlayClick();
        return Events::Send(RoomEvent::kNotEnoughMoney);
    }
    Advance(DealSent, {"deal"});
    // The bet must not change any more, now that its amount goes to the server.
    m_betButton->SetEnabled(false);
    m_view.Hide("hint");
    m_commandMgr->RequestBet(m_bet);
}

// --- The holds

void PlayMenu::OnDealCard() {
    m_view.Hide("deal");
    m_view.Show("hold");
    // The button takes the place of `deal` at once, but can't be used until `OnWaitHoldCard`
    // enables it.
    Enable("hold", false);
}

void PlayMenu::OnClickHold() {
    if (!Advance(HoldSent, {"hold"})) return;
    WriteInfo(" =======PlayMenu::OnClickHold ======= ");
    Events::Send(RoomEvent::kHoldCard);
}

void PlayMenu::InitFever() {
    // The hold before this one left the step at `HoldSent`. Without the reset, `Advance` would
    // refuse the next hold, and the free games would stand still.
    m_step = Betting;
    m_view.Hide("hold");
    m_view.Show("feverHold");
    Enable("feverHold", true);
}

void PlayMenu::OnClickHoldFever() {
    if (Advance(HoldSent, {"feverHold"})) Events::Send(RoomEvent::kHoldFeverCard);
}

// --- The win

void PlayMenu::OnShowGameResult() {
    m_betButton->SetVisible(false);
    m_view.Hide("hold");
    for (const char* button : {"take", "double"}) {
        m_view.Show(button);
        // Both buttons are visible during the result, but can be used only after
        // `OnShowTakeMoney`.
        Enable(button, false);
    }
}

void PlayMenu::OnShowTakeMoney() {
    Enable("take", true);
    Enable("double", true);
}

void PlayMenu::OnClickTake() {
    // `Advance` stops only a second take. Once a double-up has been requested, the win is at
    // stake, so that step needs its own test.
    if (m_step == DoubleUpSent || !Advance(TakeSent, {"take", "double"})) return;
    WriteInfo(" =======PlayMenu::OnClickTake ======= ");
    m_commandMgr->RequestTakeMoney();
    Events::Send(RoomEvent::kTakeMoney);
}

void PlayMenu::OnClickMultiple() {
    if (Advance(DoubleUpSent, {"take", "double"})) m_commandMgr->RequestDoubleUp();
}

}

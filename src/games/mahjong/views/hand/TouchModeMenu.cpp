/*
 * Turns the claims that the server offers into buttons, and the player's answer into a move sent
 * back. MenuSetup() stores the offer, then either lets ChooseByItself() answer or starts the
 * countdown and opens the bar. Clicks and automatic moves meet in MenuOutput(), which runs one
 * method per action. A chow or kong that needs a further choice goes through the panel and ends in
 * OnClickMenu(). If the countdown runs out first, TimeOutFun() answers instead. The table, the
 * hand and the alarm must be set before the first offer, as these paths use them directly.
 */
#include "games/mahjong/views/hand/TouchModeMenu.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/IndexButton.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/hud/UserNotifiedMessage.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

using engine::Events;
namespace Claim = Mj::Claim;
namespace Trace = Velkor::Trace;

namespace {

constexpr int kBarZ = 258, kPanelZ = 259;
constexpr int kCancelTag = 99;  // tag of a button that cancels a choice; `ChoicePanel` has none at present

// clang-format off
constexpr struct {
    // Win and SelfDraw share a button, as do Kong and OwnKong. Kong() tells its two apart by
    // `m_exposedKong`.
    Mj::ClaimFlags flag;
    MenuAction button;
    const char* name;
} kOffers[] = {
    {Claim::Win,      MENU_HU,  "胡"},
    {Claim::Kong,     MENU_GON, "明槓"},
    {Claim::Pon,      MENU_PON, "碰"},
    {Claim::Chow,     MENU_EAT, "吃"},
    {Claim::OwnKong,  MENU_GON, "暗槓"},
    {Claim::Ready,    MENU_TIN, "聽"},
    {Claim::SelfDraw, MENU_HU,  "自摸"},
};
// clang-format on

bool HoldsDrawnTile() { return static_cast<bool>(OwnPlayer().hand[kDrawnSlot]); }

}

TouchModeMenu::TouchModeMenu(const Mj::MoveCodes& codes) : m_send(codes) {}
TouchModeMenu::~TouchModeMenu() = default;

void TouchModeMenu::InitModeMenu(TableScene* table) {
    m_table = table;
    m_bar = engine::Make<TouchMenu>();
    m_bar->SetPosition(engine::Screen::VisibleSize().At(1, 0.5f) + engine::Vec2{115, 18});
    table->AddChild(m_bar, kBarZ, "m_TouchMenu");
    m_panel.Build(*table, kPanelZ, {this, &TouchModeMenu::OnClickMenu});
}

void TouchModeMenu::InitTouchMj(TouchMj* hand) { m_hand = hand; }
void TouchModeMenu::InitData(AlarmControl* alarm) { m_alarm = alarm; }

void TouchModeMenu::OnEnter() {
    using namespace PlayEvent;
    m_events.push_back(Events::Listen(kAutoWin, {this, [this] { ListenerEvent(MENU_HU, kAutoWin.name); }}));
    m_events.push_back(Events::Listen(kAutoKong, {this, [this] { ListenerEvent(MENU_GON, kAutoKong.name); }}));
    m_events.push_back(Events::Listen(kClickButton, {this, &TouchModeMenu::ClickBtn}));
}

// Goes straight to MenuOutput(), since the checks in ClickBtn() are meant for clicks. Nor does it
// send `kCancelAutoPlay`, as a click does.
void TouchModeMenu::ListenerEvent(MenuAction action, std::string_view event) {
    Trace::WriteInfo("TouchModeMenu::ListenerEvent %s", std::string(event));
    MenuOutput(action);
}

// --- Offering

void TouchModeMenu::MenuSetup(Mj::ClaimFlags flags, bool declared, bool hideReady) {
    m_flags = flags;
    m_hasOffered = true;
    // Must come before ChooseByItself(), which may run Kong(): an `m_exposedKong` left over from
    // an earlier offer would send the wrong kind of kong.
    m_selfDrawOffered = m_exposedKong = false;
    if (ChooseByItself(declared)) return;

    MenuClockOpen(0);
    m_passSends = m_tinMj = false;
    m_hitSelect = {};
    // With SelfDraw and OwnKong offered to an undeclared player, both buttons are set, and the own
    // kong alone makes `m_passSends` true. With only SelfDraw it stays false, and Pass() then just
    // closes the menu.
    for (const auto& offer : kOffers) {
        if (!(flags & offer.flag) || (offer.button == MENU_TIN && hideReady)) continue;
        Trace::WriteInfo("[%s] %s", "MenuSetup", offer.name);
        m_hitSelect[offer.button] = true;
        // A self-draw is passed by discarding, except after a ready declaration.
        m_passSends |= offer.flag != Claim::SelfDraw || declared;
    }
    m_exposedKong = flags & Claim::Kong;
    m_selfDrawOffered = flags & Claim::SelfDraw;
    MenuOpen();
    PlaySound(Res::Sound("sound_09.mp3"));
}

// Returns true if the offer has been answered, so that the menu must not open. The rule for
// declared hands comes first and holds without automatic play too. If both kongs are offered, the
// own one is made.
bool TouchModeMenu::ChooseByItself(bool declared) {
    const bool mayWin = m_flags & Claim::AnyWin;
    if (declared && !mayWin && (m_flags & (Claim::OwnKong | Claim::Kong))) {
        const bool isOwn = m_flags & Claim::OwnKong;
        // Needed even for a kong: Kong() falls back on Pass() if it finds none, and that pass has
        // to reach the server.
        m_passSends = true;
        MenuOutput(isOwn ? MENU_GON : MENU_PASS);
        Trace::WriteInfo(isOwn ? "聽牌自動暗槓" : "聽牌明槓Pass");
        return true;
    }
    if (!gp->autoPlay) return false;
    m_passSends = true;
    MenuOutput(mayWin ? MENU_HU : MENU_PASS);
    Trace::WriteInfo(mayWin ? "電腦代打自動胡" : "電腦代打自動通過");
    return true;
}

void TouchModeMenu::MenuOpen() {
    m_menuActive = true;
    OpenTouch(true, true);
}

void TouchModeMenu::OpenTouch(bool open, bool animate) {
    m_openTouch = open;
    m_bar->HideButtons();
    if (!open) {
        m_bar->BtnClose(false);
        return m_panel.Hide();
    }
    // Passing isn't in `kOffers`, but an open menu must always allow it.
    m_hitSelect[MENU_PASS] = true;
    for (int index = 0; index < MENU_COUNT; ++index) m_hitSelect[index] ? m_bar->PlayAnimateType(index) : m_bar->BlockBtn(index);
    if (animate) m_bar->RunBtnAction();
    PlayerShowMjGray(*m_table.Get(), OwnPlayer(), kFullShade);
}

void TouchModeMenu::MenuClockOpen(int extraSeconds) {
    m_table->getClock()->SetClockPos(1);
    m_alarm->SetTurnAlarm(AlarmControl::Menu, gp->turnSeconds + extraSeconds);
}

void TouchModeMenu::TouchClockOpen(int extraSeconds) { m_alarm->SetTurnAlarm(AlarmControl::OwnTurn, gp->turnSeconds + extraSeconds); }

// --- The bar's buttons

void TouchModeMenu::ClickBtn(int index) {
    if (!m_openTouch || !m_menuActive) {
        Trace::WriteInfo("m_openTouch == false %d", m_openTouch);
        return Trace::WriteInfo("m_menuActive == false %d", m_menuActive);
    }
    Trace::WriteInfo("clickBtn: %d", index);
    if (index == MENU_NOTHING) return Trace::WriteInfo("selected == -1");
    if (index < 0 || index >= MENU_COUNT || !m_hitSelect[index]) return;

    // Ignores further clicks while this one is carried out. Actions that leave a choice open, such
    // as Ready() or a panel, set it again.
    m_openTouch = false;
    if (index == MENU_PASS) {
        ClickPass();
    } else {
        m_hitSelect[index] = false;
        MenuOutput(index);
    }
    Events::Send(PlayEvent::kCancelAutoPlay);
}

void TouchModeMenu::ClickPass() {
    MenuOutput(MENU_PASS);
    m_hand->SetMjHyaline();
    // Pass() leaves the clock itself alone. It is ended here unless the player must still discard,
    // in which case the countdown goes on.
    if (!m_alarm->GetIsGetMj()) m_alarm->CloseAll();
    // ForgetOffer() keeps `m_selfDrawOffered`, so it can still be read after the menu has closed.
    // Refusing a self-draw means discarding, so the hand must take touches.
    if (m_selfDrawOffered && !OwnPlayer().declaredReady) m_hand->OpenTouch(true, false);
    m_openTouch = true;
}

void TouchModeMenu::MenuOutput(int action) {
    // Indexed by `MenuAction`, so the order here must match the enumerators. Values outside the
    // range run no action, but the notice below is still cleared.
    constexpr void (TouchModeMenu::* kActions[])() = {&TouchModeMenu::Chow,  &TouchModeMenu::Pon, &TouchModeMenu::Kong,
                                                      &TouchModeMenu::Ready, &TouchModeMenu::Win, &TouchModeMenu::Pass};
    if (action >= 0 && action < MENU_COUNT) (this->*kActions[action])();
    if (m_table->getCueLabelState() != CUE_RULE_NOTICE) return;
    m_table->setCueLabelState(CUE_NONE);
    if (UserNotifiedMessage* line = m_table->getUserNotifiedMessage()) line->showTips(false, "");
}

void TouchModeMenu::Chow() {
    const Tile discard = gp->currentTile.Plain();
    const std::uint8_t options = OwnPlayer().chowOptions;  // a copy, since `HitEatSelect` may leave only one option in the record
    // If the player has to choose, nothing is sent until OnClickMenu(). Otherwise `options` itself
    // goes to the server as the type of the chow.
    if (m_hand->Claims().HitEatSelect(GetSelfIndex(), discard)) return EatModeChoose(options, discard);
    m_hand->EatLock(discard);
    MenuClose(true);
    SendEat(discard, options);
    m_hand->Claims().EatClose();
}

void TouchModeMenu::Pon() {
    MenuClose(true);
    SendPon(gp->currentTile);
}

void TouchModeMenu::SendPon(Tile tile) const {
    // Locks the hand here, so callers needn't; for a chow, the callers of SendEat() do it
    // themselves.
    m_hand->PonLock(tile);
    m_send.Pon();
}

void TouchModeMenu::Kong() {
    if (m_exposedKong) {
        MenuClose(true);
        return SendMinGon();
    }
    m_hand->ResetMjXY();
    m_hand->SetMjHyaline();
    HandClaims& claims = m_hand->Claims();
    if (claims.HitOnGunSelect(GetSelfIndex())) return GonModeChoose();
    if (claims.KongOptions().empty()) return Pass();  // the server offers a kong that wasn't found in the hand
    m_hand->OpenTouch(false, false);
    MenuClose(true);
    SendOnGon(claims.KongOptions().front());
}

void TouchModeMenu::Ready() {
    // Works as a switch and sends nothing. Turning it on leaves only the pass button, which takes
    // the choice back, and the next discard then carries the declaration. Turning it off only
    // clears the marks in the hand.
    CloseHandChoices();
    m_openTouch = m_passSends = true;
    m_tinMj = !m_tinMj;
    if (!m_tinMj) return;
    BlockAllButPass();
    m_bar->ShowChosen(MENU_TIN);
    m_hand->Claims().HitTinSelect(GetSelfIndex());
    m_hand->Touches().Reset();  // the raised tile may not be one that can be discarded now
    m_hand->slotToThrow = TouchMj::kNone;
}

void TouchModeMenu::Win() {
    m_hand->EatPonLockClear();
    m_hand->SetMjHyaline();
    m_hand->Tips().resetMjNotify();
    m_hand->OpenTouch(false, false);
    SendHu();
    MenuClose(true);
}

void TouchModeMenu::Pass() {
    if (!m_passSends) return MenuClose(false);
    SendShownDiscardToSea();
    // Must come before MenuClose(), which resets the `m_tinMj` that Decline() reads.
    Decline();
    MenuClose(false);
    // In automatic play with a drawn tile, a move replaces the pass: a win if one was offered,
    // otherwise whatever the hand does when time runs out.
    if (HoldsDrawnTile() && gp->autoPlay) return m_flags & Claim::AnyWin ? Win() : m_hand->TimeOutFun();
    m_hand->Touches().Reset();  // the selected tile has been lowered, so the next tap mustn't discard it
    SendPass();
}

void TouchModeMenu::SendShownDiscardToSea() {
    // Only an open offer that nobody has claimed lets the discard go. The search covers the
    // opponents' views, from the highest down to 1, and stops at the first visible discard.
    if (!gp->claimOffered || gp->claimMade) return;
    for (int view = kSeats - 1; view > 0; --view) {
        if (m_table->Discard(view).frame->IsVisible()) return m_hand->RunFakeSea(0.01f, GetPlayerByView(view), gp->currentTile);
    }
}

/// Ends the choices that the player has begun. Both a pass and a time-out need this.
void TouchModeMenu::Decline() {
    tagPLAYER_ori& own = OwnPlayer();
    if (!m_alarm->GetIsGetMj()) {
        m_alarm->Close(0);
        m_hand->OpenTouch(false, false);  // the hand takes touches if the player was choosing a chow
    }
    CloseHandChoices();
    Trace::WriteInfo("m_tinMj %d", m_tinMj);
    // Takes back a ready choice that no discard has followed yet. `m_tinMj` itself stays set, so
    // callers must close the menu afterwards.
    if (m_tinMj && !own.declaredReady) {
        m_hand->TinClear();
        m_hand->slotToThrow = TouchMj::kNone;
        if (gp->autoPlay) SendPass();
    }
    if (!own.declaredReady) own.bSListen = false;
    Trace::WriteInfo("MENU_PASS 進張 value:%d", own.hand[kDrawnSlot].value);
}

// --- The panels

void TouchModeMenu::BlockAllButPass() {
    for (int index = 0; index < MENU_PASS; ++index) m_bar->BlockBtn(index);
    m_bar->PlayAnimateType(MENU_PASS);
    m_hitSelect[MENU_PASS] = true;
    // ClickBtn() has just cleared `m_openTouch`, so it is set again for the pass button.
    // `m_passSends` makes a pass from here run the whole of Pass(), including Decline(), instead
    // of merely closing the menu.
    m_openTouch = m_menuActive = m_passSends = true;
}

void TouchModeMenu::EatModeChoose(std::uint8_t options, Tile discard) {
    m_hand->OpenTouch(true, true);
    BlockAllButPass();
    m_panel.ShowChows(options, discard);
    m_chowPanel = true;
}

void TouchModeMenu::GonModeChoose() {
    m_hand->OpenTouch(true, true);
    BlockAllButPass();
    m_panel.ShowKongs(m_hand->Claims().KongOptions());
    m_kongPanel = true;
}

void TouchModeMenu::OnClickMenu(Object* sender) {
    // The button's index tells the two panels apart. Its tag is the type of a chow, but for a kong
    // it is a position in KongOptions().
    const int tag = static_cast<Node*>(sender)->Tag();
    const bool isChow = ButtonIndex(sender) == ChoicePanel::Chow;
    if (isChow) Trace::WriteInfo("EatModeCallBack-%d", tag);
    if (tag == kCancelTag) {
        OpenTouch(false, true);
        CloseHandChoices();
        if (!HoldsDrawnTile()) SendPass();
        return;
    }
    PlayButtonClick();
    m_hand->OpenTouch(false, false);
    MenuClose(true);  // the player has answered, so no time-out may answer for them
    if (isChow) {
        const Tile discard = gp->currentTile.Plain();
        Trace::WriteInfo("playerEatMj card.value( %d )   - modeEAT( %d ) ", discard.value, tag);
        m_hand->EatLock(discard);
        SendEat(discard, tag);
    } else {
        Trace::WriteInfo("btn->getTag() %d", tag);
        SendOnGon(m_hand->Claims().KongOptions().at(tag));
    }
}

void TouchModeMenu::CloseHandChoices() {
    m_hand->Claims().EatClose();
    m_hand->Claims().GonClose();
    m_hand->SetMjHyaline();
}

// --- Time is up

void TouchModeMenu::TimeOutFun() {
    const bool acted = ActOnTimeOut();
    m_hand->OpenTouch(false, false);
    if (acted) return;

    Decline();
    if (!OwnPlayer().declaredReady) m_hand->setTinCancel();
    SendPass();
    TimeOutMenuClose();
    // Reached only if a panel was open and its check in the hand returned false, because
    // ActOnTimeOut() otherwise discards for a player who must. CloseAll() has ended the countdowns
    // by now, but doesn't change GetIsGetMj().
    if (m_alarm->GetIsGetMj() && OwnPlayer().declaredReady) {
        m_hand->EatPonLockClear();
        m_hand->Send_MJCard(kDrawnSlot, false);
    } else if (m_alarm->GetIsGetMj()) {
        m_hand->OpenTouch(true, true);  // from here on, only the server limits the player's time
    }
}

bool TouchModeMenu::ActOnTimeOut() {
    if (m_chowPanel) return m_hand->Claims().CheckIsThrowEat();
    if (m_kongPanel) return m_hand->Claims().CheckIsThrowGun();
    if (!m_alarm->GetIsGetMj()) return false;
    DiscardOnTimeOut();
    return true;
}

void TouchModeMenu::DiscardOnTimeOut() {
    const int slot = m_hand->GetSelectedSlot() != TouchMj::kNone ? m_hand->GetSelectedSlot() : m_hand->FindCanThrowCard();
    // Counts only turns in which the player did nothing: choosing ready or touching a tile shows
    // that they are there.
    if (!m_tinMj && m_hand->Touches().IsUntouched()) ++m_hand->timeOutCount;
    m_hand->EatPonLockClear();
    m_hand->slotToThrow = slot;
    if (!m_hand->CheckIsThrowCard()) m_hand->Send_MJCard(slot, m_tinMj);
}

// --- Closing

void TouchModeMenu::MenuClose(bool closeAlarms) {
    OpenTouch(false, true);
    // A pass leaves the alarms running, since the player may still have to discard within the same
    // countdown.
    if (closeAlarms) m_alarm->CloseAll();
    ForgetOffer();
}

// Doesn't go through OpenTouch(), so `m_openTouch` keeps its value. Clicks are refused because
// ForgetOffer() clears `m_menuActive`.
void TouchModeMenu::TimeOutMenuClose() {
    m_bar->BtnClose(true);
    m_bar->SlideAway();
    m_panel.Hide();
    m_alarm->CloseAll();
    ForgetOffer();
}

// Leaves `m_flags` and `m_selfDrawOffered` alone, because Pass() and ClickPass() read them after
// closing the menu. The panel flags must be tested before they are cleared, or the marks in the
// hand would stay.
void TouchModeMenu::ForgetOffer() {
    m_menuActive = m_tinMj = false;
    m_hitSelect = {};
    if (m_chowPanel || m_kongPanel) CloseHandChoices();
    m_chowPanel = m_kongPanel = false;
}

}

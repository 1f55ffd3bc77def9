/*
 * Builds the table's HUD from a scene file, turns its buttons into events for the rest of the
 * game, and plays the notices that other events ask for. Init builds everything under m_root,
 * OnEnter starts listening and OnExit stops. Presses don't change the game here: they send an
 * event, and the table calls back, for example with SetAutoPlayUI, to change what is shown.
 * Touches on the table arrive through the TouchBegan and TouchEnded methods, which record in
 * m_touchKind what the current touch is about.
 */
#include "games/mahjong/views/hud/GameItem.h"

#include "app/gateway/UserApplication.h"
#include "core/trace/Trace.h"
#include "engine/widgets/LookItem.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/IndexButton.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/tiles/TilePictures.h"
#include "games/table/views/TableFrame.h"
#include "lobby/menus/SystemMenu.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/motion/ChangeSpriteColor.h"

namespace LumoMJ {

using namespace PvMobile;
using engine::Events;
using engine::Sprite;
namespace Trace = Velkor::Trace;

namespace {

constexpr int kMenuZ = 290;  // over the local player's panel, the dice and the gold cards

// clang-format off
const ui::Rows kMenus{"CommonResource/CommonUI/", {
    {"system",     ui::MenuItem, "Button/IMG_COMMON_BTN_SYSTEM_{NORMAL,PUSH}.png", "", ui::kRightTop,   {.anchor = ui::kRightTop, .z = kMenuZ}},
    {"autoPlay",   ui::MenuItem, "Play/AutoEnabled.png",                           "", {0.037f, 0.93f}},
    {"noAutoPlay", ui::MenuItem, "Play/AutoDisabled.png",                          "", {0.037f, 0.93f}, {.hidden = true}},
}};
// clang-format on

Pv2::IUserClient& UserClient() { return *UserApplication::sharedUserApplication()->GetUserClient(); }

}

bool GameItem::Init() {
    m_clicks.Close();
    // Must come first, since all the parts below are looked up by name in this scene or added to
    // it.
    m_root = &AddScreenScene(*this, GameFile("Csd/Play/GameItem.csb"));
    m_wifi = NodeIn(*m_root, "WifiState");
    m_wifi->SetTag(0);  // the tag is the network quality that the icon shows
    BuildSeats(*m_root);
    // Needs the panels from BuildSeats. That has just set the money to 0, so this first amount
    // appears without the animation for a gain.
    setSelfNickNameAndMoney(UserClient().GetNickname(), UserClient().GetMoney(Pv2::CurrencyType::Coin), 0);
    BuildMenus();
    BuildButtons();
    BuildTips(*m_root);

    m_lag = Animated(*m_root, "Lag", GameFile("Csd/Play/Lag.csb"));
    m_lag.HideAndRest();
    m_tinHand = Animated(*m_root, "TinHand", GameFile("Csd/Play/TinHandAction/TinChackCard.csb"));
    m_tinHand.HideAndRest();
    m_gameStart = Animated(*m_root, "GameStart", GameFile("Csd/Play/GameStart/GameStart.csb"));
    // OnFrame needs this to follow the network quality.
    WantFrames();
    return true;
}

// Doesn't go through m_clicks as the automatic play buttons do, so the menu can be opened and
// closed in quick succession.
void GameItem::OnClickSystem(SystemMenu& menu) {
    PlayButtonSound();
    menu.Switch();
}

void GameItem::BuildMenus() {
    m_menus.Build(*m_root, kMenus);
    SystemMenu* menu = Table::AddSystemMenu(*m_root, m_menus.MenuItem("system"), kMenuZ, {this, &GameItem::OnBtnLeaveClick});
    m_menus.OnClick("system", {menu, [menu] { OnClickSystem(*menu); }});
    m_menus.OnClick("autoPlay", {this, &GameItem::OnBtnAutoEnabledClick});
    // The grey copy is what the player sees while setBTNState or SetAutoBtnEnable has the button
    // disabled.
    m_menus.MenuItem("autoPlay").SetDisabled(ChangeSpriteColor::CreateGraySprite("CommonResource/CommonUI/Play/AutoEnabled.png", 0.6f));
    m_menus.OnClick("noAutoPlay", {this, &GameItem::OnBtnAutoDisabledClick});
}

void GameItem::BuildButtons() {
    auto* mask = NodeIn<engine::Widget>(*m_root, "Mask");
    // Stays hidden until someone shows it through getTouchRoleMask. A click on it then closes
    // whatever is open over the table: the mask itself, the opponents' panels and the table's
    // information.
    m_touchRoleMask = mask;
    mask->SetVisible(false);
    mask->OnClick({this, [this] {
                       m_touchRoleMask->SetVisible(false);
                       PlayerInfoHide();
                       Events::Send(PlayEvent::kTableInfoClose);
                   }});

    // Both animated buttons share this slot. OnClickMenu tells them apart by the MenuIndex given
    // to InitBtn.
    const engine::Slot onClick{this, &GameItem::OnClickMenu};
    m_emoticon = InitBtn(*m_root, "BtnEmoticon", Emoticon, GameFile("Csd/Play/EmoticonBtn.csb"), onClick);
    m_huTips = NodeIn(*m_root, "BtnHuTips");
    m_huTips->SetVisible(false);

    m_autoPlayMask = NodeIn(*m_root, "AutoPlayMask");
    m_autoPlayMask->SetVisible(false);
    m_cancelAutoPlay = InitBtn(*m_root, "CancelAutoPlay", CancelAutoPlay, GameFile("Csd/Public/Btn/CancelAutoPlayBtn.csb"), onClick);
    ShowStatesAsFrames(*m_cancelAutoPlay, {});
    m_cancelAutoPlay->SetVisible(false);
    // Anchored at the middle of its lower edge and placed at half the root's width, so that it
    // stays centred on screens of any width.
    m_cancelAutoPlay->SetAnchor(0.5f, 0);
    m_cancelAutoPlay->SetX(m_root->ContentSize().width / 2);
    m_rolePoint = NodeIn(*m_cancelAutoPlay, "RolePosNode")->Position();
    // Has no picture yet, so it stays hidden. Whoever sets a pose through GetRoleSprite also has
    // to show it.
    m_role = Sprite::Create();
    m_role->SetPosition(m_rolePoint);
    m_role->SetVisible(false);
    m_cancelAutoPlay->AddChild(m_role);
}

// Every subscription goes into m_events, so the HUD reacts only while it is in the scene, and
// entering again after OnExit doesn't handle an event twice.
void GameItem::OnEnter() {
    using namespace PlayEvent;
    // The emote panel sends these two whenever it opens or closes, so the button's frame is right
    // even if the panel was closed by a touch elsewhere.
    m_events.push_back(Events::Listen(kEmotionOpen, {this, [this] { m_emoticon->goToFrame(10); }}));
    m_events.push_back(Events::Listen(kEmotionClose, {this, [this] { m_emoticon->goToFrame(0); }}));
    ReceiveData(kGameProps, [this] { ShowGameProps(); });
    ReceiveData(kOpenLagError, [this] { m_lag.ShowAndPlay(true); });
    ReceiveData(kCloseLagError, [this] { m_lag.HideAndRest(); });
    ReceiveData(kGameStart, [this] { m_gameStart.Play(); });
}

void GameItem::ReceiveData(engine::Event<> event, std::function<void()> handle) {
    // The event and its handler are captured by value, because the listener is still called long
    // after this method has returned.
    m_events.push_back(Events::Listen(event, {this, [event, handle] {
                                                  Trace::WriteInfo("BaseMJ::RecieveData %s", std::string(event.name));
                                                  handle();
                                              }}));
}

void GameItem::OnExit() { m_events.clear(); }

// Compares with the tag on every frame and starts the animation only when the quality changes, or
// it would restart each time. The number is also the animation's name, so quality 3 plays "3". As
// the tag starts at 0, a quality of 0 at the start plays nothing.
void GameItem::OnFrame(float) {
    const auto quality = static_cast<int>(UserClient().GetNetworkQuality());
    if (quality == m_wifi->Tag()) return;
    MossCreater::RunAnim(m_wifi, GameFile("Csd/Play/WifiState.csb"), std::to_string(quality), false);
    m_wifi->SetTag(quality);
}

// --- Buttons

void GameItem::OnClickMenu(Object* sender) {
    const int index = ButtonIndex(sender);
    // Relies on Leave being the first and Emoticon the last entry of MenuIndex, so a new entry
    // belongs between them. The range is tested before the gate, so a sender with another index
    // doesn't count as a click.
    if (index < Leave || index > Emoticon || !m_clicks.Pass()) return;
    if (index != Leave) PlayButtonClick();
    switch (index) {
        case Leave:
            Events::Send(PlayEvent::kBackLobby);
            return Trace::WriteInfo("Left");
        case SystemPanel:
            return Events::Send(PlayEvent::kSystemUiOpen, 3, 0);
        case CancelAutoPlay:
        case StartAutoPlay:
            // Both cases end up here, and only StartAutoPlay gives true.
            SetAutoPlay(index == StartAutoPlay);
            return Trace::WriteInfo("AUTO_PLAY");
        case HuTips:
            Events::Send(PlayEvent::kHuTips);
            return Trace::WriteInfo("BTN_HU_TIPS");
        case Emoticon:
            Events::Send(PlayEvent::kEmoticon);
            return Trace::WriteInfo("E_PS_EMOTICON");
    }
}

// Used by the system menu. All these handlers share one gate, so a press on one button can also
// hold back a press on another that follows at once.
void GameItem::OnBtnLeaveClick() {
    if (m_clicks.Pass()) Events::Send(PlayEvent::kBackLobby);
}

void GameItem::OnBtnAutoEnabledClick() {
    if (!m_clicks.Pass()) return;
    PlayButtonClick();
    SetAutoPlay(true);
}

void GameItem::OnBtnAutoDisabledClick() {
    if (!m_clicks.Pass()) return;
    PlayButtonClick();
    SetAutoPlay(false);
    Trace::WriteInfo("CANCEL_AUTO_PLAY");
}

// Exchange and playing enable the button, init and result disable it. A result also shows it again
// in case SetAutoPlayUI had hidden it. Other values change nothing, and noAutoPlay isn't touched.
void GameItem::setBTNState(int state) {
    engine::LookItem& item = m_menus.MenuItem("autoPlay");
    if (state == BTN_EXCHANGE || state == BTN_PLAYING) item.SetEnabled(true);
    if (state == BTN_INIT || state == BTN_RESULT) item.SetEnabled(false);
    if (state == BTN_RESULT) item.SetVisible(true);
}

// Only asks. The two buttons don't change places until SetAutoPlayUI is called.
void GameItem::SetAutoPlay(bool on) { Events::Send(on ? PlayEvent::kAutoPlay : PlayEvent::kCancelAutoPlay); }

void GameItem::SetAutoPlayUI(bool on) {
    m_menus.Show("autoPlay", !on);
    m_menus.Show("noAutoPlay", on);
}

void GameItem::SetAutoBtnEnable(bool enabled) {
    // Sets the hidden button too, so the state still holds when SetAutoPlayUI swaps them.
    for (const char* name : {"autoPlay", "noAutoPlay"}) m_menus.MenuItem(name).SetEnabled(enabled);
}

void GameItem::btnHuTipGoldStatus() {
    NodeIn<Sprite>(*m_huTips, "Sprite_1")->SetPicture(GameFile("Img/Play/gameItem/InformationBtn1.png"));
}
void GameItem::btnHuTipNomalStatus() {
    NodeIn<Sprite>(*m_huTips, "Sprite_1")->SetPicture(GameFile("Img/Play/gameItem/InformationBtn2.png"));
}

void GameItem::PlayTinHand(Tile tile) {
    const std::string picture = TileFace(tile);
    Trace::WriteInfo("%s  玩家 %d, 展示牌mjName: %s", "PlayTinHand", 0, picture);
    // The tile is set before the animation is shown, so the one from last time doesn't appear
    // first.
    NodeIn<Sprite>(*m_tinHand, "Icon")->SetPicture(picture);
    m_tinHand.ShowAndPlay();
}

// --- Touches

void GameItem::PlayerInfoShow() {
    // FadeOthers returns false if the panels are already shown, and the kind of touch then stays
    // as it was.
    if (FadeOthers(PLAYER_INFO_SHOWN)) m_touchKind = TOUCH_PLAYERS;
}

void GameItem::PlayerInfoHide(float) {
    FadeOthers(PLAYER_INFO_HIDDEN);
    m_touchKind = TOUCH_NONE;
}

bool GameItem::TouchBeganGold(const engine::Touch& touch) {
    // If the point isn't on the gold cards, the touch isn't claimed and m_touchKind keeps its
    // value, so the caller can try something else.
    if (!ExplainGold(touch.location, true)) return false;
    m_touchKind = TOUCH_GOLD;
    return true;
}

void GameItem::TouchEndedGold(const engine::Touch& touch) {
    if (ExplainGold(touch.location, false)) m_touchKind = TOUCH_NONE;
}

bool GameItem::TouchBeganDice(const engine::Touch& touch) {
    if (!ExplainDice(touch.location, true)) return false;
    m_touchKind = TOUCH_DICE;
    return true;
}

void GameItem::TouchEndedDice(const engine::Touch& touch) {
    if (ExplainDice(touch.location, false)) m_touchKind = TOUCH_NONE;
}

bool GameItem::TouchBeganTin(const engine::Touch& touch) {
    // The gate comes last, so only a touch that really hits the visible button counts as a click.
    // The point is converted to the root's coordinates to match the button's box.
    if (!m_huTips->IsVisible() || !m_huTips->BoundingBox().Contains(touch.LocationIn(*m_root)) || !m_clicks.Pass()) return false;
    m_touchKind = TOUCH_TIPS;
    PlayButtonClick();
    Events::Send(PlayEvent::kHuTips);
    return true;
}

}

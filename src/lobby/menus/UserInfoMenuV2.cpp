/*
 * Runs the lobby's top bar. `Init` loads the bar from a screen file, adds the nodes for the
 * player's picture, connects the buttons and starts the money timer. Taps leave as lobby events,
 * while avatar changes come in through events and through callbacks from the avatar model.
 * `UpdateView` decides which buttons the current page shows, and `MainProcess` has to be called
 * regularly to refresh the money and show notices.
 */
#include "lobby/menus/UserInfoMenuV2.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "engine/pictures/Texture.h"
#include "engine/tree/ClippingNode.h"
#include "engine/widgets/Widget.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "lobby/avatar/AvatarLoader.h"
#include "lobby/menus/AttentionMark.h"
#include "lobby/menus/Bars.h"
#include "lobby/menus/HomeButton.h"
#include "lobby/menus/Purse.h"
#include "lobby/notices/AnnounceFinished.h"
#include "lobby/notices/TimeOutItems.h"
#include "lobby/stage/GamePages.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "models/StarAgent.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "net/records/UserRecords.h"
#include "script/LuaConnecter.h"
#include "ui/Sounds.h"
#include "ui/WebPicture.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using engine::Events;
using Velkor::Sprintf;

namespace {

constexpr std::uint32_t kMoneyRefresh = 5000;
constexpr float kNoticeSeconds = 2;
constexpr std::uint32_t kSocialAvatar = 127;
constexpr int kVerifiedMember = 2;

// `page` and `tab` are sent with `LobbyEvent::kButton`. For the star agent page, `tab` is also
// passed to the script.
struct Button {
    const char* name;
    int tag;
    int page, tab;
    bool clicks;  // plays the click sound
};

// clang-format off
constexpr Button kButtons[] = {
    {"SystemBtn",         13, LOBBY_LAYER_SYSTEM,         0, true},
    {"MoreBtn",           14, kMoreMenuButton,            0, false},
    {"NewsBtn",           6,  LOBBY_LAYER_NEWS,           0, false},
    {"ChangeStarBtn",     38, LOBBY_LAYER_STARAGENT,      1, false},
    {"ItemBtn",           48, LOBBY_LAYER_STARAGENT,      3, false},
    {"MissonBtn",         5,  LOBBY_LAYER_MISSION,        0, false},
    {"BackBtn",           0,  LOBBY_LAYER_MAIN,           0, true},
    {"QuestionnaireBtn",  49, LOBBY_LAYER_SYSTEM,         3, true},
    {"FriendRecordBtn",   47, LOBBY_LAYER_FRIEND_RECORD,  0, false},
};

// The rows go from back to front: `frame` comes after `avatarPlace`, so it covers the edge of the
// round picture.
const ui::Rows kHead{"CommonResource/", {
    {"avatarGround", ui::Picture,    "Avatar/IMG_AVATAR_CHANGER_BG_00_SMALL.png",   "HeadBtn", ui::kCentre, {.scale = 1.5f}},
    {"webAvatar",    ui::WebPicture, "",                                            "HeadBtn", ui::kCentre, {.hidden = true}},
    {"avatarPlace",  ui::Node,       "",                                            "HeadBtn", ui::kCentre},
    {"frame",        ui::Picture,    "Lobby/RecordManager/IMG_FRAME_0_SMALL.png",   "HeadBtn", ui::kCentre, {.scale = 1.5f}},
    {"identity",     ui::Text,       "",                                            "HeadBtn", ui::kBottom, {.size = 16, .hidden = true}},
}};
// clang-format on

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }

std::string StarPreview(int packetNo) { return Sprintf("Lua/StarResource/packet%02d/PacketPreview%02d.png", packetNo, packetNo); }

/// Returns a node that cuts the player's square picture to a circle.
engine::Node* CreateRoundClip() {
    engine::Sprite* disc = engine::Sprite::Create("CommonResource/Avatar/IMG_AVATAR_CHANGER_BG_00_SMALL.png");
    disc->SetScale(1.4f);  // so large that the frame hides its blurred edge
    return engine::ClippingNode::Create(disc);
}

void OnClickHandler(const Button& button) {
    if (button.clicks) PlayClick();
    // The script gets the tab before the event goes out, so a page that opens on the event can
    // already start with the right one.
    if (button.page == LOBBY_LAYER_STARAGENT) LuaConnecter::GetInstance()->TryLuaCall("MallModel", "SetPage", button.tab);
    Events::Send(LobbyEvent::kButton, button.page, button.tab);
}

void OnOpenRecord() {
    PlayButtonSound();
    Events::Send(LobbyEvent::kRecord);
    AvatarLoader::GetInstance()->SendGAEvent("Click", "AvatarBox_TopBar");
}

// Reports at most one expired item per call. An item that is neither a star nor an emote gives no
// notice.
void AnnounceRunOut() {
    enum Kind { Star = 1, Emotes = 2 };
    if (!GetTimeOutItemFlags()) return;
    const auto [name, id, kind] = GetTimeOutItem();
    ActivityMessage& notices = *ActivityMessage::Instance();
    if (kind == Star) notices.AddMessage(MESSAGE_TYPE_STAR, name, "", StarPreview(id), id, kNoticeSeconds);
    if (kind == Emotes) {
        const std::string icon = Sprintf("Lua/StarAgentResource/EmotionIcon/EmotionIcon_Packet%d_1.png", id);
        notices.AddMessage(MESSAGE_TYPE_EMOTICON, name, "", icon, 0, kNoticeSeconds);
    }
}

}

// The client is stored first because `InitAvatar` and `UpdateMoney` use it. The bar is loaded
// before `kHead` is built because those rows hang on its "HeadBtn".
bool UserInfoMenuV2::Init(std::shared_ptr<Pv2::IUserClient> userClient) {
    m_userClient = std::move(userClient);
    Node* bar = LoadScreen("Lua/LobbyMenuResource/TopBar/Csd/TopBarLayer.csb", ui::kCentre);
    AddChild(bar);
    m_view.Build(*bar, kHead);

    Node* home = HomeButton::Create();
    home->SetAnchor(ui::kLeftBottom);
    home->SetPosition(DisplayFix::Percent(bar, {0, 0.87f}));
    bar->AddChild(home, 0, "HomeBtn");

    InitButtons();
    InitAvatar();
    UpdateMoney();
    m_moneyTimer.Start(kMoneyRefresh);
    return true;
}

UserInfoMenuV2::~UserInfoMenuV2() {
    // `InitAvatar` gave the model a plain pointer to this object. Without this call, the model
    // could go on calling an object that no longer exists.
    if (const auto avatars = Services().GetAvatarChangerModel()) avatars->RemoveCallback(this);
}

void UserInfoMenuV2::InitButtons() {
    for (const Button& button : kButtons) {
        m_view.Node(button.name).SetTag(button.tag);
        // The reference stays valid because `kButtons` lives as long as the program.
        m_view.OnClick(button.name, [&button] { OnClickHandler(button); });
    }
    m_view.OnClick("HeadBtn", [] { OnOpenRecord(); });
    m_view.Node("ItemBtn").SetName("LOBBY_LAYER_STARAGENT_ITEMPAGE");
    for (const char* name : {"MoreBtn", "MissonBtn", "QuestionnaireBtn"}) AttentionMark::Add(&m_view.Node(name), ITEM_IMAGE_STATE_DOT);
}

void UserInfoMenuV2::InitAvatar() {
    Node* clip = CreateRoundClip();
    m_view.Node("avatarPlace").AddChild(clip);
    m_avatar = engine::Sprite::Create("CommonResource/Avatar/IMG_AVATAR_CHANGER_DEFAULT_NEW.png");
    m_avatar->SetScale(0.5f);
    clip->AddChild(m_avatar, 0, "avatar");

    m_onChangeAvatar = Events::Listen(LobbyEvent::kChangeAvatar, {this, &UserInfoMenuV2::OnClickChangeAvatar});
    // Both listeners are in place before `LoadAvatar` is called below, so an answer that comes at
    // once isn't missed.
    m_onAvatarLoaded = Events::Listen(kAvatarLoadedForTopBar, {this, &UserInfoMenuV2::onAvatarLoaded});
    if (const auto avatars = Services().GetAvatarChangerModel()) avatars->SetCallback(this);

    AvatarLoader& loader = *AvatarLoader::GetInstance();
    if (loader.m_isRestartNeeded) loader.OnStart();
    // The loader is given the event's name, so that its answer reaches `onAvatarLoaded`.
    loader.LoadAvatar(static_cast<int>(m_userClient->GetAccountId()), 0, std::string(kAvatarLoadedForTopBar.name));
}

// Buttons and money

void UserInfoMenuV2::ShowButtons(std::initializer_list<const char*> names, bool on) {
    for (const char* name : names) {
        auto& button = m_view.Get<engine::Widget>(name);
        button.SetVisible(on);
        button.SetEnabled(on);
    }
}

// Sets the buttons that depend on settings and leaves those that depend on the page to
// `UpdateGameButtons`. In the Apple test, a fixed set is shown whatever the page is.
void UserInfoMenuV2::UpdateView() {
    if (IsAppleTest()) {
        ShowButtons({"SystemBtn", "HomeBtn"}, true);
        ShowButtons({"MoreBtn", "MissonBtn", "NewsBtn", "ChangeStarBtn", "BackBtn", "ItemBtn", "QuestionnaireBtn", "FriendRecordBtn"},
                    false);
        return;
    }
    ShowButtons({"SystemBtn"}, false);
    ShowButtons({"ItemBtn"}, !Whitelisting::IsOpen());

    const int daySeen = UserPreferences::Instance()->CheckShowQuestion();
    ShowButtons({"QuestionnaireBtn"}, daySeen > 0);
    // The dot shows while `daySeen` is below today's day of the month: with 12, it shows on the
    // 13th but not on the 12th.
    AttentionMark::Show(&m_view.Node("QuestionnaireBtn"), ITEM_IMAGE_STATE_DOT, daySeen < static_cast<int>(Velkor::DateTime::Now().Day()));
    // This has to come last, because the friend theme page hides "ItemBtn" and "QuestionnaireBtn",
    // which the lines above may have shown.
    UpdateGameButtons();
}

// Tells apart the main page, the room lists and the friend theme page. On another page, the
// buttons handled here stay as they were. `UpdateView` should be used after a page change, since
// only it can bring back "ItemBtn" and "QuestionnaireBtn".
void UserInfoMenuV2::UpdateGameButtons() {
    const GamePage& page = GamePageOf(LOBBY_LAYER_TYPE{UserApplication::sharedUserApplication()->m_lobbyLayerType});
    if (page.type == LOBBY_LAYER_MAIN) {
        ShowButtons({"MissonBtn", "FriendRecordBtn", "BackBtn"}, false);
        ShowButtons({"NewsBtn"}, !Whitelisting::IsOpen());
        ShowButtons({"HomeBtn"}, true);
    } else if (page.isRoomList) {
        ShowButtons({"MissonBtn", "BackBtn"}, true);
        ShowButtons({"NewsBtn", "FriendRecordBtn", "HomeBtn"}, false);
    } else if (page.type == LOBBY_LAYER_FRIEND_THEME) {
        ShowButtons({"FriendRecordBtn", "BackBtn"}, true);
        ShowButtons({"MissonBtn", "ItemBtn", "NewsBtn", "QuestionnaireBtn", "HomeBtn"}, false);
    }
}

void UserInfoMenuV2::UpdateMoney() { WritePurse(*m_userClient, m_view.Find("MoneyLabel"), m_view.Find("DimondLabel")); }

void UserInfoMenuV2::MainProcess(float) {
    // The texts are rewritten only when the timer has run out, while the checks for notices below
    // run on each call.
    if (m_moneyTimer.TakeAndRestart()) UpdateMoney();
    AnnounceFinished(Services().GetPrizeActivityModel());
    AnnounceFinished(Services().GetBoxMissionModel());
    AnnounceRunOut();
}

// The player's picture

void UserInfoMenuV2::SetIdentity() {
    const int identity = Pv2::Poker::PokerCommon::GetPlayerIdentity(m_userClient->GetUserProfile(), m_userClient->GetUserStatus(),
                                                                    m_userClient->GetIsAlias());
    m_view.Write("identity", identity == kVerifiedMember ? "認證會員" : "未認證會員");
}

void UserInfoMenuV2::SetAvatar(std::uint32_t avatarId) {
    AvatarChangerSetting setting;
    // The order of the tests matters. Id 0 changes nothing, a social picture is handled completely
    // by `LoadFacebookAvatar`, and only then are the settings looked up. An id without settings
    // leaves the nodes as they are.
    if (avatarId == 0 || LoadFacebookAvatar(avatarId) || !AvatarChangerController::Instance()->GetAvatarChangerSettiing(avatarId, setting))
        return;
    m_view.Picture("avatarGround").SetPicture(Sprintf("CommonResource/Avatar/IMG_AVATAR_CHANGER_BG_%02d_SMALL.png", setting.avatarBgType));
    ui::LoadWebPicture(m_view.WebPicture("webAvatar"), ui::kAvatarPictures, setting.avatarSmallFileName);
    // `SetStarAvatar` sets the same node to 0.5, so the scale has to be set again here.
    m_view.Node("webAvatar").SetScale(1.5f);
}

// Uses the id as a packet number: 7 shows "PacketPreview07.png", at the position that `StarAgent`
// gives for this packet. Id 0 and social pictures are sorted out first, as in `SetAvatar`.
void UserInfoMenuV2::SetStarAvatar(std::uint32_t avatarId) {
    if (avatarId == 0 || LoadFacebookAvatar(avatarId)) return;
    const auto packetNo = static_cast<int>(avatarId);
    WebSprite& picture = m_view.WebPicture("webAvatar");
    picture.SetTextureWithFile(StarPreview(packetNo));
    picture.SetPosition(StarAgent::Instance()->GetUserIconPos(packetNo));
    picture.SetScale(0.5f);
}

bool UserInfoMenuV2::LoadFacebookAvatar(std::uint32_t avatarId) {
    const Pv2::UserProfile profile = m_userClient->GetUserProfile();
    if (avatarId != kSocialAvatar || profile.accountKind != Pv2::UserProfile::kSocial) return false;
    // True means that the avatar is dealt with, even though there is no picture to load. The
    // callers then stop and don't treat the social id as an ordinary avatar or a packet number.
    if (profile.pictureUrl.empty()) return true;
    WebSprite& picture = m_view.WebPicture("webAvatar");
    AvatarChangerController::Instance()->LoadFbAvatar(&picture, profile.pictureUrl);
    picture.SetTextureRect({{}, m_view.Node("avatarGround").ContentSize()}, ResolutionPolicy::Stretch);
    return true;
}

void UserInfoMenuV2::OnClickChangeAvatar() {
    // The event brings no id, so the current one is taken from the model.
    if (const auto avatars = Services().GetAvatarChangerModel()) SetAvatar(avatars->GetCurrentAvatarId());
}

void UserInfoMenuV2::onAvatarLoaded(int, bool ok, const std::string& path) {
    // The texture is reloaded first, since the file may have new content under the same path. If
    // the loading or the reloading fails, the old picture stays.
    if (ok && engine::Textures::Reload(path)) m_avatar->SetPicture(path);
}

// Does nothing on success. After a failure, it shows the avatar whose id came with the answer.
void UserInfoMenuV2::OnRecvChangeAvatarResult(const bool& changed, const std::uint32_t& avatarId) {
    if (!changed) SetAvatar(avatarId);
}

// Collects the avatars won into a single notice, one line for each. `prize.value` is the number of
// days and is the same for all of them: with 7, a line ends in "7日". An id without settings gets
// no line.
void UserInfoMenuV2::OnRecvLoginPrize(const Pv2::AvatarLoginPrzieInfo& prize) {
    std::string text = " 恭喜獲得頭像\n";
    for (const std::uint32_t id : prize.avatarIds) {
        if (AvatarChangerSetting setting; AvatarChangerController::Instance()->GetAvatarChangerSettiing(id, setting))
            text += Sprintf("「 %s 」%d日\n", setting.avatarTitle, prize.value);
    }
    TellNews(text);
}

}

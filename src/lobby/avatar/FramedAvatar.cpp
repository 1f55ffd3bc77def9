/*
 * Shows a player in a frame, with a picture from one of two sources: the file that `AvatarLoader`
 * reports, or the avatar whose id the avatar service sends. `SetPlayer` clears the view, requests
 * the file and then applies an id that is already known. A chosen avatar with a picture of its own
 * wins, and setting `m_request` to 0 turns a later file away. Ids can arrive before or after
 * `SetPlayer`, so they are collected in `m_heard`.
 */
#include "lobby/avatar/FramedAvatar.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "core/text/Format.h"
#include "engine/tree/ClippingNode.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "lobby/avatar/AvatarLoader.h"
#include "models/PokerServiceManager.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using namespace engine;

namespace {

constexpr AvatarLoadedEvent kAvatarLoaded{"AVATAR_LOADER_GAME_USERINFO"};
constexpr std::uint32_t kNoAvatar = 0, kSocialAvatar = 127;
constexpr std::uint32_t kFirstFrameOnly = 300;  // avatars from this id on consist of a frame, without a picture
constexpr std::size_t kMostHeard = 32;

std::string FramePicture(int type) { return Velkor::Sprintf("CommonResource/Avatar/IMG_AVATAR_CHANGER_BG_%02d.png", type); }

std::shared_ptr<Pv2::AvatarChangerModel> Model() { return Pv2::PokerServiceManager::Instance()->GetAvatarChangerModel(); }

}

// Defined here because the header just declares `WebSprite`, while destroying `m_picture` takes
// the complete type.
FramedAvatar::FramedAvatar() = default;
FramedAvatar::~FramedAvatar() = default;

bool FramedAvatar::Init() {
    if (!Sprite::Init(FramePicture(0))) return false;
    SetPassesOpacity(true);
    // The frame's picture also serves as the stencil that cuts the player's picture to shape.
    m_clip = ClippingNode::Create(Sprite::Create(FramePicture(0)));
    Sprite* decoration = Sprite::Create("CommonResource/Lobby/RecordManager/IMG_FRAME_0.png");
    m_clip->SetPassesOpacity(true);
    m_clip->SetPosition(DisplayFix::Center(this));
    decoration->SetPosition(DisplayFix::Center(this));
    AddChild(m_clip);
    AddChild(decoration, 1);
    // Needs `m_clip`, to which it adds the empty picture.
    ClearPlayer();
    m_onLoaded = Events::Listen(kAvatarLoaded, {this, &FramedAvatar::OnLoadedFinishHandler});
    if (const auto model = Model()) model->SetCallback(this);
    return true;
}

void FramedAvatar::RequestAvatarIds(const std::vector<std::uint32_t>& accountIds) {
    if (const auto model = Model()) model->RequestPlayersAvatarId(accountIds, false);
}

void FramedAvatar::ClearPlayer() {
    m_accountId = 0;
    m_request = 0;
    m_socialId.clear();
    SetPicture(FramePicture(0));
    // A new sprite, because the old one may still be downloading the previous player's picture.
    m_clip->RemoveAllChildren();
    m_picture = WebSprite::Create("CommonResource/Avatar/IMG_AVATAR_CHANGER_DEFAULT_EMPTY.png");
    m_picture->SetAnchor(0.5f, 1);
    m_picture->SetPosition(DisplayFix::Points(Vec2{0, 78}));
    m_clip->AddChild(m_picture);
}

void FramedAvatar::SetPlayer(std::uint32_t accountId, std::string socialId) {
    // Shared by all instances, because they listen to the same event and recognize their own
    // answer by its tag. The first tag is 1, as 0 means that no answer is wanted.
    static int s_lastRequest = 0;
    ClearPlayer();
    m_accountId = accountId;
    m_socialId = std::move(socialId);
    // Set after `ClearPlayer`, which resets it, and before `LoadAvatar`, which may answer within
    // the call.
    m_request = ++s_lastRequest;
    AvatarLoader::GetInstance()->LoadAvatar(static_cast<int>(accountId), m_request, std::string(kAvatarLoaded.name));
    ShowKnownAvatar();
}

void FramedAvatar::SetSocialId(std::string socialId) {
    // `exchange` returns the old id, and the comparison reads the member after the change.
    if (std::exchange(m_socialId, std::move(socialId)) != m_socialId) ShowKnownAvatar();
}

void FramedAvatar::OnLoadedFinishHandler(int request, bool, const std::string& file) {
    // 0 needs its own test, because it would equal `m_request` while no answer is wanted.
    if (request == 0 || request != m_request) return;
    // A player's new picture is stored under the same path as the old one, so a texture from
    // earlier use could be outdated.
    if (Texture* texture = Textures::Reload(file)) m_picture->SetTexture(texture);
}

void FramedAvatar::OnRecvMultiPlayerAvatar(const std::vector<Pv2::PlayerAvatar>& avatars) {
    const auto own = std::ranges::find(avatars, UserApplication::sharedUserApplication()->GetAccountId(), &Pv2::PlayerAvatar::accountId);
    if (const auto model = Model(); model && own != avatars.end()) model->SetCurrentAvatarId(own->avatarId);

    // Added in reverse, so that the first avatar of the answer ends up last, where the search
    // begins. If 40 avatars arrive in an empty list, the 8 that are erased are numbers 33 to 40 of
    // the answer.
    m_heard.insert(m_heard.end(), avatars.rbegin(), avatars.rend());
    if (m_heard.size() > kMostHeard) m_heard.erase(m_heard.begin(), m_heard.end() - kMostHeard);
    if (std::ranges::count(avatars, m_accountId, &Pv2::PlayerAvatar::accountId) > 0) ShowKnownAvatar();
}

void FramedAvatar::ShowKnownAvatar() {
    const auto known =
        std::find_if(m_heard.rbegin(), m_heard.rend(), [this](const auto& avatar) { return avatar.accountId == m_accountId; });
    if (m_accountId != 0 && known != m_heard.rend()) ShowAvatarId(known->avatarId);
}

void FramedAvatar::ShowAvatarId(std::uint32_t avatarId) {
    AvatarChangerSetting setting;
    if (avatarId == kSocialAvatar) {
        // `m_request` stays set, so the file from `AvatarLoader` is shown until `SetSocialId`
        // brings the id.
        if (m_socialId.empty()) return;
        AvatarChangerController::Instance()->LoadFbAvatar(m_picture, m_socialId);
        m_picture->SetTextureRect({{}, ContentSize()}, ResolutionPolicy::Stretch);
    } else {
        if (avatarId == kNoAvatar || !AvatarChangerController::Instance()->GetAvatarChangerSettiing(avatarId, setting)) return;
        SetPicture(FramePicture(setting.avatarBgType));
        // Id 299 changes frame and picture, id 300 just the frame. The picture then still comes
        // from `AvatarLoader`, so `m_request` is kept.
        if (avatarId >= kFirstFrameOnly) return;
        ui::LoadWebPicture(*m_picture, ui::kAvatarPictures, setting.avatarFileName);
        m_picture->SetScale(1);
    }
    m_request = 0;  // a late answer of `AvatarLoader` must not replace the chosen avatar
}

bool FramedAvatar::IsTouched(Vec2 world) const { return Rect({}, ContentSize()).Contains(WorldToNode(world)); }

}

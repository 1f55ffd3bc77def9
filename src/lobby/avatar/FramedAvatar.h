#pragma once
#include <vector>

#include "engine/Events.h"
#include "engine/pictures/Sprite.h"
#include "models/player/AvatarChangerModel.h"

namespace PvMobile {

class WebSprite;

/// A player's picture in a frame of 150 × 150 pixels, for tables and lists. It loads the picture by itself, and ignores answers for a
/// player whom it no longer shows. Its opacity also applies to its children.
class FramedAvatar : public engine::Sprite, public Pv2::AvatarChangerModelCallbacks {
public:
    static FramedAvatar* Create() { return engine::Make<FramedAvatar>(); }
    FramedAvatar();
    ~FramedAvatar() override;
    bool Init() override;

    /// Requests which avatars these players have chosen. All existing `FramedAvatar`s remember the answer, so `SetPlayer` may be called
    /// later.
    static void RequestAvatarIds(const std::vector<std::uint32_t>& accountIds);

    void SetPlayer(std::uint32_t accountId, std::string socialId = {});
    void ClearPlayer();
    std::uint32_t AccountId() const { return m_accountId; }  // 0 if no player is shown
    void SetSocialId(std::string socialId);                  // call this if the social id arrives after `SetPlayer`
    void ShowAvatarId(std::uint32_t avatarId);

    WebSprite& Picture() const { return *m_picture; }
    bool IsTouched(engine::Vec2 world) const;

    void OnRecvMultiPlayerAvatar(const std::vector<Pv2::PlayerAvatar>& avatars) override;

private:
    void ShowKnownAvatar();
    void OnLoadedFinishHandler(int request, bool, const std::string& file);

    engine::Strong<engine::Node> m_clip;
    engine::Strong<WebSprite> m_picture;
    std::uint32_t m_accountId = 0;
    std::string m_socialId;
    int m_request = 0;                       // tag of the request to `AvatarLoader`; 0 if its answer must be ignored
    std::vector<Pv2::PlayerAvatar> m_heard;  // the last avatars that the avatar service has sent, the newest at the end
    engine::Subscription m_onLoaded;
};

}

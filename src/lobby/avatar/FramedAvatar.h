#pragma once
#include <vector>

#include "engine/Events.h"
#include "engine/pictures/Sprite.h"
#include "models/player/AvatarChangerModel.h"

namespace PvMobile {

class WebSprite;

/// A player's picture in its frame, 150 pixels square: at a table, in a list. It hears the avatar model and the loader by itself, and takes
/// only what is meant for the account that it shows now. Its opacity passes to all that is put on it.
class FramedAvatar : public engine::Sprite, public Pv2::AvatarChangerModelCallbacks {
public:
    static FramedAvatar* Create() { return engine::Make<FramedAvatar>(); }
    FramedAvatar();
    ~FramedAvatar() override;
    bool Init() override;

    /// Asks the platform which avatars these players have chosen; before or after they are shown.
    static void RequestAvatarIds(const std::vector<std::uint32_t>& accountIds);

    void SetPlayer(std::uint32_t accountId, std::string socialId = {});
    void ClearPlayer();
    std::uint32_t AccountId() const { return m_accountId; }  // 0: nobody
    void SetSocialId(std::string socialId);                  // when it comes later than the player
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
    int m_request = 0;                       // of the loader; 0: its answer isn't wanted
    std::vector<Pv2::PlayerAvatar> m_heard;  // the latest last
    engine::Subscription m_onLoaded;
};

}

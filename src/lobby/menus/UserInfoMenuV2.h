#pragma once
#include <memory>

#include "core/time/TimedBool.h"
#include "engine/Events.h"
#include "engine/tree/Node.h"
#include "models/player/AvatarChangerModel.h"
#include "ui/View.h"

namespace PvMobile {

/// The event `LobbyEvent::kButton` with this number opens or closes the "more" menu, instead of opening a page.
inline constexpr int kMoreMenuButton = 14;

/// The lobby's top bar: the player's picture, money and diamonds, and buttons that open pages. It also shows notices about finished
/// missions, and about figures and emotes that have expired.
class UserInfoMenuV2 : public engine::Node, public Pv2::AvatarChangerModelCallbacks {
public:
    static UserInfoMenuV2* Create(std::shared_ptr<Pv2::IUserClient> userClient) {
        return engine::Make<UserInfoMenuV2>(std::move(userClient));
    }
    ~UserInfoMenuV2() override;
    using Node::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient);

    void UpdateView();  // shows the buttons for the current page
    void UpdateMoney();
    void MainProcess(float dt);
    engine::Node* GetSpecialButtonNode() { return m_view.Find("SpicalBtnNode"); }  // parent of the store's buttons

    // These functions don't change the player's picture, which comes from `AvatarLoader`. They change hidden nodes, and `SetAvatar` also
    // changes the background of the picture.
    void SetAvatar(std::uint32_t avatarId);
    void SetStarAvatar(std::uint32_t avatarId);
    void SetIdentity();

    bool getFirstLogin() const { return m_firstLogin; }
    void setFirstLogin(bool first) { m_firstLogin = first; }

    void OnRecvLoginPrize(const Pv2::AvatarLoginPrzieInfo& prize) override;
    void OnRecvCurrentAvatarId(std::uint32_t avatarId) override { SetAvatar(avatarId); }
    void OnRecvChangeAvatarResult(const bool& changed, const std::uint32_t& avatarId) override;

private:
    void InitButtons();
    void InitAvatar();
    void ShowButtons(std::initializer_list<const char*> names, bool on);
    void UpdateGameButtons();
    bool LoadFacebookAvatar(std::uint32_t avatarId);  // returns false if the avatar isn't the picture of a social account
    void OnClickChangeAvatar();
    void onAvatarLoaded(int tag, bool ok, const std::string& path);

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    ui::View m_view;
    engine::Strong<engine::Sprite> m_avatar;
    Velkor::TimedBool m_moneyTimer;
    bool m_firstLogin = false;
    engine::Subscription m_onChangeAvatar, m_onAvatarLoaded;
};

}

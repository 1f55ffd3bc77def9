#pragma once
#include <memory>

#include "core/time/TimedBool.h"
#include "engine/Events.h"
#include "engine/tree/Node.h"
#include "models/player/AvatarChangerModel.h"
#include "ui/View.h"

namespace PvMobile {

inline constexpr int kMoreMenuButton = 14;  // in place of a page's number: opens and closes the "more" menu

/// The lobby's top bar: the player's picture, money and diamonds, and buttons that ask the menu for pages. It also turns finished
/// missions and what has run out into notices.
class UserInfoMenuV2 : public engine::Node, public Pv2::AvatarChangerModelCallbacks {
public:
    static UserInfoMenuV2* Create(std::shared_ptr<Pv2::IUserClient> userClient) {
        return engine::Make<UserInfoMenuV2>(std::move(userClient));
    }
    ~UserInfoMenuV2() override;
    using Node::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient);

    void UpdateView();  // the buttons of the present page
    void UpdateMoney();
    void MainProcess(float dt);
    engine::Node* GetSpecialButtonNode() { return m_view.Find("SpicalBtnNode"); }  // the place of the store's buttons

    // Into the web picture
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
    bool LoadFacebookAvatar(std::uint32_t avatarId);  // false: it is no social account's own picture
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

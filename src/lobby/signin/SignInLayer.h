#pragma once
#include "lobby/pages/CommonLayer.h"
#include "models/player/SignInModel.h"

namespace PvMobile {

class SignInTableLayer;

/// The page of the daily sign-in: a calendar on which the player signs in once a day, and claims the rewards for full weeks and the full
/// month.
class SignInLayer : public CommonLayer, public Pv2::SignInModelCallbacks {
public:
    /// Returns null if the model doesn't exist.
    static SignInLayer* create(std::shared_ptr<Pv2::IUserClient> userClient) { return engine::Make<SignInLayer>(std::move(userClient)); }
    SignInLayer();
    ~SignInLayer() override;
    using CommonLayer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient);

    /// Shows the calendar without the rest of the page, as a child of `parent`. Does nothing if the platform's data hasn't arrived yet. The
    /// caller must keep this object while the calendar is open.
    void PopUp(engine::Node& parent);
    void RequestAttendanceInfo() { m_model->RequestAttendanceData(); }
    void DoSign(std::uint32_t kind);  // ignored while an earlier request has no answer
    void Replenish();                 // signs a missed day, for diamonds

    void OnRecvSignInInfo(Pv2::ATTENDANCE_TABLE_INFO) override { GetSignInInfo(); }
    void OnRecvUpdateSigninData(Pv2::ATTENDANCE_TABLE_INFO) override { GetSignInInfo(); }
    void OnRecvMessageData(Pv2::tagMjServerCoinSpendDetail detail) override;
    void OnRecvSignInResult(Pv2::MJ_EXTRA_MESSAGE prize) override;

protected:
    void Create() override;
    void Destroy() override { Clear(); }
    void OnCloseClick(engine::Object* sender) override;
    void OnMemoClick(engine::Object* sender) override;

private:
    void OpenCalendar(engine::Node& parent, float tabBarHeight, bool popUp);
    void GetSignInInfo();
    void UpdateCalendar();
    void Clear();

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::shared_ptr<Pv2::SignInModel> m_model;
    engine::Strong<SignInTableLayer> m_calendar;  // null before it is opened and after `Clear`
};

}

#pragma once
#include "lobby/pages/CommonLayer.h"
#include "models/player/SignInModel.h"

namespace PvMobile {

class SignInTableLayer;

/// The page on which the player signs today's day and claims what full weeks and a full month bring.
class SignInLayer : public CommonLayer, public Pv2::SignInModelCallbacks {
public:
    /// Null without the model.
    static SignInLayer* create(std::shared_ptr<Pv2::IUserClient> userClient) { return engine::Make<SignInLayer>(std::move(userClient)); }
    SignInLayer();
    ~SignInLayer() override;
    using CommonLayer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient);

    /// The calendar alone, over something else, once the table has come. The page has to be kept meanwhile.
    void PopUp(engine::Node& parent);
    void RequestAttendanceInfo() { m_model->RequestAttendanceData(); }
    void DoSign(std::uint32_t kind);  // nothing while another waits for its answer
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
    engine::Strong<SignInTableLayer> m_calendar;  // while it is open
};

}

#pragma once
#include <optional>

#include <string>

#include "engine/tree/Node.h"
#include "login/verify/VerifyCodeModel.h"
#include "ui/layers/Patience.h"

namespace PvMobile {

class VerifyCodeView;

class VerifyCodeControllerCallbacks {
public:
    virtual void OnNewPicture() {}               // the code in the text field, if any, is for the old picture
    virtual void HsServerOnDisconnect() {}       // the typed code won't be checked: the connection is lost, or no answer came
    virtual void ConnectFailedWithHSServer() {}  // neither of the two verification servers can be reached

protected:
    ~VerifyCodeControllerCallbacks() = default;
};

/// Shows a picture with a verification code on the login panel, and lets a verification server check the code that the player types.
class VerifyCodeController : public engine::Node, private VerifyCodeModelCallbacks {
public:
    /// The callbacks must live until the controller leaves the tree.
    static VerifyCodeController* Create(VerifyCodeControllerCallbacks* callbacks);
    VerifyCodeController();
    ~VerifyCodeController() override;

    void SetPicturePlace(engine::Vec2 fraction) { m_place = fraction; }
    void StartVerifyProcess();
    void EndVerifyProcess();

    /// Sends the code to be checked. If the link is lost, shows a message, requests a new picture and returns false.
    bool CheckVerifyCode(const std::string& account, const std::string& code);
    void Retry() { m_retry = true; }  // requests a new picture after a rejected code
    bool IsReadyForCheck() const { return m_step == WaitCheck; }
    bool IsAccepted() const { return m_step == Done; }
    bool IsRejected() const { return m_step == WaitRetry; }
    const tagHSEncodeResult& GetResult() const { return m_model.GetResult(); }

private:
    enum Step : std::int32_t { Idle = 0, WaitPicture = 1, Shown = 2, WaitCheck = 3, Accepted = 4, WaitRetry = 5, Done = 6 };

    void VerifyMainProcess();
    void ShowPicture();
    void AwaitJudgement();
    void ReportLostLink();
    void ConnectFailedWithHSServer() override;

    VerifyCodeControllerCallbacks* m_callbacks = nullptr;
    Step m_step = Idle;
    bool m_running = false;
    bool m_retry = false;
    bool m_codeSent = false;
    Patience m_patience;                  // time limit for the check of a code
    bool m_outageTold = false;            // the player has seen the message that no server answers; false again after a picture
    std::optional<engine::Vec2> m_place;  // fractions of this node; if empty, the picture is below the node's origin
    engine::Strong<VerifyCodeView> m_view;
    VerifyCodeModel m_model;
};

}

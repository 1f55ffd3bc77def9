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
    virtual void OnNewPicture() {}               // what was typed belongs to the old one
    virtual void HsServerOnDisconnect() {}       // the typed code will get no answer
    virtual void ConnectFailedWithHSServer() {}  // with neither of them

protected:
    ~VerifyCodeControllerCallbacks() = default;
};

/// Shows code pictures on the login panel, one after the other while it runs, and has the typed codes checked.
class VerifyCodeController : public engine::Node, private VerifyCodeModelCallbacks {
public:
    static VerifyCodeController* Create(VerifyCodeControllerCallbacks* callbacks);  // which must outlive it
    VerifyCodeController();
    ~VerifyCodeController() override;

    void SetPicturePlace(engine::Vec2 fraction) { m_place = fraction; }
    void StartVerifyProcess();
    void EndVerifyProcess();

    /// Sends the code. False: the link was lost; the player has been told, and a new picture is on its way.
    bool CheckVerifyCode(const std::string& account, const std::string& code);
    void Retry() { m_retry = true; }  // after a rejected code: a new picture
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
    Patience m_patience;                  // with the server that judges it
    bool m_outageTold = false;            // once, until there is a picture again
    std::optional<engine::Vec2> m_place;  // none: the picture hangs below this node's origin
    engine::Strong<VerifyCodeView> m_view;
    VerifyCodeModel m_model;
};

}

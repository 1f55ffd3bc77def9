#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "app/web/WebClient.h"
#include "core/FiniteState.h"
#include "core/time/AwakeLimit.h"

namespace PvMobile {

/// One web request at a time, with a time-out and up to three attempts. Its owner calls `RequestProcess` every frame.
class WebObject {
public:
    struct WebObjectRequestSetting {
        std::string url;
        std::string name;  // the answer is stored under it, or under "prefix_name"
        std::string prefix;
        int timeout = 30;      // seconds
        bool refresh = false;  // asks again, whatever is known or cached
        WebRequest::Cache cache = WebRequest::CacheFile;
        engine::HttpRequest::Method method = engine::HttpRequest::Method::Get;
        /// The body of a POST; the form, which must be encoded already, when there is none.
        std::string json = {};
        std::vector<std::pair<std::string, std::string>> form = {};
        bool onlySafe = false;  // https, or this machine
        int mostSide = 0;       // in pixels, of a picture that a player has chosen; a larger one isn't shown. 0: any
    };

    WebObject() = default;
    WebObject(const WebObject&) = delete;
    virtual ~WebObject() = default;

    // They are called with null, and may destroy this object.
    void SetSuccessCallback(engine::Slot onSuccess) { m_onSuccess = std::move(onSuccess); }
    void SetErrorCallback(engine::Slot onError) { m_onError = std::move(onError); }

    /// Does nothing while a request is in hand. Without an address it fails at once.
    virtual void SendRequest(const WebObjectRequestSetting& setting);
    virtual void RequestProcess();
    void ResetStatus();
    const std::string& getFileName() const { return m_fileName; }  // the name that the answer is stored under

protected:
    static std::string FileName(const WebObjectRequestSetting& setting);
    void NotifySuccess();
    void NotifyFailed();
    virtual void OnWaitResponse() {}
    virtual void OnSuccess() {}
    virtual void OnError() {}

    std::string m_fileName;

private:
    enum class RequestState { Idle, Waiting, Success, Error };

    bool HasFile() const;  // or needs none
    void AwaitAnswer();
    void RequestFbPicture(const std::string& answer);

    WebObjectRequestSetting m_setting;
    engine::Slot m_onSuccess, m_onError;
    Velkor::FiniteState<RequestState> m_state;
    int m_attempts = 0;
    bool m_isStarted = false;  // sent since the last step
    bool m_isBusy = false;
    Velkor::AwakeLimit m_limit;
};

}

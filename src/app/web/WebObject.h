#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "app/web/WebClient.h"
#include "core/FiniteState.h"
#include "core/time/AwakeLimit.h"

namespace PvMobile {

/// One web request at a time, with a time-out and up to three attempts. Its owner must call `RequestProcess` regularly.
class WebObject {
public:
    struct WebObjectRequestSetting {
        std::string url;
        std::string name;  // the answer is stored under it, or under "prefix_name"
        std::string prefix;
        int timeout = 30;      // seconds
        bool refresh = false;  // sends the request even if its answer is known or cached
        WebRequest::Cache cache = WebRequest::CacheFile;
        engine::HttpRequest::Method method = engine::HttpRequest::Method::Get;
        /// The body of a POST. If it is empty, `form` is sent, whose values must already be encoded.
        std::string json = {};
        std::vector<std::pair<std::string, std::string>> form = {};
        bool onlySafe = false;  // only https or this machine are allowed
        /// The longest side in pixels that a picture may have, because players choose pictures themselves. A larger one isn't shown. 0
        /// means no limit.
        int mostSide = 0;
    };

    WebObject() = default;
    WebObject(const WebObject&) = delete;
    virtual ~WebObject() = default;

    // The callbacks are called with null as their argument, and may destroy this object.
    void SetSuccessCallback(engine::Slot onSuccess) { m_onSuccess = std::move(onSuccess); }
    void SetErrorCallback(engine::Slot onError) { m_onError = std::move(onError); }

    /// Does nothing while `RequestProcess` is waiting for an earlier request. Without an address, the request fails at once.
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

    bool HasFile() const;  // also true if the answer doesn't go into a file
    void AwaitAnswer();
    void RequestFbPicture(const std::string& answer);

    WebObjectRequestSetting m_setting;
    engine::Slot m_onSuccess, m_onError;
    Velkor::FiniteState<RequestState> m_state;
    int m_attempts = 0;
    bool m_isStarted = false;  // a request was sent since the last `RequestProcess`
    bool m_isBusy = false;
    Velkor::AwakeLimit m_limit;
};

}

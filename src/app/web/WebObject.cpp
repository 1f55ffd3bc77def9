/*
 * Runs one web request at a time through `WebClient`, with repeated attempts, a time limit and
 * notification of the result. `SendRequest` only sends and sets `m_isStarted`; the next
 * `RequestProcess` enters the waiting state, so the owner must keep calling it. There
 * `AwaitAnswer` polls until the answer or the limit decides the outcome.
 */
#include "app/web/WebObject.h"

#include <json/value.h>

#include "app/device/DeviceCross.h"
#include "core/files/Json.h"

namespace PvMobile {
namespace {

constexpr int kMostAttempts = 3;

}

// The prefix "user" and the name "7.png" give "user_7.png".
std::string WebObject::FileName(const WebObjectRequestSetting& setting) {
    return setting.prefix.empty() ? setting.name : setting.prefix + '_' + setting.name;
}

// The phone may delete files of its cache at any time.
bool WebObject::HasFile() const {
    std::string path;
    return m_setting.cache != WebRequest::CacheFile || DeviceCross::Instance()->CheckFileIsExist(m_fileName, path);
}

void WebObject::SendRequest(const WebObjectRequestSetting& setting) {
    if (setting.url.empty()) {
        NotifyFailed();
        return;
    }
    // A call during a running request is ignored without notice. Internal repeats therefore clear
    // `m_isBusy` first.
    if (m_isBusy) return;
    m_setting = setting;
    m_fileName = FileName(m_setting);
    ++m_attempts;

    using Method = engine::HttpRequest::Method;
    WebRequest request{m_setting.url, m_fileName, m_setting.cache};
    request.method = m_setting.method;
    request.onlySafe = m_setting.onlySafe;
    if (m_setting.refresh) WebClient::RemoveHttpRequest(m_setting.url);
    // `WebClient` skips an address it has already answered with 200. If the cached file is gone,
    // that answer must be forgotten, or the file would not be downloaded again. `HasFile` needs
    // the setting and file name assigned above.
    if (!HasFile()) WebClient::ForgetAnswer(m_setting.url);
    if (m_setting.method == Method::Post && !m_setting.json.empty()) {
        request.headers = {"Content-Type: application/json; charset=utf-8"};
        request.postData = m_setting.json;
    } else if (m_setting.method == Method::Post) {
        for (const auto& [key, value] : m_setting.form) request.postData += (request.postData.empty() ? "" : "&") + key + '=' + value;
    }
    if (m_setting.method == Method::Get || m_setting.method == Method::Post) WebClient::SendHttpRequest(request);
    m_isStarted = true;
    m_limit.Start(static_cast<std::uint32_t>(m_setting.timeout) * 1000);
}

void WebObject::RequestProcess() {
    if (m_isStarted) {
        m_state = RequestState::Waiting;
        m_isBusy = true;
        m_isStarted = false;
    }
    switch (m_state.Tick()) {
        case RequestState::Idle:
            break;
        case RequestState::Waiting:
            if (m_state.IsEntered()) OnWaitResponse();
            AwaitAnswer();
            break;
        case RequestState::Success:
            if (!m_state.IsEntered()) break;
            // Reset before notifying: a handler may call `SendRequest`, and a later reset would
            // wipe out the new start.
            ResetStatus();
            NotifySuccess();
            break;
        case RequestState::Error:
            if (!m_state.IsEntered()) break;
            // `SendRequest` has already counted the attempt, so failures at 1 and 2 repeat the
            // request and the failure at 3 is reported.
            if (m_attempts < kMostAttempts) {
                m_isBusy = false;
                WebObject::SendRequest(m_setting);
            } else {
                ResetStatus();
                NotifyFailed();
            }
            break;
    }
}

void WebObject::AwaitAnswer() {
    WebResponse response;
    if (WebClient::IsHttpComplete(m_setting.url, response)) {
        if (m_setting.cache != WebRequest::SocialPicture) {
            // Status 200 isn't enough if the file has meanwhile vanished; that leads to another
            // attempt.
            m_state = response.statusCode == 200 && HasFile() ? RequestState::Success : RequestState::Error;
            return;
        }
        RequestFbPicture(response.body);
        // The picture's own request has started. Without a usable address in the answer, waiting
        // goes on until the limit is over.
        if (m_isStarted) return;
    }
    // Running out of time is reported at once, without a further attempt.
    if (!m_limit.IsOver()) return;
    ResetStatus();
    NotifyFailed();
}

void WebObject::RequestFbPicture(const std::string& answer) {
    Json::Value description;
    if (!Velkor::ParseJson(answer, description) || !description.isObject() || !description["data"].isObject()) return;
    const Json::Value& url = description["data"]["url"];
    if (!url.isString() || url.asString().empty()) return;
    m_isBusy = false;
    m_setting.url = url.asString();
    m_setting.cache = WebRequest::CacheFile;
    // This counts as another attempt: after a description received at the first, two remain for
    // the picture.
    WebObject::SendRequest(m_setting);
}

void WebObject::ResetStatus() {
    m_attempts = 0;
    m_isBusy = m_isStarted = false;
    m_state = RequestState::Idle;
}

void WebObject::NotifySuccess() {
    // The copy keeps the slot callable even if `OnSuccess` replaces the member.
    const engine::Slot onSuccess = m_onSuccess;
    OnSuccess();
    onSuccess(nullptr);
}

void WebObject::NotifyFailed() {
    const engine::Slot onError = m_onError;
    OnError();
    onError(nullptr);
}

}

/*
 * Works through a list of requests, with at most one under way. `Process` drives it:
 * `ExecuteRequest` sends the first element, the answer is parked in `m_answer`, and a later step
 * passes it to `TakeAnswer`, which calls the caller's function. The finished state then removes
 * the element or leaves it for another attempt. Sorting and removal happen only between requests,
 * so the first element stays the current one.
 */
#include "app/web/WebLuaObject.h"

#include <algorithm>

namespace PvMobile {

void WebLuaObject::loadAsset(const std::string& tag, const std::string& url, OnBytes onSuccess, OnBytes onFailure, int attempts,
                             std::uint32_t priority) {
    engine::HttpRequest* const request = engine::HttpRequest::Create(url);
    m_requests.push_back({tag, request, std::move(onSuccess), std::move(onFailure), attempts, priority});
}

void WebLuaObject::loadHTTPRequest(const std::string& url, const std::map<std::string, std::string>& parameters,
                                   std::vector<std::string> headers, engine::HttpRequest::Method method, OnBytes onSuccess,
                                   OnBytes onFailure, int attempts, std::uint32_t priority) {
    // Relies on `loadAsset` appending to the end of the list, where the request is then completed.
    loadAsset(url, url, std::move(onSuccess), std::move(onFailure), attempts, priority);
    engine::HttpRequest& request = *m_requests.back().request;
    request.method = method;
    request.headers = std::move(headers);
    if (method != engine::HttpRequest::Method::Post) return;
    // The parameters a=1 and b=2 become "a=1&b=2". Other methods ignore them.
    for (const auto& [name, value] : parameters) request.body += (request.body.empty() ? "" : "&") + name + '=' + value;
}

void WebLuaObject::StopLoadingByURL(const std::string& tag) {
    // Only marks the elements, because erasing here could remove the current first one. If its
    // request is already running, its answer is dropped, and the next `ExecuteRequest` to reach it
    // ends it without sending.
    for (Element& element : m_requests) element.isCancelled = element.isCancelled || element.tag == tag;
}

void WebLuaObject::Process() {
    switch (m_state.Tick()) {
        case State::Waiting:
            if (!m_requests.empty()) m_state = State::Requesting;
            break;
        case State::Requesting:
            if (m_state.IsEntered()) {
                ExecuteRequest();
                break;
            }
            if (auto answer = std::exchange(m_answer, std::nullopt)) TakeAnswer(std::move(*answer));
            if (m_isDone) m_state = State::Finished;
            break;
        case State::Finished:
            if (!m_state.IsEntered()) {
                m_state = State::Waiting;
                break;
            }
            // No attempts are left after success, cancellation or the last failure. Otherwise the
            // element stays and is sent again.
            if (!m_requests.empty() && m_requests.front().attempts < 1) m_requests.erase(m_requests.begin());
            m_sent = nullptr;
            break;
    }
}

void WebLuaObject::ExecuteRequest() {
    // A stable sort keeps requests of equal priority in the order in which they were added.
    std::stable_sort(m_requests.begin(), m_requests.end(), [](const Element& a, const Element& b) { return a.priority < b.priority; });
    Element& next = m_requests.front();
    m_isDone = next.isCancelled;
    // Counted before sending, so a request added with 0 attempts is still sent once.
    next.attempts = next.isCancelled ? 0 : next.attempts - 1;
    if (next.isCancelled) return;

    m_sent = next.request;
    m_sent->tag = next.tag;
    m_sent->onlySafe = true;
    m_sent->onAnswer = {m_alive, [this](const engine::HttpAnswer& answer) {
                            m_error = answer.error;
                            // Copying a package of several megabytes would delay the frame. Moving is safe, since nobody else gets this
                            // answer.
                            m_answer = std::move(const_cast<engine::HttpAnswer&>(answer));
                        }};
    engine::Http::Send(m_sent);
}

void WebLuaObject::TakeAnswer(engine::HttpAnswer answer) {
    m_isDone = true;
    Element& head = m_requests.front();
    if (head.isCancelled) return;
    // Call a copy: the callback may add requests, which moves the elements of the list.
    OnBytes callback;
    if (answer.succeeded) {
        head.attempts = 0;
        callback = head.onSuccess;
    } else {
        // With the default priority 1 and 3 attempts, the first failure gives 0 and the second
        // 4294967295. `onFailure` is called only after the third.
        --head.priority;  // ahead of others with the same priority; 0 wraps around, which puts it last
        if (head.attempts < 1) callback = head.onFailure;
    }
    if (callback) callback(answer.succeeded ? std::move(answer.body) : std::string());
}

std::string WebLuaObject::GetRequestURL() const { return m_requests.empty() ? std::string() : m_requests.front().tag; }

float WebLuaObject::GetLoadingPercentage() const {
    // Gives 0 while nothing is being sent, and avoids dividing by a total of 0.
    return m_sent && m_sent->Total() > 0 ? static_cast<float>(m_sent->Received() / m_sent->Total()) : 0;
}

}

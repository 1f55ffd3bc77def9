#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/FiniteState.h"
#include "engine/system/Http.h"

namespace PvMobile {

/// Sends web requests one at a time, and repeats those that fail. A smaller priority number comes first. Addresses must be safe
/// (`HttpRequest::onlySafe`). Main thread only. The owner must call `Process` regularly.
class WebLuaObject {
public:
    using OnBytes = std::function<void(std::string bytes)>;  // `bytes` is empty if the request has failed

    void loadAsset(const std::string& tag, const std::string& url, OnBytes onSuccess, OnBytes onFailure, int attempts = 3,
                   std::uint32_t priority = 1);
    /// The parameters of a POST are sent unencoded, sorted by name. The request's tag is its address.
    void loadHTTPRequest(const std::string& url, const std::map<std::string, std::string>& parameters, std::vector<std::string> headers,
                         engine::HttpRequest::Method method, OnBytes onSuccess, OnBytes onFailure, int attempts = 3,
                         std::uint32_t priority = 1);
    void StopLoadingByURL(const std::string& tag);  // the request's callbacks aren't called

    /// One step. A callback may add requests, but not destroy this object.
    void Process();

    std::string GetRequestURL() const;                      // the first request's tag
    std::string GetErrorBuffer() const { return m_error; }  // the last request's error
    float GetLoadingPercentage() const;                     // progress of the current request, 0 to 1

private:
    enum class State { Waiting, Requesting, Finished };
    struct Element {
        std::string tag;
        engine::Strong<engine::HttpRequest> request;
        OnBytes onSuccess, onFailure;
        int attempts = 3;  // attempts left
        std::uint32_t priority = 1;
        bool isCancelled = false;
    };

    void ExecuteRequest();
    void TakeAnswer(engine::HttpAnswer answer);

    Velkor::FiniteState<State> m_state;
    std::vector<Element> m_requests;  // the current request is always the first
    engine::Strong<engine::HttpRequest> m_sent;
    std::optional<engine::HttpAnswer> m_answer;
    std::string m_error;
    bool m_isDone = false;
    Velkor::Alive m_alive;
};

}

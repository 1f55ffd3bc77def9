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

/// Sends its requests one at a time, smaller priorities first, and a failed one again. Addresses must be safe ones
/// (`HttpRequest::onlySafe`). Main thread only; nothing moves without `Process`.
class WebLuaObject {
public:
    using OnBytes = std::function<void(std::string bytes)>;  // none when the request has failed

    void loadAsset(const std::string& tag, const std::string& url, OnBytes onSuccess, OnBytes onFailure, int attempts = 3,
                   std::uint32_t priority = 1);
    /// Parameters go out as they are, in order of their names. The request's tag is its address.
    void loadHTTPRequest(const std::string& url, const std::map<std::string, std::string>& parameters, std::vector<std::string> headers,
                         engine::HttpRequest::Method method, OnBytes onSuccess, OnBytes onFailure, int attempts = 3,
                         std::uint32_t priority = 1);
    void StopLoadingByURL(const std::string& tag);  // no callback follows

    /// One step. A callback may add requests, but not destroy this object.
    void Process();

    std::string GetRequestURL() const;                      // the first request's tag
    std::string GetErrorBuffer() const { return m_error; }  // why the last answer was none
    float GetLoadingPercentage() const;                     // of the request that is out, 0 to 1

private:
    enum class State { Waiting, Requesting, Finished };
    struct Element {
        std::string tag;
        engine::Strong<engine::HttpRequest> request;
        OnBytes onSuccess, onFailure;
        int attempts = 3;  // left
        std::uint32_t priority = 1;
        bool isCancelled = false;
    };

    void ExecuteRequest();
    void TakeAnswer(engine::HttpAnswer answer);

    Velkor::FiniteState<State> m_state;
    std::vector<Element> m_requests;  // the one that is out stays first
    engine::Strong<engine::HttpRequest> m_sent;
    std::optional<engine::HttpAnswer> m_answer;
    std::string m_error;
    bool m_isDone = false;
    Velkor::Alive m_alive;
};

}

#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/pictures/Progress.h"

namespace engine {

class HttpRequest;

struct HttpAnswer {
    bool succeeded = false;  // true if the answer is complete and its status is 200 to 299
    int status = 0;          // HTTP status; 0 if the transfer failed
    std::string body;
    std::string error;
    Strong<HttpRequest> request;
};

/// One web request, with http or https. Certificates are checked. `Http::Send` keeps the object alive while the request runs.
class HttpRequest : public Object {
public:
    enum class Method { Get = 0, Post = 1, Put = 2, Delete = 3 };
    static HttpRequest* Create(const std::string& url, Method method = Method::Get);
    HttpRequest();
    ~HttpRequest() override;

    std::string url;
    Method method = Method::Get;
    std::string tag;
    std::vector<std::string> headers;  // "Name: value"; without a Content-Type, a body is sent as a form
    std::string body;
    int connectSeconds = 10;  // timeout for connecting
    int stallSeconds = 30;    // timeout for a connection that transfers nothing
    int totalSeconds = 0;     // timeout for the whole request; 0 means none
    /// Allows only https, also in redirects. Plain http is allowed only to this machine. Set it for data that the app trusts without a
    /// check, such as scripts.
    bool onlySafe = false;
    /// Called on the main thread. Not called if its owner is gone.
    Callback<void(const HttpAnswer&)> onAnswer;

    double Received() const;  // bytes so far
    double Total() const;     // bytes; 0 if unknown

private:
    friend class Http;
    struct Progress;
    std::shared_ptr<Progress> m_progress;
};

/// Runs web requests: those of `Send` in parallel on another thread, that of `Fetch` on the calling thread.
class Http {
public:
    static void Send(HttpRequest* request);
    /// Sends the request and waits for the answer. May be called on any thread, but not on the main thread while frames run.
    static HttpAnswer Fetch(const HttpRequest& request);
    /// Returns how many requests of `Send` are still running. If it is 0, the next frame calls `onAnswer` for all that have finished.
    static int NumUnfinished();
    /// Ends all running requests of `Send`, without calling `onAnswer`.
    static void ShutDown();

    /// For tests: with "HOST1:PORT1:HOST2:PORT2", requests for the first host and port go to the second ones.
    static void SetDetour(const std::string& detour);
};

/// True if the URL's host is this machine.
bool IsThisMachine(const std::string& url);

}

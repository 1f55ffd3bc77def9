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
    bool succeeded = false;  // complete, with a status of 200 to 299
    int status = 0;          // 0 when the transfer failed
    std::string body;
    std::string error;
    Strong<HttpRequest> request;
};

/// One web request. The client keeps it while it runs. http and https only; certificates are checked.
class HttpRequest : public Object {
public:
    enum class Method { Get = 0, Post = 1, Put = 2, Delete = 3 };
    static HttpRequest* Create(const std::string& url, Method method = Method::Get);
    HttpRequest();
    ~HttpRequest() override;

    std::string url;
    Method method = Method::Get;
    std::string tag;
    std::vector<std::string> headers;  // "Name: value"; a POST without a type is a form
    std::string body;
    int connectSeconds = 10;  // to connect
    int stallSeconds = 30;    // without a byte
    int totalSeconds = 0;     // for all; 0: any
    /// For what is run or believed unchecked, such as scripts: https only, redirects included. Plain http may ask this machine.
    bool onlySafe = false;
    /// Called on the main thread, and not at all when its owner is gone.
    Callback<void(const HttpAnswer&)> onAnswer;

    double Received() const;  // bytes so far
    double Total() const;     // 0: unknown

private:
    friend class Http;
    struct Progress;
    std::shared_ptr<Progress> m_progress;
};

/// Sends requests side by side on a thread of its own.
class Http {
public:
    static void Send(HttpRequest* request);
    /// On the calling thread, which waits. Any thread, but not the main one while it draws.
    static HttpAnswer Fetch(const HttpRequest& request);
    /// How many that were sent are still on their way. Once none is, the next frame gives all answers.
    static int NumUnfinished();
    /// Ends all that were sent; none of them answers.
    static void ShutDown();

    /// For tests: "HOST:PORT:HOST:PORT". What asks the first pair reaches the second one.
    static void SetDetour(const std::string& detour);
};

/// The address names this machine itself.
bool IsThisMachine(const std::string& url);

}

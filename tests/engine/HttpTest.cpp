/*
 * Runs the engine's HTTP client against a practice server and a small TLS server made here, and
 * checks which answers count as a success. `Web` sends a request whose callback appends the answer
 * to one shared list; the test then runs the app until that list or the request's progress shows
 * what it waits for. The TLS server works on its own thread, because the test's thread must step
 * the app during the handshake. The last test checks a function on addresses and sends nothing.
 */
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <openssl/ssl.h>
#include <sys/socket.h>

#include "engine/system/Http.h"
#include "practice/Platform.h"
#include "tests/support/Headless.h"

using engine::HttpAnswer;
using engine::HttpRequest;
using practice::Fault;
using namespace std::chrono_literals;

namespace {

// The callbacks hold `this`, so a `Web` must stay at one address while its requests are pending.
struct Web {
    explicit Web(std::uint32_t faster = 10) { Velkor::TickClock::RunFaster(faster); }

    engine::Strong<HttpRequest> Send(const std::string& url, std::function<void(HttpRequest&)> change = {}) {
        HttpRequest* const request = HttpRequest::Create(url);
        request->onAnswer = [this](const HttpAnswer& answer) { answers.push_back(answer); };
        // Runs after the default callback is set and before the request is sent, so `change` can
        // replace `onAnswer`.
        if (change) change(*request);
        engine::Http::Send(request);
        return request;
    }
    // Clears older answers first, so `front()` belongs to this request unless an earlier one is
    // still pending. If no answer arrives within 60 seconds, the result is a default `HttpAnswer`.
    HttpAnswer Ask(const std::string& url, std::function<void(HttpRequest&)> change = {}) {
        answers.clear();
        Send(url, std::move(change));
        return app.RunUntil([&] { return !answers.empty(); }, 60s) ? answers.front() : HttpAnswer();
    }

    Headless app{Headless::Running};
    practice::Platform platform;
    std::vector<HttpAnswer> answers;
};

/// A server that accepts one connection and presents a certificate that no authority has signed.
class UnknownServer {
public:
    UnknownServer() : m_socket(::socket(AF_INET, SOCK_STREAM, 0)) {
        // Port 0 lets the system choose a free port; `getsockname` then tells which one, in
        // network byte order.
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        ::bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(m_socket, 1);
        ::getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        // Starts last, when the socket already listens. A client that connects before `accept`
        // waits in the queue.
        m_thread = std::thread([this] { Serve(); });
    }
    // Shutting the socket down wakes an `accept` that no client has reached; otherwise `join`
    // would wait forever. The descriptor is closed after the join, because the thread may use it
    // until then.
    ~UnknownServer() {
        ::shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        ::close(m_socket);
    }

    int port = 0;
    bool heardRequest = false;

private:
    void Serve() {
        EVP_PKEY* const key = EVP_RSA_gen(2048);
        X509* const certificate = X509_new();
        // Valid from 1000 seconds ago until 100000 seconds from now, so the dates give no reason
        // to refuse it.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -1000);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 100000);
        X509_set_pubkey(certificate, key);
        X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX* const context = SSL_CTX_new(TLS_server_method());
        SSL_CTX_use_certificate(context, certificate);
        SSL_CTX_use_PrivateKey(context, key);
        const int connection = ::accept(m_socket, nullptr, nullptr);
        SSL* const ssl = SSL_new(context);
        SSL_set_fd(ssl, connection);
        char byte = 0;
        // Stays false if the client breaks off the handshake, since `&&` then skips the read.
        heardRequest = SSL_accept(ssl) == 1 && SSL_read(ssl, &byte, 1) == 1;
        SSL_free(ssl);
        ::close(connection);
        SSL_CTX_free(context);
        X509_free(certificate);
        EVP_PKEY_free(key);
    }

    int m_socket;
    std::thread m_thread;
};

}

TEST(Http, OnlyACompleteAnswerWithAGoodStatusSucceeds) {
    Web web;
    web.platform.Page("/page", [](const auto&) { return practice::web::Answer{200, std::string(5000, 'x')}; });
    web.platform.Page("/moved", [&](const auto&) { return practice::web::Answer{302, "", "", {{"Location", "/page"}}}; });
    web.platform.Page("/circle", [&](const auto&) { return practice::web::Answer{302, "", "", {{"Location", "/circle"}}}; });
    web.platform.Page("/inside", [&](const auto&) { return practice::web::Answer{302, "", "", {{"Location", "file:///etc/hostname"}}}; });
    struct Case {
        const char* path;
        std::optional<Fault> fault;
        int status;
        std::size_t size;
    };
    // Status 0 stands for an answer that never became complete or a redirect that wasn't carried
    // through. `/moved` expects the status and the 5000 bytes of `/page`, not its own 302. A break
    // at 2000 falls inside those 5000 bytes.
    const Case cases[] = {{"/page", {}, 200, 5000},
                          {"/moved", {}, 200, 5000},
                          {"/missing", {}, 404, 9},
                          {"/page", Fault{Fault::Refuse, 503, "web"}, 503, 7},
                          {"/page", Fault{Fault::Cut, 40, "web"}, 0, 0},  // within the header
                          {"/page", Fault{Fault::Cut, 2000, "web"}, 0, 0},
                          {"/page", Fault{Fault::Reset, 2000, "web"}, 0, 0},
                          {"/circle", {}, 0, 0},
                          {"/inside", {}, 0, 0}};
    for (const Case& c : cases) {
        if (c.fault) web.platform.Fault(*c.fault);
        const HttpAnswer answer = web.Ask(web.platform.Url(c.path));
        EXPECT_EQ(answer.status, c.status) << c.path;
        EXPECT_EQ(answer.succeeded, c.status == 200) << c.path;
        // The two values must differ: the error text is empty exactly when the answer succeeded.
        EXPECT_NE(answer.error.empty(), !answer.succeeded) << c.path;
        EXPECT_EQ(c.status ? answer.body.size() : 0, c.size) << c.path;
    }
    EXPECT_EQ(web.Ask("http://127.0.0.1:1/").status, 0);
    EXPECT_EQ(web.Ask("file:///etc/hostname").body, "");
}

TEST(Http, SlowAnswerDoesNotHoldUpOtherRequests) {
    Web web;
    web.platform.Page("/slow", [](const auto&) { return practice::web::Answer{200, std::string(1000, 's')}; });
    web.platform.Page("/quick", [](const auto&) { return practice::web::Answer{200, "quick"}; });
    web.platform.Fault({Fault::Slow, 500, "web", 0, "/slow"});
    const auto slow = web.Send(web.platform.Url("/slow"));
    web.Send(web.platform.Url("/quick"));
    EXPECT_TRUE(web.app.RunUntil([&] { return slow->Received() > 0 && slow->Received() < slow->Total(); }));
    EXPECT_TRUE(web.app.RunUntil([&] { return web.answers.size() == 2; }));
    // The quick answer comes first, though it was asked for second.
    EXPECT_EQ(web.answers.at(0).body, "quick");

    web.platform.Fault({Fault::Silence, 0, "web", 0, "/slow"});
    EXPECT_FALSE(web.Ask(web.platform.Url("/slow"), [](HttpRequest& request) { request.totalSeconds = 3; }).succeeded);

    // An answer is dropped if its owner no longer exists.
    auto owner = engine::Strong<engine::Node>::Adopt(new engine::Node);
    web.answers.clear();
    web.Send(web.platform.Url("/quick"),
             [&](HttpRequest& request) { request.onAnswer = {owner.Get(), [&] { web.answers.emplace_back(); }}; });
    // The owner goes after the request was sent and before the app runs again. If the callback ran
    // all the same, it would add an entry to the list.
    owner = nullptr;
    web.app.Run(1s);
    EXPECT_TRUE(web.answers.empty());
}

TEST(Http, RefusesACertificateThatNoAuthorityHasSigned) {
    // At normal speed: on a busy machine, the handshake could take longer than a shortened timeout.
    Web web(1);
    UnknownServer server;
    const HttpAnswer answer = web.Ask("https://localhost:" + std::to_string(server.port) + "/");
    EXPECT_FALSE(answer.succeeded);
    // Without its first letter, the word matches in upper and lower case.
    EXPECT_THAT(answer.error, testing::HasSubstr("ertificate"));
    EXPECT_FALSE(server.heardRequest);
}

TEST(Http, KnowsAddressesOfThisMachine) {
    for (const char* url : {"http://127.0.0.1:8085/a", "http://localhost/", "HTTP://localhost:1", "http://[::1]:80/"})
        EXPECT_TRUE(engine::IsThisMachine(url)) << url;
    // What stands before `@` is a user name, so the first host is `example.com`. The second host
    // only begins like the address, the third URL has it in its path, and the last has no scheme.
    for (const char* url :
         {"http://127.0.0.1@example.com/", "http://127.0.0.1.example.com/", "http://example.com/127.0.0.1", "", "127.0.0.1"})
        EXPECT_FALSE(engine::IsThisMachine(url)) << url;
}

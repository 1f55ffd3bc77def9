/*
 * Speaks HTTP with one client and applies the faults that tests have set for a path. Received
 * bytes collect in m_received until a request is complete; then the hub's page answers it, and
 * faults may replace, shorten or hold back that answer. Bytes from the client restart the idle
 * timer, which closes the connection when it runs out.
 */
#include "practice/Hub.h"

namespace practice {
namespace {

constexpr std::uint64_t kIdleTime = 30000;

ByteView AsBytes(const std::string& text) { return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}; }

/// The "web" server's connection to a client. It can answer several requests, one after the other.
class WebLink : public Connection {
public:
    WebLink(Server& server, int socket) : Connection(server, socket) { Watch(); }
    // The timer's function holds `this`, so it must not outlive the link.
    ~WebLink() override { m_hub.loop.Cancel(m_idle); }

private:
    void OnBytes(Bytes& received) override {
        Watch();
        m_received.append(received.begin(), received.end());
        received.clear();
        if (web::AwaitsContinue(m_received)) m_stream.Send(AsBytes("HTTP/1.1 100 Continue\r\n\r\n"));
        try {
            // One delivery may complete several requests, or none; an incomplete one waits in
            // m_received. Once an answer has closed the stream, the remaining requests are
            // dropped.
            for (web::Request request; m_stream.IsOpen() && web::TakeRequest(m_received, request);) Answer(request);
        } catch (const std::exception& error) {
            m_hub.Complain("web: " + std::string(error.what()));
            m_stream.Send(AsBytes(web::Write({400, error.what()}, std::strlen(error.what()), true)));
            m_stream.Close();
        }
    }

    void Answer(const web::Request& request) {
        m_hub.Hear(m_server.Name(), request.path, Heard::Received, {});
        // Comes before the page runs, so an ignored request changes nothing. Web requests have no
        // command number and pass 0.
        if (m_hub.faults.TakeIgnored(m_server.Name(), request.path, 0)) return m_stream.Worsen({.kind = Fault::Silence});
        web::Answer answer = m_hub.AnswerPage(request);
        // The page has already run, so its effects remain even though the client sees a refusal.
        if (const auto status = m_hub.faults.TakeRefusal(m_server.Name(), request.path, 0)) answer = {static_cast<int>(*status), "refused"};

        std::size_t length = answer.body.size();
        if (const auto fault = m_hub.faults.TakeForFrame(m_server.Name(), request.path, 0)) {
            // The told length and the body are separate. For a body of 100 bytes, LyingLength 500
            // tells 500 but sends 100, while ShortRecord 40 tells and sends 40.
            if (fault->kind == Fault::LyingLength) length = fault->value;
            if (fault->kind == Fault::ShortRecord) answer.body.resize(length = std::min<std::size_t>(length, fault->value));
            m_stream.Worsen(*fault);
        }
        m_stream.Send(AsBytes(web::Write(answer, length, request.method != "HEAD")));
        const auto connection = request.headers.find("connection");
        if (connection != request.headers.end() && connection->second == "close") m_stream.Close();
    }

    void Watch() {
        m_hub.loop.Cancel(m_idle);
        m_idle = m_hub.loop.After(kIdleTime, [this] { m_stream.Close(); });
    }

    std::string m_received;
    Loop::Timer m_idle = 0;
};

const Server::Kind s_kind = Server::Kind::Of<WebLink>("web");

}
}

/*
 * Carries framed commands between a server and one client. A frame is a type byte, two length
 * bytes and an encoded payload. OnBytes cuts the stream into frames, OnFrame notes the sign of
 * life and applies faults, and Answer leads the client through its states: a login first, then a
 * ready command, and only then commands for the derived class. Two timers run beside this: one
 * sends keep-alives after the login, the other drops a silent client.
 */
#include "practice/wire/Link.h"

#include "core/time/TickClock.h"
#include "practice/Hub.h"

namespace practice {
namespace {

constexpr std::uint64_t kKeepAliveTime = 5000;
constexpr std::uint64_t kSilenceTime = 30000;  // after which a silent client counts as disconnected
constexpr std::uint64_t kTimeToDoubt = 10000;  // after which a silent client doesn't prevent another login

// Encodes the payload for the wire. A second call decodes it.
void Transform(std::uint8_t command, std::span<std::uint8_t> payload) {
    // Its own inverse modulo 256: with command 1, byte 5 becomes 251, and 251 becomes 5 again.
    for (std::uint8_t& byte : payload) byte = static_cast<std::uint8_t>(command - byte - 1);
}

}

Link::Link(Server& server, int socket) : Connection(server, socket) { Watch(); }

Link::~Link() {
    // Both timers' functions hold `this`, so they must be cancelled before the link is gone.
    m_hub.loop.Cancel(m_keepAlive);
    m_hub.loop.Cancel(m_silence);
}

void Link::Send(const Message& message) {
    if (!m_stream.IsOpen()) return;
    if (message.content.size() > Message::kMost) throw std::length_error("a command that no link carries");
    m_hub.Hear(m_server.Name(), User(), Heard::Sent, message);

    // `told` is the length in the header, `size` what is really sent. LyingLength changes only the
    // first; ShortRecord cuts both and can't lengthen the content.
    std::size_t size = message.content.size(), told = size;
    if (const auto fault = m_hub.faults.TakeForFrame(m_server.Name(), User(), message.type)) {
        if (fault->kind == Fault::LyingLength) told = fault->value;
        if (fault->kind == Fault::ShortRecord) told = size = std::min<std::size_t>(size, fault->value);
        m_stream.Worsen(*fault);
    }
    // The length has its low byte first: 300 becomes 44, 1.
    Bytes frame{message.type, static_cast<std::uint8_t>(told), static_cast<std::uint8_t>(told >> 8)};
    frame.insert(frame.end(), message.content.begin(), message.content.begin() + size);
    // Skips the three header bytes, which travel unencoded because the receiver needs the type to
    // decode the rest.
    Transform(message.type, std::span(frame).subspan(3));
    m_stream.Send(frame, message.overtakes);
}

void Link::Logout() {
    // Sends the login record back under the ready command's number, which the client takes as a
    // logout when it comes from the server.
    Send({kReady, m_login.Write()});
    Close();
}

void Link::OnBytes(Bytes& received) {
    std::size_t at = 0;
    while (m_stream.IsOpen() && received.size() - at >= 3) {
        const std::size_t size = received[at + 1] | received[at + 2] << 8;
        // Checked before waiting for the payload, so a header with an excessive length ends the
        // connection at once instead of filling the buffer.
        if (size > Message::kMost) {
            m_hub.Complain(m_server.Name() + ": a frame of " + std::to_string(size) + " bytes from " + User());
            return m_stream.Break(Stream::Ending::Closed);
        }
        // The frame is incomplete. Its bytes stay in `received`, and the next call starts with its
        // header again.
        if (received.size() - at < 3 + size) break;
        Message message(received[at], Bytes(received.begin() + at + 3, received.begin() + at + 3 + size));
        at += 3 + size;
        Transform(message.type, message.content);
        OnFrame(message);
    }
    // Removes the handled frames in one go, after the loop, since `at` counts from the buffer's
    // old beginning.
    received.erase(received.begin(), received.begin() + at);
}

void Link::OnFrame(const Message& message) {
    // Comes before the faults are checked, so an ignored frame still counts as a sign of life.
    Watch();
    OnHeard();
    m_hub.Hear(m_server.Name(), User(), Heard::Received, message);
    if (m_hub.faults.TakeIgnored(m_server.Name(), User(), message.type)) return;
    try {
        Answer(message);
    } catch (const std::exception& error) {
        m_hub.Complain(m_server.Name() + ": command " + std::to_string(message.type) + " of " + User() + ": " + error.what());
        Close();
    }
}

void Link::Answer(const Message& message) {
    if (message.type == kKeepAlive) return;
    if (m_state == Connected) {
        if (message.type != kLogin) return Close();
        m_login = LoginRecord::Read(message.content);
        // User() already gives the account just read, so a fault can be meant for a single
        // account. Such a refusal skips OnLogin, which then has no effects.
        const auto refusal = m_hub.faults.TakeRefusal(m_server.Name(), User(), kLogin);
        m_login.permission = refusal ? *refusal : OnLogin(m_login);
        // Sent before the check below, so a refused client learns the reason from `permission`
        // before the connection closes.
        Send({kLogin, m_login.Write()});
        if (m_login.permission != LoginRecord::kGranted) return Close();
        m_state = Granted;
        KeepAlive();
    } else if (m_state == Granted) {
        if (message.type != kReady) return Close();
        // Set before OnReady, so the state is already Ready while the derived class runs its own
        // code.
        m_state = Ready;
        OnReady();
    } else {
        OnCommand(message);
    }
}

void Link::KeepAlive() {
    m_keepAlive = m_hub.loop.After(kKeepAliveTime, [this] {
        Send(Message::Of(kKeepAlive, static_cast<std::uint32_t>(Velkor::TickClock::Now())));
        // Each run plans the next one, and m_keepAlive holds the latest timer for the destructor
        // to cancel.
        KeepAlive();
    });
}

// Becomes true after 10 seconds, well before the 30 seconds at which Watch's timer breaks the
// connection. In between, the link exists but counts as silent.
bool Link::IsSilent() const { return Velkor::TickClock::Now() - m_heardAt >= kTimeToDoubt; }

void Link::Watch() {
    m_heardAt = Velkor::TickClock::Now();
    m_hub.loop.Cancel(m_silence);
    m_silence = m_hub.loop.After(kSilenceTime, [this] { m_stream.Break(Stream::Ending::Closed); });
}

}

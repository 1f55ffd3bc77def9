#pragma once
#include "practice/wire/LoginRecord.h"
#include "practice/wire/Message.h"
#include "practice/wire/Server.h"

namespace practice {

/// The server's end of a platform link: frames with the transformed payload, the login record and its answer, keep-alives.
class Link : public Connection {
public:
    Link(Server& server, int socket);
    ~Link() override;

    void Send(const Message& message);
    void Logout();  // says so, and closes
    void Close() { m_stream.Close(); }

    const std::string& User() const { return m_login.account; }
    bool IsSilent() const;  // a client says something every five seconds, so this one is gone, or asleep
    static bool IsLoginRecord(std::uint8_t command) { return command == kLogin || command == kReady; }

protected:
    /// Granted, or the kind of denial. The record goes back to the client as this leaves it.
    virtual std::uint8_t OnLogin(LoginRecord& login) = 0;
    virtual void OnReady() {}
    virtual void OnHeard() {}                            // whatever it says, also that it is there
    virtual void OnCommand(const Message& message) = 0;  // one that throws closes the link

private:
    enum : std::uint8_t { kLogin = 1, kKeepAlive = 2, kReady = 4 };  // 4 to the client is the logout

    void OnBytes(Bytes& received) final;
    void OnFrame(const Message& message);
    void Answer(const Message& message);
    void KeepAlive();
    void Watch();

    enum { Connected, Granted, Ready } m_state = Connected;
    LoginRecord m_login;
    Loop::Timer m_keepAlive = 0, m_silence = 0;
    std::uint64_t m_heardAt = 0;
};

}

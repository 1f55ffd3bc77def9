#pragma once
#include "practice/wire/LoginRecord.h"
#include "practice/wire/Message.h"
#include "practice/wire/Server.h"

namespace practice {

/// The server's side of a connection to a client. It handles frames with their encoded payload, the login and the keep-alives.
class Link : public Connection {
public:
    Link(Server& server, int socket);
    ~Link() override;

    void Send(const Message& message);
    void Logout();  // tells the client that it is logged out, and closes the connection
    void Close() { m_stream.Close(); }

    const std::string& User() const { return m_login.account; }
    bool IsSilent() const;  // true if the client has missed its keep-alives, which are due every five seconds
    static bool IsLoginRecord(std::uint8_t command) { return command == kLogin || command == kReady; }

protected:
    /// Returns LoginRecord::kGranted, or a reason to refuse the login. The client gets `login` back, with the changes made here.
    virtual std::uint8_t OnLogin(LoginRecord& login) = 0;
    virtual void OnReady() {}
    virtual void OnHeard() {}                            // called for every frame, including keep-alives
    virtual void OnCommand(const Message& message) = 0;  // an exception closes the connection

private:
    enum : std::uint8_t { kLogin = 1, kKeepAlive = 2, kReady = 4 };  // the server also sends 4 for a logout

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

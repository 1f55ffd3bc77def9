#pragma once
#include <list>
#include <string>

#include "practice/wire/Registry.h"
#include "practice/wire/Stream.h"

namespace practice {

class Connection;
class Hub;

/// A server of the platform: a port, and the connections of its clients.
class Server {
public:
    using Kind = Registry<std::string, Connection, Server&, int /*socket*/>;

    Server(Hub& hub, std::string name, Kind::Make make, std::uint16_t port);  // port 0 means any free one
    ~Server();

    const std::string& Name() const { return m_name; }
    std::uint16_t Port() const { return m_port; }
    Hub& GetHub() const { return m_hub; }

    void Shut();  // refuses new connections, and keeps the port
    void Open();

    void Drop(const Connection& ended);
    std::size_t NumConnections() const { return m_connections.size(); }
    // Sum of `Stream::NumSent` for all connections so far. Tests wait until this number stops changing. A connection that closes counts as
    // one more, because the client has to handle that, too.
    std::uint64_t NumSent() const;
    std::size_t NumHeldBack() const;  // connections that are delayed, slowed down or silenced
    bool IsSpoilt() const;            // true if a fault slows down or silences any connection

private:
    void Bind();
    void Close();
    [[noreturn]] void Fail();
    void Accept();

    Hub& m_hub;
    const std::string m_name;
    const Kind::Make m_make;
    std::uint16_t m_port;
    int m_socket = -1;  // bound to the port, also while the server is shut
    bool m_isOpen = false;
    std::list<std::unique_ptr<Connection>> m_connections;
    std::uint64_t m_sentByGone = 0;
};

/// A server's connection to one client. It is destroyed once its stream has ended.
class Connection : protected Stream::User {
public:
    Connection(Server& server, int socket);
    virtual ~Connection() = default;

    const Stream& GetStream() const { return m_stream; }

protected:
    virtual void OnGone() {}

    Hub& m_hub;
    Server& m_server;
    Stream m_stream;

private:
    void OnEnd() final;
};

}

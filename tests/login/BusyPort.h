#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <vector>

/// A port of this machine that never answers: a connection to it is neither established nor refused.
class BusyPort {
public:
    BusyPort() : m_sockets{NewSocket()} {
        const int server = m_sockets[0];
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        bind(server, reinterpret_cast<sockaddr*>(&address), size);
        listen(server, 0);
        getsockname(server, reinterpret_cast<sockaddr*>(&address), &size);
        number = ntohs(address.sin_port);
        for (int i = 0; i < 4; ++i) {  // fills the queue of waiting connections
            m_sockets.push_back(NewSocket());
            connect(m_sockets.back(), reinterpret_cast<sockaddr*>(&address), size);
        }
    }
    ~BusyPort() {
        for (const int socket : m_sockets) close(socket);
    }
    BusyPort(const BusyPort&) = delete;

    std::uint16_t number = 0;

private:
    static int NewSocket() { return socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }

    std::vector<int> m_sockets;
};

#pragma once
#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <initializer_list>
#include <stdexcept>
#include <string>
#include <vector>

/// The server's end of one connection on this machine, with bytes as they are. What doesn't come within seconds throws.
class LoopbackPeer {
public:
    using Bytes = std::vector<std::uint8_t>;

    /// The payload as it travels, and back.
    static Bytes Transformed(std::uint8_t command, Bytes payload) {
        for (std::uint8_t& byte : payload) byte = static_cast<std::uint8_t>(command - byte - 1);
        return payload;
    }
    static Bytes Frame(std::uint8_t command, Bytes payload) {
        payload = Transformed(command, std::move(payload));
        payload.insert(payload.begin(),
                       {command, static_cast<std::uint8_t>(payload.size()), static_cast<std::uint8_t>(payload.size() >> 8)});
        return payload;
    }

    explicit LoopbackPeer(int backlog = 1) : m_listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(m_listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(m_listener, backlog) != 0 ||
            getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            throw std::runtime_error("no port");
        m_port = ntohs(address.sin_port);
    }
    ~LoopbackPeer() {
        Close();
        close(m_listener);
    }

    std::uint16_t Port() const { return m_port; }

    void Accept() {
        Await(m_listener);
        Close();
        m_socket = accept(m_listener, nullptr, nullptr);
        const int on = 1;
        setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    }

    void Send(const Bytes& bytes) {
        if (send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) != static_cast<ssize_t>(bytes.size()))
            throw std::runtime_error("not sent");
    }

    /// The same, and the other side finds all of it at its next look, however busy the machine is. For a side that this thread drives.
    void Deliver(const Bytes& bytes) {
        const int other = OtherSide();
        const int before = Unread(other);
        Send(bytes);
        while (Unread(other) < before + static_cast<int>(bytes.size())) usleep(100);
    }

    /// So many bytes, or fewer when the other side has closed.
    Bytes Receive(std::size_t count) {
        Bytes bytes(count);
        std::size_t have = 0;
        while (have < count) {
            Await(m_socket);
            const ssize_t got = recv(m_socket, bytes.data() + have, count - have, 0);
            if (got <= 0) break;
            have += static_cast<std::size_t>(got);
        }
        bytes.resize(have);
        return bytes;
    }

    /// In order: what came unread until now doesn't make a reset of it.
    void Close() {
        if (m_socket < 0) return;
        char unread[4096];
        while (recv(m_socket, unread, sizeof unread, MSG_DONTWAIT) > 0) {}
        close(m_socket);
        m_socket = -1;
    }

    /// The other side finds its connection reset.
    void Reset() {
        const linger atOnce{1, 0};
        setsockopt(m_socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
        close(m_socket);
        m_socket = -1;
    }

private:
    int OtherSide() const {
        sockaddr_in wanted{}, address{};
        socklen_t size = sizeof wanted;
        getpeername(m_socket, reinterpret_cast<sockaddr*>(&wanted), &size);
        for (int socket = 0; socket < 1000; ++socket) {
            size = sizeof address;
            if (getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size) == 0 && address.sin_port == wanted.sin_port)
                return socket;
        }
        throw std::runtime_error("nobody is there");
    }
    static int Unread(int socket) {
        int count = 0;
        if (ioctl(socket, FIONREAD, &count) != 0) throw std::runtime_error("nobody is there");
        return count;
    }
    static void Await(int socket) {
        pollfd ready{socket, POLLIN, 0};
        if (poll(&ready, 1, 5000) != 1) throw std::runtime_error("nothing came");
    }

    int m_listener;
    int m_socket = -1;
    std::uint16_t m_port = 0;
};

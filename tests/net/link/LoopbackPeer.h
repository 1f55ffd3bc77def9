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

/// The server's end of a connection on this machine. Sends and receives plain bytes. Throws if nothing arrives for five seconds.
class LoopbackPeer {
public:
    using Bytes = std::vector<std::uint8_t>;

    /// Encodes a payload for sending, or decodes it again.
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

    /// Like `Send`, but returns only when all bytes have arrived at the other end, however busy the machine is. Only this thread may read
    /// there.
    void Deliver(const Bytes& bytes) {
        const int other = OtherSide();
        const int before = Unread(other);
        Send(bytes);
        while (Unread(other) < before + static_cast<int>(bytes.size())) usleep(100);
    }

    /// Returns `count` bytes, or fewer if the other end has closed the connection.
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

    /// Closes the connection without a reset. Unread bytes would cause one, so they are read first.
    void Close() {
        if (m_socket < 0) return;
        char unread[4096];
        while (recv(m_socket, unread, sizeof unread, MSG_DONTWAIT) > 0) {}
        close(m_socket);
        m_socket = -1;
    }

    /// Closes the connection with a reset.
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

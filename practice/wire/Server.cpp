/*
 * Listens on a loopback port and owns a connection object for each client that it accepts. The
 * loop calls Accept, which hands the new socket to `m_make`. When a stream ends, it calls
 * Connection::OnEnd, which has the server destroy the connection. Shutting the server replaces the
 * listening socket but leaves existing connections alone.
 */
#include "practice/wire/Server.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "practice/Hub.h"

namespace practice {

Server::Server(Hub& hub, std::string name, Kind::Make make, std::uint16_t port)
    : m_hub(hub), m_name(std::move(name)), m_make(make), m_port(port) {
    Bind();
    Open();
}

Server::~Server() { Close(); }

void Server::Open() {
    if (m_isOpen) return;
    if (listen(m_socket, 64)) Fail();
    m_isOpen = true;
    m_hub.loop.Watch(m_socket, POLLIN, [this](short) { Accept(); });
}

void Server::Shut() {
    if (!m_isOpen) return;
    Close();
    Bind();  // keeps the port, which another program might take otherwise
}

void Server::Bind() {
    m_socket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int on = 1;
    // Lets Shut bind the same port again while connections accepted from the old socket still use
    // it.
    setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(m_port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) || getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size))
        Fail();
    // If the port was 0, the system has picked one. It is stored so that a later Bind takes the
    // same one.
    m_port = ntohs(address.sin_port);
}

void Server::Fail() {
    // A constructor that throws runs no destructor, so the socket has to be closed here.
    Close();
    throw std::runtime_error("can't listen for \"" + m_name + "\" at port " + std::to_string(m_port));
}

void Server::Close() {
    if (std::exchange(m_isOpen, false)) m_hub.loop.Forget(m_socket);
    if (m_socket >= 0) close(std::exchange(m_socket, -1));
}

void Server::Drop(const Connection& ended) {
    // Counted before the removal destroys `ended`. After 5 chunks, its share goes from 5 to 6, so
    // the sum doesn't fall.
    m_sentByGone += ended.GetStream().NumSent() + 1;
    m_connections.remove_if([&](const auto& connection) { return connection.get() == &ended; });
}

std::uint64_t Server::NumSent() const {
    std::uint64_t count = m_sentByGone;
    for (const auto& connection : m_connections) count += connection->GetStream().NumSent();
    return count;
}

std::size_t Server::NumHeldBack() const {
    return std::ranges::count_if(m_connections, [](const auto& connection) { return connection->GetStream().HoldsBack(); });
}

bool Server::IsSpoilt() const {
    return std::ranges::any_of(m_connections, [](const auto& connection) { return connection->GetStream().IsSpoilt(); });
}

void Server::Accept() {
    const int client = accept4(m_socket, nullptr, nullptr, SOCK_CLOEXEC);
    if (client >= 0) m_connections.push_back(m_make(*this, client));
}

Connection::Connection(Server& server, int socket) : m_hub(server.GetHub()), m_server(server), m_stream(m_hub.loop, socket, *this) {}

void Connection::OnEnd() {
    // This comes first, because Drop destroys the object.
    OnGone();
    m_server.Drop(*this);
}

}

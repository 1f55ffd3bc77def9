/*
 * Carries frames over one TCP connection, each made of a command byte, a 16-bit length and a
 * payload. Start finds the host and connects, after which SendData queues frames and FlushData
 * writes them to the socket. In the other direction ReceivePacket gathers bytes in buffers and
 * ReceiveCMD hands out one complete frame per call. Both queues take their buffers from the same
 * pool and are guarded by m_mutex, like the rest of m_state. Disconnect discards whatever is
 * queued, and the connector can then be started again.
 */
#include "net/link/Connector.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/uio.h>
#include <unistd.h>

#include <cerrno>
#include <iostream>
#include <system_error>
#include <thread>
#include <utility>

#include "core/text/Format.h"
#include "core/threads/Mutex.h"
#include "core/time/TickClock.h"
#include "net/memory/OrvelDebug.h"

namespace PvMobile {
namespace {

// Milliseconds.
constexpr std::uint64_t kExceptionTime = 10000;  // how long a possibly temporary error may last
// Length of a flow control window, after which the count of sent bytes starts again.
constexpr std::uint64_t kWindowTime = 1000;
constexpr std::uint64_t kLongestConnect = 30000;
constexpr std::uint64_t kGiveUpTime = 20;  // between two checks for GiveUp

/// Closes a new socket unless it was released.
class SocketGuard {
public:
    explicit SocketGuard(int socket) : m_socket(socket) {}
    SocketGuard(const SocketGuard&) = delete;
    SocketGuard& operator=(const SocketGuard&) = delete;
    ~SocketGuard() {
        if (m_socket >= 0) close(m_socket);
    }
    int Get() const { return m_socket; }
    // Leaves -1 behind, so the destructor won't close a socket that now belongs to the caller.
    int Release() { return std::exchange(m_socket, -1); }

private:
    int m_socket;
};

/// A call that a signal interrupts is made again.
template <class Call>
auto Repeat(Call call) {
    // The call must report failure by a negative result and errno, as system calls do.
    auto result = call();
    while (result < 0 && errno == EINTR) result = call();
    return result;
}

/// Like poll() for one socket, with a timeout in ticks. Signals neither end nor prolong the wait.
int WaitFor(pollfd& socket, std::uint64_t ticks) {
    using namespace std::chrono;
    // Fixed before the first poll, so a repeated call waits only for the time that is left.
    const auto end = steady_clock::now() + Velkor::TickClock::RealTime(ticks);
    return Repeat([&] {
        // Rounded up, or the last fraction of a millisecond would become 0 and end the wait early.
        // Past the end the value is held at 0, because poll takes a negative timeout as endless.
        const auto left = ceil<milliseconds>(end - steady_clock::now()).count();
        return poll(&socket, 1, static_cast<int>(std::max<long long>(left, 0)));
    });
}

template <class T>
bool SetOption(int socket, int level, int name, const T& value) {
    // The size comes from the type of the value, so callers must pass exactly the type that the
    // option expects, such as int or timeval.
    return setsockopt(socket, level, name, &value, sizeof value) == 0;
}

/// The time that a call of Start may take. Waits take it in short slices, so that GiveUp can end them.
class Patience {
public:
    Patience(int timeout, const std::atomic<bool>& givenUp)
        : m_left(timeout > 0 ? static_cast<std::uint64_t>(timeout) : kLongestConnect), m_givenUp(givenUp) {}

    std::uint64_t TakeSlice() {  // ms; 0 if the time is over or GiveUp was called
        if (m_givenUp) return 0;
        // A timeout of 50 ms yields slices of 20, 20 and 10, then 0. A slice is charged in full,
        // even if the wait that uses it ends sooner.
        const std::uint64_t slice = std::min(m_left, kGiveUpTime);
        m_left -= slice;
        return slice;
    }

private:
    std::uint64_t m_left;
    const std::atomic<bool>& m_givenUp;
};

/// The DNS lookup of a host.
struct Lookup {
    std::string host, port;
    addrinfo* addresses = nullptr;
    // Counts as a failure until Run has stored the real result.
    int error = EAI_AGAIN;
    Velkor::WaitableBool done;

    ~Lookup() {
        // Runs when the last owner lets go, which may be the lookup thread long after Start has
        // returned.
        if (addresses) freeaddrinfo(addresses);
    }
    void Run(int flags) {
        addrinfo hints{};
        // Only IPv4, to match the AF_INET socket that Start creates. The port is always given in
        // digits, so no service name has to be looked up.
        hints.ai_family = AF_INET;
        hints.ai_socktype = SOCK_STREAM;
        hints.ai_flags = AI_NUMERICSERV | flags;
        error = getaddrinfo(host.c_str(), port.c_str(), &hints, &addresses);
        // Must come last, because the waiting thread reads the error and the addresses once this
        // is set.
        done = true;
    }
};

/// Finds a host's address. A name is looked up in a thread of its own, since the name server may not answer. If the time runs out first,
/// returns null and leaves the thread to itself.
std::shared_ptr<Lookup> LookUp(const std::string& host, std::uint16_t port, Patience& patience) {
    const auto lookup = std::make_shared<Lookup>();
    lookup->host = host;
    lookup->port = std::to_string(port);
    if (Connector::IsNumericIP(host)) {
        // Asks no name server, so it can run in the calling thread without using up any patience.
        lookup->Run(AI_NUMERICHOST);
        return lookup;
    }
    try {
        // The thread holds its own reference, which keeps the strings and the result alive if the
        // caller stops waiting.
        std::thread([lookup] { lookup->Run(0); }).detach();
    } catch (const std::system_error&) {
        // Without a thread there is no lookup, and Start reports it like one that ran out of time.
        return nullptr;
    }
    while (const std::uint64_t slice = patience.TakeSlice())
        if (lookup->done.TimedWait(static_cast<std::uint32_t>(slice))) return lookup;
    return nullptr;
}

// Sets errno if it fails. An error that the socket reports during the wait becomes EPIPE.
bool NewConnect(int socket, const addrinfo& address, Patience& patience) {
    if (connect(socket, address.ai_addr, address.ai_addrlen) == 0) return true;
    // On a non-blocking socket EINPROGRESS is the normal answer. After EINTR the attempt also goes
    // on in the background, so both cases wait below instead of calling connect again.
    if (errno != EINPROGRESS && errno != EINTR) return false;

    // The socket becomes writable when the attempt ends, whether it succeeded or not. SO_ERROR
    // then tells which.
    pollfd writable{socket, POLLOUT, 0};
    int ready = 0;
    while (ready == 0) {
        const std::uint64_t slice = patience.TakeSlice();
        // Leaves ready at 0, which is reported as ETIMEDOUT below, also after GiveUp.
        if (slice == 0) break;
        ready = WaitFor(writable, slice);
    }
    if (ready < 0) return false;
    int pending = 0;
    socklen_t size = sizeof pending;
    if (ready > 0 && getsockopt(socket, SOL_SOCKET, SO_ERROR, &pending, &size) == 0 && pending == 0) return true;
    errno = ready == 0 ? ETIMEDOUT : EPIPE;
    return false;
}

}

Connector::Connector() = default;

Connector::~Connector() { Finalize(); }

int Connector::Initialize(OrvelInitializer* initializer) {
    return OrvelObject::Initialize(initializer) == NET_SUCCESS ? NET_SUCCESS : NET_FAILED;
}

int Connector::Finalize() {
    // Does no harm when repeated, so the destructor may run after an explicit Finalize: by then
    // there is no socket and both lists are empty.
    Disconnect();
    return OrvelObject::Finalize();
}

NetResult Connector::Start(const std::string& host, std::uint16_t port, int bufferCount, bool transform, bool /*ignored*/,
                           int connectTimeout) {
    // An open connection has to be ended with Disconnect before the next start.
    if (IsConnected()) return NET_FAILED;
    // A count of 5 gives 50 buffers, and anything above 100 gives 1000. The pool is kept for later
    // starts, which therefore ignore their count.
    if (!m_pool) m_pool = std::make_unique<BufferAllocator>(std::clamp(bufferCount, 1, 100) * 10);

    // The guard closes the socket on every early return below. Being non-blocking, the socket lets
    // the connect wait be cut into slices and keeps sending and reading from stalling while the
    // mutex is held.
    SocketGuard guard(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, IPPROTO_TCP));
    const int socket = guard.Get();
    if (socket < 0) {
        ORVEL_PRINT("%s()-> socket() failed. ERROR=%d, HOST=%s, PORT=%d", "Start", errno, host, port);
        return NET_SOCKET_ERROR;
    }
    if (!SetOption(socket, SOL_SOCKET, SO_REUSEADDR, 1)) {
        ORVEL_PRINT("%s()-> setsockopt() SO_REUSEADDR failed. ERROR=%d, HOST=%s, PORT=%d", "Start", errno, host, port);
        return NET_SOCKET_ERROR;
    }
    // The chain stops at the first option that fails, so errno still belongs to the message
    // chosen. TCP_NODELAY lets small frames leave at once instead of being gathered.
    const char* failure = !SetOption(socket, IPPROTO_TCP, TCP_NODELAY, 1)               ? "%s()-> setsockopt TCP_NODELAY failed. ERROR=%d"
                          : !SetOption(socket, SOL_SOCKET, SO_SNDBUF, 32767)            ? "%s()-> setsockopt SO_SNDBUF failed. ERROR=%d"
                          : !SetOption(socket, SOL_SOCKET, SO_RCVBUF, 32767)            ? "%s()-> setsockopt SO_RCVBUF failed. ERROR=%d"
                          : !SetOption(socket, SOL_SOCKET, SO_SNDTIMEO, timeval{30, 0}) ? "%s()-> setsockopt SO_SNDTIMEO failed. ERROR=%d"
                                                                                        : nullptr;
    if (failure) {
        ORVEL_PRINT(failure, "Start", errno);
        return NET_SOCKET_ERROR;
    }

    // Shared by the lookup and the connect: with a timeout of 5000 ms, a lookup that takes three
    // slices leaves 4940 ms for connecting.
    Patience patience(connectTimeout, m_givenUp);
    const auto lookup = LookUp(host, port, patience);
    if (!lookup || lookup->error != 0) {
        ORVEL_PRINT("%s()-> gethostbyname() failed. ERROR=%d, HOST=%s, PORT=%d", "Start", lookup ? lookup->error : EAI_AGAIN, host, port);
        return NET_FAILED;
    }
    // Only the first address found is tried.
    if (!NewConnect(socket, *lookup->addresses, patience)) {
        // Saved at once, since the output below may change errno.
        const int error = errno;
        std::clog << error << " Error" << std::endl;
        ORVEL_PRINT("%s()-> connect() failed. ERROR=%d, HOST=%s, PORT=%d", "Start", error, host, port);
        return NET_DISCONNECTED;
    }

    // Taken only now, so that other calls aren't blocked during the lookup and the connect. Reset
    // must precede the new socket, because it would wipe it.
    std::lock_guard lock(m_mutex);
    Reset();
    m_state.socket = guard.Release();
    m_transform = transform;
    return NET_SUCCESS;
}

bool Connector::SetFlowControl(bool on, std::uint32_t windowLimit) {
    std::lock_guard lock(m_mutex);
    // Without a socket the setting is refused, and Reset clears it, so it must be made again after
    // each start.
    if (m_state.socket < 0) return false;
    m_state.flowControl = on;
    m_state.windowLimit = windowLimit;
    // Makes the next FlowControlRefresh open a new window at once.
    m_state.windowStart.reset();
    return true;
}

void Connector::FlowControlRefresh(std::uint64_t now) {
    std::lock_guard lock(m_mutex);
    // A window that began at 5000 lasts up to and including 6000, and a call at 6001 opens the
    // next one.
    if (!m_state.flowControl || (m_state.windowStart && now - *m_state.windowStart <= kWindowTime)) return;
    m_state.windowStart = now;
    m_state.windowBytes = 0;
}

NetResult Connector::SendData(std::uint8_t command, Payload payload) {
    if (payload.size() > kMaxPayload) {
        ORVEL_PRINT("%s()-> Length overflow/underflow", "SendData");
        const std::string text = Velkor::Sprintf("%s()-> Length overflow/underflow. LEN=%d, CMD=%d", "SendData", payload.size(), command);
        ORVEL_PRINT("%s", text);
        std::clog << text << std::endl;
        return NET_FAILED;
    }
    std::lock_guard lock(m_mutex);
    if (m_state.socket < 0) return NET_FAILED;
    BufferElem* tail = m_state.send.tail;
    // A frame is never split between elements. With 2500 bytes used, a payload of 100 would end at
    // 2603, beyond 2560, and so opens a new element. In an empty element the longest frame may
    // pass the capacity, since the array is larger.
    if (!tail || tail->Used() + kFrameHeader + payload.size() > BufferElem::kCapacity) tail = Append(m_state.send);
    if (!tail) {
        ORVEL_PRINT("%s()-> No empty send buffer. CMD=%d", "SendData", command);
        return NET_FAILED;
    }
    tail->write[0] = command;
    // The length goes out low byte first, so 300 becomes 44 and 1.
    tail->write[1] = static_cast<std::uint8_t>(payload.size());
    tail->write[2] = static_cast<std::uint8_t>(payload.size() >> 8);
    std::uint8_t* const content = tail->write + kFrameHeader;
    std::copy(payload.begin(), payload.end(), content);
    // Works on the queued copy and leaves the caller's payload alone. The header stays plain,
    // since the receiver needs the command and length before it can decrypt.
    if (m_transform) CommonFunction::Encrypt(command, {content, payload.size()});
    tail->write = content + payload.size();
    return NET_SUCCESS;
}

NetResult Connector::FlushData(bool force) {
    std::lock_guard lock(m_mutex);
    if (m_state.socket < 0 || m_state.lost) return NET_PENDING;
    while (m_state.send.head && m_state.lastError != ECONNREFUSED) {
        // Send several elements in one call, since each system call takes time.
        std::array<iovec, 16> pieces;
        msghdr message{};
        message.msg_iov = pieces.data();
        std::size_t size = 0;
        for (BufferElem* element = m_state.send.head; element && message.msg_iovlen < pieces.size(); element = element->next) {
            // The limit is tested before an element is added, so the last one may pass it. With a
            // limit of 5000 and elements of 2500 bytes, three go out and the fourth waits. A
            // forced flush skips the test, but its bytes still count.
            if (!force && m_state.flowControl && m_state.windowBytes + size > m_state.windowLimit) break;
            const auto left = static_cast<std::size_t>(element->write - element->read);
            pieces[message.msg_iovlen++] = {element->read, left};
            size += left;
        }
        // Queued elements are never empty, so nothing gathered means that the window is used up.
        if (size == 0) return NET_OVERFLOW;
        // MSG_NOSIGNAL turns a closed connection into the error EPIPE. Otherwise SIGPIPE could end
        // the whole process.
        const ssize_t sent = Repeat([&] { return sendmsg(m_state.socket, &message, MSG_NOSIGNAL); });
        if (sent < 0) return SendFailed(errno);
        if (m_state.flowControl) m_state.windowBytes += static_cast<std::uint32_t>(sent);
        DropSent(static_cast<std::size_t>(sent));
        // The socket took only a part, so its buffer is full. The rest stays queued for the next
        // flush, and since data did move, a running error period ends.
        if (static_cast<std::size_t>(sent) < size) {
            m_state.exceptionStart.reset();
            return NET_PENDING;
        }
    }
    m_state.exceptionStart.reset();
    return NET_SUCCESS;
}

// The count must not exceed what is queued. If 150 bytes were sent from elements with 100 and 200
// left, the first goes back to the pool and the second continues 50 bytes further on.
void Connector::DropSent(std::size_t count) {
    while (count != 0) {
        BufferElem* const head = m_state.send.head;
        const auto left = static_cast<std::size_t>(head->write - head->read);
        if (count < left) {
            head->read += count;
            return;
        }
        count -= left;
        DropHead(m_state.send);
    }
}

NetResult Connector::SendFailed(int error) {
    // A full socket buffer is ordinary, so it doesn't replace the last real error.
    if (error != EAGAIN) m_state.lastError = error;
    const auto report = [error](const char* text, NetResult result) {
        ORVEL_PRINT(text, "FlushData", error);
        return result;
    };
    switch (error) {
        case EAGAIN:
        case ENOBUFS:
            // Lack of buffer space isn't a fault of the connection, so it ends a running error
            // period.
            m_state.exceptionStart.reset();
            return NET_PENDING;
        case EACCES:
        case EFAULT:
        case EINVAL:
        case EMSGSIZE:
        case ENOTCONN:
        case EHOSTUNREACH:
            // These errors may pass, so the link is given up only after they have lasted for
            // kExceptionTime. Until then the data stays queued, and the next flush tries it again.
            if (ExceptionTimer() == NET_EXCEPTION_PENDING) return NET_EXCEPTION_PENDING;
            return report("WSAEHOSTUNREACH %s()-> Socket send() error code : %d\n", NET_DISCONNECTED);
        case ENOTSOCK:
        case ENETDOWN:
        case ENETRESET:
        case ECONNABORTED:
        case ECONNRESET:
        case ETIMEDOUT:
            return report("WSAECONNABORTED %s()-> Socket send() error code : %d\n", NET_DISCONNECTED);
        case ESHUTDOWN:
            return report("WSAESHUTDOWN %s()-> Socket send() error code : %d\n", NET_FAILED);
        default:
            if (error == EPIPE) std::clog << error << std::endl;
            return report("default %s()-> Socket send() error code : %d\n", NET_UNEXPECTED_ERROR);
    }
}

NetResult Connector::ReceivePacket() {
    std::lock_guard lock(m_mutex);
    if (m_state.peerClosed) return NET_FAILED;
    if (m_state.socket < 0) return NET_PENDING;
    // A lost link is reported only after ReceiveCMD has taken every complete frame that arrived
    // before the loss.
    if (m_state.lost) return IsFrameWaiting() ? NET_PENDING : NET_DISCONNECTED;
    // An error or a hang-up makes the socket ready, too. Reading from it then shows which of them it was.
    pollfd ready{m_state.socket, POLLIN | POLLPRI, 0};
    // The timeout of 0 only looks and never waits, because the mutex is held.
    const int count = Repeat([&] { return poll(&ready, 1, 0); });
    if (count < 0) return PollFailed(errno);
    if (count == 0) return NET_PENDING;
    if (ready.revents & POLLPRI) {
        ORVEL_PRINT("%s()-> Occurs exception. SOCKET=%d", "ReceivePacket", m_state.socket);
        // Urgent data is treated like a possibly temporary error, and nothing is read in that
        // case.
        return ExceptionTimer();
    }
    const NetResult result = ReadAll();
    m_state.lost = result == NET_DISCONNECTED;
    // Hides the loss while complete frames are waiting. The flag set above lets a later call
    // report it.
    return m_state.lost && IsFrameWaiting() ? NET_PENDING : result;
}

NetResult Connector::ReadAll() {
    // Ends normally when recv has nothing more, which ReceiveFailed turns into NET_PENDING. An
    // empty pool ends it the same way, and the unread bytes remain in the socket.
    for (;;) {
        BufferElem* const tail = ReceiveTail();
        if (!tail) {
            ORVEL_PRINT("%s()-> No empty receive buffer.", "ReceivePacket");
            return NET_PENDING;
        }
        // With its header, the longest frame exceeds the capacity. If it starts at the beginning of the element, it may use the room behind
        // the capacity.
        const std::size_t room = tail->Used() < BufferElem::kCapacity
                                     ? BufferElem::kCapacity - tail->Used()
                                     : kFrameHeader + CommonFunction::PayloadLength(tail->frame) - tail->Used();
        // The room is at least 1, so a count of 0 can only mean that the peer closed the
        // connection. For a longest frame of 2563 bytes, the last request asks for the 3 bytes
        // behind the capacity.
        const ssize_t count = Repeat([&] { return recv(m_state.socket, tail->write, room, 0); });
        if (count <= 0) {
            // Saved before the buffer is released, which may change errno.
            const int error = errno;
            // Returns a buffer that was taken for this read but got no data, so an idle link holds
            // none. An empty tail behind other elements stays and receives the next bytes.
            if (tail == m_state.receive.head && tail->Used() == 0) DropHead(m_state.receive);
            if (count < 0) return ReceiveFailed(error);
            m_state.peerClosed = true;
            return NET_FAILED;
        }
        tail->write += count;

        std::uint8_t* const incomplete = CommonFunction::CheckBufferIsComplete(tail->frame, tail->write);
        // Everything before this point is complete and may be delivered. If no frame is cut off,
        // that is the whole element.
        tail->frame = incomplete ? incomplete : tail->write;
        // The length can't be read until the whole header has arrived.
        if (tail->write - tail->frame < static_cast<std::ptrdiff_t>(kFrameHeader)) continue;
        // Checked before more is read, because the room behind the capacity and the caller's array
        // in ReceiveCMD both depend on this limit.
        if (const std::size_t length = CommonFunction::PayloadLength(tail->frame); length > kMaxPayload) {
            ORVEL_PRINT("%s()-> Length overflow/underflow. LEN=%d, CMD=%d", "ReceivePacket", length, *tail->frame);
            return NET_DISCONNECTED;
        }
    }
}

/// Returns the element for the next bytes, with room for at least one, or null if the pool has none to spare.
BufferElem* Connector::ReceiveTail() {
    BufferElem* const full = m_state.receive.tail;
    if (!full) return Append(m_state.receive);
    const bool complete = full->frame == full->write;
    // Stays with this element while it is below the capacity, or if a single unfinished frame
    // fills it from the start. Moving such a frame would gain no room.
    if (full->Used() < BufferElem::kCapacity || (!complete && full->frame == full->data.data())) return full;

    // Move the incomplete frame at the end of the old element to the new one.
    BufferElem* const next = Append(m_state.receive);
    if (next) {
        // If 2560 bytes are used and the last frame begins at 2500, its first 60 bytes move. The
        // old element then ends with a complete frame, so ReceiveCMD can use it up and drop it.
        next->write = std::copy(full->frame, full->write, next->write);
        full->write = full->frame;
    }
    return next;
}

bool Connector::IsFrameWaiting() const {
    for (const BufferElem* element = m_state.receive.head; element; element = element->next)
        if (element->read != element->frame) return true;
    return false;
}

NetResult Connector::PollFailed(int error) {
    m_state.lastError = error;
    if (error == ENOTSOCK || error == ENETDOWN) return NET_DISCONNECTED;
    // Only these two get the waiting period of ExceptionTimer; other errors end the link at once.
    const bool mayPass = error == EFAULT || error == EINVAL;
    if (mayPass && ExceptionTimer() == NET_EXCEPTION_PENDING) return NET_EXCEPTION_PENDING;
    ORVEL_PRINT("%s()-> Func: select() failed, SOCKET=%d, ERROR=%d", "ReceivePacket", m_state.socket, error);
    return mayPass ? NET_DISCONNECTED : NET_UNEXPECTED_ERROR;
}

NetResult Connector::ReceiveFailed(int error) {
    // Means that everything available has been read, so it isn't kept as an error.
    if (error == EAGAIN) return NET_PENDING;
    m_state.lastError = error;
    NetResult result = NET_DISCONNECTED;
    switch (error) {
        case EFAULT:
        case EINVAL:
        case EMSGSIZE:
        case ENOTCONN:
            if (ExceptionTimer() == NET_EXCEPTION_PENDING) return NET_EXCEPTION_PENDING;
            break;
        case ENOTSOCK:
        case ENETDOWN:
        case ENETRESET:
        case ECONNABORTED:
        case ECONNRESET:
        case ESHUTDOWN:
        case ETIMEDOUT:
            break;
        default:
            result = NET_UNEXPECTED_ERROR;
    }
    ORVEL_PRINT("%s()-> Func: recv() failed, SOCKET=%d, ERROR=%d", "ReceivePacket", m_state.socket, error);
    return result;
}

NetResult Connector::ReceiveCMD(std::span<std::uint8_t, kMaxFrame> frame) {
    std::lock_guard lock(m_mutex);
    BufferElem* const head = m_state.receive.head;
    if (!head) return m_state.peerClosed ? NET_NO_CONNECTION : NET_FAILED;
    if (head->read == head->frame) {
        // An incomplete frame may be left. Its rest will never come.
        if (m_state.peerClosed && !head->next) return NET_NO_CONNECTION;
        // Happens after ReceiveTail has moved the unfinished rest of this element to the next one,
        // which the next call then examines.
        if (head->read == head->write && head->next) DropHead(m_state.receive);
        return NET_FAILED;
    }
    const std::size_t length = CommonFunction::PayloadLength(head->read);
    std::copy_n(head->read, kFrameHeader + length, frame.begin());
    // Decrypts the caller's copy. The command takes part here as it did in Encrypt, so it must be
    // passed unchanged.
    if (m_transform) CommonFunction::Decrypt(frame[0], frame.subspan(kFrameHeader, length));
    head->read += kFrameHeader + length;
    if (head->read == head->write) DropHead(m_state.receive);
    return NET_SUCCESS;
}

bool Connector::Shutdown(int how) {
    std::lock_guard lock(m_mutex);
    // The socket stays open and must still be closed by Disconnect. Without a connection the call
    // fails and the result is false.
    if (shutdown(m_state.socket, how) == 0) return true;
    ORVEL_PRINT("%s()-> Func: shutdown() failed. ERROR=%d", "Shutdown", errno);
    return false;
}

NetResult Connector::Disconnect() {
    std::lock_guard lock(m_mutex);
    // Must precede Reset, which forgets the socket. Frames that are still queued are discarded.
    if (m_state.socket >= 0) close(m_state.socket);
    Reset();
    return NET_SUCCESS;
}

bool Connector::IsConnected() const {
    std::lock_guard lock(m_mutex);
    return m_state.socket >= 0;
}

int Connector::LastSocketError() const {
    std::lock_guard lock(m_mutex);
    // Reset clears this value, so it has to be read before Disconnect or the next start.
    return m_state.lastError;
}

bool Connector::IsNumericIP(const std::string& text) { return text.find_first_not_of("0123456789.") == std::string::npos; }

NetResult Connector::WaitWriteEnable() {
    int socket;
    {
        // Copies the socket under the lock and waits without it, so that other calls can go on for
        // the up to 6000 ticks.
        std::lock_guard lock(m_mutex);
        socket = m_state.socket;
    }
    if (socket < 0) return NET_NO_CONNECTION;
    pollfd ready{socket, POLLOUT | POLLPRI, 0};
    const int count = WaitFor(ready, 6000);
    if (count == 0) ORVEL_PRINT("%s()-> select() TIMEOUT, SOCKET=%d", "WaitWriteEnable", socket);
    if (count <= 0) return NET_OVERFLOW;
    if (ready.revents & POLLOUT) return NET_SUCCESS;
    ORVEL_PRINT("[!] %s()-> Meets exception. SOCKET=%d, ERROR=%d", "WaitWriteEnable", socket, errno);
    return NET_OVERFLOW;
}

BufferElem* Connector::Append(List& list) {
    // Keep a quarter of the pool for sending. Received data can wait in the socket, but a command that can't be queued is lost.
    if (&list == &m_state.receive && m_pool->Free() <= m_pool->Count() / 4) return nullptr;
    // In a pool of 50, receiving stops once 12 buffers are free, while sending may take the very
    // last one.
    BufferElem* const element = m_pool->Allocate();
    if (!element) return nullptr;
    (list.tail ? list.tail->next : list.head) = element;
    return list.tail = element;
}

void Connector::DropHead(List& list) {
    // The list must not be empty. The successor is read before the release, which clears the link
    // to it.
    BufferElem* const head = list.head;
    list.head = head->next;
    if (!list.head) list.tail = nullptr;
    m_pool->Release(head);
}

void Connector::Reset() {
    while (m_state.send.head) DropHead(m_state.send);
    while (m_state.receive.head) DropHead(m_state.receive);
    // The lists must be emptied first, or their buffers would be lost to the pool. This also
    // resets flow control, the last error and the flags.
    m_state = State();
}

/// For possibly temporary errors: returns NET_EXCEPTION_PENDING, and NET_DISCONNECTED once the error has lasted for too long.
NetResult Connector::ExceptionTimer() {
    // Sending and receiving share this clock, which starts at the first error and runs until a
    // flush clears it. An error first seen at 5000 is pending up to 15000 and ends the link from
    // 15001.
    const std::uint64_t now = Velkor::TickClock::Now();
    if (!m_state.exceptionStart) m_state.exceptionStart = now;
    return now - *m_state.exceptionStart > kExceptionTime ? NET_DISCONNECTED : NET_EXCEPTION_PENDING;
}

}

#pragma once
#include <atomic>
#include <memory>
#include <optional>
#include <string>

#include "net/link/BufferAllocator.h"
#include "net/link/Frame.h"
#include "net/link/NetResult.h"
#include "net/memory/OrvelObject.h"

namespace PvMobile {

/// The TCP connection of a link. Packs commands into frames, and sends and receives them only while its functions are called.
/// Only Start and WaitWriteEnable block. Any thread may send and receive, but only the owner's thread may call Start and Disconnect.
class Connector : public OrvelObject {
public:
    static constexpr std::uint32_t kWindowLimit = 30720;  // after so many bytes, sending pauses until the next second

    Connector();
    ~Connector() override;
    Connector(const Connector&) = delete;
    Connector& operator=(const Connector&) = delete;

    const char* GetClassName() const override { return "Connector"; }
    int Initialize(OrvelInitializer* initializer) override;
    int Finalize() override;

    /// Returns when the connection is open or has failed. The first call creates the buffer pool, with ten times `bufferCount` (1 to 100)
    /// elements. `connectTimeout` is in milliseconds and includes the DNS lookup; 0 means 30 s.
    NetResult Start(const std::string& host, std::uint16_t port, int bufferCount, bool transform, bool ignored, int connectTimeout);
    void GiveUp() { m_givenUp = true; }  // any thread; a Start in progress fails soon, and so does every later one
    bool SetFlowControl(bool on, std::uint32_t windowLimit);

    // Functions that the owner calls again and again, in this order
    NetResult ReceivePacket();                                       // reads what has arrived at the socket
    NetResult ReceiveCMD(std::span<std::uint8_t, kMaxFrame> frame);  // takes the oldest complete frame
    NetResult SendData(std::uint8_t command, Payload payload);       // queues a frame
    NetResult FlushData(bool force);                                 // sends the queue; `force` ignores the flow control
    void FlowControlRefresh(std::uint64_t now);                      // begins a new second of flow control when one is over

    bool Shutdown(int how);
    NetResult Disconnect();

    bool IsConnected() const;
    int LastSocketError() const;  // an errno value; 0 if none
    const BufferAllocator* Pool() const { return m_pool.get(); }

    static bool IsNumericIP(const std::string& text);
    NetResult WaitWriteEnable();  // waits up to 6 s until the socket can send

private:
    /// A list of buffers, which is filled at the tail and emptied at the head.
    struct List {
        BufferElem* head = nullptr;
        BufferElem* tail = nullptr;
    };

    /// Everything that is reset for a new connection.
    struct State {
        int socket = -1;
        List send, receive;
        std::uint32_t windowBytes = 0;
        std::uint32_t windowLimit = kWindowLimit;
        bool flowControl = true;
        std::optional<std::uint64_t> windowStart;     // start of the flow control's current second; empty until the next refresh
        std::optional<std::uint64_t> exceptionStart;  // when a possibly temporary error began; empty if there is none
        int lastError = 0;
        bool peerClosed = false;
        bool lost = false;  // the connection is lost; frames that came before are still delivered
    };

    BufferElem* Append(List& list);
    void DropHead(List& list);
    void DropSent(std::size_t count);
    void Reset();
    BufferElem* ReceiveTail();
    NetResult ReadAll();
    bool IsFrameWaiting() const;
    NetResult ExceptionTimer();
    NetResult SendFailed(int error);
    NetResult PollFailed(int error);
    NetResult ReceiveFailed(int error);

    mutable std::mutex m_mutex;
    std::unique_ptr<BufferAllocator> m_pool;
    State m_state;
    bool m_transform = false;
    std::atomic<bool> m_givenUp{false};
};

}

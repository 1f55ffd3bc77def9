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

/// The TCP end of a link: packs commands into frames, sends and receives them when told to, and never waits but in Start.
/// It has no thread. Sending and receiving may come from several threads; Start and Disconnect belong to the owner's.
class Connector : public OrvelObject {
public:
    static constexpr std::uint32_t kWindowLimit = 30720;  // bytes a second

    Connector();
    ~Connector() override;
    Connector(const Connector&) = delete;
    Connector& operator=(const Connector&) = delete;

    const char* GetClassName() const override { return "Connector"; }
    int Initialize(OrvelInitializer* initializer) override;
    int Finalize() override;

    /// Returns when the connection stands or has failed. The pool gets ten elements for each of `bufferCount` (1 to 100), the first time
    /// only. `connectTimeout` is in milliseconds, 0 means 30 s; looking up the host's name counts too.
    NetResult Start(const std::string& host, std::uint16_t port, int bufferCount, bool transform, bool ignored, int connectTimeout);
    void GiveUp() { m_givenUp = true; }  // from any thread: a Start that waits fails soon, and so does every later one
    bool SetFlowControl(bool on, std::uint32_t windowLimit);

    // One pass: receive, take the frames, queue others, flush, refresh.
    NetResult ReceivePacket();
    NetResult ReceiveCMD(std::span<std::uint8_t, kMaxFrame> frame);
    NetResult SendData(std::uint8_t command, Payload payload);
    NetResult FlushData(bool force);  // `force`: whatever the flow control says
    void FlowControlRefresh(std::uint64_t now);

    bool Shutdown(int how);
    NetResult Disconnect();

    bool IsConnected() const;
    int LastSocketError() const;  // an errno; 0: none
    const BufferAllocator* Pool() const { return m_pool.get(); }

    static bool IsNumericIP(const std::string& text);
    NetResult WaitWriteEnable();  // at most 6 s

private:
    /// Elements filled at the tail and emptied at the head.
    struct List {
        BufferElem* head = nullptr;
        BufferElem* tail = nullptr;
    };

    /// All that a new connection starts afresh.
    struct State {
        int socket = -1;
        List send, receive;
        std::uint32_t windowBytes = 0;
        std::uint32_t windowLimit = kWindowLimit;
        bool flowControl = true;
        std::optional<std::uint64_t> windowStart;     // none: the next refresh opens a window
        std::optional<std::uint64_t> exceptionStart;  // none: no error is being timed
        int lastError = 0;
        bool peerClosed = false;
        bool lost = false;  // but the frames that came before are still handed out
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

#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <thread>

namespace PvMobile {

class Transmitter;

/// Connects links (`Transmitter`) to servers on a thread of its own, since that may take seconds. Until `connect` has returned, the link
/// belongs to that thread.
class LinkOpener {
public:
    LinkOpener() = default;
    LinkOpener(const LinkOpener&) = delete;
    LinkOpener& operator=(const LinkOpener&) = delete;
    ~LinkOpener() { GiveUp(); }

    /// Calls `connect` on a thread of its own. Gives up the previous link.
    void Open(std::shared_ptr<Transmitter> link, std::function<void()> connect);
    bool IsDone() const { return m_done; }  // true if `connect` has ended, or if there is nothing to do
    void GiveUp();                          // blocks for a moment at most

private:
    std::shared_ptr<Transmitter> m_link;
    std::thread m_thread;
    std::atomic<bool> m_done{true};
};

}

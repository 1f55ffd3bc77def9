/*
 * Runs one connect call at a time on a worker thread, and ends the previous one before the next
 * begins.
 */
#include "login/LinkOpener.h"

#include "core/trace/Trace.h"
#include "net/link/Transmitter.h"

namespace PvMobile {

void LinkOpener::Open(std::shared_ptr<Transmitter> link, std::function<void()> connect) {
    GiveUp();
    m_link = std::move(link);
    m_done = false;
    m_thread = std::thread([this, connect = std::move(connect)] {
        // An exception that left the thread's function would end the whole program.
        try {
            connect();
        } catch (const std::exception& error) {
            Velkor::Trace::WriteWarning("LinkOpener::Open - %s", error.what());
        }
        m_done = true;
    });
}

void LinkOpener::GiveUp() {
    if (!m_thread.joinable()) return;
    // Without this, the join below would wait until connect ends by itself.
    if (!m_done) m_link->GiveUpConnecting();
    m_thread.join();
    m_link.reset();
}

}

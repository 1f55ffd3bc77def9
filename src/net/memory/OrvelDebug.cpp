/*
 * Formats debug lines with a time stamp and, depending on the output type, prints them, keeps just
 * the last one, or queues them for Pop. Queued lines live in blocks from a fixed pool, which Print
 * takes and Pop returns. Lines for the device's log take a separate path through a replaceable
 * function.
 */
#include "net/memory/OrvelDebug.h"

#include <atomic>
#include <cstdio>
#include <ctime>

namespace PvMobile {
namespace {

// copy returns the number of characters copied, which is where the terminator goes: 300 characters
// become 255 and a zero.
void CopyLine(char* line, std::size_t size, const std::string& text) { line[text.copy(line, size - 1)] = 0; }

std::string Stamped(const char* text) {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return Velkor::Sprintf("[%02d:%02d:%02d]", local.tm_hour, local.tm_min, local.tm_sec) + text;
}

std::atomic<DeviceLog> g_deviceLog{[](const char* tag, const char* text) { std::fprintf(stderr, "%s: %s\n", tag, text); }};

}

OrvelDebug::OrvelDebug() = default;

void OrvelDebug::SetOStream(OStreamType type) {
    if (type <= Queue) m_output = type;
}

void OrvelDebug::Print(const char* text) {
    if (m_output == Nothing) return;
    if (m_output != Queue) {
        std::lock_guard lock(m_mutex);
        CopyLine(m_line, kLineSize, Stamped(text));
        if (m_output != BufferOnly) std::puts(m_line);
        return;
    }

    auto* block = static_cast<tagMsgData*>(m_pool.Malloc(kLineSize));
    // With all 1000 blocks queued, the new line is dropped and the older ones stay.
    if (!block) return;
    CopyLine(block->text, kLineSize, Stamped(text));
    if (m_read == -1) m_read = m_write = 0;
    m_queue[m_write] = block;  // the queue has room for every block of the pool
    m_write = (m_write + 1) % kLines;
}

const char* OrvelDebug::Pop() {
    if (m_read == -1) return nullptr;
    tagMsgData* block = m_queue[m_read];
    m_read = (m_read + 1) % kLines;
    // Equal indexes after a removal mean empty, but after an insertion they mean full. Setting -1
    // tells the two apart.
    if (m_read == m_write) {
        m_read = -1;
        m_write = 0;
    }
    CopyLine(m_line, kLineSize, block->text);
    // Freed only after the copy, since a free block's memory holds the pool's link.
    m_pool.Free(block);
    return m_line;
}

void SetDeviceLog(DeviceLog log) { g_deviceLog = log; }

void PrintToDeviceLog(const std::string& text) { g_deviceLog.load()("ORVEL_Debug", text.substr(0, 255).c_str()); }

}

#pragma once
#include <array>
#include <string>

#include "core/text/Format.h"
#include "core/threads/Mutex.h"
#include "net/memory/OrvelAllocator.h"
#include "net/memory/OrvelObject.h"

namespace PvMobile {

/// Writes lines stamped with the time of day, or keeps them until they are taken.
class OrvelDebug : public OrvelObject {
public:
    enum OStreamType : std::uint8_t { Unset = 0, StandardOutput = 1, Nothing = 2, Queue = 3, BufferOnly = 4 };

    OrvelDebug();

    void SetOStream(OStreamType type);  // 0 to 3; others change nothing
    void Print(const char* text);
    const char* Pop();  // takes the oldest line from the queue; valid until the next call, null if there is none

private:
    static constexpr std::size_t kLineSize = 256;
    static constexpr std::size_t kLines = 1000;
    struct tagMsgData {
        char text[kLineSize];
    };

    std::array<tagMsgData*, kLines> m_queue{};
    int m_read = -1;  // -1: the queue is empty
    int m_write = 0;
    OStreamType m_output = Unset;  // `Unset` also writes to the standard output
    char m_line[kLineSize] = {};
    OrvelAllocator<tagMsgData> m_pool{kLines};
    Velkor::Mutex m_mutex;
};

/// The device's own log.
using DeviceLog = void (*)(const char* tag, const char* text);
/// Sets the function that writes to the device's log. Without one, lines go to the standard error output.
void SetDeviceLog(DeviceLog log);

void PrintToDeviceLog(const std::string& text);

/// Writes a line to the device's log, cut after 255 bytes. The network links report their errors in this way.
template <class... Args>
void ORVEL_PRINT(std::string_view format, const Args&... args) {
    PrintToDeviceLog(Velkor::FillText(format, args...));
}

}

#include "client/WarmUp.h"

#include <malloc.h>

#include "app/settings/Database.h"
#include "core/text/Unicode.h"
#include "engine/ReadAhead.h"
#include "engine/system/Backend.h"
#include "engine/system/Chore.h"

namespace PvMobile {
namespace {

/// Pictures and pages take megabytes, and are often loaded and freed. Returning that memory to the system each time would slow frames down.
void KeepFreedMemory() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
#endif
}

/// Uses slow parts of the program for the first time, on another thread, so that they are quick when a frame needs them.
class FirstUses final : public engine::Chore {
    // Size of the memory that is prepared for the main thread's nodes and glyphs, and of one page of it
    static constexpr std::size_t kRoomBytes = 12 << 20, kPageBytes = 4096;

    void Work() override {
        engine::PrepareHttp();  // first, because the opening screen downloads the settings immediately

        // The system provides a page of memory only when it is first written.
        for (std::size_t at = 0; at < kRoomBytes; at += kPageBytes) static_cast<volatile char*>(m_room.get())[at] = 0;
        m_room.reset();

        m_big5.emplace(Velkor::Encoding::Big5);
        Database database;
        database.Open(":memory:", Database::Access::ReadWrite);
        database.Query("CREATE TABLE first (id INT PRIMARY KEY)");
        database.Query("SELECT id FROM first");
    }

    std::unique_ptr<char[]> m_room{new char[kRoomBytes]};  // belongs to the main thread's heap, and returns there
    std::optional<Velkor::TextDecoder> m_big5;             // while this is open, the tables for Big5 stay in memory
};

}

void WarmUp(const std::string& resources) {
    KeepFreedMemory();
    const auto firstUses = std::make_shared<FirstUses>();
    firstUses->Start();
    engine::AtShutDown([firstUses] { firstUses->Cancel(); });
    engine::ReadAhead::Start(resources);
    engine::ReadAhead::Start(engine::Files::WritablePath(), "Lua");  // the packages downloaded so far
}

}

#include "client/WarmUp.h"

#include <malloc.h>

#include "app/settings/Database.h"
#include "core/text/Unicode.h"
#include "engine/ReadAhead.h"
#include "engine/system/Backend.h"
#include "engine/system/Chore.h"

namespace PvMobile {
namespace {

/// Pictures and pages come and go by the megabyte. Giving that memory back to the system each time, and getting it anew, makes frames long.
void KeepFreedMemory() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
#endif
}

class FirstUses final : public engine::Chore {
    static constexpr std::size_t kRoomBytes = 12 << 20, kPageBytes = 4096;  // about what the main thread's nodes and glyphs take

    void Work() override {
        engine::PrepareHttp();  // first: the opening screen asks for the settings at once

        // The system hands out a page when it is first touched.
        for (std::size_t at = 0; at < kRoomBytes; at += kPageBytes) static_cast<volatile char*>(m_room.get())[at] = 0;
        m_room.reset();

        m_big5.emplace(Velkor::Encoding::Big5);
        Database database;
        database.Open(":memory:", Database::Access::ReadWrite);
        database.Query("CREATE TABLE first (id INT PRIMARY KEY)");
        database.Query("SELECT id FROM first");
    }

    std::unique_ptr<char[]> m_room{new char[kRoomBytes]};  // from the main thread's heap, to which it goes back
    std::optional<Velkor::TextDecoder> m_big5;             // while one is open, its tables stay loaded for all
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

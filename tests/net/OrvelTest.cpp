#include <gtest/gtest.h>

#include "net/link/NetResult.h"
#include "net/memory/OrvelDebug.h"
#include "net/memory/OrvelObjectManager.h"

using namespace PvMobile;

namespace {

std::string g_gone, g_logged;

struct Named : OrvelCleanup {
    explicit Named(char name) : name(name) {}
    ~Named() override { g_gone += name; }
    char name;
};

}

TEST(OrvelObjectManager, CleansUpTheLastRegisteredFirst) {
    EXPECT_FALSE(OrvelObjectManager::Fini());
    EXPECT_TRUE(OrvelObjectManager::Init());
    EXPECT_FALSE(OrvelObjectManager::Init());
    auto* manager = OrvelObjectManager::GetInstance();
    Named other('x');
    for (const char name : {'A', 'B', 'C'}) EXPECT_EQ(manager->RegisterObject(new Named(name)), NET_SUCCESS);
    EXPECT_EQ(manager->RegisterObject(nullptr), NET_FAILED);
    EXPECT_EQ(manager->UnregisterObject(&other), NET_FAILED);
    EXPECT_TRUE(OrvelObjectManager::Fini());
    EXPECT_TRUE(OrvelObjectManager::Fini());
    EXPECT_EQ(g_gone, "CBA");
}

TEST(OrvelDebug, QueuesAThousandLines) {
    OrvelDebug debug;
    debug.SetOStream(OrvelDebug::Queue);
    debug.SetOStream(OrvelDebug::BufferOnly);  // has no effect: this can't be chosen
    EXPECT_EQ(debug.Pop(), nullptr);
    for (int round = 0; round < 2; ++round) {
        for (int i = 0; i <= 1000; ++i) debug.Print(std::to_string(i).c_str());
        for (int i = 0; i < 1000; ++i) {
            const std::string line = debug.Pop();
            ASSERT_EQ(line.substr(10), std::to_string(i));
        }
        EXPECT_EQ(debug.Pop(), nullptr) << "the line after the first thousand must be dropped";
    }
    debug.Print(std::string(300, 'x').c_str());
    EXPECT_EQ(std::string(debug.Pop()).size(), 255u);
}

TEST(OrvelPrint, CutsALineAt255Bytes) {
    SetDeviceLog([](const char* tag, const char* text) { g_logged = std::string(tag) + ":" + text; });
    ORVEL_PRINT("%s%%", std::string(300, 'x'));
    EXPECT_EQ(g_logged, "ORVEL_Debug:" + std::string(255, 'x'));
}

TEST(OrvelAllocator, ReturnsEachBlockOnce) {
    OrvelAllocator<std::array<char, 256>> pool(3);
    EXPECT_EQ(pool.Malloc(257), nullptr);
    void* blocks[] = {pool.Malloc(256), pool.Malloc(1), pool.Calloc(1, 'c')};
    EXPECT_EQ(static_cast<char*>(blocks[2])[255], 'c');
    EXPECT_TRUE(blocks[0] != blocks[1] && blocks[1] != blocks[2]);
    EXPECT_EQ(pool.Malloc(1), nullptr);
    for (void* block : blocks) pool.Free(block);
    EXPECT_TRUE(pool.IsEmpty());
}

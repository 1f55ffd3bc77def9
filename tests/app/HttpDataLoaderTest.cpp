#include <gtest/gtest.h>

#include "app/web/HttpDataLoader.h"
#include "practice/Platform.h"

using PvMobile::HttpDataLoader;

TEST(HttpDataLoader, ReturnsThePageWhateverItsStatus) {
    practice::Platform platform;
    const std::string zero("a\0b", 3);
    platform.Page("/zero", [&](const auto&) { return practice::web::Answer{200, zero}; });
    platform.Page("/empty", [](const auto&) { return practice::web::Answer{}; });

    std::string text = "before";
    EXPECT_TRUE(HttpDataLoader::SendSyncRequest(platform.Url("/zero"), text));
    EXPECT_EQ(text, "a");
    PvMobile::MemoryStruct buffer;
    EXPECT_TRUE(HttpDataLoader::SendSyncRequest(platform.Url("/zero"), buffer));
    EXPECT_EQ(buffer.bytes, zero);
    EXPECT_TRUE(HttpDataLoader::SendSyncRequest(platform.Url("/missing"), text));
    EXPECT_EQ(text, "not found");

    platform.Fault({practice::Fault::Cut, 80, "web", 0, "/missing"});
    for (const std::string& url : {platform.Url("/missing"), std::string("http://127.0.0.1:1/"), std::string("file:///etc/hostname")}) {
        EXPECT_FALSE(HttpDataLoader::SendSyncRequest(url, text)) << url;
        EXPECT_EQ(text, "not found");
    }
    EXPECT_TRUE(HttpDataLoader::SendSyncRequest(platform.Url("/empty"), text));
    EXPECT_EQ(text, "");
}

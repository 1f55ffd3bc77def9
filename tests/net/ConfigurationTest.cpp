#include "net/settings/Configuration.h"

#include <gtest/gtest.h>

#include "core/trace/Exception.h"

using namespace Pv2;

TEST(Configuration, HasDefaultsThatAnyHandleMayChange) {
    const ConfigSection base = Configuration::GetSection("basetransceiver");
    EXPECT_EQ(base.GetUintValue("connecttimeout"), 10000u);
    EXPECT_FALSE(Configuration::GetSection("UserClient").GetBoolValue("DisableKeepAlive"));
    Configuration::GetSection("BaseTransceiver").SetUintValue("ConnectTimeout", 5);
    EXPECT_EQ(base.GetUintValue("ConnectTimeout"), 5u);
}

TEST(Configuration, UnknownKeysAndWrongTypesThrow) {
    ConfigSection base = Configuration::GetSection("BaseTransceiver");
    EXPECT_THROW(base.GetBoolValue("ConnectTimeout"), std::bad_variant_access);
    EXPECT_THROW(base.GetUintValue("Timeout"), Velkor::Exception);
    EXPECT_THROW(base.SetUintValue("Timeout", 1), Velkor::Exception);
    EXPECT_THROW(Configuration::GetSection("Transceiver"), Velkor::Exception);
    EXPECT_THROW(Configuration::LoadFromFile("client.ini"), Velkor::Exception);
}

TEST(Configuration, TablesDeclareEveryType) {
    const ConfigTuple tuples[] = {
        {6, "bool", {.word = 2}},         {8, "sint", {.word = 0xFFFFFFFF}}, {9, "float", {.word = 0x3FC00000}},
        {10, "text", {.text = "a text"}}, {11, "wide", {.wideText = L"中"}}, {1, "later", {}},
    };
    ConfigSection section("Test", tuples);
    EXPECT_TRUE(section.GetBoolValue("bool"));
    EXPECT_EQ(section.GetSintValue("sint"), -1);
    EXPECT_EQ(section.GetFloatValue("float"), 1.5f);
    EXPECT_EQ(section.GetStringValue("text"), "a text");
    EXPECT_EQ(section.GetWstringValue("wide"), L"中");
    EXPECT_THROW(section.GetUintValue("later"), Velkor::Exception);
    section.SetUintValue("later", 7);
    EXPECT_EQ(section.GetUintValue("later"), 7u);

    const ConfigTuple unknown[] = {{12, "key", {}}};
    EXPECT_THROW(ConfigSection("Unknown", unknown), Velkor::Exception);
    EXPECT_EQ(Configuration::GetSection("test").GetName(), "Test");
}

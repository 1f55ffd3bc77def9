#include "net/records/JsonValue.h"

#include <gtest/gtest.h>

#include "core/trace/Exception.h"

using namespace Pv2;

TEST(JsonValue, ReturnsOnlyValuesThatCanBeConverted) {
    JsonValue json;
    ASSERT_TRUE(json.TryParse(R"({"big": 4294967296, "minus": -1, "half": 1.5, "text": "7", "none": null, "list": [1]})"));
    struct Case {
        const char* name;
        bool asInt, asUint, asDouble, asString, asBool;
    };
    for (const Case& c : {Case{"big", false, false, true, true, true}, Case{"minus", true, false, true, true, true},
                          Case{"half", true, true, true, true, true}, Case{"text", false, false, false, true, false},
                          Case{"none", true, true, true, true, true}, Case{"list", false, false, false, false, false},
                          Case{"missing", false, false, false, false, false}}) {
        std::int32_t i = 42;
        std::uint32_t u = 42;
        double d;
        std::string s;
        bool b;
        EXPECT_EQ(json.QueryInt(c.name, i), c.asInt) << c.name;
        EXPECT_EQ(json.QueryUint(c.name, u), c.asUint) << c.name;
        EXPECT_EQ(json.QueryDouble(c.name, d), c.asDouble) << c.name;
        EXPECT_EQ(json.QueryString(c.name, s), c.asString) << c.name;
        EXPECT_EQ(json.QueryBool(c.name, b), c.asBool) << c.name;
        EXPECT_TRUE(c.asInt || i == 42) << c.name;
    }
    JsonValue text = JsonValue::FromString("no object");
    int out;
    EXPECT_FALSE(text.Contains("big") || text.QueryInt("big", out));
}

TEST(JsonValue, InvalidTextIsRefusedAndChangesNothing) {
    JsonValue json = JsonValue::FromInt(3);
    for (const std::string& text : {std::string(), std::string("{"), std::string("[1,"), std::string("\"\\u12\""), std::string(100000, '['),
                                    std::string("{\"a\":1e}"), std::string("\0", 1)}) {
        std::string errors;
        EXPECT_FALSE(json.TryParse(text, &errors)) << text.substr(0, 20);
        EXPECT_FALSE(errors.empty()) << text.substr(0, 20);
        EXPECT_EQ(json.ToString(), "3\n");
    }
    std::wstring wide = L"as it was";
    EXPECT_FALSE(JsonValue::FromString("\xFF\xFE").TryAsWstring(wide));
    EXPECT_EQ(wide, L"as it was");
}

TEST(JsonValue, PartsOutliveTheirDocument) {
    JsonValue json, inner, item;
    ASSERT_TRUE(json.TryParse(R"({"a": {"b": [1, 2, {"c": 3}]}})"));
    ASSERT_TRUE(json.QueryValue("a", inner));
    std::vector<JsonValue> items;
    ASSERT_TRUE(inner.QueryArray("b", items));

    inner.SetInt("d", 4);
    EXPECT_TRUE(json.ToString().find("\"d\":4") != std::string::npos) << "a part must share its data with the document";
    json.SetInt("a", 5);
    json.Clear();
    json = JsonValue();
    EXPECT_EQ(items[2].ToString(), "{\"c\":3}\n");
    items[2].SetValue("self", items[2]);
    EXPECT_EQ(items[2].ToString(), "{\"c\":3,\"self\":{\"c\":3}}\n");
}

TEST(JsonValue, ArraysAreWrittenAndRead) {
    JsonArray array;
    array.Append(JsonValue::FromWstring(L"中"));
    array.Append(JsonValue::FromBool(true));
    JsonValue object = JsonValue::EmptyObject();
    object.SetValue("list", array);
    JsonValue list;
    ASSERT_TRUE(object.QueryValue("list", list));
    const JsonArray same(list);
    EXPECT_EQ(same.Size(), 2u);
    std::wstring text;
    EXPECT_TRUE(same.At(0).TryAsWstring(text));
    EXPECT_EQ(text, L"中");
    EXPECT_THROW(same.At(2), Velkor::Exception);
    EXPECT_THROW(JsonArray{object}, Velkor::Exception);
}

TEST(JsonValue, LongRunsOfBackslashesBeforeQuotesAreShortened) {
    const auto run = [](int n) { return "x" + std::string(n, '\\') + "\"y"; };
    for (const int n : {0, 1, 2}) EXPECT_EQ(CompressJson(run(n)), run(n));
    EXPECT_EQ(CompressJson(run(3)), "x\\3\"y");
    EXPECT_EQ(CompressJson(run(15)), "x\\15\"y");
    for (int n = 0; n <= 16; ++n) EXPECT_EQ(DecompressJson(CompressJson(run(n) + run(16 - n))), run(n) + run(16 - n));
    for (const char* text : {"\\2\"", "\\17\"", "\\03\"", "\\3", "\\", "\\3x\""}) EXPECT_EQ(DecompressJson(text), text);
}

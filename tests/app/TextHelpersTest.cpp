#include <gtest/gtest.h>

#include "app/text/CodeConverter.h"
#include "app/text/Common.h"
#include "app/web/WebLoginCode.h"
#include "net/link/ConnectParameters.h"

namespace Common = Service::Common;

TEST(TextHelpers, NumbersAreFormattedForPlayers) {
    const std::pair<const char*, const char*> kThousands[] = {{"", ""},
                                                              {"999", "999"},
                                                              {"1000", "1,000"},
                                                              {"123456", "123,456"},
                                                              {"1234567", "1,234,567"},
                                                              {"-1000", "-1,000"},
                                                              {"+5000", "+5,000"},
                                                              {"-100", "-100"}};
    for (const auto& [digits, text] : kThousands) EXPECT_EQ(Common::ThousandNormalize(digits), text);

    const std::pair<int, const char*> kLarge[] = {{-20000, "-20000"}, {9999, "9999"},       {10000, "1万"},       {12000, "1.2万"},
                                                  {12345, "1.23万"},  {20000, "2万"},       {12300, "1.23万"},    {99990000, "9999万"},
                                                  {100000000, "1亿"}, {150000000, "1.5亿"}, {151000000, "1.51亿"}};
    for (const auto& [number, text] : kLarge) EXPECT_EQ(Common::ConvertToNumeralValueString(number), text);

    EXPECT_EQ(Common::ConvertToSigned(7) + Common::ConvertToSigned(0) + Common::ConvertToSigned(-7), "+70-7");
}

TEST(TextHelpers, NicknamesAreCutToWidth) {
    const std::pair<const char*, const char*> kNames[] = {
        {"", "玩家"},
        {"abcdefghijklmn", "abcdefghijklmn"},
        {"abcdefghijklmno", "abcdefghijk…"},
        {"一二三四五六七", "一二三四五六七"},
        {"一二三四五六七八", "一二三四五…"},
        {"bob   ", "bob"},
        {"   ", " "},
        {"\xff\xfe", "玩家"},  // not valid UTF-8
    };
    for (const auto& [name, shown] : kNames) EXPECT_EQ(Common::NicknameNormalize(std::string(name), "玩家"), shown) << name;
    EXPECT_EQ(Common::ConvertToLimitString(std::string("abcdef"), 4), "abcd");
    EXPECT_TRUE(Common::CheckInputLenth("一二三四五六", 6));
    EXPECT_FALSE(Common::CheckInputLenth("一二三四五六", 5));
}

TEST(TextHelpers, Big5FieldsAreCutBetweenCharacters) {
    const PvMobile::UnicodeStringEncoder encoder;
    const char name[] = "\xa6\x77\xae\x52\xa4";  // 安娜 and half a character
    EXPECT_EQ(encoder.ConvertNicknameFromUnicodeToUtf8(name, 5), "安娜");
    EXPECT_EQ(encoder.ConvertToUtf8(name, 4, 4), "安");  // whole characters only

    PvMobile::tagGameServerInfo info = {1, "\xa6\x77", "a\\nb\\n\xa1\x6d\xa6\x77"};
    PvMobile::GameServerTitleTip texts;
    encoder.ConvertPv1GameServerInfoForTitleAndTip(info, texts);
    EXPECT_EQ(texts.title, "安");
    EXPECT_EQ(texts.tip, "ab\\n\n《安");
}

TEST(TextHelpers, LoginCodeOfAWebPageIsDecoded) {
    std::string digits;
    for (int i = 0; i < 32; ++i) digits += "4F";
    const auto read = [](const std::string& code) {
        Pv2::ConnectParameters parameters;
        parameters.userName = parameters.password = "old";
        PvMobile::FromWebLoginCode(code, parameters);
        EXPECT_EQ(parameters.password, "");
        return std::pair(parameters.userName, parameters.loginFlag);
    };
    const std::string name = std::string(32, 'O') + '\0';
    EXPECT_EQ(read("01" + digits), std::pair(name, 99u));
    EXPECT_EQ(read("12" + digits + "more"), std::pair(name, 12u));
    for (const std::string& bad :
         {std::string(), std::string("01"), ("01" + digits).substr(0, 65), "x1" + digits, "01" + std::string(64, 'Z')})
        EXPECT_EQ(read(bad), std::pair(std::string(), 1u)) << bad;
}

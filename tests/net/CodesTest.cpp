#include <gtest/gtest.h>

#include "core/trace/Exception.h"
#include "net/Translate.h"
#include "net/client/UserRules.h"
#include "net/records/Currency.h"
#include "net/records/PokerCards.h"
#include "net/records/PrizeCode.h"

using namespace Pv2;

TEST(PrizeCode, ConsistsOfAKindAndAnItem) {
    struct Case {
        const char* text;
        PrizeKind kind;
        std::uint32_t vitem, web;
    };
    for (const Case& c : {Case{"00020001", PrizeKind::Money, 0, 0}, Case{"00020009", PrizeKind::None, 0, 0},
                          Case{"0101001A", PrizeKind::Vitem, 26, 0}, Case{"00030007", PrizeKind::Gold, 0, 0},
                          Case{"000434FF", PrizeKind::Cash, 0, 0x34FF}, Case{"00040012", PrizeKind::WebPrize, 0, 18},
                          Case{"10020002", PrizeKind::Kind12, 0, 0}, Case{"ABCD0001", PrizeKind::None, 0, 0}}) {
        const PrizeCode code(c.text);
        EXPECT_EQ(code.Kind(), c.kind) << c.text;
        EXPECT_EQ(std::pair(code.GetVitemId(), code.GetWebPrizeId()), std::pair(c.vitem, c.web)) << c.text;
        EXPECT_EQ(code.ToString(), c.text);
    }
    PrizeCode code = PrizeCode::Gold();
    for (const char* text : {"", "0002000", "000200011", "0002000G", "0x020001", " 0020001"}) EXPECT_FALSE(code.TryParse(text)) << text;
    EXPECT_TRUE(code.IsGold());
    EXPECT_THROW(PrizeCode("money"), Velkor::Exception);
    EXPECT_THROW(PrizeCode("0101001A").GetNumber(), Velkor::Exception);
    EXPECT_EQ(PrizeCode::CurrencyCode(CurrencyType(5)).ToString(), "00060003");
    EXPECT_EQ(PrizeCode::Vitem(26).ToString(), "0101001A");
}

TEST(Translate, KnowsNamesAndShowsOtherNumbers) {
    EXPECT_EQ(Translate(ServiceType::PokerOperation), "PokerOperation");
    EXPECT_EQ(Translate(ServiceType(21)), "21 (unknown value)");
    EXPECT_EQ(Translate(CurrencyType::Coin), "ｉ幣");
    EXPECT_EQ(Translate(TRANSFER_RESULT_UNDEF), "TRANSFER_RESULT_UNDEF");
    EXPECT_EQ(Translate(MuteResult(77)), "MUTE_UNKNOWN_TYPE");
    EXPECT_EQ(Translate(JsonValueType(9)), "9 (uknonwn type)");
    EXPECT_EQ(Poker::Translate(Poker::PokerHandType(10)), "10 (unknown value)");
}

TEST(Translate, ReadsNamesInAnyCase) {
    UserClientType type = UserClientType::Web;
    EXPECT_TRUE(TryParseEnum("IPHONE", type));
    EXPECT_EQ(type, UserClientType::Iphone);
    EXPECT_FALSE(TryParseEnum("Win32Robot", type));
    EXPECT_EQ(type, UserClientType::Iphone);
    CountryId country;
    EXPECT_TRUE(TryParseEnum("HongKong", country) && TryParseEnum("tw", country));
    EXPECT_EQ(country, CountryId::Taiwan);
    EXPECT_TRUE(UserNameRule::IsMaster("GM_joe") && UserNameRule::IsRobot("OrvelRobot7") && !UserNameRule::IsPuppet("orvel"));
}

TEST(Currency, ConvertsByTheRates) {
    Currency coin, diamond;
    coin.rate = 0.5;
    diamond.type = CurrencyType::Diamond;
    diamond.rate = 3;
    EXPECT_EQ(coin.IsAbout(diamond, 100), 16);
    EXPECT_EQ(diamond.IsAbout(coin, -7), -42);
    EXPECT_EQ(diamond.IsAbout(coin, 2000000000), 2147483647);
    coin.rate = 0;
    EXPECT_THROW(diamond.IsAbout(coin, 1), Velkor::Exception);

    std::uint32_t index = 9;
    const Currency::List list{coin, diamond};
    EXPECT_EQ(Currency::Find(list, CurrencyType::Diamond, index).rate, 3);
    EXPECT_EQ(index, 1u);
    EXPECT_THROW(Currency::Find(list, CurrencyType::GoldPig), Velkor::Exception);
}

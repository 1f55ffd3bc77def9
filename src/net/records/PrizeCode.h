/*
 * Turns a prize's text into a kind and ids, so that callers can ask what a prize is without
 * cutting the text apart. The factories with fixed digits join two groups of four and pass them to
 * the constructor that takes a text, so these codes are parsed like received ones. Kind and ids
 * are kept beside the digits, and ToString only joins the digits again.
 */
#pragma once
#include <cstdint>
#include <string>

#include "net/PlatformEnums.h"

namespace Pv2 {

enum class PrizeKind : std::uint32_t {
    None = 0,
    Vitem = 1,
    Money = 2,
    Gold = 3,
    WebPrize = 4,
    ScratchCard = 5,
    Diamond = 6,
    BonusPoint = 7,
    RainbowCrystal = 8,
    Currency = 9,
    Cash = 10,
    Kind11 = 11,
    Kind12 = 12,
};

/// A prize as the platform writes it: eight hexadecimal digits, four for the family and four for the item.
class PrizeCode {
public:
    PrizeCode() = default;
    explicit PrizeCode(const std::string& text);  // throws if the text isn't a prize code
    bool TryParse(const std::string& text);

    static PrizeCode Icoin() { return {"0002", "0001"}; }
    // Shares the family 0002 with Icoin, so only the item digits tell the two apart.
    static PrizeCode Diamand() { return {"0002", "0002"}; }
    static PrizeCode Gold() { return {"0003", "0001"}; }
    static PrizeCode ScratchCard() { return {"0005", "0001"}; }
    static PrizeCode Vitem(std::uint32_t id);
    static PrizeCode WebPrize(std::uint32_t id);
    static PrizeCode CurrencyCode(CurrencyType type);

    PrizeKind Kind() const { return m_kind; }
    bool IsVitem() const { return m_kind == PrizeKind::Vitem; }
    bool IsMoney() const { return m_kind == PrizeKind::Money; }
    bool IsGold() const { return m_kind == PrizeKind::Gold; }
    // Cash counts as a web prize too, so a caller that treats cash differently has to ask IsCash
    // first.
    bool IsWebPrize() const { return m_kind == PrizeKind::WebPrize || m_kind == PrizeKind::Cash; }
    bool IsScratchCard() const { return m_kind == PrizeKind::ScratchCard; }
    bool IsDiamond() const { return m_kind == PrizeKind::Diamond; }
    bool IsBonusPoint() const { return m_kind == PrizeKind::BonusPoint; }
    bool IsRainbowCrystal() const { return m_kind == PrizeKind::RainbowCrystal; }
    bool IsCash() const { return m_kind == PrizeKind::Cash; }

    std::uint32_t GetVitemId() const { return m_vitemId; }
    std::uint32_t GetWebPrizeId() const { return m_webPrizeId; }
    // For example, the item 0012 gives 12, not the 18 that it would be in hexadecimal, and 001A
    // throws.
    std::int32_t GetNumber() const;  // the item's digits read as a decimal number; throws if they aren't one
    std::string ToString() const { return m_family + m_item; }

private:
    PrizeCode(const std::string& family, const std::string& item) : PrizeCode(family + item) {}

    // With these defaults an unparsed code has the kind None and is written as 00000000.
    std::string m_family = "0000";
    std::string m_item = "0000";
    std::uint32_t m_vitemId = 0;
    PrizeKind m_kind = PrizeKind::None;
    std::uint32_t m_webPrizeId = 0;
};

}

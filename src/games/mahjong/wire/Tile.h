#pragma once
#include <compare>
#include <cstdint>
#include <string>

namespace Mj {

using MJWORD = std::uint16_t;

enum Suit : std::uint8_t { Characters, Dots, Bamboo, Honours, Flowers };

inline constexpr int kSeats = 4;
inline constexpr int kKinds = 34;     // of tiles that a hand can hold
inline constexpr int kPictures = 42;  // those and the eight flowers

/// A tile's code: the suit in bits 4-7, the rank from 0 in bits 0-3. A new one is no tile; some records use the high byte.
struct MJ_CARD {
    static constexpr MJWORD kNone = 0xFFFF;
    MJWORD value = kNone;

    static constexpr MJ_CARD Of(int suit, int rank) { return {static_cast<MJWORD>(suit * 16 + rank)}; }
    static constexpr MJ_CARD FromIndex(int index) { return Of(index / 9, index % 9); }
    /// No tile when the number is no picture.
    static constexpr MJ_CARD FromPicture(int picture) {
        if (picture < 0 || picture >= kPictures) return {};
        return picture < kKinds ? FromIndex(picture) : Of(Flowers, picture - kKinds);
    }

    constexpr explicit operator bool() const { return value != kNone; }
    constexpr int Suit() const { return value >> 4 & 15; }
    constexpr int Rank() const { return value & 15; }
    constexpr int High() const { return value >> 8; }
    constexpr MJ_CARD Plain() const { return {static_cast<MJWORD>(value & 0xFF)}; }  // without the high byte

    constexpr int Index() const { return Suit() * 9 + Rank(); }  // 0-33; flowers and empty slots give more
    constexpr int Picture() const { return IsFlower() ? kKinds + Rank() : Index(); }
    constexpr bool IsNumber() const { return Suit() < Honours && Rank() < 9; }
    constexpr bool IsHonour() const { return Suit() == Honours && Rank() < 7; }
    constexpr bool IsFlower() const { return Suit() == Flowers && Rank() < 8; }
    constexpr bool IsKind() const { return IsNumber() || IsHonour(); }
    constexpr bool IsTile() const { return IsKind() || IsFlower(); }
    std::string Text() const;  // "4條", "白", "花"; empty for what is no tile

    constexpr MJ_CARD operator+(int ranks) const { return {static_cast<MJWORD>(value + ranks)}; }
    constexpr MJ_CARD operator-(int ranks) const { return *this + -ranks; }
    constexpr auto operator<=>(const MJ_CARD&) const = default;
};
using Tile = MJ_CARD;

/// Which run a chow makes of the claimed tile. Options are sums of these.
namespace ChowType {
enum : std::uint8_t { Highest = 1, Middle = 2, Lowest = 4 };
}

/// One of a player's five melds. A new one is none.
struct Meld {
    enum Kind : std::uint8_t { Chow, Pon, ExposedKong, ConcealedKong };

    MJWORD value = Tile::kNone;

    /// `tile`: the lowest of a chow; none for another player's concealed kong. `place`: of a chow's claimed tile, 0 to 2.
    static constexpr Meld Of(Kind kind, Tile tile, int place = 0) {
        return {static_cast<MJWORD>(place << 12 | kind << 8 | tile.Plain().value)};
    }
    /// The run that a chow of this type makes; of several types the lowest bit holds. None when it would leave the suit.
    static constexpr Meld OfChow(Tile claimed, int type) {
        const int place = type & ChowType::Highest ? 2 : type & ChowType::Middle ? 1 : 0;
        const int lowest = claimed.Rank() - place;
        if (!(type & 7) || !claimed.IsNumber() || lowest < 0 || lowest > 6) return {};
        return Of(Chow, claimed.Plain() - place, place);
    }

    constexpr explicit operator bool() const { return value != Tile::kNone; }
    constexpr Kind GetKind() const { return static_cast<Kind>(value >> 8 & 15); }
    constexpr Tile GetTile() const { return Tile{value}.Plain(); }
    constexpr int Place() const { return value >> 12; }
    constexpr bool IsKong() const { return GetKind() == ExposedKong || GetKind() == ConcealedKong; }

    constexpr bool operator==(const Meld&) const = default;
};

/// The tile field of a chow in both directions: the claimed tile, and the type in the top four bits.
constexpr Tile ChowWord(Tile claimed, int type) { return {static_cast<MJWORD>(claimed.value | type << 12)}; }
constexpr int ChowTypeOf(Tile word) { return word.value >> 12; }

}

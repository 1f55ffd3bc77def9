/*
 * Declares two plain records that hand their members to a visitor through `Fields`, which is what
 * writing, reading, comparing and printing build on.
 */
#pragma once
#include <array>

#include "core/records/Fields.h"
#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"

/// Records with a field of every kind.
namespace sample {

// The values run from 0 to 3. Another suit would need the limits of 4 in `Everything::Fields`
// raised.
enum class Suit : std::uint32_t { Clubs, Diamonds, Hearts, Spades };

struct Seat {
    std::uint32_t place = 0;  // one byte on the wire
    std::string name;

    void Fields(Velkor::FieldVisitor& v);
};

// A new member stays unwritten and unread until `Fields` names it.
struct Everything {
    std::uint8_t u8 = 0;
    std::int16_t i16 = 0;
    std::uint32_t u32 = 0;
    std::int64_t i64 = 0;
    float f32 = 0;
    double f64 = 0;
    bool flag = false;
    Suit suit = Suit::Clubs;
    std::string text;
    std::wstring wide;
    std::string nickname;
    Velkor::DateTime date;
    Velkor::SharedBuffer buffer;
    std::array<std::uint16_t, 2> pair{};
    std::uint8_t raw[3] = {};
    std::vector<std::uint8_t> cards;
    std::vector<Suit> suits;
    std::vector<std::string> texts;
    std::vector<Seat> seats;
    Seat dealer;

    void Fields(Velkor::FieldVisitor& v);
};

}

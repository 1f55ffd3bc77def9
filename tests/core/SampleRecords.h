#pragma once
#include <array>

#include "core/DateTime.h"
#include "core/Fields.h"
#include "core/SharedBuffer.h"

/// Records with a field of every kind, as the tests and the benchmark use them.
namespace sample {

enum class Suit : std::uint32_t { Clubs, Diamonds, Hearts, Spades };

struct Seat {
    std::uint32_t place = 0;  // one byte on the wire
    std::string name;

    void Fields(Velkor::FieldVisitor& v);
};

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

/// Twenty plain fields and texts.
struct Twenty {
    std::uint32_t a = 1, b = 2, c = 3, d = 4;
    std::uint16_t e = 5, f = 6, g = 7, h = 8;
    std::uint8_t i = 9, j = 10, k = 11, l = 12;
    std::uint64_t m = 13, n = 14;
    std::int32_t o = -15, p = -16;
    bool q = true;
    float r = 18;
    std::string s = "nineteen";
    std::vector<std::uint8_t> t{1, 2, 3, 4, 5};

    void Fields(Velkor::FieldVisitor& v);
};

}

/*
 * Compares the game's records with bytes written by hand, in both directions, and checks which
 * values are refused on reading. The same byte lists serve both tests: the first expects them to
 * be exact, the second spoils single bytes of them.
 */
#include <gtest/gtest.h>

#include "games/niuniu/wire/Records.h"
#include "games/table/wire/Decode.h"

// The client and the practice platform share these records, so only bytes that are written by hand can show that both are wrong.
namespace NiuNiu {
namespace {

using Bytes = std::vector<std::uint8_t>;

template <class Record>
std::optional<Record> Read(const Bytes& bytes) {
    return Table::CheckAndConvert<Record>({0, bytes.data(), bytes.size()});
}

// Writes the record, reads the bytes back, and then drops the last byte, which must make reading
// fail. The byte list must therefore not be empty.
template <class Record>
void ExpectBytes(const Record& record, const Bytes& bytes) {
    const Pv2::Command command(0, record);
    EXPECT_EQ(Bytes(command.Content().begin(), command.Content().end()), bytes);
    const auto read = Read<Record>(bytes);
    EXPECT_TRUE(read && Velkor::SameFields(*read, record)) << Velkor::PrintFields(record);
    EXPECT_FALSE(Read<Record>({bytes.begin(), bytes.end() - 1}));
}

// clang-format off
const tagHAND_CARD kHand{{{{1, 2, 3, 4}, {}, {}, {}, {5, 6, 7, 8}}}, {3, 13, 0, 10}, KIND_TWO_JOKERS};
const SeatedPlayer kPlayer{7, L"安", 8, 3, SeatIndex{4}, 9, 10};

// Numbers start with their lowest byte, and texts and lists with a count of two bytes. The name 安
// is one character of two bytes, 0x89 0x5B.
const Bytes kRoom =   {6,0,0,0, 1,0,  7,0,0,0, 1,0,0x89,0x5B, 8,0,0,0, 3, 4, 9,0,0,0, 10,0,0,0,0,0,0,0, 1,  1,0,'T',0, 20,0,0,0, 2,0,0,0, 5,0,0,0};
// The first amount is -2, written as FE FF FF FF.
const Bytes kResult = {1,0, 0xFE,0xFF,0xFF,0xFF, 1,2,3,4, 0,0,0,0, 0,0,0,0, 0,0,0,0, 5,6,7,8, 3,13,0,10, 14, 9, 4, 1};
const Bytes kMidway = {1,0, 7,0,0,0, 1,0,0x89,0x5B, 8,0,0,0, 3, 4, 9,0,0,0, 10,0,0,0,0,0,0,0, 11,0,0,0,
                       1,2,3,4, 0,0,0,0, 0,0,0,0, 0,0,0,0, 5,6,7,8, 3,13,0,10, 14, 1, 0};

TEST(BullBullWire, RecordsHaveTheServersByteLayout) {
    ExpectBytes(RoomInfo{6, {{kPlayer, true}}, L"T", 20, 2, 5}, kRoom);
    ExpectBytes(GameResult{{{-2, kHand, 9, SeatIndex{4}, true}}}, kResult);
    ExpectBytes(AllSeatInfo{{{kPlayer, 11, kHand, true}}, false}, kMidway);
    ExpectBytes(BaseSetting{1, 2, 3, 4, 5, 6, SEAT_NONE, 8},                 {1, 2,0,0,0, 3,0,0,0, 4,0,0,0, 5,0,0,0, 6,0,0,0, 127, 8,0,0,0});
    ExpectBytes(AllocatedResult{AllocatedResult::Waiting, 3, {SEAT_NONE}},   {2, 3,0,0,0, 1,0, 127});
    ExpectBytes(FBInfoList{{{7, L"A", "fb"}}},                               {1,0, 7,0,0,0, 1,0,'A',0, 2,0,'f','b'});
    // 300 is 1 * 256 + 44, hence the bytes 44 and 1.
    ExpectBytes(PlayerBetResult{SeatIndex{2}, 300},                          {2, 44,1,0,0});
    ExpectBytes(RequestAllocated{},                                          {1, 0, 0,0,0,0});
}
// clang-format on

TEST(BullBullWire, InvalidIndexesAreRefusedButOtherValuesAreNot) {
    // Takes the bytes by value, so the shared constants stay as they are.
    const auto with = [](Bytes bytes, std::size_t offset, std::uint8_t value) {
        bytes.at(offset) = value;
        return bytes;
    };
    // Byte 19 is the player's seat, and kSeats is the first number past the last seat.
    EXPECT_FALSE(Read<RoomInfo>(with(kRoom, 19, kSeats)));
    // Byte 30 is the kind of the hand, byte 32 the seat.
    EXPECT_FALSE(Read<GameResult>(with(kResult, 30, KIND_COUNT)));
    EXPECT_FALSE(Read<GameResult>(with(kResult, 32, kSeats)));
    EXPECT_FALSE(Read<PlayerBetResult>({SEAT_NONE, 1, 0, 0, 0}));
    // Here the same kinds of field, the seat at 15 and the kind at 56, may hold values outside
    // their ranges.
    EXPECT_TRUE(Read<AllSeatInfo>(with(with(kMidway, 15, SEAT_NONE), 56, 255)));
}

}
}

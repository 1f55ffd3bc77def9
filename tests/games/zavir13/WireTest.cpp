/*
 * Compares the bytes of the game's records with layouts written out by hand, and checks which
 * received records are refused. LayoutOf reduces a record to its size and its non-zero bytes,
 * which keeps the expected side short enough to read. The sample values differ within a record, so
 * a moved or swapped field changes the map. Decoding is tested with a raw buffer that is passed at
 * different lengths.
 */
#include <gmock/gmock.h>

#include "games/table/wire/Decode.h"
#include "games/zavir13/wire/PlayRecords.h"
#include "games/zavir13/wire/RoomRecords.h"
#include "tests/support/TraceLines.h"

// The client and the practice platform share these records, so only bytes that are written by hand can show that both are wrong.
namespace Zavir13 {
namespace {

/// A record's size, and its non-zero bytes by offset.
using Layout = std::pair<std::size_t, std::map<std::size_t, int>>;

// Zero bytes are left out of the map, so a field is pinned to its offset only if the sample gives
// it a non-zero value. The command type 0 plays no part, since only the content is read.
template <class Record>
Layout LayoutOf(const Record& record) {
    const Pv2::Command command(0, record);
    Layout layout{command.ContentLength(), {}};
    for (std::size_t at = 0; at < layout.first; ++at) {
        if (command.Content()[at] != 0) layout.second[at] = command.Content()[at];
    }
    return layout;
}

// Each entry pairs a written layout with the expected one. An empty map means that the record's
// size is checked and that all its bytes are zero. A default EmptyTableRequest is not zero: it
// must carry a 1 at offsets 0 and 2.
TEST(ThirteenWire, RecordsHaveTheServersByteLayout) {
    // The two flags and the 10 share one byte, with the 10 above two flag bits: 1 + 0 * 2 + 10 * 4
    // = 41, expected at offset 6. The ids take four bytes each, so the first is at 16 and the
    // fourth at 28.
    const Table::TableData table{1, true, false, 10, 2, 3, 4, {5, 0, 0, 6}, "N", 7};
    // The nickname goes out in Big5, where this character is the two bytes A6 77, expected at
    // offsets 24 and 25.
    const Table::PlayerData player{.id = 1, .money = 2, .isMale = true, .level = 3, .nickname = L"安", .loginKind = 9, .socialId = "F"};
    // The id is set in the fourth seat, so its offset of 12 proves four bytes per id as well as
    // the start of the array.
    tagPK13_SERVER_GAME_RESULT result{.ids = {0, 0, 0, 1}, .bestId = 2};
    // Indices above zero are used here and below so that a wrong element size shifts the expected
    // offset too; in the first element only a wrong start would show.
    result.hands[1].piles[2] = {PACK_TRIPLES, {4}};
    result.ranks[2][1] = 3;
    // The numbers run from 5 to 12 without a repeat, so two exchanged fields cannot cancel out.
    // The two flags at the end take a byte each, at 293 and 294.
    result.players[1] = {5, {0, 0, 0, 6}, 7, 8, 9, 10, {0, 0, 11}, 12, true, true};

    // clang-format off
    const std::pair<Layout, Layout> kRecords[] = {
        {LayoutOf(tagPK13_SERVER_UPDATE_TABLE{kSeating, table}),
         {52, {{4, 1}, {6, 41}, {7, 2}, {8, 3}, {12, 4}, {16, 5}, {28, 6}, {32, 'N'}, {49, 7}}}},
        {LayoutOf(tagPK13_SERVER_UPDATE_PLAYER{player}),
         {72, {{4, 1}, {12, 2}, {20, 1}, {21, 3}, {24, 0xA6}, {25, 0x77}, {48, 9}, {52, 'F'}}}},
        {LayoutOf(tagPK13_TABLE_SET_DEFAULT{kSeating, {1, 2, 3, 4, 5, 6}}),            {44, {{20, 1}, {28, 2}, {37, 3}, {39, 4}, {40, 5}, {41, 6}}}},
        {LayoutOf(tagPK13_CLIENT_TABLE_CREATE{kSeating, {1, 2, "N", 3, 4, 5, 6, 7}}),  {48, {{0, 1}, {4, 2}, {8, 'N'}, {36, 3}, {40, 4}, {44, 5}, {45, 6}, {46, 7}}}},
        {LayoutOf(tagPK13_SERVER_TABLE_STATUS_CHANGE{1, {2, 0, 0, 3}}),                {20, {{2, 1}, {4, 2}, {16, 3}}}},
        {LayoutOf(tagPK13_SERVER_TABLE{1, 2}),                                         {4, {{0, 1}, {2, 2}}}},
        {LayoutOf(Table::TableRequest{1, 2}),                                          {20, {{0, 1}, {4, 2}}}},
        {LayoutOf(Table::EmptyTableRequest{}),                                         {4, {{0, 1}, {2, 1}}}},
        {LayoutOf(tagPK13_SINGLE_TABLE_PLAYER_INFO{{}, {1, 0, 0, 2}}),                 {288, {{272, 1}, {284, 2}}}},
        {LayoutOf(tagPK13_SERVER_PLAY_BASE{2, 3, {4}}),                                {24, {{0, 2}, {1, 3}, {8, 4}}}},
        {LayoutOf(tagPK13_SERVER_ASSIGN_TREE_CARDS{1, {2}, {3}}),                      {32, {{8, 1}, {12, 2}, {24, 3}}}},
        {LayoutOf(tagPK13_CLIENT_ASSIGN_THREE_CARDS{1, {2}}),                          {12, {{0, 1}, {4, 2}}}},
        {LayoutOf(tagPK13_PLAYER_LOST_LINK{1, 2, 3}),                                  {12, {{0, 1}, {4, 2}, {8, 3}}}},
        {LayoutOf(taPK13_GAME_FINISH{1, {2}, {3}, {4}, {5}, {6}, 7}),                  {76, {{0, 1}, {4, 2}, {20, 3}, {36, 4}, {52, 5}, {68, 6}, {72, 7}}}},
        {LayoutOf(taPK13_GAME_FORCE_FINISH{{1}, {2}, {3}, {4}, 5}),                    {56, {{0, 1}, {16, 2}, {32, 3}, {48, 4}, {52, 5}}}},
        {LayoutOf(result),
         {396, {{12, 1}, {76, 3}, {80, 4}, {167, 3}, {248, 5}, {258, 6}, {260, 7}, {264, 8}, {268, 9}, {272, 10}, {284, 11}, {291, 12},
                {293, 1}, {294, 1}, {392, 2}}}},
        {LayoutOf(tagPK13_ALL_TABLE_INFO{kSeating}),    {480, {}}},
        {LayoutOf(tagAPK13_ALL_PLAYER_INFO{}),          {1360, {}}},
        {LayoutOf(tagPK13_SERVER_INFO_SINGLE_TABLE{}),  {128, {}}},
        {LayoutOf(CareerRecord{}),                      {127, {}}},
    };
    // clang-format on
    for (const auto& [written, expected] : kRecords) EXPECT_EQ(written, expected);
}

TEST(ThirteenWire, AShortRecordOrAnInvalidCardIsDropped) {
    TraceLines lines;
    // The buffer is six bytes longer than the record of 24, and its zeros are valid cards.
    std::array<std::uint8_t, 30> bytes{};
    const auto decodes = [&](std::size_t size) {
        return Table::CheckAndConvert<tagPK13_SERVER_PLAY_BASE>({35, bytes.data(), size}).has_value();
    };
    // Extra bytes at the end are accepted, while one byte too few drops the record and leaves a
    // trace line with both sizes.
    EXPECT_TRUE(decodes(30));
    EXPECT_FALSE(decodes(23));
    EXPECT_TRUE(lines.Has("size=24, received length=23"));
    bytes[1] = CARD_NONE;
    EXPECT_TRUE(decodes(24)) << "a deal without a door card is valid";
    // Cards run from 0 to 51, so 52 is the first invalid value. Offset 20 is the thirteenth byte
    // of the cards, which start at 8, so the check must reach the end of the hand.
    bytes[20] = 52;
    EXPECT_FALSE(decodes(24));
    // A count of one also shows that neither the missing door card nor the short record was
    // reported as a card error.
    EXPECT_EQ(lines.Count("Card Error!"), 1);
}

}
}

/*
 * Checks that the mahjong records match the server's bytes, and that values which don't fit are
 * refused. Block turns a short hexadecimal text into bytes, Read converts them into a record and
 * back, and ExpectBlock and Refuses build on these two steps. Well-formed blocks are compared
 * field by field, while bad ones must end in an exception. The last test hands the record types to
 * a common feeding check.
 */
#include <gtest/gtest.h>

#include "games/mahjong/wire/Career.h"
#include "games/mahjong/wire/MoveRecords.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "games/mahjong/wire/TableRecords.h"
#include "practice/wire/Message.h"
#include "tests/support/FeedRecord.h"

namespace {

using namespace Mj;
using namespace Tw16;
using practice::Bytes;
using practice::Message;
using Permission = PvMobile::tagMjServerPlayPermission;

// Returns the bytes of a hexadecimal text such as "01 ff*3 0100*2", where `*` repeats a word.
Bytes Block(const std::string& text) {
    Bytes bytes;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        // Without a star, find returns npos and min turns it into the word's length. For "ff*3"
        // the star is at 2, so one byte is written three times; "0100*2" repeats both bytes as a
        // pair.
        const std::size_t star = std::min(word.find('*'), word.size());
        for (int times = star < word.size() ? std::stoi(word.substr(star + 1)) : 1; times > 0; --times) {
            for (std::size_t i = 0; i < star; i += 2) bytes.push_back(static_cast<std::uint8_t>(std::stoi(word.substr(i, 2), nullptr, 16)));
        }
    }
    return bytes;
}

// Reads a record, and checks that writing it gives the whole block again.
template <class Record>
Record Read(const std::string& text) {
    const Record record = Message(0, Block(text)).Read().ReadObject<Record>();
    // Writing the record back finds what the caller doesn't compare: a field that was skipped, a
    // wrong width or bytes left over at the end.
    EXPECT_EQ(Message::Of(0, record).content, Block(text)) << text;
    return record;
}

template <class Record>
void ExpectBlock(const Record& expected, const std::string& text) {
    // Comparing the printed fields works without an equality operator, and a failure shows the
    // field that differs.
    EXPECT_EQ(Velkor::PrintFields(Read<Record>(text)), Velkor::PrintFields(expected));
}

// Any standard exception counts as a refusal, also the one for a block of the wrong length. A
// block must therefore have the record's full size, or the test passes for the wrong reason.
template <class Record>
bool Refuses(const std::string& text) {
    try {
        Message(0, Block(text)).Read().ReadObject<Record>();
        return false;
    } catch (const std::exception&) {
        return true;
    }
}

// The space at the end separates the ids from the word that is appended to them.
const std::string kFourIds = "01000000 02000000 03000000 04000000 ";

// Distinct numbers reveal fields that have changed places. Values such as 258, written as 0201,
// also show the width and the byte order, which a small number can't do.
TEST(MahjongWire, SmallRecordsHaveTheServersByteLayout) {
    ExpectBlock(AssignRequest{100, 20, 1, 8, true}, "64000000 14000000 01000000 08000000 01 000000");
    ExpectBlock(AssignAck{AAR_SUCCESS, 9}, "04 09000000");
    ExpectBlock(TableQuitAck{1, GQRA_CANCEL_FAILED}, "01 05");
    ExpectBlock(FriendTableAnswer{FriendTableAnswer::TableIsFull, 7, {100, 20, 4}}, "02 07000000 64000000 14000000 04");
    ExpectBlock(RoleSelectEnd{{1, 2, 3, 4}, {301}}, kFourIds + "2d010000 00*12");
    ExpectBlock(MJ_GAME_REPLACEMENT{{1, 5, 6}, {1, 2, 3, 4}}, "010506 " + kFourIds);
    ExpectBlock(MjGoldMjCard{{41, 0, 0xFFFF, 0xFFFF, 0xFFFF}, 2, 3}, "2900 0000 ffff*3 02000000 03000000");
    ExpectBlock(MjChangeCardData{1, {Tile{0x23}}}, "01 2300 ffff*5");
    ExpectBlock(TableItemStatus{9, {{{1, 2}, {3, 4}}}}, "09000000 " + kFourIds + "00*16");
    ExpectBlock(GameFinish{{-1}, {1, 2, 3, 4}, {0, 0, 0, 7}, 5, 258}, "ff*4 00*12 " + kFourIds + "00*12 07000000 05 0201");
    ExpectBlock(PlayThrow{1, 2, 3, {0x0136}, true, {0x11}, 0x0A}, "01000000 02000000 03 3601 01 1100 0a");
    ExpectBlock(PlayPass{1, {0x18}}, "01000000 1800");
    ExpectBlock(LostLink{1, 2}, "01000000 00000000 02");
    ExpectBlock(MoneyUpdate{3, 1, 2}, "03000000 01000000 02000000");
    ExpectBlock(StayResponse{3, 1}, "03000000 01");
    ExpectBlock(Emote{3, 11}, "03000000 0b");
    ExpectBlock(BounceGain{true, false, 4}, "01 00 04000000");
    ExpectBlock(BounceNotice{L"", L"", 4}, "0000 0000 04000000 00000000");
    ExpectBlock(MjClientPlayCard{1, ChowWord(Tile::Of(Bamboo, 3), ChowType::Middle)}, "01000000 2320");
    ExpectBlock(MjClientPlayPermission{1}, "01000000 00");
    ExpectBlock(MjUserGamePass{1, {}}, "01000000 ffff");
    ExpectBlock(ThrowAck{1, 258}, "01000000 0201 0000");

    // The word 2310 means tile 0x23 claimed as the highest of its run, so the run starts two
    // lower, at 0x21. The last byte is the picture number, 0x29 = 41.
    const auto chow = Read<PlayEat>("01000000 02000000 03 2310 01 29");
    EXPECT_EQ(std::tuple(chow.actor, chow.source, chow.action, chow.flag, chow.imageCode), std::tuple(1u, 2u, 3, true, 41));
    EXPECT_EQ(chow.Run().value, 0x2021);
}

TEST(MahjongWire, LargeRecordsHaveTheServersByteLayout) {
    // A player with empty texts takes 19 bytes, so 57 zeros skip three of them. Texts have their
    // length in two bytes in front, which makes "x" 0100 78.
    const auto first = Read<MjServerFirstData>(
        "00*57 04000000 0100 78 0000 05000000 06000000 07 08 09 "
        "0100 73 64000000 14000000 08 01 10 0b 03 0c000000 0d 0e 0000");
    const auto& last = first.players[3];
    EXPECT_EQ(std::tuple(last.userId, last.text, last.secondId, last.money, last.level, last.title), std::tuple(4u, "x", 5u, 6u, 8, 9));
    const auto& table = first.table;
    EXPECT_EQ(std::tuple(table.base, table.tai, table.turnSeconds, table.rounds, table.ruleOptions, table.changeCount, table.tableNumber),
              std::tuple(100u, 20u, 8, 1, 0x10, 3, 12u));

    // The words lead to the edges of the arrays: fifteen tiles before the last one of the hand,
    // then eight empty flower places of seat 0 before the first of seat 1. A wrong array size
    // would move the tiles behind it.
    const auto deal = Read<MjServerPlayBase>("030303 01 02 07000000 02 0000*15 4100 ffff*8 4100 ffff*23 3600 ffff*7");
    EXPECT_EQ(std::tuple(deal.roundWind, deal.handWind, deal.dealer, deal.tripleDoubling), std::tuple(1, 2, 7u, 2));
    EXPECT_EQ(deal.hand[15].Text() + deal.flowers[1][0].Text() + deal.replacements[0].Text(), "花花中");

    // Each seat has sixteen tiles in hand and five places for melds. Thus 31 empty tiles come
    // before the last tile of seat 1, and 15 empty melds before the first meld of seat 3.
    const auto win = Read<MjServerPlayWin>(
        "01000000 02000000 2300 0000 00*44 03 00*55 ffff*31 3400 ffff*32 ffff*15 1103 ffff*4 "
        "ff*4 00*12 " +
        kFourIds + "00*8 01");
    EXPECT_EQ(std::tuple(win.winner, win.shooter, win.patterns[Tai::GoldCards], win.coins[0], win.totals[3]), std::tuple(1u, 2u, 3, -1, 4));
    EXPECT_EQ(win.tile.Text() + win.hands[1][15].Text(), "4條白");
    EXPECT_TRUE(win.melds[3][0] == Meld::Of(Meld::ConcealedKong, {0x11}) && win.toFinalResult);

    // The length in front of a text counts bytes, not characters: 0200 a4a4 is a single character.
    const auto room = Read<GameCustomInfo>("0100 0200 a4a4 01 e8030000 d0070000 64000000 14000000 01000000 01 00 01 0100 08000000 01");
    const auto& server = room.servers.at(0);
    EXPECT_EQ(std::tuple(server.serverTitle, server.coinLimit, server.coinUnder, server.enableGoldCard, server.time.at(0)),
              std::tuple("中", 1000u, 2000u, true, 8u));

    // The word ffff becomes -1, so this field is signed. The four bytes 01 to 04 fill the
    // condition types one byte each.
    const auto career = Read<UserGameCareer>("02 03000000 04000000 ffff 0000 00*44 05000000 06 00*25 00*8 01020304 0200 a4a4 0000*3 " +
                                             kFourIds + "00*16 07000000");
    EXPECT_EQ(std::tuple(career.level, career.ring, career.monthlyDraw, career.title), std::tuple(2, -1, 5u, 6));
    EXPECT_EQ(
        std::tuple(career.condition.type[3], career.condition.ConditionName[0], career.condition.nowCount[1], career.condition.PreExp),
        std::tuple(4u, "中", 2u, 7u));
}

TEST(MahjongWire, ValueThatWouldIndexOutsideATableIsRefused) {
    // The first four lie one step behind a row of tiles or in a row that doesn't exist. The last
    // two pass: the upper byte of 47aa isn't examined, and ff is no tile at all.
    for (const auto& [tile, isRefused] :
         {std::pair("0900", true), {"3700", true}, {"4800", true}, {"5000", true}, {"47aa", false}, {"ff03", false}})
        EXPECT_EQ(Refuses<Permission>("00*9 " + std::string(tile) + " 0000"), isRefused) << tile;
    // The runs would need a tile below one or above nine, are made of honours, or don't say which
    // tile of the run was claimed. For 1740 the claimed tile is an eight and the lowest, so the
    // run would reach ten.
    for (const char* chow : {"0110", "0020", "1740", "3140", "0400"})
        EXPECT_TRUE(Refuses<PlayEat>("00*9 " + std::string(chow) + " 0000")) << chow;
    // The first has an unknown kind of meld. The other two name real tiles at which no run of
    // three can begin. The 240 zeros lead exactly to the first meld.
    for (const char* meld : {"0004", "0700", "3000"})
        EXPECT_TRUE(Refuses<MjServerPlayWin>("00*240 " + std::string(meld) + " 00*79")) << meld;
    EXPECT_FALSE(Refuses<MjServerPlayWin>("00*240 ff03 00*79"));
    // Refused are 0 and 7 among the first three bytes, and 4 as either of the two winds.
    for (const char* head : {"000101 0000", "010107 0000", "010101 0400", "010101 0004"})
        EXPECT_TRUE(Refuses<MjServerPlayBase>(head + std::string(" 00*117"))) << head;
    // There are eight different flowers, so a hand may hold eight of them but not nine. The zeros
    // at the end are shortened by two, to keep both blocks equally long.
    EXPECT_FALSE(Refuses<MjServerPlayBase>("010101 00*7 4000*8 00*96"));
    EXPECT_TRUE(Refuses<MjServerPlayBase>("010101 00*7 4000*9 00*94"));
    // Picture 42 is one more than the last tile, 41.
    EXPECT_TRUE(Refuses<MjGoldMjCard>("2a00 00*16"));
    EXPECT_TRUE(Refuses<MjClientTableCreate>("00*14 07 00*8"));

    const auto draw = Read<PlayTake>("01000000 00*5 9999 0000");
    // The drawn tile 9999 is nonsense, yet the record can be read. It is a fault only for player
    // 1, who draws and has to see the tile; for player 2 it passes.
    EXPECT_TRUE(draw.IsSoundFor(2) && !draw.IsSoundFor(1));
}

template <class... Records>
void Feed() {
    (test::FeedRecord<Records>(), ...);
}

// A record type gets this check only if it is named in one of the lists, so a new one has to be
// added here.
TEST(MahjongWire, RecordsAreReadOrRefusedWhateverComes) {
    Feed<GameCustomInfo, AssignRequest, AssignAck, CancelAssign, MjGameQuitReq, TableQuitAck, CancelAutoAssignAck, FriendStakes, RoomKey,
         FriendTableAnswer, FriendNames, FriendSeats, UserGameCareer>();
    Feed<RoleSelectEnd, MJ_GAME_REPLACEMENT, Arrive, MjChangeCardData, GameFinish, StayResponse, LostLink, MoneyUpdate, Emote, BounceNotice,
         BounceGain, MjServerFirstData, MjServerPlayBase, MjGoldMjCard, TableItemStatus, MjServerPlayWin>();
    Feed<Permission, PvMobile::tagRequest, PvMobile::tagMjPlayNotify, PvMobile::tagMjClientRoleSelect, PlayTake, PlayTin, PlayEat,
         PlayThrow, PlayPass, ThrowAck, AutoPlay, MjClientPlayCard, MjClientPlayPermission, MjUserGamePass, MjClientEmote>();
}

}

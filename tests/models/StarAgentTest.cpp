/*
 * Writes a small catalogue database to the folder for downloaded data and asks the agent about it.
 * The rows are chosen so that each answer depends on a different rule: picture names, offsets per
 * action, and what is on sale. The expected values can be traced back to single columns of the
 * tables.
 */
#include "models/StarAgent.h"

#include <gtest/gtest.h>
#include <sqlite3.h>

#include "engine/system/Files.h"
#include "tests/support/Headless.h"

using namespace PvMobile;

namespace {

// Outfit (packet) 5 belongs to an ordinary figure. 7 belongs to a figure that has separate pictures for the left seat, and 8 uses the
// pictures of 7. 9 to 11 are only sold in certain periods: that of 9 is over, 10 is on sale today, and 11 has none.
constexpr char kCatalogue[] = R"(
    CREATE TABLE RoleClothesPacketV1 (Id, Role, Name, Desc, SellStat, DiamondSN1, Rank, SelIdx, PacketNo, OwnDate1, DiamondSN2, OwnDate2, SpecialState);
    INSERT INTO RoleClothesPacketV1 (PacketNo, Role, DiamondSN1, SpecialState) VALUES
        (5, 3, 1, 0), (6, 3, 0, 0), (7, 25, 1, 0), (8, 4, 1, 0), (9, 3, 1, 1), (10, 3, 1, 2), (11, 3, 1, 3);
    CREATE TABLE SpecialPacketNo (IndexNo, StartTime, EndTime);
    INSERT INTO SpecialPacketNo VALUES (1, '2001-01-01 00:00:00', '2002-01-01 00:00:00'), (2, '2001-01-01 00:00:00', '2099-01-01 00:00:00');
    CREATE TABLE RoleConverResource (PacketNo, Used);
    INSERT INTO RoleConverResource VALUES (8, 7);
    CREATE TABLE RoleClothesInfoV1 (Id, A, B, C, D, E, F, G, H);
    INSERT INTO RoleClothesInfoV1 VALUES (0, 0, 0, 2, 1, 2, 3, 4, 5), (0, 0, 0, 2, 5, 6, 7, 8, 7);
    CREATE TABLE RoleClothesInfoV1add (A, B, C, D, E, H);
    INSERT INTO RoleClothesInfoV1add VALUES (0, 0, 2, 9, 10, 7);)";

}

TEST(StarAgent, ReadsADownloadedCatalogue) {
    Headless app;
    const std::string folder = engine::Files::WritablePath() + "Lua/SqliteData/";
    ASSERT_TRUE(engine::Files::MakeFolder(folder));
    sqlite3* file = nullptr;
    sqlite3_open((folder + "StarAgent.orvel").c_str(), &file);
    ASSERT_EQ(sqlite3_exec(file, kCatalogue, nullptr, nullptr, nullptr), SQLITE_OK);
    // The file is complete and closed before the agent is fetched and asked for the first time.
    sqlite3_close(file);
    StarAgent& stars = *StarAgent::Instance();

    EXPECT_EQ(stars.getPacketFileName(5, 1, 2, 0), "Lua/StarResource/packet05/PacketNo05_01.png");
    // RoleConverResource sends 8 to the pictures of 7, the l marks the left seat, and the last
    // argument adds _4. A 0 there adds nothing, as the line above shows.
    EXPECT_EQ(stars.getPacketFileName(8, 3, 2, 4), "Lua/StarResource/packet07/PacketNo07l_03_4.png");
    EXPECT_EQ(stars.getPacketFileName(5, 1, 3, 0), "Lua/StarResource/packet05/PacketNo05d_01.png");

    // Action 3 takes D and E of the row whose H is the packet and whose C is 2, and action 0 takes
    // F and G.
    EXPECT_EQ(stars.getRoleDiffByAction(5, 2, 3), engine::Vec2(1, 2));
    EXPECT_EQ(stars.getRoleDiffByAction(5, 2, 0), engine::Vec2(3, 4));
    EXPECT_EQ(stars.getRoleDiffByAction(7, 2, 1), engine::Vec2(5, 6));
    // For action 3 a row in the additional table wins: 9 and 10 come from there instead of 5 and
    // 6.
    EXPECT_EQ(stars.getRoleDiffByAction(7, 2, 3), engine::Vec2(9, 10));

    const engine::ScriptValue onSale = stars.getavatarbythemeidForLua(3, true);
    EXPECT_EQ(onSale.Get("info1").Get("packetNo").ToInt(), 5);
    // Packet 6 has the same role but a DiamondSN1 of 0, so it is left out, and 10 directly follows
    // 5.
    EXPECT_EQ(onSale.Get("info2").Get("packetNo").ToInt(), 10);
    EXPECT_TRUE(onSale.Get("info3").IsNil());
    EXPECT_EQ(stars.GetEmotionIconPacketList(), std::vector{0});
}

#include <gtest/gtest.h>

#include "practice/Hub.h"
#include "practice/games/table/Bots.h"
#include "practice/services/player/Avatars.h"

using namespace practice;

TEST(Bots, SitDownWithAFaceThatNobodyAtTheTableHas) {
    Platform platform;
    platform.Run([](Hub& hub) {
        Bots& bots = *hub.Find<Bots>();
        const Avatars& avatars = *hub.Find<Avatars>();
        for (std::uint32_t pick = 0; pick < 40; ++pick) {
            std::vector<Player*> table = {&hub.GetPlayer("lucky")};  // who has chosen one of the ready-made faces
            while (table.size() < 4) table.push_back(&bots.Hire(pick, 0, table));
            std::set<std::uint32_t> faces;
            for (const Player* player : table) faces.insert(avatars.FaceOf(*player));
            EXPECT_EQ(faces.size(), table.size()) << pick;
            if (pick % 3 == 0) continue;  // these stay at their tables
            for (Player* bot : std::span(table).subspan(1)) bots.Release(*bot);
        }
    });
}

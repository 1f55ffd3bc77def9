/*
 * Seats a player with three hired bots, forty times over, and checks that the four faces differ,
 * and the four photos too when the build can draw them. PhotoOf gets a photo from the handler that
 * the page table finds for its path.
 */
#include <gtest/gtest.h>

#include "practice/Hub.h"
#include "practice/games/table/Bots.h"
#include "practice/services/player/Avatars.h"
#include "practice/web/Page.h"
#include "practice/web/Picture.h"

using namespace practice;

namespace {

const std::string kProfiles = "/rd2/kesto/chatservice/profilepictures/";

std::string PhotoOf(Hub& hub, const Player& player) {
    web::Request request;
    request.path = kProfiles + std::to_string(player.account.id) + ".png";
    return (*web::Page::Find(web::Page::All(), request.path))(hub, request).body;
}

}

TEST(Bots, HaveDifferentPicturesAtTheSameTable) {
    const bool hasPictures = !web::PictureFor(kProfiles + "1.png").empty();  // a build of `core` and `net` alone draws none
    Platform platform;
    platform.Run([hasPictures](Hub& hub) {
        Bots& bots = *hub.Find<Bots>();
        const Avatars& avatars = *hub.Find<Avatars>();
        for (std::uint32_t pick = 0; pick < 40; ++pick) {
            // Hire gets the table as filled so far, beginning with this player, so a new bot can
            // differ from those already seated.
            std::vector<Player*> table = {&hub.GetPlayer("lucky")};  // this player has chosen one of the ready-made pictures
            while (table.size() < 4) table.push_back(&bots.Hire(pick, 0, table));
            std::set<std::uint32_t> faces;
            std::set<std::string> photos;  // some games show these
            for (const Player* player : table) {
                faces.insert(avatars.FaceOf(player->account.id));
                photos.insert(PhotoOf(hub, *player));
            }
            EXPECT_EQ(faces.size(), table.size()) << pick;
            if (hasPictures) EXPECT_EQ(photos.size(), table.size()) << pick;
            // Every third pass keeps its three bots hired, so later passes must find different
            // pictures while more bots are taken.
            if (pick % 3 == 0) continue;  // these bots stay at their tables
            for (Player* bot : std::span(table).subspan(1)) bots.Release(*bot);
        }
    });
}

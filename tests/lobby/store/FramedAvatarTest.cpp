/*
 * Follows one avatar through changes of player, reported choice and social id, and compares its
 * texture after each step. The ready-made pictures come from a catalogue page that the test
 * replaces with a single entry, which must be loaded before the avatar is created.
 */
#include "lobby/avatar/FramedAvatar.h"

#include <gmock/gmock.h>

#include "app/settings/ConfigReader.h"
#include "app/web/WebClient.h"
#include "app/web/WebSprite.h"
#include "engine/pictures/Texture.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "tests/support/InLobby.h"

namespace PvMobile {
namespace {

using namespace std::chrono_literals;

TEST(FramedAvatar, ShowsWhatItsAccountHasChosen) {
    constexpr std::uint32_t kGone = 900001, kHere = 900002, kReadyMade = 3, kSocial = 127;
    constexpr char kCatalogue[] = "/rd2/Apple/com.orvel.PokerService/AvatarChanger/AvatarChangerSettings.xml";
    InLobby player;
    player.platform.Page(kCatalogue, [](const auto&) {
        return practice::web::Answer{
            200, "<a><avatarSetting><avatarId>3</avatarId><avatarFileName>one of 3.png</avatarFileName></avatarSetting></a>"};
    });
    // Comes after the page was replaced, so that the catalogue is requested anew. A size of 1
    // shows that the single entry has arrived.
    WebClient::RemoveHttpRequest(ConfigReader::Instance()->GetConfigData("AvatarChangerSettingUrl"));
    AvatarChangerController::Instance()->RequestConfig();
    ASSERT_TRUE(player.Await([] { return AvatarChangerController::Instance()->GetConfigItemSize() == 1; }));
    FramedAvatar& avatar = player.app.Add(FramedAvatar::Create(), 100000);
    avatar.SetPosition(568, 320);
    // Returns an owning reference: a texture kept for comparison stays alive, so a new one can't
    // get its address.
    const auto shown = [&] { return engine::Strong<engine::Texture>(avatar.Picture().GetTexture()); };

    avatar.SetPlayer(kGone);
    // Replaces the first player at once, so the next new picture must be that of 900002.
    avatar.SetPlayer(kHere);
    const auto nobody = shown();
    ASSERT_TRUE(player.Await([&] { return shown() != nobody; }));
    const auto plain = shown();
    avatar.OnRecvMultiPlayerAvatar({{kGone, kReadyMade}, {kHere, kSocial}});
    EXPECT_FALSE(player.Await([&] { return shown() != plain; }, 2s))
        << "one choice is another player's, and the other one needs the player's social id";

    avatar.SetSocialId("100200300");
    EXPECT_TRUE(player.Await([&] { return shown() != plain; }));
    const auto social = shown();
    player.Picture("social avatar");

    // If the platform reported a player's choice before they sat down, it is still used.
    avatar.SetPlayer(kGone);
    const auto own = shown();  // shown until the chosen picture has arrived
    // Differing from `own` isn't enough: the picture must also be none of the three seen earlier.
    EXPECT_TRUE(player.Await([&] { return shown() != own && shown() != nobody && shown() != plain && shown() != social; }));
    player.Picture("chosen avatar");
}

}
}

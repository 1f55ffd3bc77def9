// A window that dims the screen must block the touches on everything that it dims.
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "lobby/gifts/VerifyBonusLayer.h"
#include "lobby/store/CollapseView.h"
#include "tests/support/InLobby.h"
#include "ui/layers/Boxes.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

/// Finds out whether taps reach a button. Sits in the middle of it, and only takes the taps of `IsLive`.
class Probe {
public:
    explicit Probe(engine::Node& button) : m_node(engine::Node::Create()) {
        m_node->SetPosition(button.ContentSize().At(0.5f, 0.5f));
        // The high order puts the probe above the button's other children.
        button.AddChild(m_node, 1000);
        auto* touches = engine::TouchListener::Create();
        // A tap that the probe takes must not press the button as well, or the check would set off
        // the button's action.
        touches->swallows = true;
        // The assignment also yields the result. While nobody asks, the probe declines the touch
        // and leaves it to the button, so a test can still tap that button in the usual way.
        touches->began = [this](engine::Touch&) { return m_isAsked && (m_isReached = true); };
        engine::Input::Add(touches, m_node);
    }
    // The listener keeps a pointer to this probe, so its node has to leave the scene before the
    // probe is gone.
    ~Probe() { m_node->RemoveFromParent(); }

    bool IsLive(InLobby& player) {
        m_isAsked = true;
        m_isReached = false;
        player.app.Tap(m_node->NodeToWorld({}));
        m_isAsked = false;
        return m_isReached;
    }

private:
    engine::Strong<engine::Node> m_node;
    bool m_isAsked = false, m_isReached = false;
};

struct Window {
    const char* name;
    const char* beneath;  // a button that works while the window is closed
    std::function<void(InLobby&)> open;
    const char* closer = nullptr;  // null: a tap on its shade closes it
};

// Taps the button beneath at four moments: before the window opens, shortly after, when it is
// fully open and after it has closed. Only the first and the last tap may arrive.
void ExpectShades(InLobby& player, const std::vector<Window>& windows) {
    for (const Window& window : windows) {
        SCOPED_TRACE(window.name);
        ASSERT_TRUE(player.Await([&] { return player.Find(window.beneath); }));
        Probe probe(*player.Find(window.beneath));
        EXPECT_TRUE(probe.IsLive(player)) << "before the window opens";
        window.open(player);
        // The shade must block from the start and not only once the window has finished opening.
        player.Run(0.1s);
        EXPECT_FALSE(probe.IsLive(player)) << "while the window opens";
        player.Run(1s);
        player.Picture(std::string("shade-") + window.name);
        // This tap is needed for each window, since it is also what closes one without a closer.
        const bool isLive = probe.IsLive(player);
        if (window.closer) {
            EXPECT_FALSE(isLive);
            player.Tap(window.closer);
        }
        player.Run(1s);
        EXPECT_TRUE(probe.IsLive(player)) << "after the window has closed";
    }
}

// The returned function keeps only the pointer, so the name has to outlive it, as the string
// literals below do.
std::function<void(InLobby&)> Tapping(const char* button) {
    return [button](InLobby& player) { player.Tap(button); };
}

}

TEST(Shades, KeepEveryTouchFromTheButtonsBeneath) {
    InLobby player({.changes = R"({"seed": 5, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "own": {"botArrival": 100}}]}]})"});
    // The test holds the layer itself because the row "verify" opens it later through this
    // variable.
    const engine::Strong<VerifyBonusLayer> bonus = VerifyBonusLayer::Create();
    player.app.Add(bonus.Get(), 50);
    ExpectShades(player, {
                             {"drawer", "bottom32", [](InLobby&) { engine::Events::Send(LobbyEvent::kButton, 14, 0); }},
                             {"box", "bottom32", [](InLobby&) { TellPlayer("…"); }, "boxOk"},
                             {"recharge", "bottom32", [](InLobby&) { CollapseView::GetInstance()->Show(1000, "", true); }, "closeRecharge"},
                             {"verify", "bottom32", [&](InLobby&) { bonus->RunShow(); }},
                         });

    engine::Events::Send(LobbyEvent::kPokerSlot);
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_SLOT));
    ExpectShades(player, {
                             {"ranking", "spin", Tapping("slotRank"), "close"},
                             {"tasks", "spin", Tapping("slotActivity"), "missionClose"},
                             {"awards", "spin", Tapping("slotAwards"), "rewardClose"},
                         });
    // The slot page can't be left while it is still waiting for its room, so the tap on its back
    // button has to come after this.
    ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::BigTwo); }));
    player.Run(1s);
    player.Tap("slotBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.Open(LOBBY_LAYER_SIGNIN);
    ExpectShades(player, {{"rules", "signToday", Tapping("BtnMemo")}});

    player.Open(LOBBY_LAYER_BIG_2);
    player.Tap("room0");
    // Waits for the button beneath and for the one that opens the first window, since both are
    // needed at once.
    ASSERT_TRUE(player.Await([&] { return player.Find("autoOn") && player.Find("emoticonIcon"); }));
    ExpectShades(player, {
                             {"emotes", "autoOn", Tapping("emoticonIcon")},
                             {"system", "autoOn", Tapping("system")},
                         });
}

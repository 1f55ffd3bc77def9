#pragma once
#include <gmock/gmock.h>

#include "core/text/Format.h"
#include "engine/widgets/TextWidget.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/wire/MoveRecords.h"
#include "support/Headless.h"
#include "support/MahjongScene.h"
#include "support/NothingMissing.h"
#include "support/Resources.h"

/// A mahjong table with all its views but without a server. Tests touch the views, and check what these would send.
class ViewsAlone : public testing::Test {
protected:
    using Sent = std::vector<std::string>;

    static Mj::Tile TileOf(std::string_view text) { return MahjongScene::Tiles(text).at(0); }
    static LumoMJ::tagPLAYER_ori& Own() { return LumoMJ::Player[0]; }
    static std::string TextOf(engine::Node& root, const char* name) { return root.FindOf<engine::TextWidget>(name)->Text(); }

    engine::Vec2 PlaceOf(int slot) { return hand.getCardInitPos(slot); }
    engine::Vec2 PlaceOf(std::string_view tile) { return PlaceOf(std::ranges::find(Own().hand, TileOf(tile)) - Own().hand.begin()); }

    /// Begins the player's turn with this hand, as after a draw.
    void BeginTurn(std::string_view tiles, std::string_view drawn) {
        hand.EatPonLockClear();
        table.LayHand(0, tiles, drawn);
        table.getAlarmControl()->SetIsGetMj(true);
        hand.OpenTouch(true, true);
        hand.ClockOpen(LumoMJ::gp->turnSeconds, 0);
    }

    /// Waits until the buttons have slid in and accept another click, then clicks the one with this name.
    void Click(const char* name) {
        app.Run(std::chrono::milliseconds(450));
        ASSERT_TRUE(table.Need(name)->IsWholeChainVisible()) << name;
        app.Tap(*table.Need(name));
    }

    /// Returns the commands since the last call, each one as its number and its tile, if it has one: "103 9條". A chow also has its type.
    Sent TakeSent() { return std::exchange(m_sent, {}); }

    Resources resources;
    Headless app;
    NothingMissing nothingMissing;
    MahjongScene& table = app.Add(engine::Make<MahjongScene>());
    LumoMJ::TouchMj& hand = *table.getTouchMj();
    LumoMJ::TouchModeMenu& menu = *table.getTouchModelMenu();

private:
    void Note(const Pv2::Command& command) {
        std::string text = std::to_string(command.Type());
        if (std::ranges::count(std::array{21, 103, 104, 107, 108}, command.Type())) {
            const Mj::Tile tile = command.ReadContent<Tw16::MjClientPlayCard>().tile;
            text += " " + tile.Plain().Text() + (tile.High() ? Velkor::Sprintf(" type %d", Mj::ChowTypeOf(tile)) : "");
        }
        m_sent.push_back(text);
    }

    Sent m_sent;
    engine::Subscription m_commands =
        engine::Events::Listen(LumoMJ::PlayEvent::kSendCommand, [this](const Pv2::Command& command) { Note(command); });
};

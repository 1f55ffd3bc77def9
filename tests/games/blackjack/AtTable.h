#pragma once
#include <gtest/gtest.h>

#include "engine/widgets/Widget.h"
#include "games/blackjack/stage/PlayStage.h"
#include "tests/support/AtGame.h"

namespace BlackJack {

using namespace std::chrono_literals;

/// The whole app, in which a player has opened the list of blackjack rooms. `Enter` takes them to a table in the cheapest room. The first
/// player at a table gets seat 2.
class AtTable : public AtGame {
public:
    using GameState = PlayStage::GameState;
    static constexpr char kRoom[] = "BlackJack_1";

    explicit AtTable(int players = 1, const std::string& name = "ana") : AtGame({.user = name, .changes = World(players)}) { OpenRooms(); }

    void OpenRooms() {
        Open(PvMobile::LOBBY_LAYER_BLACK_JACK);
        Pass(0.3s);  // the page ignores a choice of room in its first frames
    }

    static std::string World(int players) {
        return R"({"seed": 21, "games": [{"name": "BlackJack", "themes": [{"name": "BlackJack_1", "own": {"players": )" +
               std::to_string(players) + "}}]}]}";
    }

    using AtGame::Until;
    void Until(GameState state) {
        Until("state " + std::to_string(static_cast<int>(state)), [&] { return m_stage && m_stage->State() == state; });
    }

    void Enter() {
        Tap("room0");
        AwaitTable();
    }
    void AwaitTable() {
        UntilShown("playStage");
        m_stage = &dynamic_cast<PlayStage&>(*Find("playStage"));
    }
    void AwaitList() {
        Until("the room list", [&] { return !Find("playStage") && !IsJoined() && !IsLoading(); });
    }

    bool CanPress(const std::string& name) const {
        const engine::Node* node = Find(name);
        const auto* button = dynamic_cast<const engine::Widget*>(node);
        return button ? button->IsEnabled() : node && node->Scale() >= 1;  // the buttons of a question grow when it appears
    }
    /// Presses these buttons one after the other, each as soon as it can be pressed.
    void Press(const std::vector<std::string>& names) {
        for (const std::string& name : names) {
            Until(name, [&] { return CanPress(name); });
            Tap(name);
            if (name == "yes" || name == "no") Until("the end of the question", [&] { return !Find(name); });
        }
    }

    /// Returns the texts inside the node with this name; empty while it is hidden.
    std::string Says(const std::string& name) const {
        std::string all;
        if (const engine::Node* node = Find(name)) {
            for (const std::string& text : Texts(node)) all += (all.empty() ? "" : "/") + text;
        }
        return all;
    }
    /// Returns -1 if the seat is empty.
    std::int64_t MoneyAt(int seat) const {
        engine::Node* panel = Find("PlayerInfo_" + std::to_string(seat));
        return panel ? std::stoll(panel->FindOf<engine::Label>("Money")->Text()) : -1;
    }

    /// Returns the contents of the commands of this type that the app has sent since the last `ForgetSent`, as numbers.
    std::vector<std::uint32_t> Sent(BLACKJACK_U2G_PROTOCOL type) {
        for (const practice::Message& command : TakeRequests()) {
            std::uint32_t value = 0;
            for (std::size_t i = 0; i < std::min(command.content.size(), sizeof value); ++i)
                value |= std::uint32_t{command.content[i]} << 8 * i;
            m_sent[command.type].push_back(value);
        }
        return m_sent[type];
    }
    void ForgetSent() {
        platform.TakeHeard();
        m_sent.clear();
    }

    GameState State() const { return m_stage->State(); }
    bool IsJoined() const { return user.IsJoined(PvMobile::GameClient::Blackjack); }

private:
    engine::Weak<PlayStage> m_stage;
    std::map<int, std::vector<std::uint32_t>> m_sent;
};

}

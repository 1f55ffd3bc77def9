#pragma once
#include <gtest/gtest.h>

#include "engine/widgets/Widget.h"
#include "games/blackjack/stage/PlayStage.h"
#include "net/link/LinkCommands.h"
#include "tests/support/InLobby.h"
#include "ui/layers/LoadingView.h"

namespace BlackJack {

/// A player at the cheapest room's table in the whole app, in long frames. Alone or first, he sits at seat 2.
class AtTable : public InLobby {
public:
    using GameState = PlayStage::GameState;
    static constexpr char kRoom[] = "BlackJack_1";

    explicit AtTable(int players = 1, const std::string& name = "ana") : InLobby({.user = name, .changes = World(players)}) { OpenRooms(); }

    void OpenRooms() {
        Open(PvMobile::LOBBY_LAYER_BLACK_JACK);
        Pass(0.3f);  // the page takes a choice from its second frame on
    }

    static std::string World(int players) {
        return R"({"seed": 21, "games": [{"name": "BlackJack", "themes": [{"name": "BlackJack_1", "own": {"players": )" +
               std::to_string(players) + "}}]}]}";
    }

    /// Throws when it doesn't come about within two minutes of the table's time.
    void Until(const std::function<bool()>& condition, const std::string& what) {
        for (int frame = 0; !condition(); ++frame) {
            if (frame > 1200) throw std::runtime_error("no " + what + ": " + testing::PrintToString(Texts()));
            app.Step(0.1f);
            AwaitPlatform();
            if (eachFrame) eachFrame();
        }
    }
    void Until(GameState state) {
        Until([&] { return m_stage && m_stage->State() == state; }, "state " + std::to_string(static_cast<int>(state)));
    }
    void UntilShown(const std::string& name) {
        Until([&] { return Find(name); }, name);
    }
    void Pass(float seconds) {
        Until([&] { return (seconds -= 0.1f) < -0.05f; }, "time");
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
        Until([&] { return !Find("playStage") && !IsJoined() && !IsLoading(); }, "room list");
    }

    bool CanPress(const std::string& name) const {
        const engine::Node* node = Find(name);
        const auto* button = dynamic_cast<const engine::Widget*>(node);
        return button ? button->IsEnabled() : node && node->Scale() >= 1;  // an answer has grown to its size
    }
    /// Each as soon as it can be pressed.
    void Press(const std::vector<std::string>& names) {
        for (const std::string& name : names) {
            Until([&] { return CanPress(name); }, name);
            Tap(name);
            if (name == "yes" || name == "no") Until([&] { return !Find(name); }, "end of the question");
        }
    }

    /// What that node of the table says; empty while it is hidden.
    std::string Says(const std::string& name) const {
        std::string all;
        if (const engine::Node* node = Find(name)) {
            for (const std::string& text : Texts(node)) all += (all.empty() ? "" : "/") + text;
        }
        return all;
    }
    /// -1: the seat is empty.
    std::int64_t MoneyAt(int seat) const {
        engine::Node* panel = Find("PlayerInfo_" + std::to_string(seat));
        return panel ? std::stoll(panel->FindOf<engine::Label>("Money")->Text()) : -1;
    }

    /// The contents of his commands of that type, since the last `Forget`.
    std::vector<std::uint32_t> Sent(BLACKJACK_U2G_PROTOCOL type) {
        for (const practice::Heard& heard : platform.TakeHeard()) {
            if (heard.way != practice::Heard::Received || heard.server != "base" || heard.message.type != Pv2::U2B_GAME_COMMAND) continue;
            Velkor::MemoryReader reader = heard.message.Read();
            reader.ReadUint32();  // the game's index
            const auto command = reader.ReadObject<practice::Message>();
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
    static bool IsLoading() { return PvMobile::LoadingView::Instance()->getIsLoading(); }

    std::function<void()> eachFrame;

private:
    engine::Weak<PlayStage> m_stage;
    std::map<int, std::vector<std::uint32_t>> m_sent;
};

}

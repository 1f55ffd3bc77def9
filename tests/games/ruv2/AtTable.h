#pragma once
#include "engine/Loop.h"
#include "games/ruv2/stage/PlayStage.h"
#include "games/ruv2/views/HandCardMgr.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "tests/games/ruv2/Hands.h"
#include "tests/support/AtGame.h"

namespace Ruv2 {

using namespace std::chrono_literals;

/// The whole app at a Big Two table of the practice platform. After `TakeOver`, the test takes the place of the server.
class AtTable : public AtGame {
public:
    explicit AtTable(const std::string& user = "ana", const std::string& changes = "")
        : AtGame({.user = user, .changes = R"({"seed": 5)" + changes + "}"}) {
        Open(PvMobile::LOBBY_LAYER_BIG_2);
    }

    /// Joins a room. The preset cards go to the local player first, then to the players on the right, at the top and on the left.
    void Enter(const std::string& room, const std::string& cards) {
        platform.Lay(room, cards);
        for (const PvMobile::BasicThemeData& data : PvMobile::ThemeInfoManager::Instance()->GetOptionalThemeData()) {
            if (data.themeInfo.themeName == room) Manager().RequestJoinGame(data);
        }
    }
    using AtGame::Until;
    void Until(PlayStage::GameState state) {
        Until("state " + std::to_string(state), [&] { return Table() && Table()->State() == state; });
    }
    void UntilOwnTurn() {
        Until("the player's turn", [&] { return Find("pass") && !Manager().getIsSendDiscardOrPass() && Find("reset"); });
        Run(0.3s);
    }

    // Functions for the local player's cards and buttons
    engine::Vec2 Corner(const std::string& card) const {
        const engine::Node* node = Find("hand")->Need(FaceOf(CardsOf(card).at(0)).Name());
        return node->NodeToWorld(node->ContentSize().At(0.2f, 0.8f));
    }
    void Touch(engine::Vec2 from, std::optional<engine::Vec2> to = {}) {
        to ? app.Drag(from, *to) : app.Tap(from);
        Run(0.3s);
    }
    void Choose(const std::string& cards) {
        std::istringstream words(cards);
        for (std::string card; words >> card;) Touch(Corner(card));
    }
    void Press(const std::string& button) {
        Tap(button);
        Run(0.3s);
    }
    void PlayDragon() {  // the hand must have one card of each rank, from 3C to 2C
        app.Drag(Corner("3C"), Corner("2C"), 1s);
        Tap("discard");
    }
    Indexes Chosen() const { return All<HandCardMgr>().at(0)->GetSelectedIndexes(); }
    bool Holds(const std::string& card) const { return Find("hand")->Find(FaceOf(CardsOf(card).at(0)).Name()); }

    // Functions for tests that take the place of the server
    void TakeOver() {
        platform.FaultGame({.kind = practice::GameFault::Lose, .game = "Ruv2", .times = 1000000});
        const std::vector<std::uint32_t>& order = Manager().m_seatOrder->accountIds;
        std::ranges::rotate_copy(order, std::ranges::find(order, user.GetAccountId()), ids.begin());
        Sent();
    }
    template <class... Record>
    void Tell(ServerCode code, const Record&... record) {
        Manager().OnCommand(Pv2::Command(code, record...));
        Run(0.1s);
    }
    void Plays(int seat, const std::string& cards, bool freesTable = false) {
        const PokerHand hand = cards.empty() ? PokerHand{HAND_PASS} : HandOf(cards);
        Tell(cards.empty() ? G2U_PASS : G2U_DISCARD, PlayActionInfo{!freesTable, ids[(seat + 1) % kSeats], ids[seat], hand});
    }
    /// Returns the requests that the app has sent since the last call: each one's number, and for a play its cards, such as "58 3C 3D".
    std::vector<std::string> Sent();

    static PlayStage* Table() { return dynamic_cast<PlayStage*>(engine::Loop::RunningScene()); }
    static CommandMgr& Manager() { return ManagerOf<CommandMgr>(PvMobile::GameClient::BigTwo); }

    std::array<std::uint32_t, kSeats> ids{};  // account ids of the players, by screen seat
};

}

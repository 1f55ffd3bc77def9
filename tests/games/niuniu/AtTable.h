#pragma once
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "games/niuniu/stage/NiuNiuLayer.h"
#include "games/table/views/CardNode.h"
#include "tests/support/AtGame.h"

namespace NiuNiu {

using namespace std::chrono_literals;

/// The whole app, for tests of bull-bull. The player "ana" gets a room with bets up to 1000, in steps of 200, and a fee of 20 for each
/// round. For "bob", who has less money, all these are a tenth.
class AtTable : public AtGame {
public:
    explicit AtTable(const InLobbyOptions& options = {.changes = R"({"seed": 3})"}) : AtGame(options) {}

    void Open() { InLobby::Open(PvMobile::LOBBY_LAYER_NIU_NIU); }
    // Doesn't wait for the page, because it may not open.
    void Ask() { engine::Events::Send(PvMobile::LobbyEvent::kCreateCrossGame, PvMobile::GameClient::BullBull); }
    NiuNiuState State() const { return dynamic_cast<NiuNiuLayer&>(*Page()).State(); }

    using AtGame::Until;
    void Until(NiuNiuState state) {
        Until("state " + std::to_string(state), [&] { return State() == state; });
    }

    std::string ShownBet() const { return Page()->FindOf<engine::BitmapText>("betAmount")->Text(); }
    std::int64_t ShownMoney() const { return std::stoll(Page()->Need("plate")->FindOf<engine::Label>("money")->Text()); }

    /// Returns the cards from left to right. A star marks the card that decides a tie.
    std::string Hand(int seat) const {
        std::vector<Table::CardNode*> cards = All<Table::CardNode>(Find("hand" + std::to_string(seat)));
        std::ranges::sort(cards, {}, [](const auto* card) { return card->Position().x; });
        std::string names;
        for (const auto* card : cards) names += (names.empty() ? "" : " ") + card->Name() + (card->IsMarked() ? "*" : "");
        return names;
    }
};

}

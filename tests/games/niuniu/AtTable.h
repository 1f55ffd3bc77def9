#pragma once
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "games/niuniu/stage/NiuNiuLayer.h"
#include "games/table/views/CardNode.h"
#include "tests/support/InLobby.h"

namespace NiuNiu {

using namespace std::chrono_literals;

/// The whole app on the bull-bull page. Ana's room has steps of 200 up to 1000, and a fee of 20; Bob's a tenth of each.
class AtTable : public InLobby {
public:
    explicit AtTable(const InLobbyOptions& options = {.changes = R"({"seed": 3})"}) : InLobby(options) {}

    void Open() { InLobby::Open(PvMobile::LOBBY_LAYER_NIU_NIU); }
    void Ask() { engine::Events::Send(PvMobile::LobbyEvent::kCreateCrossGame, PvMobile::GameClient::BullBull); }  // it may not open
    NiuNiuState State() const { return dynamic_cast<NiuNiuLayer&>(*Page()).State(); }

    // These throw when it doesn't come.
    void Reach(NiuNiuState state) {
        Need("state " + std::to_string(state), [&] { return State() == state; });
    }
    void See(const std::string& node) {
        Need(node, [&] { return Find(node); });
    }

    std::string ShownBet() const { return Page()->FindOf<engine::BitmapText>("betAmount")->Text(); }
    std::int64_t ShownMoney() const { return std::stoll(Page()->Need("plate")->FindOf<engine::Label>("money")->Text()); }

    /// From left to right; a star marks the one that decides a tie.
    std::string Hand(int seat) const {
        std::vector<Table::CardNode*> cards = All<Table::CardNode>(Find("hand" + std::to_string(seat)));
        std::ranges::sort(cards, {}, [](const auto* card) { return card->Position().x; });
        std::string names;
        for (const auto* card : cards) names += (names.empty() ? "" : " ") + card->Name() + (card->IsMarked() ? "*" : "");
        return names;
    }

private:
    void Need(const std::string& what, const std::function<bool()>& condition) {
        constexpr float kLongFrame = 0.1f, kLongest = 60;  // seconds
        for (float passed = 0; !condition(); passed += kLongFrame) {
            if (passed > kLongest) throw std::runtime_error("no " + what + " comes; the screen says " + testing::PrintToString(Texts()));
            app.Step(kLongFrame);
            AwaitPlatform();
        }
    }
};

}

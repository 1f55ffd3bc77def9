/*
 * Keeps a balance for each player in `m_pigs`, fed by finished dice rounds and emptied when the
 * player breaks the pig. `OnRound` adds, `Break` pays out and uses up the day, and `OnNewDay`
 * allows the next break. Each of these changes is followed by a state command, so the client
 * needn't ask again.
 */
#include "practice/Hub.h"
#include "practice/wire/JsonMessage.h"

namespace practice::dice {
namespace {

enum Code : std::uint8_t { kAsk = 1, kState, kBreak, kResult };
enum Result : std::uint8_t { kPaid, kBrokenToday, kEmpty };

/// A piggy bank that saves a hundredth of what a player bets at dice. The player may break it once a day. The client's side is
/// practice/packages/Lua/GoldenPigModel/GoldenPigModel.lua.
class GoldenPig : public ServicePart {
public:
    explicit GoldenPig(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::ZynMechanics, 74}) {}

private:
    struct Pig {
        std::uint32_t amount = 0;
        bool brokenToday = false;

        void Fields(Velkor::FieldVisitor& v) {
            v.U32("amount", amount);
            v.Bool("brokenToday", brokenToday);
        }
    };

    void OnCommand(Player& player, const Message& command) override {
        if (command.type == kBreak) Break(player);
        if (command.type == kBreak || command.type == kAsk) SendState(player);
    }

    void OnRound(const Round& round) override {
        // Compares the kind of room, not the game's name, so all games played in a "Dice" room
        // count.
        const auto isDice = [&](const Game& game) { return game.id == round.GameId() && game.room == "Dice"; };
        if (std::ranges::none_of(m_hub.world.games, isDice)) return;
        // Rounds down per round: a stake of 250 adds 2, and one of 99 adds nothing.
        m_pigs[&round.player].amount += round.stake / 100;
        SendState(round.player);
    }

    void OnNewDay() override {
        for (auto& [player, pig] : m_pigs) {
            if (std::exchange(pig.brokenToday, false)) SendState(*player);
        }
    }

    void Break(Player& player) {
        Pig& pig = m_pigs[&player];
        // An empty pig doesn't use up the day's break.
        const Result result = pig.brokenToday ? kBrokenToday : pig.amount == 0 ? kEmpty : kPaid;
        Json::Value answer;
        answer["result"] = result;
        answer["amount"] = result == kPaid ? pig.amount : 0;
        // Empties the pig and marks the day in one step. `answer` must have its amount before
        // this.
        if (result == kPaid) player.Pay(std::exchange(pig, {0, true}).amount);
        Send(player, JsonMessage(kResult, answer));
    }

    void SendState(Player& player) { Send(player, JsonMessage(kState, Velkor::RecordRef(m_pigs[&player]))); }

    std::map<Player*, Pig> m_pigs;
};

const Module::Kind s_kind = Module::Kind::Of<GoldenPig>("goldenPig");

}
}

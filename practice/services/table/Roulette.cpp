/*
 * Turns the rounds that a player has played into spins, draws the prizes, and holds the coins
 * until they are paid. OnPlate draws, OnDouble may change the held coins once, and PayOut pays
 * them when the player takes them, leaves, spins again or is gone. All handlers share one State
 * per player, and commands may come in any order, so each handler must also work when nothing has
 * been drawn.
 */
#include "models/wire/table/RouletteRecords.h"
#include "practice/Hub.h"

namespace practice {
namespace {

namespace Code = Pv2::RouletteCode;

/// The roulette at a table. Players get a spin after every few rounds. Before they take the coins, they may risk them once to get twice as
/// many. No table of the app shows it.
class Roulette : public PassPart {
public:
    explicit Roulette(Hub& hub) : PassPart(hub, 11) { hub.world.Read("roulette", m_settings); }

    void OnCommand(Seat& seat, const Message& command) override { Dispatch(kCommands, seat, command); }
    void OnRound(const Round& round) override { ++m_states[&round.player].rounds; }
    void OnGone(Player& player) override { PayOut(player); }

private:
    // 65535 / 2 gives 32767, which doubles to 65534.
    static constexpr std::uint32_t kMostCoins = UINT16_MAX / 2;  // twice as many must fit into 16 bits

    struct Settings {
        std::uint32_t roundsPerSpin = 5;
        std::vector<std::uint32_t> coins = {100, 200, 300, 500, 800, 1000, 2000, 5000};

        void Fields(Velkor::FieldVisitor& v) {
            // The lower bound matters because SpinsLeft divides by this number.
            v.U32("roundsPerSpin", roundsPerSpin).Between(1, INT32_MAX);
            v.List16("coins", coins).Below(kMostCoins + 1);
        }
    };
    struct State {
        std::uint32_t rounds = 0, spins = 0;
        std::uint32_t stop = 0;
        std::uint32_t coins = 0;  // coins that the player has won but not taken yet
        bool mayDouble = false;
    };
    static const Pv2::CommandTable<Roulette, Seat&> kCommands;

    // `spins` counts the spins used. OnPlate uses one only if one is left, so the difference
    // doesn't fall below 0. With 5 rounds per spin, 12 rounds and 1 used spin leave 12 / 5 - 1 =
    // 1.
    std::uint32_t SpinsLeft(const State& state) const { return state.rounds / m_settings.roundsPerSpin - state.spins; }

    void OnInfo(Seat& seat) {
        const State& state = m_states[&seat.player];
        Send(seat, Message::Of(Code::Info, Pv2::ClientRoulettePlayerInfo{SpinsLeft(state), state.rounds, m_settings.roundsPerSpin}));
    }

    void OnPlate(Seat& seat) {
        // Coins from the spin before must be paid first, as the draw overwrites them. They are
        // paid even if no spin is left.
        PayOut(seat.player);
        State& state = m_states[&seat.player];
        if (!SpinsLeft(state) || m_settings.coins.empty()) return Send(seat, Message(Code::Notice));
        // The check for an empty list above keeps size - 1 from wrapping around.
        state.stop = m_hub.random.NextUint(0, static_cast<std::uint32_t>(m_settings.coins.size() - 1));
        state.coins = m_settings.coins[state.stop];
        state.mayDouble = true;

        Pv2::RouletteBeginInfo plate;
        plate.value1 = ++state.spins;
        plate.value2 = state.stop;
        for (const std::uint32_t coins : m_settings.coins) {
            Pv2::RoulettePrizeInfo& prize = plate.prizes.emplace_back();
            // Prizes are numbered from 1 here, while `stop` counts from 0: stop 2 means the prize
            // with number 3.
            prize.value1 = static_cast<std::uint32_t>(plate.prizes.size());
            prize.value2 = coins;
            prize.name = L"ｉ幣";
        }
        plate.prize = plate.prizes[state.stop];
        Send(seat, Message::Of(Code::Plate, plate));
    }

    void OnResult(Seat& seat) { Send(seat, Message::Of(Code::Result, m_states[&seat.player].stop, m_states[&seat.player].coins)); }
    void OnNextRound(Seat& seat) { Send(seat, Message::Of(Code::NextRound, SpinsLeft(m_states[&seat.player]))); }
    // The cast loses nothing, as a prize is limited by kMostCoins and can be doubled only once.
    void OnCoins(Seat& seat) { Send(seat, Message::Of(Code::Coins, static_cast<std::uint16_t>(PayOut(seat.player)))); }

    void OnDouble(Seat& seat) {
        State& state = m_states[&seat.player];
        // The exchange uses up the chance whatever the outcome, so a second request gets just a
        // notice.
        if (!std::exchange(state.mayDouble, false)) return Send(seat, Message(Code::Notice));
        // The factor is 0 or 2: 800 held coins become nothing or 1600.
        const auto factor = static_cast<std::uint16_t>(2 * m_hub.random.NextUint(0, 1));
        state.coins *= factor;
        Send(seat, Message::Of(Code::Double, factor));
    }

    void OnLeave(Seat& seat) {
        PayOut(seat.player);
        Send(seat, Message(Code::Leave));
    }

    // The coins are cleared as they are returned, so a second call pays nothing and returns 0.
    // Doubling ends here as well, even if there was nothing to pay.
    std::uint32_t PayOut(Player& player) {
        State& state = m_states[&player];
        state.mayDouble = false;
        if (state.coins) player.Pay(state.coins);
        return std::exchange(state.coins, 0);
    }

    Settings m_settings;
    ByPlayer<State> m_states;
};

// clang-format off
const Pv2::CommandTable<Roulette, Seat&> Roulette::kCommands = {
    {Code::Info,      &Roulette::OnInfo},
    {Code::Plate,     &Roulette::OnPlate},
    {Code::Result,    &Roulette::OnResult},
    {Code::Leave,     &Roulette::OnLeave},
    {Code::NextRound, &Roulette::OnNextRound},
    {Code::Double,    &Roulette::OnDouble},
    {Code::Coins,     &Roulette::OnCoins},
};
// clang-format on

const Module::Kind s_kind = Module::Kind::Of<Roulette>("roulette");

}
}

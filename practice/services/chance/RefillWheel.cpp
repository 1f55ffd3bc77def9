/*
 * Runs a wheel with a free and a paid plate. OnAskFreePlate and OnSpin choose a stop and note in
 * `turning` which plate is in motion; OnStopped gives the prize and clears the note. A paid spin
 * that is still open is finished before another spin can replace it, and when the player goes. An
 * open free spin isn't finished that way: its stop is kept until the client asks for the plate
 * again.
 */
#include "models/wire/chance/RefillWheelRecords.h"
#include "practice/Hub.h"

namespace practice {
namespace {

namespace Code = Pv2::WheelCode;
using Type = Pv2::RefillWheelPrizeType;

/// The prize wheel. Players have one free spin a day, and can buy more with diamonds. The platform chooses the prize before the client
/// turns the wheel. The app has no page for it.
class RefillWheel : public ServicePart {
public:
    explicit RefillWheel(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::Poker, 56}) { hub.world.Read("refillWheel", m_settings); }

    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnGone(Player& player) override { FinishPaidSpin(player); }
    void OnNewDay() override {
        // Only the mark is reset. A free stop that was chosen but not given yet remains for the
        // new day.
        for (auto& [player, state] : m_states) state.hasSpunFree = false;
    }

private:
    static constexpr std::size_t kPrizesInPart = 5, kBigPrizes = 3;
    enum Charge : std::uint16_t { kCharged = 0, kTooFewDiamonds = 1, kPlateOutOfDate = 4 };

    struct Settings {
        std::uint32_t price = 5;
        std::vector<Prize> free, paid;  // the first three of `paid` count as the big prizes

        void Fields(Velkor::FieldVisitor& v) {
            v.U32("price", price);
            v.List16("free", free);
            v.List16("paid", paid);
        }
    };
    struct State {
        bool hasSpunFree = false;
        std::optional<std::uint32_t> freeStop;  // the prize of the free spin; it stays the same if the client asks again
        // An index into `paid`, valid only while `turning` is Type::Pay.
        std::uint32_t paidStop = 0;
        Type turning = Type::None;
    };
    static const Pv2::CommandTable<RefillWheel, Player&> kCommands;

    void OnAskFreePlate(Player& player) {
        // Must come before `turning` is set to Type::Free, or the prize of an open paid spin would
        // be lost.
        FinishPaidSpin(player);
        State& state = m_states[&player];
        if (state.hasSpunFree || m_settings.free.empty()) return Send(player, Message::Of(Code::NoPlate, SecondsToMidnight()));
        if (!state.freeStop) state.freeStop = Choose(m_settings.free);
        state.turning = Type::Free;
        SendPlate(player, Code::FreePlate, Describe(m_settings.free, Type::Free), {.status = 1, .fallIndex = *state.freeStop});
    }

    void OnAskPayPlate(Player& player) {
        SendPlate(player, Code::PayPlate, Describe(m_settings.paid, Type::Pay),
                  {.status = !m_settings.paid.empty(), .price = m_settings.price});
    }

    void OnAskBigPrizes(Player& player) {
        auto prizes = Describe(m_settings.paid, Type::Pay);
        // The minimum keeps resize from adding blank prizes if the plate has fewer than three.
        prizes.resize(std::min(prizes.size(), kBigPrizes));
        Send(player, Message::Of(Code::BigPrizes, prizes));
    }

    void OnSpin(Player& player, const Pv2::DiamondComsuptionInfo& offer) {
        // The earlier prize is given before the balance is checked for the new spin.
        FinishPaidSpin(player);
        std::uint16_t result = kCharged;
        // The first reason that applies is reported: a planned refusal, then an offer that doesn't
        // match the present price or an empty plate, then too few diamonds.
        if (const auto refusal = Refusal(player, Code::Charged))
            result = static_cast<std::uint16_t>(*refusal);
        else if (offer.amount != m_settings.price || m_settings.paid.empty())
            result = kPlateOutOfDate;
        else if (player.Money(Pv2::CurrencyType::Diamond) < m_settings.price)
            result = kTooFewDiamonds;
        Send(player, Message::Of(Code::Charged, Pv2::DiamondComsuptionResult{offer.kind, result}));
        // A planned refusal could have the value of kCharged and hide an empty plate, so the plate
        // is checked again. Choose needs at least one prize, because size() - 1 would wrap around
        // at 0.
        if (result != kCharged || m_settings.paid.empty()) return;

        player.Pay(-std::int64_t{m_settings.price}, Pv2::CurrencyType::Diamond);
        State& state = m_states[&player];
        state.paidStop = Choose(m_settings.paid);
        state.turning = Type::Pay;
        Send(player, Message::Of(Code::Spun, Pv2::RefillWheelPlateHint{1, state.paidStop, m_settings.price}));
    }

    // The player gets the prize that the platform has chosen, whatever prize the client names.
    void OnStopped(Player& player) {
        State& state = m_states[&player];
        // Clearing `turning` first means that a repeated Stopped command gives nothing.
        const Type plate = std::exchange(state.turning, Type::None);
        if (plate == Type::Pay) m_hub.Give(player, m_settings.paid[state.paidStop]);
        if (plate != Type::Free) return;
        state.hasSpunFree = true;
        // `freeStop` has a value here, because OnAskFreePlate sets it before `turning`. Emptying
        // it makes the next free spin choose anew.
        m_hub.Give(player, m_settings.free[*std::exchange(state.freeStop, std::nullopt)]);
    }

    // Players get a prize that they have paid for even if they don't see the wheel stop.
    void FinishPaidSpin(Player& player) {
        if (m_states[&player].turning == Type::Pay) OnStopped(player);
    }

    std::uint32_t Choose(const std::vector<Prize>& plate) { return m_hub.random.NextUint(0, static_cast<std::uint32_t>(plate.size() - 1)); }

    std::uint32_t SecondsToMidnight() const {
        // At 18:00 the result is 21600, the six hours that are left of the day.
        return static_cast<std::uint32_t>((Velkor::TimeSpan(std::chrono::hours(24)) - m_hub.calendar.Now().TimeOfDay()).TotalSeconds());
    }

    // The numbers in the list start at 1, while stops are indexes from 0, so stop 2 is the prize
    // with number 3. Only the first prize gets `true` for prizes.empty(), as the list has no
    // entries yet when it is added.
    static std::vector<Pv2::RefillWheelPrizeInfo> Describe(const std::vector<Prize>& plate, Type type) {
        std::vector<Pv2::RefillWheelPrizeInfo> prizes;
        for (const Prize& prize : plate)
            prizes.push_back({static_cast<std::uint32_t>(prizes.size() + 1), prize.code, prize.name, prize.amount, prizes.empty(), type});
        return prizes;
    }

    void SendPlate(Player& player, Code::Answer code, const std::vector<Pv2::RefillWheelPrizeInfo>& prizes,
                   Pv2::RefillWheelPlateHint hint) {
        SendList(player, code, prizes, kPrizesInPart, hint);
    }

    Settings m_settings;
    ByPlayer<State> m_states;
};

// clang-format off
const Pv2::CommandTable<RefillWheel, Player&> RefillWheel::kCommands = {
    {Code::AskFreePlate, &RefillWheel::OnAskFreePlate},
    {Code::AskPayPlate,  &RefillWheel::OnAskPayPlate},
    {Code::AskBigPrizes, &RefillWheel::OnAskBigPrizes},
    {Code::Spin,         &RefillWheel::OnSpin},
    {Code::Stopped,      &RefillWheel::OnStopped},
};
// clang-format on

const Module::Kind s_kind = Module::Kind::Of<RefillWheel>("refill wheel");

}
}

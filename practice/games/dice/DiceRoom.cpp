#include <numeric>

#include "practice/Hub.h"
#include "practice/games/dice/Records.h"
#include "practice/games/table/Agenda.h"
#include "practice/services/Mail.h"
#include "practice/wire/JsonMessage.h"

namespace practice::dice {
namespace {

constexpr std::uint8_t kSeats = 6, kOpponents = 2;
constexpr std::size_t kRollsKept = 10;
constexpr std::uint64_t kHallWait = 2000, kOpeningWait = 500, kResultTime = 5000;  // milliseconds
// Milliseconds from the result until players see the dice. The round is only reported then, so that missions don't reveal the result.
constexpr std::uint64_t kDiceStand = 1500;
constexpr std::uint32_t kRoundsOfAnOpponent = 5;
constexpr const wchar_t* kLines[] = {L"這把一定開大！", L"押小才是王道", L"豹子快來～", L"手氣正旺！", L"再來一把"};

/// Settings of a room, from its member "own" in practice/world.
struct Settings {
    Limits limits;
    std::uint8_t betSeconds = 10;
    std::vector<Roll> laid;  // preset dice of the first rounds

    void Fields(FieldVisitor& v) {
        limits.Fields(v);
        v.U8("betSeconds", betSeconds);
        v.List16("laid", laid);
    }
};

/// A room with one table, which plays round after round as long as a player sits there. It serves two games: "Dice", and "DiceHall", whose
/// commands are JSON, and where players wait two seconds before they see the table.
class DiceRoom : public Room {
public:
    DiceRoom(Hub& hub, const Game& game, const Theme& theme) : Room(hub, game, theme) { theme.ReadOwn(m_own); }

private:
    using Stakes = std::array<std::uint32_t, kFields>;

    struct Place {
        std::wstring nickname;  // empty if nobody sits here
        // Null for an invented opponent or a free seat. A player who has left stays here until their bets are settled.
        Player* player = nullptr;
        Seat* seat = nullptr;
        Agenda::Entry welcome = 0;  // calls `Welcome`; until then, the client gets no commands about the table
        Stakes stakes{};
    };

    bool IsHall() const { return m_game.name == "DiceHall"; }
    const Limits& GetLimits() const { return m_own.limits; }
    Velkor::SharedBuffer CustomStatus() const override { return StatusOf(GetLimits()); }

    // Coming and going

    Pv2::UserJoinGameResult Admit(const Player& player) const override {
        if (player.Money() < GetLimits().minMoney) return Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM;
        return FreePlace() == kSeats ? Pv2::USER_JOIN_GAME_THEME_IS_FULL : Room::Admit(player);
    }

    std::uint8_t FreePlace() const {
        std::uint8_t index = kOpponents;
        while (index < kSeats && m_places[index].player) ++index;
        return index;
    }

    std::uint8_t PlaceOf(const Seat& seat) const {
        return static_cast<std::uint8_t>(std::ranges::find(m_places, &seat, &Place::seat) - m_places.begin());
    }

    void OnJoined(Seat& seat) override {
        const std::uint8_t index = FreePlace();
        m_places[index] = {seat.player.account.nickname, &seat.player, &seat};
        m_places[index].welcome = m_agenda.After(IsHall() ? kHallWait : 0, [this, index] { Welcome(index); });
    }

    void Welcome(std::uint8_t index) {
        if (m_rolls.empty()) SetUp();
        TellOthers(index, kSeatChange, SeatInfo{index, m_places[index].nickname});
        m_places[index].welcome = 0;

        TablePart part{GetLimits().minBet, GetLimits().maxBet, m_own.betSeconds, index, {}, {++m_serial}, {}};
        for (std::uint8_t i = 0; i < kSeats; ++i) {
            if (!m_places[i].nickname.empty()) part.seats.push_back({i, m_places[i].nickname});
        }
        const auto middle = m_rolls.begin() + std::ssize(m_rolls) / 2;
        part.items.assign(m_rolls.begin(), middle);
        Tell(index, Of(kTable, part));
        part.items.assign(middle, m_rolls.end());
        part.header.ended = true;
        Tell(index, Of(kTable, part));

        if (m_isOpen) Tell(index, OpeningCommand());
        if (!std::exchange(m_isPlaying, true)) m_agenda.After(kOpeningWait, [this] { Open(); });
    }

    /// Invents earlier rolls and opponents, as if the table had been playing for a while.
    void SetUp() {
        while (m_rolls.size() < kRollsKept) m_rolls.push_back(RollDice());
        for (std::uint8_t i = 0; i < kOpponents; ++i) m_places[i].nickname = NextOpponent();
    }

    std::wstring NextOpponent() {
        const std::vector<Rival>& rivals = m_hub.world.rivals;
        return rivals.empty() ? L"路人" : rivals[m_opponentsSoFar++ % rivals.size()].nickname;
    }

    void OnLeft(Seat& seat) override {
        const std::uint8_t index = PlaceOf(seat);
        Place& place = m_places[index];
        m_agenda.Cancel(place.welcome);
        place = {{}, SumOf(place.stakes) ? place.player : nullptr, nullptr, 0, place.stakes};
        TellOthers(index, kSeatChange, SeatInfo{index, {}});
    }

    // A round

    void Open() {
        m_isPlaying = m_isOpen = !Seats().empty();
        if (!m_isPlaying) return;
        // Players who were in another app won't see the last result any more, so they get a letter about it.
        for (Seat* const seat : Seats()) TellUnshown(*seat);
        m_opening = {m_opening.round + 1, m_hub.calendar.Now() + std::chrono::seconds(m_own.betSeconds)};
        if (m_opening.round % kRoundsOfAnOpponent == 0) TellOthers(0, kSeatChange, SeatInfo{0, m_places[0].nickname = NextOpponent()});
        for (std::uint8_t i = 0; i < kSeats; ++i) Tell(i, OpeningCommand());

        const std::uint32_t time = m_own.betSeconds * 1000u;
        for (std::uint8_t i = 0; i < kOpponents; ++i) m_agenda.After(Chance(time / 10, time / 2), [this, i] { BetFor(i); });
        m_agenda.After(time, [this] { Close(); });
    }

    void BetFor(std::uint8_t opponent) {
        constexpr Field kHabits[] = {kSmall, kBig, kSmall, kBig, kSmall, kBig, kTriple};
        const std::uint32_t amount = std::min(GetLimits().minBet * Chance(1, 5), GetLimits().maxBet);
        Take(opponent, {kHabits[Chance(0, std::size(kHabits) - 1)], amount});
        if (m_opening.round % kOpponents != opponent) return;
        const std::wstring& name = m_places[opponent].nickname;
        // The client's script only gets the text of a chat line, so the text contains the name, too.
        Say(name, name + L"：" + kLines[Chance(0, std::size(kLines) - 1)]);
    }

    void OnCommand(Seat& seat, const Message& command) override {
        if (command.type == kShown) seat.unshown = 0;
        if (command.type != kBets) return;
        Bets asked;
        try {
            if (IsHall())
                ReadJson(command, asked);
            else
                asked = command.Read().ReadObject<Bets>();
        } catch (const std::exception& error) {
            return m_hub.Complain(std::string("dice: bets that can't be read: ") + error.what());
        }

        const std::uint8_t index = PlaceOf(seat);
        const Verdict verdict = Check(m_places[index], asked.bets);
        if (verdict != kAccepted) asked.bets.clear();
        for (const Bet& bet : asked.bets) {
            seat.player.Pay(-std::int64_t{bet.amount});
            Take(index, bet);
        }
        seat.Send(Of(kAnswer, Answer{verdict, seat.player.Money(), asked.bets}));
    }

    /// Accepts all bets, or none.
    Verdict Check(const Place& place, const std::vector<Bet>& bets) const {
        constexpr std::size_t kMostBets = 50;  // the answer repeats the bets, and must fit into one command as JSON
        if (!m_isOpen || place.welcome) return kLate;
        if (bets.empty() || bets.size() > kMostBets) return kOutsideLimits;
        Stakes stakes = place.stakes;
        for (const Bet& bet : bets) {
            if (bet.amount < GetLimits().minBet || bet.amount > GetLimits().maxBet - stakes[bet.field]) return kOutsideLimits;
            stakes[bet.field] += bet.amount;
        }
        return SumOf(stakes) - SumOf(place.stakes) > place.player->Money() ? kBeyondPurse : kAccepted;
    }

    void Take(std::uint8_t index, const Bet& bet) {
        m_places[index].stakes[bet.field] += bet.amount;
        TellOthers(index, kOtherBet, OtherBet{index, bet});
    }

    void Close() {
        m_isOpen = false;
        m_rolls.erase(m_rolls.begin());
        m_rolls.push_back(m_opening.round <= m_own.laid.size() ? m_own.laid[m_opening.round - 1] : RollDice());

        Result result{m_rolls.back().dice, {}};
        for (Place& place : m_places) result.wins.push_back(Settle(place, result.dice));
        for (std::uint8_t i = 0; i < kSeats; ++i) {
            result.money = m_places[i].player ? m_places[i].player->Money() : 0;
            Tell(i, Of(kResult, result));
        }
        m_agenda.After(kResultTime, [this] { Open(); });
    }

    std::int32_t Settle(Place& place, const Dice& dice) {
        const Stakes stakes = std::exchange(place.stakes, {});
        const Field winner = FieldOf(dice);
        const std::int64_t paid = ReturnOf(winner, stakes[winner], dice), won = paid - SumOf(stakes);
        if (place.player && SumOf(stakes)) {
            place.player->Pay(paid);
            m_agenda.After(kDiceStand,
                           [this, &player = *place.player, stake = SumOf(stakes), won] { m_hub.ReportRound(player, *this, stake, won); });
        }
        if (place.seat)
            place.seat->unshown += won;
        else if (Player* const player = std::exchange(place.player, nullptr))
            m_hub.Find<Mail>()->TellOfTable(*player, m_theme.title, won);
        return static_cast<std::int32_t>(won);
    }

    static std::uint32_t SumOf(const Stakes& stakes) { return std::accumulate(stakes.begin(), stakes.end(), 0u); }
    std::uint32_t Chance(std::size_t least, std::size_t most) const {
        return m_hub.random.NextUint(static_cast<std::uint32_t>(least), static_cast<std::uint32_t>(most));
    }
    Roll RollDice() const {
        Roll roll;
        for (std::uint8_t& die : roll.dice) die = static_cast<std::uint8_t>(Chance(1, 6));
        return roll;
    }

    // Sending

    template <class Record>
    Message Of(std::uint8_t code, const Record& record) const {
        return IsHall() ? JsonMessage(code, Velkor::RecordRef(record)) : Message::Of(code, record);
    }

    Message OpeningCommand() const {
        if (!IsHall()) return Message::Of(kRound, m_opening);
        Json::Value json = Velkor::ToJson(m_opening);
        json["endTime"] = m_opening.endTime.ToString();  // with seconds, which `ToJson` leaves out
        return JsonMessage(kRound, json);
    }

    void Tell(std::uint8_t index, const Message& command) const {
        if (m_places[index].seat && !m_places[index].welcome) m_places[index].seat->Send(command);
    }

    /// Sends a command to everybody else at the table, inside a command `kNews`.
    template <class Record>
    void TellOthers(std::uint8_t index, NewsCode code, const Record& record) const {
        Json::Value json;
        json["commandType"] = code;
        json["content"] = Velkor::ToJson(record);
        const Message news = IsHall() ? JsonMessage(kNews, json) : Message::Of(kNews, Message::Of(code, record));
        for (std::uint8_t i = 0; i < kSeats; ++i) {
            if (i != index) Tell(i, news);
        }
    }

    Settings m_own;
    std::array<Place, kSeats> m_places;  // the invented opponents come first
    std::vector<Roll> m_rolls;           // the last rolls, oldest first
    Opening m_opening;
    bool m_isPlaying = false, m_isOpen = false;
    std::uint32_t m_serial = 0, m_opponentsSoFar = 0;
    Agenda m_agenda{m_hub.loop};
};

const Room::Kind s_kind = Room::Kind::Of<DiceRoom>("Dice");

}
}

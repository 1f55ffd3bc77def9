/*
 * Opens a game for four players, paces the pause after a round, and closes the table with a
 * ranking. Start answers each client's requests, first with the table and then with the players,
 * before OnOpened lets the derived game begin. EndRound sends a result and holds the given work
 * back until the clients are ready for it. Finish and ForceFinish both take the ranking from
 * Standing and pass it on to Close. Chairs that fill or empty are reported to the room, which
 * copies their ids into its list.
 */
#include "practice/games/table/ListedDealer.h"

#include "practice/Hub.h"

namespace practice {
namespace {

using namespace Table;

constexpr std::uint64_t kOpeningTime = 20000, kReceiptTime = 15000;
constexpr std::int32_t kExperienceByPlace[kSeats] = {40, 25, 15, 10};

}

ListedDealer::ListedDealer(ListedRoom& room, const TableData& table)
    : Dealer(room, {.botMoney = BotMoney(table)}), m_table(table), m_listedRoom(room) {}

// With a base of 100 and an entry value of 5000, the bot gets max(10000, 20000) = 20000.
std::uint32_t ListedDealer::BotMoney(const TableData& table) { return std::max(2 * table.entryValue, 200 * table.base); }

SeatIds ListedDealer::Ids() const {
    SeatIds ids{};
    for (const Chair& chair : m_chairs) ids[chair.index] = chair.id;
    return ids;
}

void ListedDealer::OnSat(Chair&) { m_listedRoom.OnChairsChanged(*this); }
void ListedDealer::OnStood(int) { m_listedRoom.OnChairsChanged(*this); }

void ListedDealer::Start() {
    Send(Message(SERVER_GAME_START));
    Wait({.commands = {CLIENT_PLAY_READY}, .size = 8, .time = kOpeningTime, .each = [this](Chair& chair) {
              SingleTable record{m_listedRoom.Format(), m_table};
              // m_table is a copy made when the dealer was created, so its ids go stale as chairs
              // change. They are read here, at the client's request, and not when Start runs.
              record.table.ids = Ids();
              chair.Send(Message::Of(SERVER_SINGLE_TABLE, record));
          }});
    Wait({.commands = {CLIENT_SINGLE_TABLE_PLAYERS},
          .size = 1,
          .time = kOpeningTime,
          .each =
              [this](Chair& chair) {
                  chair.Send(Players());
                  chair.Send(Message::Of(SERVER_REPLACEMENT, Replacement{Ids()}));
              },
          .then = [this] { OnOpened(); }});
}

PlayerData ListedDealer::Describe(const Chair& chair) const {
    PlayerData player = m_listedRoom.Describe(*chair.player, chair.id);
    player.money = OnWire(chair.Money());
    return player;
}

void ListedDealer::Replace(Chair& chair, std::uint8_t command, PlayerLostLink::Kind kind) {
    const PlayerId old = std::exchange(chair.id, m_room.NewId());
    Send(Message::Of(command, PlayerLostLink{old, chair.id, kind}));
}

void ListedDealer::EndRound(const Message& result, std::uint8_t receipt, std::uint64_t show, bool isLast, Loop::Work then) {
    if (isLast) {
        Send(result);
        return Wait({.commands = {receipt}, .size = 8, .time = kReceiptTime, .removesLate = false, .then = std::move(then)});
    }
    TellResult(result, receipt, show, kAllChairs);
    Wait({.commands = {CLIENT_RESULT_OK}, .size = 1, .time = show + kAbsence, .then = [this, then = std::move(then)] {
              // TellResult has always set another call for later. Without this cancellation, the
              // old result would go out again during the next round.
              m_agenda.Cancel(m_nextCall);
              then();
          }});
}

// Sends the result, and sends it again to clients that don't request the next round in time. Their players may just have returned from
// another app: the client then confirms the result once more, and gets the full time to show it.
void ListedDealer::TellResult(const Message& result, std::uint8_t receipt, std::uint64_t show, Chairs chairs) {
    Send(result, chairs);
    // The lambda keeps its own copy of the result, as it runs after the caller's message may be
    // gone. Each call sets the next one: with a show time of 10000, the result is repeated at
    // 10000, 20000 and so on until EndRound cancels it.
    m_nextCall = After(show, [=, this] {
        TellResult(result, receipt, show, ChairsThat([this](const Chair& chair) { return IsWaitedFor(chair, CLIENT_RESULT_OK); }));
    });
    const auto renew = [this](Chair& chair, const Message&) {
        Renew(chair);
        return true;
    };
    Wait({.chairs = chairs, .commands = {receipt}, .size = 8, .time = show, .take = renew, .removesLate = false});
}

std::vector<int> ListedDealer::DealingOrder() const {
    std::vector<int> order{0, 1, 2, 3};
    const auto first = order.begin() + FirstComer();
    // Moves one element to the front and shifts those before it: if the first comer is 2, the
    // order becomes 2, 0, 1, 3.
    std::rotate(order.begin(), first, first + 1);
    return order;
}

GameFinish ListedDealer::Standing() const {
    std::vector<Chair> places = m_chairs;
    // Sorts a copy, so that m_chairs stays in table order. Equal totals keep the order of their
    // chairs: totals of 5, 12, 12 and -3 rank the chairs 1, 2, 0, 3.
    std::ranges::stable_sort(places, std::greater(), &Chair::total);
    GameFinish finish{.winnerId = places.front().id};
    for (int place = 0; place < kSeats; ++place) {
        const PlayerData player = Describe(places[place]);
        finish.ids[place] = player.id;
        finish.scores[place] = kExperienceByPlace[place];
        finish.points[place] = static_cast<std::int32_t>(places[place].total);
        finish.money[place] = player.money;
        finish.levels[place] = player.level;
    }
    // The first condition that holds decides, so a player who has left outweighs a bankrupt one,
    // and both outweigh the room's way of assigning tables.
    finish.continueCode = HasAnyoneLeft()                            ? CONTINUE_DISCONNECTED
                          : IsAnyoneBankrupt()                       ? CONTINUE_NO_COINS
                          : m_room.GetTheme().setting.isAutoAllocate ? CONTINUE_AUTO_ASSIGNED
                                                                     : CONTINUE_POSSIBLE;
    return finish;
}

void ListedDealer::Finish(std::uint8_t command) { Close(Message::Of(command, Standing())); }

void ListedDealer::ForceFinish(std::uint8_t command) {
    const GameFinish finish = Standing();
    Close(Message::Of(command, GameForceFinish{finish.ids, finish.scores, finish.points, finish.levels, finish.continueCode}));
}

void ListedDealer::Close(const Message& last) {
    // The result goes out before the clients may leave the table, and Dismiss comes last because
    // the loop still needs the chairs.
    Send(last);
    for (const Chair& chair : m_chairs) {
        if (chair.seat) m_listedRoom.OnGameOver(*chair.seat);
    }
    Dismiss();
}

}

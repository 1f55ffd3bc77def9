/*
 * Owns the tables of a room and brings the players' commands to them. A command first goes to the
 * room's own handler, and if that doesn't take it, to the dealer that holds the seat. Dealers get
 * preset cards, seeds and numbers from here and hand their results to Report. Deserted tables are
 * closed through the agenda, so that a dealer isn't destroyed while its own code is still running.
 */
#include "practice/games/table/TableRoom.h"

#include "core/time/TickClock.h"
#include "practice/Hub.h"
#include "practice/games/table/Bots.h"

namespace practice {

void TableSettings::Fields(Velkor::FieldVisitor& v) {
    v.U32("botArrival", botArrival).Below(1'000'000'000);
    v.U32("firstBot", firstBot).Below(1'000'000'000);
    v.List16("laid", laid);
}

std::map<std::string, LaidCheck::Function>& LaidCheck::All() {
    // A static inside the function exists as soon as the first check registers itself, whatever
    // the order in which static objects of different files are constructed.
    static std::map<std::string, Function> all;
    return all;
}

TableRoom::TableRoom(Hub& hub, const Game& game, const Theme& theme)
    : Room(hub, game, theme), m_agenda(hub.loop), m_seeds({hub.world.seed, theme.id}) {
    theme.ReadOwn(m_settings);
    m_laid.assign(m_settings.laid.begin(), m_settings.laid.end());
}

TableRoom& TableRoom::Of(Hub& hub, const std::string& theme) {
    if (auto* const room = dynamic_cast<TableRoom*>(&hub.GetRoom(theme))) return *room;
    throw std::invalid_argument("\"" + theme + "\" has no tables");
}

void TableRoom::Lay(const std::string& cards) {
    // The trial run has its own source of chance, so it takes nothing from m_seeds. If the check
    // throws, the cards don't get into the queue.
    Chance chance{0};
    if (const auto check = LaidCheck::All().find(m_game.room); check != LaidCheck::All().end()) check->second(cards, chance);
    m_laid.push_back(cards);
}

void TableRoom::DropBots() {
    for (const auto& dealer : m_dealers) dealer->DropBot();
}

void TableRoom::EndGames() {
    for (const auto& dealer : m_dealers) dealer->CallOff();
}

Dealer* TableRoom::FindDealer(const Seat& seat) const {
    for (const auto& dealer : m_dealers) {
        if (dealer->Holds(seat)) return dealer.get();
    }
    return nullptr;
}

void TableRoom::Unseat(Seat& seat) {
    if (Dealer* const dealer = FindDealer(seat)) dealer->Leave(seat);
}

void TableRoom::Resign(Seat& seat) {
    if (Dealer* const dealer = FindDealer(seat)) dealer->Resign(seat);
}

Pv2::UserJoinGameResult TableRoom::AdmitBetween(const Player& player, std::uint32_t least, std::uint32_t most) const {
    // Both limits are inclusive: money equal to least or most passes on to the general checks in
    // Room::Admit.
    if (player.Money() < least) return Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM;
    if (most != 0 && player.Money() > most) return Pv2::USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM;
    return Room::Admit(player);
}

Dealer* TableRoom::FindOpenTable(const std::function<bool(Dealer&)>& fits) const {
    for (const auto& dealer : m_dealers) {
        // An empty fits accepts each table. It has to be tested before the call, because calling
        // an empty std::function throws.
        if (!dealer->IsDeserted() && dealer->HasRoom() && (!fits || fits(*dealer))) return dealer.get();
    }
    return nullptr;
}

std::vector<Seat*> TableRoom::TableOf(const Seat& seat) const {
    const Dealer* const dealer = FindDealer(seat);
    std::vector<Seat*> table = Seats();
    // Starts from all seats of the room and strikes out those at other tables. A player without a
    // table is left alone in the list.
    std::erase_if(table, [&](const Seat* other) { return other != &seat && !(dealer && dealer->Holds(*other)); });
    return table;
}

std::uint32_t TableRoom::IdOf(const Seat& seat) {
    std::uint32_t& id = m_ids[&seat];
    // A new map entry holds 0, which stands for no number yet. NewId counts up before it returns,
    // so the first number is 5001.
    if (!id) id = NewId();
    return id;
}

std::string TableRoom::TakeLaid() {
    if (m_laid.empty()) return {};
    std::string cards = std::move(m_laid.front());
    m_laid.pop_front();
    return cards;
}

void TableRoom::Report(Player& player, const Outcome& outcome) {
    player.careers[m_game.id].Add(outcome.amount);
    if (!Bots::IsBot(player)) m_hub.ReportRound({player, m_theme.id, outcome.stake, outcome.amount, outcome.hand, outcome.extraPoints});
}

void TableRoom::Complain(const std::string& what) const { m_hub.Complain(m_theme.name + ": " + what); }

std::optional<std::uint32_t> TableRoom::TakeRefusal(const Seat& seat, std::uint8_t request) const {
    const auto fault = m_hub.faults.TakeForGame(true, m_game.name, seat.player.account.name, request);
    return fault ? std::optional(fault->value) : std::nullopt;
}

void TableRoom::OnCommand(Seat& seat, const Message& command) {
    try {
        seat.spokeAt = Velkor::TickClock::Now();
        // Both marks are set before the command is handled, so they count even if the handling
        // throws.
        if (EndsShow(command)) seat.unshown = 0;
        if (OnRoomCommand(seat, command)) return;
        if (Dealer* const dealer = FindDealer(seat)) dealer->Hear(seat, command);
    } catch (const std::exception& error) {
        m_hub.Complain(m_theme.name + ", command " + std::to_string(command.type) + ": " + error.what());
    }
}

// While the player is in another app, the client only sends keep-alives, and nothing to the game. So the result doesn't count as seen if
// the game has got no command from the client for `kAttention` milliseconds.
void TableRoom::OnHeard(Seat& seat) {
    constexpr std::uint64_t kAttention = 30000;
    const std::uint64_t now = Velkor::TickClock::Now();
    // With the default ShowTime of INT64_MAX, the sum lies far beyond the clock, so the time alone
    // never marks a result as seen.
    if (now >= seat.paidAt + ShowTime() && now - seat.spokeAt < kAttention) seat.unshown = 0;
}

void TableRoom::OnLeft(Seat& seat) {
    Unseat(seat);
    // The map's key is the address of the seat. An entry left behind could pass the old number to
    // a later seat at the same address.
    m_ids.erase(&seat);
}

void TableRoom::Tidy() {
    // Cancelling the earlier entry merges several calls into one pass.
    m_agenda.Cancel(m_tidying);
    m_tidying = m_agenda.After(0, [this] { CloseDeserted(); });
}

void TableRoom::CloseDeserted() {
    // Going backwards keeps the remaining indexes valid, since erasing a table only moves those
    // behind it, which have been checked already.
    for (std::size_t i = m_dealers.size(); i-- > 0;) {
        if (!m_dealers[i]->IsDeserted()) continue;
        // The dealer must still exist for PlayOut and for the room's OnClosed, so it is erased
        // last.
        m_dealers[i]->PlayOut();
        OnClosed(*m_dealers[i]);
        m_dealers.erase(m_dealers.begin() + i);
    }
}

}

/*
 * Keeps the list of tables that clients see, and brings players to them. A client is validated,
 * receives the lists, and from then on gets each change through Tell; it can then open a table,
 * join one or have one assigned, and all three ways end in Place. A listing starts without a
 * dealer, and may hold bots that only pretend to wait; the first player to sit down turns it into
 * a real table, whose dealer then reports its chairs. A timer moves the idle bots about until the
 * last player leaves the room.
 */
#include "practice/games/table/ListedRoom.h"

#include <bit>

#include "practice/Hub.h"
#include "practice/games/table/Bots.h"
#include "practice/games/table/ListedDealer.h"

namespace practice {
namespace {

using namespace Table;

constexpr std::uint8_t kMostRounds = 4, kRefused = 2;

Message Answer(ServerCode code, std::uint8_t result, std::uint16_t number) { return Message::Of(code, TableAnswer{result, number}); }

int NumSeated(const TableData& table) { return static_cast<int>(std::ranges::count_if(table.ids, IsPlayer)); }

/// Sends the items in as many records as they need.
template <class Record, class Item, std::size_t N>
void SendInParts(Seat& seat, ServerCode code, Record record, std::array<Item, N> Record::* slots, const std::vector<Item>& items) {
    // With room for 10 items in a record, 23 items go out as 10, 10 and 3. The slots are cleared
    // each time so that the last record doesn't repeat items of the one before. An empty list
    // sends nothing.
    for (std::size_t first = 0; first < items.size(); first += N) {
        record.*slots = {};
        std::copy_n(items.begin() + first, std::min(N, items.size() - first), (record.*slots).begin());
        seat.Send(Message::Of(code, record));
    }
}

}

// The commands for assigning a table are missing here because their numbers depend on the game's
// format; OnRoomCommand compares them itself.
const Pv2::CommandTable<ListedRoom, Seat&> ListedRoom::kCommands = {
    {CLIENT_VALIDATE, &ListedRoom::OnValidate},
    {CLIENT_FIRST_DATA, &ListedRoom::OnFirstData},
    {CLIENT_EMPTY_TABLE, &ListedRoom::OnEmptyTable},
    {CLIENT_TABLE_CREATE, &ListedRoom::OnCreate},
    {CLIENT_TABLE_JOIN, &ListedRoom::OnJoin},
    {CLIENT_TABLE_CANCEL, &ListedRoom::OnCancel},
    {CLIENT_QUIT, &ListedRoom::OnQuit},
    {CLIENT_LEAVE_TABLE, &ListedRoom::OnLeaveTable},
};

void ListedSettings::Fields(Velkor::FieldVisitor& v) {
    v.U8("special", special);
    v.U8("seconds", seconds).Between(5, 63);
    v.U32("botTables", botTables).Below(kLastTableNumber / 2);
}

ListedRoom::ListedRoom(Hub& hub, const Game& game, const Theme& theme, const SeatingFormat& format)
    : TableRoom(hub, game, theme), m_format(format), m_bustle({NewSeed()}) {
    theme.ReadOwn(m_listed);
    // OnAssign takes the first base and OpenBotTable divides by their number, so neither can work
    // with an empty list.
    if (Bases().empty()) throw std::runtime_error("the room \"" + theme.name + "\" has no base in its matchScore");
}

bool ListedRoom::OnRoomCommand(Seat& seat, const Message& command) {
    if (command.type != m_format.assignRequest && command.type != m_format.assignCancel)
        return kCommands.TryDispatch(*this, command.type, command.content, seat);
    // An assignment command without content counts as handled, but has no effect and gets no
    // answer.
    if (command.content.empty()) return true;
    if (command.type == m_format.assignRequest)
        OnAssign(seat);
    else
        OnAssignCancel(seat);
    return true;
}

void ListedRoom::OnValidate(Seat& seat, std::uint16_t) {
    // A repeated validation must not announce the player twice.
    if (std::exchange(m_guests[&seat].isValidated, true)) return;
    seat.Send(Message::Of(SERVER_VALIDATE, Validate{IdOf(seat)}));
    // The new player isn't informed yet and so doesn't get this message, but will find their own
    // entry in the lists from SendLists.
    Tell(Message::Of(SERVER_PLAYER_ADD, UpdatePlayer{Describe(seat.player, IdOf(seat))}));
    // A timer that is already set means that the bot tables exist. OnLeft resets it to 0 with the
    // last player, so the next one to arrive starts them afresh.
    if (m_theme.setting.isAutoAllocate || m_nextMove) return;
    for (std::uint32_t i = 0; i < m_listed.botTables; ++i) OpenBotTable();
    m_nextMove = m_agenda.After(m_bustle.Between(1500, 4000), [this] { MoveBots(); });
}

void ListedRoom::OnFirstData(Seat& seat, std::uint8_t) {
    if (!MayAskForTable(seat)) return;
    const Pv2::Poker::ServerSetting& setting = m_theme.setting;
    const TableDefaults defaults{setting.matchScore, setting.multiplier, m_listed.special, m_listed.seconds, setting.roundCount};
    seat.Send(Message::Of(SERVER_TABLE_DEFAULTS, TableSetDefault{m_format, defaults}));
    SendLists(seat);
    seat.Send(Message(SERVER_TABLE_LIST_END));
    seat.Send(Message::Of(SERVER_AUTO_TABLE, AutoTable{setting.isAutoAllocate ? AutoTable::kAssigned : AutoTable::kChoose}));
    // Set only after the lists have been sent, since the changes that Tell sends build on them.
    m_guests[&seat].isInformed = true;
}

void ListedRoom::SendLists(Seat& seat) {
    std::vector<TableData> tables;
    std::vector<PlayerData> players;
    for (const Seat* other : Seats()) players.push_back(Describe(other->player, IdOf(*other)));
    for (const auto& [number, listing] : m_listings) {
        tables.push_back(listing.table);
        for (int i = 0; i < kSeats; ++i) {
            // Covers only bots that wait at a table without a dealer, because Place empties these
            // slots when it hands the bots over.
            if (listing.bots[i]) players.push_back(Describe(*listing.bots[i], listing.table.ids[i]));
        }
    }
    SendInParts(seat, SERVER_TABLE_LIST, AllTableInfo{m_format}, &AllTableInfo::tables, tables);
    SendInParts(seat, SERVER_PLAYER_LIST, AllPlayerInfo{}, &AllPlayerInfo::players, players);
}

void ListedRoom::OnEmptyTable(Seat& seat, const EmptyTableRequest&) {
    if (!MayAskForTable(seat)) return;
    Guest& guest = m_guests[&seat];
    const auto refusal = TakeRefusal(seat, CLIENT_EMPTY_TABLE);
    // The old promise is dropped first, or FreeNumber would treat this player's own number as
    // taken. After a refusal it stays 0, so that OnCreate turns down a later attempt.
    guest.promised = 0;
    if (!refusal) guest.promised = FreeNumber();
    seat.Send(Answer(SERVER_EMPTY_TABLE, static_cast<std::uint8_t>(refusal.value_or(0)), guest.promised));
}

void ListedRoom::OnCreate(Seat& seat, Velkor::MemoryReader& content) {
    ClientTableCreate record{m_format};
    Velkor::ReadFields(content, record);
    if (!MayAskForTable(seat)) return;
    const TableCreate& wish = record.creation;
    // Only the number, the base and the name come from the client. The rest follows the room's
    // settings, and the client's rounds and special rules merely have to match them.
    TableData table = NewTable(wish.number, wish.base);
    table.name = wish.name;
    // The exchange uses up the promise even if a later condition fails, so the client has to ask
    // for an empty table again before another attempt.
    const bool isOffered = wish.number != 0 && wish.number == std::exchange(m_guests[&seat].promised, 0) &&
                           std::ranges::count(Bases(), wish.base) > 0 && wish.rounds == table.rounds && wish.special == table.special;
    if (!isOffered || !CanAfford(seat, table) || TakeRefusal(seat, CLIENT_TABLE_CREATE))
        return seat.Send(Answer(SERVER_TABLE_CREATE, 0, wish.number));
    Listing& listing = List(table);
    // The answer precedes Place, so that the client knows its request has succeeded before it
    // receives what seating sets off.
    seat.Send(Answer(SERVER_TABLE_CREATE, TableAnswer::kDone, table.number));
    Place(seat, listing);
}

void ListedRoom::OnJoin(Seat& seat, const TableRequest& request) {
    if (!MayAskForTable(seat)) return;
    const auto found = m_listings.find(request.number);
    Listing* const listing = found == m_listings.end() ? nullptr : &found->second;
    // A listing without a dealer is open as long as a seat is free, as its bots are only waiting.
    // Once there is a dealer, it also has a say.
    const bool isOpen = listing && NumSeated(listing->table) < kSeats &&
                        (!listing->dealer || (listing->dealer->HasRoom() && !listing->dealer->IsDeserted()));
    const auto refusal = TakeRefusal(seat, CLIENT_TABLE_JOIN);
    if (refusal || !isOpen || !CanAfford(seat, listing->table)) {
        const auto reason = static_cast<std::uint8_t>(refusal.value_or(kRefused));
        // A refusal whose code equals kDone would look like success to the client, so kRefused
        // replaces it.
        return seat.Send(Answer(SERVER_TABLE_JOIN, reason == TableAnswer::kDone ? kRefused : reason, request.number));
    }
    seat.Send(Answer(SERVER_TABLE_JOIN, TableAnswer::kDone, request.number));
    Place(seat, *listing);
}

void ListedRoom::OnAssign(Seat& seat) {
    if (!MayAskForTable(seat)) return;
    const std::int32_t lastBase = m_guests[&seat].lastBase;
    // This table is a draft that serves to check the player's money. It enters the list only if no
    // open table has the same base. A player who hasn't sat in this room yet has a last base of 0,
    // and gets the room's first one.
    const TableData table = NewTable(FreeNumber(), lastBase ? lastBase : Bases().front());
    if (TakeRefusal(seat, m_format.assignRequest) || !table.number || !CanAfford(seat, table))
        return seat.Send(Message::Of(m_format.assignAnswer, ASSIGN_REFUSED));
    seat.Send(Message::Of(m_format.assignAnswer, ASSIGN_ACCEPTED));
    const auto* const open = static_cast<const ListedDealer*>(
        FindOpenTable([&](Dealer& dealer) { return static_cast<ListedDealer&>(dealer).GetTable().base == table.base; }));
    Place(seat, open ? m_listings.at(open->GetTable().number) : List(table));
}

// If the game has started in the meantime, the player leaves it: the client has already closed its waiting view, and waits for this answer.
void ListedRoom::OnAssignCancel(Seat& seat) {
    Unseat(seat);
    seat.Send(Message::Of(m_format.assignAnswer, ASSIGN_CANCELLED));
}

void ListedRoom::OnCancel(Seat& seat, const TableRequest& request) {
    Unseat(seat);
    seat.Send(Answer(SERVER_TABLE_LEAVE, TableAnswer::kDone, request.number));
}

void ListedRoom::OnQuit(Seat& seat, const Quit& quit) {
    if (quit.reason != Quit::InRound) seat.unshown = 0;  // the player is looking at the result
    Resign(seat);
    Guest& guest = m_guests[&seat];
    // Quitting is answered right here. Clearing the flag keeps a following CLIENT_LEAVE_TABLE from
    // getting a second answer.
    guest.mayLeaveGame = false;
    SendLeft(seat, guest.lastNumber);
}

void ListedRoom::OnLeaveTable(Seat& seat, std::uint8_t) {
    Guest& guest = m_guests[&seat];
    if (std::exchange(guest.mayLeaveGame, false)) SendLeft(seat, guest.lastNumber);
}

void ListedRoom::OnGameOver(Seat& seat) { m_guests[&seat].mayLeaveGame = true; }

void ListedRoom::SendLeft(Seat& seat, std::uint16_t number) { seat.Send(Answer(SERVER_TABLE_LEAVE, TableAnswer::kDone, number)); }

void ListedRoom::OnLeft(Seat& seat) {
    // The description is taken while the player is still in place. Extracting the guest also frees
    // a promised table number.
    const PlayerData player = Describe(seat.player, IdOf(seat));
    const auto guest = m_guests.extract(&seat);
    TableRoom::OnLeft(seat);
    // Only validated players were announced to the others, so only they need to be removed.
    if (guest && guest.mapped().isValidated) Tell(Message::Of(SERVER_PLAYER_REMOVE, UpdatePlayer{player}));
    if (!Seats().empty()) return;
    m_agenda.Cancel(std::exchange(m_nextMove, 0));
    for (auto next = m_listings.begin(); next != m_listings.end();) {
        // The iterator moves on before Unlist erases the entry, which would otherwise invalidate
        // it. Tables with a dealer are left to OnClosed.
        const auto& [number, listing] = *next++;
        if (!listing.dealer) Unlist(number);
    }
}

void ListedRoom::OnClosed(Dealer& dealer) { Unlist(static_cast<ListedDealer&>(dealer).GetTable().number); }

void ListedRoom::OnChairsChanged(const ListedDealer& dealer) {
    Listing& listing = m_listings.at(dealer.GetTable().number);
    if (!listing.dealer) return;  // `Place` is still seating the bots that were in the list
    // From here on the dealer's chairs are what counts; the listing holds a copy for the lists and
    // for NumSeated.
    listing.table.ids = dealer.Ids();
    TellChairs(listing);
}

PlayerData ListedRoom::Describe(const Player& player, PlayerId id) const {
    PlayerData data;
    data.id = id;
    data.money = OnWire(player.Money());
    data.isMale = !player.account.isWoman;
    data.level = player.CareerIn(m_game.id).Level();
    data.nickname = player.account.nickname;
    return data;
}

bool ListedRoom::MayAskForTable(const Seat& seat) { return m_guests[&seat].isValidated && !FindDealer(seat); }

bool ListedRoom::CanAfford(const Seat& seat, const TableData& table) const {
    // The 1 keeps out players without money even where the entry value and the room's minimum are
    // both 0.
    return seat.player.Money() >= std::max<std::int64_t>({table.entryValue, m_theme.setting.minMoney, 1});
}

std::vector<std::int32_t> ListedRoom::Bases() const {
    std::vector<std::int32_t> bases;
    for (std::size_t bit = 0; bit < m_format.bases.size(); ++bit) {
        // Each bit of matchScore switches on the base at the same index: 5, binary 101, selects
        // bases 0 and 2. Entries of 0 in the format are passed over.
        if ((m_theme.setting.matchScore >> bit & 1) && m_format.bases[bit] > 0) bases.push_back(m_format.bases[bit]);
    }
    return bases;
}

TableData ListedRoom::NewTable(std::uint16_t number, std::int32_t base) const {
    // The lowest set bit selects the multiple: 4, binary 100, gives index 2. A multiplier of 0 has
    // no set bit and gives the width of its type; an index past the end of the table makes the
    // entry value 0.
    const std::size_t bit = std::countr_zero(m_theme.setting.multiplier);
    TableData table;
    table.number = number;
    table.seconds = m_listed.seconds;
    table.rounds = std::clamp<std::uint8_t>(m_theme.setting.roundCount, 1, kMostRounds);
    table.base = base;
    table.entryValue = bit < kTableMultiples.size() ? base * kTableMultiples[bit] : 0;
    table.name = "第" + std::to_string(number) + "桌";
    table.special = m_listed.special;
    return table;
}

std::uint16_t ListedRoom::FreeNumber() const {
    // With tables 1 and 3 listed and 2 promised, the result is 4. The last number must stay below
    // 65535, or the counter would wrap to 0 and the loop could go on forever.
    for (std::uint16_t number = 1; number <= kLastTableNumber; ++number) {
        const auto isPromised = [&](const auto& guest) { return guest.second.promised == number; };
        if (!m_listings.contains(number) && std::ranges::none_of(m_guests, isPromised)) return number;
    }
    return 0;
}

ListedRoom::Listing& ListedRoom::List(const TableData& table) {
    Tell(Message::Of(SERVER_TABLE_ADD, UpdateTable{m_format, table}));
    // Callers may keep the reference while other tables come and go, since a std::map doesn't move
    // its elements. It ends when Unlist erases this entry.
    return m_listings[table.number] = {table};
}

void ListedRoom::Unlist(std::uint16_t number) {
    Listing& listing = m_listings.at(number);
    // The bots go first, while the listing still exists, so that each is announced as gone and
    // released. At a table with a dealer the slots are already empty, and this does nothing.
    for (int i = 0; i < kSeats; ++i) RemoveBot(listing, i);
    Tell(Message::Of(SERVER_TABLE_REMOVE, UpdateTable{m_format, listing.table}));
    m_listings.erase(number);
}

void ListedRoom::Place(Seat& seat, Listing& listing) {
    if (!listing.dealer) {
        auto& dealer = static_cast<ListedDealer&>(Add(MakeDealer(listing.table)));
        for (int i = 0; i < kSeats; ++i) {
            // The bots keep the ids under which the clients already know them. Emptying the slots
            // passes them to the dealer, so that RemoveBot can't release them as well.
            if (Player* const bot = std::exchange(listing.bots[i], nullptr)) dealer.SitBot(i, bot, listing.table.ids[i]);
        }
        // Set after the loop, because OnChairsChanged would otherwise copy half-filled chairs over
        // the ids that the loop still reads.
        listing.dealer = &dealer;
    }
    Guest& guest = m_guests[&seat];
    guest.mayLeaveGame = false;
    guest.lastNumber = listing.table.number;
    guest.lastBase = listing.table.base;
    listing.dealer->Sit(seat);
}

void ListedRoom::Tell(const Message& command) const {
    for (Seat* const seat : Seats()) {
        // Uses find because operator[] would add a guest for each seat that has none.
        const auto guest = m_guests.find(seat);
        if (guest != m_guests.end() && guest->second.isInformed) seat->Send(command);
    }
}

void ListedRoom::TellChairs(const Listing& listing) const {
    Tell(Message::Of(SERVER_TABLE_STATUS, TableStatusChange{listing.table.number, listing.table.ids}));
}

// Makes the list of tables look busy. Each call changes one of the tables where only bots sit: a full one closes, and at the others a bot
// joins or leaves. If there are too few such tables, opens one instead.
void ListedRoom::MoveBots() {
    // Set before anything else, so that the early returns below don't stop the movement.
    m_nextMove = m_agenda.After(m_bustle.Between(1500, 4000), [this] { MoveBots(); });
    std::vector<Listing*> tables;
    for (auto& [number, listing] : m_listings) {
        if (!listing.dealer) tables.push_back(&listing);
    }
    if (tables.size() < m_listed.botTables) return OpenBotTable();
    if (tables.empty()) return;
    Listing& listing = *tables[m_bustle.Next() % tables.size()];
    const bool isFull = NumSeated(listing.table) == kSeats;
    // The table has at least one bot, since it opens with one or two and is unlisted as soon as
    // the last one goes. The search therefore finds an occupied seat.
    if (!isFull && m_bustle.OneIn(3))
        RemoveBot(listing, static_cast<int>(std::ranges::find_if(listing.table.ids, IsPlayer) - listing.table.ids.begin()));
    else if (!isFull)
        AddBot(listing);
    // A table that has just received its fourth bot is still shown as full, and closes when a
    // later call picks it. Unlist destroys the listing, so nothing may use it afterwards.
    if (isFull || NumSeated(listing.table) == 0) return Unlist(listing.table.number);
    TellChairs(listing);
}

void ListedRoom::OpenBotTable() {
    const std::vector<std::int32_t> bases = Bases();
    const std::uint16_t number = FreeNumber();
    if (!number) return;
    Listing& listing = List(NewTable(number, bases[m_bustle.Next() % bases.size()]));
    for (int bots = m_bustle.Between(1, 2); bots > 0; --bots) AddBot(listing);
    // List announced the table with empty seats, and AddBot the bots themselves. The seats come
    // last, so that their ids are already known to the clients.
    TellChairs(listing);
}

void ListedRoom::AddBot(Listing& listing) {
    // Needs a free slot, or the index would lie past the end. The callers see to that: a new table
    // gets at most two bots, and MoveBots skips full ones.
    const auto index = std::ranges::find(listing.bots, nullptr) - listing.bots.begin();
    Player& bot = m_hub.Find<Bots>()->Hire(m_bustle.Next(), ListedDealer::BotMoney(listing.table), listing.bots);
    listing.bots[index] = &bot;
    listing.table.ids[index] = NewId();
    Tell(Message::Of(SERVER_PLAYER_ADD, UpdatePlayer{Describe(bot, listing.table.ids[index])}));
}

void ListedRoom::RemoveBot(Listing& listing, int index) {
    Player* const bot = std::exchange(listing.bots[index], nullptr);
    // Unlist calls this for all four seats, including empty ones.
    if (!bot) return;
    // The exchange passes the old id to the message and frees the seat in one step. The bot is
    // released only afterwards, as the description still reads from it.
    Tell(Message::Of(SERVER_PLAYER_REMOVE, UpdatePlayer{Describe(*bot, std::exchange(listing.table.ids[index], 0))}));
    m_hub.Find<Bots>()->Release(*bot);
}

}

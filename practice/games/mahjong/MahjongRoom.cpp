/*
 * Receives the players' requests for a game and brings them to a table. OnRoomCommand passes a
 * command through kCommands to its handler. OnAssign seats the player at an open table with the
 * same terms or opens a new one, while OnOpen creates a friends' table under a key that OnEnter
 * later looks up. These handlers check the stakes and the player's money, and send their answer
 * before the player sits down. The terms of a table point into m_own.servers, so that list must
 * stay unchanged while tables are open.
 */
#include "practice/games/mahjong/MahjongRoom.h"

#include "practice/Hub.h"
#include "practice/games/mahjong/FriendsDealer.h"
#include "practice/services/contests/Contests.h"

namespace practice::mahjong {
namespace {

using namespace Mj;

constexpr std::uint8_t kMostRounds = 4;

const Room::Kind s_kind = Room::Kind::Of<MahjongRoom>("Mahjong");
// Builds a wall from the given layout and discards it, just to try the layout out.
const LaidCheck s_check("Mahjong", [](std::string cards, Chance& chance) { Layout::Read(cards).BuildWall(chance, 0); });

void SendAck(Seat& seat, AssignAckReason reason) { seat.Send(Message::Of(ServerCode::AssignAck, AssignAck{reason})); }

}

const Pv2::CommandTable<MahjongRoom, Seat&> MahjongRoom::kCommands = {
    {ClientCode::Assign, &MahjongRoom::OnAssign},          {ClientCode::CancelAssign, &MahjongRoom::OnCancel},
    {ClientCode::GameQuit, &MahjongRoom::OnQuit},          {ClientCode::OpenFriendTable, &MahjongRoom::OnOpen},
    {ClientCode::EnterFriendTable, &MahjongRoom::OnEnter},
};

void PrizeEvent::Fields(Velkor::FieldVisitor& v) {
    v.U32("leastTai", leastTai);
    // The fields of the prize go on the same level as leastTai, not into a record of their own.
    prize.Fields(v);
}

void RoomSettings::Fields(Velkor::FieldVisitor& v) {
    v.List16("servers", servers);
    v.Bool("windByWind", windByWind);
    v.Record("prize", prize);
}

MahjongRoom::MahjongRoom(Hub& hub, const Game& game, const Theme& theme) : TableRoom(hub, game, theme), m_keys({NewSeed()}) {
    theme.ReadOwn(m_own);
    // OnOpen takes the first move time of a server without looking, so a server with an empty list
    // must not get past this point.
    if (std::ranges::any_of(m_own.servers, [](const MobileGameServerInfo& server) { return server.time.empty() || server.tai == 0; }))
        throw std::runtime_error("a server of the room \"" + theme.name + "\" has no time for a move, or no stake");
}

bool MahjongRoom::HasContest() const { return m_hub.Find<Contests>()->RunIn(*this); }

Velkor::SharedBuffer MahjongRoom::CustomStatus() const {
    GameCustomInfo info{m_own.servers};
    // The flag is set in a copy each time the status is made, so it follows the contest and the
    // settings stay as they were read.
    for (MobileGameServerInfo& server : info.servers) server.isContestServer = HasContest();
    return StatusOf(info);
}

// Only the content is used, so the code 0 has no meaning here.
Bytes MahjongRoom::CareerReply(const Player& player) const { return Message::Of(0, m_hub.Find<Members>()->CareerOf(player)).content; }

bool MahjongRoom::OnRoomCommand(Seat& seat, const Message& command) {
    return kCommands.TryDispatch(*this, command.type, command.content, seat);
}

void MahjongRoom::OnAssign(Seat& seat, const AssignRequest& request) {
    if (FindDealer(seat)) return;
    if (const auto refusal = TakeRefusal(seat, ClientCode::Assign)) {
        // A failed allocation is reported in two steps, first as under way and then as failed. Any
        // other refusal is sent as a failed validation.
        if (*refusal == AAR_ALLOCATE_FAIL) SendAck(seat, AAR_ALLOCATING);
        return SendAck(seat, *refusal == AAR_ALLOCATE_FAIL ? AAR_ALLOCATE_FAIL : AAR_VALIDATE_FAIL);
    }
    // The request must match one server in all its terms, and the time for a move must be one of
    // those that the server lists.
    const auto server = std::ranges::find_if(m_own.servers, [&](const MobileGameServerInfo& one) {
        return one.isJoinable && one.dei == request.dei && one.tai == request.tai && one.rounds == request.rounds &&
               one.enableChangeCard == request.changeCards && std::ranges::count(one.time, request.turnSeconds) > 0 &&
               Affords(one, seat.player.Money());
    });
    if (server == m_own.servers.end() || IsForFriends()) return SendAck(seat, AAR_VALIDATE_FAIL);

    SendAck(seat, AAR_ALLOCATING);
    const Terms terms{&*server, static_cast<std::uint8_t>(request.rounds), static_cast<std::uint8_t>(request.turnSeconds)};
    // Terms are equal only for the same server, rounds and move time, so players who chose
    // different times don't meet. The cast requires that the tables searched here are all of type
    // MahjongDealer or derived from it.
    Dealer* const open = FindOpenTable([&](Dealer& dealer) { return static_cast<MahjongDealer&>(dealer).GetTerms() == terms; });
    (open ? *open : Open<MahjongDealer>(*this, terms)).Sit(seat);
}

void MahjongRoom::OnCancel(Seat& seat, const CancelAssign& request) {
    Dealer* const dealer = FindDealer(seat);
    // Cancelling fails only once the game is being played. A player without a table gets a
    // success, as there is nothing to leave.
    const bool isTooLate = dealer && dealer->IsPlaying();
    if (dealer && !isTooLate) dealer->Leave(seat);
    seat.Send(Message::Of(ServerCode::TableQuit, TableQuitAck{request.value, isTooLate ? GQRA_CANCEL_FAILED : GQRA_CANCEL_SUCCESS}));
}

void MahjongRoom::OnQuit(Seat& seat, const MjGameQuitReq&) { Resign(seat); }

void MahjongRoom::OnOpen(Seat& seat, const FriendStakes& stakes) {
    const auto server = std::ranges::find_if(
        m_own.servers, [&](const MobileGameServerInfo& one) { return one.isJoinable && one.dei == stakes.dei && one.tai == stakes.tai; });
    FriendTableAnswer answer{.stakes = stakes};
    // The order matters: the money is checked last, when it is certain that a server was found.
    if (FindDealer(seat))
        answer.result = FriendTableAnswer::AlreadySeated;
    else if (!IsForFriends() || server == m_own.servers.end() || stakes.rounds > kMostRounds)
        answer.result = FriendTableAnswer::NoSuchStakes;
    else if (!Affords(*server, seat.player.Money()))
        answer.result = FriendTableAnswer::MoneyDoesNotFit;
    // Only a granted table gets a key. Keys have six digits and are drawn again while a friends'
    // table in use has the same one.
    const bool isGranted = answer.result == FriendTableAnswer::Ok;
    while (isGranted && (!answer.key || FindFriends(answer.key))) answer.key = m_keys.Between(100000, 999999);

    seat.Send(Message::Of(ServerCode::FriendTableOpened, answer));
    if (!isGranted) return;
    // The request has no move time, so the first one of the server applies.
    const Terms terms{&*server, stakes.rounds, static_cast<std::uint8_t>(server->time.front())};
    Open<FriendsDealer>(*this, terms, answer.key, seat.player).Sit(seat);
}

void MahjongRoom::OnEnter(Seat& seat, const RoomKey& key) {
    FriendsDealer* const table = FindFriends(key.key);
    // An unknown key is answered with empty stakes. The checks below look at the table only after
    // they have ruled out that it is missing.
    FriendTableAnswer answer{.key = key.key, .stakes = table ? table->Stakes() : FriendStakes()};
    if (FindDealer(seat))
        answer.result = FriendTableAnswer::AlreadySeated;
    else if (!table)
        answer.result = FriendTableAnswer::NoSuchTable;
    else if (!table->HasRoom())
        answer.result = FriendTableAnswer::TableIsFull;
    else if (!Affords(*table->GetTerms().server, seat.player.Money()))
        answer.result = FriendTableAnswer::MoneyDoesNotFit;

    seat.Send(Message::Of(ServerCode::FriendTableEntered, answer));
    if (answer.result == FriendTableAnswer::Ok) table->Sit(seat);
}

FriendsDealer* MahjongRoom::FindFriends(std::uint32_t key) const {
    for (const auto& dealer : Dealers()) {
        auto* const table = dynamic_cast<FriendsDealer*>(dealer.get());
        // A deserted table counts as gone: nobody can enter it any more, and OnOpen may give its
        // key to a new one.
        if (table && table->Key() == key && !table->IsDeserted()) return table;
    }
    return nullptr;
}

}

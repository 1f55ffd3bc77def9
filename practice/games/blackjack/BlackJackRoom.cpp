/*
 * Admits players by their money and leads them to a blackjack table in two steps. A request for a
 * seat only enters the client in m_promised; when the client then reports that it shows the table,
 * FindTable picks or opens one and its dealer seats the player. Leaving, or asking for a seat
 * again, cancels the promise and gives up the current table.
 */
#include "practice/Hub.h"
#include "practice/games/blackjack/BlackJackDealer.h"
#include "practice/games/table/TableRoom.h"

namespace practice::blackjack {
namespace {

/// A room that promises a seat when the client requests one, but seats the player only when the client shows the table. Before that, they
/// would miss what happens there.
class BlackJackRoom : public TableRoom {
public:
    BlackJackRoom(Hub& hub, const Game& game, const Theme& theme) : TableRoom(hub, game, theme) {
        theme.ReadOwn(m_own);
        hub.world.Read("blackjackPayouts", m_payouts);
        // ChooseBet divides by betMin, and Bet uses 0 for a pass, so the lowest bet has to be
        // above 0.
        if (m_own.setting.betMin == 0) throw std::invalid_argument("\"" + theme.name + "\" needs a betMin");
    }

    Pv2::UserJoinGameResult Admit(const Player& player) const override {
        return AdmitBetween(player, m_own.setting.minMoney, m_own.setting.maxMoney);
    }

    Velkor::SharedBuffer CustomStatus() const override { return StatusOf(m_own.setting); }

    // The set holds plain pointers, so a seat must be taken out before it goes away.
    void OnLeft(Seat& seat) override {
        m_promised.erase(&seat);
        TableRoom::OnLeft(seat);
    }

private:
    bool EndsShow(const Message& command) const override { return command.type == BJ_U2G_ENTER; }

    // BJ_U2G_ENTER has two uses. Erasing succeeds only for a promised seat, which is then seated;
    // otherwise this returns false, and the command can count as the end of a show.
    bool OnRoomCommand(Seat& seat, const Message& command) override {
        if (command.type == BJ_U2G_PLAYER_DATA)
            TellLimits(seat);
        else if (command.type == BJ_U2G_ALLOCATE)
            Allocate(seat);
        else if (command.type == BJ_U2G_LEAVE)
            LeaveTable(seat);
        else if (command.type == BJ_U2G_ENTER && m_promised.erase(&seat))
            FindTable(seat.player).Enter(seat);
        else
            return false;
        return true;
    }

    void TellLimits(Seat& seat) const {
        const ThemePlayerInfo info{m_own.grade, static_cast<std::int32_t>(m_own.setting.betMin),
                                   static_cast<std::int32_t>(m_own.setting.betMax)};
        seat.Send(Message::Of(BJ_G2U_THEME_PLAYER_DATA_NOTIFY, info));
    }

    void Allocate(Seat& seat) {
        LeaveTable(seat);
        AllocatedResult answer{seat.player.Money() < m_own.setting.betMin ? AllocatedResult::kTooPoor : AllocatedResult::kSeated};
        // A refusal replaces the answer, so a promise is made only if neither the money nor a
        // refusal stands against it.
        if (const auto refusal = TakeRefusal(seat, BJ_U2G_ALLOCATE)) answer.result = static_cast<std::uint8_t>(*refusal);
        if (answer.result == AllocatedResult::kSeated) m_promised.insert(&seat);
        seat.Send(Message::Of(BJ_G2U_ALLOCATED_ACK, answer));
    }

    void LeaveTable(Seat& seat) {
        m_promised.erase(&seat);
        Resign(seat);
    }

    BlackJackDealer& FindTable(const Player& player) {
        // If the player has left a table in the middle of a hand, it may still be played there. At that table, they would sit twice.
        const auto isNew = [&](Dealer& dealer) { return std::ranges::count(dealer.AllChairs(), &player, &Chair::player) == 0; };
        // The cast holds because this room opens no other kind of dealer.
        if (Dealer* const open = FindOpenTable(isNew)) return static_cast<BlackJackDealer&>(*open);
        return Open<BlackJackDealer>(*this, m_own, m_payouts, ++m_lastNumber);
    }

    RoomSettings m_own;
    Payouts m_payouts;
    std::set<const Seat*> m_promised;
    std::uint32_t m_lastNumber = 0;
};

const Room::Kind s_kind = Room::Kind::Of<BlackJackRoom>("BlackJack");

}
}

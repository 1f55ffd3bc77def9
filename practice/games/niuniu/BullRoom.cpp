/*
 * Handles the room's commands for getting, cancelling and leaving a table, and hands the seats
 * over to `BullDealer`. A request must first pass `Examine`. Then the seat goes to the first table
 * that takes it in the role it asks for, or to a new table. Cancelling, leaving the table and
 * leaving the room all go through `BullDealer::Release`, which makes the table forget the seat.
 * The limits and bets in `m_own` are read once, and each table gets them when it opens.
 */
#include "games/niuniu/wire/Codes.h"
#include "practice/games/niuniu/BullDealer.h"

namespace practice::niuniu {
namespace {

using namespace NiuNiu;

/// Seats each player at a table with other players, if possible. Preset cards are five for the banker, and then five for each of the
/// others, chair by chair around the table, beginning at the first chair that isn't a bot's.
class BullRoom : public TableRoom {
public:
    BullRoom(Hub& hub, const Game& game, const Theme& theme) : TableRoom(hub, game, theme) { theme.ReadOwn(m_own); }

    Velkor::SharedBuffer CustomStatus() const override {
        // A status given by the theme takes precedence over the one built from the settings.
        if (!m_theme.custom.empty()) return TableRoom::CustomStatus();
        return StatusOf(m_own.setting);
    }

    Pv2::UserJoinGameResult Admit(const Player& player) const override {
        return AdmitBetween(player, m_own.setting.minGate, m_own.setting.maxGate);
    }

    void OnLeft(Seat& seat) override {
        // The table keeps plain pointers to its seats, so it must let go of this one before the
        // base class deals with the departure.
        if (auto* const dealer = DealerOf<BullDealer>(seat)) dealer->Release(seat);
        TableRoom::OnLeft(seat);
    }

private:
    bool EndsShow(const Message& command) const override { return command.type == NIU_NIU_U2G_END_GAME_ROUND_OK; }

    bool OnRoomCommand(Seat& seat, const Message& command) override {
        Velkor::MemoryReader reader = command.Read();
        if (command.type == NIU_NIU_U2G_REQUEST_ALLOCATED) {
            RequestAllocated request;
            Velkor::ReadFields(reader, request);
            Allocate(seat, request);
        } else if (command.type == NIU_NIU_U2G_REQUEST_LEAVE) {
            LeaveTable(seat, reader.ReadUint32());
        } else if (command.type == NIU_NIU_U2G_CANCEL_ALLOCATED) {
            auto* const dealer = DealerOf<BullDealer>(seat);
            if (dealer) dealer->Release(seat);
            // After `Release`, the pointer is only compared with null and no longer followed.
            seat.Send(Message::Of(NIU_NIU_G2U_CANCEL_ALLOCATED_ACK, CancelResult{dealer != nullptr}));
        } else {
            return false;
        }
        return true;
    }

    AllocatedResult::Result Examine(const Seat& seat, const RequestAllocated& request) const {
        if (const auto refusal = TakeRefusal(seat, NIU_NIU_U2G_REQUEST_ALLOCATED)) return static_cast<AllocatedResult::Result>(*refusal);
        if (!request.isAuto) return AllocatedResult::NotAutomatic;
        if (request.roomIndex != 0) return AllocatedResult::WrongRoom;
        // Keeps a seat from being at two tables at once.
        if (FindDealer(seat)) return AllocatedResult::Failed;
        // Whoever asks to be the banker needs the banker's limit, not just the lowest bet.
        return seat.player.Money() < m_own.MoneyFor(request.isBanker) ? AllocatedResult::TooPoor : AllocatedResult::Seated;
    }

    void Allocate(Seat& seat, const RequestAllocated& request) {
        if (const auto result = Examine(seat, request); result != AllocatedResult::Seated)
            return seat.Send(Message::Of(NIU_NIU_G2U_ALLOCATED_ACK, AllocatedResult{result}));
        for (const auto& table : Dealers()) {
            // A table that has an own banker is passed over if this player wants to be the banker
            // too.
            if (auto& dealer = static_cast<BullDealer&>(*table); dealer.Takes(request.isBanker))
                return dealer.Welcome(seat, request.isBanker);
        }
        Open<BullDealer>(*this, m_own).Welcome(seat, request.isBanker);
    }

    void LeaveTable(Seat& seat, std::uint32_t index) {
        auto* const dealer = DealerOf<BullDealer>(seat);
        // The answer is worked out first, because it needs the table's index and `Release` may
        // take away the table's last guest.
        const LeaveResult answer{!dealer                    ? LeaveResult::NotAtTable
                                 : dealer->Index() == index ? LeaveResult::Left
                                                            : LeaveResult::WrongTable};
        if (dealer) dealer->Release(seat);
        seat.Send(Message::Of(NIU_NIU_G2U_LEAVE_ACK, answer));
    }

    Terms m_own;
};

const Room::Kind s_kind = Room::Kind::Of<BullRoom>("NiuNiu");

}
}

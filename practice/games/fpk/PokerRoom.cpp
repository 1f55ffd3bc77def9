/*
 * Opens a video-poker machine for a player on request, and registers the room kind and its check
 * of preset cards. OnRoomCommand() first asks whether a refusal is due. An open request is then
 * answered even if the player already has a machine, and a bet that isn't refused is passed on.
 */
#include "practice/games/fpk/PokerMachine.h"

namespace practice::fpk {
namespace {

/// A room where each player gets a machine when they request one.
class PokerRoom : public TableRoom {
public:
    PokerRoom(Hub& hub, const Game& game, const Theme& theme) : TableRoom(hub, game, theme) { theme.ReadOwn(m_own); }

    Velkor::SharedBuffer CustomStatus() const override {
        return StatusOf(FPK_GAME_CUSTOM_INFO{m_own.kind, m_theme.setting.minMoney, m_theme.setting.maxMoney, m_own.level});
    }

private:
    bool OnRoomCommand(Seat& seat, const Message& command) override {
        if (command.type != U2G_AUTO_OPEN && command.type != U2G_BET) return false;
        const auto refusal = TakeRefusal(seat, command.type);
        const auto reason = static_cast<std::uint8_t>(refusal.value_or(0));
        if (command.type == U2G_BET) {
            if (refusal) seat.Send(Message::Of(G2U_ERROR, FPK_ERROR{reason}));
            return refusal.has_value();
        }
        if (reason == 0 && !FindDealer(seat)) Open<PokerMachine>(*this, m_own).Sit(seat);
        seat.Send(Message::Of(G2U_OPEN_ACK, FPK_ARCADE_ACK{reason}));
        return true;
    }

    // The machines get a reference to these settings, which must therefore stay in place while a
    // machine is open.
    PokerSettings m_own;
};

const Room::Kind s_kind = Room::Kind::Of<PokerRoom>("FPK");
const LaidCheck s_check("FPK", [](std::string cards, Chance& chance) {
    Stack(NumberedDeck(Machine::kPlainCards + kJokers), chance, cards, Machine::ReadCard);
});

}
}

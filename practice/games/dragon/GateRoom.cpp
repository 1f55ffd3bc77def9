#include "practice/games/dragon/GateMachine.h"

#include "net/PlatformGames.h"

namespace practice::dragon {
namespace {

/// A room where each player gets a machine as soon as they join.
class GateRoom : public TableRoom {
public:
    GateRoom(Hub& hub, const Game& game, const Theme& theme) : TableRoom(hub, game, theme) { theme.ReadOwn(m_own); }

    void OnJoined(Seat& seat) override { Open<GateMachine>(*this, m_own, m_boxes[seat.player.account.id]).Sit(seat); }

    Velkor::SharedBuffer CustomStatus() const override {
        const Pv2::Poker::ExServerInfo server{m_theme.id, Pv2::PlatformGame::DragonGate, 0, m_game.name, m_theme.title};
        return StatusOf(DSCustomStatus{m_own.kind, m_theme.setting.minMoney, m_theme.setting.maxMoney, m_own.order, m_own.order, server});
    }

private:
    bool EndsShow(const Message& command) const override { return command.type == Code::Bet; }
    std::uint64_t ShowTime() const override { return 1500; }  // how long the client shows a lost bet

    // Only handles requests that a fault refuses. All others go to the machine.
    bool OnRoomCommand(Seat& seat, const Message& command) override {
        const std::uint8_t type = command.type;
        if ((type != Code::Bet && type != Code::Deal && type != Code::LastCard) || !TakeRefusal(seat, type)) return false;
        seat.Send(type == Code::Bet    ? Message::Of(type, ArcadeBetResult{})
                  : type == Code::Deal ? Message::Of(type, ArcadeDealResult{})
                                       : Message::Of(type, ArcadeGameResult{GameResult::Refused}));
        return true;
    }

    GateSettings m_own;
    std::map<std::uint32_t, BonusPlayerData> m_boxes;  // by account
};

const Room::Kind s_kind = Room::Kind::Of<GateRoom>("DragonShoot");
const LaidCheck s_check("DragonShoot", [](std::string cards, Chance& chance) {
    Stack(NumberedDeck(Machine::kPlainCards), chance, cards, Machine::ReadCard);
});

}
}

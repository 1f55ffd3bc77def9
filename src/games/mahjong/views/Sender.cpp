/*
 * Packs each move into a record with `GameID` and hands it on as the event `kSendCommand`; a tile
 * goes along only where the move names one, not with a claim or a pass.
 */
#include "games/mahjong/views/Sender.h"

#include "games/mahjong/data/Game.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/wire/MoveRecords.h"

namespace LumoMJ {

void SendData(const Pv2::Command& command) { engine::Events::Send(PlayEvent::kSendCommand, command); }

void MoveSender::Pass() const { SendData({m_codes.pass, Tw16::MjUserGamePass{GameID, {}}}); }

void MoveSender::SendTile(std::uint8_t code, Mj::Tile tile) { SendData({code, Tw16::MjClientPlayCard{GameID, tile}}); }

void MoveSender::SendClaim(std::uint8_t code) { SendData({code, Tw16::MjClientPlayPermission{GameID}}); }

}

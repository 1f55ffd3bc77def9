#pragma once
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/Tile.h"
#include "net/Command.h"

namespace LumoMJ {

/// Passes a command to the play stage, which sends it at once.
void SendData(const Pv2::Command& command);

/// Sends the local player's moves. The codes depend on the kind of table.
class MoveSender {
public:
    explicit MoveSender(const Mj::MoveCodes& codes) : m_codes(codes) {}

    void Throw(Mj::Tile tile) const { SendTile(m_codes.discard, tile); }
    void Tin(Mj::Tile tile) const { SendTile(m_codes.tin, tile); }
    void Eat(Mj::Tile claimed, int type) const { SendTile(m_codes.eat, Mj::ChowWord(claimed, type)); }
    void OnGon(Mj::Tile tile) const { SendTile(m_codes.onGon, tile); }
    void Pon() const { SendClaim(m_codes.pon); }
    void MinGon() const { SendClaim(m_codes.minGon); }
    void Hu() const { SendClaim(m_codes.win); }
    void Pass() const;

private:
    static void SendTile(std::uint8_t code, Mj::Tile tile);
    static void SendClaim(std::uint8_t code);

    const Mj::MoveCodes& m_codes;
};

}

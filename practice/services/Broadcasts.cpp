/*
 * Builds marquee messages from coloured pieces of text and sends them to the players. OnBroadcast,
 * OnRound and AnnounceJackPot only compose the pieces; Announce does the sending. It sends one
 * message to everybody who is online and a second one to the seats of the rooms that belong to the
 * given game.
 */
#include "practice/services/Broadcasts.h"

#include "practice/Hub.h"

namespace practice {
namespace {

using enum Pv2::MsgColor;

constexpr int kPassType = 19;
constexpr std::uint32_t kFontSize = 26;

struct Colour {
    Pv2::MsgColor number;
    std::uint32_t rgb;
};
constexpr Colour kColours[] = {{White, 0xFFFFFF}, {Red, 0xFF0000},  {Orange, 0xFFA500}, {Yellow, 0xFFFF00},
                               {Green, 0x00FF00}, {Cyan, 0x00FFFF}, {Magenta, 0xFF00FF}};

// Adds up the differences of the three channels and takes the smallest sum; on a tie, the earlier
// entry of kColours wins. For 0xFF8000, the sums are 128 for Red, 37 for Orange and 127 for
// Yellow, so the result is Orange.
Pv2::MsgColor Nearest(std::uint32_t rgb) {
    const auto distance = [rgb](const Colour& colour) {
        int sum = 0;
        for (const int shift : {0, 8, 16})
            sum += std::abs(static_cast<int>(rgb >> shift & 0xFF) - static_cast<int>(colour.rgb >> shift & 0xFF));
        return sum;
    };
    return std::ranges::min_element(kColours, {}, distance)->number;
}

const Module::Kind s_kind = Module::Kind::Of<Broadcasts>("broadcasts");

}

Broadcasts::Broadcasts(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::PokerClub, 70}) { hub.world.Read("broadcasts", m_settings); }

void Broadcasts::Announce(const std::vector<Piece>& line, std::uint32_t gameId) const {
    Pv2::BroadcastMessage message;
    message.targetId = 0;
    // With a game, the message to everybody leaves out the flag for tables. Otherwise, tables of
    // other games would show it too.
    message.show = Pv2::kShowInLobby | Pv2::kShowOnPages | (gameId ? 0 : Pv2::kShowAtTables);
    for (const Piece& piece : line) message.units.push_back({piece.colour, piece.text, kFontSize});
    for (Player* player : m_hub.Online()) Send(*player, Message::Of(Pv2::BroadcastCode::Message, message));

    // The same text goes out again for tables only, to each seat in the rooms of this game.
    message.targetId = static_cast<std::uint16_t>(gameId);
    message.show = Pv2::kShowAtTables;
    for (const auto& [theme, room] : m_hub.rooms) {
        if (room->GameId() != gameId) continue;
        for (Seat* seat : room->Seats()) m_hub.exchange.SendPass(*seat, kPassType, Message::Of(Pv2::BroadcastCode::Message, message));
    }
}

void Broadcasts::AnnounceJackPot(const Player& winner, const std::wstring& place, std::uint32_t coins) const {
    Announce({{Red, L"彩金開出！"},
              {Yellow, winner.account.nickname},
              {White, L" 在 " + place + L" 抱走 "},
              {Magenta, std::to_wstring(coins) + L" ｉ幣"}});
}

void Broadcasts::OnBroadcast(const std::wstring& text, std::uint32_t colour) { Announce({{Nearest(colour), text}}); }

void Broadcasts::OnRound(const Round& round) {
    const Room* const room = m_hub.FindRoom([&](const Room& r) { return r.GetTheme().id == round.themeId; });
    // A win of exactly `bigWin` is announced. A round whose room can't be found is ignored.
    if (!room || round.money < m_settings.bigWin) return;
    Announce({{White, L"恭喜 "},
              {Yellow, round.player.account.nickname},
              {White, L" 在 "},
              {Green, room->GetTheme().title},
              {White, L" 贏得 "},
              {Orange, std::to_wstring(round.money) + L" ｉ幣"}},
             room->GameId());
}

}

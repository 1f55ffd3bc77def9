/*
 * Decides who may enter a room, sums the room up in one record, and settles what is left to do
 * when a seat goes.
 */
#include "practice/Room.h"

#include "practice/Hub.h"
#include "practice/services/Mail.h"

namespace practice {

Pv2::UserJoinGameResult Room::Admit(const Player& player) const {
    if (m_seats.size() >= m_theme.maxPlayers) return Pv2::USER_JOIN_GAME_THEME_IS_FULL;
    if (player.Money() < m_theme.setting.minMoney) return Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM;
    // A maximum of 0 means that there is no upper limit.
    if (m_theme.setting.maxMoney && player.Money() > m_theme.setting.maxMoney) return Pv2::USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM;
    return Pv2::USER_JOIN_GAME_SUCCESS;
}

Pv2::ThemeInfo Room::Info() const {
    Pv2::ThemeInfo info;
    info.themeName = m_theme.name;
    info.themeTitle = m_theme.title;
    info.themeDesc = m_theme.description;
    info.maxPlayers = m_theme.maxPlayers;
    info.numPlayers = static_cast<std::uint32_t>(m_seats.size());
    info.maxRooms = m_theme.maxRooms;
    info.gameServerType = m_theme.serverType;
    info.customStatus = CustomStatus();
    return info;
}

// The seat leaves the list first, so that nothing that OnLeft sends to the listed seats reaches
// it. The letter comes last, so that it includes coins that OnLeft still adds to `unshown`.
void Room::Remove(Seat& seat) {
    std::erase(m_seats, &seat);
    OnLeft(seat);
    TellUnshown(seat);
}

void Room::TellUnshown(Seat& seat) const { m_hub.Find<Mail>()->TellOfTable(seat.player, m_theme.title, std::exchange(seat.unshown, 0)); }

}

/*
 * Sends notices to the players who are online at the moment of the call; nobody who arrives later
 * gets them.
 */
#include "practice/Announcements.h"

#include "net/link/LinkCommands.h"
#include "net/records/BaseRecords.h"
#include "practice/Hub.h"

namespace practice {

void Announce(Hub& hub, const std::wstring& text, bool byAdministrator) {
    constexpr std::uint32_t kEverybody = 1;
    const auto service = static_cast<std::uint8_t>(byAdministrator ? Pv2::ServiceType::Admin : Pv2::ServiceType::Message);
    const Pv2::AnnounceContent content{.name = L"公告", .scope = kEverybody, .text = text};
    for (Player* player : hub.Online()) player->Send(Message::Of(Pv2::B2U_SERVICE_ANNOUNCE, service, content));
}

// Every online player gets the command, and `parameter` names the room it is meant for. An unknown
// theme makes `GetRoom` throw before anything is sent.
void Proclaim(Hub& hub, const std::string& theme, const std::wstring& text) {
    const Pv2::Proclaim content{.text = text, .parameter = hub.GetRoom(theme).GetTheme().id};
    for (Player* player : hub.Online()) player->Send(Message::Of(Pv2::B2U_GAME_PROCLAIM, content));
}

}

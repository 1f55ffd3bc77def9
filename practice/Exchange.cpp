/*
 * Routes commands between players and handlers by address. Requests enter through `OnCommand` or
 * `OnPassCommand`, which find the handler and unwrap the inner command. Answers leave through
 * `Send` or `SendPass`, where `Worsen` applies a fault before the answer is wrapped. Services in
 * `m_off` neither receive nor send, but pass commands don't depend on that set.
 */
#include "practice/Exchange.h"

#include "net/link/LinkCommands.h"
#include "net/records/BaseRecords.h"
#include "practice/Hub.h"

namespace practice {

using Pv2::ServiceType;

void Exchange::Serve(Address address, Handler handler) {
    m_services.insert(address.service);
    m_handlers.emplace(address, std::move(handler));
}

// Unlike `Serve`, a second handler for the same type replaces the first.
void Exchange::ServePass(int type, PassHandler handler) { m_passHandlers[type] = std::move(handler); }

void Exchange::Clear() {
    m_handlers.clear();
    m_passHandlers.clear();
}

void Exchange::Send(Player& player, Address address, const Message& command) const {
    if (!player.IsOnline() || m_off.contains(address.service)) return;
    // Faults are applied to the bare command, so they match its own number and cut its own
    // content, not the wrapper's.
    const auto sent = Worsen(player, address, command);
    if (!sent) return;
    player.SendFromService(address.service,
                           address.outer == Address::kBare ? *sent : Message::Of(static_cast<std::uint8_t>(address.outer), *sent));
}

void Exchange::SendPass(Seat& seat, int type, const Message& command) const {
    if (!seat.IsHere()) return;
    if (const auto sent = Worsen(seat.player, Address::Pass(type), command))
        seat.SendPass(Message::Of(static_cast<std::uint8_t>(type), *sent));
}

std::optional<Message> Exchange::Worsen(const Player& player, Address address, Message command) const {
    const auto fault = m_hub.faults.TakeForAnswer(address, player.account.name, command.type);
    if (fault && fault->kind == ServiceFault::Lose) return std::nullopt;
    // The delay is handed on as a connection fault for this player's next frame from "base", while
    // the command itself is returned unchanged.
    if (fault && fault->kind == ServiceFault::Delay)
        m_hub.faults.Add(Fault{Fault::Delay, fault->value, "base", Fault::kAnyCommand, player.account.name});
    // The minimum keeps a short command from being padded: 10 bytes with a `value` of 24 stay 10.
    if (fault && fault->kind == ServiceFault::CutShort) command.content.resize(std::min<std::size_t>(command.content.size(), fault->value));
    return command;
}

void Exchange::Switch(ServiceType service, bool isOn) {
    if (isOn)
        m_off.erase(service);
    else
        m_off.insert(service);
    // `SendState` reads `m_off`, so the set has to be changed first.
    for (Player* player : m_hub.Online()) SendState(*player, service);
}

void Exchange::SendState(Player& player, ServiceType service) const {
    const auto state = m_off.contains(service) ? Pv2::ServiceUserState::NotAvailable : Pv2::ServiceUserState::Available;
    player.Send(Message::Of(Pv2::B2U_SERVICE_STATE, Pv2::ServiceInfo{service, state}));
}

void Exchange::OnArrived(Player& player) {
    for (const ServiceType service : m_services) SendState(player, service);
}

void Exchange::OnGone(const Player& player) {
    // The timer's work refers to the player, so it must not outlive the session. A player without
    // an entry yields an empty node, and nothing happens.
    if (auto entry = m_listening.extract(&player)) m_hub.loop.Cancel(entry.mapped());
}

void Exchange::OnCommand(Player& player, ServiceType service, const Message& command) {
    ++m_requests;
    if (m_off.contains(service)) return;
    const bool isLobby = service == ServiceType::Poker || service == ServiceType::PokerOperation || service == ServiceType::ZynMission;
    // The entry stays after the timer has fired, so modules are told only once until `OnGone`
    // removes it.
    if (isLobby && !m_listening.contains(&player))
        m_listening[&player] = m_hub.loop.After(1000, [this, &player] { m_hub.Tell([&](Module& module) { module.OnListening(player); }); });

    // An exact address takes the command alone and gets the message inside it. Otherwise, all
    // handlers of the bare service get the command as it came.
    if (const auto part = m_handlers.find({service, command.type}); part != m_handlers.end())
        return part->second(player, command.Read().ReadObject<Message>());
    for (auto [bare, end] = m_handlers.equal_range({service}); bare != end; ++bare) bare->second(player, command);
}

bool Exchange::OnPassCommand(Seat& seat, const Message& command) {
    ++m_requests;
    const auto handler = m_passHandlers.find(command.type);
    if (handler == m_passHandlers.end()) return false;
    handler->second(seat, command.Read().ReadObject<Message>());
    return true;
}

}

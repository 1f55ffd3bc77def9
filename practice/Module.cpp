/*
 * Connects modules to the exchange. The constructors register `OnCommand` for one address or pass
 * type, and `Send` puts the same address or type on outgoing commands, so derived classes handle
 * bare commands only.
 */
#include "practice/Module.h"

#include "practice/Hub.h"

namespace practice {

ServicePart::ServicePart(Hub& hub, Address address) : Module(hub), m_address(address) {
    // The callback keeps `this`, so the module must stay at its address. `OnCommand` is still pure
    // virtual here: no command may arrive before the derived constructor has finished.
    hub.exchange.Serve(address, [this](Player& player, const Message& command) { OnCommand(player, command); });
}

void ServicePart::Send(Player& player, const Message& command) const { m_hub.exchange.Send(player, m_address, command); }

std::uint32_t ServicePart::NextSerial() const { return m_hub.exchange.NextSerial(); }

std::optional<std::uint32_t> ServicePart::Refusal(const Player& player, int answer) const {
    return m_hub.faults.TakeRefusal(m_address, player.account.name, answer);
}

PassPart::PassPart(Hub& hub, int passType) : Module(hub), m_passType(passType) {
    hub.exchange.ServePass(passType, [this](Seat& seat, const Message& command) { OnCommand(seat, command); });
}

void PassPart::Send(Seat& seat, const Message& command) const { m_hub.exchange.SendPass(seat, m_passType, command); }

std::optional<std::uint32_t> PassPart::Refusal(const Player& player, int answer) const {
    return m_hub.faults.TakeRefusal(Address::Pass(m_passType), player.account.name, answer);
}

}

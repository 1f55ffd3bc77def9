#pragma once
#include <optional>
#include "practice/Address.h"
#include "practice/Player.h"

namespace practice {

/// Carries commands between the client's models and the platform's modules. It unwraps requests, wraps answers, and applies faults.
class Exchange {
public:
    using Handler = std::function<void(Player&, const Message&)>;
    using PassHandler = std::function<void(Seat&, const Message&)>;

    explicit Exchange(Hub& hub) : m_hub(hub) {}

    /// Calls `handler` for each command that arrives at this address. An address whose `outer` is `kBare` gets all commands of its service
    /// that no other address takes. Such an address may have several handlers, which all get these commands.
    void Serve(Address address, Handler handler);
    void ServePass(int type, PassHandler handler);
    void Clear();

    void Send(Player& player, Address address, const Message& command) const;  // does nothing while the service is switched off
    void SendPass(Seat& seat, int type, const Message& command) const;
    std::uint32_t NextSerial() { return ++m_serial; }  // new number for a list that is sent with SendParts

    void Switch(Pv2::ServiceType service, bool isOn);
    std::uint64_t NumRequests() const { return m_requests; }  // service commands and pass commands received so far

    void OnArrived(Player& player);
    void OnGone(const Player& player);
    void OnCommand(Player& player, Pv2::ServiceType service, const Message& command);
    bool OnPassCommand(Seat& seat, const Message& command);  // returns false if no module takes the command, so that the room gets it

private:
    void SendState(Player& player, Pv2::ServiceType service) const;
    std::optional<Message> Worsen(const Player& player, Address address, Message command) const;

    Hub& m_hub;
    std::multimap<Address, Handler> m_handlers;
    std::map<int, PassHandler> m_passHandlers;
    std::set<Pv2::ServiceType> m_services, m_off;
    // Players whose lobby has sent a request in this session. A second after the first request, the timer calls Module::OnListening,
    // because the client's models are ready then.
    std::map<const Player*, Loop::Timer> m_listening;
    std::uint32_t m_serial = 0;
    std::uint64_t m_requests = 0;
};

}

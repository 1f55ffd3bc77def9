#pragma once
#include <optional>
#include "practice/Address.h"
#include "practice/Player.h"

namespace practice {

/// Connects the client's models with the modules behind them: unwraps and wraps their commands, and lets faults happen to them.
class Exchange {
public:
    using Handler = std::function<void(Player&, const Message&)>;
    using PassHandler = std::function<void(Seat&, const Message&)>;

    explicit Exchange(Hub& hub) : m_hub(hub) {}

    /// A bare address gets what no other address of its service takes; it may have several handlers, and each hears all of that.
    void Serve(Address address, Handler handler);
    void ServePass(int type, PassHandler handler);
    void Clear();

    void Send(Player& player, Address address, const Message& command) const;  // nothing while the service is off
    void SendPass(Seat& seat, int type, const Message& command) const;
    std::uint32_t NextSerial() { return ++m_serial; }  // for SendParts

    void Switch(Pv2::ServiceType service, bool isOn);
    std::uint64_t NumRequests() const { return m_requests; }  // of services and passed ones, so far

    void OnArrived(Player& player);
    void OnGone(const Player& player);
    void OnCommand(Player& player, Pv2::ServiceType service, const Message& command);
    bool OnPassCommand(Seat& seat, const Message& command);  // false: it is for the room

private:
    void SendState(Player& player, Pv2::ServiceType service) const;
    std::optional<Message> Worsen(const Player& player, Address address, Message command) const;

    Hub& m_hub;
    std::multimap<Address, Handler> m_handlers;
    std::map<int, PassHandler> m_passHandlers;
    std::set<Pv2::ServiceType> m_services, m_off;
    std::map<const Player*, Loop::Timer> m_listening;  // whose lobby has spoken in this stay
    std::uint32_t m_serial = 0;
    std::uint64_t m_requests = 0;
};

}

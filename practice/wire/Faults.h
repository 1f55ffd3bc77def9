#pragma once
#include <optional>
#include <vector>

#include "practice/Fault.h"

namespace practice {

/// The faults that wait for their moment.
class Faults {
public:
    void Add(Fault fault) { m_faults.push_back(std::move(fault)); }
    void Add(ServiceFault fault) { m_serviceFaults.push_back(std::move(fault)); }
    void Add(GameFault fault) { m_gameFaults.push_back(std::move(fault)); }
    void Clear();

    /// The answer that a server must give in place of yes.
    std::optional<std::uint32_t> TakeRefusal(const std::string& server, const std::string& user, int command);
    /// What happens to this frame, except refusals.
    std::optional<Fault> TakeForFrame(const std::string& server, const std::string& user, int command);

    /// Whether this request is never dealt with.
    bool TakeIgnored(const std::string& server, const std::string& user, int command);

    // The same for the answers of services.
    std::optional<std::uint32_t> TakeRefusal(Address address, const std::string& user, int command);
    std::optional<ServiceFault> TakeForAnswer(Address address, const std::string& user, int command);

    /// For a command of a game: either the refusal of a seat, or what happens to it.
    std::optional<GameFault> TakeForGame(bool refusal, const std::string& game, const std::string& user, int command);

private:
    std::vector<Fault> m_faults;
    std::vector<ServiceFault> m_serviceFaults;
    std::vector<GameFault> m_gameFaults;
};

}

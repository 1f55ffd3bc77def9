#pragma once
#include <optional>
#include <vector>

#include "practice/Fault.h"

namespace practice {

/// All faults that are still to happen. The `Take` functions find a fault that fits, if there is one, and count that it has happened.
class Faults {
public:
    void Add(Fault fault) { m_faults.push_back(std::move(fault)); }
    void Add(ServiceFault fault) { m_serviceFaults.push_back(std::move(fault)); }
    void Add(GameFault fault) { m_gameFaults.push_back(std::move(fault)); }
    void Clear();

    /// Returns the result with which a server must refuse a request. `command` is the number of its answer.
    std::optional<std::uint32_t> TakeRefusal(const std::string& server, const std::string& user, int command);
    /// Returns what happens to a frame that is sent.
    std::optional<Fault> TakeForFrame(const std::string& server, const std::string& user, int command);

    /// True if the server must ignore this request.
    bool TakeIgnored(const std::string& server, const std::string& user, int command);

    // Faults of modules. `TakeRefusal` returns the result with which a module must refuse a request; `command` is the number of the answer.
    // `TakeForAnswer` returns what happens to a command that a module sends.
    std::optional<std::uint32_t> TakeRefusal(Address address, const std::string& user, int command);
    std::optional<ServiceFault> TakeForAnswer(Address address, const std::string& user, int command);

    /// For games. With `refusal`, returns a fault that refuses the player's request, otherwise one that happens to the game's command.
    std::optional<GameFault> TakeForGame(bool refusal, const std::string& game, const std::string& user, int command);

private:
    std::vector<Fault> m_faults;
    std::vector<ServiceFault> m_serviceFaults;
    std::vector<GameFault> m_gameFaults;
};

}

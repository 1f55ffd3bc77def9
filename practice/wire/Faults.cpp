#include "practice/wire/Faults.h"

namespace practice {
namespace {

template <class F, class Place>
std::optional<F> Take(std::vector<F>& faults, bool refusal, Place F::*where, const Place& place, const std::string& user, int command) {
    for (auto fault = faults.begin(); fault != faults.end(); ++fault) {
        if ((fault->kind == F::Refuse) != refusal || (*fault).*where != place) continue;
        if (fault->command != Fault::kAnyCommand && fault->command != command) continue;
        if (!fault->user.empty() && fault->user != user) continue;
        const F taken = *fault;
        if (fault->times && --fault->times == 0) faults.erase(fault);
        return taken;
    }
    return std::nullopt;
}

}

void Faults::Clear() {
    m_faults.clear();
    m_serviceFaults.clear();
    m_gameFaults.clear();
}

std::optional<std::uint32_t> Faults::TakeRefusal(const std::string& server, const std::string& user, int command) {
    const auto fault = Take(m_faults, true, &Fault::server, server, user, command);
    return fault ? std::optional(fault->value) : std::nullopt;
}

std::optional<Fault> Faults::TakeForFrame(const std::string& server, const std::string& user, int command) {
    return Take(m_faults, false, &Fault::server, server, user, command);
}

std::optional<std::uint32_t> Faults::TakeRefusal(Address address, const std::string& user, int command) {
    const auto fault = Take(m_serviceFaults, true, &ServiceFault::address, address, user, command);
    return fault ? std::optional(fault->value) : std::nullopt;
}

std::optional<ServiceFault> Faults::TakeForAnswer(Address address, const std::string& user, int command) {
    return Take(m_serviceFaults, false, &ServiceFault::address, address, user, command);
}

std::optional<GameFault> Faults::TakeForGame(bool refusal, const std::string& game, const std::string& user, int command) {
    return Take(m_gameFaults, refusal, &GameFault::game, game, user, command);
}

}

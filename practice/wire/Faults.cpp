#include "practice/wire/Faults.h"

namespace practice {

std::optional<std::uint32_t> Faults::TakeRefusal(const std::string& server, const std::string& user, int command) {
    const auto fault = Take(true, server, user, command);
    return fault ? std::optional(fault->value) : std::nullopt;
}

std::optional<Fault> Faults::TakeForFrame(const std::string& server, const std::string& user, int command) {
    return Take(false, server, user, command);
}

std::optional<Fault> Faults::Take(bool refusal, const std::string& server, const std::string& user, int command) {
    for (auto fault = m_faults.begin(); fault != m_faults.end(); ++fault) {
        if ((fault->kind == Fault::Refuse) != refusal || fault->server != server) continue;
        if (fault->command != Fault::kAnyCommand && fault->command != command) continue;
        if (!fault->user.empty() && fault->user != user) continue;
        const Fault taken = *fault;
        if (fault->times && --fault->times == 0) m_faults.erase(fault);
        return taken;
    }
    return std::nullopt;
}

}

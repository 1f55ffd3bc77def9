#pragma once
#include <optional>
#include <vector>

#include "practice/Fault.h"

namespace practice {

/// The faults that wait for their moment.
class Faults {
public:
    void Add(Fault fault) { m_faults.push_back(std::move(fault)); }
    void Clear() { m_faults.clear(); }

    /// The answer that a server must give in place of yes.
    std::optional<std::uint32_t> TakeRefusal(const std::string& server, const std::string& user, int command);
    /// What happens to this frame, except refusals.
    std::optional<Fault> TakeForFrame(const std::string& server, const std::string& user, int command);

private:
    std::optional<Fault> Take(bool refusal, const std::string& server, const std::string& user, int command);

    std::vector<Fault> m_faults;
};

}

/*
 * Picks the faults that tests have planned, for servers, modules and games alike. The public
 * functions differ in the list they search, the kind of place they compare and the moment they ask
 * about; Take does the search for them and uses the fault up. Asking therefore changes the state,
 * so a caller should ask just once per request or frame.
 */
#include "practice/wire/Faults.h"

namespace practice {
namespace {

enum class Moment { Request, Refusal, Frame };

// Sorts the kinds by when they apply. A question about one moment thus can't use up a fault meant
// for another, such as a ShortRecord when a refusal is asked for.
Moment MomentOf(Fault::Kind kind) {
    if (kind == Fault::Ignore) return Moment::Request;
    return kind == Fault::Refuse ? Moment::Refusal : Moment::Frame;
}
Moment MomentOf(ServiceFault::Kind kind) { return kind == ServiceFault::Refuse ? Moment::Refusal : Moment::Frame; }
Moment MomentOf(GameFault::Kind kind) { return kind == GameFault::Refuse ? Moment::Refusal : Moment::Frame; }

// `where` names the member that holds the place: the server, the module's address or the game. It
// must match exactly, whereas the command and the user can be left open.
template <class F, class Place>
std::optional<F> Take(std::vector<F>& faults, Moment moment, Place F::* where, const Place& place, const std::string& user, int command) {
    // Among several that fit, the fault added first is taken.
    for (auto fault = faults.begin(); fault != faults.end(); ++fault) {
        if (MomentOf(fault->kind) != moment || (*fault).*where != place) continue;
        if (fault->command != Fault::kAnyCommand && fault->command != command) continue;
        // An empty user in the fault fits everyone.
        if (!fault->user.empty() && fault->user != user) continue;
        // Copied first, because erasing destroys the element in the list.
        const F taken = *fault;
        // With `times` at 2, the fault happens twice and is erased on the second take. At 0 it is
        // never counted down and stays until Clear.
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
    const auto fault = Take(m_faults, Moment::Refusal, &Fault::server, server, user, command);
    return fault ? std::optional(fault->value) : std::nullopt;
}

std::optional<Fault> Faults::TakeForFrame(const std::string& server, const std::string& user, int command) {
    return Take(m_faults, Moment::Frame, &Fault::server, server, user, command);
}

bool Faults::TakeIgnored(const std::string& server, const std::string& user, int command) {
    return Take(m_faults, Moment::Request, &Fault::server, server, user, command).has_value();
}

std::optional<std::uint32_t> Faults::TakeRefusal(Address address, const std::string& user, int command) {
    const auto fault = Take(m_serviceFaults, Moment::Refusal, &ServiceFault::address, address, user, command);
    return fault ? std::optional(fault->value) : std::nullopt;
}

std::optional<ServiceFault> Faults::TakeForAnswer(Address address, const std::string& user, int command) {
    return Take(m_serviceFaults, Moment::Frame, &ServiceFault::address, address, user, command);
}

std::optional<GameFault> Faults::TakeForGame(bool refusal, const std::string& game, const std::string& user, int command) {
    return Take(m_gameFaults, refusal ? Moment::Refusal : Moment::Frame, &GameFault::game, game, user, command);
}

}

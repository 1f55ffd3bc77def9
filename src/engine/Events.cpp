#include "engine/Events.h"

#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace engine {
namespace {

struct Hearer {
    std::uint64_t id;
    std::shared_ptr<std::function<bool(Events::Values)>> hear;  // null once the subscription has ended
};

struct Registry {
    std::unordered_map<std::string, std::vector<std::shared_ptr<Hearer>>> byName;
    std::unordered_map<std::uint64_t, std::string> names;
    std::uint64_t lastId = 0;
};

// Never destroyed, since subscriptions still end while the process ends.
Registry& All() {
    static auto& registry = *new Registry;
    return registry;
}

}

Subscription Events::ListenByName(std::string_view name, std::function<bool(Values)> hear) {
    auto& all = All();
    const std::uint64_t id = ++all.lastId;
    all.byName[std::string(name)].push_back(std::make_shared<Hearer>(Hearer{id, std::make_shared<decltype(hear)>(std::move(hear))}));
    all.names.emplace(id, name);
    return Subscription(id);
}

void Events::SendByName(std::string_view name, Values values) {
    const auto found = All().byName.find(std::string(name));
    if (found == All().byName.end()) return;
    const auto hearers = found->second;  // a copy, since listeners may be added and removed during the event
    for (const auto& hearer : hearers) {
        const auto hear = hearer->hear;
        if (!hear) continue;
        Velkor::ExceptionCatcher([&] {
            if (!(*hear)(values)) Velkor::Trace::WriteError("Events::Send : %s came with a payload that isn't its own", std::string(name));
        });
    }
}

void Subscription::End() {
    const std::uint64_t id = std::exchange(m_id, 0);
    if (id == 0) return;
    const auto name = All().names.find(id);
    if (name == All().names.end()) return;
    const auto found = All().byName.find(name->second);
    All().names.erase(name);
    auto& hearers = found->second;
    const auto own = std::find_if(hearers.begin(), hearers.end(), [id](const auto& hearer) { return hearer->id == id; });
    const std::shared_ptr<Hearer> gone = *own;  // kept until the end: its function may hold the last reference to another subscriber
    hearers.erase(own);
    if (hearers.empty()) All().byName.erase(found);
    gone->hear = nullptr;
}

}

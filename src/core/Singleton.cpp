#include "core/Singleton.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "core/threads/Mutex.h"

namespace Velkor::Detail {
namespace {

/// All trackers, the greatest longevity first.
class LifetimeTrackerArray {
public:
    static LifetimeTrackerArray& Instance() {
        static auto& instance = *new LifetimeTrackerArray;  // never destroyed: singletons may be created after the last tracker is gone
        return instance;
    }

    void Add(std::unique_ptr<LifetimeTracker> tracker) {
        {
            Mutex::UniqueLock lock(m_mutex);
            const auto place = std::upper_bound(m_trackers.begin(), m_trackers.end(), tracker,
                                                [](const auto& a, const auto& b) { return LifetimeTracker::LongevityGreater(*a, *b); });
            m_trackers.insert(place, std::move(tracker));
        }
        // Register one call for each tracker. Each call deletes the last tracker in the list, not necessarily the one that it was
        // registered for.
        std::atexit([] { Instance().DestroyNext(); });
    }

private:
    void DestroyNext() {
        std::unique_ptr<LifetimeTracker> next;  // deleted after unlocking: its object may use or create singletons
        Mutex::UniqueLock lock(m_mutex);
        if (m_trackers.empty()) return;
        next = std::move(m_trackers.back());
        m_trackers.pop_back();
        lock.unlock();
    }

    Mutex m_mutex;
    std::vector<std::unique_ptr<LifetimeTracker>> m_trackers;
};

}

void TrackLifetime(std::unique_ptr<LifetimeTracker> tracker) { LifetimeTrackerArray::Instance().Add(std::move(tracker)); }

}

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
        static auto& instance = *new LifetimeTrackerArray;  // never destroyed: a singleton may be made after the last one has gone
        return instance;
    }

    void Add(std::unique_ptr<LifetimeTracker> tracker) {
        {
            Mutex::UniqueLock lock(m_mutex);
            const auto place = std::upper_bound(m_trackers.begin(), m_trackers.end(), tracker,
                                                [](const auto& a, const auto& b) { return LifetimeTracker::LongevityGreater(*a, *b); });
            m_trackers.insert(place, std::move(tracker));
        }
        // One call for each tracker: each destroys the one whose turn it is then.
        std::atexit([] { Instance().DestroyNext(); });
    }

private:
    void DestroyNext() {
        std::unique_ptr<LifetimeTracker> next;  // goes outside the lock: its object may use or even make other singletons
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

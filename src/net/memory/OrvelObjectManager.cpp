/*
 * Keeps one process-wide list of objects to be destroyed at shutdown. The instance is created on
 * first use, with or without Init, and Fini deletes it; its destructor then calls Clear, which
 * cleans up what is still registered. The state makes Init and Fini take effect once.
 */
#include "net/memory/OrvelObjectManager.h"

#include <algorithm>

#include "net/link/NetResult.h"

namespace PvMobile {

OrvelObjectManager* OrvelObjectManager::_poInstance = nullptr;
OrvelObjectManager::State OrvelObjectManager::_eState = None;

bool OrvelObjectManager::Init() {
    if (_eState != None) return false;
    _eState = Initialising;
    if (!GetInstance()) return false;
    _eState = Ready;
    return true;
}

OrvelObjectManager* OrvelObjectManager::GetInstance() {
    if (!_poInstance) {
        _poInstance = new OrvelObjectManager;
        _poInstance->Initialize(nullptr);
    }
    return _poInstance;
}

bool OrvelObjectManager::Fini() {
    // A repeated call after success returns true. Without an instance, or while finalizing is
    // under way, it returns false.
    if (!_poInstance || _eState == Finalising || _eState == Finished) return _eState == Finished;
    _eState = Finalising;
    if (_poInstance->Finalize() == NET_FAILED) return false;
    _eState = Finished;
    delete _poInstance;
    _poInstance = nullptr;
    return true;
}

OrvelObjectManager::~OrvelObjectManager() { Clear(); }

int OrvelObjectManager::RegisterObject(OrvelCleanup* object) {
    if (!object) return NET_FAILED;
    std::lock_guard lock(m_mutex);
    m_objects.push_back(object);
    return NET_SUCCESS;
}

int OrvelObjectManager::UnregisterObject(OrvelCleanup* object) {
    std::lock_guard lock(m_mutex);
    const auto found = std::find(m_objects.begin(), m_objects.end(), object);
    if (!object || found == m_objects.end()) return NET_FAILED;
    m_objects.erase(found);
    return NET_SUCCESS;
}

void OrvelObjectManager::Clear() {
    std::lock_guard lock(m_mutex);
    while (!m_objects.empty()) {  // no plain loop: an object may unregister others while it is destroyed
        OrvelCleanup* object = m_objects.back();
        // Removed before Cleanup, which by default deletes the object, so the list never holds a
        // pointer to an object already destroyed.
        m_objects.pop_back();
        object->Cleanup();
    }
}

}

#pragma once
#include <deque>

#include "core/threads/Mutex.h"
#include "net/memory/OrvelObject.h"

namespace PvMobile {

/// An object that `OrvelObjectManager` can destroy.
class OrvelCleanup {
public:
    virtual ~OrvelCleanup() = default;
    virtual void Cleanup() { delete this; }
};

/// Destroys the registered objects in `Fini`, the last registered first.
class OrvelObjectManager : public OrvelObject {
public:
    static bool Init();  // returns false unless this is the first call
    static OrvelObjectManager* GetInstance();
    static bool Fini();

    const char* GetClassName() const override { return "OrvelObjectManager"; }

    // RegisterObject returns NET_FAILED for null, and UnregisterObject for an object that isn't registered.
    int RegisterObject(OrvelCleanup* object);
    int UnregisterObject(OrvelCleanup* object);
    void Clear();

    ~OrvelObjectManager() override;

private:
    enum State { None, Initialising, Ready, Finalising, Finished };

    OrvelObjectManager() = default;

    static OrvelObjectManager* _poInstance;
    static State _eState;

    Velkor::Mutex m_mutex;
    std::deque<OrvelCleanup*> m_objects;
};

}

#include "app/gateway/EventManager.h"

#include "core/Singleton.h"

namespace PvMobile {

EventManager* EventManager::Instance() { return Velkor::Singleton<EventManager>::Instance(); }

}

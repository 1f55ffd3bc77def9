/*
 * Writes store events to the log under the name in m_tracedAs, and does nothing more.
 */
#include "lobby/store/StoreCallbacks.h"

#include "core/trace/Trace.h"

namespace PvMobile {

int TracingStoreCallbacks::OnUpdateIcoins(int) {
    Trace("OnUpdateIcoins");
    return 0;
}

void TracingStoreCallbacks::Trace(const char* event) const { Velkor::Trace::WriteInfo("%s::%s()", m_tracedAs, event); }

}

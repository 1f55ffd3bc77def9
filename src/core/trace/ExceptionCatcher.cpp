/*
 * Traces an exception that `ExceptionCatcherBase::Run` has caught, with as much detail as its type
 * offers, and sets the flag that `IsCaught` returns.
 */
#include "core/trace/ExceptionCatcher.h"

#include "core/trace/Trace.h"

namespace Velkor {

void ExceptionCatcherBase::OnCatch() {
    m_caught = true;
    try {
        // Throws the current exception again just to sort it by type, so `OnCatch` may be called
        // only from a catch block. `Exception` is tried first, because it is also a
        // `std::exception`.
        throw;
    } catch (const Exception& exception) {
        OnCatchVelkorException(exception);
    } catch (const std::exception& exception) {
        OnCatchStdException(exception);
    } catch (...) {
        OnCatchUnknown();
    }
}

void ExceptionCatcherBase::OnCatchVelkorException(const Exception& exception) {
    // Held over all four lines, so that messages of other threads don't come between them.
    Mutex::UniqueLock lock(Trace::GetMutex());
    Trace::WriteError("\nERROR: Catch an Velkor Exception");
    Trace::WriteInfo("  file: %s, line: %u", exception.GetFile(), exception.GetLine());
    Trace::WriteInfo("  function: %s", exception.GetFunction());
    Trace::WriteInfo("  what: %s", exception.GetText());
}

void ExceptionCatcherBase::OnCatchStdException(const std::exception& exception) {
    Mutex::UniqueLock lock(Trace::GetMutex());
    Trace::WriteError("\nERROR: Catch a std::exception");
    Trace::WriteInfo("  what: %s", exception.what());
}

void ExceptionCatcherBase::OnCatchUnknown() { Trace::WriteError("\nERROR: Catch an unknown exception"); }

}

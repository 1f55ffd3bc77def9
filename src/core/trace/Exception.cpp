/*
 * Builds an exception's message and reports each newly constructed exception to a hook, if one is
 * set.
 */
#include "core/trace/Exception.h"

#include <utility>

#include "core/Singleton.h"
#include "core/threads/Mutex.h"

namespace Velkor {
namespace {

class ExceptionManager {
public:
    void NotifyCreate(const Exception& exception) {
        Mutex::UniqueLock lock(m_mutex);
        // Called under the lock, so once `SetCreateHook` has returned, the previous hook isn't
        // running on another thread any more.
        if (m_hook) m_hook(exception);
    }
    Exception::CreateHook SetCreateHook(Exception::CreateHook hook) {
        Mutex::UniqueLock lock(m_mutex);
        return std::exchange(m_hook, hook);
    }

private:
    Exception::CreateHook m_hook = nullptr;
    Mutex m_mutex;
};

using Manager = Singleton<ExceptionManager, 2147483653>;

}

Exception::Exception(std::uint32_t line, std::string file, std::string function, std::string text)
    : m_line(line), m_file(std::move(file)), m_function(std::move(function)), m_text(std::move(text)) {
    m_what = "File: " + m_file + ", Line: " + std::to_string(m_line) + ", What: " + m_text;
    // Comes last, so that the hook sees the finished message. Copies of an exception aren't
    // reported, since only this constructor calls the hook.
    if (ExceptionManager* manager = Manager::Instance()) manager->NotifyCreate(*this);
}

Exception::CreateHook Exception::SetCreateHook(CreateHook hook) {
    ExceptionManager* manager = Manager::Instance();
    return manager ? manager->SetCreateHook(hook) : nullptr;
}

}

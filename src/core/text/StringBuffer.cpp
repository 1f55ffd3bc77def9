#include "core/text/StringBuffer.h"

#include <algorithm>
#include <mutex>

#include "core/trace/Trace.h"

namespace Velkor {

void StringBuffer::Assign(const std::string& text) {
    if (text.size() > m_capacity) {
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteWarning("WARNING: %s - %s", "Assign", "String length overrun the buffer size");
        Trace::WriteVerbose("  length: %u, maxLength: %u", text.size(), m_capacity);
    }
    m_length = static_cast<std::uint32_t>(std::min<std::size_t>(text.size(), m_capacity));
    std::copy_n(text.data(), m_length, m_characters);
    m_characters[m_length] = '\0';
}

}

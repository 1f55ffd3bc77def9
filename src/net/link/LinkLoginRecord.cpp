#include "net/link/LinkLoginRecord.h"

#include <algorithm>

#include "core/trace/Trace.h"

namespace PvMobile {
namespace {

constexpr std::size_t kAccount = 2;
constexpr std::size_t kPassword = 19;

std::string_view Cut(std::string_view text, std::size_t most, bool secret) {
    if (text.size() <= most) return text;
    std::lock_guard lock(Velkor::Trace::GetMutex());
    Velkor::Trace::WriteWarning("String length overrun the buffer size");
    if (!secret) Velkor::Trace::WriteWarning("  inputString: %s", text);
    Velkor::Trace::WriteWarning("  length: %u, maxLength: %u", text.size(), most);
    return text.substr(0, most);
}

}

LinkLoginRecord::LinkLoginRecord(Payload payload) { std::copy_n(payload.begin(), std::min(payload.size(), kSize), m_bytes.begin()); }

void LinkLoginRecord::SetAccount(std::string_view text) { SetText(kAccount, kAccountLength + 1, Cut(text, kAccountLength, false)); }

void LinkLoginRecord::SetPassword(std::string_view text) { SetText(kPassword, kPasswordLength + 1, Cut(text, kPasswordLength, true)); }

void LinkLoginRecord::SetWebName(std::string_view name) { SetText(kAccount, kWebNameLength, Cut(name, kWebNameLength, true)); }

std::string LinkLoginRecord::GetAccount() const { return GetText(kAccount, kAccountLength + 1); }

std::string LinkLoginRecord::GetPassword() const { return GetText(kPassword, kPasswordLength + 1); }

void LinkLoginRecord::SetText(std::size_t offset, std::size_t width, std::string_view text) {
    const auto field = m_bytes.begin() + offset;
    std::fill(std::copy(text.begin(), text.end(), field), field + width, std::uint8_t{0});
}

std::string LinkLoginRecord::GetText(std::size_t offset, std::size_t width) const {
    const auto field = m_bytes.begin() + offset;
    return {field, std::find(field, field + width, 0)};
}

}

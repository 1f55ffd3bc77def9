/*
 * Formats releases and server ids as short texts, with placeholders for unknown kinds and regions.
 */
#include "net/settings/ReleaseVersion.h"

#include "core/text/Format.h"

namespace Pv2 {

std::string ReleaseVersion::ToString() const {
    static constexpr const char* kKinds[] = {"000", "010", "020", "030"};
    static constexpr const char* kRegions[] = {"??", "TW", "HK", "CN"};
    // Region 1, kind 1 and number 7 give 010-007-TW. The number is padded to three digits, but a
    // longer one isn't cut.
    return Velkor::Sprintf("%s-%03u-%s", kind < 4 ? kKinds[kind] : "???", number, kRegions[region < 4 ? region : 0]);
}

std::string ServerId::ToString() const {
    const char* name = kind == 1 ? "Log" : kind == 2 ? "Login" : kind == 4 ? "Base" : kind == 8 ? "Service" : kind == 16 ? "Game" : nullptr;
    return name ? Velkor::Sprintf("{%s,%u}", name, number) : "(unknown ServerId)";
}

}

#pragma once
#include "core/Version.h"

namespace Pv2 {

/// Version numbers of `src/net`, the client for the platform's protocol.
struct ThisBuild {
    static Velkor::Lexical::Version SdkVersion() { return {3, 0, 0, 11}; }
    static Velkor::Lexical::Version MinimumRequiredSdkVersion() { return {2, 1, 0, 0}; }
};

}

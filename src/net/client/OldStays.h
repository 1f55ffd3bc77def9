#pragma once
#include <string>

namespace Pv2 {

/// The users whose last session the platform may still take for open, because their connection ended without a confirmed logout. Until the
/// platform notices, it refuses their next login as a second one. Any thread may call it.
struct OldStays {
    static void Note(const std::string& user, bool isOpen);  // adds the user if `isOpen`, else removes them
    static bool Has(const std::string& user);
};

}

#pragma once
#include <string>

namespace Pv2 {

/// Whom the platform may go on taking for present: their links have broken, and it hasn't seen them leave. Until it notices, it refuses
/// their next login as a second one. Any thread.
struct OldStays {
    static void Note(const std::string& user, bool isOpen);  // at the end of each stay
    static bool Has(const std::string& user);
};

}

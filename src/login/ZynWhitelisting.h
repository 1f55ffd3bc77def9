#pragma once

namespace PvMobile {

/// Requests the limits that Whitelisting.h compares the player with, to decide whether the lobby hides some features. Until the answer
/// comes, nothing is hidden.
void RequestZynWhitelistingJson();

}

#pragma once

namespace PvMobile {

/// Requests the limits that Whitelisting.h compares the player with, to decide whether the lobby hides some features. Until the answer
/// comes, `Whitelisting::IsOpen` returns false.
void RequestZynWhitelistingJson();

}

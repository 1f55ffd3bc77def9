#pragma once
#include <string>

namespace Pv2 {
struct ConnectParameters;
}

namespace PvMobile {

/// Takes the user name and the kind of login from the login code of a guest, or of a player who signs in with Facebook or
/// Yahoo. Any other text leaves user name and password empty.
void FromWebLoginCode(const std::string& code, Pv2::ConnectParameters& parameters);

}

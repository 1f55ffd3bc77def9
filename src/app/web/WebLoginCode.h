#pragma once
#include <string>

namespace Pv2 {
struct ConnectParameters;
}

namespace PvMobile {

/// Takes the user name and the kind of login from the code that a web page hands over. Any other text leaves user name and password empty.
void FromWebLoginCode(const std::string& code, Pv2::ConnectParameters& parameters);

}

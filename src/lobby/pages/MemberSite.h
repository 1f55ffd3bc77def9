#pragma once
#include <string>

namespace PvMobile {

/// The address that signs the player in by a login code, at the site that the configuration has under this key, and goes on to a page of
/// the members' site. It holds the code: keep it out of every log.
std::string MemberPageAddress(const std::string& siteKey, const std::string& loginCode, const std::string& page);

/// The same for any address to go on to, percent-encoded already. Empty when the code would travel in the clear.
std::string SignInAddress(const std::string& siteKey, const std::string& loginCode, const std::string& encodedTarget);

/// May a login code travel to this address, which the configuration has under this key? A refusal is traced.
bool MayCarryLoginCode(const std::string& address, const std::string& key);

}

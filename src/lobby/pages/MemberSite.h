#pragma once
#include <string>

#include "app/gateway/LoginCode.h"

namespace PvMobile {

/// The address that signs the player in by a login code, at the site that the configuration has under this key, and goes on to a page of
/// the members' site. It holds the code: keep it out of every log.
std::string MemberPageAddress(const std::string& siteKey, const std::string& loginCode, const std::string& page);

/// The same for any address to go on to, percent-encoded already. Empty when the code would travel in the clear.
std::string SignInAddress(const std::string& siteKey, const std::string& loginCode, const std::string& encodedTarget);

/// A login code for what the page that shows now wants to open. Nothing opens once the lobby has turned to another one or shows a box.
[[nodiscard]] LoginCode AskForThisPage(LoginCode::Use open);

/// May a login code travel to this address, which the configuration has under this key? A refusal is traced.
bool MayCarryLoginCode(const std::string& address, const std::string& key);

}

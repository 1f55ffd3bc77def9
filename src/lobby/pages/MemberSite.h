#pragma once
#include <string>

#include "app/gateway/LoginCode.h"

namespace PvMobile {

/// Returns an address that signs the player in with a login code and then opens a page of the members' site. `ConfigReader` has the site
/// for signing in under `siteKey`. Never log the address, because it contains the code.
std::string MemberPageAddress(const std::string& siteKey, const std::string& loginCode, const std::string& page);

/// Returns an address that signs the player in, like `MemberPageAddress`, and then opens `encodedTarget`. This can be any address, but must
/// already be percent-encoded. Returns an empty text if the site for signing in mustn't get a login code (see `MayCarryLoginCode`).
std::string SignInAddress(const std::string& siteKey, const std::string& loginCode, const std::string& encodedTarget);

/// Requests a login code for the current page of the lobby, and passes it to `open`. Doesn't call `open` if the lobby shows another page or
/// a message box by then.
[[nodiscard]] LoginCode AskForThisPage(LoginCode::Use open);

/// True if a login code may be sent to this address: it must use https or belong to this machine. Otherwise traces a warning with `key`,
/// under which `ConfigReader` has the address.
bool MayCarryLoginCode(const std::string& address, const std::string& key);

}

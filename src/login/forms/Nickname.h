#pragma once
#include <string>

namespace PvMobile {

/// What is wrong with a nickname, for the player to read; null when it may be registered.
const char* NicknameFault(const std::string& nickname);
/// The member pages read and write nicknames in Big5.
std::string NicknameToBig5(const std::string& nickname);

/// A name that nobody may have yet, made by the downloaded scripts out of the star catalogue; empty when there is none.
std::string getSQLNickname();

}

#pragma once
#include <string>

namespace PvMobile {

/// Checks the length and the characters of a nickname. Returns a message for the player that says what is wrong, or null.
const char* NicknameFault(const std::string& nickname);
/// Converts a nickname to Big5, as the member pages expect it.
std::string NicknameToBig5(const std::string& nickname);

/// Suggests a nickname: the name of a figure with a random number. It comes from the database of the figures, and a script supplies the SQL
/// query. Empty if that fails.
std::string getSQLNickname();

}

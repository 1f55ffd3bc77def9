#pragma once
#include <string>

namespace PvMobile {

/// Checks the length and the characters of a nickname. Returns a message for the player that says what is wrong, or null.
const char* NicknameFault(const std::string& nickname);
/// Converts a nickname to Big5, as the member pages expect it.
std::string NicknameToBig5(const std::string& nickname);

/// Suggests a nickname: the name of a figure with a random number. Gets it from the database of the figures, with an SQL query that a
/// script supplies. Returns an empty text if that fails.
std::string getSQLNickname();

}

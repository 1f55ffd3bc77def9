#pragma once
#include <string>

/// Small functions for texts. Most of them format numbers and names for the player.
namespace Service::Common {

std::string ThousandNormalize(std::string digits);   // "-1234567" becomes "-1,234,567"
std::string ConvertToSigned(int value);              // +7, 0, -7
std::string ConvertToNumeralValueString(int value);  // 1.23万, 1.5亿

/// Cuts a text that is longer than `limit` units, and puts the ellipsis at its end. A Chinese character counts as two units.
std::string ConvertToLimitString(std::wstring text, int limit, const std::string& ellipsis);
std::string ConvertToLimitString(const std::string& text, int limit, const std::string& ellipsis = {});  // ignores the ellipsis
/// Cuts a nickname, or the fallback if it is empty, to the width of 14 ASCII characters. A Chinese character counts as two.
std::string NicknameNormalize(const std::string& nickname, const std::string& fallback);
std::string NicknameNormalize(const std::wstring& nickname, const std::string& fallback);
bool CheckInputLenth(const std::string& text, int limit);  // true if the text has at most `limit` ASCII or Chinese characters

std::string UCharsToString(const unsigned char* bytes, int count);  // returns hexadecimal digits, such as "0AFF"

}

namespace PvMobile {

/// Returns the text unchanged.
inline std::string ConvertWideChar(const std::string& text) { return text; }

/// Reads a switch of a settings file: "0" is off, any other text is on, and an empty text means the default.
inline bool ConvertToBool(const std::string& text, bool defaultValue) { return text.empty() ? defaultValue : text != "0"; }

inline std::string q(const std::string& text) { return '"' + text + '"'; }

}

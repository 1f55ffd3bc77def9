#pragma once
#include <string>

/// Numbers and names as players read them.
namespace Service::Common {

std::string ThousandNormalize(std::string digits);   // 1,234,567; a sign anywhere goes to the front
std::string ConvertToSigned(int value);              // +7, 0, -7
std::string ConvertToNumeralValueString(int value);  // 1.23万, 1.5亿

/// Text of at most `limit` units, of which a Chinese character takes two. What is longer is cut, and the ellipsis put behind it.
std::string ConvertToLimitString(std::wstring text, int limit, const std::string& ellipsis);
std::string ConvertToLimitString(const std::string& text, int limit, const std::string& ellipsis = {});  // cuts without the ellipsis
/// A nickname of at most 14 units; an empty one gives the fallback.
std::string NicknameNormalize(const std::string& nickname, const std::string& fallback);
std::string NicknameNormalize(const std::wstring& nickname, const std::string& fallback);
bool CheckInputLenth(const std::string& text, int limit);  // characters, not bytes

std::string UCharsToString(const unsigned char* bytes, int count);  // "0AFF"

}

namespace PvMobile {

/// Texts need no conversion here; other platforms have other ones.
inline std::string ConvertWideChar(const std::string& text) { return text; }

/// A switch in a settings file: "0" is off, any other text on, none the default.
inline bool ConvertToBool(const std::string& text, bool defaultValue) { return text.empty() ? defaultValue : text != "0"; }

inline std::string q(const std::string& text) { return '"' + text + '"'; }

}

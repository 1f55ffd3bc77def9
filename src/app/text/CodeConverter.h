#pragma once
#include <string>

namespace PvMobile {

/// Converts text from one encoding to another. The result goes into the caller's buffer.
class CodeConverter {
public:
    /// Returns 0, or -1 if an encoding is unknown or the input can't be converted as a whole. Zeros fill the rest of the buffer.
    int Convert(const char* from, const char* to, const char* in, unsigned inLen, char* out, unsigned outLen) const;

    int Utf8ToBig5(const char* in, unsigned inLen, char* out, unsigned outLen) const {
        return Convert("utf-8", "big5", in, inLen, out, outLen);
    }
    int Utf32leToBig5(const char* in, unsigned inLen, char* out, unsigned outLen) const {
        return Convert("utf-32le", "big5", in, inLen, out, outLen);
    }
    int Big5ToUtf8(const char* in, unsigned inLen, char* out, unsigned outLen) const {
        return Convert("big5", "utf-8", in, inLen, out, outLen);
    }
    int Big5ToUtf16le(const char* in, unsigned inLen, char* out, unsigned outLen) const {
        return Convert("big5", "utf-16le", in, inLen, out, outLen);
    }
};

/// The beginning of a game server's record in the protocol of older games (`net/pv1on2`).
struct tagGameServerInfo {
    unsigned short id;
    char title[32];  // in Big5
    char tip[100];   // in Big5
};

struct GameServerTitleTip {
    std::string title;
    std::string tip;
};

/// Converts Big5 fields of fixed width to UTF-8. If a field ends in the middle of a character, that character is left out.
class UnicodeStringEncoder {
public:
    std::string ConvertToUtf8(const char* big5, int length, int size) const;  // returns at most `size` bytes
    std::string ConvertNicknameFromUnicodeToUtf8(const char* big5, int length) const { return ConvertToUtf8(big5, length, 34); }
    void ConvertPv1GameServerInfoForTitleAndTip(const tagGameServerInfo& info, GameServerTitleTip& out) const;

private:
    CodeConverter m_converter;
};

}

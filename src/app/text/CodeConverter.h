#pragma once
#include <string>

namespace PvMobile {

/// Converts between encodings into a buffer of the caller's.
class CodeConverter {
public:
    /// 0, or -1 when the encodings aren't known or the input doesn't convert whole. The buffer holds what was converted, and zeros behind
    /// it.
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

/// Start of a game server's record on the one-to-two platform.
struct tagGameServerInfo {
    unsigned short id;
    char title[32];  // Big5, as is the tip
    char tip[100];
};

struct GameServerTitleTip {
    std::string title;
    std::string tip;
};

/// Big5 fields of fixed width to UTF-8. A field that ends within a character gives the text before it.
class UnicodeStringEncoder {
public:
    std::string ConvertToUtf8(const char* big5, int length, int size) const;  // at most `size` bytes
    std::string ConvertNicknameFromUnicodeToUtf8(const char* big5, int length) const { return ConvertToUtf8(big5, length, 34); }
    void ConvertPv1GameServerInfoForTitleAndTip(const tagGameServerInfo& info, GameServerTitleTip& out) const;

private:
    CodeConverter m_converter;
};

}

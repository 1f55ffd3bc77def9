/*
 * Converts text with iconv, and turns the Big5 titles and tips of game servers into UTF-8.
 * `ConvertToUtf8` ignores the return code of the conversion: it takes what stands before the first
 * zero in the buffer, so text converted before an error is kept.
 */
#include "app/text/CodeConverter.h"

#include <iconv.h>

#include <algorithm>

namespace PvMobile {

int CodeConverter::Convert(const char* from, const char* to, const char* in, unsigned inLen, char* out, unsigned outLen) const {
    const iconv_t converter = iconv_open(to, from);
    if (converter == iconv_t(-1)) return -1;
    // Must come before `iconv`, which moves `out` forward.
    std::fill_n(out, outLen, '\0');
    char* input = const_cast<char*>(in);
    std::size_t inputLeft = inLen, outputLeft = outLen;
    const std::size_t result = iconv(converter, &input, &inputLeft, &out, &outputLeft);
    iconv_close(converter);
    return result == std::size_t(-1) ? -1 : 0;
}

std::string UnicodeStringEncoder::ConvertToUtf8(const char* big5, int length, int size) const {
    std::string text(static_cast<std::size_t>(size), '\0');
    m_converter.Big5ToUtf8(big5, static_cast<unsigned>(length), text.data(), static_cast<unsigned>(size));
    // Without a zero the buffer is full; `find` then returns `npos`, and `min` keeps the whole
    // size.
    text.resize(std::min(text.find('\0'), text.size()));
    return text;
}

void UnicodeStringEncoder::ConvertPv1GameServerInfoForTitleAndTip(const tagGameServerInfo& info, GameServerTitleTip& out) const {
    // At three UTF-8 bytes for a two-byte character, 32 bytes of Big5 need 48, which fits in 64;
    // likewise, 100 need 150 of the 200.
    out.title = ConvertToUtf8(info.title, sizeof info.title, 64);
    out.tip = ConvertToUtf8(info.tip, sizeof info.tip, 200);
    // Removes the first backslash followed by an n, then breaks the line before the first `《`.
    if (const auto at = out.tip.find("\\n"); at != std::string::npos) out.tip.erase(at, 2);
    if (const auto at = out.tip.find("《"); at != std::string::npos) out.tip.insert(at, "\n");
}

}

#include "core/text/Unicode.h"

#include <iconv.h>

#include <cctype>
#include <cerrno>
#include <cstdint>
#include <cstring>

#include "core/text/Format.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

constexpr char kSource[] = "Velkor/src/Velkor/Unicode";

std::string_view BytesOf(std::wstring_view wide) { return {reinterpret_cast<const char*>(wide.data()), wide.size() * sizeof(wchar_t)}; }

std::wstring WideOf(std::string_view bytes) {
    std::wstring wide(bytes.size() / sizeof(wchar_t), L'\0');
    if (!wide.empty()) std::memcpy(wide.data(), bytes.data(), wide.size() * sizeof(wchar_t));
    return wide;
}

std::string HexOf(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        if (!text.empty()) text += ' ';
        text += Sprintf("%02X", static_cast<unsigned>(static_cast<std::uint8_t>(byte)));
    }
    return text;
}

// The next four functions convert valid UTF-8 and UTF-16 without iconv, because opening a converter takes longer than converting a short
// text. They return false if they can't convert the text. Most callers then use iconv, which reports the error.

bool EncodeUtf8(std::wstring_view wide, std::string& out) {
    out.reserve(wide.size());
    for (const wchar_t unit : wide) {
        const auto c = static_cast<std::uint32_t>(unit);
        if (c < 0x80) {
            out += static_cast<char>(c);
        } else if (c < 0x800) {
            out += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
        } else if (c < 0x10000) {
            if (c >= 0xD800 && c < 0xE000) return false;
            out += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
        } else {
            if (c > 0x10FFFF) return false;
            out += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
                    static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
        }
    }
    return true;
}

bool DecodeUtf8(std::string_view bytes, std::wstring& out) {
    out.reserve(bytes.size());
    for (std::size_t i = 0; i < bytes.size();) {
        const auto lead = static_cast<std::uint8_t>(bytes[i++]);
        if (lead < 0x80) {
            out += static_cast<wchar_t>(lead);
            continue;
        }
        const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
        if (lead < 0xC2 || lead > 0xF4 || bytes.size() - i < static_cast<std::size_t>(more)) return false;
        std::uint32_t c = lead & (0x3F >> more);
        for (int k = 0; k < more; ++k) {
            const auto next = static_cast<std::uint8_t>(bytes[i++]);
            if ((next & 0xC0) != 0x80) return false;
            c = c << 6 | (next & 0x3F);
        }
        if ((more == 2 && c < 0x800) || (more == 3 && c < 0x10000) || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return false;
        out += static_cast<wchar_t>(c);
    }
    return true;
}

bool EncodeUtf16(std::wstring_view wide, std::string& out) {
    out.reserve(wide.size() * 2);
    const auto put = [&out](std::uint32_t unit) { out += {static_cast<char>(unit), static_cast<char>(unit >> 8)}; };
    for (const wchar_t unit : wide) {
        const auto c = static_cast<std::uint32_t>(unit);
        if ((c >= 0xD800 && c < 0xE000) || c > 0x10FFFF) return false;
        if (c < 0x10000) {
            put(c);
        } else {
            put(0xD800 + ((c - 0x10000) >> 10));
            put(0xDC00 + ((c - 0x10000) & 0x3FF));
        }
    }
    return true;
}

bool DecodeUtf16(std::string_view bytes, std::wstring& out) {
    if (bytes.size() % 2) return false;
    out.reserve(bytes.size() / 2);
    const auto unit = [&bytes](std::size_t i) -> std::uint32_t {
        return static_cast<std::uint8_t>(bytes[i]) | static_cast<std::uint8_t>(bytes[i + 1]) << 8;
    };
    for (std::size_t i = 0; i < bytes.size(); i += 2) {
        std::uint32_t c = unit(i);
        if ((c & 0xFC00) == 0xD800 && i + 2 < bytes.size() && (unit(i + 2) & 0xFC00) == 0xDC00)
            c = 0x10000 + ((c - 0xD800) << 10) + (unit(i += 2) - 0xDC00);
        else if (c >= 0xD800 && c < 0xE000)
            c = 0xFFFD;  // half of a surrogate pair: a server may have cut the text there
        out += static_cast<wchar_t>(c);
    }
    return true;
}

// An iconv conversion. If it fails, it is up to the caller to report that.
class Iconv {
public:
    // iconv expects a suffix such as "//ignore" behind the target's name. If it is behind the source's name, move it.
    Iconv(std::string to, std::string from) {
        const std::size_t suffix = std::min(from.find("//"), from.size());
        to += from.substr(suffix);
        m_skips = to.find("//") != to.npos;
        // Some versions of iconv know the suffixes only in upper case.
        std::ranges::transform(to, to.begin(), [](unsigned char c) { return std::toupper(c); });
        m_descriptor = iconv_open(to.c_str(), from.substr(0, suffix).c_str());
    }
    ~Iconv() {
        if (IsOpen() && iconv_close(m_descriptor) != 0)
            Trace::Report("WARNING", "~TextConverter", "Close iconv failed").Info("  errno: %d", errno);
    }
    Iconv(const Iconv&) = delete;
    Iconv& operator=(const Iconv&) = delete;

    bool IsOpen() const { return m_descriptor != iconv_t(-1); }

    bool Apply(std::string_view bytes, std::string& out) {
        iconv(m_descriptor, nullptr, nullptr, nullptr, nullptr);
        out.assign((bytes.size() + 1) * 4, '\0');  // enough for every pair of encodings
        char* input = const_cast<char*>(bytes.data());
        std::size_t inputLeft = bytes.size();
        char* output = out.data();
        std::size_t outputLeft = out.size();
        while (inputLeft > 0) {
            const std::size_t before = inputLeft;
            if (iconv(m_descriptor, &input, &inputLeft, &output, &outputLeft) != std::size_t(-1)) break;
            // With "//ignore", iconv skips invalid characters, but still returns an error.
            if (m_skips && errno == EILSEQ && inputLeft < before) continue;
            if (m_skips && errno == EINVAL) break;  // half a character at the end
            return false;
        }
        out.resize(out.size() - outputLeft);
        return true;
    }

private:
    iconv_t m_descriptor;
    bool m_skips;
};

bool TryConvert(std::string_view bytes, const char* to, const char* from, std::string& out) {
    Iconv converter(to, from);
    return converter.IsOpen() && converter.Apply(bytes, out);
}

/// Removes the characters that iconv doesn't know. With "//ignore", iconv would skip only the first of a character's two bytes.
std::string KnownBig5(std::string_view bytes) {
    Iconv converter("utf-8", GetCodeName(Encoding::Big5));
    std::string known, converted;
    for (std::size_t i = 0; i < bytes.size();) {
        const auto byte = [&](std::size_t at) { return at < bytes.size() ? static_cast<std::uint8_t>(bytes[at]) : 0; };
        const std::string_view character = bytes.substr(i, byte(i) > 0x80 && byte(i) < 0xFF && byte(i + 1) >= 0x40 ? 2 : 1);
        if (converter.IsOpen() && converter.Apply(character, converted)) known += character;
        i += character.size();
    }
    return known;
}

}

const char* GetCodeName(Encoding encoding) {
    switch (encoding) {
        case Encoding::Ascii:
            return "ascii";
        case Encoding::Utf8:
            return "utf-8";
        case Encoding::Utf16:
            return "utf-16le";
        case Encoding::Utf32:
            return "utf-32le";
        case Encoding::Big5:
            return "cp950";
        case Encoding::ShiftJis:
            return "shift_jis";
        case Encoding::Gbk:
            return "gbk";
    }
    Trace::Report("WARNING", "GetCodeName", "Invalid text encoding type").Info("  type: %u", encoding);
    throw Exception(__LINE__, kSource, "GetCodeName", "Invalid argument");
}

struct TextConverter::Descriptor : Iconv {
    using Iconv::Iconv;
};

TextConverter::TextConverter(std::string toName, std::string fromName)
    : m_to(std::move(toName)), m_from(std::move(fromName)), m_descriptor(std::make_unique<Descriptor>(m_to, m_from)) {
    if (m_descriptor->IsOpen()) return;
    Trace::Report("FAIL", "TextConverter", "Open iconv failed").Info("  errno: %d", errno).Info("  toCode: %s, fromCode: %s", m_to, m_from);
    throw Exception(__LINE__, kSource, "TextConverter", "Invalid operation");
}

TextConverter::~TextConverter() = default;

std::string TextConverter::Apply(std::string_view bytes) {
    std::string out;
    if (m_descriptor->Apply(bytes, out)) return out;
    Trace::Report("FAIL", "Apply", "iconv convert failed")
        .Info("  errno: %d", errno)
        .Info("  toCode: %s, fromCode: %s", m_to, m_from)
        .Info("  input: %s", HexOf(bytes));
    throw Exception(__LINE__, kSource, "Apply", "Invalid operation");
}

TextEncoder::TextEncoder(Encoding type) : m_type(type), m_converter(std::make_shared<TextConverter>(GetCodeName(type), "utf-32le")) {}

std::string TextEncoder::Convert(std::wstring_view wide) const {
    std::string out;
    if (m_type == Encoding::Utf8 && EncodeUtf8(wide, out)) return out;
    return m_converter->Apply(BytesOf(wide));
}

TextDecoder::TextDecoder(Encoding type) : m_type(type), m_converter(std::make_shared<TextConverter>("utf-32le", GetCodeName(type))) {}

std::wstring TextDecoder::Convert(std::string_view bytes) const {
    std::wstring out;
    if (m_type == Encoding::Utf8 && DecodeUtf8(bytes, out)) return out;
    return WideOf(m_converter->Apply(bytes));
}

std::string NarrowString(std::wstring_view wide, Encoding to) {
    std::string out;
    if (to == Encoding::Utf8 && EncodeUtf8(wide, out)) return out;
    if (to == Encoding::Utf16 && EncodeUtf16(wide, out)) return out;
    return ConvertStringEx(BytesOf(wide), GetCodeName(to), "utf-32le");
}

std::wstring WidenString(std::string_view bytes, Encoding from) {
    std::wstring out;
    if (from == Encoding::Utf8 && DecodeUtf8(bytes, out)) return out;
    if (from == Encoding::Utf16 && DecodeUtf16(bytes, out)) return out;
    return WideOf(ConvertStringEx(bytes, "utf-32le", GetCodeName(from)));
}

bool IsUtf8(std::string_view bytes) {
    std::wstring decoded;
    return DecodeUtf8(bytes, decoded);
}

std::string ConvertStringEx(std::string_view bytes, const std::string& toName, const std::string& fromName) {
    return TextConverter(toName, fromName).Apply(bytes);
}

std::string ConvertString(std::string_view bytes, Encoding to, Encoding from) {
    const char* toName = GetCodeName(to);
    const char* fromName = GetCodeName(from);
    std::string out;
    if (TryConvert(bytes, toName, fromName, out)) return out;
    // The platform's Big5 texts may contain characters that aren't in the standard. Better show a player's name without them than no name.
    if (from == Encoding::Big5 && TryConvert(KnownBig5(bytes), toName, fromName, out)) return out;
    if (from != Encoding::Big5 && to == Encoding::Big5 && TryConvert(bytes, "big5//ignore", fromName, out)) return out;
    Trace::Report("WARNING", "ConvertString", Sprintf("ConvertString to=%s, from=%s failed", toName, fromName));
    return {};
}

std::string_view CutText(std::string_view bytes, std::size_t size, Encoding encoding) {
    if (bytes.size() <= size) return bytes;
    std::size_t end = size;
    if (encoding == Encoding::Utf8) {
        while (end > 0 && (bytes[end] & 0xC0) == 0x80) --end;
    } else if (encoding == Encoding::Utf16 || encoding == Encoding::Utf32) {
        end -= end % (encoding == Encoding::Utf16 ? 2 : 4);
        const bool splitsPair = encoding == Encoding::Utf16 && end >= 2 && (bytes[end - 1] & 0xFC) == 0xD8;
        if (splitsPair) end -= 2;
    } else if (encoding != Encoding::Ascii) {
        // Only by going through the text from its start can we tell whether a byte is the first or the second of a character.
        const auto width = [encoding](std::uint8_t lead) {
            const bool katakana = encoding == Encoding::ShiftJis && lead >= 0xA0 && lead < 0xE0;
            return lead > 0x80 && !katakana ? 2 : 1;
        };
        end = 0;
        while (end + width(bytes[end]) <= size) end += width(bytes[end]);
    }
    return bytes.substr(0, end);
}

}

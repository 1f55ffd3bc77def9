#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace Velkor {

/// Encodings by their code-page numbers. Narrow strings are UTF-8 unless a comment says otherwise.
enum class Encoding : unsigned {
    Ascii = 20127,
    Utf8 = 65001,
    Utf16 = 1200,   // little-endian
    Utf32 = 12000,  // little-endian, the form of wide strings in memory
    Big5 = 950,
    ShiftJis = 932,
    Gbk = 936,
};
using TextEncodingType = Encoding;

// The next two functions throw Velkor::Exception if the text is invalid, or can't be written in the encoding `to`. But in UTF-16 input,
// an unpaired surrogate becomes U+FFFD.
std::string NarrowString(std::wstring_view wide, Encoding to = Encoding::Utf8);
std::wstring WidenString(std::string_view bytes, Encoding from = Encoding::Utf8);

bool IsUtf8(std::string_view bytes);

/// Never throws because of an invalid text. Between Big5 and UTF-8, characters that can't be converted are left out. Other conversions may
/// return an empty text instead.
std::string ConvertString(std::string_view bytes, Encoding to, Encoding from);

/// Returns the start of the text: as many whole characters as fit into `size` bytes.
std::string_view CutText(std::string_view bytes, std::size_t size, Encoding encoding);

/// Converts a text between encodings with the names that iconv knows, which may have a suffix such as "//ignore". Throws on failure.
std::string ConvertStringEx(std::string_view bytes, const std::string& toName, const std::string& fromName);
const char* GetCodeName(Encoding encoding);

/// Converts texts from one encoding to another. Only one thread at a time may use it.
class TextConverter {
public:
    TextConverter(std::string toName, std::string fromName);
    ~TextConverter();
    TextConverter(const TextConverter&) = delete;
    TextConverter& operator=(const TextConverter&) = delete;

    std::string Apply(std::string_view bytes);

private:
    struct Descriptor;

    std::string m_to;
    std::string m_from;
    std::unique_ptr<Descriptor> m_descriptor;
};

/// Converts wide texts to bytes. Copies share a TextConverter.
class TextEncoder {
public:
    explicit TextEncoder(Encoding type = Encoding::Utf8);
    std::string Convert(std::wstring_view wide) const;
    Encoding Type() const { return m_type; }

private:
    Encoding m_type;
    std::shared_ptr<TextConverter> m_converter;
};

/// Converts bytes to wide texts. Copies share a TextConverter.
class TextDecoder {
public:
    explicit TextDecoder(Encoding type = Encoding::Utf8);
    std::wstring Convert(std::string_view bytes) const;
    Encoding Type() const { return m_type; }

private:
    Encoding m_type;
    std::shared_ptr<TextConverter> m_converter;
};

}

#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace Velkor {

/// Encodings by their code-page numbers. Narrow strings are UTF-8 unless their owner says otherwise.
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

// These throw Velkor::Exception when the text doesn't fit the encoding.
std::string NarrowString(std::wstring_view wide, Encoding to = Encoding::Utf8);
std::wstring WidenString(std::string_view bytes, Encoding from = Encoding::Utf8);

bool IsUtf8(std::string_view bytes);

/// Never throws for a bad text: skips what is invalid in Big5, and gives an empty text when nothing helps.
std::string ConvertString(std::string_view bytes, Encoding to, Encoding from);

/// The longest start of at most `size` bytes that ends between two characters.
std::string_view CutText(std::string_view bytes, std::size_t size, Encoding encoding);

/// The converter's names, suffixes such as "//ignore" included.
std::string ConvertStringEx(std::string_view bytes, const std::string& toName, const std::string& fromName);
const char* GetCodeName(Encoding encoding);

/// One open conversion, for one thread at a time.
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

/// Wide text to bytes; copies share the conversion.
class TextEncoder {
public:
    explicit TextEncoder(Encoding type = Encoding::Utf8);
    std::string Convert(std::wstring_view wide) const;
    Encoding Type() const { return m_type; }

private:
    Encoding m_type;
    std::shared_ptr<TextConverter> m_converter;
};

/// Bytes to wide text; copies share the conversion.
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

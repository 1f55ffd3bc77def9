/*
 * Cuts HTTP/1.x requests out of a buffer of received bytes and writes answers as text. TakeRequest
 * finds the end of the header, reads the header fields and the body length, and takes the request
 * line, query, body and form only once the whole body is there. Until then the buffer stays as it
 * is, so the caller can append more bytes and call again. The parsing rests on Split, which
 * shortens a view step by step.
 */
#include "practice/web/Http.h"

#include <charconv>
#include <stdexcept>

namespace practice::web {
namespace {

constexpr std::size_t kMostHeader = 64 << 10, kMostBody = 64 << 20;
constexpr std::string_view kEnd = "\r\n\r\n";

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return lower;
}

std::string_view Trim(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}

/// Returns the part before the separator. `text` keeps the part behind it.
std::string_view Split(std::string_view& text, std::string_view separator) {
    const auto at = text.find(separator);
    const std::string_view before = text.substr(0, at);
    // Without a separator, `before` is the whole text and `text` becomes empty, which ends the
    // loops of the callers. "a=1&b=2" split at "&" gives "a=1" and leaves "b=2".
    text = at == text.npos ? std::string_view() : text.substr(at + separator.size());
    return before;
}

Fields ReadHeaders(std::string_view lines) {
    Fields headers;
    while (!lines.empty()) {
        std::string_view line = Split(lines, "\r\n");
        // Only the first colon separates, so "Host: a:80" gives "host" and "a:80". A repeated name
        // keeps the last value.
        const std::string name = LowerCase(Split(line, ":"));
        headers[name] = Trim(line);
    }
    return headers;
}

std::size_t BodyLength(const Fields& headers) {
    const auto length = headers.find("content-length");
    // Without a content-length, such a request would count as having no body, and its chunks would
    // be read as the next request.
    if (headers.contains("transfer-encoding")) throw std::runtime_error("chunked requests aren't understood here");
    if (length == headers.end()) return 0;
    std::size_t size = 0;
    const char* const end = length->second.data() + length->second.size();
    // The digits must reach the end of the value, so "12x" throws.
    if (std::from_chars(length->second.data(), end, size).ptr != end || size > kMostBody) throw std::runtime_error("a bad length");
    return size;
}

std::string Parameter(std::string_view header, std::string_view name) {
    const auto at = header.find(std::string(name) + "=");
    if (at == header.npos) return {};
    std::string_view value = header.substr(at + name.size() + 1);
    if (!value.starts_with('"')) return std::string(Trim(Split(value, ";")));
    value.remove_prefix(1);
    return std::string(Split(value, "\""));
}

Fields DecodeMultipart(std::string_view body, const std::string& boundary) {
    Fields form;
    const std::string mark = "\r\n--" + boundary;
    // The first boundary may stand at the very start of the body, without a line break before it.
    // The later ones are found by `mark`, which keeps that line break out of the value.
    Split(body, "--" + boundary);
    // Behind the last boundary comes "--" instead of a line break, which ends the loop.
    while (body.starts_with("\r\n")) {
        body.remove_prefix(2);
        std::string_view part = Split(body, mark);
        const Fields headers = ReadHeaders(Split(part, kEnd));
        // The blank in " name" keeps "filename=" from matching.
        if (const auto disposition = headers.find("content-disposition"); disposition != headers.end())
            form[Parameter(disposition->second, " name")] = part;
    }
    return form;
}

const char* Reason(int status) {
    static const std::map<int, const char*> kReasons = {{200, "OK"},        {302, "Found"},     {400, "Bad Request"},
                                                        {403, "Forbidden"}, {404, "Not Found"}, {500, "Internal Server Error"}};
    const auto reason = kReasons.find(status);
    return reason == kReasons.end() ? "Answer" : reason->second;
}

}

const std::string& Request::Field(const std::string& name) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::string kNone;
    for (const Fields* fields : {&form, &query}) {
        if (const auto field = fields->find(name); field != fields->end()) return field->second;
    }
    return kNone;
}

std::string Decode(std::string_view text, bool plusIsBlank) {
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned value = 0;
        const char* const digits = text.data() + i + 1;
        // Both hex digits must be there: "%41" becomes "A", while "%4" at the end and "%zz" stay
        // as they are.
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, value, 16).ptr == digits + 2) {
            decoded += static_cast<char>(value);
            i += 2;
        } else {
            decoded += text[i] == '+' && plusIsBlank ? ' ' : text[i];
        }
    }
    return decoded;
}

Fields DecodeForm(std::string_view text) {
    Fields form;
    while (!text.empty()) {
        std::string_view value = Split(text, "&");
        // Decoding comes after splitting, so "a=1%262" gives "1&2" for a instead of a second
        // field.
        const std::string name = Decode(Split(value, "="));
        form[name] = Decode(value);
    }
    return form;
}

bool TakeRequest(std::string& received, Request& request) {
    const auto headerEnd = received.find(kEnd);
    if (headerEnd == received.npos) {
        if (received.size() > kMostHeader) throw std::runtime_error("an endless header");
        return false;
    }
    std::string_view header = std::string_view(received).substr(0, headerEnd);
    std::string_view first = Split(header, "\r\n");
    // Clears what an earlier request left. If the body is still incomplete, the caller gets only
    // the headers.
    request = {};
    request.headers = ReadHeaders(header);
    const std::size_t size = BodyLength(request.headers), bodyStart = headerEnd + kEnd.size();
    if (received.size() - bodyStart < size) return false;

    request.method = Split(first, " ");
    std::string_view target = Split(first, " ");
    if (!first.starts_with("HTTP/1.")) throw std::runtime_error("no HTTP");
    request.path = Decode(Split(target, "?"), false);
    request.query = DecodeForm(target);
    request.body = received.substr(bodyStart, size);
    const std::string& type = request.headers["content-type"];
    if (type.starts_with("multipart/form-data")) request.form = DecodeMultipart(request.body, Parameter(type, "boundary"));
    if (type.starts_with("application/x-www-form-urlencoded")) request.form = DecodeForm(request.body);
    // `header`, `first` and `target` point into `received`, so this must come last. Bytes of a
    // following request stay.
    received.erase(0, bodyStart + size);
    return true;
}

bool AwaitsContinue(const std::string& received) {
    const auto headerEnd = received.find(kEnd);
    return headerEnd != received.npos && received.size() == headerEnd + kEnd.size() &&
           LowerCase(received).find("expect: 100-continue") != received.npos;
}

// The told length is separate from the body, so that a header can state the length of a body that
// isn't sent, as for a HEAD request.
std::string Write(const Answer& answer, std::size_t toldLength, bool withBody) {
    std::string text = "HTTP/1.1 " + std::to_string(answer.status) + ' ' + Reason(answer.status) + "\r\n";
    text += "Content-Type: " + answer.type + "\r\nContent-Length: " + std::to_string(toldLength) + "\r\n";
    for (const auto& [name, value] : answer.headers) text += name + ": " + value + "\r\n";
    text += "\r\n";
    return withBody ? text + answer.body : text;
}

}

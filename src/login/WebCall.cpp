#include "login/WebCall.h"

#include <charconv>

#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "core/files/Xml.h"
#include "core/text/AnsiString.h"
#include "core/text/Big5.h"
#include "core/text/PercentEncode.h"

namespace PvMobile {

std::string ServiceAddress(const std::string& key) { return ConfigReader::Instance()->GetConfigData(key, IsAppleTest()); }

void WebCall::Send() const {
    // No format function: the address may contain percent-encoded characters. Only "%s" is replaced.
    std::string url = address;
    std::size_t at = 0;
    for (const std::string& value : values) {
        at = url.find("%s", at);
        if (at == url.npos) break;
        const std::string encoded = Velkor::PercentEncode(value);
        url.replace(at, 2, encoded);
        at += encoded.size();
    }
    using engine::HttpRequest;
    auto* request = HttpRequest::Create(url, body.empty() ? HttpRequest::Method::Get : HttpRequest::Method::Post);
    request->headers = headers;
    request->body = body;
    request->totalSeconds = seconds;
    request->onlySafe = true;  // some requests contain passwords
    request->onAnswer = onAnswer;
    engine::Http::Send(request);
}

std::string FormValue(std::string_view text) {
    std::string out;
    for (const char c : text)
        out += std::string_view("&=%+ ").find(c) == std::string_view::npos ? std::string(1, c) : Velkor::PercentEncode({&c, 1});
    return out;
}

std::string MemberText(const engine::HttpAnswer& answer, const std::string& text) {
    return Velkor::IsUtf8(answer.body) ? text : Velkor::FromBig5(text);
}

std::optional<MemberAnswer> MemberAnswer::Read(const engine::HttpAnswer& http) {
    const auto xml = http.succeeded ? Velkor::XmlNode::Parse(http.body) : std::nullopt;
    if (!xml) return std::nullopt;
    MemberAnswer answer;
    const std::string state = Velkor::AnsiString::Trim(xml->ChildText("STATE"));
    if (std::from_chars(state.data(), state.data() + state.size(), answer.state).ec != std::errc()) return std::nullopt;
    // Convert each text on its own, after parsing. A Big5 text may have been cut in the middle of its last character, which has two bytes.
    // If the whole answer were converted at once, the first "]" of the "]]>" behind the text would be taken for the missing byte.
    answer.message = MemberText(http, xml->ChildText("MESSAGE"));
    if (const Velkor::XmlNode* names = xml->Child("NICKNAMES")) answer.nickname = MemberText(http, names->ChildText("NICKNAME"));
    return answer;
}

}

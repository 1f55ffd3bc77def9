#include "app/packages/NameList.h"

#include <json/value.h>

#include <cstdio>
#include <mutex>

#include "app/social/GoogleAnalyticsCross.h"
#include "core/files/Json.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

/// Held while a list is changed, since two modules may be downloaded at once. Reading needs no lock: a changed file is replaced as a whole.
std::mutex s_changing;

struct ParseError {
    std::string reason;
    std::size_t offset = 0;
};

/// The position of an error in `text`. The parser only reports a line and a column, in its message.
std::size_t OffsetOf(const std::string& text, const std::string& reason) {
    unsigned line = 1, column = 1;
    if (std::sscanf(reason.c_str(), "* Line %u, Column %u", &line, &column) != 2) return 0;
    std::size_t start = 0;
    for (; line > 1; --line) start = text.find('\n', start) + 1;
    return start + column - 1;
}

bool Parse(const std::string& text, Json::Value& list, ParseError& error) {
    if (!Velkor::ParseJson(text, list, &error.reason)) {
        error.offset = OffsetOf(text, error.reason);
        return false;
    }
    if (list.isObject()) return true;
    error.reason = "The document is no object.";
    return false;
}

enum class Found { Missing, Broken, Whole };

Found Read(const std::string& path, Json::Value& list, ParseError& error) {
    const auto text = engine::Files::Read(path);
    if (!text) return Found::Missing;
    if (Parse(*text, list, error)) return Found::Whole;
    const std::string report = Velkor::Sprintf("Parse Fail.\nFile:[%s],\nReason:[%s-%d]-(vc)", path, error.reason, error.offset);
    Velkor::Trace::WriteWarning(report);
    if (!text->empty()) ReportDownloadError(path, report);
    return Found::Broken;
}

bool Write(const std::string& path, const Json::Value& list) {
    if (engine::Files::Write(path, Velkor::JsonText(list))) return true;
    ReportDownloadError(path, "Open File Error");
    return false;
}

}

std::optional<std::vector<std::string>> NameList::Names() const {
    Json::Value list;
    ParseError error;
    if (Read(m_path, list, error) != Found::Whole) return std::nullopt;
    return list.getMemberNames();
}

NameList::Codes NameList::AllCodes() const {
    Json::Value list;
    ParseError error;
    Codes codes;
    if (Read(m_path, list, error) != Found::Whole) return codes;
    for (auto entry = list.begin(); entry != list.end(); ++entry) {
        if (entry->isString()) codes[entry.name()] = entry->asString();
    }
    return codes;
}

std::string NameList::Code(const std::string& name) const {
    const Codes codes = AllCodes();
    const auto found = codes.find(name);
    return found == codes.end() ? std::string() : found->second;
}

bool NameList::SetCodes(const Codes& codes) const {
    const std::lock_guard lock(s_changing);
    Json::Value list;
    ParseError error;
    if (Read(m_path, list, error) != Found::Whole) list = Json::Value(Json::objectValue);
    for (const auto& [name, code] : codes) list[name] = code;
    return Write(m_path, list);
}

std::string NameList::Remove(const std::string& name) const {
    const std::lock_guard lock(s_changing);
    Json::Value list;
    ParseError error;
    switch (Read(m_path, list, error)) {
        case Found::Missing:
            return {};
        case Found::Broken:
            return Velkor::Sprintf("Remove Parse Fail.\nFile:[%s],\nReason:[%s-%d]-(orfs)", m_path, error.reason, error.offset);
        case Found::Whole:
            break;
    }
    if (!list.isMember(name)) return {};
    list.removeMember(name);
    return Write(m_path, list) ? std::string() : Velkor::Sprintf("%s\nFile:[%s]-(orfs)", kNotWritten, m_path);
}

bool NameList::IsList(const std::string& text, std::string* problem) {
    Json::Value list;
    ParseError error;
    bool isList = Parse(text, list, error);
    if (isList) error.reason = "The document lists no files.";
    isList &= !list.empty();
    for (auto entry = list.begin(); isList && entry != list.end(); ++entry) isList = entry.name().starts_with('/') && entry->isString();
    if (!isList && problem) *problem = error.reason;
    return isList;
}

void ReportDownloadError(const std::string& where, const std::string& reason) {
    // When the app ends, a package may still be unpacked after the analytics object has been destroyed.
    if (GoogleAnalyticsCross* const analytics = GoogleAnalyticsCross::Instance()) analytics->SendEvent("DownloadError", where, reason, 0);
}

}

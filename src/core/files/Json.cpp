/*
 * Converts between JSON text and jsoncpp values. Parsing fills a local value and moves it to the
 * caller only on success; errors that jsoncpp returns and those it throws both end as a false
 * result with a message. The two writing functions share one helper and differ only in the
 * indentation.
 */
#include "core/files/Json.h"

#include <json/reader.h>
#include <json/value.h>
#include <json/writer.h>

#include <memory>

namespace Velkor {
namespace {

constexpr int kMostLevels = 100;

std::string Write(const Json::Value& value, const char* indentation) {
    Json::StreamWriterBuilder builder;
    builder["indentation"] = indentation;
    builder["emitUTF8"] = true;
    return Json::writeString(builder, value);
}

}

bool ParseJson(std::string_view text, Json::Value& out, std::string* errors, bool strict) {
    Json::CharReaderBuilder builder;
    builder["collectComments"] = false;
    builder["failIfExtra"] = builder["rejectDupKeys"] = strict;
    builder["stackLimit"] = kMostLevels + 1;  // jsoncpp counts a value in the innermost level as another level
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    Json::Value value;
    std::string found;
    try {
        if (reader->parse(text.data(), text.data() + text.size(), &value, &found)) {
            out = std::move(value);
            return true;
        }
    } catch (const std::exception& error) {  // too many levels
        found = error.what();
    }
    // Reached only on failure, so `errors` keeps its old text after a success.
    if (errors) *errors = std::move(found);
    return false;
}

std::string JsonText(const Json::Value& value) { return Write(value, ""); }
std::string StyledJsonText(const Json::Value& value) { return Write(value, "   "); }

}

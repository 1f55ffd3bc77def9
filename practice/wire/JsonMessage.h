#pragma once
#include <json/value.h>

#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "practice/wire/Message.h"

// Commands whose content is one JSON text. Some of the client's scripts send and expect such commands.
namespace practice {

inline Message JsonMessage(std::uint8_t type, const Json::Value& content) { return Message::Of(type, Velkor::JsonText(content)); }
inline Message JsonMessage(std::uint8_t type, Velkor::RecordRef record) { return JsonMessage(type, Velkor::ToJson(record)); }

/// Throws when the text is no JSON, or lacks a field.
inline void ReadJson(const Message& command, Velkor::RecordRef record) {
    Json::Value json;
    if (!Velkor::ParseJson(command.Read().ReadObject<std::string>(), json) || !Velkor::TryParseJson(json, record))
        throw std::runtime_error("the JSON text doesn't fit the command");
}

}

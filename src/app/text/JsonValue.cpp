/*
 * Connects places in a jsoncpp document with C++ variables. A `JsonValue` holds a pointer and an
 * optional member name, and `Place` combines them at each use, so copies see the same data. The
 * `<<` operators here get their value through `Read`, which separates null, a usable value and an
 * error; the `>>` operators assign to the place. `ReadRecord` chooses the object with `Or` and
 * catches what its members throw.
 */
#include "app/text/JsonValue.h"

#include <json/value.h>

#include <iostream>

#include "core/files/Json.h"
#include "core/text/Unicode.h"
#include "core/time/DateTime.h"
#include "core/trace/Exception.h"

namespace lumomj {
namespace {

/// Returns null if the JSON value is null.
const Json::Value* Read(const JsonValue& from, Json::ValueType type, const char* typeName) {
    const Json::Value& value = from.Place();
    if (value.isNull()) return nullptr;
    // Asks whether the value can be converted, not for its exact type: the number 5 can be read
    // into a string as "5".
    if (!value.isConvertibleTo(type)) {
        throw Velkor::Exception(__LINE__, "PvMobile/Common/json", "operator<<",
                                std::string("Check failed \"value->isConvertibleTo(Json::") + typeName + ")\"");
    }
    return &value;
}

template <class T>
void ReadInt(T& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::intValue, "intValue")) out = static_cast<T>(value->asInt());
}
// Checks against the unsigned range: 3000000000 is accepted, while -1 throws.
template <class T>
void ReadUint(T& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::uintValue, "uintValue")) out = static_cast<T>(value->asUInt());
}

}

// `m_document` must be declared before `m_target`, since members are initialised in that order and
// the target points into the document. Copies share ownership, so the document lives as long as
// the last of them.
JsonValue::JsonValue(const std::wstring& name)
    : m_document(std::make_shared<Json::Value>()), m_target(m_document.get()), m_name(Velkor::NarrowString(name)) {}

// Owns nothing: `m_document` stays null, so `target` must outlive this place and its copies.
JsonValue::JsonValue(Json::Value& target, const std::wstring& name) : m_target(&target), m_name(Velkor::NarrowString(name)) {}

// On a non-const value, jsoncpp's `[]` adds a null member if the name is absent. So a missing
// member reads as null, and writing to it creates it, but a mere read also leaves a null in the
// document.
Json::Value& JsonValue::Place() const { return m_name.empty() ? *m_target : (*m_target)[m_name]; }

// Starts from a copy so that the member shares ownership of the document. The current name is
// resolved into the new target: for the place `a`, `["b"]` points at the value of `a` and has the
// name `b`.
JsonValue JsonValue::operator[](const char* name) const {
    JsonValue member = *this;
    member.m_target = &Place();
    member.m_name = name;
    return member;
}

// Lets a record be read from a named member or from an unnamed place, such as an array element,
// that wraps it in a member called `name`.
JsonValue JsonValue::Or(const char* name) const { return m_name.empty() ? (*this)[name] : *this; }

// The elements point into the document without owning it, so keep the document alive while they
// are in use. A null place gives an empty vector.
std::vector<JsonValue> JsonValue::Elements() const {
    std::vector<JsonValue> elements;
    for (Json::Value& element : Place()) elements.emplace_back(element, std::wstring());
    return elements;
}

// Makes an empty list appear as `[]` instead of null.
void JsonValue::Clear() const { Place() = Json::Value(Json::arrayValue); }

JsonValue JsonValue::Append() const { return {Place().append(Json::Value()), std::wstring()}; }

void operator<<(bool& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::booleanValue, "booleanValue")) out = value->asBool();
}
void operator<<(char& out, const JsonValue& from) { ReadInt(out, from); }
void operator<<(int& out, const JsonValue& from) { ReadInt(out, from); }
void operator<<(unsigned char& out, const JsonValue& from) { ReadUint(out, from); }
void operator<<(unsigned short& out, const JsonValue& from) { ReadUint(out, from); }
void operator<<(unsigned& out, const JsonValue& from) { ReadUint(out, from); }
void operator<<(double& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::realValue, "realValue")) out = value->asDouble();
}
void operator<<(std::string& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::stringValue, "stringValue")) out = value->asString();
}
void operator<<(std::wstring& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::stringValue, "stringValue")) out = Velkor::WidenString(value->asString());
}
void operator<<(Velkor::DateTime& out, const JsonValue& from) {
    if (const auto* value = Read(from, Json::stringValue, "stringValue")) out = Velkor::DateTime::Parse(value->asString());
}

void operator>>(int value, const JsonValue& to) { to.Place() = value; }
void operator>>(const std::string& value, const JsonValue& to) { to.Place() = value; }
void operator>>(const std::wstring& value, const JsonValue& to) { to.Place() = Velkor::NarrowString(value); }
void operator>>(const Velkor::DateTime& value, const JsonValue& to) { to.Place() = value.ToStringWithoutSecond(); }

void ReadRecord(const JsonValue& from, const char* name, const std::function<void(const JsonValue&)>& readMembers) {
    try {
        // The lookup is inside the `try` too, so its errors are also caught. A nested record read
        // with its own `ReadRecord` stops its errors there, and the outer record reads on.
        readMembers(from.Or(name));
    } catch (const std::exception& error) {
        std::cout << "parse:" << name << "\nvalue=" << Velkor::JsonText(from.Place()) << '\n' << error.what() << std::endl;
    }
}

}

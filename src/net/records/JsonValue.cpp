/*
 * Wraps JsonCpp values in handles that share one document and point to its root or to a part of
 * it. Reads go through the Convert overloads, which check a value before they convert it. Writes
 * that replace a value go through Put, which also keeps replaced objects and arrays alive while
 * other handles might still point into them. Besides, two functions shorten and restore runs of
 * backslashes in nested JSON text.
 */
#include "net/records/JsonValue.h"

#include <json/value.h>

#include <list>

#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "core/records/MemoryReader.h"
#include "core/records/MemoryWriter.h"
#include "core/text/Unicode.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Pv2 {
namespace {

// Gives null for a missing name. The type is checked first because JsonCpp's find raises an error
// for values such as arrays and numbers.
const Json::Value* FindMember(const Json::Value& value, const std::string& name) {
    return value.isObject() ? value.find(name.data(), name.data() + name.size()) : nullptr;
}

// One overload for each type, so that values and members can use the same code.
bool Convert(const Json::Value& value, bool& out) {
    // JsonCpp throws when asked for an impossible conversion, so the overloads test first and
    // leave `out` alone on failure. A JSON null passes these tests and reads as false, 0 or an
    // empty text.
    if (!value.isConvertibleTo(Json::booleanValue)) return false;
    out = value.asBool();
    return true;
}
bool Convert(const Json::Value& value, std::int32_t& out) {
    if (!value.isConvertibleTo(Json::intValue)) return false;
    out = value.asInt();
    return true;
}
bool Convert(const Json::Value& value, std::uint32_t& out) {
    if (!value.isConvertibleTo(Json::uintValue)) return false;
    out = value.asUInt();
    return true;
}
bool Convert(const Json::Value& value, double& out) {
    if (!value.isConvertibleTo(Json::realValue)) return false;
    out = value.asDouble();
    return true;
}
bool Convert(const Json::Value& value, std::string& out) {
    if (!value.isConvertibleTo(Json::stringValue)) return false;
    out = value.asString();
    return true;
}
bool Convert(const Json::Value& value, std::wstring& out) try {
    std::string text;
    if (!Convert(value, text)) return false;
    // If WidenString throws, the assignment doesn't take place, so `out` keeps its old text.
    out = Velkor::WidenString(text);
    return true;
} catch (const Velkor::Exception&) {
    return false;  // the text isn't valid UTF-8
}

template <class T>
bool ConvertMember(const Json::Value& value, const std::string& name, T& out) {
    const Json::Value* member = FindMember(value, name);
    return member && Convert(*member, out);
}

}

// The handles own this together, so a handle to a small part keeps the whole tree alive.
struct JsonValue::Document {
    Json::Value root;
    std::list<Json::Value> replaced;  // old values, kept because other handles may still point into them
};

JsonValue::JsonValue() : JsonValue(Json::Value()) {}
// The document must be made before the pointer to its root, which the members' order of
// declaration ensures. Swapping takes over the content without a deep copy.
JsonValue::JsonValue(Json::Value value) : m_document(std::make_shared<Document>()), m_value(&m_document->root) { m_value->swap(value); }

JsonValue JsonValue::EmptyObject() { return JsonValue(Json::Value(Json::objectValue)); }
JsonValue JsonValue::FromBool(bool value) { return JsonValue(Json::Value(value)); }
JsonValue JsonValue::FromInt(std::int32_t value) { return JsonValue(Json::Value(value)); }
JsonValue JsonValue::FromUint(std::uint32_t value) { return JsonValue(Json::Value(value)); }
JsonValue JsonValue::FromDouble(double value) { return JsonValue(Json::Value(value)); }
JsonValue JsonValue::FromString(const std::string& value) { return JsonValue(Json::Value(value)); }
JsonValue JsonValue::FromWstring(const std::wstring& value) { return FromString(Velkor::NarrowString(value)); }

// Parses into a local value first, so a bad text leaves the current value as it was. On success,
// other handles to the same place see the new value.
bool JsonValue::TryParse(const std::string& text, std::string* errors) {
    Json::Value value;
    if (!Velkor::ParseJson(text, value, errors)) return false;
    Put(*m_value, std::move(value));
    return true;
}

// Copying the handle first shares ownership of the document; then only the pointer moves. `part`
// must belong to this document, or nothing would keep it alive.
JsonValue JsonValue::Share(Json::Value& part) const {
    JsonValue shared(*this);
    shared.m_value = &part;
    return shared;
}

// After the swap, `place` has the new content at the same address and `value` has the old one. If
// "a" held an object and is set to 5, a handle to "a" now reads 5, while a handle to a member of
// the old object still needs that object.
void JsonValue::Put(Json::Value& place, Json::Value value) {
    place.swap(value);
    if (m_document.use_count() > 1) {
        // Scalars and empty containers have no parts that a handle could point to, so they needn't
        // be kept.
        const bool hasParts = (value.isObject() || value.isArray()) && !value.empty();
        if (hasParts) m_document->replaced.emplace_back().swap(value);
    } else if (m_value == &m_document->root) {
        // The only handle left points to the root, so nobody can point into the old values. If it
        // pointed to a part, that part might lie in one of them, and clearing would destroy the
        // handle's own value.
        m_document->replaced.clear();
    }
}

// JsonCpp adds a null under a name that doesn't exist yet. The setters then swap their value into
// that place.
Json::Value& JsonValue::Member(const std::string& name) { return (*m_value)[name]; }

// The plain casts here and below rely on JsonValueType having the same numbers as Json::ValueType.
JsonValueType JsonValue::GetType() const { return static_cast<JsonValueType>(m_value->type()); }
bool JsonValue::IsConvertibleTo(JsonValueType type) const { return m_value->isConvertibleTo(static_cast<Json::ValueType>(type)); }
bool JsonValue::TryAsBool(bool& out) const { return Convert(*m_value, out); }
bool JsonValue::TryAsInt(std::int32_t& out) const { return Convert(*m_value, out); }
bool JsonValue::TryAsUint(std::uint32_t& out) const { return Convert(*m_value, out); }
bool JsonValue::TryAsDouble(double& out) const { return Convert(*m_value, out); }
bool JsonValue::TryAsString(std::string& out) const { return Convert(*m_value, out); }
bool JsonValue::TryAsWstring(std::wstring& out) const { return Convert(*m_value, out); }

// A member whose value is JSON null counts as present.
bool JsonValue::Contains(const std::string& name) const { return FindMember(*m_value, name); }
bool JsonValue::IsMemberConvertibleTo(const std::string& name, JsonValueType type) const {
    const Json::Value* member = FindMember(*m_value, name);
    return member && member->isConvertibleTo(static_cast<Json::ValueType>(type));
}
bool JsonValue::QueryBool(const std::string& name, bool& out) const { return ConvertMember(*m_value, name, out); }
bool JsonValue::QueryInt(const std::string& name, std::int32_t& out) const { return ConvertMember(*m_value, name, out); }
bool JsonValue::QueryUint(const std::string& name, std::uint32_t& out) const { return ConvertMember(*m_value, name, out); }
bool JsonValue::QueryDouble(const std::string& name, double& out) const { return ConvertMember(*m_value, name, out); }
bool JsonValue::QueryString(const std::string& name, std::string& out) const { return ConvertMember(*m_value, name, out); }
bool JsonValue::QueryWstring(const std::string& name, std::wstring& out) const { return ConvertMember(*m_value, name, out); }

bool JsonValue::QueryValue(const std::string& name, JsonValue& out) const {
    // Must come before the access below, since operator[] would add a missing member to the
    // document.
    if (!Contains(name)) return false;
    out = Share((*m_value)[name]);
    return true;
}

bool JsonValue::QueryArray(const std::string& name, std::vector<JsonValue>& out) const {
    const Json::Value* member = FindMember(*m_value, name);
    if (!member || !member->isArray()) return false;
    // Collected separately so that `out` changes only at the end, even if it contains this very
    // handle. The items are handles to the elements, so a change through one of them changes the
    // array.
    std::vector<JsonValue> items;
    for (Json::Value& item : (*m_value)[name]) items.push_back(Share(item));
    out = std::move(items);
    return true;
}

void JsonValue::SetBool(const std::string& name, bool value) { Put(Member(name), value); }
void JsonValue::SetInt(const std::string& name, std::int32_t value) { Put(Member(name), value); }
void JsonValue::SetUint(const std::string& name, std::uint32_t value) { Put(Member(name), value); }
void JsonValue::SetDouble(const std::string& name, double value) { Put(Member(name), value); }
void JsonValue::SetString(const std::string& name, const std::string& value) { Put(Member(name), value); }
void JsonValue::SetWstring(const std::string& name, const std::wstring& value) { SetString(name, Velkor::NarrowString(value)); }

void JsonValue::SetValue(const std::string& name, const JsonValue& value) {
    Json::Value copy(*value.m_value);  // made before the member is added, since `value` may be this object
    Put(Member(name), std::move(copy));
}

void JsonValue::SetArray(const std::string& name, const std::vector<JsonValue>& values) {
    // Starting from an array value makes an empty list come out as [] instead of null. The copies
    // are complete before Member adds the name, so `values` may include this object.
    Json::Value array(Json::arrayValue);
    for (const JsonValue& value : values) array.append(value.Raw());
    Put(Member(name), std::move(array));
}

// Objects and arrays become empty but keep their type, so a JsonArray remains usable. Other values
// become null.
void JsonValue::Clear() { Put(*m_value, Json::Value(m_value->isArray() || m_value->isObject() ? m_value->type() : Json::nullValue)); }

std::string JsonValue::ToString() const { return Velkor::JsonText(*m_value) + "\n"; }
std::string JsonValue::ToStyledString() const { return Velkor::StyledJsonText(*m_value) + "\n"; }

void JsonValue::ReadFromStream(Velkor::MemoryReader& reader) {
    const std::string text = reader.ReadString();
    // A failed TryParse keeps the old value, so it has to be cleared here. The text has been taken
    // from the stream by then in either case.
    if (!TryParse(text)) Clear();
}

void JsonValue::WriteToStream(Velkor::MemoryWriter& writer) const { writer.WriteString(ToString()); }

JsonArray::JsonArray() : JsonValue(Json::Value(Json::arrayValue)) {}

// The base class shares the document first, so the type check looks at the caller's own value and
// not at a copy.
JsonArray::JsonArray(const JsonValue& value) : JsonValue(value) {
    if (m_value->isArray()) return;
    Velkor::Trace::Report("FAIL", "JsonArray", "Can't cast from a non-array JsonValue");
    throw Velkor::Exception(__LINE__, "Pavona2/Common/JsonValue", "JsonArray", "Invalid argument");
}

// Another handle may have replaced the array by something else since.
std::uint32_t JsonArray::Size() const { return m_value->isArray() ? m_value->size() : 0; }

// The copy is made before the append, so an array can be appended to itself: [1] becomes [1,[1]].
void JsonArray::Append(const JsonValue& value) { m_value->append(Json::Value(value.Raw())); }

JsonValue JsonArray::At(std::uint32_t index) const {
    // Going through Size also covers an array that has been replaced since, as its size is then 0.
    // Without the check, operator[] would add an element beyond the end.
    if (index < Size()) return Share((*m_value)[index]);
    throw Velkor::Exception(__LINE__, "Pavona2/Common/JsonValue", "At", "Invalid argument");
}

bool TryParseJson(const JsonValue& object, Velkor::RecordRef record) { return Velkor::TryParseJson(object.Raw(), record); }

// Replaces three or more backslashes right before a quote by one backslash and their number. Seven
// backslashes and a quote become a backslash, 7 and the quote. Runs of one or two stay, since the
// short form would save nothing, and so do runs before other characters.
std::string CompressJson(const std::string& text) {
    std::string out;
    std::size_t run = 0;
    for (const char c : text) {
        if (c == '"' && run >= 3) {
            // The run has already been copied and is the end of `out`, so cutting off `run`
            // characters removes just the backslashes.
            out.resize(out.size() - run);
            out += '\\' + std::to_string(run);
        }
        run = c == '\\' ? run + 1 : 0;
        out += c;
    }
    return out;
}

// Looks for a backslash, a number and a quote, and writes that many backslashes instead. At most
// two digits are read, so 1 and 2 give 10 * 1 + 2 = 12.
std::string DecompressJson(const std::string& text) {
    std::string out;
    for (std::size_t at = 0; at < text.size(); ++at) {
        std::size_t end = at + 1;
        int run = 0;
        if (text[at] == '\\')
            for (; end < text.size() && end < at + 3 && text[end] >= '0' && text[end] <= '9'; ++end) run = 10 * run + text[end] - '0';
        // Numbers from 3 to 16 count, without a leading zero and only right before a quote. The
        // test of `run` comes first: once it holds, a digit follows the backslash, so text[at + 1]
        // exists.
        const bool shortened = run >= 3 && run <= 16 && text[at + 1] != '0' && end < text.size() && text[end] == '"';
        if (shortened) {
            out.append(run, '\\');
            // The loop's increment then lands on the quote, which is copied like an ordinary
            // character.
            at = end - 1;
        } else {
            out += text[at];
        }
    }
    return out;
}

}

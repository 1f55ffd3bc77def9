#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/records/Fields.h"

namespace Json {
class Value;
}

namespace Pv2 {

enum class JsonValueType : std::uint32_t { Null = 0, Int = 1, Uint = 2, Double = 3, String = 4, Bool = 5, Array = 6, Object = 7 };

/// A handle to a JSON value. Copies share the value. Reading a member or element returns a part of the value, not a copy.
/// Functions with a result `out` never throw: if a value is missing or can't be converted, they return false and leave `out` unchanged.
class JsonValue {
public:
    JsonValue();  // null
    static JsonValue EmptyObject();
    static JsonValue FromBool(bool value);
    static JsonValue FromInt(std::int32_t value);
    static JsonValue FromUint(std::uint32_t value);
    static JsonValue FromDouble(double value);
    static JsonValue FromString(const std::string& value);
    static JsonValue FromWstring(const std::wstring& value);
    bool TryParse(const std::string& text, std::string* errors = nullptr);

    JsonValueType GetType() const;
    bool IsConvertibleTo(JsonValueType type) const;
    bool TryAsBool(bool& out) const;
    bool TryAsInt(std::int32_t& out) const;
    bool TryAsUint(std::uint32_t& out) const;
    bool TryAsDouble(double& out) const;
    bool TryAsString(std::string& out) const;
    bool TryAsWstring(std::wstring& out) const;

    // Look up members of an object.
    bool Contains(const std::string& name) const;
    bool IsMemberConvertibleTo(const std::string& name, JsonValueType type) const;
    bool QueryBool(const std::string& name, bool& out) const;
    bool QueryInt(const std::string& name, std::int32_t& out) const;
    bool QueryUint(const std::string& name, std::uint32_t& out) const;
    bool QueryDouble(const std::string& name, double& out) const;
    bool QueryString(const std::string& name, std::string& out) const;
    bool QueryWstring(const std::string& name, std::wstring& out) const;
    bool QueryValue(const std::string& name, JsonValue& out) const;
    bool QueryArray(const std::string& name, std::vector<JsonValue>& out) const;

    // The setters turn a null into an object. For other values that aren't objects, they throw.
    void SetBool(const std::string& name, bool value);
    void SetInt(const std::string& name, std::int32_t value);
    void SetUint(const std::string& name, std::uint32_t value);
    void SetDouble(const std::string& name, double value);
    void SetString(const std::string& name, const std::string& value);
    void SetWstring(const std::string& name, const std::wstring& value);
    void SetValue(const std::string& name, const JsonValue& value);                // stores a copy
    void SetArray(const std::string& name, const std::vector<JsonValue>& values);  // stores copies
    void Clear();

    std::string ToString() const;  // compact, ended by a line feed
    std::string ToStyledString() const;

    // On the wire, a value is its compact text. Reading a text that can't be parsed clears the value.
    void ReadFromStream(Velkor::MemoryReader& reader);
    void WriteToStream(Velkor::MemoryWriter& writer) const;

    /// The value as the JSON library has it, for code that includes the library's header.
    Json::Value& Raw() const { return *m_value; }

protected:
    struct Document;
    explicit JsonValue(Json::Value value);
    JsonValue Share(Json::Value& part) const;  // returns a handle to a part of the same document
    void Put(Json::Value& place, Json::Value value);
    Json::Value& Member(const std::string& name);

    std::shared_ptr<Document> m_document;
    Json::Value* m_value;
};

/// A JSON value that holds an array.
class JsonArray : public JsonValue {
public:
    JsonArray();                                 // empty
    explicit JsonArray(const JsonValue& value);  // shares the array; throws if `value` isn't one

    std::uint32_t Size() const;
    void Append(const JsonValue& value);      // appends a copy
    JsonValue At(std::uint32_t index) const;  // throws beyond the end
};

/// Fills a record from the object's members of the same names. Returns false if one is missing or can't be converted; the others are read.
bool TryParseJson(const JsonValue& object, Velkor::RecordRef record);

// Overloads for a text and a number: `Dejsonize` calls them for the elements of an array.
inline bool TryParseJson(const JsonValue& value, std::string& out) { return value.TryAsString(out); }
inline bool TryParseJson(const JsonValue& value, std::uint32_t& out) { return value.TryAsUint(out); }

/// Reads an array into `out`. Returns false and changes nothing if the value isn't an array. If only an element can't be read, also returns
/// false, but `out` has the array's length and the other elements.
template <class T>
bool Dejsonize(const JsonValue& array, std::vector<T>& out) {
    if (array.GetType() != JsonValueType::Array) return false;
    const JsonArray elements(array);
    out.resize(elements.Size());
    bool complete = true;
    for (std::uint32_t i = 0; i < elements.Size(); ++i) complete = TryParseJson(elements.At(i), out[i]) && complete;
    return complete;
}

/// Shortens the runs of backslashes that pile up before the quotes of JSON text inside JSON text.
std::string CompressJson(const std::string& text);
std::string DecompressJson(const std::string& text);

}

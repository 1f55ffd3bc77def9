#pragma once
#include <json/forwards.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Velkor {
class DateTime;
}

namespace lumomj {

/// A place in a JSON document that can be read and written: a value or, if the place has a name, that value's member with this name.
/// Records write themselves to it with `>>`, and read themselves from it with `<<`.
class JsonValue {
public:
    explicit JsonValue(const std::wstring& name = {});  // a place in a new document
    JsonValue(Json::Value& target, const std::wstring& name);

    Json::Value& Place() const;
    JsonValue operator[](const char* name) const;  // a member of the object at this place
    JsonValue Or(const char* name) const;          // this place if it has a name, otherwise its member `name`
    std::vector<JsonValue> Elements() const;       // the elements of the array at this place
    void Clear() const;                            // puts an empty array at this place
    JsonValue Append() const;

private:
    std::shared_ptr<Json::Value> m_document;  // null if another object owns the document
    Json::Value* m_target;
    std::string m_name;
};

// A JSON null leaves the variable unchanged. A value that can't be converted throws an exception.
void operator<<(bool& out, const JsonValue& from);
void operator<<(char& out, const JsonValue& from);
void operator<<(unsigned char& out, const JsonValue& from);
void operator<<(unsigned short& out, const JsonValue& from);
void operator<<(int& out, const JsonValue& from);
void operator<<(unsigned& out, const JsonValue& from);
void operator<<(double& out, const JsonValue& from);
void operator<<(std::string& out, const JsonValue& from);
void operator<<(std::wstring& out, const JsonValue& from);
void operator<<(Velkor::DateTime& out, const JsonValue& from);

void operator>>(int value, const JsonValue& to);
void operator>>(const std::string& value, const JsonValue& to);
void operator>>(const std::wstring& value, const JsonValue& to);
void operator>>(const Velkor::DateTime& value, const JsonValue& to);  // writes date and time without seconds

template <class Record>
void operator<<(std::vector<Record>& out, const JsonValue& from) {
    for (const JsonValue& element : from.Elements()) out.emplace_back() << element;
}
template <class Record>
void operator>>(const std::vector<Record>& records, const JsonValue& to) {
    to.Clear();
    for (const Record& record : records) record >> to.Append();
}

/// Reads the members of the record `name`. If a member has the wrong type, reading stops there with a message on the console, and the
/// members read before keep their new values.
void ReadRecord(const JsonValue& from, const char* name, const std::function<void(const JsonValue& object)>& readMembers);

}

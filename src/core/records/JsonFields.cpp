#include "core/records/JsonFields.h"

#include <json/value.h>

#include <cstring>

#include "core/records/SharedBuffer.h"
#include "core/text/Base64.h"
#include "core/time/DateTime.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

// The object or array whose members the visitor reads or writes now.
template <class Value>
struct Level {
    Value* value;
    const char* name;  // errors in a list's elements are reported under this name
    Json::ArrayIndex next = 0;
};

class JsonReader : public FieldVisitor {
public:
    explicit JsonReader(const Json::Value& object) : FieldVisitor(true), m_levels{{&object, ""}} {}

    bool allRead = true;

protected:
    bool OnNumber(const char* name, FieldNumber number) override {
        const Json::Value* value = Find(name);
        if (!value) return false;
        if (Put(*value, number)) return true;
        Fail(name);
        return false;
    }

    bool OnText(const char* name, std::string& text, TextForm) override {
        const Json::Value* value = FindAs(name, Json::stringValue);
        if (value) text = value->asString();
        return value;
    }

    bool OnWideText(const char* name, std::wstring& text, TextForm) override {
        const Json::Value* value = FindAs(name, Json::stringValue);
        if (value) Try(name, [&] { text = WidenString(value->asString()); });
        return value;
    }

    void OnDate(const char* name, DateTime& date) override {
        const Json::Value* value = FindAs(name, Json::stringValue);
        if (value && !value->isNull()) Try(name, [&] { date = DateTime::Parse(value->asString()); });
    }

    void OnBuffer(const char* name, SharedBuffer& buffer) override {
        const Json::Value* value = FindAs(name, Json::stringValue);
        if (!value) return;
        Try(name, [&] {
            const std::string bytes = Base64Decode(value->asString());
            buffer = SharedBuffer(bytes.data(), bytes.size());
        });
    }

    void OnBytes(const char* name, std::span<std::uint8_t> out) override {
        const Json::Value* value = FindAs(name, Json::stringValue);
        if (!value) return;
        const std::string bytes = Base64Decode(value->asString());
        if (bytes.size() == out.size())
            std::copy(bytes.begin(), bytes.end(), out.begin());
        else
            Fail(name);
    }

    bool OpenRecord(const char* name) override { return Open(name, Json::objectValue); }
    void CloseRecord() override { m_levels.pop_back(); }

    std::size_t OpenList(const char* name, ListForm form) override {
        if (!Open(name, Json::arrayValue)) return kLeaveList;
        const std::size_t count = m_levels.back().value->size();
        return form.fixed ? std::min(count, form.count) : count;
    }
    void CloseList() override { m_levels.pop_back(); }

    void OnRefused(const char* name) override { Fail(name); }

private:
    // Returns null, and traces it, if there is no such member. For an element of a list, changes `name` to the list's name.
    const Json::Value* Find(const char*& name) {
        Level<const Json::Value>& level = m_levels.back();
        if (level.value->isArray()) {
            name = level.name;
            return &(*level.value)[level.next++];
        }
        if (level.value->isObject())
            if (const Json::Value* member = level.value->find(name, name + std::strlen(name))) return member;
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteVerbose("VERBOSE: %s - %s", "TryParseJson", "Value not exists");
        Trace::WriteVerbose("  value name: %s", name);
        allRead = false;
        return nullptr;
    }

    const Json::Value* FindAs(const char*& name, Json::ValueType type) {
        const Json::Value* value = Find(name);
        if (!value || value->isConvertibleTo(type)) return value;
        Fail(name);
        return nullptr;
    }

    bool Open(const char* name, Json::ValueType type) {
        const Json::Value* value = Find(name);
        if (!value) return false;
        if (value->type() != type) {
            Fail(name);
            return false;
        }
        m_levels.push_back({value, name});
        return true;
    }

    static bool Put(const Json::Value& value, FieldNumber number) {
        if (number.Type() == FieldNumber::Bool) return value.isConvertibleTo(Json::booleanValue) && number.SetInt(value.asBool());
        if (number.IsReal()) return value.isConvertibleTo(Json::realValue) && number.SetReal(value.asDouble());
        if (value.isUInt64()) return number.SetUint(value.asUInt64());
        if (value.isInt64()) return number.SetInt(value.asInt64());
        if (number.IsSigned()) return value.isConvertibleTo(Json::intValue) && number.SetInt(value.asInt());
        return value.isConvertibleTo(Json::uintValue) && number.SetUint(value.asUInt());
    }

    template <class Convert>
    void Try(const char* name, Convert convert) {
        try {
            convert();
        } catch (const std::exception&) {
            Fail(name);
        }
    }

    void Fail(const char* name) {
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteWarning("WARNING: %s - %s", "TryParseJson", "Value convert failed");
        Trace::WriteInfo("  value name: %s", name);
        allRead = false;
    }

    std::vector<Level<const Json::Value>> m_levels;
};

class JsonWriter : public FieldVisitor {
public:
    explicit JsonWriter(Json::Value& object) : FieldVisitor(false), m_levels{{&object, ""}} {}

protected:
    bool OnNumber(const char* name, FieldNumber number) override {
        if (number.Type() == FieldNumber::Bool)
            Place(name) = number.ToUint() != 0;
        else if (number.IsReal())
            Place(name) = number.ToReal();
        else if (number.IsSigned())
            Place(name) = Json::Int64(number.ToInt());
        else
            Place(name) = Json::UInt64(number.ToUint());
        return false;
    }
    bool OnText(const char* name, std::string& text, TextForm) override {
        Place(name) = text;
        return false;
    }
    void OnDate(const char* name, DateTime& date) override {
        Place(name) = date.IsValid() ? Json::Value(date.ToStringWithoutSecond()) : Json::Value();
    }
    void OnBuffer(const char* name, SharedBuffer& buffer) override { OnBytes(name, buffer.Bytes()); }
    void OnBytes(const char* name, std::span<std::uint8_t> bytes) override { Place(name) = Base64Encode(bytes.data(), bytes.size()); }

    bool OpenRecord(const char* name) override {
        Open(name, Json::objectValue);
        return true;
    }
    void CloseRecord() override { m_levels.pop_back(); }
    std::size_t OpenList(const char* name, ListForm form) override {
        Open(name, Json::arrayValue);
        return form.count;
    }
    void CloseList() override { m_levels.pop_back(); }
    void OnRefused(const char*) override {}

private:
    Json::Value& Place(const char* name) {
        Level<Json::Value>& level = m_levels.back();
        return level.value->isArray() ? (*level.value)[level.next++] : (*level.value)[name];
    }
    void Open(const char* name, Json::ValueType type) {
        Json::Value& value = Place(name);
        value = Json::Value(type);
        m_levels.push_back({&value, name});
    }

    std::vector<Level<Json::Value>> m_levels;
};

}

bool TryParseJson(const Json::Value& object, RecordRef record) {
    JsonReader visitor(object);
    record.Fields(visitor);
    return visitor.allRead;
}

Json::Value ToJson(RecordRef record) {
    Json::Value object(Json::objectValue);
    JsonWriter visitor(object);
    record.Fields(visitor);
    return object;
}

}

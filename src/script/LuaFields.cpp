#include "script/LuaFields.h"

#include <optional>

#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"
#include "core/trace/Trace.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

// The table that a visitor stands in. Elements of lists have no name but their place.
struct Level {
    ScriptValue table;
    const char* name = "";
    std::optional<int> next = {};  // of a list

    ScriptValue Key(const char* field) { return next ? ScriptValue((*next)++) : ScriptValue(field); }
};

class Writer : public Velkor::FieldVisitor {
public:
    explicit Writer(int firstKey) : FieldVisitor(false), m_firstKey(firstKey), m_levels{{ScriptValue::NewTable()}} {}
    const ScriptValue& Table() const { return m_levels.front().table; }

protected:
    bool OnNumber(const char* name, Velkor::FieldNumber number) override {
        if (number.Type() == Velkor::FieldNumber::Bool)
            Put(name, number.ToUint() != 0);
        else if (number.IsReal())
            Put(name, number.ToReal());
        else if (number.IsSigned())
            Put(name, number.ToInt());
        else
            Put(name, number.ToUint());
        return false;
    }
    bool OnText(const char* name, std::string& text, Velkor::TextForm) override {
        Put(name, text);
        return false;
    }
    void OnDate(const char* name, Velkor::DateTime& date) override { Put(name, date.IsValid() ? ScriptValue(date.ToString()) : nullptr); }
    void OnBuffer(const char* name, Velkor::SharedBuffer& buffer) override { OnBytes(name, buffer.Bytes()); }
    void OnBytes(const char* name, std::span<std::uint8_t> bytes) override {
        Put(name, std::string(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
    }
    bool OpenRecord(const char* name) override {
        Open(name, {});
        return true;
    }
    void CloseRecord() override { m_levels.pop_back(); }
    std::size_t OpenList(const char* name, Velkor::ListForm form) override {
        Open(name, m_firstKey);
        return form.count;
    }
    void CloseList() override { m_levels.pop_back(); }
    void OnRefused(const char*) override {}

private:
    void Put(const char* name, const ScriptValue& value) { m_levels.back().table.RawSet(m_levels.back().Key(name), value); }
    void Open(const char* name, std::optional<int> firstKey) {
        const ScriptValue table = ScriptValue::NewTable();
        Put(name, table);
        m_levels.push_back({table, name, firstKey});
    }

    const int m_firstKey;
    std::vector<Level> m_levels;
};

class Reader : public Velkor::FieldVisitor {
public:
    explicit Reader(const ScriptValue& table) : FieldVisitor(true), m_levels{{table}} {}

    bool allRead = true;

protected:
    bool OnNumber(const char* name, Velkor::FieldNumber number) override {
        return Read(name, [&](const ScriptValue& value) {
            if (number.Type() == Velkor::FieldNumber::Bool) return number.SetInt(value.ToBool());
            return number.IsReal() ? number.SetReal(value.ToNumber()) : number.SetInt(value.ToInteger());
        });
    }
    bool OnText(const char* name, std::string& text, Velkor::TextForm) override {
        return Read(name, [&](const ScriptValue& value) {
            text = value.ToText();
            return true;
        });
    }
    void OnDate(const char* name, Velkor::DateTime& date) override {
        Read(
            name, [&](const ScriptValue& value) { return date.TryParse(value.ToText()); }, /*mayMiss*/ true);
    }
    void OnBuffer(const char* name, Velkor::SharedBuffer& buffer) override {
        Read(name, [&](const ScriptValue& value) {
            const std::string bytes = value.ToText();
            buffer = Velkor::SharedBuffer(bytes.data(), bytes.size());
            return true;
        });
    }
    void OnBytes(const char* name, std::span<std::uint8_t> out) override {
        Read(name, [&](const ScriptValue& value) {
            const std::string bytes = value.ToText();
            if (bytes.size() == out.size()) std::copy(bytes.begin(), bytes.end(), out.begin());
            return bytes.size() == out.size();
        });
    }
    bool OpenRecord(const char* name) override { return Open(name, {}); }
    void CloseRecord() override { m_levels.pop_back(); }
    std::size_t OpenList(const char* name, Velkor::ListForm form) override {
        if (!Open(name, 1)) return kLeaveList;
        const auto count = static_cast<std::size_t>(m_levels.back().table.Length());
        return form.fixed ? std::min(count, form.count) : count;
    }
    void CloseList() override { m_levels.pop_back(); }
    void OnRefused(const char* name) override { Fail(name); }

private:
    template <class Take>
    bool Read(const char* name, Take take, bool mayMiss = false) {
        const ScriptValue value = m_levels.back().table.Get(m_levels.back().Key(name));
        if (!value && mayMiss) return false;
        try {
            if (value && take(value)) return true;
        } catch (const std::exception&) {
            // of another kind
        }
        Fail(name);
        return false;
    }
    bool Open(const char* name, std::optional<int> firstKey) {
        return Read(name, [&](const ScriptValue& value) {
            if (value.GetKind() != ScriptValue::Kind::Table) return false;
            m_levels.push_back({value, *name ? name : m_levels.back().name, firstKey});
            return true;
        });
    }
    void Fail(const char* name) {
        Velkor::Trace::Report("WARNING", "ReadLuaTable", "Value convert failed")
            .Info("  value name: %s", *name ? name : m_levels.back().name);
        allRead = false;
    }

    std::vector<Level> m_levels;
};

}

ScriptValue ToLuaTable(Velkor::RecordRef record, int firstKey) {
    Writer visitor(firstKey);
    record.Fields(visitor);
    return visitor.Table();
}

bool ReadLuaTable(const ScriptValue& table, Velkor::RecordRef record) {
    Reader visitor(table);
    record.Fields(visitor);
    return visitor.allRead;
}

}

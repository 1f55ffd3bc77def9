#include "script/LuaFields.h"

#include <optional>

#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

// The table that the visitor is filling.
struct Level {
    ScriptValue table;
    std::optional<int> next = {};  // the next element's key; only for lists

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
        m_levels.push_back({table, firstKey});
    }

    const int m_firstKey;
    std::vector<Level> m_levels;
};

}

ScriptValue ToLuaTable(Velkor::RecordRef record, int firstKey) {
    Writer visitor(firstKey);
    record.Fields(visitor);
    return visitor.Table();
}

}

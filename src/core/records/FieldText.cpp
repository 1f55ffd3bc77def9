/*
 * Compares and prints records of any type by running two visitors over their fields. Both are
 * created as visitors that don't read, so they leave the records unchanged. Neither sets m_at or
 * m_end, so there is no buffer to move bytes to, and each number arrives at OnNumber, even from
 * lists of plain numbers.
 */
#include "core/records/Fields.h"
#include "core/records/SharedBuffer.h"
#include "core/text/Format.h"
#include "core/time/DateTime.h"

namespace Velkor {
namespace {

// Appends all values of a record to one string. Two records are equal if their strings are.
class FieldRecorder : public FieldVisitor {
public:
    FieldRecorder() : FieldVisitor(false) {}

    std::string values;

protected:
    bool OnNumber(const char*, FieldNumber number) override {
        // Numbers are recorded as 8 bytes, whatever their type. The comparison is by bytes, so 0.0
        // and -0.0 differ.
        if (number.IsReal())
            Put(number.ToReal());
        else
            Put(number.ToUint());
        return false;
    }
    bool OnText(const char*, std::string& text, TextForm) override {
        PutBytes(text.data(), text.size());
        return false;
    }
    void OnDate(const char*, DateTime& date) override { Put(date); }
    void OnBuffer(const char*, SharedBuffer& buffer) override { PutBytes(buffer.Data(), buffer.Size()); }
    void OnBytes(const char*, std::span<std::uint8_t> bytes) override { PutBytes(bytes.data(), bytes.size()); }
    std::size_t OpenList(const char*, ListForm form) override {
        // The count keeps neighbouring lists apart: [1], [2, 3] and [1, 2], [3] would otherwise
        // give the same bytes.
        Put(form.count);
        return form.count;
    }
    // Range checks do nothing for a visitor that doesn't read, so there is nothing to report.
    void OnRefused(const char*) override {}

private:
    template <class T>
    void Put(const T& value) {
        values.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void PutBytes(const void* bytes, std::size_t size) {
        // The size comes first, so that "ab", "c" and "a", "bc" don't give the same string.
        Put(size);
        values.append(static_cast<const char*>(bytes), size);
    }
};

class FieldPrinter : public FieldVisitor {
public:
    FieldPrinter() : FieldVisitor(false) {}

    std::string text;

protected:
    bool OnNumber(const char* name, FieldNumber number) override {
        // %g keeps six significant digits: 1234567.0 is printed as 1.23457e+06.
        if (number.IsReal())
            Put(name, Sprintf("%g", number.ToReal()));
        else if (number.Type() == FieldNumber::Bool)
            Put(name, number.ToUint() ? "true" : "false");
        else
            Put(name, number.IsSigned() ? std::to_string(number.ToInt()) : std::to_string(number.ToUint()));
        return false;
    }
    bool OnText(const char* name, std::string& value, TextForm) override {
        Put(name, '"' + value + '"');
        return false;
    }
    void OnDate(const char* name, DateTime& date) override { Put(name, date.ToString()); }
    void OnBuffer(const char* name, SharedBuffer& buffer) override { OnBytes(name, buffer.Bytes()); }
    void OnBytes(const char* name, std::span<std::uint8_t> bytes) override {
        std::string hex;
        // Only the first byte has no space before it: 10 and 255 give "0a ff".
        for (const std::uint8_t byte : bytes) hex += Sprintf(hex.empty() ? "%02x" : " %02x", static_cast<unsigned>(byte));
        Put(name, '<' + hex + '>');
    }
    bool OpenRecord(const char* name) override {
        Put(name, "{");
        return true;
    }
    void CloseRecord() override { text += '}'; }
    std::size_t OpenList(const char* name, ListForm form) override {
        Put(name, "[");
        return form.count;
    }
    void CloseList() override { text += ']'; }
    void OnRefused(const char*) override {}

private:
    void Put(const char* name, const std::string& value) {
        // No comma follows an opening bracket. For accountId=7 and cards 1 and 2, the text grows
        // by "accountId=7", ", cards=[", "1", ", 2" and "]".
        if (!text.empty() && text.back() != '{' && text.back() != '[') text += ", ";
        // Elements of lists have an empty name and get no "=".
        if (*name) text.append(name) += '=';
        text += value;
    }
};

}

bool SameFields(RecordRef a, RecordRef b) {
    FieldRecorder first, second;
    a.Fields(first);
    b.Fields(second);
    // Names aren't recorded, so records of different types are equal if their values match in
    // order.
    return first.values == second.values;
}

std::string PrintFields(RecordRef record) {
    FieldPrinter printer;
    record.Fields(printer);
    return '{' + printer.text + '}';
}

}

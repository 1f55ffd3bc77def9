/*
 * Reads INI text into sections in memory, hands out typed access to their values, and writes them
 * back as text. Loading parses one line at a time and stores each value in the section most
 * recently opened; saving builds each line and parses it again to prove that it can be read back.
 * Values are kept as strings, so the typed getters and setters are conversions around
 * GetStringValue and SetStringValue. Section objects hold plain pointers into the shared
 * `ConfigFileImpl`, which owns the data. A section must exist before a setter can use it, so call
 * InsertSection first for a new one.
 */
#include "core/files/ConfigFile.h"

#include <filesystem>

#include "core/files/File.h"
#include "core/text/AnsiString.h"
#include "core/text/Lexical.h"
#include "core/text/Unicode.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {

// `values` serves lookups and `order` serves saving. Each name in `order` must have an entry in
// `values`, because SaveToFile fetches it with `at`.
struct ConfigFileSectionImpl {
    std::string name;  // as first written; other spellings in upper or lower case mean the same section
    std::map<CainString, std::string> values;
    std::vector<std::string> order;  // names in the order in which they were added
};

// The map owns the sections through `unique_ptr`, so the raw pointers in `order` and `current`,
// and those in section objects, stay valid while further sections are inserted. Moving the whole
// struct keeps them valid too, because the sections themselves don't move.
struct ConfigFileImpl {
    std::string fileName;
    std::map<CainString, std::unique_ptr<ConfigFileSectionImpl>> sections;
    std::vector<ConfigFileSectionImpl*> order;
    ConfigFileSectionImpl* current = nullptr;

    // Section "" is inserted at once. So it comes first in `order`, and `current` is never null,
    // even for values above the first header.
    explicit ConfigFileImpl(std::string name = "") : fileName(std::move(name)) { Insert(""); }

    ConfigFileSectionImpl* Insert(const std::string& name) {
        // The lookup creates an empty pointer if the name is new, which is how the next line
        // recognizes a new section. A repeated "[section]" header in a file therefore continues
        // the existing section.
        std::unique_ptr<ConfigFileSectionImpl>& section = sections[name];
        if (!section) {
            section = std::make_unique<ConfigFileSectionImpl>();
            section->name = name;
            order.push_back(section.get());
        }
        return current = section.get();
    }

    ConfigFileSectionImpl* Get(const std::string& name) const;
};

namespace {

// Both messages are written under one lock, so that they stay together in the trace. The lock is
// released before the exception is thrown.
[[noreturn]] void Fail(const char* function, const char* reason, const std::string& context = "") {
    {
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteWarning("FAIL: %s - %s", function, reason);
        if (!context.empty()) Trace::WriteVerbose(context);
    }
    throw Exception(__LINE__, "Velkor/src/Velkor/ConfigFile", function, "Invalid operation");
}

std::string Context(const ConfigFileSectionImpl& section, const std::string& name) {
    return Sprintf("  sectionName: %s, valueName: %s", section.name, name);
}

// `name` is set for sections and values, `value` only for values.
struct Line {
    enum { Nothing, Section, Value, Error } kind;
    std::string name;
    std::string value;
};

// Strips the comment, then tests for a section before it looks for '='. So "[a=b]" is a section,
// while `a = "x;y" ; note` gives the name a and the value x;y.
Line ParseLine(std::string_view text) {
    bool quoted = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A ';' or '#' starts a comment only outside quotes. Cutting `text` here also ends the
        // loop, since `i` has then reached its size.
        if (text[i] == '"') quoted = !quoted;
        if (!quoted && (text[i] == ';' || text[i] == '#')) text = text.substr(0, i);
    }
    const std::string content = AnsiString::Trim(text);
    if (content.empty()) return {Line::Nothing, "", ""};
    if (content.size() > 1 && content.front() == '[' && content.back() == ']')
        return {Line::Section, AnsiString::Trim(std::string_view(content).substr(1, content.size() - 2)), ""};
    // The first '=' separates name and value, so "url = a=b" gives the value "a=b".
    const std::size_t equals = content.find('=');
    if (equals == content.npos) return {Line::Error, "", ""};
    // Trimming comes before unquoting, so that spaces inside the quotes are kept.
    return {Line::Value, AnsiString::Trim(content.substr(0, equals)),
            AnsiString::Unquote(AnsiString::Trim(content.substr(equals + 1)), '"')};
}

// Returns a line from which `ParseLine` reads this value back. It tries the forms in turn: unquoted, quoted, and with the closing quote
// directly after the last quote inside the value, so that a ';' or '#' behind it doesn't start a comment. Throws if no form works.
std::string ValueLine(const ConfigFileSectionImpl& section, const std::string& name, const std::string& value) {
    const std::size_t inner = value.rfind('"');
    // A value with a space is never written unquoted. For the value a;b the unquoted form is tried
    // first, but reads back as a, so the quoted form is used.
    std::vector<std::string> forms = {name + " = \"" + value + '"'};
    if (value.find(' ') == value.npos) forms.insert(forms.begin(), name + " = " + value);
    // For the value `5" ; z` the quoted form `"5" ; z"` closes its quotes before the ';', which
    // would start a comment. The extra quote in `"5"" ; z` opens them again.
    if (inner != value.npos) forms.push_back(name + " = \"" + value.substr(0, inner + 1) + '"' + value.substr(inner + 1));
    for (const std::string& form : forms) {
        // `ParseLine` gets a single line and wouldn't notice a line break, which would split the
        // value in the file. Hence the separate test for '\n'.
        const Line line = ParseLine(form);
        if (line.kind == Line::Value && line.name == name && line.value == value && form.find('\n') == form.npos) return form;
    }
    Fail("SaveToFile", "Value can't be written", Context(section, name));
}

}

// Unlike Insert, this never creates a section and leaves `current` alone. The method is const, but
// the section it returns can be changed.
ConfigFileSectionImpl* ConfigFileImpl::Get(const std::string& name) const {
    const auto found = sections.find(name);
    if (found == sections.end()) Fail("GetSection", "Section not found", "  sectionName: " + name);
    return found->second.get();
}

// Replaces whatever `names` held before.
void ConstConfigFileSection::GetAllValueNames(std::vector<std::string>& names) const { names = m_section->order; }
bool ConstConfigFileSection::ContainsValue(const std::string& name) const { return m_section->values.contains(name); }

std::string ConstConfigFileSection::GetStringValue(const std::string& name) const {
    const auto found = m_section->values.find(name);
    if (found == m_section->values.end()) Fail("GetStringValue", "Value not found", Context(*m_section, name));
    return found->second;
}

std::wstring ConstConfigFileSection::GetWstringValue(const std::string& name) const { return WidenString(GetStringValue(name)); }

std::uint32_t ConstConfigFileSection::GetUintValue(const std::string& name) const {
    const std::string text = GetStringValue(name);
    std::uint32_t value = 0;
    // The prefix is tested through `CainString`, so that "0X1F" counts as hexadecimal too.
    if (!Lexical::StringToIntegerConverter(CainString(text).StartsWith("0x") ? 16 : 10).Apply(value, text))
        Fail("GetUintValue", "Value can't be converted into a Uint", Context(*m_section, name) + ", value: " + text);
    return value;
}

std::int32_t ConstConfigFileSection::GetSintValue(const std::string& name) const {
    const std::string text = GetStringValue(name);
    std::int32_t value = 0;
    if (!Lexical::StringToIntegerConverter().Apply(value, text))
        Fail("GetSintValue", "Value can't be converted into a Sint", Context(*m_section, name) + ", value: " + text);
    return value;
}

// Numbers are tried first, and any number except 0 is true. The words must match exactly: "true"
// is accepted, but "TRUE" throws.
bool ConstConfigFileSection::GetBoolValue(const std::string& name) const {
    const std::string text = GetStringValue(name);
    std::int32_t number = 0;
    if (Lexical::StringToIntegerConverter().Apply(number, text)) return number != 0;
    if (text == "t" || text == "true" || text == "ok") return true;
    if (text == "f" || text == "false") return false;
    Fail("GetBoolValue", "Value can't be converted into a Bool", Context(*m_section, name) + ", value: " + text);
}

float ConstConfigFileSection::GetFloatValue(const std::string& name) const {
    const std::string text = GetStringValue(name);
    float value = 0;
    if (!Lexical::StringToFloatingConverter::Apply(value, text))
        Fail("GetFloatValue", "Value can't be converted into a Float", Context(*m_section, name) + ", value: " + text);
    return value;
}

void ConfigFileSection::SetStringValue(const std::string& name, const std::string& value) const {
    // This test must come before the assignment, which creates the entry. Setting an existing
    // value keeps its place and its first spelling in `order`.
    if (!ContainsValue(name)) m_section->order.push_back(name);
    m_section->values[name] = value;
}

void ConfigFileSection::SetWstringValue(const std::string& name, const std::wstring& value) const {
    SetStringValue(name, NarrowString(value));
}
// The number is stored in decimal, so a value read as "0x1f" and set again becomes "31".
void ConfigFileSection::SetUintValue(const std::string& name, std::uint32_t value) const { SetStringValue(name, std::to_string(value)); }
void ConfigFileSection::SetSintValue(const std::string& name, std::int32_t value) const { SetStringValue(name, std::to_string(value)); }
void ConfigFileSection::SetBoolValue(const std::string& name, bool value) const { SetStringValue(name, value ? "true" : "false"); }
void ConfigFileSection::SetFloatValue(const std::string& name, float value) const {
    SetStringValue(name, Lexical::FloatingToStringConverter<float>::Apply(value));
}

ConfigFile::ConfigFile() : m_impl(std::make_shared<ConfigFileImpl>()) {}
// The delegated constructor runs first because LoadFromFile needs an existing `m_impl`.
ConfigFile::ConfigFile(const std::string& path) : ConfigFile() { LoadFromFile(path); }

// Replaces the contents inside the shared `ConfigFileImpl`, so copies of this object see the new
// file too. The old contents are dropped before the file is opened. If loading throws, only what
// was read up to then remains, and the file name is still the previous one.
void ConfigFile::LoadFromFile(const std::string& path) {
    // "settings" becomes "settings.ini", while "settings.cfg" is used as it is.
    const std::string fullPath = std::filesystem::path(path).has_extension() ? path : FileSystem::BasicPath(path).AppendExtension(".ini");
    *m_impl = ConfigFileImpl(m_impl->fileName);
    InputFile file(fullPath, File::Mode::ReadText);
    // At least one line is read, because the end shows only after a read has reached it. An empty
    // file gives one empty line, which `ParseLine` reports as Nothing.
    do {
        const Line line = ParseLine(file.ReadLine());
        if (line.kind == Line::Error) Fail("LoadFromIniFile", "Syntax error");
        if (line.kind == Line::Section) m_impl->Insert(line.name);
        if (line.kind != Line::Value) continue;
        const ConfigFileSection section(m_impl->current);
        // Loading is stricter than SetStringValue, which would overwrite. Names that differ only
        // in case count as duplicates.
        if (section.ContainsValue(line.name)) Fail("AddValue", "Duplicated value name", Context(*m_impl->current, line.name));
        section.SetStringValue(line.name, line.value);
    } while (!file.IsAtEnd());
    m_impl->fileName = fullPath;
}

// The whole text is built before the file is opened, since opening truncates it. If `ValueLine`
// throws, the file on disk is untouched.
void ConfigFile::SaveToFile(const std::string& path) {
    std::string text;
    for (const ConfigFileSectionImpl* section : m_impl->order) {
        // Section "" has no header. That works because it is first in `order`, so its values land
        // above all headers.
        if (!section->name.empty()) text += '[' + section->name + "]\n";
        for (const std::string& name : section->order) text += ValueLine(*section, name, section->values.at(name)) + '\n';
        text += '\n';
    }
    OutputFile file(path, File::Mode::WriteText);
    file.WriteText(text);
    file.Close();
    m_impl->fileName = path;
}

std::string ConfigFile::GetFileName() const { return m_impl->fileName; }
bool ConfigFile::ContainsSection(const std::string& name) const { return m_impl->sections.contains(name); }
// The overload for non-const objects gives write access, the const one only read access. Both
// throw if the section doesn't exist.
ConfigFileSection ConfigFile::GetSection(const std::string& name) { return ConfigFileSection(m_impl->Get(name)); }
ConstConfigFileSection ConfigFile::GetSection(const std::string& name) const { return ConstConfigFileSection(m_impl->Get(name)); }
ConfigFileSection ConfigFile::InsertSection(const std::string& name) { return ConfigFileSection(m_impl->Insert(name)); }

// The names come in the sort order of the map, not in file order, but in their first spelling.
// Section "" is always among them.
void ConfigFile::GetAllSectionNames(std::vector<std::string>& names) const {
    names.clear();
    for (const auto& [name, section] : m_impl->sections) names.push_back(section->name);
}

std::string ConfigFile::GetStringValue(const std::string& section, const std::string& name) const {
    return GetSection(section).GetStringValue(name);
}
std::wstring ConfigFile::GetWstringValue(const std::string& section, const std::string& name) const {
    return GetSection(section).GetWstringValue(name);
}
std::uint32_t ConfigFile::GetUintValue(const std::string& section, const std::string& name) const {
    return GetSection(section).GetUintValue(name);
}
std::int32_t ConfigFile::GetSintValue(const std::string& section, const std::string& name) const {
    return GetSection(section).GetSintValue(name);
}
bool ConfigFile::GetBoolValue(const std::string& section, const std::string& name) const { return GetSection(section).GetBoolValue(name); }
float ConfigFile::GetFloatValue(const std::string& section, const std::string& name) const {
    return GetSection(section).GetFloatValue(name);
}
// This and the setters below throw if the section is missing; they create values, but no sections.
void ConfigFile::SetStringValue(const std::string& section, const std::string& name, const std::string& value) {
    GetSection(section).SetStringValue(name, value);
}
void ConfigFile::SetWstringValue(const std::string& section, const std::string& name, const std::wstring& value) {
    GetSection(section).SetWstringValue(name, value);
}
void ConfigFile::SetUintValue(const std::string& section, const std::string& name, std::uint32_t value) {
    GetSection(section).SetUintValue(name, value);
}
void ConfigFile::SetSintValue(const std::string& section, const std::string& name, std::int32_t value) {
    GetSection(section).SetSintValue(name, value);
}
void ConfigFile::SetBoolValue(const std::string& section, const std::string& name, bool value) {
    GetSection(section).SetBoolValue(name, value);
}
void ConfigFile::SetFloatValue(const std::string& section, const std::string& name, float value) {
    GetSection(section).SetFloatValue(name, value);
}

}

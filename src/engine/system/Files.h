#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Identifies a version of a file. If the file is changed or replaced, `Files::Find` returns a state that isn't equal to the old one.
struct FileState {
    std::string path;  // full path
    std::uint64_t number = 0, size = 0;
    std::int64_t written = 0;  // time of the last change, in nanoseconds

    bool operator==(const FileState&) const = default;
};

/// Finds, reads and writes files. A name is looked up in the writable folder first, then in the search paths, such as the app's resources.
/// A path that starts with "/" is used as it is. Files may be read on any thread. Change the search paths on the main thread only.
class Files {
public:
    static std::string WritablePath();  // ends in "/"
    static void SetWritablePath(const std::string& path);
    static std::vector<std::string> SearchPaths();
    static void AddSearchPath(const std::string& path, bool inFront = false);
    static void SetSearchPaths(std::vector<std::string> paths);

    static std::string FullPath(std::string_view name);           // empty if there is no such file or folder
    static std::optional<FileState> Find(std::string_view name);  // empty if there is no such file, or if it is a folder
    static bool Exists(std::string_view name);
    static bool IsFolder(std::string_view path);
    static std::optional<std::string> Read(std::string_view name);       // empty if there is no such file
    static bool Write(const std::string& path, std::string_view bytes);  // writes the whole file, or changes nothing
    static bool Remove(const std::string& path);
    static bool Rename(const std::string& from, const std::string& to);
    static bool MakeFolder(const std::string& path);    // also creates missing parent folders
    static bool RemoveFolder(const std::string& path);  // also removes everything in the folder

    enum class Unzipped { Whole, Broken, NotWritten };  // `NotWritten`: for example because the disk is full
    /// Unpacks an archive into the folder that contains it, and replaces existing files. If an entry would be written outside this folder,
    /// nothing is unpacked and the result is `Broken`. May be called on any thread.
    static Unzipped Unzip(const std::string& archive);
};

/// A value of an XML property list. `Load` and `Parse` return an empty value if the file is missing or damaged.
struct PropertyValue {
    std::string text;  // strings, numbers and flags ("true", "false") as written
    std::vector<PropertyValue> list;
    std::map<std::string, PropertyValue, std::less<>> entries;

    static PropertyValue Load(const std::string& path);
    static PropertyValue Parse(std::string_view xml);
    const PropertyValue* Find(std::string_view key) const;
    std::string Text(std::string_view key, std::string_view otherwise = {}) const;
    double Number(std::string_view key, double otherwise = 0) const;
    bool IsEmpty() const { return text.empty() && list.empty() && entries.empty(); }
};

/// Receives the elements of an XML text, in order. An element's text is passed in one call, with entities resolved. White space between
/// elements is left out.
class XmlHandler {
public:
    virtual ~XmlHandler() = default;
    virtual void OnStart(const std::string& name, const std::map<std::string, std::string, std::less<>>& attributes) = 0;
    virtual void OnEnd(const std::string& name) = 0;
    virtual void OnText(const std::string& text) = 0;
};
bool ReadXmlFile(const std::string& path, XmlHandler& handler);
bool ReadXml(std::string_view xml, XmlHandler& handler);

/// Stores small values, such as settings, across restarts of the app. `Flush` saves them on another thread (`LateWrites`). Main thread
/// only.
class KeyValueStore {
public:
    static bool GetBool(std::string_view key, bool otherwise = false);
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = {});
    static void SetBool(std::string_view key, bool value);
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static void Remove(std::string_view key);
    static void Flush();
};

}

#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/Singleton.h"

namespace lumomj {
class JsonValue;
}

namespace PvMobile {

/// Texts by key, in one file of the writable folder. Main thread only.
class UserDefault {
public:
    struct Value {
        std::string key;
        std::string value;

        void operator>>(const lumomj::JsonValue& to) const;
        void operator<<(const lumomj::JsonValue& from);
    };

    static UserDefault* Instance() { return Velkor::Singleton<UserDefault>::Instance(); }
    UserDefault();   // reads the file; a missing or broken one is an empty store
    ~UserDefault();  // saves unsaved changes
    UserDefault(const UserDefault&) = delete;
    UserDefault& operator=(const UserDefault&) = delete;

    /// Changes are usually collected for a second, and then written by the next call of `get` or `set`. `save` writes them
    /// at once.
    template <class Text>
    Text get(const std::string& key, const std::string& fallback);
    template <class Text>
    void set(const std::string& key, const std::string& value);
    std::vector<Value>::iterator find(const std::string& key);

    void save();
    void SaveUnsaved();  // called when the app ends or goes to the background, where the system may end it

    void operator>>(const lumomj::JsonValue& to) const;
    void operator<<(const lumomj::JsonValue& from);

private:
    bool IsDue() const;
    void SaveSoon();  // writes in the background, so that no frame waits for the disk
    std::string Text() const;

    std::string m_path;
    std::vector<Value> m_values;  // in the order in which they were added
    /// From this tick on, each `set` writes the changes to the file. The next `get` does so, too, and clears this member.
    std::optional<std::uint64_t> m_saveTime;
    bool m_unsaved = false;
};

template <>
std::string UserDefault::get<std::string>(const std::string& key, const std::string& fallback);
template <>
void UserDefault::set<std::string>(const std::string& key, const std::string& value);

}

#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

namespace PvMobile {

class LuaRegistration;

/// Things that scripts reach by name. A name has one entry; a later one replaces it.
class LuaRegistryBase {
public:
    explicit LuaRegistryBase(const char* kind) : m_kind(kind) {}
    LuaRegistryBase(const LuaRegistryBase&) = delete;

protected:
    LuaRegistration Add(const std::string& name, std::shared_ptr<const void> value, bool replacesLiving);
    std::shared_ptr<const void> Get(const std::string& name) const;

private:
    friend class LuaRegistration;
    void Remove(const std::string& name, std::uint64_t id);

    struct Entry {
        std::uint64_t id;
        std::shared_ptr<const void> value;
    };
    const char* m_kind;
    mutable std::mutex m_mutex;
    std::map<std::string, Entry> m_entries;
    std::uint64_t m_lastId = 0;
};

/// Keep it as a member: its end takes the name away, unless somebody else has registered it since.
class LuaRegistration {
public:
    LuaRegistration() = default;
    LuaRegistration(LuaRegistration&& other) noexcept { *this = std::move(other); }
    LuaRegistration& operator=(LuaRegistration&& other) noexcept {
        std::swap(m_registry, other.m_registry);
        std::swap(m_name, other.m_name);
        std::swap(m_id, other.m_id);
        return *this;
    }
    ~LuaRegistration() { End(); }
    void End();

private:
    friend class LuaRegistryBase;
    LuaRegistration(LuaRegistryBase* registry, std::string name, std::uint64_t id)
        : m_registry(registry), m_name(std::move(name)), m_id(id) {}

    LuaRegistryBase* m_registry = nullptr;
    std::string m_name;
    std::uint64_t m_id = 0;
};

/// Of callbacks and weak pointers: one whose owner is gone counts as not registered.
template <class T>
class LuaRegistry : public LuaRegistryBase {
public:
    using LuaRegistryBase::LuaRegistryBase;

    [[nodiscard]] LuaRegistration Register(const std::string& name, T value) {
        return Add(name, std::make_shared<const T>(std::move(value)), static_cast<bool>(Find(name)));
    }
    /// Empty when there is none. The copy may run while the name is registered anew.
    T Find(const std::string& name) const {
        const auto value = std::static_pointer_cast<const T>(Get(name));
        return value ? *value : T();
    }
};

}

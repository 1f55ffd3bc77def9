#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace PvMobile {

class LuaRegistration;

/// Values that scripts find by name. If several values are registered under one name, scripts get the latest. Once that is removed, they
/// get the one before it.
class LuaRegistryBase {
public:
    explicit LuaRegistryBase(const char* kind) : m_kind(kind) {}
    LuaRegistryBase(const LuaRegistryBase&) = delete;

protected:
    using IsAlive = bool (*)(const void* value);

    LuaRegistration Add(const std::string& name, std::shared_ptr<const void> value, bool replacesLiving);
    std::shared_ptr<const void> Get(const std::string& name, IsAlive isAlive) const;

private:
    friend class LuaRegistration;
    void Remove(const std::string& name, std::uint64_t id);

    struct Entry {
        std::uint64_t id;
        std::shared_ptr<const void> value;
    };
    const char* m_kind;
    mutable std::mutex m_mutex;
    std::map<std::string, std::vector<Entry>> m_entries;  // oldest first
    std::uint64_t m_lastId = 0;
};

/// Keeps a name registered until it is destroyed. Store it as a member.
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

/// A registry of callbacks or weak pointers. Entries whose owner no longer exists are ignored.
template <class T>
class LuaRegistry : public LuaRegistryBase {
public:
    using LuaRegistryBase::LuaRegistryBase;

    [[nodiscard]] LuaRegistration Register(const std::string& name, T value) {
        return Add(name, std::make_shared<const T>(std::move(value)), static_cast<bool>(Find(name)));
    }
    /// Returns an empty value if there is none. Otherwise returns a copy, which stays valid even if its entry is removed.
    T Find(const std::string& name) const {
        const auto isAlive = [](const void* value) { return static_cast<bool>(*static_cast<const T*>(value)); };
        const auto value = std::static_pointer_cast<const T>(Get(name, isAlive));
        return value ? *value : T();
    }
};

}

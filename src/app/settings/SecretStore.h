#pragma once
#include <string>

namespace PvMobile {

/// The device's own protected storage, for passwords and check keys. Texts by key; the Java host keeps them.
class SecretStore {
public:
    static void Save(const std::string& key, const std::string& secret);
    static std::string Load(const std::string& key);  // empty if nothing is stored under `key`
    static void Remove(const std::string& key);
};

}

/*
 * Passes each call straight to the Java host and keeps no copy, so every `Load` asks the host
 * again.
 */
#include "app/settings/SecretStore.h"

#include "app/device/HostMethods.h"

namespace PvMobile {

void SecretStore::Save(const std::string& key, const std::string& secret) { CallHost("SecretStore.save", key, secret); }
std::string SecretStore::Load(const std::string& key) { return CallHost<std::string>("SecretStore.load", key); }
void SecretStore::Remove(const std::string& key) { CallHost("SecretStore.remove", key); }

}

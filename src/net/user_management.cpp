#include "net/user_management.h"

#include "engine/data/settings_store.h"

namespace Orvale {

using engine::SettingsStore;

int UserManagement::GetLocalVersion() {
    if (SettingsStore::GetInt(LocalVersionDataKey) == 0) SettingsStore::SetInt(LocalVersionDataKey, 1);
    return SettingsStore::GetInt(LocalVersionDataKey);
}

void UserManagement::IncreaseLocalVersion() { SetLocalVersion(GetLocalVersion() + 1); }

void UserManagement::SetLocalVersion(int version) { SettingsStore::SetInt(LocalVersionDataKey, version); }

static constexpr const char* kKnownCopyKey = "known_copy";  // in the settings store

std::string UserManagement::GetKnownCopy() { return SettingsStore::GetText(kKnownCopyKey); }
void UserManagement::SetKnownCopy(const std::string& mark) { SettingsStore::SetText(kKnownCopyKey, mark); }

}  // namespace Orvale

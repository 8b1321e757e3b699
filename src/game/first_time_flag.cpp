#include "game/first_time_flag.h"

#include "engine/data/settings_store.h"

namespace Orvale {

bool FirstTimeFlag::Get() {
    if (!cached->has_value()) {
        const bool asksCallback = missing && !engine::SettingsStore::Has(key);
        SetForThisRun(asksCallback ? missing() : engine::SettingsStore::GetInt(key, 1) != 0);
    }
    return **cached;
}

void FirstTimeFlag::Set(bool isFirst) {
    SetForThisRun(isFirst);
    engine::SettingsStore::SetInt(key, isFirst);
    engine::SettingsStore::Flush();
}

}  // namespace Orvale

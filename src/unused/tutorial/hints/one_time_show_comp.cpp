/*
 * Remembers under _prefKey in the settings store that its object was shown.
 */
#include "unused/tutorial/hints/one_time_show_comp.h"

#include "engine/data/settings_store.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(OneTimeShowComp, _prefKey, SetActive)

void OneTimeShowComp::SetActive(bool disableIfShowed) {
    const bool isFirst = engine::SettingsStore::GetInt(_prefKey) != 1;
    if (isFirst) engine::SettingsStore::SetInt(_prefKey, 1);
    // A later call hides the object only with disableIfShowed; without it, nothing changes.
    if (isFirst || disableIfShowed) Object().SetActive(isFirst);
}

}  // namespace Orvale

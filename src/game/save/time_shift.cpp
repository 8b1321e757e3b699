#include "game/save/time_shift.h"

#include "engine/data/settings_store.h"
#include "engine/text/format.h"

namespace Orvale {

bool TimeShift::Apply(std::int64_t& ticks) const {
    if (ticks <= 0 || ticks <= offset) return false;
    ticks -= offset;
    return true;
}

void TimeShift::ApplyToFeatures() const {
    for (const char* key : {"player_free_box_open_time", "EST_player_free_box_open_time",
                            "player_ads_box_open_time", "EST_player_ads_box_open_time"}) {
        auto ticks = engine::ParseInt<std::int64_t>(engine::SettingsStore::GetText(key));
        if (ticks && Apply(*ticks)) engine::SettingsStore::SetText(key, std::to_string(*ticks));
    }
}

}  // namespace Orvale

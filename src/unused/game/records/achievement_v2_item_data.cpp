/*
 * Converts progress to and from short text separated by semicolons, in the fixed order objective,
 * claim, completion time.
 */
#include "unused/game/records/achievement_v2_item_data.h"

#include <charconv>
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

std::optional<std::string> AchievementV2ItemData::ToText() const {
    if (objectiveCount < 1) return std::nullopt;
    return engine::Format(completedTime > 0 ? "{0};{1};{2}" : "{0};{1}", objectiveCount, claimCount,
                          completedTime);
}

AchievementV2ItemData AchievementV2ItemData::FromText(std::string_view text) {
    const auto parts = engine::Split(text, ";");
    const auto read = [&](std::size_t index, auto& field) {
        // A missing part keeps its default, so "3;1" reads as not completed.
        if (index >= parts.size()) return;
        const char* const end = parts[index].data() + parts[index].size();
        // The number must fill its whole part: "12x" stops at the x and reads as 0.
        if (std::from_chars(parts[index].data(), end, field).ptr != end) field = 0;
    };
    AchievementV2ItemData data;
    read(0, data.objectiveCount);
    read(1, data.claimCount);
    read(2, data.completedTime);
    return data;
}

}  // namespace Orvale

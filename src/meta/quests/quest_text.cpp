#include "meta/quests/quest_text.h"

#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

std::string QuestText(int descId, int objective, int objectId, bool inCapitals) {
    const std::string pattern = DUtil::GetString(descId);
    const bool namesObject = pattern.find("{1}") != std::string::npos;
    return engine::Format(inCapitals ? engine::ToUpper(pattern) : pattern, objective,
                          namesObject ? DUtil::GetString(objectId) : "");
}

std::string QuestProgressText(int counter, int objective) {
    return engine::Format("({0}/{1})", counter, objective);
}

}  // namespace Orvale

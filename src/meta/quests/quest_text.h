#pragma once

#include <string>

namespace Orvale {

// What a quest asks for: the text `descId`, with its objective for "{0}" and the text `objectId` for "{1}".
std::string QuestText(int descId, int objective, int objectId, bool inCapitals = false);
std::string QuestProgressText(int counter, int objective);  // "(2/5)"

}  // namespace Orvale

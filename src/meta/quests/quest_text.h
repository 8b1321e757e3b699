#pragma once

#include <string>

namespace Orvale {

// What a quest asks for: the text `descId`, with its objective for "{0}" and the text `objectId` for "{1}".
std::string QuestText(int descId, int objective, int objectId, bool inCapitals = false);
std::string QuestProgressText(int counter, int objective);  // "(2/5)"

// A share of 0 to 1 for a bar; what is too little to be seen is none.
inline float VisibleShare(float share) { return share < 0.001f ? 0 : share; }

}  // namespace Orvale

#pragma once

#include <string>

namespace Orvale {

// What a quest asks for, such as "Kill 60 zombies". `descId` is the id of this text. In it, the number
// `objective` replaces "{0}", and the text with the id `objectId` replaces "{1}". `inCapitals` doesn't change
// the text that replaces "{1}".
std::string QuestText(int descId, int objective, int objectId, bool inCapitals = false);
std::string QuestProgressText(int counter, int objective);  // "(2/5)"

}  // namespace Orvale

#pragma once

#include <string>
#include <string_view>

#include "engine/text/format.h"

// The game's texts in the player's language, by id.
namespace Orvale::DUtil {

// "E:" and the id when there is none, so that a missing text is seen.
std::string GetString(int id);
std::string GetLogString(int id);  // a line break stays "\n" as it is written
inline std::string GetLocalizedText(int id) { return GetLogString(id); }

// With "{0}", "{1}" and so on filled in.
template <class... Arguments>
std::string ParseString(int id, const Arguments&... arguments) {
    return engine::Format(GetString(id), arguments...);
}

// Gives the text itself: a label that its screen writes is not in the tables.
std::string GetString(std::string text, bool force);

inline std::string GetBossChallengeEventName() { return GetString(100062); }

}  // namespace Orvale::DUtil

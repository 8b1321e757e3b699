#pragma once

#include <string>
#include <string_view>

#include "engine/text/format.h"

// The game's texts in the player's language, by id.
namespace Orvale::DUtil {

// An unknown id gives "E:" and the id, so that a missing text is noticed on the screen.
std::string GetString(int id);
// Both give the same text as GetString, but a line break stays the two characters "\n" that the tables have.
std::string GetLogString(int id);
inline std::string GetLocalizedText(int id) { return GetLogString(id); }

// The text, with the arguments in the places of "{0}", "{1}" and so on.
template <class... Arguments>
std::string ParseString(int id, const Arguments&... arguments) {
    return engine::Format(GetString(id), arguments...);
}

// Returns `text` unchanged, and ignores `force`: labels that a screen writes itself are not translated.
std::string GetString(std::string text, bool force);

inline std::string GetBossChallengeEventName() {
    constexpr int kBossChallengeText = 100062;
    return GetString(kBossChallengeText);
}

}  // namespace Orvale::DUtil

#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/routine.h"
#include "engine/data/value.h"

// Pictures for the social network: what players show there, and their own.
namespace Orvale::DUtil {

// Saves what is on the screen and hands it to the network's app, or offers to get the app. Kind 1 adds the
// game's hashtag, kind 2 also its store page.
engine::Routine<> ShareScreenshotByNativeApp(int kind);
std::string ShareLink(int kind, std::string_view picture);

// Packages are a thing of phones; no other system has any.
inline bool CheckPackageAppIsPresent(std::string_view) { return false; }

// The request for a user's picture, and what its answer holds.
std::string GetPictureURL(std::string_view userId, std::optional<int> width = {},
                          std::optional<int> height = {}, std::optional<std::string_view> type = {});
std::optional<std::string> DeserializePictureURLObject(const engine::Value& answer);
std::string ParseUniqueIdFromAvatarUrlFB(std::string_view link);  // "unknown" when it holds none

}  // namespace Orvale::DUtil

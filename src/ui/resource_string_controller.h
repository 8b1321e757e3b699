#pragma once

#include <string>
#include <string_view>

#include "core/singleton_behaviour.h"

namespace Orvale {

// Knows the game's texts in the player's language.
class ResourceStringController : public SingletonBehaviour<ResourceStringController> {
    DESCRIBED(SingletonBehaviour)
public:
    bool Loaded = false;  // the texts of the current language are there

    // The text of this id; `missing` when there is none, or an empty one.
    static std::string GetLocalizedString(int id, std::string_view missing = {});
};

}  // namespace Orvale

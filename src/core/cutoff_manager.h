#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"

namespace Orvale {

// Switches parts of the game off by name. Both lists are set in the scene. If the scene has no CutoffManager,
// the lists are empty and everything stays on.
class CutoffManager : public SingletonMono<CutoffManager> {
    DESCRIBED(SingletonMono)
public:
    // Whether EventManager must refuse the handlers of an event. `key` is its type, as "Orvale.BattleEvent".
    bool IsCutoff(std::string_view key) const;
    // Whether the config table `key` must be read from the built-in resources, even if a content bundle has
    // it.
    bool ForceLoadFromResource(std::string_view key) const;

private:
    std::vector<std::string> _cutoffKey;  // upper and lower case don't matter
    std::vector<std::string> _forceFromResource;
};

}  // namespace Orvale

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"

namespace Orvale {

// Switches parts of the game off by name. The names are in the two lists below, which the scene sets. If the
// scene has no CutoffManager, the lists are empty and everything stays on.
class CutoffManager : public SingletonMono<CutoffManager> {
    DESCRIBED(SingletonMono)
public:
    // Whether EventManager must refuse the handlers of an event. `key` is the event's type, for example
    // "Orvale.BattleEvent".
    bool IsCutoff(std::string_view key) const;
    // Whether the config table `key` must be read from the built-in resources, even if a content bundle has
    // it.
    bool ForceLoadFromResource(std::string_view key) const;

private:
    std::vector<std::string> _cutoffKey;          // types of events; upper and lower case don't matter
    std::vector<std::string> _forceFromResource;  // names of config tables
};

}  // namespace Orvale

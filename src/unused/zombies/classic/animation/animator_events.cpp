/*
 * Builds maps from hash to name out of parallel lists of keys and texts. MakeDictionaries has to
 * run before the lookups.
 */
#include <map>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// The names of the states and transitions of one layer of an animator, by their hashes.
struct AnimatorEventLayer {
    DESCRIBED_RECORD()
    using Names = std::map<int, std::string>;

    // Empties the lists as it goes, so a second call without refilling them leaves both maps
    // empty.
    void MakeDictionaries() {
        stateNames = Take(_stateKeys, _stateNames);
        transitionNames = Take(_transitionKeys, _transitionNames);
    }
    // An unknown hash throws std::out_of_range.
    const std::string& GetStateName(int nameHash) const { return stateNames.at(nameHash); }
    const std::string& GetTransitionName(int nameHash) const { return transitionNames.at(nameHash); }

    bool isListening = true;
    std::vector<int> _stateKeys, _transitionKeys;
    std::vector<std::string> _stateNames, _transitionNames;
    Names stateNames, transitionNames;

private:
    static Names Take(std::vector<int>& keys, std::vector<std::string>& texts) {
        Names names;
        // The first name wins if a hash occurs twice. Too few texts throw at the missing index,
        // while surplus ones are dropped.
        for (std::size_t i = 0; i < keys.size(); ++i) names.try_emplace(keys[i], texts.at(i));
        keys.clear();
        texts.clear();
        return names;
    }
};
DESCRIBE(AnimatorEventLayer, isListening, _stateKeys, _stateNames, _transitionKeys, _transitionNames)

class AnimatorEvents : public engine::Component {
    DESCRIBED(engine::Component)
};
DESCRIBE(AnimatorEvents)

}  // namespace Orvale

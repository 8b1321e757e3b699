#pragma once

#include "engine/data/value.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

struct ConfigFreeSkinRecord;

// Some missions bring a free skin for a gun (ConfigFreeSkin). When the player has won such a mission, the
// guide leads him from the map through the gun shop to the button that claims the skin. This happens once for
// each skin.
class ClaimFreeSkinFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    ClaimFreeSkinFlow();

    // The saved list of skins that have been introduced: {"Blaster_8": true}. A skin is added when its
    // introduction is queued, so an introduction that the player leaves early doesn't come again.
    static engine::Value DicTutorialGetFreeSkin();
    static void SetDicTutorialGetFreeSkin(const engine::Value& done);

private:
    void Check() override;
    // The first skin that is not in the saved list, and whose gun the player owns. nullptr if there is none.
    static const ConfigFreeSkinRecord* FindSkinForTutorial();
    static void CompleteTutorial(const std::string& picName);  // adds the skin to the saved list
    engine::Routine<> RunTutorialGetFreeSkin(const ConfigFreeSkinRecord* skin);
    engine::Routine<> PointAtSkin(const ConfigFreeSkinRecord* skin);  // the last part, in the gun shop

    const ConfigFreeSkinRecord* nextFreeSkin = nullptr;  // the next skin to introduce, or nullptr for none
    bool hasSearched = false;                            // whether `nextFreeSkin` has been looked for
};

}  // namespace Orvale

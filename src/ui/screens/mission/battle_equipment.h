#pragma once

#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

// Shows the player's two equipped guns on the mission card. The player can swap these guns, or go to the gun
// shop to choose others.
class BattleEquipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetGunData();        // shows the guns that are equipped now
    void OnSwapGunClick();    // exchanges the guns of the two slots
    void OnChangeGunClick();  // opens the gun shop
    // The id of the best gun that the player owns and has not equipped. If he has equipped all his guns, this
    // is the best of them.
    static int GetGunPowerful();

private:
    void SetGunSprite(int slot);

    std::vector<engine::Ref<engine::Image>> imgGuns;  // by slot
    engine::Ref<engine::SceneObject> imgLine;         // a line between the two guns
    // When "change" was last clicked, as a value of Time::Now; -1 before the first click.
    float swapDelay = -1;
};

}  // namespace Orvale

#pragma once

#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

// The two guns on the mission card.
class BattleEquipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetGunData();
    void OnSwapGunClick();
    void OnChangeGunClick();
    static int GetGunPowerful();  // the best gun that the player owns and has not equipped, if there is one

private:
    void SetGunSprite(int slot);

    std::vector<engine::Ref<engine::Image>> imgGuns;
    engine::Ref<engine::SceneObject> imgLine;  // between them
    float swapDelay = -1;
};

}  // namespace Orvale

#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The button of a floor on the tower's screen.
class TowerNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the floor `level`. `reached` is the floor that the player plays next.
    void FillButton(int level, int reached);

    engine::Ref<engine::SceneObject> imgSelected;
    // The place of the screen's vertical line while this floor is the current one.
    engine::Ref<engine::SceneObject> divisionPos;

private:
    engine::Ref<engine::Label> txtLevel;
    engine::Ref<engine::SceneObject> imgLock, imgTick, imgPassed;
    engine::Ref<engine::Image> imgReward;
    engine::Ref<engine::Picture> sprGold, sprCash;
};

}  // namespace Orvale

#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A floor's button.
class TowerNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FillButton(int level, int reached);

    engine::Ref<engine::SceneObject> imgSelected, divisionPos;

private:
    engine::Ref<engine::Label> txtLevel;
    engine::Ref<engine::SceneObject> imgLock, imgTick, imgPassed;
    engine::Ref<engine::Image> imgReward;
    engine::Ref<engine::Picture> sprGold, sprCash;
};

}  // namespace Orvale

#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The badges that the store has given the game, for the loading screens.
class AchievementLogo : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;

    engine::Ref<engine::SceneObject> go_Achilogo_Editorchoice, go_Achilogo_100MDownloaded;
};

}  // namespace Orvale

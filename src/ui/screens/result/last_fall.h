#pragma once

#include "engine/scene/component.h"

namespace engine {
class ModelView;
}

namespace Orvale {

// The figure beside the numbers of the result screen. After a win it shows the enemy who died last, as he
// falls in slow motion, and the player's gun disappears. After a raid, whose boss can't be killed, the boss
// himself stands there.
//
// The component belongs beside a ModelView, as in the template "Prefab/UI/Result/LastFall".
class LastFall : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Lets `figure` play the fall that suits `enemy`, whom it shows.
    static void Fell(engine::ModelView& figure, engine::SceneObject& enemy);

private:
    void OnEnable() override;

    engine::Ref<engine::SceneObject> casings;  // cartridges around the fallen enemy
};

}  // namespace Orvale

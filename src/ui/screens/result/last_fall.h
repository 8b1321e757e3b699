#pragma once

#include "engine/scene/component.h"

namespace engine {
class ModelView;
}

namespace Orvale {

// Behind the result of a won battle: the last enemy falls, slower than time, and the gun is gone. Beside a
// ModelView: `{ "use": "Prefab/UI/Result/LastFall" }`.
class LastFall : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Fell(engine::ModelView& figure, engine::SceneObject& enemy);  // who is shown there

private:
    void OnEnable() override;

    engine::Ref<engine::SceneObject> casings;
};

}  // namespace Orvale

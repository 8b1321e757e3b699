#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Behind the result of a won battle: the last enemy falls, slower than time, and the gun is gone. Beside a
// ModelView: `{ "use": "Prefab/UI/Result/LastFall" }`.
class LastFall : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override;

    engine::Ref<engine::SceneObject> casings;
};

}  // namespace Orvale

#include "effects/dissolving.h"

#include "engine/render/solids.h"

namespace Orvale {

using namespace engine;

void Dissolve(SceneObject& object, float to, float seconds, float delay) {
    constexpr const char* kDissolvedPart = "_DissolveThreshold";  // the part that has vanished, from 0 to 1
    for (const auto& solids : object.GetAllBelow<Solids>(/*withInactive=*/true)) {
        const auto get = [&shown = *solids] { return shown.OwnMaterial().Number(kDissolvedPart); };
        const auto set = [&shown = *solids](float value) { shown.OwnMaterial().Set(kDissolvedPart, value); };
        if (seconds <= 0)
            set(to);
        else
            Tween::To<float>(*solids, get, set, to, seconds).Ease(Ease::InOutSine).Delay(delay);
    }
}

}  // namespace Orvale

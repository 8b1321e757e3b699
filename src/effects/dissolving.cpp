#include "effects/dissolving.h"

#include "engine/render/solids.h"

namespace Orvale {

using namespace engine;

void Dissolve(SceneObject& object, float to, float seconds, float delay) {
    constexpr const char* kGone = "_DissolveThreshold";
    for (const auto& solids : object.GetAllBelow<Solids>(true)) {
        const float from = solids->OwnMaterial().Number(kGone);
        Tween::Run(
            *solids, seconds,
            [&shown = *solids, from, to](float t) { shown.OwnMaterial().Set(kGone, Lerp(from, to, t)); })
            .Ease(Ease::InOutSine)
            .Delay(delay);
    }
}

}  // namespace Orvale

#include "effects/beams/electric_effect_dismember.h"

#include "engine/core/time.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ElectricEffectDismember)

void ElectricEffectDismember::Init(SceneObject& parentGO, const std::vector<Place>& points,
                                   GunController& source) {
    top = points[0];
    middle = points[1];
    right = points[2];
    left = points[3];
    Begin(parentGO, source, ActiveTime);
}

void ElectricEffectDismember::OnFrame() {
    if (IsOver()) return Despawn();
    if (Time::Delta() == 0) return;
    SetupLines();
    time -= Time::Delta();
}

// The arcs must not go on when the piece is used again.
void ElectricEffectDismember::OnDisable() { time = 0; }

}  // namespace Orvale

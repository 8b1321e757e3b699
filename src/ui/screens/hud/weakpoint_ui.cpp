#include "ui/screens/hud/weakpoint_ui.h"

#include "engine/math/numbers.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(WeakpointUI)

void WeakpointUI::Init(float, float, ZombieBase*, ZombiePart, engine::SpawnPool& pool) {
    _pool = pool;
    _isActive = true;
    ShowWear(0, 1);
}

void WeakpointUI::ShowWear(double damage, double maxHp) {
    breakFrame = engine::ToInt(std::floor(damage / (maxHp / 3))) + 1;
    progress = static_cast<float>(damage / maxHp);
}

void WeakpointUI::Disappear() {
    if (std::exchange(_isActive, false)) _pool->GiveBackAfter(1, Object());
}

}  // namespace Orvale

#include "battle/level/area_manager.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(AttackArea, Size)
DESCRIBE(AreaManager)

engine::Vec3 AttackArea::GetRandomPositionInSide() const {
    const auto within = [](float length) { return engine::Random::Range(-length, length) / 2; };
    return Object().ToWorld({within(Size.x), within(Size.y), within(Size.z)});
}

void AreaManager::OnCreate() {
    ManualSingletonMono::OnCreate();
    attackAreas = Object().GetAllBelow<AttackArea>();
}

engine::Ref<AttackArea> AreaManager::GetAttackAreaPosWithIndex(int index) {
    if (!instance() || index < 1 || index > std::ssize(instance()->attackAreas)) return {};
    return instance()->attackAreas[index - 1];
}

}  // namespace Orvale

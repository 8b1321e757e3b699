#include "skills/companions/zombie_chief_item.h"

#include "engine/animation/animator.h"
#include "engine/scene/scene.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(ZombieChiefItem, _animator, _firePos, ActiveSkill)

engine::Ref<ZombieChiefItem> ZombieChiefItem::Of(const PlayerController& player) {
    for (const auto& chief : engine::FindAll<ZombieChiefItem>())
        if (chief->player == &player && chief->IsActive()) return chief;
    return nullptr;
}

void ZombieChiefItem::Init(PlayerController& owner) { player = owner; }

void ZombieChiefItem::Attack(std::function<void(engine::Vec3 from)> release) {
    onActiveSkill = std::move(release);
    _animator->SetTrigger("Attack");
}

void ZombieChiefItem::ActiveSkill() {
    if (onActiveSkill) onActiveSkill(_firePos->Position());
}

}  // namespace Orvale

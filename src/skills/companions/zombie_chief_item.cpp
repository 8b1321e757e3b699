#include "skills/companions/zombie_chief_item.h"

#include "engine/animation/animator.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(ZombieChiefItem, fireFrom, ActiveSkill)

void ZombieChiefItem::Attack() { Get<engine::Animator>()->SetTrigger("Attack"); }

void ZombieChiefItem::ActiveSkill() {
    if (onActive) onActive();
    Tell(onActiveSkill);
}

void ZombieChiefItem::Tell(const Told& told) {
    if (told) told(player.Get(), *this);
}

}  // namespace Orvale

#include "zombies/kinds/poison_thrower.h"

#include "battle/level/obstacle_base.h"

namespace Orvale {

DESCRIBE(PoisonThrower, PoisonPos, PoisonsObj, lift)

void PoisonThrower::CreateObj() {
    OBThrowByZombie& poison = *PoisonsObj.at(IndexPoison);
    poison.PutInto(*PoisonPos);
    poison.Object().SetLocalScale(Vec3::One());
    poison.Create(*this, 1, false);
    poison.obThrow->Child(0).SetActive(true);
    poison.obThrow->Child(1).SetActive(false);
}

void PoisonThrower::ThrowObj() {
    OBThrowByZombie& poison = *PoisonsObj.at(IndexPoison);
    const Vec3 from = poison.Position(), aim = curObs ? curObs->Position() : GetTargetPosition();
    if (Position().y - GetTargetPosition().y > 0.5f) poison.amountY = 0;
    poison.damage = damage;
    poison.ZombieThrow(targetPlayer(), from, aim + (from - aim).Normalized() * 1.5f + Vec3::Up() * lift, {});
    TakeNext();
}

// Those that were thrown lie below the pool.
void PoisonThrower::OnDestroy() {
    ZombieNormalNew::OnDestroy();
    for (const auto& poison : PoisonsObj)
        if (poison) poison->DestroyMe();
}

}  // namespace Orvale

#include "zombies/kinds/poison_thrower.h"

#include "battle/level/obstacle_base.h"

namespace Orvale {

DESCRIBE(PoisonThrower, PoisonPos, poison, lift)

void PoisonThrower::CreateObj() {
    constexpr std::size_t kThings = 3;
    std::erase(PoisonsObj, nullptr);
    while (PoisonsObj.size() < kThings) {
        const ObjectRef made = poison->Clone(Object().Parent());
        PoisonsObj.push_back(made->Get<OBThrowByZombie>());
        made->SetActive(false);
    }
    OBThrowByZombie& thing = *PoisonsObj.at(IndexPoison);
    thing.PutInto(*PoisonPos);
    thing.Object().SetLocalScale(Vec3::One());
    thing.Create(*this, 1, false);
    thing.obThrow->Child(0).SetActive(true);
    thing.obThrow->Child(1).SetActive(false);
}

void PoisonThrower::ThrowObj() {
    OBThrowByZombie& thing = *PoisonsObj.at(IndexPoison);
    const Vec3 from = thing.Position(), aim = curObs ? curObs->Position() : GetTargetPosition();
    thing.amountY = Position().y - GetTargetPosition().y > 0.5f ? 0 : poison->Content().Get<OBThrowByZombie>()->amountY;
    thing.damage = damage;
    thing.ZombieThrow(targetPlayer(), from, aim + (from - aim).Normalized() * 1.5f + Vec3::Up() * lift, {});
    TakeNext();
}

// Those that were thrown lie below the pool.
void PoisonThrower::OnDestroy() {
    ZombieNormalNew::OnDestroy();
    for (const auto& thing : PoisonsObj)
        if (thing) thing->DestroyMe();
}

}  // namespace Orvale

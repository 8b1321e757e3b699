#include "zombies/kinds/thrown_ring.h"

#include <cmath>

#include "battle/props/obstacle_base.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ThrownRing, thing, hand, count, shortBy, lift, strength, showsMarker)

OBThrowByZombie& ThrownRing::Take(ZombieBase& thrower, double health) {
    std::erase(things, nullptr);
    while (std::ssize(things) < count) {
        const auto made = thing->Clone(thrower.Object().Parent());
        things.push_back(made->Get<OBThrowByZombie>());
        made->SetActive(false);
    }
    if (!held) held = things[next++ % things.size()];
    held->PutInto(*hand);
    held->Object().SetLocalScale(Vec3::One());
    held->Create(thrower, health, false);
    held->obThrow->Child(0).SetActive(true);
    held->obThrow->Child(1).SetActive(false);
    return *held;
}

void ThrownRing::Throw(ZombieBase& thrower) {
    const auto thrown = std::exchange(held, nullptr);
    if (!thrown) return;
    const Vec3 target = thrower.GetTargetPosition();
    const Vec3 from = thrown->Position(), aim = thrower.curObs ? thrower.curObs->Position() : target;
    const bool isFromAbove = thrower.Position().y - target.y > 0.5f;
    thrown->amountY = isFromAbove ? 0 : thing->Content().Get<OBThrowByZombie>()->amountY;
    thrown->damage = std::trunc(thrower.damage * strength);
    thrown->ZombieThrow(thrower.targetPlayer(), from,
                        aim + (from - aim).Normalized() * shortBy + Vec3::Up() * lift,
                        {.showUI = showsMarker});
}

void ThrownRing::Drop() {
    if (const auto dropped = std::exchange(held, nullptr)) dropped->Drop();
}

void ThrownRing::HideAll() {
    held = nullptr;
    for (const auto& each : things) {
        if (!each || !each->Object().IsActive()) continue;
        each->Object().SetActive(false);
        each->DeadImmediate();
    }
}

void ThrownRing::SlowMotion(float speed) {
    for (const auto& each : things)
        if (each) each->SlowMotion(speed);
}

void ThrownRing::DestroyAll() {
    for (const auto& each : std::exchange(things, {}))
        if (each) each->DestroyMe();
}

}  // namespace Orvale

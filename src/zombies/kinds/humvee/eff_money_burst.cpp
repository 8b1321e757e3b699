#include "zombies/kinds/humvee/eff_money_burst.h"

#include <cmath>

#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/spawn_pool.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(MoneyBurstCash)
DESCRIBE(Eff_MoneyBurst, _moneyModelPrefab, coneAngle, minForce, maxForce, minTorque, maxTorque, limit,
         explodeLimit, notVisibleZone)

namespace {
engine::SpawnPool& BillPool() { return engine::SpawnPool::Named("MoneyBurst"); }
}  // namespace

void MoneyBurstCash::OnTriggerEnter(engine::Collider& other) {
    if (other.Name() == "NotVisibleZone" && onTouchNotVisibleZone) onTouchNotVisibleZone(Object());
}

void Eff_MoneyBurst::Emit(int customSeed) {
    // Banknotes that lie somewhere count, too. The oldest ones make room for the new one.
    while (!spawnedMoney.empty() && std::ssize(spawnedMoney) + 1 >= limit) Recall(*spawnedMoney.front());
    engine::RandomSource random(customSeed == -1 ? seeds.Bits() : static_cast<std::uint64_t>(customSeed));
    // The direction of the throw: `tilt` from straight up, towards the side `around`. Both are in radians.
    const float around = random.Range(0.0f, 360.0f) / engine::kDegreesPerRadian;
    const float tilt = random.Range(-coneAngle, coneAngle) / engine::kDegreesPerRadian;
    const Vec3 aside = Object().Forward() * std::cos(around) + Object().Right() * std::sin(around);
    const Vec3 shootDir = Object().Up() * std::cos(tilt) + aside * std::sin(tilt);

    const auto bill = BillPool().Spawn(_moneyModelPrefab, Position(), random.Rotation());
    const auto takeBack = [self = engine::Ref(this)](engine::SceneObject& lost) {
        if (self) self->Recall(lost);
    };
    bill->Get<MoneyBurstCash>()->onTouchNotVisibleZone = takeBack;
    engine::RigidBody& body = *bill->Get<engine::RigidBody>();
    body.SetVelocity({});
    body.ApplyForce(shootDir * random.Range(minForce, maxForce));
    body.ApplyTorque(Vec3{random.Range(minTorque, maxTorque), random.Range(minTorque, maxTorque),
                          random.Range(minTorque, maxTorque)});
    spawnedMoney.push_back(bill);
}

// Each banknote of the explosion gets its number as a seed. So the explosion looks alike in every battle.
void Eff_MoneyBurst::OnHumveeExplode() {
    if (notVisibleZone) notVisibleZone->SetActive(false);  // now banknotes may also stay behind the car
    while (std::ssize(spawnedMoney) < std::min(explodeLimit, limit - 1))
        Emit(static_cast<int>(spawnedMoney.size()));
}

void Eff_MoneyBurst::Recall(engine::SceneObject& bill) {
    std::erase(spawnedMoney, engine::Ref(&bill));
    BillPool().GiveBack(bill);
}

}  // namespace Orvale

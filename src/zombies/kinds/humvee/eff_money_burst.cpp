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
    while (!spawnedMoney.empty() && std::ssize(spawnedMoney) + 1 >= limit) Recall(*spawnedMoney.front());
    engine::RandomSource chance(customSeed == -1 ? seeds.Bits() : static_cast<std::uint64_t>(customSeed));
    const float around = chance.Range(0.0f, 360.0f) / engine::kDegreesPerRadian,
                tilt = chance.Range(-coneAngle, coneAngle) / engine::kDegreesPerRadian;
    const Vec3 aside = Object().Forward() * std::cos(around) + Object().Right() * std::sin(around);
    const Vec3 shootDir = Object().Up() * std::cos(tilt) + aside * std::sin(tilt);

    const auto bill = BillPool().Spawn(_moneyModelPrefab, Position(), chance.Rotation());
    bill->Get<MoneyBurstCash>()->onTouchNotVisibleZone = [self =
                                                              engine::Ref(this)](engine::SceneObject& lost) {
        if (self) self->Recall(lost);
    };
    engine::RigidBody& body = *bill->Get<engine::RigidBody>();
    body.SetVelocity({});
    body.ApplyForce(shootDir * chance.Range(minForce, maxForce));
    body.ApplyTorque(Vec3{chance.Range(minTorque, maxTorque), chance.Range(minTorque, maxTorque),
                          chance.Range(minTorque, maxTorque)});
    spawnedMoney.push_back(bill);
}

void Eff_MoneyBurst::OnHumveeExplode() {
    if (notVisibleZone) notVisibleZone->SetActive(false);
    while (std::ssize(spawnedMoney) < std::min(explodeLimit, limit - 1))
        Emit(static_cast<int>(spawnedMoney.size()));
}

void Eff_MoneyBurst::Recall(engine::SceneObject& bill) {
    std::erase(spawnedMoney, engine::Ref(&bill));
    BillPool().GiveBack(bill);
}

}  // namespace Orvale

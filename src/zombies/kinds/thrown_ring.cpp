#include "zombies/kinds/thrown_ring.h"

#include <cmath>

#include "battle/props/obstacle_base.h"
#include "core/is_one_of.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ThrownRing, thing, hand, count, shortBy, lift, strength, firstHolds, showsMarker)

engine::Ref<OBThrowByZombie> ThrownRing::Make(ZombieBase& thrower) {
    const auto made = things.emplace_back(thing->Clone(thrower.Object().Parent())->Get<OBThrowByZombie>());
    made->Object().SetActive(false);
    return made;
}

engine::Ref<OBThrowByZombie> ThrownRing::FreeOne(ZombieBase& thrower) {
    std::erase(things, nullptr);
    while (std::ssize(things) < count) Make(thrower);
    for (std::size_t i = 0; i < things.size(); ++i) {
        const auto& each = things[next % things.size()];
        ++next;
        const bool isInAir = each->isActive && each->HasThrown;
        if (!isInAir && !IsOneOf(each, held)) return each;
    }
    return Make(thrower);
}

OBThrowByZombie& ThrownRing::Take(ZombieBase& thrower, double health) {
    std::erase(held, nullptr);
    if (held.empty()) held.push_back(FreeOne(thrower));
    return Prepare(*held.front(), thrower, health, /*unbreakable=*/false, {});
}

OBThrowByZombie& ThrownRing::TakeMore(ZombieBase& thrower, double health, bool unbreakable,
                                      const Material& material) {
    held.push_back(FreeOne(thrower));
    return Prepare(*held.back(), thrower, health, unbreakable, material);
}

OBThrowByZombie& ThrownRing::TakeLoose(ZombieBase& thrower, double health) {
    return Prepare(*FreeOne(thrower), thrower, health, /*unbreakable=*/false, {});
}

OBThrowByZombie& ThrownRing::Prepare(OBThrowByZombie& taken, ZombieBase& thrower, double health,
                                     bool unbreakable, const Material& material) const {
    taken.PutInto(*hand);
    taken.Object().SetLocalScale(Vec3::One());
    taken.Create(thrower, first.IsAhead(thrower) ? health * firstHolds : health, unbreakable, material);
    taken.obThrow->Child(0).SetActive(true);   // the look of a whole thing
    taken.obThrow->Child(1).SetActive(false);  // the look of a burst thing
    return taken;
}

void ThrownRing::SetThing(const engine::TemplateRef& other) {
    const bool isNew = thing != other;
    thing = other;
    if (isNew) DestroyAll();
}

void ThrownRing::Throw(ZombieBase& thrower) {
    const engine::Ref<OBThrowByZombie> thrown = InHand();
    if (!thrown) return;
    held.clear();
    first.Land(thrower);  // from now on, his things have their usual health
    const Vec3 target = thrower.GetTargetPosition();
    const Vec3 from = thrown->Position();
    const Vec3 aim = thrower.curObs ? thrower.curObs->Position() : target;  // `curObs` stands in his way
    const bool isFromAbove = thrower.Position().y - target.y > 0.5f;
    // From more than half a metre above the target, the thing flies straight. Else it flies in the arc that
    // its template sets.
    thrown->amountY = isFromAbove ? 0 : thing->Content().Get<OBThrowByZombie>()->amountY;
    thrown->damage = std::trunc(thrower.damage * strength);
    const Vec3 landing = aim + (from - aim).Normalized() * shortBy + Vec3::Up() * lift;
    thrown->ZombieThrow(thrower.targetPlayer(), from, landing, {.showUI = showsMarker});
}

void ThrownRing::Drop() {
    for (const auto& dropped : LetGo())
        if (dropped) dropped->Drop();
}

void ThrownRing::Crush() {
    for (const auto& crushed : LetGo())
        if (crushed) crushed->DeadImmediate();
}

void ThrownRing::HideAll() {
    held.clear();
    for (const auto& each : things) {
        if (!each || !each->Object().IsActive()) continue;
        each->Object().SetActive(false);
        each->DeadImmediate();  // ends the throw
    }
}

void ThrownRing::SlowMotion(float speed) {
    for (const auto& each : things)
        if (each) each->SlowMotion(speed);
}

void ThrownRing::DestroyAll() {
    held.clear();
    for (const auto& each : std::exchange(things, {}))
        if (each) each->DestroyMe();
}

}  // namespace Orvale

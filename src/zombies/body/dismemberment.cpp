#include "zombies/body/dismemberment.h"

#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

DESCRIBE(Dismemberment, parts)

void Dismemberment::OnStartAction() {
    for (const auto& bone : std::exchange(hidden, {})) bone->SetActive(true);
}

bool Dismemberment::CanCut(const ZombiePartDetectOnHit& part) const {
    return part.fastCollider && (parts == ZombiePart::None || Has(parts, part.part));
}

void Dismemberment::DismemberPart(ZombiePartDetectOnHit& part) {
    ZombieBase& zombie = *part.zombieBase();
    HideLostParts(zombie);
    // A forearm that is shot through loses the hand, and strikes on with the stump.
    if (Has(ZombiePart::LeftArmBelow | ZombiePart::RightArmBelow, part.part))
        for (engine::SceneObject* hand : part.Object().Children()) Hide(*hand, zombie);
}

void Dismemberment::ExplodePart(ZombiePartDetectOnHit& part, engine::Vec3) {
    HideLostParts(*part.zombieBase());
}

// The pelvis stays in any case: all other bones hang on it.
void Dismemberment::HideLostParts(ZombieBase& zombie) {
    for (const auto& detector : zombie.listParts)
        if (detector->part != ZombiePart::BodyBelow && zombie.IsLostPart(detector->part))
            Hide(detector->Object(), zombie);
}

void Dismemberment::Hide(engine::SceneObject& bone, const ZombieBase& zombie) {
    if (!bone.IsActive()) return;
    if (zombie.LastShotPlayer)
        ZombieEffect::instance()->PlayEffectPartExplodeBlood(zombie.LastShotPlayer, bone.Position(), {}, {});
    bone.SetActive(false);
    hidden.push_back(bone);
}

}  // namespace Orvale

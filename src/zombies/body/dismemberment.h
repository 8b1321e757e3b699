#pragma once

#include <vector>

#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

// Shows what an enemy has lost. Nothing is cut apart or flies off yet: the bone of a lost part is switched
// off.
class Dismemberment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnStartAction();  // whole again
    bool CanCut(const ZombiePartDetectOnHit& part) const;
    void DismemberPart(ZombiePartDetectOnHit& part);
    void ExplodePart(ZombiePartDetectOnHit& part, engine::Vec3 hitPoint);

    ZombiePart parts = ZombiePart::None;  // that can go; none: all

private:
    void HideLostParts(ZombieBase& zombie);
    void Hide(engine::SceneObject& bone, const ZombieBase& zombie);

    std::vector<engine::Ref<engine::SceneObject>> hidden;
};

}  // namespace Orvale

#include "zombies/body/zombie_utils.h"

#include "zombies/zombie_base.h"

namespace Orvale {

engine::Ref<engine::SceneObject> ZombieUtils::GetTranformOnZombie(const ZombieBase& zb,
                                                                  ZombiePart preferPart) {
    const auto& preferred = preferPart == ZombiePart::BodyBelow   ? zb.pelvis
                            : preferPart == ZombiePart::BodyUpper ? zb.bodyPart
                                                                  : zb.headPart;
    for (const auto& part : {preferred, zb.headPart, zb.pelvis, zb.bodyPart})
        if (part) return part->Object();
    return zb.Object();
}

}  // namespace Orvale

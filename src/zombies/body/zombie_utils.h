#pragma once

#include "engine/scene/component.h"
#include "terms/zombie_part.h"

namespace Orvale {

class ZombieBase;

struct ZombieUtils {
    // That part of the trunk or the head where it has one; else the first of head, pelvis and chest, or its
    // feet.
    static engine::Ref<engine::SceneObject> GetTranformOnZombie(const ZombieBase& zb,
                                                                ZombiePart preferPart = ZombiePart::Head);
};

}  // namespace Orvale

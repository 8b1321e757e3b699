#pragma once

#include <vector>

#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// What the newer kinds share that throw poison. They use their things in turn, so there are more than can be in the air.
class PoisonThrower : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    virtual void CreateObj();  // the next one is in its hand
    void ThrowObj();

protected:
    void OnDestroy() override;
    void TakeNext() { IndexPoison = (IndexPoison + 1) % PoisonsObj.size(); }

    ObjectRef PoisonPos;
    engine::TemplateRef poison;
    std::vector<engine::Ref<OBThrowByZombie>> PoisonsObj;
    std::size_t IndexPoison = 0;
    float lift = 0.3f;  // of where they land, above the target
};

}  // namespace Orvale

#include "zombies/body/eyes.h"

#include "effects/effect_pool_manager.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(Eyes, Eye)

void Eyes::ShowRedEyes() {
    RedEye.resize(Eye.size());
    for (std::size_t i = 0; i < Eye.size(); ++i) {
        if (!RedEye[i])
            RedEye[i] =
                EffectPoolManager::instance()->SpawnFx(EffectID::RedEye, Eye[i].Get(), Eye[i]->Position());
        if (!RedEye[i]) continue;  // the game has no template for the effect
        RedEye[i]->SetLocalTurn({});
        RedEye[i]->SetLocalScale(engine::Vec3::One());
        RedEye[i]->SetActive(true);
    }
}

void Eyes::HideRedEyes() {
    for (const auto& glow : RedEye)
        if (glow) glow->SetActive(false);
}

}  // namespace Orvale

#include "effects/hole_bullet_eff.h"

#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(HoleBulletEff)

void HoleBulletEff::ShowMe(engine::Vec3 pos, float r, float destroyTime) {
    const float angle = engine::Random::Range(0.0f, 2 * engine::kPi);
    SetPosition(pos + engine::Vec3{r * std::sin(angle), r * std::cos(angle), -2.3f});
    SoundManager::instance()->PlayAudio2D(EffectID::s_gun_ak47_shoot);
    EffectPoolManager::instance()->DeSpawnEffByTime(Object(), destroyTime);
}

}  // namespace Orvale

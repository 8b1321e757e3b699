// What leaves the muzzle of the guns that aim by themselves, and what electric guns leave on a body.

#include "guns/gun_controller.h"

#include "effects/beams/electric_effect.h"
#include "effects/beams/electric_effect_dismember.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "guns/parts/my_trail.h"
#include "loading/bundle_util.h"
#include "skills/strikes/rocket_launcher_bullet.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

void GunController::AutoAimEffectMove(ZombiePartDetectOnHit* part, Vec3 des, bool freezeBySkin,
                                      bool powerFirstBullet) {
    if (myTrail.empty()) return;
    const TemplateRef& look =
        myTrail[myTrail.size() > 1 ? Random::Range(0, static_cast<int>(myTrail.size())) : 0];
    PoolSpawn(look, OBFire().Position())
        ->Get<MyTrail>()
        ->Init(*this, part, des, freezeBySkin, powerFirstBullet);
}

void GunController::RocketLauncherBulletMove(ZombiePartDetectOnHit* part, Vec3 des, bool freezeBySkin,
                                             bool powerFirstBullet, float delay, int index) {
    if (const auto rocket =
            EffectPoolManager::instance()->SpawnEffAt("Effects/EF_RocketLauncherBullet", OBFire().Position()))
        rocket->Get<RocketLauncherBullet>()->orders = {part,  des,  freezeBySkin, powerFirstBullet,
                                                       delay, index};
}

void GunController::CreateElectricEffect(ZombieBase& zombie) {
    if (!Is(GUNID::Laser) || ElectricEffect::Has(zombie)) return;
    if (const auto arcs =
            PoolSpawn(BundleUtil::LoadGameObject("Effects/EF_ElectricEffect_Tesla"), zombie.Position()))
        arcs->Get<ElectricEffect>()->Init(zombie, *this, false);
}

void GunController::CreateElectricEffect_Tesla_Dismember(SceneObject& piece,
                                                         const std::vector<Ref<SceneObject>>& points) {
    if (points.size() < 4) return;
    if (const auto arcs = PoolSpawn(BundleUtil::LoadGameObject("Effects/EF_ElectricEffect_Tesla_Dismember"),
                                    piece.Position()))
        arcs->Get<ElectricEffectDismember>()->Init(piece, points, *this);
}

}  // namespace Orvale

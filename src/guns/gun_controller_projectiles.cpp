// What leaves the muzzle of the guns that aim by themselves, and what electric guns leave on a body.

#include "guns/gun_controller.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/beams/electric_effect.h"
#include "effects/beams/electric_effect_dismember.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "guns/parts/my_trail.h"
#include "liveops/event_statics.h"
#include "loading/bundle_util.h"
#include "skills/strikes/rocket_launcher_bullet.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A skin may bring one for each colour of its trails: "MyTrail_AC12_3", "MyTrail_AC12_3b" and so on.
std::vector<TemplateRef> GunController::SeekersOf(const std::string& picName, int skin) {
    const WeaponSkinRecord* row = ConfigManager::instance()->configItemSkin()->GetSkinRecord(picName, skin);
    const char* folder =
        EventStatics::Lists(*EventStatics::TrailBulletInfo, picName, skin) ? "DataEvents" : "Effects";
    const std::string path = Format("{0}/MyTrail_{1}_{2}", folder, picName, skin);
    const TemplateRef own = row && skin > 0 ? BundleUtil::LoadGameObject(path) : nullptr;
    if (!own) return {Template::Named("Effects/MyTrail")};

    std::vector<TemplateRef> seekers{own};
    const std::size_t colours = Split(row->bulletTrailColor, "|", EmptyParts::Drop).size();
    for (std::size_t i = 1; i < colours; ++i)
        if (const TemplateRef further = BundleUtil::LoadGameObject(path + static_cast<char>('a' + i)))
            seekers.push_back(further);
    return seekers;
}

Ref<SceneObject> GunController::SpawnMyTrail(Vec3 position) {
    if (myTrail.empty()) return nullptr;
    return PoolSpawn(myTrail[myTrail.size() > 1 ? Random::Range(0, static_cast<int>(myTrail.size())) : 0],
                     position);
}

void GunController::AutoAimEffectMove(ZombiePartDetectOnHit* part, Vec3 des, bool freezeBySkin,
                                      bool powerFirstBullet) {
    if (const auto seeker = SpawnMyTrail(OBFire().Position()))
        seeker->Get<MyTrail>()->Init(*this, part, des, freezeBySkin, powerFirstBullet);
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

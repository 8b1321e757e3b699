// Projectiles that fly on by themselves after a shot, and the arcs that electric guns leave on bodies. Most
// projectiles get their damage when they are fired (FiredShot::Roll), and not when they hit.

#include "guns/gun_controller.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/beams/electric_effect.h"
#include "effects/beams/electric_effect_dismember.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "guns/bullet_controller.h"
#include "guns/gun_anim_event.h"
#include "guns/lasers/laser_bullet.h"
#include "guns/parts/my_trail.h"
#include "guns/parts/smoke_trail.h"
#include "guns/rockets/rocket_launcher_bullet.h"
#include "guns/saw/saw_bullet.h"
#include "guns/saw/saw_bullet_animation.h"
#include "liveops/event_statics.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/in_flight/flame.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// The AC12 fires seekers: bullets that follow their target (MyTrail). Each shot takes a random one of this
// list. A skin can bring its own, one for each colour of its trails: "MyTrail_AC12_3", "MyTrail_AC12_3b" and
// so on. Other skins have the usual seeker.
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
    const int count = static_cast<int>(myTrail.size());
    const int index = count > 1 ? Random::Range(0, count) : 0;
    return PoolSpawn(myTrail[index], position);
}

void GunController::AutoAimEffectMove(ZombiePartDetectOnHit* part, Vec3 des, bool freezeBySkin,
                                      bool powerFirstBullet) {
    if (const auto seeker = SpawnMyTrail(OBFire().Position()))
        seeker->Get<MyTrail>()->Init(*this, part, des, freezeBySkin, powerFirstBullet);
}

void GunController::RocketLauncherBulletMove(ZombiePartDetectOnHit* part, Vec3 des, bool freezeBySkin,
                                             bool powerFirstBullet, float delay, int index) {
    if (gunAnim) gunAnim->playeffRocketLaunch();
    const Vec3 muzzle = OBFire().Position();
    const Rotation turn = part ? OBFire().Turn() : Rotation::Look(des - muzzle);
    FiredItem::Send<RocketLauncherBullet>(*this, Template::Named("Effects/EF_RocketLauncherBullet"),
                                          {muzzle, turn},
                                          FiredShot::Roll(*this, freezeBySkin, powerFirstBullet),
                                          Ref<ZombiePartDetectOnHit>(part), delay, index);
}

// ---- Projectiles that fly straight

// A flame always flies as far as it can reach, and not only to the point that the player aims at.
void GunController::FlameEffectMove(Vec3 des, bool freezeBySkin, bool powerFirstBullet) {
    constexpr float kReach = 10;  // metres
    const Vec3 eye = playerController->mainCamera->Position();
    const auto puff = EffectPoolManager::instance()->SpawnEffAt("Effects/EF_Flame", eye);
    if (!puff) return;
    const FiredShot shot = FiredShot::Roll(*this, freezeBySkin, powerFirstBullet);
    puff->Get<Flame>()->Init(*this, {.aim = eye + (des - eye).Normalized() * kReach,
                                     .damage = shot.damage,
                                     .damageType = shot.type,
                                     .freezeBySkin = freezeBySkin,
                                     .powerFirstBullet = powerFirstBullet});
}

void GunController::LaserBulletMove(Vec3 des, bool freezeBySkin, bool powerFirstBullet, float degreesAside) {
    const Vec3 eye = playerController->mainCamera->Position();
    FiredItem::Send<LaserBullet>(*this, Template::Named("Effects/EF_Laser_Bullet"),
                                 {eye, Rotation::Look(des - eye) * Rotation::Euler(0, degreesAside, 0)},
                                 FiredShot::Roll(*this, freezeBySkin, powerFirstBullet));
}

// The first argument is ignored: the blade starts at the muzzle.
void GunController::SawMove(Vec3, Vec3 des, bool freezeBySkin, bool powerFirstBullet) {
    const Vec3 muzzle = OBFire().Position();
    FiredItem::Send<SawBullet>(*this, BundleUtil::LoadSkillGameObject("ChainSaw", "EF_Saw_Bullet2"),
                               {muzzle, Rotation::Look(des - muzzle)},
                               FiredShot::Roll(*this, freezeBySkin, powerFirstBullet));
    if (sawOnGun) sawOnGun->Disappear();
    spawnSawbullet = false;
}

// The model of the saw gun shows a blade as long as the gun can fire. `spawnSawbullet` says whether it does.
void GunController::UpdateSawDisplay() {
    if (!sawOnGun || spawnSawbullet == GunCanFire()) return;
    spawnSawbullet = !spawnSawbullet;
    const bool mustReload = bulletController->IsEmptyBullets() || handStatus == TwoHandStatus::Reloading;
    if (spawnSawbullet)
        sawOnGun->Appear();
    else if (mustReload)
        sawOnGun->Reload();  // hides the blade after a moment
    else
        sawOnGun->Disappear();
}

// Sends out only smoke. The bullet itself hits at once, as with most guns.
void GunController::SmokeTrailEffectMove(Vec3 des) {
    FiredItem::Send<SmokeTrail>(*this, Template::Named("Effects/SmokeTrail"), OBFire().Position(),
                                FiredShot(), des);
}

// ---- Arcs on bodies, and on the pieces that are cut off them

void GunController::CreateElectricEffect(ZombieBase& zombie) {
    const bool isBeam = IsBrokenThorActive();
    if ((!isBeam && !Is(GUNID::Laser)) || ElectricEffect::Has(zombie)) return;
    const char* const path = isBeam ? "Effects/EF_ElectricEffect" : "Effects/EF_ElectricEffect_Tesla";
    if (const auto arcs = PoolSpawn(BundleUtil::LoadGameObject(path), zombie.Position()))
        arcs->Get<ElectricEffect>()->Init(zombie, *this, isBeam);
}

void GunController::CreateElectricEffect_Dismember(SceneObject& piece,
                                                   const std::vector<Ref<SceneObject>>& points) {
    constexpr std::size_t kPointsOfArcs = 4;
    if (points.size() < kPointsOfArcs) return;
    const char* const path = IsBrokenThorActive() ? "Effects/EF_ElectricEffect_BrokenThor_Dismember"
                                                  : "Effects/EF_ElectricEffect_Tesla_Dismember";
    if (const auto arcs = PoolSpawn(BundleUtil::LoadGameObject(path), piece.Position()))
        arcs->Get<ElectricEffectDismember>()->Init(piece, points, *this);
}

}  // namespace Orvale

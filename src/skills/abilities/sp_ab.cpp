#include "skills/abilities/sp_ab.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "player/player_controller.h"
#include "skills/abilities/effect_skill_on_line.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using namespace engine;

namespace {

int BranchOf(Skill_Type element) {
    using enum Skill_Type;
    constexpr std::pair<Skill_Type, int> branches[] = {{Fire, 1},
                                                       {Ice, 2},
                                                       {Lightning, 3},
                                                       {FireEnvir, 4},
                                                       {FireMiniGrenade, 5},
                                                       {FireSpecal, 6},
                                                       {FireRocketLauncher, 11},
                                                       {FireRocketLauncherMini, 12},
                                                       {WildLotusExplode, 14},
                                                       {DecimatorExplode, 15},
                                                       {VirusExplode, 16},
                                                       {DroneExplode, 17},
                                                       {Firework, 18},
                                                       {SunShine, 19},
                                                       {Trapper, 20},
                                                       {Bomb, 21},
                                                       {FireRaidboss, 201}};
    for (const auto& [each, branch] : branches)
        if (each == element) return branch;
    return 0;
}

float ReachFactor(const ZombieBase& zombie) {
    using enum ZombieModel;
    const ZombieModel model = zombie.GetZombieType();
    if (IsOneOf(model, {Sailor2022, Queen, RipperBoss2023})) return 1;
    const Vec3 scale = zombie.Object().LocalScale();
    return model == Humvee_1 ? 3 : model == Piranhas ? 2 : std::max({scale.x, scale.y, scale.z});
}

const ZombiePoolManager::List& SpawnedEnemies() { return ZombiePoolManager::Instance()->zombiesSpawned; }

}  // namespace

void SpAb::Initialize() {
    if (const int branch = BranchOf(skilltype))
        fireSpABConfig = &DSystem::instance()->GetTotalSkillByBranch(branch);
    if (!fireSpABConfig) log::Error("Can not find " + ToText(skilltype));
    status = SpAbStatus::Ready;
    timeCooldown = 0;
    timeElapsed = 0;
}

void SpAb::OnUpdate(float deltaTime) {
    if (timeCooldown < 1) {
        status = SpAbStatus::Ready;
    } else if ((timeElapsed += deltaTime) >= 1) {
        timeElapsed -= 1;
        --timeCooldown;
    }
}

// ---- Blasts

void SpAbArea::Initialize(Skill_Type element) {
    skilltype = element;
    Initialize();
}

void SpAbArea::FindZombies(SceneObject* hitObject, Vec3 hitPoint) {
    zombiesAffected.clear();
    const Ref<ZombieBase> struck = hitObject ? hitObject->Get<ZombieBase>() : nullptr;
    if (struck && !struck->isDead()) zombiesAffected.push_back({0, struck});
    for (const Ref<ZombieBase>& zombie : SpawnedEnemies()) {
        if (zombie == struck || !zombie->IsInitialized() || zombie->isDead() || zombie->isDeadAlready)
            continue;
        const float reach = fireSpABConfig->areaOfEffect * ReachFactor(*zombie);
        for (const Ref<SceneObject>& point : zombie->listDetectExplosion) {
            const float distance = Distance(point->Position(), hitPoint);
            if (distance >= reach) continue;
            zombiesAffected.push_back({distance, zombie});
            break;
        }
    }
    std::ranges::stable_sort(zombiesAffected, {}, &ZombieSkillAffect::distance);
}

void SpAbArea::OnFirstHit(PlayerController& player, SceneObject* hitObject, Vec3 hitPoint,
                          bool powerFirstBullet) {
    FindZombies(hitObject, hitPoint);
    // A death may set off this very ability again, with another list and another damage.
    const std::vector<ZombieSkillAffect> reached = zombiesAffected;
    const SkillSpAbConfig config = *fireSpABConfig;
    for (auto each = reached.rbegin(); each != reached.rend(); ++each)
        each->zombie->zombieSbApEffControl->InitializeSpAb(player, config, hitPoint, skilltype, true, 0, 0,
                                                           this, powerFirstBullet);
    zombiesAffected = reached;
    if (!reached.empty()) {
        player.gun->hasHitZombie = true;
        player.gun->FireDoneEnd();
    }
    const std::string impact =
        ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(skilltype, StepSkill::Step3);
    if (!impact.empty()) EffectPoolManager::instance()->SpawnEffAt(impact, hitPoint);
    onfinishedUserSpAb();
}

void SpAbArea::OnFirstHit(PlayerController& player) { OnFirstHit(player, nullptr, player.Position(), false); }

// ---- Ice

void SpAbIce::Initialize() {
    skilltype = Skill_Type::Ice;
    SpAb::Initialize();
}

void SpAbIce::FindZombies(SceneObject* hitObject, Vec3 hitPoint) {
    zombiesAffected.clear();
    for (const Ref<ZombieBase>& zombie : SpawnedEnemies()) {
        if (!zombie->IsInitialized() || zombie->isDead()) continue;
        const float distance = &zombie->Object() == hitObject ? 0 : Distance(zombie->Position(), hitPoint);
        if (distance < fireSpABConfig->areaOfEffect) zombiesAffected.push_back({distance, zombie});
    }
}

void SpAbIce::OnFirstHit(PlayerController& player, SceneObject*, Vec3 hitPoint, bool) {
    FindZombies(nullptr, hitPoint);
    const int freezeTime = ToInt(GunSkinManager::GetFreezeTime(player.gun->gunID));
    for (const auto& [distance, zombie] : std::vector(zombiesAffected))
        if (zombie->zombieSbApEffControl)
            zombie->zombieSbApEffControl->InitializeSpAb(player, *fireSpABConfig, hitPoint, skilltype, true,
                                                         freezeTime);
    onfinishedUserSpAb();
}

// ---- Lightning

void SpAbLightning::Initialize() {
    skilltype = Skill_Type::Lightning;
    SpAb::Initialize();
}

void SpAbLightning::FindZombies(SceneObject*, Vec3 hitPoint) {
    zombiesAffected.clear();
    for (const Ref<ZombieBase>& zombie : SpawnedEnemies())
        if (const float distance = Distance(zombie->Position(), hitPoint);
            distance < fireSpABConfig->areaOfEffect)
            zombiesAffected.push_back({distance, zombie});
    std::ranges::stable_sort(zombiesAffected, {}, &ZombieSkillAffect::distance);
    if (zombiesAffected.size() > fireSpABConfig->numChain) zombiesAffected.resize(fireSpABConfig->numChain);
}

void SpAbLightning::OnFirstHit(PlayerController& player, SceneObject*, Vec3, bool) {
    FindZombies(nullptr, player.Position());
    Ref<SceneObject> previous;
    for (const auto& [distance, zombie] : std::vector(zombiesAffected)) {
        zombie->zombieSbApEffControl->InitializeSpAb(player, *fireSpABConfig, player.Position(), skilltype,
                                                     true);
        Ref<SceneObject> anchor = ZombieBone::Find(zombie->Object(), BonePartName::Pelvis);
        if (!anchor) anchor = zombie->Object();
        if (previous)
            SceneObject::Create("Lightning")
                ->Add<EffectSkillOnLine>()
                ->PlayEffect(previous, anchor, fireSpABConfig->timeAlive);
        previous = anchor;
    }
}

void SpAbLightning::OnFirstHit(PlayerController& player) {
    OnFirstHit(player, nullptr, {}, false);
    player.PlayLightingShow();
}

}  // namespace Orvale

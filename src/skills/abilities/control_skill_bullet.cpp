#include "skills/abilities/control_skill_bullet.h"

#include <algorithm>

#include "battle/fast_collider.h"
#include "battle/gun_hits.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/global_layers_mask.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "player/player_controller.h"
#include "skills/abilities/sp_ab.h"
#include "terms/skill_type.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ControlSkillBullet)

namespace {
// The bullet only seeks enemies in a cone before the player.
constexpr float kView = 1000, kConeRadius = 50;  // metres: how long the cone is, and its greatest radius
constexpr float kConeAngle = 12;                 // degrees to each side
constexpr float rangeSkill = 3;  // metres from the player; the bullet ignores enemies nearer than that
}  // namespace

// Without ground under the crosshair, or without an effect for the bullet, there is no shot.
void ControlSkillBullet::FireSpAb(SpAb& ability, PlayerController& player) {
    playerController = player;
    spAb = &ability;
    FindTarget();  // may find nobody
    const SceneObject& eye = player.mainCamera->Object();
    const auto aimed =
        Physics::Raycast(eye.Position(), eye.Forward(), kInfinity, GlobalLayersMask::GroundMask);
    // Step 2 of an ability is its flying bullet.
    const std::string effect =
        ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(spAb->skilltype, StepSkill::Step2);
    if (aimed && !effect.empty())
        bulletSkill = EffectPoolManager::instance()->SpawnEffAt(effect, eye.Position());
    if (!bulletSkill) return Object().Destroy();
    markFrom = aimed->point;
    goal = markFrom;
    markTo = fastTarget ? fastTarget->GetWorldCenter() : markFrom;
    lastPos = eye.Position();
    speed = PlayerController::speedSkill;
    // Long enough for both the mark and the bullet to arrive.
    flightTime = std::max(Distance(markFrom, markTo), Distance(lastPos, markTo)) / speed;
}

void ControlSkillBullet::FindTarget() {
    const SceneObject& player = playerController->Object();
    const Vec3 from = playerController->mainCamera->Position() + player.Forward();
    const auto allColliders = ZombiePoolManager::Instance()->GetActiveFastColliders();
    // This is the search for shotguns, in which each pellet finds another collider. With as many pellets as
    // colliders, it finds all colliders in the cone.
    const int pelletCount = static_cast<int>(allColliders.size());
    std::vector<Vec3> points;  // where the pellets hit; only `seen` is used
    DUtil::FastColliders seen;
    DUtil::GetColForShotGun(from, from + player.Forward() * kView, allColliders, kConeRadius, points, seen,
                            kConeAngle, pelletCount);
    const auto distance = [&](const Ref<FastCollider>& collider) {
        return Distance(collider->Position(), player.Position());
    };
    std::erase_if(seen, [&](const auto& collider) { return distance(collider) <= rangeSkill; });
    const auto nearest = std::ranges::min_element(seen, {}, distance);
    fastTarget = nearest == seen.end() ? nullptr : *nearest;
}

void ControlSkillBullet::OnFrame() {
    constexpr int kFramesBetweenLooks = 10;  // in the frames between, the bullet only flies towards `goal`
    age += Time::Delta();
    bulletSkill->SetPosition(MoveTowards(bulletSkill->Position(), goal, speed * Time::Delta()));
    ++frame;
    if (frame % kFramesBetweenLooks == 0) {
        if (LookForHit()) return Object().Destroy();
        goal = Lerp(markFrom, markTo, age / flightTime);
    }
    if (age < flightTime) return;
    // The bullet has met nothing, so it bursts in the air. `powerFirstBullet` is only for shots of a gun.
    if (!LookForHit())
        spAb->OnFirstHit(*playerController, /*hitObject=*/nullptr, bulletSkill->Position(),
                         /*powerFirstBullet=*/false);
    Object().Destroy();
}

bool ControlSkillBullet::LookForHit() {
    const Vec3 from = lastPos;
    lastPos = bulletSkill->Position();
    // If a living enemy or the ground is on this line, UseSpAbCallBack lets the ability burst there. Dead
    // enemies and things that enemies throw also end the flight, but without a blast. Despite its name,
    // `hasBurst` is true for them, too.
    const bool hasBurst = playerController->UseSpAbCallBack(*spAb, from, lastPos);
    if (!hasBurst) return false;
    SoundManager::instance()->SkillHit(spAb->skilltype);
    return true;
}

void ControlSkillBullet::OnDestroy() {
    if (bulletSkill) EffectPoolManager::instance()->DeSpawnEff(bulletSkill);
}

}  // namespace Orvale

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
constexpr float rangeSkill = 3;                  // metres from the player: it seeks nobody nearer
constexpr float kConeRadius = 50, kView = 1000;  // metres
constexpr float kConeAngle = 12;                 // degrees
}  // namespace

void ControlSkillBullet::FireSpAb(SpAb& ability, PlayerController& player) {
    playerController = player;
    spAb = &ability;
    FindTarget();
    const SceneObject& eye = player.mainCamera->Object();
    const auto aimed =
        Physics::Raycast(eye.Position(), eye.Forward(), kInfinity, GlobalLayersMask::GroundMask);
    const std::string effect =
        ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(spAb->skilltype, StepSkill::Step2);
    if (aimed && !effect.empty())
        bulletSkill = EffectPoolManager::instance()->SpawnEffAt(effect, eye.Position());
    if (!bulletSkill) return Object().Destroy();
    markFrom = goal = aimed->point;
    markTo = fastTarget ? fastTarget->GetWorldCenter() : markFrom;
    lastPos = eye.Position();
    speed = PlayerController::speedSkill;
    flightTime = std::max(Distance(markFrom, markTo), Distance(lastPos, markTo)) / speed;
}

void ControlSkillBullet::FindTarget() {
    const SceneObject& player = playerController->Object();
    const Vec3 from = playerController->mainCamera->Position() + player.Forward();
    const auto all = ZombiePoolManager::Instance()->GetActiveFastColliders();
    std::vector<Vec3> points;
    DUtil::FastColliders seen;
    DUtil::GetColForShotGun(from, from + player.Forward() * kView, all, kConeRadius, points, seen, kConeAngle,
                            static_cast<int>(all.size()));
    const auto distance = [&](const Ref<FastCollider>& collider) {
        return Distance(collider->Position(), player.Position());
    };
    std::erase_if(seen, [&](const auto& collider) { return distance(collider) <= rangeSkill; });
    const auto nearest = std::ranges::min_element(seen, {}, distance);
    fastTarget = nearest == seen.end() ? nullptr : *nearest;
}

void ControlSkillBullet::OnFrame() {
    constexpr int kFramesBetweenLooks = 10;
    age += Time::Delta();
    bulletSkill->SetPosition(MoveTowards(bulletSkill->Position(), goal, speed * Time::Delta()));
    if (++frame % kFramesBetweenLooks == 0) {
        if (LookForHit()) return Object().Destroy();
        goal = Lerp(markFrom, markTo, age / flightTime);
    }
    if (age < flightTime) return;
    if (!LookForHit()) spAb->OnFirstHit(*playerController, nullptr, bulletSkill->Position(), false);
    Object().Destroy();
}

bool ControlSkillBullet::LookForHit() {
    const Vec3 from = std::exchange(lastPos, bulletSkill->Position());
    if (!playerController->UseSpAbCallBack(*spAb, from, lastPos)) return false;
    SoundManager::instance()->SkillHit(spAb->skilltype);
    return true;
}

void ControlSkillBullet::OnDestroy() {
    if (bulletSkill) EffectPoolManager::instance()->DeSpawnEff(bulletSkill);
}

}  // namespace Orvale

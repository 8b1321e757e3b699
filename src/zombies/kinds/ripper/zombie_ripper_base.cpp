#include "zombies/kinds/ripper/zombie_ripper_base.h"

#include <algorithm>
#include <array>

#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/audio/sound_clip.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "engine/render/particle_system.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "terms/d_layer.h"
#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/body/zombie_sound_palette.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ZombieRipperBase, laserPrefab, disabledEyeFxPrefab, soundPrefab, behitFx, fireTFs, deadFXs,
         behitSounds, appearSound, attackSound, chargingSound, deathSound, bloodyBulletHole,
         playerBehitPrefab, PlayAppearSound, PlayLeftFootSound, PlayRightFootSound)

namespace {

engine::PerRun<engine::Ref<ZombieRipperSound>> familySounds;  // plays the sounds of all Rippers

// Whether a line goes through one of the enemy's parts. To touch his collider isn't enough, because that is
// larger than his body.
bool IsCrossed(const ZombieBase& zombie, Vec3 from, Vec3 to) {
    Vec3 point;
    return std::ranges::any_of(zombie.listParts, [&](const auto& part) {
        return part && part->fastCollider->IsLineSegmentIntersect(from, to, point);
    });
}

}  // namespace

// ---- From its start to its death

void ZombieRipperBase::BuildUpdateInit() {
    ZombieWalkMinion::BuildUpdateInit();
    if (!*familySounds) *familySounds = soundPrefab->Clone()->Get<ZombieRipperSound>();
    SetIsInAttack(false);
    if (lasers.empty())
        for (const ObjectRef& eye : GetAvailableFireTrans()) {
            const ObjectRef beam = laserPrefab->Clone(&Object());
            const ObjectRef smoke = disabledEyeFxPrefab->Clone(eye.Get());
            const bool isLeft = lasers.size() % 2 == 1;
            lasers.emplace_back(*this, *beam, *smoke->Get<engine::ParticleSystem>(), *eye, isLeft);
        }
    for (RipperLaser& laser : lasers) {
        laser.Hide();
        laser.IsEyeHit = false;
    }
    for (const ObjectRef& effect : deadFXs) effect->SetActive(false);
}

void ZombieRipperBase::ZombieUpdate() {
    behitTimeCounter -= Time::Delta();
    behitFxTimer -= Time::Delta();
}

void ZombieRipperBase::StartAnim(AnimAppearType animType) {
    ZombieWalkMinion::StartAnim(animType);
    if (animType == AnimAppearType::FallDown) StartRoutine(Falldown());
}

void ZombieRipperBase::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) RemoveDisabledFxs();
    ZombieWalkMinion::StateIdle(machine, phase);
}

void ZombieRipperBase::StateMove(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateMove(machine, phase);
    if (phase == Phase::Exit) ResetMove();
    if (phase != Phase::Enter) return;
    moveDelay = 0.05f;  // seconds before it sets out; other minions wait longer
    RemoveDisabledFxs();
}

// The handler of the base class would let the body fall as a ragdoll, so it isn't called.
void ZombieRipperBase::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    PlaySound(deathSound);
    for (const ObjectRef& effect : deadFXs) effect->SetActive(!AutoDetectCountry::IsKR());
}

// ---- Its animator

void ZombieRipperBase::TriggerMove() { animator->SetBool("Move", true); }
void ZombieRipperBase::ResetMove() { animator->SetBool("Move", false); }

void ZombieRipperBase::TriggerBehit() {
    animator->SetTrigger("Behit");
    if (behitSounds.empty()) return;
    const int choice = engine::Random::Range(0, static_cast<int>(behitSounds.size()));
    PlaySound(behitSounds[static_cast<std::size_t>(choice)]);
}

void ZombieRipperBase::TriggerDead() {
    animator->SetTrigger("Dead");
    animator->SetBool("IsDead", true);
}

void ZombieRipperBase::SetIsInAttack(bool value) {
    isInAttack = value;
    animator->SetBool("IsInAttack", isInAttack);
}

void ZombieRipperBase::LookAt(Vec3 position) {
    constexpr float kTurnSpeed = 1.5f;  // the larger, the faster it turns
    const engine::Rotation goal = engine::Rotation::Look(GetHorizontalDir(position));
    SetTurn(Slerp(Turn(), goal, engine::Clamp01(kTurnSpeed * Time::Delta())));
}

// ---- Hits

ZombieRipperBase::HitType ZombieRipperBase::GetHitType(ZombiePart part, Vec3 hitPos,
                                                       ZombieState state) const {
    using enum HitType;
    const bool isHead = IsOneOf(part, {ZombiePart::Head, ZombiePart::Hat});
    if (state != ZombieState::Attack) return isHead ? HeadIdle : BodyIdle;

    // The Ripper faces the player, so its left side is on the player's right.
    const Vec3 player = GameHub::instance()->player->Position();
    const Vec3 playersRight = Cross(Vec3::Up(), (Position() - player).Flat());
    const bool isLeft = Dot((hitPos - player).Flat(), playersRight) > 0;
    if (isHead) return isLeft ? LeftEyeAttack : RightEyeAttack;
    switch (part) {
        case ZombiePart::Special:  // eyes outside of the head; the Elite Ripper has only upper ones
            if (ZOMBIE_TYPE() == ZombieModel::RipperElite || hitPos.y > HeadPosition().y)
                return isLeft ? LeftUpAttack : RightUpAttack;
            return isLeft ? LeftDownAttack : RightDownAttack;
        case ZombiePart::RipperBossBud_LU:
            return LeftUpAttack;
        case ZombiePart::RipperBossBud_LD:
            return LeftDownAttack;
        case ZombiePart::RipperBossBud_RU:
            return RightUpAttack;
        case ZombiePart::RipperBossBud_RD:
            return RightDownAttack;
        default:
            return BodyAttack;
    }
}

void ZombieRipperBase::CheckHitType(ZombiePart part, Vec3 hitPos) {
    animator->SetInt("HitType", static_cast<int>(GetHitType(part, hitPos, GetCurrentState())));
}

void ZombieRipperBase::PlayHitFx(Vec3 position, ZombiePart part) {
    constexpr float kBetweenEffects = 0.1f;  // seconds
    const engine::TemplateRef effect = HitFxOf(part);
    if (behitFxTimer > 0 || !effect) return;
    behitFxTimer = kBetweenEffects;
    engine::Effect::Play(effect, position, engine::Rotation::Look(GetLaserAimPos() - position));
}

void ZombieRipperBase::BulletHitZombie(const PartHit& hit) {
    ZombieWalkMinion::BulletHitZombie(hit);
    if (bloodyBulletHole) bloodyBulletHole->Create(hit.player, hit.zombiePartDetectOnHit, hit.pointHit);
}

// ---- Its eyes

Vec3 ZombieRipperBase::GetLaserAimPos() { return GameHub::instance()->player->mainCamera->Position(); }

bool ZombieRipperBase::CheckEye(Vec3 eyePos) {
    constexpr auto kCover = engine::LayerMask::Of(DLayer::Fence, DLayer::Ground, DLayer::Consumable);
    constexpr float kRadiusOfBeam = 0.1f;  // metres
    return !IsBlocked(eyePos, GameHub::instance()->player->Position(), kCover, kRadiusOfBeam);
}

bool ZombieRipperBase::CheckEyes() const {
    return std::ranges::all_of(GetAvailableFireTrans(),
                               [](const ObjectRef& eye) { return CheckEye(eye->Position()); });
}

void ZombieRipperBase::RemoveDisabledFxs() {
    for (RipperLaser& laser : lasers) laser.RemoveDisabledFx();
}

void ZombieRipperBase::CheckZombieLaserHit(RipperLaser& laser, double dam, Vec3 aimPos) {
    std::array<engine::RaycastHit, 20> hits;
    const auto hitCount = static_cast<std::size_t>(laser.Update(aimPos, hits));
    for (const engine::RaycastHit& hit : std::span(hits).first(hitCount)) {
        if (hit.collider == colliderZb || !laser.CanCauseDmg(hit.collider)) continue;
        const auto zombie = hit.collider->Get<ZombieBase>();
        if (!zombie) continue;
        const bool isRipperBoss =
            IsOneOf(zombie->ZOMBIE_TYPE(), {ZombieModel::RipperBoss, ZombieModel::RipperBoss2023});
        if (isRipperBoss || !IsCrossed(*zombie, laser.position(), aimPos)) continue;
        zombie->BeHit({.damage = dam > 0 ? dam : zombie->CurTotalHP(),
                       .beHitPart = ZombiePart::BodyUpper,
                       .pointHit = zombie->Position(),
                       .dir = (zombie->Position() - Position()).Normalized()});
    }
}

// ---- Its sounds. They play at the player's camera, so they are equally loud wherever the Ripper is.

int ZombieRipperBase::PlaySound(const Clip& clip, float pitch, bool loop, float fadeDuration, float volume,
                                int priority, bool forcePlay) {
    constexpr int kNoChannel = -1;
    if (!clip || !*familySounds) return kNoChannel;
    return (*familySounds)
        ->Playsound(clip->Path(), GetLaserAimPos(), pitch, loop, fadeDuration, volume, priority, forcePlay);
}

void ZombieRipperBase::StopSound(const Clip& clip, float fadeDuration) {
    if (clip && *familySounds) (*familySounds)->StopSound(clip->Path(), fadeDuration);
}

void ZombieRipperBase::StopChannel(int& channel, float fadeDuration) {
    if (*familySounds) (*familySounds)->StopSound(channel, fadeDuration);
    channel = -1;
}

void ZombieRipperBase::PlayAppearSound() {
    if (IsIn(ZombieState::Appear)) PlaySound(appearSound);
}

}  // namespace Orvale

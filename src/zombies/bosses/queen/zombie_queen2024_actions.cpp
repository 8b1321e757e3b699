#include <cmath>

#include "battle/gameplay.h"
#include "effects/dissolving.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/queen/zombie_queen2024.h"
#include "zombies/pool/zombie_pool_manager.h"

// What the second queen does, once an action has begun.
namespace Orvale {

using engine::Vec3;

namespace {

constexpr int kHum = 0;  // the loop of her drain

void SplashBlood() {
    if (const auto& screen = GuiManager::instance()->playerBehitController->playerBehit)
        screen->CreateBehitEffect(ePlayerBehit::Center, AnimAttackType::ZombieBlood);
}

}  // namespace

// ---- Weak points. In her fog they have no markers.

void ZombieQueen2024::OpenWeakPoints(const std::vector<ZombiePart>& parts) {
    weakpoint->SetWeakPointsV2(SkillWeakpointHp(), !usingFog, parts);
}

std::vector<ZombiePart> ZombieQueen2024::WeakPartsOfDive() const {
    using enum ZombiePart;
    if (weakpointShowType == WeakpointShowType::Head) return {Head};
    if (weakpointShowType == WeakpointShowType::Wings) return {RightWing, LeftWing};
    return {Head, RightWing, LeftWing};
}

std::vector<engine::Ref<FastCollider>> ZombieQueen2024::GetWeakPointColliers() {
    const auto balls = OBThrowByZombie::InFlightOf(*this);
    return balls.empty() ? ZombieClassic::GetWeakPointColliers() : balls;
}

// ---- She dives at the player and scratches

void ZombieQueen2024::StateScratch(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        OpenWeakPoints(WeakPartsOfDive());
        countMovescratch = attackTimer = 0;
        doneAttack = false;
        diveWay = (GetTargetPosition() - Position()).Flat().Normalized();
        diveAside = Cross(diveWay, Vec3::Up()).Normalized();
        animator->SetInt("AttackType", static_cast<int>(ActionState::Scratch));
        SoundManager::instance()->PlayAudio2D(Skill, 0, 1, 0);
    } else if (phase == Phase::Update && !isDeadAlready) {
        Dive(machine.deltaTime());
        if (attackTimer > 0 && (attackTimer -= machine.deltaTime()) <= 0) EndAction();
    }
}

void ZombieQueen2024::Dive(float step) {
    constexpr float kReach = 5;                  // metres
    constexpr float kPace = 1.5f, kSway = 1.8f;  // metres a second, ahead and to the sides
    constexpr float kSwaysBy = 3;                // radians a second
    constexpr float kFirstSway = 1.7f;           // radians
    if (doneAttack) return;
    if (Distance(Position(), GetTargetPosition()) > kReach) {
        const float sway = kSway * std::sin(kFirstSway + kSwaysBy * countMovescratch);
        countMovescratch += step;
        return SetPosition(Position() + (diveAside * sway + diveWay * kPace) * step);
    }
    doneAttack = true;
    attackTimer = 1;
    SetIsCharging(false);
    animator->SetBool("PrepareDone", true);
    weakpoint->Deactive(false);
}

// ---- She drains him with two beams, and heals

void ZombieQueen2024::StateBloodSucking(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        OpenWeakPoints({ZombiePart::LeftArmBelow, ZombiePart::RightArmBelow});
        animator->SetInt("AttackType", static_cast<int>(ActionState::BloodSucking));
        bsInterval = BLOOKSUCKING_DMG_INTERVAL;
    } else if (phase == Phase::Exit) {
        ShowBeams(false);
    } else if (isDraining) {
        if ((bsInterval -= machine.deltaTime()) > 0) return;
        bsInterval = BLOOKSUCKING_DMG_INTERVAL;
        Drain();
    }
}

void ZombieQueen2024::AnimEvent_ActiveFxBs(int on) {
    if (isCharging && IsDoing(ActionState::BloodSucking)) ShowBeams(on > 0);
}

void ZombieQueen2024::ShowBeams(bool isOn) {
    for (const auto* ends : {&bsFxs, &bsPlayersFxs})
        for (const ObjectRef& end : *ends) end->SetActive(isOn);
    if (std::exchange(isDraining, isOn) == isOn) return;
    SoundManager& sounds = *SoundManager::instance();
    isOn ? sounds.PlayLoopSound(kHum, Bloodsucking) : sounds.StopLoopSound(kHum);
    if (const auto hud = MainUIEvent::Current()) hud->ForceShowDangerWarning(isOn);
    if (const auto& player = GameHub::instance()->player)
        player->isChangeHP = true;  // the warning is shown anew
}

void ZombieQueen2024::PauseHum() {
    if (isDraining) SoundManager::instance()->PauseLoopSound(kHum);
}

void ZombieQueen2024::ResumeHum() {
    if (isDraining) SoundManager::instance()->ResumeLoopSound(kHum);
}

// From beside him to her hands. Their length is their scale.
void ZombieQueen2024::PlaceBeams() {
    const Vec3 player = GameHub::instance()->player->Position(), way = (Position() - player).Flat();
    const Vec3 aside = Vec3{-way.z, 0, way.x}.Normalized() * 0.125f;
    for (std::size_t i = 0; i < bsFxs.size(); ++i) {
        const Vec3 end = player + (i ? aside : -aside) - Vec3::Up() * (i ? 0.35f : 0.3f),
                   hand = bsFxs[i]->Position();
        bsFxs[i]->SetTurn(engine::Rotation::Look(end - hand));
        bsFxs[i]->SetLocalScale({1, 1, Distance(end, hand) / Object().LocalScale().z});
        bsPlayersFxs[i]->SetPlace(end + (hand - end).Normalized() * 0.25f + Vec3::Up() * 0.25f,
                                  engine::Rotation::Look(hand - end));
    }
}

void ZombieQueen2024::Drain() {
    targetPlayer()->BeHit(Config().DmgToPlayer, ZOMBIE_TYPE(), this);
    SetCurTotalHP(std::min(totalHP, CurTotalHP() + totalHP * 0.001));
    if (targetPlayer()->isDead()) RestAfterAction();
}

// ---- She throws a ball of blood

void ZombieQueen2024::StateBloodBlind(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        attackTimer = 1.5f;
        PlayOnce(ActionState::BloodBlind);
        SoundManager::instance()->PlayAudio2D(Skill, 0, 1, 0);
    }
    if (phase != Phase::Update || attackTimer <= 0 || (attackTimer -= machine.deltaTime()) > 0) return;
    ThrowBall();
    EndAction();
}

void ZombieQueen2024::ThrowBall() {
    const BossActionRecord& record = Config();
    bloodBall.strength = record.DmgToPlayer / damage;
    OBThrowByZombie& ball = bloodBall.Take(*this, SkillWeakpointHp());
    ball.Wobble(record.Size, record.Speed);
    if (!ball.OnHitTarget.HasHandlers()) ball.OnHitTarget.Add([](OBThrowByZombie&) { SplashBlood(); });
    engine::Tween::Run(ball.Object(), 0.5f, [&ball](float t) {
        ball.Object().SetLocalScale(Vec3::One() * t);
    }).OnEnd([this] { bloodBall.Throw(*this); });
}

// ---- She hides in fog

void ZombieQueen2024::StateHideBegin(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        engine::Air& air = engine::FindFirst<engine::Environment>()->air;
        if (!std::exchange(isAirHers, true)) ownAir = air;
        engine::Air thick = ownAir;
        thick.fog.colour = thick.fogAtMoon.colour = FogColor;
        thick.fogStart = FOG_START_DISTANCE, thick.fogEnd = FOG_END_DISTANCE, thick.fogFill = 1;
        FadeFog(thick, true);
        RedEye(true);
        PlayOnce(ActionState::HideBegin);
        SoundManager::instance()->PlayAudio2D(Skill, 0, 1, 0);
    }
    if (phase == Phase::Update && settling <= 0 && Plays("Idle")) RestAfterAction();
}

void ZombieQueen2024::StateHideEnd(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        ClearFog();
        RedEye(false);
    }
    if (phase == Phase::Update && settling <= 0) RestAfterAction();
}

void ZombieQueen2024::FadeFog(const engine::Air& to, bool hides) {
    constexpr float kClear = 300;  // as far as one sees in air without an end
    engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    if (air.fogEnd == 0) air.fogStart = 0, air.fogEnd = kClear;
    usingFog = hides;
    tweenFog.Kill();
    tweenFog =
        engine::Tween::Run(Object(), fogTweenTime,
                           [&air, from = air, to](float t) {
                               air.hasFog = true;
                               air.fog.colour = Lerp(from.fog.colour, to.fog.colour, t);
                               air.fogAtMoon.colour = Lerp(from.fogAtMoon.colour, to.fogAtMoon.colour, t);
                               air.fogStart = engine::Lerp(from.fogStart, to.fogStart, t);
                               air.fogEnd = engine::Lerp(from.fogEnd, to.fogEnd == 0 ? kClear : to.fogEnd, t);
                               air.fogFill = engine::Lerp(from.fogFill, to.fogFill, t);
                           })
            .Ease(engine::Ease::InOutSine)
            .OnEnd([this] {
                if (!usingFog) RestoreAir();
            });
}

// Called again and again, as a fog may stay: when she is hurt so fast that her list skips the action that
// lifts it, or when her death cuts the lifting short.
void ZombieQueen2024::ClearFog() {
    if (usingFog || (isAirHers && !tweenFog.IsRunning())) FadeFog(ownAir, false);
}

void ZombieQueen2024::RestoreAir() {
    if (!std::exchange(isAirHers, false)) return;
    tweenFog.Kill();
    usingFog = false;
    if (const auto scene = engine::FindFirst<engine::Environment>()) scene->air = ownAir;
}

void ZombieQueen2024::RedEye(bool isOn) {
    for (const ObjectRef& eye : EyeFxs) eye->SetActive(isOn);
}

// ---- She calls helpers

void ZombieQueen2024::StateSpawnZombies(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) Gameplay::instance()->Summon(walk.LastSummons());
    if (phase == Phase::Update && settling <= 0) RestAfterAction();
}

// ---- And a replica of herself. It waits unseen until then, and fights beside her afterwards.

void ZombieQueen2024::MakeReplica() {
    const auto made = GameHub::instance()->zombilePool->SpawnZombieType(
        ZOMBIE_TYPE(), zombieID, Gameplay::ZOMBIE_HIDDEN_PLACE, true, 1, nullptr, 0);
    replica = made->Get<ZombieQueen2024>();
    replica->master = this;
    replica->SetupZombieHP();
}

ZombieQueen2024* ZombieQueen2024::OtherQueen() const {
    if (master) return master.Get();
    return replica && replica->isReady && !replica->isDeadAlready ? replica.Get() : nullptr;
}

void ZombieQueen2024::StateReplica(StateMachine& machine, Phase phase) {
    constexpr float kShowing = 6;  // seconds
    if (phase == Phase::Enter) {
        attackTimer = kShowing;
        PlayOnce(ActionState::Replica);
    } else if (phase == Phase::Exit) {
        ReleaseReplica();
    } else if ((attackTimer -= machine.deltaTime()) <= 0) {
        RestAfterAction();
    }
}

void ZombieQueen2024::AnimEvent_ShowReplica() {
    if (IsDoing(ActionState::Replica) && replica && !replica->isDeadAlready && !replica->isReady)
        ShowReplica();
}

void ZombieQueen2024::ShowReplica() {
    static const BossActionSet kActions{.PhaseHp = {1},
                                        .ActionPhases = {"BeginLoop", "Move", "Scratch", "Move",
                                                         "BloodSucking", "Move", "BloodBlind", "EndLoop"}};
    ZombieQueen2024& other = *replica;
    other.SetOriginalSpeed(originalSpeed);
    other.StartAction(zombieID, AppearanceType::Normal, Position(), index, 0);
    other.SetPosition(Position());
    other.SetTurn(Object().Turn());
    BossFrame::SetVisible(other, false);
    other.replicaShowFx->SetActive(true);
    other.walk = BossActionWalk(kActions);
    other.weakpointShowType = weakpointShowType;
    other.movePoints = movePoints;
}

void ZombieQueen2024::ReleaseReplica() {
    if (!replica || !replica->isStartedAction || replica->isReady) return;
    constexpr float kAppears = 0.6f;  // seconds
    BossFrame::SetVisible(*replica, true);
    Dissolve(replica->Object(), 1, 0);
    Dissolve(replica->Object(), 0, kAppears);
    replica->isReady = true;
    replica->FindTargetPlayer();
    replica->Trigger(ZombieState::Idle);
}

}  // namespace Orvale

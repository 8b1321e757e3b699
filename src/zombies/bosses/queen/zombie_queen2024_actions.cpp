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

// The actions of the Blood Queen. OnFrame runs their handlers at double speed: an attackTimer of 1 lasts half
// a second, and the speeds of her dive are doubled.
namespace Orvale {

using engine::Vec3;

namespace {

constexpr int kHum = 0;  // the channel of the loop that sounds while she drains the player

void SplashBlood() {
    if (const auto& screen = GuiManager::instance()->playerBehitController->playerBehit)
        screen->CreateBehitEffect(ePlayerBehit::Center, AnimAttackType::ZombieBlood);
}

}  // namespace

// ---- Weak points

void ZombieQueen2024::OpenWeakPoints(const std::vector<ZombiePart>& parts) {
    const bool showsMarkers = !usingFog;  // markers would betray her in her fog
    weakpoint->SetWeakPointsV2(SkillWeakpointHp(), showsMarkers, parts);
}

std::vector<ZombiePart> ZombieQueen2024::WeakPartsOfDive() const {
    using enum ZombiePart;
    if (weakpointShowType == WeakpointShowType::Head) return {Head};
    if (weakpointShowType == WeakpointShowType::Wings) return {RightWing, LeftWing};
    return {Head, RightWing, LeftWing};
}

// While one of her balls is in the air, guns aim at the ball and not at her.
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
        diveAhead = (GetTargetPosition() - Position()).Flat().Normalized();
        diveAside = Cross(diveAhead, Vec3::Up()).Normalized();
        animator->SetInt("AttackType", static_cast<int>(ActionState::Scratch));
        SoundManager::instance()->PlayAudio2D(Skill, /*delay=*/0, /*volume=*/1, /*addPitch=*/0);
    } else if (phase == Phase::Update && !isDeadAlready) {
        Dive(machine.deltaTime());
        if (attackTimer <= 0) return;
        attackTimer -= machine.deltaTime();
        if (attackTimer <= 0) EndAction();
    }
}

// She sways from side to side on her way to the player. When she reaches him, her clip strikes.
void ZombieQueen2024::Dive(float seconds) {
    constexpr float kReach = 5;         // metres
    constexpr float kPace = 1.5f;       // metres a second ahead
    constexpr float kSway = 1.8f;       // metres a second to the side, at most
    constexpr float kSwaysBy = 3;       // how fast she sways, in radians a second
    constexpr float kFirstSway = 1.7f;  // where the swaying begins, in radians
    if (doneAttack) return;
    if (Distance(Position(), GetTargetPosition()) > kReach) {
        const float sway = kSway * std::sin(kFirstSway + kSwaysBy * countMovescratch);
        countMovescratch += seconds;
        return SetPosition(Position() + (diveAside * sway + diveAhead * kPace) * seconds);
    }
    doneAttack = true;
    attackTimer = 1;  // half a second for the blow
    SetIsCharging(false);
    animator->SetBool("PrepareDone", true);  // lets the clip go on to the blow
    weakpoint->Deactive(/*playBreak=*/false);
}

// ---- She drains the player with two beams, and heals

void ZombieQueen2024::StateBloodSucking(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        OpenWeakPoints({ZombiePart::LeftArmBelow, ZombiePart::RightArmBelow});
        animator->SetInt("AttackType", static_cast<int>(ActionState::BloodSucking));
        bsInterval = BLOOKSUCKING_DMG_INTERVAL;
    } else if (phase == Phase::Exit) {
        ShowBeams(false);
    } else if (isDraining) {
        bsInterval -= machine.deltaTime();
        if (bsInterval > 0) return;
        bsInterval = BLOOKSUCKING_DMG_INTERVAL;
        Drain();
    }
}

void ZombieQueen2024::AnimEvent_ActiveFxBs(int on) {
    if (isCharging && IsDoing(ActionState::BloodSucking)) ShowBeams(on > 0);
}

void ZombieQueen2024::ShowBeams(bool isOn) {
    for (const auto* effects : {&bsFxs, &bsPlayersFxs})
        for (const ObjectRef& effect : *effects) effect->SetActive(isOn);
    const bool wasDraining = std::exchange(isDraining, isOn);
    if (wasDraining == isOn) return;
    SoundManager& sounds = *SoundManager::instance();
    if (isOn)
        sounds.PlayLoopSound(kHum, Bloodsucking);
    else
        sounds.StopLoopSound(kHum);
    if (const auto hud = MainUIEvent::Current()) hud->ForceShowDangerWarning(isOn);
    // The HUD updates this warning only after a change of the player's health, so this pretends one.
    if (const auto& player = GameHub::instance()->player) player->isChangeHP = true;
}

void ZombieQueen2024::PauseHum() {
    if (isDraining) SoundManager::instance()->PauseLoopSound(kHum);
}

void ZombieQueen2024::ResumeHum() {
    if (isDraining) SoundManager::instance()->ResumeLoopSound(kHum);
}

// The beams go from her hands to points close to the player's eyes, one on each side. A beam is one metre
// long, so its scale is its length.
void ZombieQueen2024::PlaceBeams() {
    constexpr float kAside = 0.125f;  // metres from the middle of the player's view to the end of a beam
    constexpr float kBelow[] = {0.3f, 0.35f};  // metres below the player's eyes, for each beam
    // Metres from the end of a beam to its effect, towards the queen and upwards.
    constexpr float kEffectAhead = 0.25f, kEffectAbove = 0.25f;
    const Vec3 player = GameHub::instance()->player->Position();
    const Vec3 toQueen = (Position() - player).Flat();
    const Vec3 aside = Vec3{-toQueen.z, 0, toQueen.x}.Normalized() * kAside;
    for (std::size_t i = 0; i < bsFxs.size(); ++i) {
        const bool isFirst = i == 0;
        const Vec3 end = player + (isFirst ? -aside : aside) - Vec3::Up() * kBelow[isFirst ? 0 : 1];
        const Vec3 hand = bsFxs[i]->Position();
        bsFxs[i]->SetTurn(engine::Rotation::Look(end - hand));
        bsFxs[i]->SetLocalScale({1, 1, Distance(end, hand) / Object().LocalScale().z});
        bsPlayersFxs[i]->SetPlace(end + (hand - end).Normalized() * kEffectAhead + Vec3::Up() * kEffectAbove,
                                  engine::Rotation::Look(hand - end));
    }
}

void ZombieQueen2024::Drain() {
    constexpr double kHealedShare = 0.001;  // the part of her full health that she regains
    targetPlayer()->BeHit(Config().DmgToPlayer, ZOMBIE_TYPE(), this);
    SetCurTotalHP(std::min(totalHP, CurTotalHP() + totalHP * kHealedShare));
    if (targetPlayer()->isDead()) RestAfterAction();
}

// ---- She throws a ball of blood

void ZombieQueen2024::StateBloodBlind(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        attackTimer = 1.5f;  // her clip throws after 0.75 seconds
        PlayOnce(ActionState::BloodBlind);
        SoundManager::instance()->PlayAudio2D(Skill, /*delay=*/0, /*volume=*/1, /*addPitch=*/0);
    }
    if (phase != Phase::Update || attackTimer <= 0) return;
    attackTimer -= machine.deltaTime();
    if (attackTimer > 0) return;
    ThrowBall();
    EndAction();
}

// The ball first grows in her hand.
void ZombieQueen2024::ThrowBall() {
    constexpr float kGrowing = 0.5f;  // seconds
    const BossActionRecord& record = Config();
    bloodBall.strength = record.DmgToPlayer / damage;  // the ball multiplies this by `damage` again
    OBThrowByZombie& ball = bloodBall.Take(*this, SkillWeakpointHp());
    ball.Wobble(record.Size, record.Speed);  // how far and how fast the ball wobbles
    // Balls are thrown again and again, and each one needs this callback only once.
    if (!ball.OnHitTarget.HasHandlers()) ball.OnHitTarget.Add([](OBThrowByZombie&) { SplashBlood(); });
    engine::Tween::Run(ball.Object(), kGrowing, [&ball](float t) {
        ball.Object().SetLocalScale(Vec3::One() * t);
    }).OnEnd([this] { bloodBall.Throw(*this); });
}

// ---- She hides in fog

void ZombieQueen2024::StateHideBegin(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        engine::Air& air = engine::FindFirst<engine::Environment>()->air;
        const bool hadFog = std::exchange(isAirHers, true);
        if (!hadFog) sceneAir = air;
        engine::Air thick = sceneAir;
        thick.fog.colour = thick.fogAtMoon.colour = FogColor;
        thick.fogStart = FOG_START_DISTANCE;
        thick.fogEnd = FOG_END_DISTANCE;
        thick.fogFill = 1;
        FadeFog(thick, /*hides=*/true);
        RedEye(true);
        PlayOnce(ActionState::HideBegin);
        SoundManager::instance()->PlayAudio2D(Skill, /*delay=*/0, /*volume=*/1, /*addPitch=*/0);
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

// Changes the scene's air slowly. `hides` says whether her fog comes or lifts.
void ZombieQueen2024::FadeFog(const engine::Air& to, bool hides) {
    // Air whose `fogEnd` is 0 has no distance that hides everything. A slow change needs a number, so it uses
    // one that is far enough to change nothing.
    constexpr float kClear = 300;  // metres
    engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    if (air.fogEnd == 0) {
        air.fogStart = 0;
        air.fogEnd = kClear;
    }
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

// Her fog can be left over: if she loses health so fast that her list skips the action HideEnd, or if her
// death cuts the lifting short. So OnFrame calls this in each frame after the end of the battle.
void ZombieQueen2024::ClearFog() {
    const bool hasStoppedLifting = isAirHers && !tweenFog.IsRunning();
    if (usingFog || hasStoppedLifting) FadeFog(sceneAir, /*hides=*/false);
}

void ZombieQueen2024::RestoreAir() {
    const bool hadFog = std::exchange(isAirHers, false);
    if (!hadFog) return;
    tweenFog.Kill();
    usingFog = false;
    if (const auto scene = engine::FindFirst<engine::Environment>()) scene->air = sceneAir;
}

void ZombieQueen2024::RedEye(bool isOn) {
    for (const ObjectRef& eye : EyeFxs) eye->SetActive(isOn);
}

// ---- She calls helpers from the mission's groups of enemies

void ZombieQueen2024::StateSpawnZombies(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) Gameplay::instance()->Summon(walk.LastSummons());
    if (phase == Phase::Update && settling <= 0) RestAfterAction();
}

// ---- She calls a replica of herself

void ZombieQueen2024::MakeReplica() {
    const auto made = GameHub::instance()->zombilePool->SpawnZombieType(
        ZOMBIE_TYPE(), zombieID, Gameplay::ZOMBIE_HIDDEN_PLACE, /*needInit=*/true, /*biasHealth=*/1,
        /*egg=*/nullptr, /*wave=*/0);
    replica = made->Get<ZombieQueen2024>();
    replica->master = this;
    replica->SetupZombieHP();  // again: only with a `master` does it get the health of a replica
}

ZombieQueen2024* ZombieQueen2024::OtherQueen() const {
    if (master) return master.Get();
    return replica && replica->isReady && !replica->isDeadAlready ? replica.Get() : nullptr;
}

void ZombieQueen2024::StateReplica(StateMachine& machine, Phase phase) {
    constexpr float kShowing = 6;  // 3 seconds; see the top of this file
    if (phase == Phase::Enter) {
        attackTimer = kShowing;
        PlayOnce(ActionState::Replica);
    } else if (phase == Phase::Exit) {
        ReleaseReplica();
    } else {
        attackTimer -= machine.deltaTime();
        if (attackTimer <= 0) RestAfterAction();
    }
}

void ZombieQueen2024::AnimEvent_ShowReplica() {
    if (IsDoing(ActionState::Replica) && replica && !replica->isDeadAlready && !replica->isReady)
        ShowReplica();
}

void ZombieQueen2024::ShowReplica() {
    // The replica repeats these actions for as long as it lives.
    static const BossActionSet kActions{.PhaseHp = {1},
                                        .ActionPhases = {"BeginLoop", "Move", "Scratch", "Move",
                                                         "BloodSucking", "Move", "BloodBlind", "EndLoop"}};
    ZombieQueen2024& other = *replica;
    other.SetOriginalSpeed(originalSpeed);
    other.StartAction(zombieID, AppearanceType::Normal, Position(), index, /*zombieRotate=*/0);
    other.SetPosition(Position());
    other.SetTurn(Object().Turn());
    BossFrame::SetVisible(other, false);  // ReleaseReplica makes the replica visible
    other.replicaShowFx->SetActive(true);
    other.walk = BossActionWalk(kActions);
    other.weakpointShowType = weakpointShowType;
    other.movePoints = movePoints;
}

void ZombieQueen2024::ReleaseReplica() {
    if (!replica || !replica->isStartedAction || replica->isReady) return;
    constexpr float kAppears = 0.6f;  // seconds
    BossFrame::SetVisible(*replica, true);
    Dissolve(replica->Object(), /*to=*/1, /*seconds=*/0);  // invisible at once
    Dissolve(replica->Object(), /*to=*/0, kAppears);
    replica->isReady = true;
    replica->FindTargetPlayer();
    replica->Trigger(ZombieState::Idle);
}

}  // namespace Orvale

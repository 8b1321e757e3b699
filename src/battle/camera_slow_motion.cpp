#include "battle/camera_slow_motion.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/kill_cam/bone_explode_slow_motion.h"
#include "battle/kill_cam/effect_slow_motion.h"
#include "battle/kill_cam/last_shot_action.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "loading/loading_manager.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CameraSlowMotion, LastShot100, isRunning)

// The tables and the materials call the kill-cam "X-ray", because the body becomes transparent over a bone.
namespace {

constexpr float kXrayRadius = 0.5f;  // metres round the hit in which the body is transparent
constexpr EffectID Xray_Blood_Body{2039}, Xray_Blood_Head{2040}, Xray_Blood_Limb{2041};

struct XrayOfPart {
    ZombiePart part;
    const char* bone;  // a template of the bundle "XRay"
    EffectID blood;
    float offset;  // metres from the hit to the blood, in the direction of the spray
    float spray;   // the blood sprays towards the player with 1, and away from him with -1
};

const XrayOfPart& XrayOf(ZombiePart part) {
    using enum ZombiePart;
    // `other` is for parts without a row.
    static constexpr XrayOfPart other{None, "Xray_Skull", Xray_Blood_Head, 0, 1};
    static constexpr XrayOfPart rows[] = {{Head, "Xray_Skull", Xray_Blood_Head, 0, -1},
                                          {BodyUpper, "Xray_Chest", Xray_Blood_Body, 0, -1},
                                          {BodyBelow, "Xray_Pelvis", Xray_Blood_Body, 0.2f, 1},
                                          {LeftArmUpper, "Xray_UpperArmL", Xray_Blood_Limb, 0.1f, 1},
                                          {LeftArmBelow, "Xray_ForeArmL", Xray_Blood_Limb, 0.1f, 1},
                                          {RightArmUpper, "Xray_UpperArmR", Xray_Blood_Limb, 0.1f, 1},
                                          {RightArmBelow, "Xray_ForeArmR", Xray_Blood_Limb, 0.1f, 1},
                                          {LeftLegUpper, "Xray_ThighL", Xray_Blood_Limb, 0.2f, 1},
                                          {LeftLegBelow, "Xray_LegL", Xray_Blood_Limb, 0.1f, 1},
                                          {RightLegUpper, "Xray_ThighR", Xray_Blood_Limb, 0.2f, 1},
                                          {RightLegBelow, "Xray_LegR", Xray_Blood_Limb, 0.1f, 1}};
    const auto row = std::ranges::find(rows, part, &XrayOfPart::part);
    return row == std::end(rows) ? other : *row;
}

Ref<BoneExplodeSlowMotion> PutBoneInto(SceneObject& object, ZombiePart part) {
    const TemplateRef bone = BundleUtil::LoadGameObjectFromBundle("XRay", XrayOf(part).bone);
    if (!bone || !bone->Content().Get<BoneExplodeSlowMotion>()) return nullptr;
    return bone->Clone(&object)->Get<BoneExplodeSlowMotion>();
}

}  // namespace

// What belongs to the kill-cam that is shown now.
struct CameraSlowMotion::Showing {
    Ref<PlayerController> player;
    Vec3 eye;  // where the player's camera stood at the start
    std::vector<Ref<Solids>> skins;
    std::vector<Ref<BoneExplodeSlowMotion>> bones;
    Ref<EffectSlowMotion> blood;
    std::function<void()> onComplete;
    SlowMotion slowMotion;
    float physicsStep = Time::PhysicsStep();  // the usual step, which is restored at the end
    float timeScale = 0;
    float opensIn = kInfinity;  // real seconds in which the body becomes transparent; infinite until Prepare
    float opened = 0;           // from 0 for a closed body to 1 for one that is transparent up to kXrayRadius
    float timeLeft = kInfinity;  // real seconds until the end; infinite until the impact
};

CameraSlowMotion::CameraSlowMotion() = default;
CameraSlowMotion::~CameraSlowMotion() = default;

void CameraSlowMotion::OnSceneStart() {
    LoadingManager::LoadingSceneStart().Add(this, &CameraSlowMotion::BreakOff);
}

void CameraSlowMotion::Reset() {
    BreakOff();
    CheckedFirstZombie = false;
    TimeStartMission = Time::Now();
    LastTimeAfterStartSlowXray = TimeStartMission;
    configXray = ConfigManager::instance()->configXraySlowmotionMission()->GetConfigsById(
        GameHub::instance()->curBattleIDSelect);
}

// ---- Which kill is filmed

bool CameraSlowMotion::CanTriggerToUseSlowMotion(Orvale::ZombieBase& zombie, int destroyed, int total) {
    const GameHub& system = *GameHub::instance();
    if (!configXray || configXray->CanActiveXray == 0 || system.missiontype() != MissionType::Normal)
        return false;
    if (isRunning || !zombie.CanUseDismember() || !system.userData->isEnableXRay) return false;
    // Kills that are nearer or farther than this are not filmed. The XM1014 is a shotgun.
    constexpr float kFarthest = 25, kNearest = 5, kNearestWithXM1014 = 4;  // metres
    const float distance = Distance(zombie.Position(), system.player->Position());
    const float nearest = system.player->gun->Is(GUNID::XM1014) ? kNearestWithXM1014 : kNearest;
    if (distance > kFarthest || distance < nearest) return false;
    if (LastShot100) return true;

    const bool isLast = total == destroyed + 1;  // `destroyed` doesn't count this kill yet
    if (!CheckedFirstZombie) return RollForFirst(isLast);
    const float since = Time::Now() - LastTimeAfterStartSlowXray;  // seconds since the last kill-cam
    return since >= configXray->XrayDelayTime || (isLast && since >= configXray->XrayLastZombieDelayTime);
}

// Decides at random whether this kill gets the first kill-cam of the battle. If XrayIncreaseRatio is not 0,
// the probability doubles every ten seconds. If the last enemy isn't filmed by this, he gets a second chance
// with the probability XrayLastZombieRatio.
bool CameraSlowMotion::RollForFirst(bool isLast) {
    constexpr float kSecondsToDouble = 10;
    float probability = configXray->XrayFirstZombieActiveRatio;
    if (configXray->XrayIncreaseRatio != 0 && probability > 0) {
        const float doublings = std::floor((Time::Now() - TimeStartMission) / kSecondsToDouble);
        probability = std::min(probability * std::exp2(doublings), 1.0f);
        log::Info(Format("-->Xray: First time trigger Xray ratio:{0}%", probability * 100));
    }
    CheckedFirstZombie = Random::Value() <= probability;
    const bool isFilmed =
        CheckedFirstZombie || (isLast && Random::Value() <= configXray->XrayLastZombieRatio);
    if (!isFilmed) return false;
    LastTimeAfterStartSlowXray = Time::Now();
    return true;
}

void CameraSlowMotion::BeginFor(Orvale::ZombieBase& zombie) {
    isRunning = true;
    committedIn = Time::Frame();
    ZombieBase = zombie;
}

void CameraSlowMotion::Cancel() {
    isRunning = false;
    // Each of these lines removes all listeners of an event and then calls them.
    std::exchange(HitCommand, {})();
    std::exchange(OnCompleteCommand, {})();
}

// ---- The course of a kill-cam:
// 1. StartSlowMotion stops the time, puts the bone into the body and starts the film of the flying bullet.
// 2. Prepare is called when the bullet is near, with the seconds until the impact. The body becomes
//    transparent.
// 3. Impact is called when the bullet arrives, with the seconds until the end. The bone breaks, and the time
//    runs on slowly.
// 4. Finish restores everything.

void CameraSlowMotion::StartSlowMotion(PlayerController& player, Orvale::ZombieBase& zombie,
                                       SceneObject& target, const std::vector<Ref<Solids>>& skins,
                                       ZombiePart part, Vec3 pointHit, Vec3 pointPartHit,
                                       std::function<void()> onComplete) {
    showing = std::make_unique<Showing>();
    Showing& scene = *showing;
    scene.player = player;
    scene.eye = player.mainCamera->Position();
    scene.skins = skins;
    scene.onComplete = std::move(onComplete);
    Part = part;
    ZombieBase = zombie;
    HitPoint = pointHit;
    Hit = SceneObject::Create("AnchorPoint", &target);
    Hit->SetPosition(HitPoint);
    if (!PutBonesIn(target) || !StartFilm(pointHit, pointPartHit)) return Finish();

    isRunning = true;
    // The gun is a child of the camera's object, and has to go on with what it does. So neither object is
    // switched off. Only the camera itself is, and the gun becomes too small to see.
    constexpr float kInvisibleSize = 1e-4f;
    player.mainCamera->SetEnabled(false);
    player.gun->Object().SetLocalScale(Vec3::One() * kInvisibleSize);
}

// Puts the bone of the part that was hit into the body. If the bone breaks at a joint, the other half of the
// limb gets its bone, too.
bool CameraSlowMotion::PutBonesIn(SceneObject& target) {
    const auto bone = PutBoneInto(target, Part);
    if (!bone) return false;
    showing->bones = {bone};
    // The bone chooses at random where it breaks.
    const auto [point, secondPart] = bone->SetHitPoint(*showing->player, *Hit, Part);
    HitPoint = point;
    const auto otherHalf = secondPart != ZombiePart::None ? ZombieBase->GetPart(secondPart) : nullptr;
    if (const auto second = otherHalf ? PutBoneInto(otherHalf->Object(), secondPart) : nullptr) {
        second->SetHitPointExt(*Hit, bone->GetAnimParams());
        showing->bones.push_back(second);
    }
    return true;
}

// The bullet flies nearly to the point where the bone will break. `inActiveMuzzle` would hide the muzzle
// flash.
bool CameraSlowMotion::StartFilm(Vec3 pointHit, Vec3 pointPartHit) {
    const auto& film = LastShotAction::instance();
    PlayerController& player = *showing->player;
    showing->slowMotion.Set(0);
    return film &&
           film->Init(
               *player.mainCamera, *player.gun, *ZombieBase, /*inActiveMuzzle=*/false, player.gun->OBFire(),
               Lerp(pointHit, HitPoint, 0.9f), pointPartHit, [this](float seconds) { Prepare(seconds); },
               [this](float seconds) { Impact(seconds); });
}

void CameraSlowMotion::Prepare(float seconds) {
    showing->opensIn = std::max(seconds, 0.01f);
    for (const auto& bone : showing->bones)
        if (bone) bone->StartUpdateRadius(seconds);
}

void CameraSlowMotion::Impact(float seconds) {
    Showing& scene = *showing;
    scene.timeLeft = seconds;
    std::exchange(HitCommand, {})();
    SprayBlood();
    for (const auto& bone : scene.bones)
        if (bone) bone->PlaySlowMotion();
    // A physics step is a part of the game's time, so in slow motion the steps are rare. With the usual step,
    // the pieces of the bone would move jerkily.
    constexpr float kFineStep = 0.01f;  // seconds
    Time::SetPhysicsStep(kFineStep);
    scene.timeScale = LastShotAction::instance()->TimeScaleAfterHitFrom;
    SlowDown();
}

void CameraSlowMotion::SprayBlood() {
    Showing& scene = *showing;
    const XrayOfPart& xray = XrayOf(Part);
    const Vec3 spray = (scene.eye - HitPoint).Normalized() * xray.spray;
    const auto blood =
        EffectPoolManager::instance()->SpawnFx(xray.blood, nullptr, HitPoint + spray * xray.offset);
    if (!blood) return;
    blood->SetTurn(Rotation::Look(spray));
    scene.blood = blood->GetOrAdd<EffectSlowMotion>();
    scene.blood->Play();
}

// Slows the world to `timeScale`. Bones and blood keep their own pace, so they are sped up by as much.
void CameraSlowMotion::SlowDown() {
    Showing& scene = *showing;
    const LastShotAction& film = *LastShotAction::instance();
    scene.slowMotion.Set(scene.timeScale);
    for (const auto& bone : scene.bones)
        if (bone) bone->SetSpeed(film.TimeScaleForExplode / scene.timeScale);
    if (scene.blood) scene.blood->UpdateSpeed(film.TimeScaleForExplode / scene.timeScale);
}

void CameraSlowMotion::OnFrame() {
    // If the enemy vanishes after BeginFor, nobody calls StartSlowMotion or Cancel, and the battle would wait
    // for ever.
    constexpr int kFramesToStart = 3;
    if (isRunning && !showing && Time::Frame() > committedIn + kFramesToStart) Cancel();
    if (!showing) return;
    Showing& scene = *showing;
    LastShotAction& film = *LastShotAction::instance();
    scene.opened = std::min(scene.opened + Time::UnscaledDelta() / scene.opensIn, 1.0f);
    OpenBody(scene.opened * kXrayRadius);
    if (scene.timeLeft == kInfinity) return;

    if (scene.timeScale != film.TimeScaleAfterHitTo) {
        constexpr int kFramesASecond = 60;  // assumed: the step is the same for every frame
        const float step = (film.TimeScaleAfterHitFrom - film.TimeScaleAfterHitTo) /
                           film.DurationToUpdateTimeScale / kFramesASecond;
        scene.timeScale = std::max(scene.timeScale - std::max(step, 0.0f), film.TimeScaleAfterHitTo);
        SlowDown();
    }
    const float timeLeftBefore = scene.timeLeft;
    scene.timeLeft -= Time::UnscaledDelta();
    // The black bars of the film need `TimeAnim` seconds to slide out of the picture.
    const bool barsMustGo = timeLeftBefore > film.TimeAnim && scene.timeLeft <= film.TimeAnim;
    if (barsMustGo) film.HideUI();
    if (scene.timeLeft <= 0) Finish();
}

void CameraSlowMotion::OpenBody(float radius) {
    const Vec3 at = Hit ? Hit->Position() : HitPoint;
    for (const auto& skin : showing->skins) {
        if (!skin) continue;
        skin->OwnMaterial().Set("_XrayRadius", radius);
        skin->OwnMaterial().Set("_XrayPos", Vec4{at.x, at.y, at.z, 0});
    }
}

// ---- The end

void CameraSlowMotion::Finish() {
    const std::function<void()> onComplete = std::move(showing->onComplete);
    Restore();
    LastTimeAfterStartSlowXray = Time::Now();
    std::exchange(HitCommand, {})();  // if the film ended before the impact, its listeners are called now
    if (ZombieBase) onComplete();     // the call changes the enemy, who may have vanished
    std::exchange(OnCompleteCommand, {})();
}

void CameraSlowMotion::SkipToEnd() {
    if (showing)
        Finish();
    else
        Cancel();
}

// Ends the kill-cam without calling anybody, because the battle is over.
void CameraSlowMotion::BreakOff() {
    if (showing) Restore();
    isRunning = false;
    HitCommand.Clear();
    OnCompleteCommand.Clear();
}

void CameraSlowMotion::Restore() {
    OpenBody(0);
    const std::unique_ptr<Showing> ended = std::move(showing);
    isRunning = false;
    Time::SetPhysicsStep(ended->physicsStep);
    ended->slowMotion.End();
    if (ended->blood && EffectPoolManager::IsInstanceValid()) {
        ended->blood->UpdateSpeed(1);
        EffectPoolManager::instance()->DeSpawnEff(ended->blood->Object());
    }
    if (Hit) Hit->Destroy();
    for (const auto& bone : ended->bones)
        if (bone) bone->Object().Destroy();
    if (ended->player && ended->player->gun) {
        ended->player->mainCamera->SetEnabled(true);
        ended->player->gun->Object().SetLocalScale(Vec3::One());
    }
    if (LastShotAction::instance()) LastShotAction::instance()->Disable();
    if (!SoundManager::IsInstanceValid()) return;
    SoundManager::instance()->UnmuteAllSound();  // LastShotAction has muted them
    // While the game is paused, these sounds stay silent. The end of the pause resumes them.
    if (Time::Scale() > 0) SoundManager::instance()->ResumeAllZombieMoveSound();
}

}  // namespace Orvale

// The kill-cam: some kills are filmed in slow motion, and players see through the flesh how the bullet breaks
// a bone. This file decides whether a kill suits such a film, and prepares the enemy and the scene.
// CameraSlowMotion plays it.

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/kill_cam/last_shot_action.h"
#include "battle/slowmotion_controller.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon_extent.h"
#include "effects/beams/jagged_line.h"
#include "effects/eff_bullet_trail.h"
#include "effects/effect_pool_manager.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "engine/render/figure.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"

#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Vec3;

namespace {

// Objects on these layers would hide the enemy if the camera went behind them. The last term stands for
// trees, which usual ray casts leave out.
constexpr engine::LayerMask kFillsThePicture =
    GlobalLayersMask::ObstacleMask | GlobalLayersMask::StaticObjectMask |
    GlobalLayersMask::DynamicObjectMask | ~engine::Physics::kCastLayers;

// An enemy can climb out of the ground. The heap of earth around the hole would hide his legs.
void ClearTheGround(const ZombieBase& zombie) {
    constexpr float kNear = 3;  // metres
    engine::SpawnPool& effects = EffectPoolManager::instance()->pool();
    for (const auto& effect : std::vector(effects.Spawned()))
        if (effect->Parent() == &effects.Object() &&
            Distance(effect->Position(), zombie.Position()) < kNear && effect->Get<engine::Effect>() &&
            effect->GetBelow<engine::Solids>())
            effects.GiveBack(*effect);
}

// Time stands still in the film. A beam of lightning from the shot would never fade, and would hide the
// bones.
void ClearTheBeams() {
    engine::SpawnPool& effects = EffectPoolManager::instance()->pool();
    for (const auto& effect : std::vector(effects.Spawned()))
        if (effect->Get<JaggedLine>()) effects.GiveBack(*effect);
}

// Removes everything that the shot has left in the air or on the screen: particles, beams, trails and blood.
void ClearTheAir(PlayerController& player, ZombieBase& zombie) {
    for (const engine::SceneObject* source :
         {&EffectPoolManager::instance()->Object(), &player.gun->Object(), &zombie.Object()})
        for (const auto& system : source->GetAllBelow<engine::ParticleSystem>()) {
            // An effect that loops does not come from the shot.
            if (!system->Played() || system->Played()->loops) continue;
            system->Stop(engine::ParticleSystem::Which::This);
            system->Clear(engine::ParticleSystem::Which::This);
        }
    ClearTheGround(zombie);
    ClearTheBeams();
    if (const auto marks = zombie.Get<BloodyBulletHole>()) marks->StartAction();  // removes the wounds
    if (const auto figure = zombie.Get<engine::Figure>()) figure->EndAll();  // such as the flash of the hit
    for (const bool isRight : {true, false})
        if (const auto& trail = player.gun->GetBulletTrail(isRight)) trail->StopEmit();
    MainUIEvent::Current()->RemoveBulletTrail(player);
    if (const auto& overlays = GuiManager::instance()->playerBehitController;
        overlays && overlays->playerBehit)
        overlays->playerBehit->StopAll();
}

}  // namespace

// Whether the tables of the gun and of the enemy allow a film for this part. An enemy who has lost a shin
// gets none.
bool ZombieBase::CanUseXray(const PlayerRef& player, ZombiePart part) const {
    if (curLLegBelowHP <= 0 || curRLegBelowHP <= 0) return false;
    if (!player || !player->gun->gunExtentConfig) return false;
    const auto allowed = zombieConfig->canTriggerXrayPartDic.find(part);
    return allowed != zombieConfig->canTriggerXrayPartDic.end() && allowed->second &&
           player->gun->gunExtentConfig->canUseXray > 0;
}

// Whether the kill-cam would show something: the enemy faces the player, nobody stands between them, and the
// camera has room to go round the enemy.
bool ZombieBase::CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler) {
    constexpr float kFacesPlayer = 30;  // degrees
    // Metres around the part that must be free of ground, and of things that would fill the picture.
    constexpr float kRoomOnGround = 1, kRoomInAir = 1.5f;
    if (!handler || Angle(Object().Forward(), GetHorizontalDir(player->Position())) > kFacesPlayer)
        return false;
    const Vec3 part = handler->Position(), way = player->mainCamera->Position() - part;
    for (const auto& hit : engine::Physics::RaycastAll(
             part, way, way.Length(), GlobalLayersMask::ZombieMask | GlobalLayersMask::EquipmentMask))
        if (hit.collider != colliderZb) return false;
    for (float angle = 0; angle < 360; angle += 30) {
        const Vec3 side = engine::Rotation::Euler(0, angle, 0).Right();
        if (IsBlocked(part, part + side * kRoomOnGround, GlobalLayersMask::GroundNavMeshMask) ||
            IsBlocked(part, part + side * kRoomInAir, kFillsThePicture))
            return false;
    }
    return true;
}

// Only shots of the player's own gun are filmed. CanTriggerToUseSlowMotion decides at random, so it must be
// the last condition: random numbers are only drawn for kills that could really be filmed.
bool ZombieBase::MayShowKillCam(const PlayerRef& player, bool gunDmg, ZombiePart part, Vec3 pointHit) {
    const auto& killCam = CameraSlowMotion::instance();
    const auto& slowMotion = SlowmotionController::Instance();
    const Gameplay& battle = *Gameplay::instance();
    return gunDmg && killCam && player && player->IsMain() && !(slowMotion && slowMotion->IsRunning()) &&
           LastShotAction::CanTriggerLastShot(*player, pointHit) && !player->gun->isUltimateShooting &&
           !battle.IsCentralBossMission() && CanUseXray(player, part) &&
           CanTriggerLastShot(player, GetPart(part).Get()) &&
           killCam->CanTriggerToUseSlowMotion(*this, battle.currentZombieDestroyed, battle.totalZombie);
}

// The film begins in the next frame. Until then, this hit may have won the battle, and a won battle
// shows no film.
void ZombieBase::TriggerCameraSlowMotionAtPart(const PlayerRef& player, ZombiePart zombiePart, Vec3 pointHit,
                                               Vec3 pointPartHit,
                                               std::function<void()> partTakeDamageCallback) {
    CameraSlowMotion::instance()->BeginFor(*this);
    StartRoutine(RunKillCam(player, zombiePart, pointHit, pointPartHit,
                            std::make_shared<std::function<void()>>(std::move(partTakeDamageCallback))));
}

engine::Routine<> ZombieBase::RunKillCam(PlayerRef player, ZombiePart part, Vec3 pointHit, Vec3 pointPartHit,
                                         std::shared_ptr<std::function<void()>> cut) {
    co_await engine::NextFrame();
    CameraSlowMotion& killCam = *CameraSlowMotion::instance();
    const bool hasLeftBattle = !CameraSlowMotion::IsRunning();
    if (GameHub::instance()->IsWin() || hasLeftBattle) {
        killCam.Cancel();
        (*cut)();
        co_return Explode(part);
    }
    // In the film, players see through all of these models: the body with the flesh around holes, and the
    // gear, which has just come off but is still close to the body.
    std::vector<engine::Ref<engine::Solids>> skins;
    const auto seeThrough = [&skins](const engine::SceneObject& object) {
        for (const auto& solids : object.GetAllBelow<engine::Solids>()) skins.push_back(solids);
    };
    for (const auto& cuts : dismemberments)
        if (cuts->IsActive()) seeThrough(cuts->skinnedMeshRenderer->Object());
    if (zombieEquipmentNew)
        for (const auto& [type, gear] : zombieEquipmentNew->dicCurEquipmentNew) seeThrough(gear->Object());
    ClearTheAir(*player, *this);
    MainUIEvent::Current()->SimulateFireButtonFressed(/*isPressed=*/false, *player);
    MainUIEvent::Current()->SetcontrollUIActive(false);
    ApplySlowMotion(true);
    killCam.StartSlowMotion(*player, *this, GetPart(part)->Object(), skins, part, pointHit, pointPartHit,
                            [this, part, cut] {
                                ApplySlowMotion(false);
                                MainUIEvent::Current()->SetcontrollUIActive(true);
                                (*cut)();
                                Explode(part);
                            });
}

}  // namespace Orvale

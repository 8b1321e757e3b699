#include "guns/gun_controller.h"

#include "battle/battle_statistics.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_mission_gun_light.h"
#include "config/tables/guns/config_gun_transform.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "config/tables/guns/config_weapon_extent.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/eff_bullet_trail.h"
#include "effects/sound_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/events/gun_events.h"
#include "game/user_data.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/bullet_controller.h"
#include "guns/card_equipment_behavior.h"
#include "guns/double_gun_base.h"
#include "guns/double_magnum.h"
#include "guns/gun_anim_event.h"
#include "guns/gun_base.h"
#include "guns/gun_loader.h"
#include "guns/gun_skin_manager.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "guns/parts/pos_eff_on_gun.h"
#include "guns/saw/saw_bullet_animation.h"
#include "loading/loading_manager.h"
#include "meta/boosters/booster_manager.h"
#include "player/auto_aim_manager.h"
#include "player/camera_controller.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "player/players_guns.h"
#include "terms/damage_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "zombies/cuts/detached_part.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GunController, playerController, bulletController, cardEquipment, animController, handModel,
         gunModel, gunModelL, obFire, obFireL, effectFire, EnviromentFlashEffect, lightEffect, soundReload,
         soundChangeGun, gunAudioSource, cacheBulletTrail, cacheBulletTrailL, CybernetikBulletColor,
         SurvivalBulletColor, strEffectLighting, CorrectGunPosForFullModelPlayer, blasterFovXDmg,
         blasterCameraXDmg, gunID, damage, handStatus, blasterCountKill, ChangeGun, DoReload, UpdateGunStatus)

namespace {

constexpr int kLoadTries = 3;

void PutOn(SceneObject& object, SceneObject& parent) {
    object.SetParent(&parent, SceneObject::Keep::Local);
    object.SetLocalPosition({});
    object.SetLocalTurn({});
    object.SetLocalScale(Vec3::One());
}

// SceneID::End means that no scene is being loaded.
bool IsSceneLoading() {
    return LoadingManager::instance() && LoadingManager::instance()->GetLoadingScene() != SceneID::End;
}

}  // namespace

GunController::GunController() = default;
GunController::~GunController() = default;

void GunController::OnCreate() {
    CameraController = std::make_unique<Orvale::CameraController>(*playerController->mainCamera, *this);
    buffDamage = BoosterManager::IsInBattle(BoosterType::Damage);
    buffAmmo = BoosterManager::IsInBattle(BoosterType::Ammo);
}

void GunController::OnEnable() { PauseGameUI::OnShowUI().Add(this, &GunController::OnShowUI); }

void GunController::OnDisable() {
    PauseGameUI::OnShowUI().Remove(this, &GunController::OnShowUI);
    if (SoundManager::IsInstanceValid()) SoundManager::instance()->StopLoopSound(kChargedSoundSlot);
}

void GunController::OnSceneStart() {
    if (DSystem::instance()) StartRoutine(LoadAllGun());
}

void GunController::OnFrame() {
    if (!gunConfig) return;  // Init has not been called yet
    if (Time::Scale() > 0) {
        // In slow motion the hands move slowly, so their sounds have to last as long.
        soundReload->SetPitch(animController->SpeedOfReload() * Time::Scale());
        soundChangeGun->SetPitch(Time::Scale());
    }
    if (playerController->IsMain()) {
        DoShakeLocalPosition();
        DoRotateDelay();
        IdleAnimOverride();
    }
    if (IsSceneLoading()) return;

    // This compares the health, because the HUD may already have cleared the player's flag for a change.
    const bool hasHealthChanged = seenHP != playerController->curHP();
    seenHP = playerController->curHP();
    if (hasHealthChanged) UpdateIntoxication();
    if (fireEventStarted) return DeliverShot();  // in the frame of a shot, the timers below stand still
    UpdateLightFx();
    if (MustReloadByItself()) DoReload();
    UpdateSlotRotation();
    UpdateSawDisplay();
    if (enableHoldingFireTime) holdingFireTime += Time::Delta();
    UpdateSkillTimes(Time::Delta());
    UpdateBlaster();
    bulletController->UpdateSpecialBulletTime();
    RecoveryCrosshair();
}

// Whether the gun reloads although the player has not pressed anything. This happens with an empty clip. The
// main player's gun does so only if he has chosen to buy ammunition automatically, and can pay for it.
bool GunController::MustReloadByItself() const {
    if (!bulletController->HasNoBulletLeft() || isUltimateShooting || Is(GunType::Bee) || !gunLoader)
        return false;
    if (!playerController->IsMain()) return true;
    const DSystem& system = *DSystem::instance();
    return system.userData->isAutoBuyAmmo && system.CheckCanBuySomeBullet(gunID);
}

void GunController::OnLateFrame() {
    // The lightning gun's rays follow the muzzle, the player and the enemies after all of them have moved.
    if (IsBrokenThorActive() && MainUIEvent::Current()) brokenThor->Update(OBFire().Position());
}

// ---- Loading. At most one gun is loaded in a frame. If a gun can't be loaded, the next frames try it again.
// After some tries it is skipped, so that the other slots still get their guns.

Routine<> GunController::LoadAllGun() {
    const int slots = static_cast<int>(DSystem::instance()->userData->EquipedItems().size());
    for (int slot = 0; slot < slots; ++slot) {
        const UpgradeWeaponRecord* record = PlayersGuns::InSlot(*playerController, slot);
        if (!record) continue;
        const int id = record->idItem;
        for (int tries = 1; !TryLoad(id) && tries < kLoadTries; ++tries) co_await NextFrame();
        co_await NextFrame();
    }
}

bool GunController::TryLoad(int idGun) {
    if (gunLoaderdic.contains(idGun)) return true;
    auto loader = std::make_unique<GunLoader>(idGun, /*formainplayer=*/!CorrectGunPosForFullModelPlayer);
    if (!loader->Loaded) return false;
    // As children of the player, the models are destroyed with him.
    if (loader->gunModel) loader->gunModel->SetParent(&playerController->Object());
    if (loader->gunModelL) loader->gunModelL->SetParent(&playerController->Object());
    gunLoaderdic[idGun] = std::move(loader);
    if (const ItemConfig* item = ConfigManager::instance()->configItem()->GetConfigByID(idGun))
        LoadGunEffect(*item, PlayersGuns::SkinOf(*playerController, idGun));
    return true;
}

// ---- Taking a gun up

void GunController::Init(int indexEquip, bool first) {
    isShoot3Steps = isShootStartDone = isStartShooting = false;
    curGunIndex = indexEquip;
    gunConfig = PlayersGuns::InSlot(*playerController, indexEquip);
    if (!gunConfig) gunConfig = DSystem::instance()->GetDefaultGun();
    if (!gunConfig) return log::Error("Missing gun config !!!");

    gunID = gunConfig->idItem;
    skinIndex = PlayersGuns::SkinOf(*playerController, gunID);
    gunExtentConfig = ConfigManager::instance()->configWeaponExtent()->GetConfigById(gunID);
    gunRecord = ConfigManager::instance()->configWeaponAnim()->GetConfigGunByID(gunID);
    canHoldFire = gunConfig->canHoldBtnToFire;
    InitDamageAndSpread();
    InitSkillParams(*gunConfig, skinIndex);
    damageTypeRecords.clear();

    const auto hud = MainUIEvent::Current();
    if (hud) hud->UpdateGunTypeForPlayer(*playerController);  // chooses the gun's crosshair
    if (hud && playerController->IsMain()) {
        hud->UpdateTaget(*this);  // opens the crosshair as far as the gun spreads
        hud->UpdatePicGun(gunID);
        hud->ToggleReloadBtn(!Is(GunType::BrokenThor));  // the lightning gun needs no bullets
    }
    bulletController->Init(*gunConfig, skinIndex, first);
    bulletController->AddSpecialBullet();
    bulletController->isChangeBulletNum = true;
    InitDoubleGun();
    needLoadGun = false;
    CameraController->SetDefaultCam(DEFAULT_CAM_FOV);

    ShowHands(true);
    playerController->SetUpHandActive();  // only the Vulcan needs this additional hand
    LoadGun(gunID, skinIndex);
    ResetAccuracy();
    InitBrokenThor();
    SetUpModel(first);
    InitForSpecialGun();  // sets up the charge of the blaster
    SetupCrossHair();
    DSystem::Events().HandleEvent(OnGunInitCompleteEvent{this});
    cardEquipment->InitCardSystemIngame(first);
}

void GunController::InitDoubleGun() {
    doubleGun =
        Is(GUNID::Magnum) ? std::make_unique<DoubleMagnum>(*this) : std::make_unique<DoubleGunBase>(*this);
}

// The second argument, the skin's index, is ignored: Init has stored it in `skinIndex`.
void GunController::LoadGun(int idGun, int) {
    if (gunLoader) {
        UnLoadGun(/*needloadgun=*/false);
        ShowHands(true);
    }
    // A gun whose model is missing can still fire, because a missing clip ends at once.
    const bool isNewFailure = !TryLoad(idGun) && failedGuns.insert(idGun).second;
    if (isNewFailure) log::Error("--> gun: the model of " + ToText(GUNID{idGun}) + " can't be loaded");

    CurrentGun = nullptr;  // stays null for a plain gun
    UseOptSound = HaveDamageModifier = false;
    DamageModifier = 1;
    if (const auto found = gunLoaderdic.find(idGun); found != gunLoaderdic.end() && found->second->gunModel) {
        gunLoader = found->second.get();
        isShoot3Steps = gunLoader->isShoot3Steps;
        gunModelChild = gunLoader->gunModel;
        gunModelChildL = gunLoader->gunModelL;
        PutOn(*gunModelChild, *gunModel);
        if (gunModelChildL) PutOn(*gunModelChildL, *gunModelL);
        if (const auto* whole = gunLoader->fullModelAnimRecord; whole && CorrectGunPosForFullModelPlayer) {
            // In this table, the `h` columns place the gun, and not the hands.
            gunModelChild->SetLocalPosition(whole->hlocalPosition);
            gunModelChild->SetLocalTurn(whole->hlocalRotation);
            gunModelChild->SetLocalScale(whole->hlocalScale);
        }
        gunLoader->ShowGun();
        CurrentGun = gunModelChild->Get<GunBase>();
        if (CurrentGun) CurrentGun->Init(playerController.Get(), static_cast<float>(fireRate), idGun);
        ResetHandPosition();
        animController->LoadAnim(*gunLoader, CurrentGun.Get(), *gunModelChild, gunModelChildL.Get());
    }
    ExtHeadshotRate = GetHeadShotRate();
    InitGunStats();
}

// Reads the tables that say how the gun feels: sights, recoil, weight, light and crosshair. "ADS" in names
// means aiming down the sights.
void GunController::InitGunStats() {
    ConfigManager& tables = *ConfigManager::instance();
    playerController->ResetGunHolder();
    const GunTransformRecord* sights = tables.configGunTransform()->GetConfigsById(gunID);
    playerController->gunADS = sights ? sights : tables.configGunTransform()->GetDefaultConfig();
    newGunStat = tables.configGunReworkNewStat()->GetConfigsById(gunID);
    newGunRotationDelay = tables.configGunRotationDelay()->GetConfigsById(gunID);
    gunLightByMission =
        tables.configMissionGunLight()->GetConfigsById(DSystem::instance()->curBattleIDSelect);

    // `newGunStat` is null for guns that have no recoil of their own. Their first shot opens the crosshair
    // fully.
    crosshairMaxValue = maxRadius * (newGunStat ? newGunStat->crosshairMaxSize : 2);
    shotsToMaxCrosshair = newGunStat ? std::max(newGunStat->shotsToMaxCrosshairSize, 1) : 1;
    crosshairRecoverAmplify = newGunStat ? newGunStat->crosshairRecoverAmplify : 1;
    stepCrosshairValue = crosshairMaxValue / static_cast<float>(shotsToMaxCrosshair);
    ShowCrosshair(0);
}

void GunController::SetUpModel(bool first) {
    FindModelParts();
    if (gunAnim) SetupFirePos(PosEffOnGun::In(*gunAnim), /*right=*/true);
    if (gunAnimL) SetupFirePos(PosEffOnGun::In(*gunAnimL), /*right=*/false);
    SetUpTrails();
    SetLightFx(false);
    SetStatusAndPlayAni(TwoHandStatus::BringGunUp);
    if (!CurrentGun) return;
    if (first) CurrentGun->InitFirstTime();
    CurrentGun->InitDone();
}

// Moves the muzzle of one hand to `parent`.
void GunController::SetupFirePos(SceneObject& parent, bool right) { PutOn(GetOBFire(right), parent); }

void GunController::FindModelParts() {
    gunAnim = gunModelChild ? gunModelChild->Get<GunAnimEvent>() : nullptr;
    sawOnGun = gunModelChild ? gunModelChild->GetBelow<SawBulletAnimation>() : nullptr;
    spawnSawbullet = false;
    gunAnimL = gunModelChildL ? gunModelChildL->Get<GunAnimEvent>() : nullptr;
    for (const auto& events : {gunAnim, gunAnimL}) {
        if (!events) continue;
        events->gunController = this;
        events->HideMesh(true);  // shows the meshes
    }
}

const WeaponSkinRecord* GunController::CurrentSkin() const {
    ConfigManager& tables = *ConfigManager::instance();
    return tables.configItemSkin()->GetSkinRecord(tables.configItem()->GetPicNameFromID(gunID), skinIndex);
}

float GunController::GetHeadShotRate() const {
    const WeaponSkinRecord* skin = CurrentSkin();
    return skin ? skin->headShotRate : 0;
}

void GunController::ResetHandPosition() {
    if (!playerController->IsMain() || !gunRecord) return;
    handMove.Kill();
    handModel->SetLocalPosition(gunRecord->hlocalPosition);
    handModel->SetLocalTurn(gunRecord->hlocalRotation);
    handModel->SetLocalScale(gunRecord->hlocalScale);
}

// Takes up the first gun if the hands are empty. Nothing calls this.
void GunController::CheckHologramGun() {
    if (!gunModelChild) Init(DataPlayerDefault::Default_SlotEqui1, /*first=*/true);
}

// ---- Changing slots
//
// 1. ChangeGun starts the clip in which the hands take the gun down.
// 2. At the end of this clip, UnLoadGun puts the gun away.
// 3. In the next frame, UpdateSlotRotation takes up the gun of the next slot.

bool GunController::ChangeGun() {
    const bool hasOtherGun = DSystem::instance()->userData->EquipedItems().size() >= 2;
    const bool areHandsFree = handStatus == TwoHandStatus::Idle || handStatus == TwoHandStatus::Reloading;
    if (!hasOtherGun || !areHandsFree) return false;
    // At the end of a reload the bullets come a moment after the clip. The player has seen the reload, so he
    // gets them although he changes the gun now.
    if (delayedStatus.IsRunning()) {
        delayedStatus.Stop();
        Refill();
    }
    bulletController->RemoveSpecialBullet();
    SetStatusAndPlayAni(TwoHandStatus::TakeGunDownChangeGun);
    // "Relating" to the main player are he himself and his hologram, a double that fights beside him.
    if (playerController->IsRelatingToMain()) ++inBattleChangeGunCounter;
    ++*BattleStatistics::changeGunCount;
    return true;
}

// With `needloadgun`, UpdateSlotRotation takes up the gun of the next slot in the next frame.
void GunController::UnLoadGun(bool needloadgun) {
    if (CurrentGun) CurrentGun->ManualDeactive();
    cardEquipment->CacheAndHideCardSystemIngame();
    // The muzzles must not stay on the model that is put away.
    SetupFirePos(*handModel, /*right=*/true);
    SetupFirePos(*handModel, /*right=*/false);
    animController->UnloadAnim();
    gunModelChild = gunModelChildL = nullptr;
    gunAnim = gunAnimL = nullptr;
    sawOnGun = nullptr;
    GunLoader* const lastLoader = std::exchange(gunLoader, nullptr);
    if (lastLoader) lastLoader->HideGun(playerController->Object());
    needLoadGun = needloadgun;
    timeDelayLoadGun = Time::ExactUnscaledNow();
    if (playerController->IsMain()) ShowHands(false);
}

void GunController::ShowHands(bool show) { handModel->SetActive(show); }

void GunController::UpdateSlotRotation() {
    constexpr double kShortestPause = 0.001;  // seconds
    if (!needLoadGun || !playerController->IsMain()) return;
    if (Time::ExactUnscaledNow() - timeDelayLoadGun <= kShortestPause) return;
    if (RotateSlots()) DSystem::Events().HandleEvent(OnGunChangeInCombatEvent{});
}

void GunController::LoadGunNow() { RotateSlots(); }

// The gun in the player's hands moves to the last slot, and all others move up by one. So the gun that he
// holds is always in slot 0.
bool GunController::RotateSlots() {
    needLoadGun = false;
    DSystem& system = *DSystem::instance();
    auto& slots = system.userData->EquipedItems();
    const int count = static_cast<int>(slots.size());
    if (count < 2 || !slots.Find(curGunIndex)) return false;

    // A gun that a token lends to the player changes its slot as well. There are two slots.
    if (system.GunTokenSlotIndex >= 0) system.GunTokenSlotIndex = 1 - system.GunTokenSlotIndex;
    playerController->lastGunKillZombie = 0;  // has no effect: nothing counts these kills
    const int held = slots[curGunIndex];
    for (int slot = 0; slot + 1 < count; ++slot) slots[slot] = int{slots[slot + 1]};
    slots[count - 1] = held;
    const bool isFirstChange = std::exchange(firstChangeGun, false);
    Init(/*indexEquip=*/0, /*first=*/isFirstChange);
    playerController->autoAimManager->UpdateTestLength(gunConfig);  // how far the gun's shots reach
    return true;
}

Routine<> GunController::LoadAndInitGunFirstSlot() {
    UnLoadGun(/*needloadgun=*/false);
    co_await EndOfFrame();
    Init(DataPlayerDefault::Default_SlotEqui1, /*first=*/true);
    DoIdle();
    playerController->firingData->SetEnd();  // the gun may fire at once
    MainUIEvent::Current()->RemoveBulletTrail(*playerController);
    OnGunUp();
}

// ---- The end

void GunController::UnLoad() {
    UnLoadGun(/*needloadgun=*/false);
    for (const auto& [id, loader] : gunLoaderdic) loader->DestroyModels();
    gunLoaderdic.clear();
    isEndBattle = true;
    StopSound();
}

void GunController::Clear() {
    bulletController->RemoveSpecialBullet();
    if (IsBrokenThorActive()) brokenThor->Sound.PauseGunSound();
}

void GunController::Respawn() {
    animController->Respawn();
    Object().SetActive(true);
    ShowHands(true);
    DoIdle();
}

// Electric guns let sparks run over a piece that they cut off, and the Vulcan turns the piece to stone.
void GunController::OnPartCutOff(DetachedPart& piece) {
    if (Is(GUNID::Laser) || IsBrokenThorActive()) {
        piece.CreatePoints();
        CreateElectricEffect_Dismember(piece.Object(), piece.points);
    }
    if (Is(GunType::Vulcan)) piece.InitNewMaterial();
}

}  // namespace Orvale

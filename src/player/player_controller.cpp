#include "player/player_controller.h"

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/gameplay.h"
#include "battle/level/point_stand_on_scene.h"
#include "battle/level/zombie_destination_limit.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_level_info.h"
#include "config/tables/battles/config_player_position.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/effect_pool_manager.h"
#include "effects/grayscale_effect_android.h"
#include "engine/audio/sound_listener.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/events/battle_events.h"
#include "game/misssion_info.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "guns/bullet_controller.h"
#include "guns/card_equipment_behavior.h"
#include "guns/double_gun_base.h"
#include "guns/gun_controller.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "meta/cards/battle/card_activity.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "player/armor_controller.h"
#include "player/auto_aim_manager.h"
#include "player/camera_anim.h"
#include "player/firing_data.h"
#include "skills/abilities/sp_ab.h"
#include "skills/drones/drone_manager.h"
#include "skills/frame/launched_skills.h"
#include "skills/frame/skill_manager.h"
#include "terms/quest_type.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/ingame_notification.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/result/defeat.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(PlayerController, gun, bulletController, cardEquipment, armor, cameraAnim, mainCamera, gunHolder,
         UpHandMesh, isHologram, blX0, currentPlayerState, curHP, maxHP, SetCurHP, isMoving, StepFoward,
         StepBack, StepLeft, StepRight, ActiveADS, Immortal, grenadesPos, lightningShow, UseGrenades,
         UseLightningSpAb)

namespace {

constexpr double kFullSpecialHealth = 100;  // in special missions, the player's health grows up to this value

bool IsSpecialMission(SpecialMissionType type) { return Gameplay::instance()->specialMissionType == type; }

// Some missions have a record with places of their own for the player and his enemies. Returns this record,
// or null for all other missions.
const ConfigLevelInfoRecord* OwnLevelInfo() {
    constexpr int kWithOwnPlaces = 2;  // a value of `SpawnV2`
    const DSystem& system = *DSystem::instance();
    const BattleConfig* battle = system.GetConfigByID(system.GetCurMissionSelect().battleInfoID);
    if (!battle || battle->SpawnV2 != kWithOwnPlaces) return nullptr;
    return ConfigManager::instance()->ConfigLevelInfo()->FindFirst(
        [&](const ConfigLevelInfoRecord& level) { return level.Mission == battle->missionID; });
}

// The player's place in missions without such a record. In squad raids the result is null, and he stays where
// the scene has put him.
const ConfigPlayerPositionRecord* StandPoint() {
    const DSystem& system = *DSystem::instance();
    if (system.missiontype() == MissionType::RaidBoss) return nullptr;
    return ConfigManager::instance()->configPlayerPos()->GetConfigBySceneId(Index(system.curSceneID),
                                                                            system.GetPlayerPosIndex());
}

// In the first 20 battles the player has more health. Squad raids (RaidBoss), daily raids (RaidBoss_QZ2) and
// hijacks (FarmMode) have no battle number of their own: `curBattleIDSelect` then still holds that of another
// battle, so they have a fixed value.
double UsualHealth() {
    const DSystem& system = *DSystem::instance();
    if (IsOneOf(system.missiontype(),
                {MissionType::RaidBoss, MissionType::RaidBoss_QZ2, MissionType::FarmMode}))
        return 150;
    const int battle = system.curBattleIDSelect;
    if (battle <= 10) return 200;
    return battle <= 20 ? 150 : 100;
}

// Reads numbers that are separated by semicolons.
std::vector<float> Numbers(const std::string& text) {
    std::vector<float> numbers;
    for (const std::string& part : Split(text, ";", EmptyParts::Drop))
        numbers.push_back(static_cast<float>(ParseReal(part).value_or(0)));
    return numbers;
}

}  // namespace

PlayerController::PlayerController() : firingData(std::make_unique<FiringData>()) {}
PlayerController::~PlayerController() = default;

bool PlayerController::IsMain() const { return DSystem::instance() && DSystem::instance()->player == this; }

// ---- A battle

void PlayerController::OnSceneStart() {
    FindCamera();
    destinationRot = Object().LocalTurn();
    lastPlayerEuler = Object().Angles();
}

// In battles of type AR (augmented reality) the player's object has a camera itself. Usually the camera is
// below it in the scene.
void PlayerController::FindCamera() {
    if (DSystem::instance() && DSystem::instance()->missiontype() == MissionType::AR)
        mainCamera = Get<Camera>();
    else if (!mainCamera)
        mainCamera = Camera::Main();
}

void PlayerController::Init() {
    log::Info("--> playercontroller: start init");
    DSystem& system = *DSystem::instance();
    // The user hears the battle from where his camera is.
    if (const auto ears = system.player->mainCamera->Get<SoundListener>()) ears->SetEnabled(true);
    if (!spAbFire) CreateAbilities();
    skillMng = std::make_unique<SkillManager>();
    skillMng->Init(this);
    autoAimManager = std::make_unique<AutoAimManager>(*this);
    PlayerAutoPlay::Of(*this).Init();
    canRevive_RaidBoss = PassSystem::instance()->HasRunningRaidPass();
    if (const auto hud = MainUIEvent::Current()) hud->ToggleDead(false);  // shows the controls
    EffectPoolManager::instance()->InitEff(strExplosionMiniGrenades, /*count=*/5, /*permanent=*/true);

    PlaceAtStandPoint();
    level = 1;  // nothing reads this and the next two fields
    curXP = 0;
    name = "NotNameJet";
    isMoving = false;
    currentPlayerState = ePlayerState::Nomal;
    gun->Init(DataPlayerDefault::Default_SlotEqui1, /*first=*/true);
    if (armor && IsMain()) armor->Init(system.userData->curArmor);
    // A team-mate of a squad raid wears the same kind of armour as the user, but with a value of its own.
    if (armor && !IsMain() && !isHologram)
        armor->Init(system.userData->curArmor, RaidbossPlayerInfo::Of(id).armor);
    if (!isHologram) DroneManager::EquipOwn(*this);
    RefreshHpAndMp();
    regTimeCounter = Time::ExactUnscaledNow();
    // Below the battle's object the lightning does not turn with the player's view, and is removed with the
    // battle, even if the place stays loaded.
    if (lightningShow) lightningShow->Object().SetParent(&Gameplay::instance()->Object());
    dameTake = 0;
    pow = powed = false;
    UseMoving = false;
    if (IsRelatingToMain()) *DailyQuestManager::ShootBeforeRage = *DailyQuestManager::ShootWhileRage = false;
    timeImmortal = static_cast<float>(ServerConfigManager::instance()->respawnTimeImmortal);

    canBeRotated = true;
    destinationRot = Object().LocalTurn();
    lastPlayerEuler = Object().Angles();
    StartRotate();
    if (const auto& limit = ZombieDestinationLimit::Instance(); limit && IsMain())
        limit->SetData(Object(), minimumX, maximumX, /*forceHeroPosition=*/false);
    // Starts the second effect of the card HealHP if the card is awakened.
    CardSystemController::ActiveCardAwaken(CardStat::HealHP, this, /*zombie=*/nullptr);
    DSystem::Events().HandleEvent(OnAvatarInitCompleteEvent{});
    if (!isHologram) skillMng->launched->CheckHologramSkill();
    // Loads what the skills of both guns need.
    for (const int slot : {0, 1})
        if (const UpgradeWeaponRecord* equipped = system.GetCurEquipedGun(slot)) skillMng->Load(*equipped);
}

void PlayerController::PlaceAtStandPoint() {
    if (const ConfigLevelInfoRecord* ownLevel = OwnLevelInfo()) {
        const auto yaws = Numbers(ownLevel->RotateMinMaxX), pitches = Numbers(ownLevel->RotateMinMaxY);
        PlayerRotationDefaltY = Numbers(ownLevel->PlayerEulerAngle).at(1);  // the yaw, from "x;y;z"
        minimumX = yaws.at(0) + PlayerRotationDefaltY;
        maximumX = yaws.at(1) + PlayerRotationDefaltY;
        if (minimumX < 0) {  // the limits of the yaw are never negative: see IEnemyTarget::minimumX
            minimumX += 360;
            maximumX += 360;
        }
        minimumY = pitches.at(0);
        maximumY = pitches.at(1);
    } else if (const ConfigPlayerPositionRecord* point = StandPoint()) {
        PlayerRotationDefaltY = point->PlayerY;
        minimumX = point->RotateMinX;
        maximumX = point->RotateMaxX;
        minimumY = point->RotateMinY;
        maximumY = point->RotateMaxY;
    } else {
        return;
    }
    Object().SetPlace(GetPlayerPostion(), Rotation::Euler(0, PlayerRotationDefaltY, 0));
}

Vec3 PlayerController::GetPlayerPostion() {
    if (const ConfigLevelInfoRecord* ownLevel = OwnLevelInfo()) {
        const auto position = Numbers(ownLevel->PlayerPosition);
        return {position.at(0), position.at(1), position.at(2)};
    }
    const ConfigPlayerPositionRecord* point = StandPoint();
    return point ? Vec3{point->PosX, point->PosY, point->PosZ} : Vec3{};
}

// Gives him the health, the mana and the full clip with which a battle or a new life begins.
void PlayerController::RefreshHpAndMp() {
    const DSystem& system = *DSystem::instance();
    double health = UsualHealth();
    if (BuildInfo::AllowsCheats() && system.isUseCheat && system.cheatHp >= 1) health = system.cheatHp;
    if (CardSystemController::ContainCard(CardStat::ShieldUp) && !CardActivityShieldUp)
        ActiveCardShieldUpImmediate();
    if (isHologram) health *= 0.5;
    const bool isAmongFirstThree =
        system.missiontype() == MissionType::Normal && system.GetCurMissionSelect().battleInfoID <= 3;
    if (isAmongFirstThree) health *= 5;  // 1,000 instead of 200
    SetMaxHP(health);
    SetCurHP(health);
    if (IsMain()) {
        if (IsSpecialMission(SpecialMissionType::OVER_NURTURED)) {
            SetCurHP(1);  // UpdateOverNurture raises it during the battle
            armor->SetCurrentArmor(0);
        }
        bulletController->ResetBullets();
    }
    constexpr double kManaAtStart = 25;
    SetRegHP(0);
    SetCurMP(kManaAtStart);
}

void PlayerController::SetUpHandActive() {
    if (IsMain() && UpHandMesh) UpHandMesh->SetActive(gun->Is(GUNID::Vulcan));
}

void PlayerController::UnLoad() {
    canBeRotated = false;
    gun->UnLoad();
}

void PlayerController::Clear() {
    gun->Clear();
    if (skillMng) skillMng->Clear();
}

void PlayerController::Replay() {
    Init();
    if (const auto grid = FindPointStandOnScene()) {
        grid->Replay();
        UpdateMainPlayerStand(grid->GetPosStandByIndex(lineStand, columStand));
    }
}

// ---- Frame by frame

void PlayerController::OnFrame() {
    if (!skillMng) return;  // Init has not run yet, because the battle is still loading
    UpdateState();
    if (IsMain()) UpdateDelayedMove();
    if (IsMain() && chiefLightingStunTime > 0) chiefLightingStunTime -= Time::Delta();
    UpdateAbilities();
    Regenerate();
    UpdateCursedBond();
    UpdateRotVelocity();
    UpdateRotVelocityDirection();
}

void PlayerController::UpdateState() {
    switch (currentPlayerState) {
        case ePlayerState::Nomal:
            UpdateOverNurture();
            PlayerStateNormal();
            break;
        case ePlayerState::BeginImmortal:
            currentTimeImmortal = 0;
            // Move replaces the protection, so a player who is walking gets none.
            currentPlayerState = isMoving ? ePlayerState::Move : ePlayerState::Immortal;
            break;
        case ePlayerState::Immortal:
            // The protection does not run out while he can't shoot, because his gun reloads or cools down.
            if (!gun->IsRecovering()) currentTimeImmortal += Time::Delta();
            if (currentTimeImmortal >= timeImmortal2) {
                currentPlayerState = ePlayerState::Nomal;
                isUsingImmortalHitCount = false;
            }
            PlayerStateNormal();
            break;
        case ePlayerState::Dead:  // only in a squad raid does he come back by himself
            if (DSystem::instance()->missiontype() != MissionType::RaidBoss) break;
            respawnCountdownTime -= Time::Delta();
            if (respawnCountdownTime <= 0 && !Gameplay::instance()->Showlosegame) Respawn(/*shield=*/true);
            break;
        case ePlayerState::Move:
            UpdatePlayerPos();
            break;
    }
}

// Lets the bot play for the user, if he has switched it on.
void PlayerController::PlayerStateNormal() {
    PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    if (bot.isAutoPlayBattle() && !IsActiveSkillExplosiveTouch() && !*DTutorialManager::isSlowMotion &&
        !isDead())
        bot.UpdateAutoInBattle();
}

// The special mission OVER_NURTURED turns the rules round: the player's health grows by one a second, and
// only hits lower it. When his health is full, his armour grows instead. When the armour is also full, he
// dies.
void PlayerController::UpdateOverNurture() {
    const DSystem& system = *DSystem::instance();
    const bool isFighting = system.isGameStarted && !system.IsGameEnd() && !system.IsWin() &&
                            !CutSceneManager::isPlayingCutScene();
    if (!IsMain() || !isFighting || !IsSpecialMission(SpecialMissionType::OVER_NURTURED)) return;
    if (Time::Now() <= timeregenthp) return;
    timeregenthp = Time::Now() + 1;
    SetCurHP(_curHP + 1);
    if (_curHP < kFullSpecialHealth) return;
    if (armor->totalArmor > 0) {
        SetCurHP(kFullSpecialHealth);
        armor->SetCurrentArmor(armor->currentArmor() + 1);
        if (armor->currentArmor() <= armor->totalArmor) return;
        armor->SetCurrentArmor(0);
    }
    Defeat::NoteKiller(nullptr);  // no enemy has killed him
    PlayerDead();
}

// Lets health and mana grow once a second of real time. At present neither grows, because `_regHP` and
// `_maxMP` are always 0.
void PlayerController::Regenerate() {
    if (Time::ExactUnscaledNow() - regTimeCounter <= 1) return;
    regTimeCounter = Time::ExactUnscaledNow();
    if (_curHP < _maxHP && _regHP > 0) SetCurHP(std::min(_curHP + _regHP, _maxHP));
    if (_curMP < _maxMP) SetCurMP(std::min(_curMP + _regMP, _maxMP));
}

// In the special mission THE_CURSED_BOND every shot costs health, and reloading gives health back: 100 for an
// empty clip, spread over the whole time of the reload, and less if bullets are left.
void PlayerController::UpdateCursedBond() {
    if (gun->handStatus != TwoHandStatus::Reloading || _curHP >= kFullSpecialHealth || !IsMain() ||
        !DSystem::instance()->isGameStarted || !IsSpecialMission(SpecialMissionType::THE_CURSED_BOND))
        return;
    const double spent = 1 - static_cast<double>(bulletController->curBullet()) / bulletController->clipSize;
    const double gain = spent * Time::Delta() * kFullSpecialHealth / gun->GetReloadTime();
    if (gain <= 0) return;
    SetCurHP(std::min(_curHP + gain, _maxHP));
    GuiManager::instance()->ingameNofication->ShowTheCursedBond();
}

// ---- Rage

void PlayerController::PlayerPow() {
    pow = powed = true;
    ShowGrayScaleEffect(true);
}

void PlayerController::PlayerUnPow() {
    pow = false;
    // Only the bot reads `powed`.
    if (DSystem::instance()->missiontype() == MissionType::Endless) powed = false;
    dameTake = 0;
    ShowGrayScaleEffect(false);
    SetPlayerRotation(Turn());  // or the view would swing back to where it was before the rage
    if (IsRelatingToMain() && !*DailyQuestManager::ShootWhileRage)
        DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::NoShootWhileRage);
}

Ref<GrayscaleEffectAndroid> PlayerController::AddGrayScaleEffect(float rampOffset) {
    const auto effect = mainCamera->Object().Add<GrayscaleEffectAndroid>();
    effect->rampOffset = rampOffset;
    return effect;
}

void PlayerController::ShowGrayScaleEffect(bool isShow) {
    if (!IsMain()) return;
    constexpr float kColourLeft = 0.1f;  // the share of the colour that stays
    if (!grayScaleEffect) grayScaleEffect = AddGrayScaleEffect(kColourLeft);
    grayScaleEffect->SetEnabled(isShow);
}

void PlayerController::ShowGrayScaleEffectKeepWarm(bool isShow, float totalTime) {
    if (!IsMain()) return;
    constexpr float kColourLeft = 0.05f;  // the share of the colour that stays
    if (!grayScaleEffectKeepWarm) grayScaleEffectKeepWarm = AddGrayScaleEffect(kColourLeft);
    grayScaleEffectKeepWarm->SetEnabled(isShow);
    if (isShow) grayScaleEffectKeepWarm->SmoothTransition(totalTime);
}

// ---- Firing and changing guns

void PlayerController::Fire(bool isFirstTime) {
    // Cheats can speed the game up so much that a frame lasts longer than the interval between two shots. The
    // gun then fires too seldom, and each shot does as much damage as all that should have been fired since
    // the last one.
    CheatManager& cheats = *CheatManager::Instance();
    cheats.BuffDamageWhenTimeScale = 1;
    if (cheats.IsApplyCheat()) {
        const float intervals = (Time::Now() - preTime) * 1000 / static_cast<float>(gun->fireRate);
        if (!isFirstTime && intervals > 1) cheats.BuffDamageWhenTimeScale = intervals;
        preTime = Time::Now();
    }
    // Each shot jerks the view, as if a finger had dragged it by up to 10 pixels.
    if (chiefLightingStunTime > 0)
        NewUpdateCamera({Random::Range(-10.0f, 10.0f), Random::Range(-10.0f, 10.0f)});

    // `isUltimateShooting`: the last volley of the two revolvers is running, and needs no trigger.
    if (!AlreadyDead() && !gun->isUltimateShooting && !isLocked) {
        if (gun->isDoubleGun()) {  // two revolvers: HandleShotting chooses which of them fires
            gun->doubleGun->HandleShotting();
        } else {
            gun->isRightGunShooting = true;  // a single gun counts as the right one
            gun->isTweenShooting = false;
        }
        gun->Fire(isFirstTime);
    }
    if (IsRelatingToMain()) {  // for daily quests that forbid shots before or during a rage
        auto& hasShot = pow ? DailyQuestManager::ShootWhileRage : DailyQuestManager::ShootBeforeRage;
        *hasShot = true;
    }
}

void PlayerController::LockGunFire(bool isLock) {
    isLocked = isLock;
    if (isLock) gun->StopShoting();
}

bool PlayerController::IsAimOnZombie() const {
    return static_cast<bool>(ZombiePoolManager::Instance()->FindHitZombie());
}

void PlayerController::SwitchGunImmediate() {
    constexpr float kSecondsWithoutShot = 0.1f, kSecondsUntilNextChange = 1;
    skipshotintime = kSecondsWithoutShot;
    lasttimeswitchgun = Time::Now() + kSecondsUntilNextChange;
    switchgun.Stop();
    switchgun = StartRoutine(SwitchGun());
}

bool PlayerController::ReadyForSwitchImmediate() const { return Time::Now() > lasttimeswitchgun; }

Routine<> PlayerController::SwitchGun() {
    gun->UnLoadGun(/*needloadgun=*/false);  // LoadGunNow loads the next gun below
    co_await EndOfFrame();
    gun->LoadGunNow();
    bulletController->ResetBullets();
    gun->DoIdle();
    firingData->SetEnd();  // the new gun may fire at once
    MainUIEvent::Current()->RemoveBulletTrail(*this);
    MainUIEvent::Current()->GunUp(*this);
    gun->ResetHandPosition();
}

}  // namespace Orvale

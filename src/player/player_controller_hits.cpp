#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "meta/cards/battle/card_activity.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/main_quest_helper.h"
#include "meta/quests/quest_manager.h"
#include "player/armor_controller.h"
#include "player/camera_anim.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "services/analytics/tracking_manager.h"
#include "skills/drones/base_drone.h"
#include "skills/drones/drone_manager.h"
#include "skills/frame/i_zombie_object_blocker.h"
#include "skills/frame/skill_manager.h"
#include "terms/effect_id.h"
#include "terms/quest_type.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/ingame_notification.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/rada.h"
#include "ui/screens/result/defeat.h"
#include "ui/screens/result/ui_result_control.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr int kLastProtectedBattle = 10;

using Cards = CardSystemController;

// Shows the HUD's radar again after a new life. The world map has no radar.
void ReviveRadar() {
    if (DSystem::instance()->curSceneID == SceneID::Map) return;
    if (const auto& radar = GuiManager::instance()->radaController->rada) radar->ReActiveRada();
}

// Whether the user plays the special mission in which too much health kills him: see UpdateOverNurture.
bool IsOverNurtured(const PlayerController& player) {
    return player.IsMain() && Gameplay::instance()->specialMissionType == SpecialMissionType::OVER_NURTURED;
}

}  // namespace

// ---- Being hit

// A hit passes these steps, each of which may stop it or take a part of it:
// 1. Skills that block hits, the protection after a new life, and cards that dodge.
// 2. The armour takes a share, then the shield, and the rest costs health.
// 3. If no health is left, a card, the pass of the daily raid or a skill may save the player. Else he dies.
//
// After that, the user sees and hears the hit. isDead() means that he has no health left, and AlreadyDead()
// that he has died.

void PlayerController::BeHit(double dame, ZombieModel myModel, ZombieBase* attacker, bool isIgnoreArmor,
                             OBThrowByZombie* objThrow) {
    DSystem& system = *DSystem::instance();
    if (system.isGameEnded || CheckDefenceSkills(attacker) || !CanBeHit() || TakeAsImmortal()) return;
    const bool dodges = DodgesByAwakenedCard(attacker);
    // While the Revival card brings him back to life, no hit counts.
    if (!dodges && Cards::GetCardActivated(CardStat::Revival)) return;
    if (dodges || Cards::ActiveCard(CardStat::Dodged, this, attacker)) {
        // The card HealHP can heal him after a dodge. `Output0` is the health that he gets.
        if (const auto healing = Cards::ActiveCard(CardStat::HealHP, this, /*zombie=*/nullptr))
            PlusHeath(healing->Output0);
        return;
    }
    const ZombieModel kind = attacker ? attacker->GetZombieType() : ZombieModel::None;
    // The card ReflectZombie strikes back at the attacker. It never works against toads and boomers.
    if (kind != ZombieModel::Toad && kind != ZombieModel::Boomer)
        Cards::ActiveCard(CardStat::ReflectZombie, this, attacker);
    if (system.curSceneID == SceneID::Map) return;  // nobody loses health on the world map

    Gameplay& battle = *Gameplay::instance();
    battle.AddAttackingPlayerZombie(id, attacker);
    battle.isAttacked = true;
    if (IsMain()) ++battle.CountPlayerBehit;  // hits on the user's hologram don't count as hits on him

    dame = ProtectNewPlayer(dame);
    const double rest = dame - (isIgnoreArmor ? 0 : armor->ReduceDame(dame));
    dameTake += rest;
    TakeOnShieldAndHealth(rest, attacker);
    UseLastChances();

    if (!IsMain()) {  // the user sees an effect on the body of a team-mate or hologram
        PlayHitEffect();
        if (isDead() && !AlreadyDead() && !system.isWin) PlayerDead();
        return;
    }
    if (dame > 0) battle.HealthLostInBattle += dame;
    OnMainBeHit();
    if (isDead() && !system.isWin) {
        Defeat::NoteKiller(attacker);
        // OnPlayerDead returns true if a skill saves him.
        if (!skillMng->OnPlayerDead() && !AlreadyDead()) PlayerDead();
        return;
    }
    if (isDead()) SetCurHP(1);  // the user has won already, so he can't die any more
    constexpr float kSecondsBetweenSounds = 1;
    if (Time::Now() > lastTimePlaySoundBehit + kSecondsBetweenSounds) {
        lastTimePlaySoundBehit = Time::Now();
        SoundManager::instance()->PlayerBehit();
    }
    if (attacker)
        ShowHurtReaction(*attacker, objThrow);
    else
        ShowHurtReaction(myModel);
}

bool PlayerController::CheckDefenceSkills(const ZombieBase* attacker) const {
    return attacker && std::ranges::any_of(blockDamSkills, [&](IZombieObjectBlocker* blocker) {
               return blocker->IsHit(attacker->Position());
           });
}

// Hits count only during a battle that is not won yet, even while it is paused (GAME_STATE_IGM). While the
// view of the user is away for a film, nothing hurts him.
bool PlayerController::CanBeHit() const {
    const DSystem& system = *DSystem::instance();
    const bool isInBattle = system.gameCurState == GameState::GAME_STATE_ACTION_PHRASE ||
                            system.gameCurState == GameState::GAME_STATE_IGM;
    return !system.isWin && isInBattle && !(IsRelatingToMain() && ViewFlight::IsAway());
}

bool PlayerController::TakeAsImmortal() {
    if (currentPlayerState != ePlayerState::Immortal) return false;
    if (!isUsingImmortalHitCount) return true;
    --immortalHitCount;
    const bool wasLastHit = immortalHitCount <= 0;
    if (wasLastHit) {
        immortalHitCount = 0;
        isUsingImmortalHitCount = false;
        currentPlayerState = ePlayerState::Nomal;
    }
    return true;
}

// An awakened card has a second effect besides its usual one. The second effect of the card Dodged lasts for
// a while, in which the player dodges each hit with a chance of `Output0` per cent.
bool PlayerController::DodgesByAwakenedCard(ZombieBase* attacker) {
    auto& dodging = cardAwakenActivity_Dodged;
    if (!dodging || !dodging->Object().IsActive())
        dodging = Cards::ActiveCardAwaken(CardStat::Dodged, this, attacker);
    if (!dodging || !dodging->Object().IsActive() || dodging->Output0 < Random::Range(0.0f, 100.0f))
        return false;
    Cards::ActiveCardImmediate(CardStat::Dodged, this, attacker);  // plays the sound of a dodge
    return true;
}

// In the first ten battles and in the tutorial, no hit takes the player's health below 40 %. A hit that would
// do so sets his health to 40 %, even if he had less before. Returns the damage that is left.
double PlayerController::ProtectNewPlayer(double dame) {
    const bool isEarly = DSystem::instance()->missiontype() == MissionType::Normal &&
                         Gameplay::instance()->CurrBattleInfoID() <= kLastProtectedBattle;
    const double leastHealth = _maxHP * 4 / 10;
    const bool isProtected = isEarly || QZ2TutorialController::IsRunning();
    if (!isProtected || _curHP - dame >= leastHealth) return dame;
    SetCurHP(leastHealth);
    return 0;
}

// `rest` is the damage that the armour has let through. The shield takes it first.
void PlayerController::TakeOnShieldAndHealth(double rest, ZombieBase* attacker) {
    const double beyondShield = rest - curShield;  // negative if some of the shield is left
    SetCurShield(std::max(-beyondShield, 0.0));
    PlayEffectShieldUp(attacker);
    if (beyondShield > 0) SetCurHP(_curHP - beyondShield);
    // A hit without damage counts as a broken shield, too, if the player has none. The cards below can then
    // give him a new one.
    const bool hasBrokenShield = beyondShield > 0 ? OldShield > 0 : curShield <= 0;
    if (hasBrokenShield) {
        if (CardActivityShieldUp) CardActivityShieldUp->End();
        Cards::ActiveCardAwaken(CardStat::BodyShield, this, nullptr);
        Cards::ActiveCardAwaken(CardStat::ShieldUp, this, nullptr);
    }
    OldShield = curShield;
}

void PlayerController::UseLastChances() {
    if (isDead() && Cards::ActiveCard(CardStat::Revival, this, nullptr)) {
        SetCurHP(IsOverNurtured(*this) ? 1 : _maxHP);  // OVER_NURTURED always begins with a health of 1
        Cards::ActiveCardAwaken(CardStat::Revival, this, nullptr);
    }
    // RaidBoss_QZ2 is the daily raid. Its pass saves him once in each battle.
    if (isDead() && canRevive_RaidBoss && DSystem::instance()->missiontype() == MissionType::RaidBoss_QZ2) {
        canRevive_RaidBoss = false;
        SetCurHP(_maxHP);
    }
}

void PlayerController::PlayHitEffect() {
    // Metres above his feet, not above his eye: the object of a computer player is at his feet.
    constexpr float kAboveEye = 1.1f;
    EffectPoolManager::instance()->SpawnFx(EffectID::NPC_Behit, nullptr, Position() + Vec3::Up() * kAboveEye);
}

// ---- Shield and healing

void PlayerController::PlayEffectShieldUp(ZombieBase* attacker) {
    if (CardActivityShieldUp) CardActivityShieldUp->Behit(curShield, attacker);
}

void PlayerController::LetGoOfShield(const CardActivity& shield) {
    if (CardActivityShieldUp == &shield) CardActivityShieldUp = nullptr;
}

// Gives the player a full shield: that of the card ShieldUp, or a small one if he does not have this card.
void PlayerController::ActiveCardShieldUpImmediate() {
    if (Cards::ContainCard(CardStat::ShieldUp)) {
        if (CardActivityShieldUp) CardActivityShieldUp->End();
        CardActivityShieldUp = Cards::ActiveCardImmediate(CardStat::ShieldUp, this, nullptr);
        if (CardActivityShieldUp) {
            MaxShield = CardActivityShieldUp->Output0;
            SetCurShield(MaxShield);
        }
    } else {
        constexpr double kShieldWithoutCard = 10;
        SetCurShield(kShieldWithoutCard);
    }
    PlayEffectShieldUp(nullptr);
    MaxShield = std::max(MaxShield, 100.0);  // so a small shield does not fill the HUD's bar
    OldShield = curShield;
}

void PlayerController::PlusHeath(double value) {
    if (IsOverNurtured(*this)) return;
    if (!isDead()) SetCurHP(std::min(_curHP + value, _maxHP));
    if (const auto hud = MainUIEvent::Current()) hud->PlayHealthEffect();
}

// In the special mission THE_CURSED_BOND each shot costs `value` health. Small amounts add up in
// `curDecreaseHP` until they are more than 1. Shots never kill: with a health of 1 they cost nothing, neither
// now nor later.
void PlayerController::ApplyTheCursedBondEffect(double value) {
    if (_curHP <= 1) return;
    curDecreaseHP += value;
    if (curDecreaseHP <= 1) return;
    const double loss = curDecreaseHP;
    curDecreaseHP = 0;
    SetCurHP(std::max(_curHP - loss, 1.0));
    GuiManager::instance()->ingameNofication->ShowTheCursedBond();
}

// ---- Death

void PlayerController::PlayerDead() {
    // RaidBoss is the squad raid, in which dead players come back. Elsewhere his death ends the battle.
    const bool comesBack = DSystem::instance()->missiontype() == MissionType::RaidBoss;
    if (comesBack && !isHologram) {
        RaidbossPlayerInfo& record = RaidbossPlayerInfo::Of(id);
        ++record.dead;
        respawnCountdownTime = record.CalcRespawnTime();
        if (IsMain()) gun->Object().SetActive(false);
    }
    SoundManager::instance()->PlayerDead();
    gun->StopShoting();
    if (const auto drone = DroneManager::Of(*this)) drone->Deactive();
    SetCurHP(0);
    currentPlayerState = ePlayerState::Dead;
    if (!IsMain()) return;
    if (comesBack)
        RaidBossController::ShowRevive(/*waits=*/true);  // shows the panel on which he waits
    else
        DoDead();
}

// Ends the battle as lost, unless it is already won or lost.
void PlayerController::DoDead() {
    DSystem& system = *DSystem::instance();
    if (!system.DecideOutcome(/*won=*/false)) return;
    GuiManager& gui = *GuiManager::instance();
    gui.Hide(gui.mainUIController);
    system.player->CameraLose();
    system.battleDuration = Time::Now() - system.battleStart;
    gui.Show(gui.uiResultControl);

    const MissionType type = system.missiontype();
    const int battle = Gameplay::instance()->CurrBattleInfoID();
    // MissionTypeChallangeMode means battles of the campaign, the Outbreak and the tower, in spite of its
    // name.
    if (system.MissionTypeChallangeMode()) {
        system.crtPassedMissionId = battle;  // nothing reads this
        MainQuestHelper::PushMissionFail(battle);
    }
    system.SetInfoFCP(type, battle, /*won=*/false);
    if (type != MissionType::Endless && type != MissionType::AR)
        system.UpdateBattleResultForPromoTrigger(Gameplay::instance()->missionID, /*won=*/false);
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
}

void PlayerController::CameraLose() {
    LockMoveCam = LockRotation = true;
    cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::PlayerLose);
    StartRoutine(HideModelHandAndGun(/*delay=*/0));
    for (const auto& boss : DSystem::instance()->listBosses)
        if (boss) boss->DestroyAllStones();  // removes what the boss holds and has thrown
}

Routine<> PlayerController::HideModelHandAndGun(float delay) {
    co_await Seconds(delay);
    gun->HideBrokenThor();  // the rays of this gun are not below its object, so they don't vanish with it
    gun->Object().SetActive(false);
}

// Shakes the user's view when a boss falls, and takes the gun down from his eye.
void PlayerController::CameraBossDead() {
    cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossDead);
    ResetGunHolder();
}

// ---- New life

// A dead player comes back in a squad raid. With `shield` he is protected for some seconds.
void PlayerController::Respawn(bool shield) {
    currentPlayerState = ePlayerState::Nomal;
    SetCurHP(_maxHP);
    gun->Respawn();
    constexpr float kProtectedSeconds = 3;
    if (shield) Immortal(kProtectedSeconds);
    if (!IsMain()) return;

    if (RaidBossController::IsInBattle()) RaidBossController::ShowRevive(/*waits=*/false);
    MainUIEvent::Current()->ToggleDead(false);  // shows the HUD's controls
    const SpecialMissionType rule = Gameplay::instance()->specialMissionType;
    if (rule == SpecialMissionType::THE_CURSED_BOND) bulletController->ResetBullets();
    if (rule == SpecialMissionType::OVER_NURTURED) {
        SetCurHP(1);
        armor->SetCurrentArmor(0);
    }
    ReviveRadar();
}

// The user has paid to go on with a battle that he would have lost.
void PlayerController::Revive(bool isUseGrenades) {
    lastAct = LastAction::Revive;
    Immortal();
    RefreshHpAndMp();
    constexpr float kGrenadeDistance = 10;  // metres in front of him
    if (isUseGrenades) UseGrenades(Position() + Object().Forward().Flat() * kGrenadeDistance);
    if (IsRelatingToMain()) {
        DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::RestoreLife);
        DSystem::instance()->questManager->Counter(QuestType::Revive);
    }
    ReviveRadar();
}

// A `time` of -1 stands for the usual time, and a `hitCount` of -1 for no limit of hits.
void PlayerController::Immortal(float time, int hitCount) {
    currentPlayerState = ePlayerState::BeginImmortal;
    timeImmortal2 = time == -1 ? timeImmortal : time;
    isUsingImmortalHitCount = hitCount != -1;
    immortalHitCount = hitCount;
}

}  // namespace Orvale

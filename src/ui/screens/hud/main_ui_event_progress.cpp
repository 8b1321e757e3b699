// The top of the HUD. It shows how many enemies are left, or the health of a boss or a beacon, or in a hijack
// (MissionType::FarmMode) the cash that the player has earned so far.
#include <algorithm>
#include <cmath>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/audio/sound_source.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/farm/farm_mode_manager.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/hud/auto_target_crosshair.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/widgets/beacon_hp_bar.h"
#include "ui/screens/hud/widgets/boss_hp.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

constexpr float kSecondsForWholeBar = 5;  // the kill bar fills at this speed, also when many die at once
constexpr int kFlashFrames = 20;          // frames for which the mark at the bar's end flashes after a kill
constexpr float BOSS_HP_SPACING = 70;     // pixels from one boss's bar to the next below it
// How many layers a boss's bar has: see GetHPBossMul.
constexpr int BaseBossMul = 10, MinMissionHp = 100, BossStepMission = 50, BossStepMul = 5, BasePolyMul = 1;
constexpr int kWaveText = 61000, kScanningText = 5556, kScannedText = 5563;

MissionType CurrentMissionType() { return DSystem::instance()->missiontype(); }

}  // namespace

// ---- Waves

// Called at the start of a battle. `value` is false for a battle with a boss, who has a bar of his own.
void MainUIEvent::SetProgressVisible(bool value) {
    const bool isHijack = CurrentMissionType() == MissionType::FarmMode;
    missionProgress->SetActive(value && !isHijack);
    cashPos_FarmMode->SetActive(isHijack);
    if (isHijack)
        txt_CashValue_FarmMode->SetText("0");
    else
        boss->SetActive(false);  // until a boss appears and calls ShowBossHp
}

// The bar does not jump to the new number of kills, but fills slowly. The mark at its end (`Thumb`) is red
// while the bar fills, and then flashes for some frames.
void MainUIEvent::UpdateMissionProgress() {
    if (DSystem::instance()->isGameEnded || !missionProgress->IsActive()) return;
    const Gameplay& director = *Gameplay::instance();
    const auto destroyed = static_cast<float>(director.currentZombieDestroyed);
    const auto total = static_cast<float>(director.totalZombie);
    const bool isCatchingUp = valueCurrentZombieDestroyed < destroyed;
    const float step = total / kSecondsForWholeBar * TimeScaleManager::ScaleDeltaTime();
    valueCurrentZombieDestroyed = std::min(valueCurrentZombieDestroyed + step, destroyed);
    totalFrameToFlash = isCatchingUp ? kFlashFrames : std::max(totalFrameToFlash - 1, 0);
    // Each flash is red for its second half.
    const bool flashesRed =
        totalFrameToFlash > 0 && totalFrameToFlash % deltaFrameToFlash < deltaFrameToFlash / 2;
    Thumb->SetColour(isCatchingUp || flashesRed ? redColor : whiteColor);
    if (total == 0) return;

    killBar->SetAmount(valueCurrentZombieDestroyed / total);
    Thumb->Box().SetOffset({killBar->Amount() * killBar->Box().Width(), 0});
    enemiesLeft->SetText(std::max(director.totalZombie - director.currentZombieDestroyed, 0));
    const int waves = std::max(director.numberWaveBattle, 1);
    const int wave = std::clamp(director.currWaveBattle + 1, 1, waves);
    const bool isNewWave = wave != shownWave;
    shownWave = wave;
    if (isNewWave) waveText->SetTextId(kWaveText, wave, waves);
}

// The daily raid (RaidBoss_QZ2) and the hijack (FarmMode) last for a fixed time.
void MainUIEvent::UpdateCountdowns() {
    const MissionType type = CurrentMissionType();
    txt_CountDown->SetActive(type == MissionType::RaidBoss_QZ2 || type == MissionType::FarmMode);
    if (DSystem::instance()->IsGameEnd()) return;
    if (type == MissionType::RaidBoss_QZ2)
        txt_CountDown->SetText(RaidBossManager_QZ2::instance()->raidBoss_TimeCountDown);
    if (type == MissionType::FarmMode)
        txt_CountDown->SetText(FarmModeManager::Instance()->farmMode_CountDownTime);
}

// ---- Bosses

// The number of layers in a boss's bar. In squad raids (RaidBoss) and in story battles up to number 100 there
// are 10 layers. For every 50 battles after that, or part of them, there are 5 more. Bosses in the tower
// (Extreme) have one layer.
int MainUIEvent::GetHPBossMul() const {
    if (CurrentMissionType() == MissionType::RaidBoss) return BaseBossMul;
    if (CurrentMissionType() == MissionType::Extreme) return BasePolyMul;
    const DSystem& system = *DSystem::instance();
    const BattleConfig* battle = system.GetConfigByID(system.GetCurMissionSelect().battleInfoID);
    const int battlesBeyond = battle ? std::max(battle->battleInfoID - MinMissionHp, 0) : 0;
    const int steps = (battlesBeyond + BossStepMission - 1) / BossStepMission;  // rounded up
    return BaseBossMul + BossStepMul * steps;
}

void MainUIEvent::ShowBossHp(bool active) { boss->SetActive(active); }

engine::Ref<BossHP> MainUIEvent::FindBossHP(const ZombieBase& zombie) const {
    const auto isHis = [&](const Ref<BossHP>& bar) { return bar->boss == &zombie; };
    const auto found = std::ranges::find_if(bossHps, isHis);
    return found == bossHps.end() ? nullptr : *found;
}

void MainUIEvent::UpdateBossHeathBar(ZombieBase& zombie, bool isStart) {
    if (zombie.GetZombieType() == ZombieModel::BossSurgeon) return;  // the Surgeon has the bar of three parts
    Ref<BossHP> bar = FindBossHP(zombie);
    if (!bar) bar = AddNewBossHP(zombie);
    bar->UpdateBossHeathBar(isStart);
}

// Each boss gets a copy of a hidden bar. So RemoveBossHp can destroy any bar, and later bosses still get
// theirs.
engine::Ref<BossHP> MainUIEvent::AddNewBossHP(ZombieBase& zombie) {
    const MissionType type = CurrentMissionType();
    engine::SceneObject& original = (type == MissionType::RaidBoss_QZ2 ? bossHP_RaidBoss_QZ2
                                     : type == MissionType::FarmMode   ? bossHP_FarmMode
                                                                       : oldBarGroup)
                                        ->Object();
    const Ref<BossHP> bar = engine::SceneObject::Clone(original, original.Parent())->Get<BossHP>();
    bar->Object().SetActive(true);
    bar->SetBoss(zombie);
    bar->SetupHP();
    bossHps.push_back(bar);
    StackBossBars();
    return bar;
}

// After the last boss's fall the battle goes on for some seconds. In this time the HUD says that the boss is
// defeated. If there is only one bar, it is removed even if `zombie` is another enemy.
void MainUIEvent::RemoveBossHp(const ZombieBase& zombie) {
    ProgressGroupObj->SetActive(false);
    const Ref<BossHP> bar = bossHps.size() == 1 ? bossHps.front() : FindBossHP(zombie);
    if (bar) {
        std::erase(bossHps, bar);
        bar->Object().Destroy();
        StackBossBars();
    }
    bossDefeated->SetActive(bossHps.empty());
}

void MainUIEvent::StackBossBars() {
    for (std::size_t i = 0; i < bossHps.size(); ++i)
        bossHps[i]->Get<engine::Box>()->SetOffset({0, -BOSS_HP_SPACING * static_cast<float>(i)});
}

float MainUIEvent::GetOldBossRatio(const ZombieBase& zombie) const {
    const Ref<BossHP> bar = FindBossHP(zombie);
    return bar ? bar->oldBossRatio : 1;
}

float MainUIEvent::GetCurBossRatio(const ZombieBase& zombie) const {
    const Ref<BossHP> bar = FindBossHP(zombie);
    return bar ? bar->curBossRatio : 1;
}

engine::Ref<MyProgressBar> MainUIEvent::bossHP() const {
    return bossHps.empty() ? nullptr : bossHps.front()->bossHP;
}

void MainUIEvent::ShowTripleBarProgress(bool isActive) {
    boss->SetActive(true);
    isShowTripleBar = isActive;
    // The daily raid and the hijack have bars of their own, which stay.
    if (CurrentMissionType() == MissionType::RaidBoss_QZ2 || CurrentMissionType() == MissionType::FarmMode)
        return;
    ProgressGroupObj->SetActive(isActive);
    for (const Ref<BossHP>& bar : bossHps) bar->Object().SetActive(!isActive);
}

const engine::Ref<MyProgressBar>& MainUIEvent::GetBar(TripleBarType barType) const {
    return barType == TripleBarType::Sub1   ? SubProgress1
           : barType == TripleBarType::Sub2 ? SubProgress2
                                            : MainProgress;
}

void MainUIEvent::UpdateTripleBar(TripleBarType barType, double currentHp, double totalHp, double oldHp,
                                  bool isStart) {
    currentHp = std::max(currentHp, 0.0);
    if (isShowTripleBar && (isStart || oldHp != currentHp))
        GetBar(barType)->SetValue(totalHp == 0 ? 0 : static_cast<float>(currentHp / totalHp));
}

// ---- Beacons, which the player has to defend. No mission has one yet. The first update, with `isStart`,
// shows the beacon's bar in place of the bars of bosses.

void MainUIEvent::ShowBeaconBar(bool isShow) { beaconHpBar->Object().SetActive(isShow); }

void MainUIEvent::UpdateBeaconHpBar(double currentHp, double totalHp, double oldHp, bool isStart) {
    if (isStart) {
        boss->SetActive(false);
        ShowBeaconBar(true);
    }
    beaconHpBar->UpdateBossHeathBarV2(currentHp, totalHp, oldHp, isStart);
}

void MainUIEvent::UpdateBeaconProgress(float current, float total, float old, bool isStart) {
    if (isStart) {
        boss->SetActive(false);
        ShowBeaconBar(true);
    }
    beaconHpBar->UpdateBeaconProgress(current, total, old, isStart);
}

void MainUIEvent::UpdateBeaconArmorBar(const Protector* protector) {
    beaconHpBar->UpdateBeaconArmorBar(protector);
}

// ---- The hijack

// The player earns the reward bit by bit, as the armoured car loses its health. The counter runs up to the
// new amount.
void MainUIEvent::UpdateCashFarmMode(double percentHP) {
    constexpr float kSeconds = 0.15f;
    const DSystem& system = *DSystem::instance();
    const double wholeReward = FarmModeManager::Instance()->Reward();
    const double earned = wholeReward - engine::RoundToEven(wholeReward * percentHP);

    if (system.userData->isEnableSoundEffect()) farmModeCashSoundEffect->Play();
    uiParticle_FarmModeCash->Clear();
    uiParticle_FarmModeCash->Play();
    tweenText_Cash.Complete();
    tweenText_Cash = engine::Tween::Punch(txt_CashValue_FarmMode->Object(), engine::Tween::Of::Scale,
                                          Vec3::One() * 1.15f, kSeconds);
    const auto show = [this](double cash) {
        totalMoney = cash;
        txt_CashValue_FarmMode->SetText(DUtil::GetStringFormatNum(engine::RoundToInt<std::int64_t>(cash)));
    };
    engine::Tween::To(
        *this, [this] { return totalMoney; }, show, earned, kSeconds);
}

// ---- Scanning. Only tests call these functions.

void MainUIEvent::ShowScanning(int textId, float value) {
    ScanningProgress->SetAmount(value);
    ScanningText->SetText("{0} {1}%", DUtil::GetString(textId), engine::RoundToInt<int>(value * 100));
}

void MainUIEvent::UpdateScanningProgress(float value, bool forceUpdate) {
    if (forceUpdate || canUpdateScanningProgressBar) ShowScanning(kScanningText, value);
}

void MainUIEvent::HighlightScanningProgressBar() { SetScanningDone(true); }
void MainUIEvent::ResetScanningProgressBar() { SetScanningDone(false); }

void MainUIEvent::SetScanningDone(bool isDone) {
    canUpdateScanningProgressBar = !isDone;
    ShowScanning(isDone ? kScannedText : kScanningText, isDone ? 1 : 0);
    const auto blinker = ScanningProgress->Get<MyTweenColor>();
    blinker->ResetToBeginning();
    blinker->SetEnabled(isDone);
}

// In the daily raid, damage numbers rise from the boss's bar and not from the hit.
// The name comes from a text with the number of layers ("Mul") beside this bar.
engine::Vec3 MainUIEvent::RaidBossMulPosition() const {
    return bossHP_RaidBoss_QZ2 ? bossHP_RaidBoss_QZ2->Position() : engine::Vec3{};
}

// The mark looks like that on a target that a gun has locked.
void MainUIEvent::AddTargetCrosshair(int uuid, const Ref<FastCollider>& collider) {
    Ref<AutoTargetCrosshair>& mark = zombieListWithTargetCrosshair[uuid];
    if (!mark)
        mark = engine::Template::Named("Prefab/UI/Hud/LockOn")
                   ->Clone(autoTargetCrosshair.front()->Object().Parent())
                   ->Get<AutoTargetCrosshair>();
    mark->SetTarget(collider, /*rank=*/0);  // the rank decides which of two marks is in front
    mark->UpdateTargetPosition();
}

}  // namespace Orvale

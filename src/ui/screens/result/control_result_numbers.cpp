#include "terms/shared_text.h"
#include "ui/screens/result/control_result.h"

#include "config/tables/battles/config_battle.h"
#include "engine/core/tween.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/farm/farm_mode_manager.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/result/battle_texts.h"
#include "ui/screens/result/defeat.h"
#include "ui/screens/result/hijack_detail.h"
#include "ui/screens/result/panel_battle_result.h"
#include "ui/screens/result/reward_end_battle_ui.h"

namespace Orvale {

void ControlResult::ShowMainResult() {
    ++idShow;
    BookBattle();
    // The banner at the end of the battle has already darkened the battlefield. Only after a lost raid there
    // is no time for the banner, so there the darkness has to fade in.
    const GameHub& game = *GameHub::instance();  // the same object as DSystem::instance()
    const bool isDark = game.isWin || game.missiontype() != MissionType::RaidBoss_QZ2;
    for (const auto& motion : dimming) motion->SetEnabled(!isDark);
    if (configBT && PanelBattleResult::IsChosen()) return panelBattleResult->ShowResult(*this, *configBT);

    content->SetActive(true);
    groupExit->SetActive(false);
    txtRaidBossProgress->SetActive(false);
    totalReward->SetActive(false);
    tweenScaleTxtQuit->SetEnabled(true);
    rewardNew->HideVIPSubscription();
    rewardNew->Object().SetLocalScale({0, 1, 1});  // folded up, until ShowRewardStrip unfolds it
    ShowHeading();
    ShowStatistics();
    if (!GameHub::instance()->isWin) defeat->Show(configBT);
    // A battle that the tables don't know has paid nothing. The player can only leave.
    if (!configBT) return void(StartRoutine(ShowBtnQuit(btnVideoDelayDefault)));
    StartRoutine(CreateTotalReward(TallySeconds()));
    ShowOffers();
}

void ControlResult::ShowHeading() {
    const bool isWin = GameHub::instance()->isWin;
    const MissionType type = GameHub::instance()->missiontype();
    txtTittle->SetTextId(BattleTexts::Outcome(type, isWin));
    txtTittle->SetColour(isWin ? colorCompleteMission : colorFailMission);
    for (const auto& label : {txtLevel, txtLevelValue, txtDifficulty}) label->SetText("");
    if (!configBT) return;

    if (type == MissionType::RaidBoss_QZ2) ShowRaidProgress();
    if (type == MissionType::FarmMode) txtLevel->SetTextId(BattleTexts::kFarm);
    const bool isCampaign = type == MissionType::Normal || type == MissionType::EventShortTime;
    if (isCampaign) txtDifficulty->SetText(BattleTexts::DifficultyLine(configBT->difficultInfo));
    if (isCampaign || type == MissionType::Extreme) {
        txtLevel->SetTextId(isCampaign ? SharedText::kMission : SharedText::kFloor);
        txtLevelValue->SetText(configBT->battleInfoID);  // in the tower, the number of the floor
    }
}

// The milestone that the player has reached in the raid: the more damage, the higher.
void ControlResult::ShowRaidProgress() {
    txtRaidBossProgress->SetActive(true);
    txtRaidBossProgress->SetText("x{0}", RaidBossManager_QZ2::instance()->bossMilestone_inBattle);
    particleRaidBossProgress->Play();
}

// The hijack has its own numbers (HijackDetail). The numbers of all other battles appear here, one row
// after the other.
void ControlResult::ShowStatistics() {
    constexpr float kRowAppears = 0.125f;  // seconds
    const bool isFarm = GameHub::instance()->missiontype() == MissionType::FarmMode;
    mainDetail->SetActive(!isFarm);
    hijackDetail->Object().SetActive(isFarm);
    if (isFarm) {
        FarmModeManager& farm = *FarmModeManager::Instance();
        // A bullet that goes through several enemies counts as several hits, but "12/10" would look wrong.
        const int hits = std::min(*hitBulletCount, *shotBulletCount);
        return hijackDetail->ShowDetail(farmDamage, farm.UserFarmModeData().highestDamage, SurvivalSeconds(),
                                        *shotBulletCount, hits);
    }

    float delay = 0;
    const auto addRow = [&](const Ref<engine::Label>& label, int value, const char* unit,
                            bool isTime = false) {
        delay += thresHold;
        label->SetText(isTime ? BattleTexts::Clock(0) : std::string("0") + unit);
        for (MyTween* tween : std::initializer_list<MyTween*>{
                 &*label->Object().Get<MyTweenAnchoredPosition>(), &*label->Object().Get<MyTweenColor>()}) {
            tween->Delay = delay;
            tween->Duration = kRowAppears;
            tween->ResetToBeginning();
        }
        StartRoutine(DoUpdateResult(delay, value, label, unit, isTime));
    };
    addRow(txtZombieKill, Kills(), "");
    addRow(txtHeadshotCount, *headshotCount, "");
    addRow(txtHeadshotRate, HeadshotRate(), "%");
    addRow(txtAccuracy, Accuracy(), "%");
    addRow(txtSurvivalDuration, SurvivalSeconds(), "", /*isTime=*/true);
}

engine::Routine<> ControlResult::DoUpdateResult(float delay, int result, Ref<engine::Label> label,
                                                std::string extraText, bool isTime) {
    co_await engine::Seconds(delay);
    BattleTexts::CountUp(*label, result, extraText, isTime);
}

}  // namespace Orvale

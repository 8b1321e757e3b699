#include "ui/screens/result/panel_battle_result.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "core/double_extensions.h"
#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "services/ads/ad_video_manager.h"
#include "shop/money_button.h"
#include "terms/shared_text.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/parts/reward_item.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/result/battle_texts.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/result/end_battle_animation.h"

namespace Orvale {

DESCRIBE(PanelBattleResult, groupHeaderMainMissionType, groupHeaderRaidboss, groupMoreInfo, content,
         contentFirst3Mission, leftPanel, curPromoPack, groupOfferSkin, groupOfferGold, txtComplete,
         txtMission, txtDifficulty, txtRaidbossProgress, txtNoReward, txtNoBonus, lstStatistic, txtStatistic,
         txtStatisticValue, lstReward, rewardBonus, rewardFirst3Mission, imgTick, btnWatchAds, btnClaim,
         winTxtColor, loseTxtColor, OnButtonWatchAdsClick, OnButtonMoreInfoClick, OnButtonCloseMoreInfoClick,
         OnButtonClaimClick, txtPromoName, txtOfferGoldValue, txtSelectedSkinName, imgSelectedSkin,
         btnPurchase, ShowSkinToolTip)

namespace {

enum PanelCell { kCashCell, kGoldCell, kBoxCell, kTokenCell };
// The titles of won and lost battles.
constexpr int kMissionWonText = 8013, kMissionLostText = 8002, kFloorWonText = 101908, kFloorLostText = 8010,
              kHijackWonText = 102274, kHijackLostText = 102275;
constexpr int kPanelMissionText = 10303, kPanelFloorText = 10308, kPanelRaidText = 10300,
              kNoRewardText = 102428, kLostHijackText = 102448, kNoBonusText = 10309;
constexpr int kPanelGoOnText = 10408;
constexpr int kKillsText = 101785, kAccuracyText = 101788, kBattleTimeText = 101789;
constexpr int kHijackDamageText = 102294, kHijackTimeText = 102295, kBestDamageText = 102296;
// Players who haven't won this mission yet see only their cash and the offer.
constexpr int kFirstFullPanel = 4;
constexpr float kCountAfter = 1;  // seconds until the bonuses are added to the cash that shows

}  // namespace

// The Outbreak always uses the normal layout.
bool PanelBattleResult::IsChosen() {
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("Screen_Battle_Result");
    return !variant.empty() && variant != "Base" &&
           GameHub::instance()->missiontype() != MissionType::EventShortTime;
}

void PanelBattleResult::ShowResult(ControlResult& controller, const BattleConfig& battle) {
    Object().SetActive(true);
    resultController = controller;
    endBattleAnim = Get<EndBattleAnimation>();
    endBattleAnim->Init(*this);
    SetDefaultUI();
    SetHeaderInfo(battle);
    if (QZ2TutorialController::IsRunning() ||
        GameHub::instance()->userData->battleCompleted.Max() < kFirstFullPanel) {
        ShowRewardFirst3Mission();
    } else {
        ShowReward();
        endBattleAnim->PlayMainRewardEffects();
        ShowRewardBonusWithAds(battle);
        endBattleAnim->PlayBonusRewardEffects();
    }
    // The first of these functions that finds an offer shows it. The others then don't run.
    leftPanel->SetActive(ShowPromotionPack() || ShowOfferSkin() || ShowOfferGold());
    endBattleAnim->PlayPromotionPackEffects();
    endBattleAnim->PlayButtonClaim();
}

// The button grows from nothing to its full size.
bool PanelBattleResult::WaitsForClaim() const { return IsActive() && btnClaim->Object().LocalScale().x >= 1; }

void PanelBattleResult::SetDefaultUI() {
    groupHeaderRaidboss->SetActive(false);
    groupHeaderMainMissionType->SetActive(false);
    for (const auto& offer : Offers()) offer->SetActive(false);
    CloseMoreInfo();
}

void PanelBattleResult::SetHeaderInfo(const BattleConfig& battle) {
    const GameHub& game = *GameHub::instance();  // the same object as DSystem::instance()
    // Shows the title for a win or a loss, and below it a line such as "Mission {0}" with this number.
    const auto show = [&](int wonText, int lostText, int lineText, int number,
                          const std::string& difficulty = "") {
        groupHeaderMainMissionType->SetActive(true);
        txtComplete->SetTextId(game.isWin ? wonText : lostText);
        txtMission->SetTextId(lineText, number);
        txtDifficulty->SetText(difficulty);
    };
    txtComplete->SetColour(game.isWin ? winTxtColor : loseTxtColor);
    switch (game.missiontype()) {
        case MissionType::Normal:
        case MissionType::EventShortTime:
            show(kMissionWonText, kMissionLostText, kPanelMissionText, battle.battleInfoID,
                 GetStringDifficulty(battle));
            break;
        case MissionType::Extreme:
            show(kFloorWonText, kFloorLostText, kPanelFloorText, battle.battleInfoID);
            break;
        case MissionType::FarmMode:
            show(kHijackWonText, kHijackLostText, kPanelMissionText, game.current_FarmModeMission);
            break;
        case MissionType::RaidBoss_QZ2:
            groupHeaderRaidboss->SetActive(true);
            txtComplete->SetTextId(kPanelRaidText);
            txtRaidbossProgress->SetText("x{0}", RaidBossManager_QZ2::instance()->bossMilestone_inBattle);
            break;
        default:
            break;
    }
    endBattleAnim->PlayMissionInfoEffect();
}

// BattleTexts::DifficultyLine is empty for an unknown mood. Here the last mood takes its place.
std::string PanelBattleResult::GetStringDifficulty(const BattleConfig& battle) {
    constexpr int kFirstMood = 1, kLastMood = 5;
    const int mood = battle.difficultInfo;
    const bool isKnown = mood >= kFirstMood && mood <= kLastMood;
    return BattleTexts::DifficultyLine(isKnown ? mood : kLastMood);
}

// ---- Rewards

int PanelBattleResult::Boost() const {
    return resultController->cashBonusByBooster + resultController->cashBonusByPerk +
           resultController->cashBonusByVIP;
}

void PanelBattleResult::ShowRewardFirst3Mission() {
    contentFirst3Mission->SetActive(true);
    content->SetActive(false);
    rewardFirst3Mission->ShowRewardCash(resultController->rewardCash, /*boost=*/0, kCountAfter);
}

void PanelBattleResult::ShowReward() {
    const ControlResult& result = *resultController;
    contentFirst3Mission->SetActive(false);
    content->SetActive(true);
    for (const auto& cell : lstReward) cell->Object().SetActive(false);
    if (result.rewardCash > 0) lstReward[kCashCell]->ShowRewardCash(result.rewardCash, Boost(), kCountAfter);
    if (result.rewardGold > 0) lstReward[kGoldCell]->ShowRewardGold(result.rewardGold);
    if (result.rewardBox) lstReward[kBoxCell]->ShowRewardGachaBox(*result.rewardBox, /*isOpened=*/false);
    // Only one form of the Outbreak (an event) has tokens.
    if (EventShortTimeController::HasTokens())
        lstReward[kTokenCell]->ShowRewardToken(
            EventShortTimeBattleController::instance()->TotalTokenDropInBattle,
            EventShortTimeBattleController::instance()->isHiddenObjectDestroyed);

    const bool hasAny =
        std::ranges::any_of(lstReward, [](const auto& cell) { return cell->Object().IsActiveSelf(); });
    const bool isFarm = GameHub::instance()->missiontype() == MissionType::FarmMode;
    txtNoReward->SetTextId(isFarm ? kLostHijackText : kNoRewardText);
    txtNoReward->SetActive(!hasAny);
    btnClaim->SetTextId(hasAny ? SharedText::kClaim : kPanelGoOnText);
}

// Shows what the player gets in addition if he watches an ad.
void PanelBattleResult::ShowRewardBonusWithAds(const BattleConfig& battle) {
    ControlResult& result = *resultController;
    const bool isOffered =
        result.CheckAndComputeAdsCoefficient(battle) && result.rewardCash > 0 && AdVideoManager::Instance();
    rewardBonus->Object().SetActive(isOffered);
    btnWatchAds->SetActive(isOffered);
    btnWatchAds->SetInteractable(true);
    imgTick->SetActive(false);
    txtNoBonus->SetTextId(kNoBonusText);
    txtNoBonus->SetActive(!isOffered);
    if (!isOffered) return;
    const int extraTimes = result.adsRewardConefficient - 1;  // the player has the cash once already
    rewardBonus->ShowRewardCash(result.rewardCash * extraTimes, Boost() * extraTimes, kCountAfter);
    btnWatchAds->SetText("x{0} {1}", result.adsRewardConefficient,
                         ControlResult::GetLocalizedAdsRewardLabel());
}

void PanelBattleResult::OnButtonWatchAdsClick() { resultController->GetWatchVideoRewardClick(); }

// ControlResult has paid before it calls this. Its `rewardCash` already contains the bonus, so the notice on
// the map shows all cash of the battle.
void PanelBattleResult::GiveRewardAdsWinBattle() {
    engine::Tween::KillAllOf(btnWatchAds->Object());
    btnWatchAds->Object().SetLocalScale(engine::Vec3::One());
    btnWatchAds->SetInteractable(false);
    btnWatchAds->SetTextId(SharedText::kClaimed);
    imgTick->SetActive(true);
    RewardReceivedManager::instance()->AddCash(resultController->rewardCash, rewardBonus->Position(),
                                               /*pending=*/true);
}

// The rewards have been paid before. This opens a box that the player has won, and then leaves the screen.
void PanelBattleResult::OnButtonClaimClick() {
    if (resultController->rewardBox)
        lstReward[kBoxCell]->ShowRewardGachaBox(*resultController->rewardBox, /*isOpened=*/true);
    resultController->OnCloseClick();
}

// ---- Statistics

void PanelBattleResult::OnButtonMoreInfoClick() {
    if (groupMoreInfo->IsActiveSelf())
        CloseMoreInfo();
    else
        OpenMoreInfo();
}

void PanelBattleResult::CloseMoreInfo() {
    groupMoreInfo->SetActive(false);
    for (const auto& row : lstStatistic) row->SetActive(false);
}

void PanelBattleResult::OpenMoreInfo() {
    using Statistics = BattleStatistics;
    std::size_t row = 0;
    const auto add = [&](int text, const std::string& value) {
        lstStatistic[row]->SetActive(true);
        txtStatistic[row]->SetTextId(text);
        txtStatisticValue[row]->SetText(value);
        ++row;
    };
    groupMoreInfo->SetActive(true);
    if (GameHub::instance()->missiontype() != MissionType::FarmMode) {
        add(kKillsText, DUtil::GetStringFormatNum(Statistics::Kills()));
        add(kAccuracyText, engine::Format("{0}%", Statistics::Accuracy()));
        return add(kBattleTimeText, BattleTexts::Clock(Statistics::SurvivalSeconds()));
    }
    FarmModeManager& farm = *FarmModeManager::Instance();
    const auto withUnit = [](double damage) {
        const auto [number, unit] = DoubleExtensions::GetNumberAndUnit(damage);
        return DUtil::GetStringFormatNum(number) + unit;
    };
    add(kHijackDamageText, withUnit(resultController->FarmDamage()));
    add(kBestDamageText, withUnit(farm.UserFarmModeData().highestDamage));
    add(kHijackTimeText, BattleTexts::Clock(Statistics::SurvivalSeconds()));
    // A bullet that goes through several enemies counts as several hits, but "12/10" would look wrong.
    const int hits = std::min(*Statistics::hitBulletCount, *Statistics::shotBulletCount);
    add(kAccuracyText, engine::Format("{0}/{1}", hits, *Statistics::shotBulletCount));
}

}  // namespace Orvale

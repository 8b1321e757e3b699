#include "ui/screens/result/control_result.h"

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/core/timer.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/ads/ad_video_manager.h"
#include "shop/vip_subscription_controller.h"
#include "terms/segment_id.h"
#include "terms/shared_text.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/result/end_battle_item_alignment.h"
#include "ui/screens/result/panel_battle_result.h"
#include "ui/screens/result/reward_end_battle_ui.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/second_click.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

constexpr int kFirstMissionWithOffers = 4;  // the first three missions show neither ads nor the subscription
constexpr int kEventAdLabelText = 101846;   // "Event cash"

// The place in the game for which the ad is requested.
SEGMENT_ID ResultPlacement(bool isWin) {
    if (EventShortTimeController::IsInSpecialSpace())
        return isWin ? SEGMENT_ID::battle_result_x2_event : SEGMENT_ID::failed_battle_event;
    return isWin ? SEGMENT_ID::battle_result_x2_ca : SEGMENT_ID::failed_battle;
}

// The cash that an ad adds: with the factor 3, twice `cash`. The factor 1 means that no ad is offered. The
// result then isn't used.
int ExtraForAd(int cash, int multiplier) {
    return engine::ToInt(static_cast<double>(cash) * std::max(multiplier - 1, 1));
}

void PayForAd(int cash) {
    DSystem::instance()->AddGameMoneyInvi(cash, TradeFeature::VideoAds);
    DSystem::instance()->SaveGameLocal();
}

// How much of a lost battle the player has won, from 0 to 1: by the boss's lost health, or else by the
// enemies who have been killed.
double FoughtShare() {
    if (const auto boss = DSystem::instance()->boss())
        return (boss->TotalHP() - boss->CurTotalHP()) / boss->TotalHP();
    return static_cast<float>(BattleStatistics::Kills()) /
           static_cast<float>(std::max(Gameplay::instance()->totalZombie, 1));
}

}  // namespace

std::string ControlResult::GetLocalizedAdsRewardLabel() {
    return engine::ToUpper(DUtil::GetLocalizedText(
        EventShortTimeController::IsInSpecialSpace() ? kEventAdLabelText : SharedText::kReward));
}

// Only missions of the campaign and of the Outbreak offer an ad. After a win it doubles the cash. A loss pays
// less the earlier it comes, so an ad then multiplies the cash by up to 4. Players who have paid for a game
// without ads (IsSubscriptionAdsOffer) get the offer only after every other win.
bool ControlResult::CheckAndComputeAdsCoefficient(const BattleConfig& battle) {
    DSystem& game = *DSystem::instance();
    const bool isNormal = game.missiontype() == MissionType::Normal;
    adsRewardConefficient = 1;
    if (!isNormal && game.missiontype() != MissionType::EventShortTime) return false;
    if (game.isWin) {
        const bool isSkipped =
            isNormal && (battle.battleInfoID < kFirstMissionWithOffers ||
                         (game.IsSubscriptionAdsOffer() && *completedMissionCurSession % 2 == 0));
        if (!isSkipped) adsRewardConefficient = 2;
    } else if (battle.paymoney > 0 || battle.gamemoney > 0) {
        const double share = FoughtShare();
        constexpr float kThird = 0.33f;
        adsRewardConefficient = share <= kThird ? 4 : share <= 0.75 ? 3 : 2;
    }
    return adsRewardConefficient > 1;
}

void ControlResult::ShowOffers() {
    const bool offersAd = CheckAndComputeAdsCoefficient(*configBT) && AdVideoManager::Instance();
    const bool offersVip =
        DSystem::instance()->missiontype() == MissionType::Normal && VIPSubscriptionController::IsUnlock() &&
        configBT->battleInfoID >= kFirstMissionWithOffers && !EventShortTimeController::IsInSpecialSpace();
    // Without an offer, the button with this text is hidden.
    txtRewardedAds->SetText("x{0} {1}", offersAd ? adsRewardConefficient : 0, GetLocalizedAdsRewardLabel());
    tweenScaleTxtQuit->SetEnabled(!offersAd);  // "Touch to continue" pulses only if no ad is offered
    if (!offersAd) rewardNew->HideDoubleReward();
    StartRoutine(ShowBtnQuit(offersAd ? TallySeconds() + btnQuitDelay : btnVideoDelayDefault));
    const auto show = [=, this] {
        if (offersAd) rewardNew->ShowDoubleReward(static_cast<float>(adsRewardConefficient));
        if (offersVip) rewardNew->ShowVIPSubscription();
    };
    engine::Timer::AfterReal(btnVideoDelayWithVideo, show, this);
}

int ControlResult::CalculateBonusReward() const {
    return ExtraForAd(CashToMultiply(), adsRewardConefficient);
}

// With the other layout (PanelBattleResult), an ad multiplies all cash. Otherwise the bonuses have lines of
// their own (RewardEndBattleUI), and the ad doesn't multiply them.
int ControlResult::CashToMultiply() const { return panelBattleResult->IsActive() ? rewardCash : BaseCash(); }

// The player may close the screen while the ad is still running. Then the ad only pays, and nothing is shown.
void ControlResult::GetWatchVideoRewardClick() {
    // A quick click that was meant for a button which has just disappeared here must not start an ad.
    if (IsForAnotherButtonThanAd() || isClosing || isAdPaid) return;
    if (std::exchange(isAdRunning, true)) return;
    const bool isWin = DSystem::instance()->isWin;
    const int extra = CalculateBonusReward();
    const auto onResult = [self = engine::Ref(this), isWin, extra](ShowAdResult result) {
        if (self) self->isAdRunning = false;
        // With SkipAd no ad has been shown, but the player gets the reward all the same.
        if (result != ShowAdResult::Success && result != ShowAdResult::SkipAd) return;
        if (!self || self->isClosing) return PayForAd(extra);
        if (isWin)
            self->GiveRewardVideoAdsWinBattle();
        else
            self->GiveRewardAdsFailedBattle();
    };
    // If the game ends before the ad does, the ad manager pays this amount at the next start.
    AdVideoManager::Instance()->CacheRewardedAds(eTypeLuckyGift::GameMoney, extra);
    AdVideoManager::Instance()->ShowRewardedAd(ResultPlacement(isWin), onResult);
}

void ControlResult::GiveRewardVideoAdsWinBattle() { GiveAdReward(/*isLoss=*/false); }
void ControlResult::GiveRewardAdsFailedBattle() { GiveAdReward(/*isLoss=*/true); }

void ControlResult::GiveAdReward(bool isLoss) {
    if (std::exchange(isAdPaid, true)) return;
    const int base = CashToMultiply(), extra = CalculateBonusReward();
    const int multiplied = engine::AddClamped(base, extra);
    PayForAd(extra);
    rewardCash += multiplied - base;  // less than `extra` only if the sum would be too large for an int
    if (panelBattleResult->IsActive())
        return DSystem::instance()->isWin ? panelBattleResult->GiveRewardAdsWinBattle()
                                          : panelBattleResult->GiveRewardAdsFailedBattle();
    rewardNew->HideDoubleReward();
    const auto countUp = [=, this] {
        tweenScaleTxtQuit->SetEnabled(true);
        totalReward->SetLocalScale(engine::Vec3::One());
        if (base < 1) return;
        rewardNew->CashRewardBase = multiplied;
        rewardNew->PlayAnimDoubleCash(base, multiplied);
        if (isLoss) RecountAfterLoss(base);
    };
    constexpr float kUntilButtonIsGone = 0.5f;  // seconds that HideDoubleReward takes
    engine::Timer::AfterReal(kUntilButtonIsGone, countUp, this);
}

// Only the strip `rewardNew` is seen here. `reward1` belongs to raids, which offer no ads, so nobody sees it
// count.
void ControlResult::RecountAfterLoss(int base) {
    if (const auto pop = reward1->Get<MyTweenScale>()) {
        pop->To = engine::Vec3::One();
        pop->ResetToBeginning();
    }
    const engine::Vec3 scale = rewardNew->Object().LocalScale();
    engine::Tween::Scale(rewardNew->Object(), {1, scale.y, scale.z}, 0.5f);
    reward1->number->SetText(DUtil::GetStringFormatNum(base));
    if (base >= kLeastToCount) StartRoutine(DoUpdateResult(/*delay=*/0, base, reward1->number));
}

void ControlResult::OnVIPClick() { GUIManager::instance()->ShowView<Popup_VipSubscriptionView>(); }

}  // namespace Orvale

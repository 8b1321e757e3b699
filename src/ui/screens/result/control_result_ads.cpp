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

constexpr int kFirstMissionWithOffers = 4;

SEGMENT_ID ResultPlacement(bool isWin) {
    if (EventShortTimeController::IsInSpecialSpace())
        return isWin ? SEGMENT_ID::battle_result_x2_event : SEGMENT_ID::failed_battle_event;
    return isWin ? SEGMENT_ID::battle_result_x2_ca : SEGMENT_ID::failed_battle;
}

int ExtraForAd(int cash, int multiplier) {
    return engine::ToInt(static_cast<double>(cash) * std::max(multiplier - 1, 1));
}

void PayForAd(int cash) {
    DSystem::instance()->AddGameMoneyInvi(cash, TradeFeature::VideoAds);
    DSystem::instance()->SaveGameLocal();
}

double FoughtShare() {
    if (const auto boss = DSystem::instance()->boss())
        return (boss->TotalHP() - boss->CurTotalHP()) / boss->TotalHP();
    return static_cast<float>(BattleStatistics::Kills()) /
           static_cast<float>(std::max(Gameplay::instance()->totalZombie, 1));
}

}  // namespace

std::string ControlResult::GetLocalizedAdsRewardLabel() {
    return engine::ToUpper(
        DUtil::GetLocalizedText(EventShortTimeController::IsInSpecialSpace() ? 101846 : 101758));
}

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
        adsRewardConefficient = share <= 0.33f ? 4 : share <= 0.75 ? 3 : 2;
    }
    return adsRewardConefficient > 1;
}

void ControlResult::ShowOffers() {
    const bool offersAd = CheckAndComputeAdsCoefficient(*configBT) && AdVideoManager::Instance();
    const bool offersVip =
        DSystem::instance()->missiontype() == MissionType::Normal && VIPSubscriptionController::IsUnlock() &&
        configBT->battleInfoID >= kFirstMissionWithOffers && !EventShortTimeController::IsInSpecialSpace();
    txtRewardedAds->SetText("x{0} {1}", offersAd ? adsRewardConefficient : 0, GetLocalizedAdsRewardLabel());
    tweenScaleTxtQuit->SetEnabled(!offersAd);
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

// Without the panel, RewardEndBattleUI lists the bonuses by themselves, and an ad doesn't multiply them.
int ControlResult::CashToMultiply() const { return panelBattleResult->IsActive() ? rewardCash : BaseCash(); }

// An ad that ends after the screen has gone pays all the same.
void ControlResult::GetWatchVideoRewardClick() {
    if (IsForAnotherButtonThanAd() || isClosing || isAdPaid || std::exchange(isAdRunning, true)) return;
    const bool isWin = DSystem::instance()->isWin;
    const int extra = CalculateBonusReward();
    const auto onResult = [self = engine::Ref(this), isWin, extra](ShowAdResult result) {
        if (self) self->isAdRunning = false;
        if (result != ShowAdResult::Success && result != ShowAdResult::SkipAd) return;
        if (!self || self->isClosing) return PayForAd(extra);
        isWin ? self->GiveRewardVideoAdsWinBattle() : self->GiveRewardAdsFailedBattle();
    };
    AdVideoManager::Instance()->CacheRewardedAds(eTypeLuckyGift::GameMoney, extra);
    AdVideoManager::Instance()->ShowRewardedAd(ResultPlacement(isWin), onResult);
}

void ControlResult::GiveRewardVideoAdsWinBattle() { GiveAdReward(false); }
void ControlResult::GiveRewardAdsFailedBattle() { GiveAdReward(true); }

void ControlResult::GiveAdReward(bool isLoss) {
    if (std::exchange(isAdPaid, true)) return;
    const int base = CashToMultiply(), extra = CalculateBonusReward();
    const int multiplied = engine::AddClamped(base, extra);
    PayForAd(extra);
    rewardCash += multiplied - base;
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
    engine::Timer::AfterReal(0.5f, countUp, this);
}

void ControlResult::RecountAfterLoss(int base) {
    if (const auto pop = reward1->Get<MyTweenScale>()) {
        pop->To = engine::Vec3::One();
        pop->ResetToBeginning();
    }
    const engine::Vec3 scale = rewardNew->Object().LocalScale();
    engine::Tween::Scale(rewardNew->Object(), {1, scale.y, scale.z}, 0.5f);
    reward1->number->SetText(DUtil::GetStringFormatNum(base));
    if (base >= 10) StartRoutine(DoUpdateResult(0, base, reward1->number));
}

void ControlResult::OnVIPClick() { GUIManager::instance()->ShowView<Popup_VipSubscriptionView>(); }

}  // namespace Orvale

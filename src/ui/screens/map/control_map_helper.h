#pragma once

#include "engine/core/referable.h"
#include "engine/core/routine.h"

namespace engine {
class Picture;
}

namespace Orvale {

// Asks the world map and its top bar to do something, without holding them. They have done it when the call
// returns; while they are not there, nothing happens. Many orders are of retired features, and have no
// effect.
class ControlMapHelper {
public:
    static bool& IsLog();  // back buttons write a line when they appear

    // ---- Clicks on the map are ignored for the next five frames, or taken again at once.
    static void UpdateCountFrameClick();
    static void FixCountFrameClick();

    // ---- For the map
    static void ShowBattleNotification();  // starts the chosen battle
    static void SetSpriteIconEvent(engine::Ref<engine::Picture> sprite);
    static engine::Routine<> AddRaidbossIconWhenBigMapEnable();
    static engine::Routine<> AddEndlessIconWhenBigMapEnable();
    static engine::Routine<> AddP2PIconWhenBigMapEnable();
    static void ActiveTriggerPromo(bool isCrtPackExpired);
    static void AddEndlessBoost(int boost);
    static void AddMoreClickCash();
    static void AddMoreClickGold();
    static void Battle(int idMark);
    static void BattleSniper(int idMark);
    static void CancelPopupSpecialOfferForm2Running();
    static void CancelPopupSpecialOfferRunning();
    static void CheckNewPromoDelay();
    static void CheckNotiGroupEvent();
    static void CheckRecommendPackBtn();
    static void CheckShowBtnEvent();
    static void CheckShowBtnMystery();
    static void CheckShowBtnOfferCampaignEvent();
    static void CheckShowDiamondDealerEvent();
    static void CheckToShowBoostTrailOnWM();
    static void delayToTryOpenEventPackSaleoff(float value);
    static void DownloadAllEvent();
    static void HideButtonSaleoffEvent();
    static void HideFirstPurchasePackBtn();
    static void InitIconTrialMission();
    static void LoadPromoPackageBinary();
    static void OnStartClick();
    static void OpenARMission();
    static void OpenCasino();
    static void OpenChallenge();
    static void OpenHalloweenEvent();
    static void OpenMysteryEvent();
    static void OpenSale();
    static void OpenShop();
    static void Payment(int idMark);
    static void QuickPlay();
    static void QuickPlayX(bool showmissioninfo);
    static void ReloadPromoPackageBinary();
    static void RemoveNoReloadTrialIcon();
    static void RemoveSniperIcon();
    static void SetIsOpenningDailyPack(bool value);
    static void SetIsOpenningEventPopup(bool value);
    static void SetIsOpenningEventRewards(bool value);
    static void SetIsOpenningPromoPack(bool value);
    static void SetIsOpenningRateAppDialog(bool value);
    static void SetIsOpenningRecommendPack(bool value);
    static void SetIsOpenningSpecialOffers(bool value);
    static void SetMapActive(bool value);
    static void SetupAfterLoading();
    static void SetWaitForPopupLoadData(bool value);
    static void SetWaitingbackfromquest(bool value);
    static void Shop(int idMark);
    static void ShowBoostInfo(int item);
    static void ShowIconAchivement(bool value);
    static void ShowQuest2();
    static void ShowRecommend();
    static void ToggleMainMenu(bool active);
    static void TryOpenRecommendPackNoAdsOffer();
    static void ZoomAfterTutorial();

    // ---- For the top bar
    static void CheckTutorial();  // and then for the map
    static void FreeCashOpen();
    static void FreeCashOpenLoading(bool isShow);
    static void InitRankPos();
    static void RankMoveAllIn();
    static void RankMoveAllOut();
    static void SetNewMailCounter(int counter);
    static void ToggleCashEffect(bool active);
    static void ToggleTopbar(bool value);
    static void ToggleTopBarBlocker(bool active);
    static void UpdateGoldAndCash();
    static void UpdateLevelProgessBar(float percent);
    static void UpdateNotifySettings();

    // ---- Retired features
    static bool IsRunningPopupSpecialOffer();
    static bool IsRunningPopupSpecialOfferForm2();
    static bool IsEndlessUnlock() { return false; }
    static bool IsSideMissionUnlock() { return false; }
    static bool IsReadyEventData() { return false; }
    static void OpenNewHeroEvent() {}
    static void Sniperhandler() {}
};

}  // namespace Orvale

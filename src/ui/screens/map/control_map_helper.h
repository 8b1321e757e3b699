#pragma once

#include "engine/core/referable.h"
#include "engine/core/routine.h"

namespace engine {
class Picture;
}

namespace Orvale {

// Tells the world map and the top bar to do something. Callers needn't include or find these screens: each
// function sends an event, and the screen has done its work when the function returns. Without the screen
// nothing happens.
//
// Most of these functions belong to features that the game no longer has. They still send their events, but
// no screen reacts to them.
class ControlMapHelper {
public:
    static bool& IsLog();  // if true, each back button writes a line to the log when it appears

    // ---- Clicks on the map
    static void UpdateCountFrameClick();  // the map ignores clicks for the next five frames
    static void FixCountFrameClick();     // the map takes clicks again at once

    // ---- The map. `idMark` is the id of the mission for Battle, and means nothing for Shop and Payment.
    static void ShowBattleNotification();  // starts to load the chosen battle
    static void Battle(int idMark);        // opens the mission's card
    static void Shop(int idMark);          // opens the gun shop
    static void OpenShop();                // like Shop, and ends the hint that points at the shop's icon
    static void Payment(int idMark);       // opens the store
    static void ShowQuest2();              // opens the quests
    static void ShowRecommend();           // suggests a quest; switched off at present (quest_suggestion.h)
    static void SetMapActive(bool value);  // shows or hides the map
    static void SetupAfterLoading();       // from now on, each Show of the map counts a played battle
    // While one of these values is true, no popup opens by itself on the map.
    static void SetWaitForPopupLoadData(bool value);
    static void SetWaitingbackfromquest(bool value);
    static void SetIsOpenningRateAppDialog(bool value);

    // ---- The top bar
    static void SetNewMailCounter(int counter);    // the number on the mail button
    static void ToggleTopbar(bool value);          // shows or hides the bar
    static void ToggleTopBarBlocker(bool active);  // whether the bar ignores touches
    static void UpdateGoldAndCash();

    // ---- Without effect: events of features that the game no longer has
    static void SetSpriteIconEvent(engine::Ref<engine::Picture> sprite);
    static engine::Routine<> AddRaidbossIconWhenBigMapEnable();
    static engine::Routine<> AddEndlessIconWhenBigMapEnable();
    static engine::Routine<> AddP2PIconWhenBigMapEnable();
    static void ActiveTriggerPromo(bool isCrtPackExpired);
    static void AddEndlessBoost(int boost);
    static void AddMoreClickCash();
    static void AddMoreClickGold();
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
    static void QuickPlay();
    static void QuickPlayX(bool showmissioninfo);
    static void ReloadPromoPackageBinary();
    static void RemoveNoReloadTrialIcon();
    static void RemoveSniperIcon();
    static void SetIsOpenningDailyPack(bool value);
    static void SetIsOpenningEventPopup(bool value);
    static void SetIsOpenningEventRewards(bool value);
    static void SetIsOpenningPromoPack(bool value);
    static void SetIsOpenningRecommendPack(bool value);
    static void SetIsOpenningSpecialOffers(bool value);
    static void ShowBoostInfo(int item);
    static void ShowIconAchivement(bool value);
    static void ToggleMainMenu(bool active);
    static void TryOpenRecommendPackNoAdsOffer();
    static void ZoomAfterTutorial();
    static void CheckTutorial();
    static void FreeCashOpen();
    static void FreeCashOpenLoading(bool isShow);
    static void InitRankPos();
    static void RankMoveAllIn();
    static void RankMoveAllOut();
    static void ToggleCashEffect(bool active);
    static void UpdateLevelProgessBar(float percent);
    static void UpdateNotifySettings();

    // ---- Questions about features that the game no longer has. The answer is always false.
    static bool IsRunningPopupSpecialOffer();
    static bool IsRunningPopupSpecialOfferForm2();
    static bool IsEndlessUnlock() { return false; }
    static bool IsSideMissionUnlock() { return false; }
    static bool IsReadyEventData() { return false; }
    // These two don't even send an event.
    static void OpenNewHeroEvent() {}
    static void Sniperhandler() {}
};

}  // namespace Orvale

#pragma once

#include "engine/render/picture.h"
#include "ui/actions/action_event.h"

// Actions for the world map, the top bar and the mail screen. Many of them belong to features that the game
// no longer has, and do nothing. ControlMapView::Dispatch and TopPersistentHUD::Dispatch show which ones
// work.
namespace Orvale {

DESCRIBED_ENUM(ControlMapAction, int, Init, LevelChange, AddRaidbossIcon, AddEndlessIcon, CheckNewPromoDelay,
               CheckToShowBoostTrailOnWM, CheckShowIconMedal, RemoveNoReloadTrialIcon, ActiveTriggerPromo,
               SetSpriteIconEvent, ReloadPromoPackageBinary, WaitForPopupLoadData, IsOpenningRateAppDialog,
               DownloadAllEvent, CheckShowBtnEvent, CheckShowBtnOfferCampaignEvent, CheckShowBtnMystery,
               OpenHalloweenEvent, OpenMysteryEvent, OpenOfferCampaignEvent, InitIconTrialMission,
               ToggleMainMenu, TryOpenRecommendPackNoAdsOffer, IsOpenningDailyPack, IsOpenningPromoPack,
               IsOpenningRecommendPack, IsOpenningSpecialOffers, OpenGroupEvent, Waitingbackfromquest,
               IsOpenningEventPopup, IsOpenningEventRewards, CheckNotiGroupEvent, CheckShowEventSegmentLTV,
               ShowRecommend, RemoveSniperIcon, AddEndlessBoost, LoadPromoPackageBinary, ZoomAfterTutorial,
               DelayToTryOpenEventPackSaleoff, HideFirstPurchasePackBtn, HideButtonSaleoffEvent,
               CheckRecommendPackBtn, CancelPopupSpecialOfferForm2Running, CancelPopupSpecialOfferRunning,
               ShowIconAchivement, SetupAfterLoading, SetMapActive, OpenSale, OpenChallenge, OpenShop,
               Sniperhandler, Shop, Payment, ShowQuest2, AddMoreClickCash, AddMoreClickGold, QuickPlay,
               QuickPlayX, Battle, BattleSniper, OpenCasino, OnStartClick, GotoTrialMissionEvent,
               GoToCashMissionBattle, GotoEndlessMission, GotoGunTrialMission, ShowNoReloadTrialPopup,
               ShowPopupNewFeatureGunTrial, EnterTrialSkin, ShowBattleNotification, OpenARMission,
               ShowBoostInfo, InitTutorialNodes, DetectAchievementNotice, OnP2PClick, AddP2PIcon,
               CheckShowDiamondDealer)

struct ControlMapEvent : ActionEvent<ControlMapAction> {
    using ActionEvent::ActionEvent;
    ControlMapEvent(std::string query, engine::Ref<engine::Picture> sprite)
        : ActionEvent(std::move(query)), sprite(std::move(sprite)) {}

    engine::Ref<engine::Picture> sprite;  // only for SetSpriteIconEvent: the new picture of the event's icon
};

DESCRIBED_ENUM(TopHubAction, int, UpdateLevelProgessBar, FreeCashOpenLoading, RankMoveAllOut, RankMoveAllIn,
               RankInitPos, BeginVisibleOnWorldMap, UpdateGoldAndCash, FreeCashOpen, UpdateNotifySettings,
               SetNewMailCounter, ToggleCashEffect, ToggleTopBarBlocker, Toggle, CheckTutorial,
               HintBackAfterGachaFreeTechChest, ShowIconMailBox)
using TopHubActionEvent = ActionEvent<TopHubAction>;

// MailSelectChange selects another mail. RefrestCurMailItem redraws the screen after a reward was claimed.
DESCRIBED_ENUM(MailBoxUiAction, int, MailSelectChange, RefrestCurMailItem)
using MailBoxUIActionEvent = ActionEvent<MailBoxUiAction>;

}  // namespace Orvale

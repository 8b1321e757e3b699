#pragma once

#include "engine/core/tween.h"
#include "engine/ui/model_view.h"
#include "engine/ui/widgets.h"
#include "game/first_time_flag.h"
#include "ui/actions/mission_actions.h"
#include "ui/view.h"

namespace Orvale {

class BattleEquipment;
class DownloadSceneUGUICtrl;
class NotificationDot;
class TutorialHand;
struct RaidbossRecord;

// The screen of the daily raid. It shows today's boss and the player's best and latest damage. The player
// starts a raid with a free try, a ticket or an ad. If he has bought the raid pass, he can also sweep, which
// pays the reward of his best raid without a fight. RaidBossManager_QZ2 has the rules.
class RaidBoss_QZ2_View : public View {
    DESCRIBED(View)
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using ObjectRef = Ref<engine::SceneObject>;
    // - None: the state has not been determined yet.
    // - Lock: the player needs the raid pass. The button offers it.
    // - Available, Available_Ads: he can sweep with a free try or a ticket, or after an ad.
    // - Unavailable: no try is left.
    // - Interval_Time: there is no button, because no season of the pass runs or the guide hasn't introduced
    // it yet.
    enum class SweepState { None, Lock, Available, Available_Ads, Unavailable, Interval_Time };

    static inline Ref<RaidBoss_QZ2_View> Instance;
    // True until the guide has explained the raid.
    static inline FirstTimeFlag FirstShow{"first_time_open_raid_boss"};
    static bool IsInFront();  // ask this after an ad, because the player may have left the screen

    void Show() override;
    void Hide() override;
    void OnShowComplete() override;
    void ShowRaidBossInfo();           // downloads what is missing, and then fills the screen
    void SetUp_RaidBossMissionInfo();  // fills the screen at once
    void OnClick_OpenRaidPass();

    bool WaitingShowEffectEXPIncrease = false;  // whether the next opening shows new experience for the pass
    ObjectRef go_GroupPass;                     // contains the button of the raid pass

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFrame() override;

    void ShowBoss(const RaidbossRecord& raid);
    void SetupSweepButtonInfo();  // finds the present state of the sweep button, and shows it
    SweepState FindSweepState() const;
    void SetSweepButtonState(SweepState state);  // shows the given state
    void UpdatePass();
    void UpdateHand();                                     // the hand that points at the start button
    void ShowEffectEXPIncrease();                          // see WaitingShowEffectEXPIncrease
    void RunTutorial();                                    // explains the raid on the first visit
    void Dispatch(const DownloadSceneActionEvent& event);  // fills the screen after a download

    void OnClickPlay();
    void OnClickPlayByAds();
    void OnClick_Sweep();
    void OnClickSweepByAds();
    void OnClickGetTicket();      // explains what a ticket is for
    void ShowPopUpRequirePass();  // called by the button of the state Lock

    Ref<engine::Label> txt_CountDown, txt_BossName, txt_RemainTicket, txt_HighestDamage_Value,
        txt_LastBattleDamage_Value, txt_RaidPass_Tier, txt_PassEventTime;
    // In each of these two groups only one button shows, depending on how the next try is paid.
    Ref<engine::Button> startBtn, startBtnByTicket, startBtnByAds, outOfAttemptBtn;
    Ref<engine::Button> btn_SweepLock, btn_Sweep, btn_SweepTicket, btn_SweepAds, btn_SweepOutOfAttemp;
    Ref<engine::ModelView> picScene, picZB;  // show the place of the raid, and today's boss
    Ref<BattleEquipment> battleEquipment;
    Ref<DownloadSceneUGUICtrl> downloadCtrl;
    Ref<NotificationDot> redNoti;  // shows while a reward of the raid pass can be claimed
    // The two objects with "NoServerTime" in their names show while the server's time is not known.
    ObjectRef raidBoss_MissionInfo_NoServerTime, raidBoss_MissionInfo_Group;
    ObjectRef go_RaidPassEXP, go_GroupPass_Icon, go_GroupPass_NoServerTime, effectExpIncrease;
    engine::Tween effectExpIncreaseTween;
    Ref<TutorialHand> _tutorialHand;
    SweepState currentSweep_State = SweepState::None;
    float timeTutorial = 0;  // the hand may show from this moment on; real seconds since the start
};

}  // namespace Orvale

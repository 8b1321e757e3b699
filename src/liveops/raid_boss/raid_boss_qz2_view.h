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

// The daily raid's room: the boss, what the player has done to him, and the way to fight him by a free try, a
// ticket or an ad. Who has bought the raid's pass can sweep instead. RaidBossManager_QZ2 has the rules.
class RaidBoss_QZ2_View : public View {
    DESCRIBED(View)
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using ObjectRef = Ref<engine::SceneObject>;
    enum class SweepState { None, Lock, Available, Available_Ads, Unavailable, Interval_Time };

    static inline Ref<RaidBoss_QZ2_View> Instance;
    static inline FirstTimeFlag FirstShow{"first_time_open_raid_boss"};
    static bool IsInFront();  // an ad may answer when the player has long gone elsewhere

    void Show() override;
    void Hide() override;
    void OnShowComplete() override;
    void ShowRaidBossInfo();
    void SetUp_RaidBossMissionInfo();
    void OnClick_OpenRaidPass();

    bool WaitingShowEffectEXPIncrease = false;  // a point of the pass is still to fly in
    ObjectRef go_GroupPass;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFrame() override;

    void ShowBoss(const RaidbossRecord& raid);
    void SetupSweepButtonInfo();
    SweepState FindSweepState() const;
    void SetSweepButtonState(SweepState state);
    void UpdatePass();
    void UpdateHand();
    void ShowEffectEXPIncrease();
    void RunTutorial();
    void Dispatch(const DownloadSceneActionEvent& event);

    void OnClickPlay();
    void OnClickPlayByAds();
    void OnClick_Sweep();
    void OnClickSweepByAds();
    void OnClickGetTicket();
    void ShowPopUpRequirePass();

    Ref<engine::Label> txt_CountDown, txt_BossName, txt_RemainTicket, txt_HighestDamage_Value,
        txt_LastBattleDamage_Value, txt_RaidPass_Tier, txt_PassEventTime;
    Ref<engine::Button> startBtn, startBtnByTicket, startBtnByAds, outOfAttemptBtn;
    Ref<engine::Button> btn_SweepLock, btn_Sweep, btn_SweepTicket, btn_SweepAds, btn_SweepOutOfAttemp;
    Ref<engine::ModelView> picScene, picZB;
    Ref<BattleEquipment> battleEquipment;
    Ref<DownloadSceneUGUICtrl> downloadCtrl;
    Ref<NotificationDot> redNoti;
    ObjectRef raidBoss_MissionInfo_NoServerTime, raidBoss_MissionInfo_Group;
    ObjectRef go_RaidPassEXP, go_GroupPass_Icon, go_GroupPass_NoServerTime, effectExpIncrease;
    engine::Tween effectExpIncreaseTween;
    Ref<TutorialHand> _tutorialHand;
    SweepState currentSweep_State = SweepState::None;
    float timeTutorial = 0;
};

}  // namespace Orvale

#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "game/first_time_flag.h"
#include "meta/farm/farm_mode_manager.h"
#include "ui/screens/mission/try_buttons.h"

namespace Orvale {

// What the mission card shows only in the farm mode: the level, the day's plays, the buttons that spend them,
// and the membership. It stands beside MissionInfoView, which fills the rest.
class FarmCard : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline FirstTimeFlag FirstOpen_FarmMode{"first_time_open_farm_mode"};

    void SetShown(bool shown);  // in place of what only missions have
    void Fill();
    void HideButtons();
    static void OnClickClosePopupBuyHijackMembership();

private:
    using Payment = FarmModeManager::Payment;
    using Button = engine::Ref<engine::Button>;
    using Label = engine::Ref<engine::Label>;
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void OnFrame() override;
    void updateFarmModeRemainingTimeText();
    void CheckButtonSelect_FarmMode();
    TryButtons StartButtons() const { return {btnStart, btnStart_Ticket, btnStart_Ads, btn_OutOfAttemp}; }
    TryButtons SweepButtons() const {
        return {btnSweep, btnSweep_Ticket, btnSweep_Ads, btn_OutOfAttemp_Sweep};
    }
    void CheckButtonStart_FarmMode();
    void RunTutorialFarmMode();

    void OnClickSelect_FarmModeMission(int step);
    void OnStartClickByTicket();
    void OnStartClickByAds();
    void OnSweepClick();
    void OnSweepClickByAds();
    static void OnSweepHijackByAds() { Sweep(Payment::Ad); }
    static void Sweep(Payment payment);
    static void ShowHowToSweep();
    void OnClickBuyHijackMembership();
    void OnClickGetHijackTicket();

    std::vector<ObjectRef> go_FarmMode, go_Mission;
    ObjectRef go_NoServerTime, remainTimeHijackMembership;
    Label txt_CurMissionFarmMode, txt_RemainingTimeFarmMode, txt_RemainingHijackTicket,
        txtRemainTimeHijackMembership;
    Button btn_NextFarmMode, btn_PrevFarmMode, btnHijackMembership;
    Button btnStart, btnStart_Ticket, btnStart_Ads, btn_OutOfAttemp;
    Button btnSweep, btnSweep_Ticket, btnSweep_Ads, btnSweepLocked, btn_OutOfAttemp_Sweep;

    bool isShown = false, shownAsMember = false;
    std::int64_t shownDay = 0;  // by its end
    int shownLevel = 0;
};

}  // namespace Orvale

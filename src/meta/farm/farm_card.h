#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "game/first_time_flag.h"
#include "meta/farm/farm_mode_manager.h"
#include "ui/screens/mission/try_buttons.h"

namespace Orvale {

// In the hijack ("farm mode" in the code), the player has half a minute to destroy an armoured car, a few
// times a day. A membership gives him more plays, time and cash.
//
// This class is the part of the mission card that only the hijack has. It shows the level, how often the
// player can still play today, the buttons to play, and the membership. MissionInfoView, a component of the
// same object, fills the rest of the card.
class FarmCard : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // True until the tutorial of the hijack has begun.
    static inline FirstTimeFlag FirstOpen_FarmMode{"first_time_open_farm_mode"};

    void SetShown(bool shown);  // false shows the parts that only missions have
    void Fill();                // shows the present level, the plays that are left and the membership
    void HideButtons();         // hides all buttons for playing and for sweeps
    static void OnClickClosePopupBuyHijackMembership();  // only plays the sound of the button

private:
    using Payment = FarmModeManager::Payment;
    using Button = engine::Ref<engine::Button>;
    using Label = engine::Ref<engine::Label>;
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void OnFrame() override;
    void updateFarmModeRemainingTimeText();
    void CheckButtonSelect_FarmMode();  // shows the buttons for a lower and a higher level
    // Of these buttons, one is for a free play, one for a ticket, one for an ad, and one says that no play is
    // left. Only the button for the next play is visible.
    TryButtons StartButtons() const { return {btnStart, btnStart_Ticket, btnStart_Ads, btn_OutOfAttemp}; }
    TryButtons SweepButtons() const {
        return {btnSweep, btnSweep_Ticket, btnSweep_Ads, btn_OutOfAttemp_Sweep};
    }
    void CheckButtonStart_FarmMode();  // shows the right buttons for playing and for sweeps
    void RunTutorialFarmMode();

    void OnClickSelect_FarmModeMission(int step);  // 1 for the next level, -1 for the one before
    void OnStartClickByTicket();
    void OnStartClickByAds();
    void OnSweepClick();  // a sweep gives the reward without a fight; only members can do it
    void OnSweepClickByAds();
    static void OnSweepHijackByAds() { Sweep(Payment::Ad); }  // called after the ad
    static void Sweep(Payment payment);
    static void ShowHowToSweep();  // tells the player how much power he needs for a sweep
    void OnClickBuyHijackMembership();
    void OnClickGetHijackTicket();

    std::vector<ObjectRef> go_FarmMode, go_Mission;  // parts that only the hijack or only missions have
    ObjectRef go_NoServerTime, remainTimeHijackMembership;
    Label txt_CurMissionFarmMode, txt_RemainingTimeFarmMode, txt_RemainingHijackTicket,
        txtRemainTimeHijackMembership;
    Button btn_NextFarmMode, btn_PrevFarmMode, btnHijackMembership;
    Button btnStart, btnStart_Ticket, btnStart_Ads, btn_OutOfAttemp;
    // `btnSweepLocked` replaces the other sweep buttons for players without a membership.
    Button btnSweep, btnSweep_Ticket, btnSweep_Ads, btnSweepLocked, btn_OutOfAttemp_Sweep;

    bool isShown = false;
    // What the card shows at present. If one of these values changes, the card is filled again.
    bool shownAsMember = false;
    std::int64_t shownDay = 0;  // the time at which this day ends, in ticks
    int shownLevel = 0;
};

}  // namespace Orvale

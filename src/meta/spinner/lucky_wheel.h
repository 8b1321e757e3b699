#pragma once

#include "engine/animation/curve.h"
#include "meta/spinner/prize_wheel_view.h"
#include "ui/actions/action_event.h"

namespace Orvale {

// LuckyWheel sends this event to itself when the player has watched an ad for a spin.
DESCRIBED_ENUM(LuckWheelAction, int, SpinAfterAdsWatched)
using LuckyWheelActionEvent = ActionEvent<LuckWheelAction>;

// The wheel of some short-time events (see EventShortTimeController::FormInSpace). Nothing turns: a light
// moves round the slots and stops at a random one. Players know another event, which has nothing to do with
// this class, by the name Lucky Wheel.
class LuckyWheel : public PrizeWheelView {
    DESCRIBED(PrizeWheelView)
public:
    // The spins for ads. Space::Event says that these values are only saved for the short-time event.
    static constexpr RefillingStock AdsSpins{
        .count = {{"remain_rewarded_ads_to_spinV2", Space::Event}},
        .since = {{{"last_time_recover_ads_spinV2", Space::Event}}, StoredDate::Form::Json},
        .cap = 2,
        .minutes = 120};

    int curSlotIndex = -1;  // the slot with the light; -1 before the first spin

private:
    // Takes a ticket, or one of the spins for ads, and adds a random prize to OwedPrizes. Returns how many
    // steps the light makes from the slot `from` to the slot of the prize.
    static int PayAndRoll(const std::vector<SlotPrize>& prizes, int from, bool isForAd);
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const LuckyWheelActionEvent& event);
    void Spin(int from, int steps);
    engine::Routine<> SpinAnim1(int from, int steps);  // moves the light
    void OnBtnTicketSpin();
    void OnButtonWatchAdsToSpin();

    engine::Curve curve;  // how many seconds a step takes, by the share of the steps that are done
    engine::Ref<engine::Button> btnRewardedAds, btnSpinTicket;
    engine::Ref<engine::Label> txtNextAdsSpinAfter;
    engine::Ref<engine::SceneObject> notiDot;
};

}  // namespace Orvale

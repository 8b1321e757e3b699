#pragma once

#include "engine/animation/curve.h"
#include "meta/spinner/prize_wheel_view.h"
#include "ui/actions/action_event.h"

namespace Orvale {

DESCRIBED_ENUM(LuckWheelAction, int, SpinAfterAdsWatched)
using LuckyWheelActionEvent = ActionEvent<LuckWheelAction>;

// The prize board of a short-time event: a light steps round its slots and stops by chance.
class LuckyWheel : public PrizeWheelView {
    DESCRIBED(PrizeWheelView)
public:
    static constexpr RefillingStock AdsSpins{
        {{"remain_rewarded_ads_to_spinV2", Space::Event}},
        {{{"last_time_recover_ads_spinV2", Space::Event}}, StoredDate::Form::Json},
        2,
        120};

    int curSlotIndex = -1;

private:
    // Takes the ticket or the ad and owes the prize; gives the steps to it from the slot `from`.
    static int PayAndRoll(const std::vector<SlotPrize>& prizes, int from, bool isForAd);
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const LuckyWheelActionEvent& event);
    void Spin(int from, int steps);
    engine::Routine<> SpinAnim1(int from, int steps);
    void OnBtnTicketSpin();
    void OnButtonWatchAdsToSpin();

    engine::Curve curve;  // the seconds of a step
    engine::Ref<engine::Button> btnRewardedAds, btnSpinTicket;
    engine::Ref<engine::Label> txtNextAdsSpinAfter;
    engine::Ref<engine::SceneObject> notiDot;
};

}  // namespace Orvale

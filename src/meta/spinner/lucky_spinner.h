#pragma once

#include "engine/animation/curve.h"
#include "meta/spinner/prize_wheel_view.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

class QZ2TutorialNode;

// The screen of the spinner, a wheel with prizes. The player pays a spin with a free spin, a ticket or an ad.
class LuckySpinner : public PrizeWheelView {
    DESCRIBED(PrizeWheelView)
public:
    std::vector<engine::Ref<QZ2TutorialNode>> TutorialNodes;  // what the guide points at

private:
    using Payment = LuckySpinnerManager::Payment;

    void OnSceneStart() override;
    void OnFrame() override;
    void Spin(Payment payment);        // for a free spin or a ticket
    engine::Routine<> Turn(int slot);  // turns the wheel until it stops at the slot

    void OnButtonFreeSpin() { Spin(Payment::Free); }
    void OnButtonTicketSpin() { Spin(Payment::Ticket); }
    void OnButtonWatchAdsToSpin();
    void OnClickGetTicket();  // only tells where the player gets tickets

    engine::Ref<engine::SceneObject> wheel, bannerRemoveAds, objNoServerTime, ticketSpinnerTopBar;
    engine::Curve curve;  // how far the wheel has turned, from 0 to 1, by the share of its time
    engine::Ref<engine::Button> btnFreeSpin, btnTicketSpin, btnRewardedAds;
    engine::Ref<engine::Label> txtRemainSpinTicket, txtRemainFree, txtNextFreeSpinAfter, txtNextAdsSpinAfter;
    engine::Ref<NotificationDot> notiDot;
};

}  // namespace Orvale

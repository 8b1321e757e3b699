#pragma once

#include "engine/animation/curve.h"
#include "meta/spinner/prize_wheel_view.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

class QZ2TutorialNode;

// The prize wheel of the world map.
class LuckySpinner : public PrizeWheelView {
    DESCRIBED(PrizeWheelView)
public:
    std::vector<engine::Ref<QZ2TutorialNode>> TutorialNodes;  // what the guide points at

private:
    using Payment = LuckySpinnerManager::Payment;

    void OnSceneStart() override;
    void OnFrame() override;
    void Spin(Payment payment);
    engine::Routine<> Turn(int slot);

    void OnButtonFreeSpin() { Spin(Payment::Free); }
    void OnButtonTicketSpin() { Spin(Payment::Ticket); }
    void OnButtonWatchAdsToSpin();
    void OnClickGetTicket();

    engine::Ref<engine::SceneObject> wheel, bannerRemoveAds, objNoServerTime, ticketSpinnerTopBar;
    engine::Curve curve;
    engine::Ref<engine::Button> btnFreeSpin, btnTicketSpin, btnRewardedAds;
    engine::Ref<engine::Label> txtRemainSpinTicket, txtRemainFree, txtNextFreeSpinAfter, txtNextAdsSpinAfter;
    engine::Ref<NotificationDot> notiDot;
};

}  // namespace Orvale

#pragma once

#include "ui/parts/notification_dot.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Its icon also says when the next free spin comes.
class SpinnerFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_spinner"};
    SpinnerFlow();

    bool FreeSpin = false;

private:
    void OnFrame() override;
    engine::Routine<> MoreSteps() override;
};

// On the spinner's icon: a spin waits.
class SpinNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    engine::Ref<SpinnerFlow> spinnerFlow;
};

}  // namespace Orvale

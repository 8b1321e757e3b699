#pragma once

#include "ui/parts/notification_dot.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces the spinner, a wheel with free spins. On the spinner's icon, this flow also shows "FREE" or the
// time until the next free spin.
class SpinnerFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_spinner"};
    SpinnerFlow();

    bool FreeSpin = false;  // whether the player has a free spin

private:
    void OnFrame() override;
    engine::Routine<> MoreSteps() override;
};

// Shows the red dot on the spinner's icon while the player has a free spin. In the Outbreak, an event with a
// map of its own, the icon leads to another wheel or to a slot machine. There the dot appears if the player
// can pay for a spin.
class SpinNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    engine::Ref<SpinnerFlow> spinnerFlow;
};

}  // namespace Orvale

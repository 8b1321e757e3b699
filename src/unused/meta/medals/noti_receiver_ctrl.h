#pragma once

#include "engine/core/enum_info.h"
#include "engine/scene/component.h"
#include "unused/ui/notifier/notifier_manager.h"

namespace Orvale {

// Listens for a notifier while it lives, and makes nothing of what it hears.
class NotiReceiverCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnNotifierEvent(const NotifierEvent&) {}

    ENotifierName notifierName{};
};

}  // namespace Orvale

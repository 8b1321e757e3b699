#include "meta/medals/unused/noti_receiver_ctrl.h"

#include "core/event_manager.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(NotiReceiverCtrl, notifierName)

void NotiReceiverCtrl::OnCreate() {
    DSystem::Events().AddEventHandler<&NotiReceiverCtrl::OnNotifierEvent>(this);
}
void NotiReceiverCtrl::OnDestroy() {
    DSystem::Events().RemoveEventHandler<&NotiReceiverCtrl::OnNotifierEvent>(this);
}

}  // namespace Orvale

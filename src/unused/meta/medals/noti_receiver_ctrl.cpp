/*
 * Registers a handler for notifier events on creation and removes it on destruction, so that none
 * reaches a component that is gone.
 */
#include "unused/meta/medals/noti_receiver_ctrl.h"

#include "core/event_manager.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(NotiReceiverCtrl, notifierName)

void NotiReceiverCtrl::OnCreate() {
    GameHub::Events().AddEventHandler<&NotiReceiverCtrl::OnNotifierEvent>(this);
}
void NotiReceiverCtrl::OnDestroy() {
    GameHub::Events().RemoveEventHandler<&NotiReceiverCtrl::OnNotifierEvent>(this);
}

}  // namespace Orvale

#include "ui/framework/ui_system.h"

#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI {

namespace {
engine::PerRun<EventManager> theEventManager;
engine::PerRun<Session> theSession;
}  // namespace

EventManager& EventManager::GetInstance() { return *theEventManager; }
Session& Session::GetInstance() { return *theSession; }

// All receivers get the event, whatever their OnEvent returns.
void EventManager::PostEvent(IEventSender* sender, UIEventType type, std::string_view name,
                             const EventParams& parameters) {
    for (IEventReceiver* receiver : eventReceivers)
        if (!Orvale::IsOneOf(receiver, unRegister)) receiver->OnEvent(sender, type, name, parameters);
}

// Receivers are added before others are removed. So a receiver that was registered and unregistered since the
// last update is not registered, in whichever order that happened.
void EventManager::Update() {
    for (IEventReceiver* receiver : registering)
        if (!Orvale::IsOneOf(receiver, eventReceivers)) eventReceivers.push_back(receiver);
    for (IEventReceiver* receiver : unRegister) std::erase(eventReceivers, receiver);
    registering.clear();
    unRegister.clear();
}

Utilities::Utilities& UISystem::GetUtilities() { return Utilities::Utilities::GetInstance(); }
const engine::Ref<ViewManager>& UISystem::GetViewManager() { return ViewManager::GetInstance(); }
Action::Action& UISystem::GetAction() { return Action::Action::GetInstance(); }

}  // namespace PimLibs::UI

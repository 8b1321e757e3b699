#pragma once

#include <map>

#include "ui/framework/view_types.h"

namespace engine {
template <class>
class Ref;
}

namespace PimLibs::UI {

class ViewManager;
namespace Action {
class Action;
}
namespace Utilities {
class Utilities;
}

// Sends named events to all receivers. PostEvent returns when all of them have handled the event. A new
// receiver gets events only from the next update on, so that a receiver can be registered while an event is
// being sent. An unregistered receiver gets no more events.
class EventManager {
public:
    static EventManager& GetInstance();

    void RegisterEventReceiver(IEventReceiver& receiver) { registering.push_back(&receiver); }
    void UnRegisterEventReceiver(IEventReceiver& receiver) { unRegister.push_back(&receiver); }
    void PostEvent(IEventSender* sender, UIEventType type, std::string_view name,
                   const EventParams& parameters = {});
    void Update();  // called in each frame by the view manager

private:
    std::vector<IEventReceiver*> eventReceivers;
    std::vector<IEventReceiver*> registering, unRegister;  // the receivers that wait for the next update
};

// Named values through which views and scripts pass data to each other. They are not saved. Unlike the
// properties of the UserContext, they have no subscribers.
class Session {
public:
    static Session& GetInstance();

    void SetSession(const std::string& name, std::any value) { session[name] = std::move(value); }
    std::any GetSession(const std::string& name) const {  // empty if there is no such value
        return HaveSession(name) ? session.at(name) : std::any();
    }
    bool HaveSession(const std::string& name) const { return session.contains(name); }
    void ClearSession(const std::string& name) { session.erase(name); }
    void ClearAllSession() { session.clear(); }

private:
    std::map<std::string, std::any> session;
};

// Gives access to the framework's services.
struct UISystem {
    static Utilities::Utilities& GetUtilities();
    static const engine::Ref<ViewManager>& GetViewManager();
    static Session& GetSession() { return Session::GetInstance(); }
    static EventManager& GetEventManager() { return EventManager::GetInstance(); }
    static Action::Action& GetAction();
};

}  // namespace PimLibs::UI

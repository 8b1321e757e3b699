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

// Carries named events to all its receivers at once. Receivers come and go with its next update, so they may
// do so while an event is on its way.
class EventManager {
public:
    static EventManager& GetInstance();

    void RegisterEventReceiver(IEventReceiver& receiver) { registering.push_back(&receiver); }
    void UnRegisterEventReceiver(IEventReceiver& receiver) { unRegister.push_back(&receiver); }
    void PostEvent(IEventSender* sender, UIEventType type, std::string_view name,
                   const EventParams& parameters = {});
    void Update();

private:
    std::vector<IEventReceiver*> eventReceivers, registering, unRegister;
};

// Named values that views and scripts pass along.
class Session {
public:
    static Session& GetInstance();

    void SetSession(const std::string& name, std::any value) { session[name] = std::move(value); }
    std::any GetSession(const std::string& name) const {
        return HaveSession(name) ? session.at(name) : std::any();
    }
    bool HaveSession(const std::string& name) const { return session.contains(name); }
    void ClearSession(const std::string& name) { session.erase(name); }
    void ClearAllSession() { session.clear(); }

private:
    std::map<std::string, std::any> session;
};

// The framework's services in one place.
struct UISystem {
    static Utilities::Utilities& GetUtilities();
    static const engine::Ref<ViewManager>& GetViewManager();
    static Session& GetSession() { return Session::GetInstance(); }
    static EventManager& GetEventManager() { return EventManager::GetInstance(); }
    static Action::Action& GetAction();
};

}  // namespace PimLibs::UI

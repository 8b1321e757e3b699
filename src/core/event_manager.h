#pragma once

#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/referable.h"

namespace Orvale {

// How parts of the game tell each other what happened without knowing each other. An event is a plain struct,
// made for each post; its handlers run at once, in the order in which they registered.
//     DSystem::Events().AddEventHandler<&GunSystem::OnBattleEvent>(this);
//     DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::Start});
class EventManager {
public:
    // The method's parameter says which events it hears. One registered twice runs twice.
    template <auto method, class Target>
    void AddEventHandler(Target* target) {
        Add(typeid(EventOf<method>), HandlerOf<method>(target));
    }
    template <auto function>
    void AddEventHandler() {
        Add(typeid(EventOf<function>), HandlerOf<function>());
    }

    // The first one that is the same method of the same object.
    template <auto method, class Target>
    void RemoveEventHandler(Target* target) {
        Remove(typeid(EventOf<method>), HandlerOf<method>(target));
    }
    template <auto function>
    void RemoveEventHandler() {
        Remove(typeid(EventOf<function>), HandlerOf<function>());
    }

    // An error in one handler is logged and the others run. One that is removed meanwhile still runs this
    // time, one that is added waits for the next event. Afterwards the event's own `Reset` runs, if it has
    // one.
    template <class Event>
    void HandleEvent(Event&& event) {
        Dispatch(typeid(Event), &event);
        if constexpr (requires { event.Reset(); }) event.Reset();
    }

private:
    struct Handler {
        void (*call)(void* target, void* event);
        void* target;
        engine::Ref<const engine::Referable> object;  // the target, where it can be destroyed
        const char* signature;                        // holds the names of the method and the event

        bool operator==(const Handler& other) const {
            return call == other.call && target == other.target && object == other.object;
        }
        bool IsDestroyed() const { return object.Id() && !object; }
    };

    template <class Event>
    static std::remove_cvref_t<Event> EventOfFunction(void (*)(Event));
    template <class Target, class Event>
    static std::remove_cvref_t<Event> EventOfFunction(void (Target::*)(Event));
    template <auto function>
    using EventOf = decltype(EventOfFunction(function));

    template <auto function, class Event = EventOf<function>>
    static const char* Signature() {
        return __PRETTY_FUNCTION__;
    }
    template <auto method, class Target>
    static Handler HandlerOf(Target* target) {
        Handler handler{[](void* target, void* event) {
                            (static_cast<Target*>(target)->*method)(*static_cast<EventOf<method>*>(event));
                        },
                        target, nullptr, Signature<method>()};
        if constexpr (std::is_base_of_v<engine::Referable, Target>) handler.object = target;
        return handler;
    }
    template <auto function>
    static Handler HandlerOf() {
        return {[](void*, void* event) { function(*static_cast<EventOf<function>*>(event)); }, nullptr,
                nullptr, Signature<function>()};
    }

    void Add(std::type_index event, Handler handler);
    void Remove(std::type_index event, const Handler& handler);
    void Dispatch(std::type_index type, void* event);

    std::unordered_map<std::type_index, std::vector<Handler>> handlers;
    std::vector<std::vector<Handler>> spareLists;  // for the handlers of the events that are being posted
};

}  // namespace Orvale

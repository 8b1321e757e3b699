#pragma once

#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/referable.h"

namespace Orvale {

// Lets parts of the game tell each other what happened, without knowing each other. An event is a plain
// struct. HandleEvent calls all handlers of the event's type, in the order in which they were added, and then
// returns.
//     DSystem::Events().AddEventHandler<&GunSystem::OnBattleEvent>(this);
//     DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::Start});
class EventManager {
public:
    // The type of the method's parameter decides which events the method receives. A method that is added
    // twice also runs twice.
    template <auto method, class Target>
    void AddEventHandler(Target* target) {
        Add(typeid(EventOf<method>), HandlerOf<method>(target));
    }
    // For functions, and static methods.
    template <auto function>
    void AddEventHandler() {
        Add(typeid(EventOf<function>), HandlerOf<function>());
    }

    // If the method was added several times for this target, this removes only one of the entries.
    template <auto method, class Target>
    void RemoveEventHandler(Target* target) {
        Remove(typeid(EventOf<method>), HandlerOf<method>(target));
    }
    template <auto function>
    void RemoveEventHandler() {
        Remove(typeid(EventOf<function>), HandlerOf<function>());
    }

    // An error in a handler is logged, and the next handler runs. If a handler adds or removes other
    // handlers, this has an effect only from the next event on. At the end, the event's own method `Reset` is
    // called, if the event has one.
    template <class Event>
    void HandleEvent(Event&& event) {
        Dispatch(typeid(Event), &event);
        if constexpr (requires { event.Reset(); }) event.Reset();
    }

private:
    struct Handler {
        void (*call)(void* target, void* event);
        void* target;
        // The same target as a reference, which tells when the target is destroyed. The reference is empty
        // for functions, and for targets that are not Referable.
        engine::Ref<const engine::Referable> object;
        const char* signature;  // contains the names of the method and the event, for messages

        bool operator==(const Handler& other) const {
            return call == other.call && target == other.target && object == other.object;
        }
        // A reference to a destroyed object keeps its id.
        bool IsDestroyed() const { return object.Id() && !object; }
    };

    // The event's type, taken from the parameter of a function or method.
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
    std::vector<std::vector<Handler>> spareLists;  // empty lists whose memory Dispatch uses again
};

}  // namespace Orvale

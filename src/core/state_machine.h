#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>

#include "engine/core/event.h"

namespace Orvale {

// A state machine for enemies and bosses. Each state has a number and a handler. The handler is called when
// its state begins, in each frame, and when the state ends. Only SwitchState changes the state.
//     states.RegisterState(Walk, this, &Spider::StateWalk);
//     void Spider::StateWalk(StateMachine& machine, StateMachine::Phase phase)
class StateMachine {
public:
    enum class Phase { Enter = 0, Update = 1, Exit = 2 };
    using Handler = std::function<void(StateMachine&, Phase)>;

    // The number of a state. A value of any enumeration can be used as well. -1 means that there is no state.
    struct Key {
        constexpr Key(int value) : value(value) {}
        template <class Enum>
        requires std::is_enum_v<Enum>
        constexpr Key(Enum value) : value(static_cast<int>(value)) {}
        constexpr bool operator==(const Key&) const = default;
        int value;
    };

    explicit StateMachine(engine::Referable* owner = nullptr) : Owner(owner) {}
    StateMachine(const StateMachine&) = delete;
    StateMachine& operator=(const StateMachine&) = delete;

    const engine::Ref<engine::Referable> Owner;   // whose states these are, such as an enemy; may be absent
    engine::Event<StateMachine&> OnStateChanged;  // raised after the new state has begun

    // If the state has a handler already, the new handler replaces it only with `allowOverride`. Otherwise
    // the new handler is ignored, and an error is logged.
    void RegisterState(Key key, Handler handler, bool allowOverride = false);
    template <class Target>
    void RegisterState(Key key, Target* target, void (Target::*handler)(StateMachine&, Phase),
                       bool allowOverride = false) {
        RegisterState(key, std::bind_front(handler, target), allowOverride);
    }

    // Ends the current state, begins the new one and raises OnStateChanged. Does nothing if `key` is the
    // current state. States without a handler are allowed.
    void SwitchState(Key key);
    void Update(float dt);          // the owner calls this in each frame, with the seconds since the last one
    void UpdatePhase(Phase phase);  // calls the current state's handler, and changes nothing else
    // Sets the current and the previous state to -1. The handler of the old state stays active until the next
    // SwitchState, which then ends that state.
    void Reset();

    int cur_state() const { return current; }
    int prev_state() const { return previous; }
    bool IsCurrentState(Key key) const { return key.value == current; }
    float deltaTime() const { return delta; }  // the seconds that were passed to the latest Update

private:
    int current = -1;
    int previous = -1;
    float delta = 0;
    std::unordered_map<int, std::shared_ptr<const Handler>> states;
    std::shared_ptr<const Handler> active;  // the current state's handler, or null
};

}  // namespace Orvale

#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>

#include "engine/core/event.h"

namespace Orvale {

// States with a number each, and one handler a state that hears of its beginning, its frames and its end. The
// machine never switches by itself.
//     states.RegisterState(Walk, this, &Spider::StateWalk);
//     void Spider::StateWalk(StateMachine& machine, StateMachine::Phase phase)
class StateMachine {
public:
    enum class Phase { Enter = 0, Update = 1, Exit = 2 };
    using Handler = std::function<void(StateMachine&, Phase)>;

    // A number, or a value of the owner's enumeration. -1 is no state.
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

    const engine::Ref<engine::Referable> Owner;
    engine::Event<StateMachine&> OnStateChanged;

    // A second handler for the same state is refused, and that is logged, unless it may replace the first.
    void RegisterState(Key key, Handler handler, bool allowOverride = false);
    template <class Target>
    void RegisterState(Key key, Target* target, void (Target::*handler)(StateMachine&, Phase),
                       bool allowOverride = false) {
        RegisterState(key, std::bind_front(handler, target), allowOverride);
    }

    // Ends the old state, begins the new one and raises OnStateChanged; nothing when it is the current one.
    // A state without a handler does nothing.
    void SwitchState(Key key);
    void Update(float dt);
    void UpdatePhase(Phase phase);  // calls the current handler alone
    void Reset();                   // forgets which state it is, but keeps its handler until the next switch

    int cur_state() const { return current; }
    int prev_state() const { return previous; }
    bool IsCurrentState(Key key) const { return key.value == current; }
    float deltaTime() const { return delta; }  // of the last Update

private:
    int current = -1;
    int previous = -1;
    float delta = 0;
    std::unordered_map<int, std::shared_ptr<const Handler>> states;
    std::shared_ptr<const Handler> active;
};

}  // namespace Orvale

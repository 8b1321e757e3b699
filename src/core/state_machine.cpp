#include "core/state_machine.h"

#include <string>
#include <utility>

#include "engine/core/log.h"

namespace Orvale {

void StateMachine::RegisterState(Key key, Handler handler, bool allowOverride) {
    std::shared_ptr<const Handler>& state = states[key.value];
    if (state && !allowOverride)
        engine::log::Error("State " + std::to_string(key.value) + " was registed!!!!");
    else
        state = std::make_shared<const Handler>(std::move(handler));
}

void StateMachine::SwitchState(Key key) {
    if (key.value == current) return;
    // The handler of the ending state may itself call SwitchState. The state that it switches to has then
    // begun, and must end as well before the new state begins.
    while (active) {
        const auto ending = std::exchange(active, nullptr);
        (*ending)(*this, Phase::Exit);
    }
    previous = current;
    current = key.value;
    if (const auto state = states.find(current); current >= 0 && state != states.end()) {
        active = state->second;
        UpdatePhase(Phase::Enter);
    }
    OnStateChanged(*this);
}

void StateMachine::Update(float dt) {
    delta = dt;
    UpdatePhase(Phase::Update);
}

void StateMachine::UpdatePhase(Phase phase) {
    const auto handler = active;  // a copy, because the handler may switch to another state while it runs
    if (handler) (*handler)(*this, phase);
}

void StateMachine::Reset() {
    current = -1;
    previous = -1;
}

}  // namespace Orvale

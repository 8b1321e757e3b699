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
    // A state may itself switch when it ends: the one that it went to ends, too, before the new one begins.
    while (const auto ending = std::exchange(active, nullptr)) (*ending)(*this, Phase::Exit);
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
    if (const auto handler = active) (*handler)(*this, phase);  // held, as it may be replaced meanwhile
}

void StateMachine::Reset() { current = previous = -1; }

}  // namespace Orvale

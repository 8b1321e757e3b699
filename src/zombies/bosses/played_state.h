#pragma once

#include <algorithm>
#include <optional>
#include <span>

#include "engine/animation/animator.h"

namespace Orvale {

// For those whose state machine follows their animator: code only sets triggers, and the machine changes once
// the animator has.
//
//     constexpr Played<ZombieState> kStates[] = {{"Idle", Idle}, {"Jump2", Jump}};
//     if (const auto state = PlayedState(*animator, kStates)) sm.SwitchState(*state);
template <class Meaning>
struct Played {
    engine::NameHash state;
    Meaning meaning;
};

// None while it plays a state that is not listed.
template <class Meaning, std::size_t N>
std::optional<Meaning> PlayedState(const engine::Animator& animator, const Played<Meaning> (&table)[N]) {
    const auto found = std::ranges::find(table, animator.State().name, &Played<Meaning>::state);
    return found == std::end(table) ? std::nullopt : std::optional(found->meaning);
}

}  // namespace Orvale

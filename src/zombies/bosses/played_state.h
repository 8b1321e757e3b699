#pragma once

#include <algorithm>
#include <optional>
#include <span>

#include "engine/animation/animator.h"

namespace Orvale {

// For bosses whose state machine follows their animator. Their code never changes the state itself: it only
// sets a trigger of the animator. When the animator has changed to another state, the state machine is
// switched, too. This table says which of its states belongs to which state of the animator:
//
//     constexpr Played<ZombieState> kStates[] = {{"Idle", Idle}, {"Jump2", Jump}};
//     if (const auto state = PlayedState(*animator, kStates)) sm.SwitchState(*state);
template <class Meaning>
struct Played {
    engine::NameHash state;
    Meaning meaning;
};

// Empty while the animator is in a state that the table doesn't contain.
template <class Meaning, std::size_t N>
std::optional<Meaning> PlayedState(const engine::Animator& animator, const Played<Meaning> (&table)[N]) {
    const auto found = std::ranges::find(table, animator.State().name, &Played<Meaning>::state);
    return found == std::end(table) ? std::nullopt : std::optional(found->meaning);
}

}  // namespace Orvale

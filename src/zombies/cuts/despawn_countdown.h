#pragma once

#include <algorithm>

#include "engine/core/time.h"

namespace Orvale {

// Something that has come off a body lies about for a while, and then dissolves.
struct DespawnCountdown {
    void Begin(float lies, float dissolves = 0.35f) { *this = {lies, dissolves, dissolves}; }
    // Once a frame. How much of it is left to see: at 0 it is gone.
    float Advance() {
        (isDespawning() ? countDissolve : countTimeToDespawn) -= engine::Time::Delta();
        return std::max(countDissolve, 0.0f) / timeDissolve;
    }
    bool isDespawning() const { return countTimeToDespawn <= 0; }

    float countTimeToDespawn = 0, countDissolve = 1, timeDissolve = 1;
};

}  // namespace Orvale

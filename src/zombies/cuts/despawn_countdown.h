#pragma once

#include <algorithm>

#include "engine/core/time.h"

namespace Orvale {

// Something that has come off a body lies about for a while, and then dissolves.
struct DespawnCountdown {
    static constexpr float TimeDissolve = 0.35f;

    void Begin(float seconds) { *this = {seconds}; }
    // Once a frame. How much of it is left to see: at 0 it is gone.
    float Advance() {
        (isDespawning() ? countDissolve : countTimeToDespawn) -= engine::Time::Delta();
        return std::max(countDissolve, 0.0f) / TimeDissolve;
    }
    bool isDespawning() const { return countTimeToDespawn <= 0; }

    float countTimeToDespawn = 0, countDissolve = TimeDissolve;
};

}  // namespace Orvale

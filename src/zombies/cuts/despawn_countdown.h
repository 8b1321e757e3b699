#pragma once

#include <algorithm>

#include "engine/core/time.h"

namespace Orvale {

// Counts the time of a thing that has fallen off a body. First it lies for a while, and then it dissolves.
struct DespawnCountdown {
    void Begin(float secondsToLie, float secondsToDissolve = 0.35f) {
        *this = {secondsToLie, secondsToDissolve, secondsToDissolve};
    }
    // To be called once in each frame. Gives how much of the thing is still visible, from 1 to 0.
    float Advance() {
        if (isDespawning())
            countDissolve -= engine::Time::Delta();
        else
            countTimeToDespawn -= engine::Time::Delta();
        return std::max(countDissolve, 0.0f) / timeDissolve;
    }
    // Whether the thing dissolves, or has dissolved.
    bool isDespawning() const { return countTimeToDespawn <= 0; }

    float countTimeToDespawn = 0;  // seconds until the dissolving begins
    float countDissolve = 1;       // seconds of dissolving that are left
    float timeDissolve = 1;        // seconds from the beginning of the dissolving to its end
};

}  // namespace Orvale

#pragma once

namespace engine {

class Walker;

// All agents that are enabled. Steering, avoidance and pushing are done together, so that it doesn't matter
// who comes first.
class Crowd {
public:
    static void Join(Walker& walker);
    static void Leave(Walker& walker);
    static void Advance(float seconds);  // driven by the frame loop
};

}  // namespace engine

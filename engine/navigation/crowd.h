#pragma once

namespace engine {

class Walker;

// Moves all enabled agents together. A Walker (walker.h) is what the crowd knows of an agent. Every agent
// decides about its step before the first one moves, so the order of the agents makes no difference.
class Crowd {
public:
    static void Join(Walker& walker);
    static void Leave(Walker& walker);
    static void Advance(float seconds);  // called in each frame
};

}  // namespace engine

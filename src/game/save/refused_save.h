#pragma once

#include "engine/core/routine.h"

namespace Orvale {

// The disk is full, say: the player must know that he plays on for nothing.
struct RefusedSave {
    static engine::Routine<> Tell();  // on the map, when no other message shows
};

}  // namespace Orvale

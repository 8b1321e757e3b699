#pragma once

#include "engine/core/routine.h"

namespace Orvale {

// Tells the player that his progress could not be saved, for example because the disk is full.
struct RefusedSave {
    static engine::Routine<> Tell();  // waits until the player is on the map and sees no other message
};

}  // namespace Orvale

#pragma once

namespace Orvale {

// An enemy has entered after LastFallEvent, and the player must shoot him before the battle can end. When
// this enemy has fallen, LastFallEvent is posted again.
struct FightGoesOnEvent {};

}  // namespace Orvale

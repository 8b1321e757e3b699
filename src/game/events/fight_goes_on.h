#pragma once

namespace Orvale {

// Somebody has come after LastFallEvent, and must be shot. LastFallEvent comes again when he has fallen.
struct FightGoesOnEvent {};

}  // namespace Orvale

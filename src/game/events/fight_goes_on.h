#pragma once

namespace Orvale {

struct FightGoesOnEvent {};  // somebody has come after LastFallEvent, and must be shot: that one comes again

}  // namespace Orvale

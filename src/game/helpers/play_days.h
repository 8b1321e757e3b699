#pragma once

namespace Orvale::DUtil {

// Saves in the player's record when he plays, and whether this is his first session of the day. Only the
// first call in a run does anything.
void CheckFirstSession();

}  // namespace Orvale::DUtil

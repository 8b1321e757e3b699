#pragma once

namespace Orvale::DUtil {

// Notes in the player's record when he plays, and whether it is the first time today. Once in a run.
void CheckFirstSession();

}  // namespace Orvale::DUtil

#pragma once

namespace Orvale {

// Whether the player is choosing between the progress on his device and that in the cloud (LOADDATA), or not
// (NONE).
enum class SubCheckLoadDataState : int { CHECKLOADDATA_STATE_NONE = 0, CHECKLOADDATA_STATE_LOADDATA = 3 };

}  // namespace Orvale

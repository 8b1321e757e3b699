#pragma once

namespace Orvale {

// How far the choice between the device's progress and the cloud's has come.
enum class SubCheckLoadDataState : int { CHECKLOADDATA_STATE_NONE = 0, CHECKLOADDATA_STATE_LOADDATA = 3 };

}  // namespace Orvale

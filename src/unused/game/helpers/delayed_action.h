#pragma once

#include <functional>

#include "engine/core/routine.h"

// Actions that wait. They belong to DSystem, so no change of scene ends them.
namespace Orvale::DUtil {

void DelayAction(std::function<void()> action, int frameCount);  // 0 frames: inside the call
void DelayAction(std::function<void()> action, float seconds);   // of game time
void DelayAction(std::function<void()> action, std::function<bool()> condition);

inline engine::Wait GetWaitForSeconds(float seconds) { return engine::Seconds(seconds); }

}  // namespace Orvale::DUtil

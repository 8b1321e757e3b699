/*
 * Fills the bar by running value over total while a request is active.
 */
#include "unused/ui/parts/d_mini_loading.h"

namespace Orvale {

DESCRIBE(DMiniLoading, foreground, des)

void DMiniLoading::SetValueTotal(float fv) {
    // A total of 0 means not yet set, so ResetCurrent makes room for a new one.
    if (fValueTotal == 0) fValueTotal = fv;
}

void DMiniLoading::ResetCurrent() {
    isRequestShowLoading = false;
    fValueTotal = fRunningValue = 0;
    SetFValueOnly(0);
}

void DMiniLoading::OnFrame() {
    if (!isRequestShowLoading || fValueTotal == 0) return;
    SetFValueOnly(fRunningValue / fValueTotal);
    // Checked after drawing, so the bar reaches its full amount before the updates stop.
    isRequestShowLoading = fRunningValue < fValueTotal;
}

}  // namespace Orvale

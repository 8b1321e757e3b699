/*
 * Provides a delay routine that waits the given seconds and does nothing more.
 */
#include "unused/meta/medals/tier_item_ctrl.h"

namespace Orvale {

DESCRIBE(TierItemCtrl)

engine::Routine<> TierItemCtrl::RefreshDelay(float delay) { co_await engine::Seconds(delay); }

}  // namespace Orvale

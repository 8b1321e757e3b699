/*
 * Describes a DMiniLoading under a second class name, adding no members.
 */
#include "unused/ui/screens/mission/loadout/d_mini_loading_ctrl.h"

namespace Orvale {

DESCRIBE(DMiniLoadingCtrl)

}  // namespace Orvale

#include "ui/screens/mission/unused/loadout/d_mini_loading_ctrl.h"

namespace Orvale {

DESCRIBE(DMiniLoadingCtrl)

}  // namespace Orvale

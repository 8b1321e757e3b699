/*
 * Describes the labels and reward objects of a panel without behaviour.
 */
#include "unused/ui/screens/hud/endless/endless_process_ui.h"

namespace Orvale {

DESCRIBE(EndlessProcessUI, lbWave, lbNumOfGold, lbNumOfCash, grRewardFirst, goRewardGold, goRewardCash,
         goRewardBox)

}  // namespace Orvale

/*
 * Describes the labels and the image; the fading comes from FadingNotice.
 */
#include "unused/ui/screens/hud/endless/boost_bonus.h"

namespace Orvale {

DESCRIBE(BoostBonus, lbWave, NumberLbl, NameLbl, IconSprt)

}  // namespace Orvale

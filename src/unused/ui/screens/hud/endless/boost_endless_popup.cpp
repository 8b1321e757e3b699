/*
 * Describes a popup that adds no fields or methods to View.
 */
#include "unused/ui/screens/hud/endless/boost_endless_popup.h"

namespace Orvale {

DESCRIBE(BoostEndlessPopup)

}  // namespace Orvale

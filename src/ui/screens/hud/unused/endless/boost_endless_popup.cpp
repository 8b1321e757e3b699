#include "ui/screens/hud/unused/endless/boost_endless_popup.h"

namespace Orvale {

DESCRIBE(BoostEndlessPopup)

}  // namespace Orvale

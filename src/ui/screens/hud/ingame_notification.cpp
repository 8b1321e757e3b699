#include "ui/screens/hud/ingame_notification.h"

namespace Orvale {

DESCRIBE(IngameNotification)

}  // namespace Orvale

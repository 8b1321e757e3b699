#include "ui/host/gui_player_setting_controller.h"

namespace Orvale {

DESCRIBE(GuiPlayerSettingController)

}  // namespace Orvale

#include "ui/screens/hud/unused/techs/in_game_hud_item.h"

namespace Orvale {

DESCRIBE(InGameHUDItem)

}  // namespace Orvale

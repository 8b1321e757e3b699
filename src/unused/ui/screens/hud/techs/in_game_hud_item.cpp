/*
 * Describes the base that HUD parts share; it has no fields.
 */
#include "unused/ui/screens/hud/techs/in_game_hud_item.h"

namespace Orvale {

DESCRIBE(InGameHUDItem)

}  // namespace Orvale

/*
 * Describes the medal holder's two fields, its template and root.
 */
#include "unused/ui/screens/hud/techs/hud_medal_ctrl.h"

namespace Orvale {

DESCRIBE(HUDMedalCtrl, _medalLiteTemplate, _medalRoot)

}  // namespace Orvale

/*
 * Describes the tech holder's two fields, its template and root.
 */
#include "unused/ui/screens/hud/techs/hud_tech_ctrl.h"

namespace Orvale {

DESCRIBE(HUDTechCtrl, _techLiteTemplate, _techRoot)

}  // namespace Orvale

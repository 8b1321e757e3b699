/*
 * Registers two types that have no described members of their own.
 */
#include "unused/ui/host/dialog_drone_part_box.h"

namespace Orvale {

DESCRIBE(DialogDronePartBox)
DESCRIBE(DialogDronePartBoxController)

}  // namespace Orvale

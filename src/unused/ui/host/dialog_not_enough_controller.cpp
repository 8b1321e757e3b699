/*
 * Registers a controller that makes no object and ignores Show and Hide.
 */
#include "unused/ui/host/dialog_not_enough_controller.h"

namespace Orvale {

DESCRIBE(DialogNotEnoughController)

}  // namespace Orvale

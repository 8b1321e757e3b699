#include "player/buff_modifier_controller.h"

namespace Orvale {

DESCRIBE(BuffModifierController)

}  // namespace Orvale

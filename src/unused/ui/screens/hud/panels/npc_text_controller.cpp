/*
 * Describes a marker component that has no fields or methods.
 */
#include "unused/ui/screens/hud/panels/npc_text_controller.h"

namespace Orvale {

DESCRIBE(NPCTextController)

}  // namespace Orvale

#include "ui/screens/hud/unused/panels/npc_text_controller.h"

namespace Orvale {

DESCRIBE(NPCTextController)

}  // namespace Orvale

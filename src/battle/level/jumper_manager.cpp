#include "battle/level/jumper_manager.h"

namespace Orvale {

DESCRIBE(JumperPos)
DESCRIBE(JumperManager)

void JumperManager::OnCreate() {
    ManualSingletonMono::OnCreate();
    jumperPos = Object().GetAllBelow<JumperPos>();
}

}  // namespace Orvale

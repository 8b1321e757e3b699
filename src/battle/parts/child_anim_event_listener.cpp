#include "battle/parts/child_anim_event_listener.h"

namespace Orvale {

DESCRIBE(ChildAnimEventListener, CallTrigger)

void ChildAnimEventListener::CallTrigger(std::string param) {
    if (AnimTrigger) AnimTrigger(param);
}

}  // namespace Orvale

#include "shop/vip_subscription_controller.h"

#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

bool VIPSubscriptionController::IsUnlock() {
    return DSystem::instance()->userData->battleCompleted.Max() > 3;
}

}  // namespace Orvale

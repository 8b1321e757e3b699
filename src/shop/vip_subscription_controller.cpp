#include "shop/vip_subscription_controller.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

bool VIPSubscriptionController::IsUnlock() {
    return GameHub::instance()->userData->battleCompleted.Max() > 3;
}

}  // namespace Orvale

#include "meta/encyclopedia/unlock_zombie_notifier.h"

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "meta/encyclopedia/zombie_category_controller.h"

namespace Orvale {

bool UnlockZombieNotifier::IsHaveNoti() {
    if (entry) return ZombieCategoryController::Instance->CanClaim(*entry);
    return ConfigManager::instance()->configZombieCategory()->FindFirst(
        [](const auto& any) { return ZombieCategoryController::Instance->CanClaim(any); });
}

}  // namespace Orvale

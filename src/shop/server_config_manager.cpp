#include "shop/server_config_manager.h"

#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/math/numbers.h"

namespace Orvale {

DESCRIBE(ServerConfigManager, SkinShopSaleOffRate, SkinShopSaleOffMonth)

using engine::DateTime, engine::TimeKind, engine::TimeSpan;

void ServerConfigManager::OnCreate() {
    Object().Root().Persist();
    const std::int64_t now = engine::WallClock::UtcNow().Ticks();
    lServerTimeFromStartUp = DateTime(now - now % TimeSpan::kSecond, TimeKind::Local).ToFileTime();
    fTimeFromGetServerTime = engine::Time::RealNow();
}

std::int64_t ServerConfigManager::lServerTime() const {
    const float passed = engine::Time::RealNow() - fTimeFromGetServerTime;
    return lServerTimeFromStartUp + engine::ToInt<std::int64_t>(passed) * TimeSpan::kSecond;
}

}  // namespace Orvale

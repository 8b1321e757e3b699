#pragma once

#include "core/singleton_mono.h"
#include "engine/data/date_time.h"

namespace Orvale {

// The clock that all days and offers of the game go by: the server's, so that setting the device's clock
// moves nothing. Until the server has told the time it is the device's, in UTC. It advances in whole seconds
// of real time.
class ServerConfigManager : public SingletonMono<ServerConfigManager> {
    DESCRIBED(SingletonMono)
public:
    engine::DateTime Now() const { return engine::DateTime::FromFileTime(lServerTime()); }
    std::int64_t lServerTime() const;  // the same as ticks since 1601

    bool HaveServerTime = false;
    engine::DateTime currentServerTime;  // what the server said last; the earliest date until then

    bool IsAlienBlood = false;  // blood is green for everybody

    int SkinShopSaleOffRate = 20;  // per cent that a skin gets cheaper
    int SkinShopSaleOffMonth = 6;  // as many months after its event began

private:
    void OnCreate() override;

    std::int64_t lServerTimeFromStartUp = 0;
    float fTimeFromGetServerTime = 0;
};

}  // namespace Orvale

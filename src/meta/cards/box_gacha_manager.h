#pragma once

#include <memory>
#include <string>

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(BoxEarnLocation, int, RAIDBOSS = 2, EVENTSHORTTIME = 3)

struct BoxItemData {
    std::string boxImage;
};

// The boxes of cards that battles can win. There are none yet.
class BoxGachaManager {
public:
    using Box = std::shared_ptr<BoxItemData>;

    static Box GenerateNewBoxData(int /*boxId*/, int /*price*/, BoxEarnLocation, int /*playerLevel*/) {
        return {};
    }
    static Box GenerateNewRaidBoss_BoxData(int /*milestone*/) { return {}; }
    static void OpenAtOnce(const Box&) {}
};

}  // namespace Orvale

#include "liveops/event_statics.h"

#include <algorithm>

namespace Orvale {

const EventBundleIAPInfo* EventStatics::GetIAPProduct(std::string_view askIap) {
    for (auto* products : {&iapInfos, &monkeyEvtIapInfos, &staticSellingIapInfos}) {
        const auto found = std::ranges::find(**products, askIap, &EventBundleIAPInfo::iap);
        if (found != (*products)->end()) return &*found;
    }
    return nullptr;
}

}  // namespace Orvale

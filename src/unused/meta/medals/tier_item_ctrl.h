#pragma once

#include <string_view>

#include "ui/assets/object_to_pool.h"

namespace Orvale {

// A tier of a medal. It shows what its template holds.
class TierItemCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    static constexpr std::string_view kValueFormat = "+{0}%", kTierFormat = "";

    void ShowTier() {}
    void Refresh() {}
    bool PlayEffect() { return false; }
    void CheckActiveEffect() {}
    engine::Routine<> RefreshDelay(float delay);

    int tierId = 0, Index = 0;
};

}  // namespace Orvale

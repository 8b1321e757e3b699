#pragma once

#include "loading/loading.h"

namespace Orvale {

// Straight into a battle that stands in the first scene.
class FastLoginLoading : public Loading {
public:
    using Loading::Loading;
    void Update(int step) override;
};

}  // namespace Orvale

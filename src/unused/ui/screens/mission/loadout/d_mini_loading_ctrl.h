#pragma once

#include "unused/ui/parts/d_mini_loading.h"

namespace Orvale {

// The bar of downloads, by the name that the loadout screen's templates know it by.
class DMiniLoadingCtrl : public DMiniLoading {
    DESCRIBED(DMiniLoading)
};

}  // namespace Orvale

#include "services/ads/native_ads_display_object.h"

namespace Orvale {

DESCRIBE(NativeAdsDisplayObject)

}  // namespace Orvale

#include "core/build_info.h"

namespace Orvale {

constinit const std::string_view BuildInfo::CdnServer = ORVALE_CDN_SERVER;
constinit const std::string_view BuildInfo::BuildFlavor = ORVALE_FLAVOUR;

}  // namespace Orvale

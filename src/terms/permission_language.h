#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The languages to which a device can be set.
DESCRIBED_ENUM(PermissionLanguage, int, English = 0, German = 1, Russian = 2, French = 3, Italian = 4,
               Japan = 5, TChinese = 6, SChinese = 7, Spanish = 8, Thai = 9, Korean = 10, Vietnam = 11,
               Brazil = 12, Turkish = 13, Indonesia = 14)

}  // namespace Orvale

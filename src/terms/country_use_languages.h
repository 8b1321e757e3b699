#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The languages of the game's content, named by their countries. `Language` numbers the languages of texts,
// and `PermissionLanguage` those of devices. These three enumerations use different numbers.
DESCRIBED_ENUM(CountryUseLanguages, int, None = 0, US = 1, DE = 2, FR = 3, IT = 4, ES = 5, RU = 6, KR = 7,
               JP = 8, TH = 9, VN = 10, CNS = 11, CNT = 12, BRA_POR = 13, TUR = 14, ID = 15)

}  // namespace Orvale

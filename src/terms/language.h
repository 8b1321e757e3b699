#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The languages of the game's texts. The settings store keeps these numbers, so they can't be changed.
DESCRIBED_ENUM(Language, int, English = 1, German = 2, Russian = 3, French = 4, Italian = 5, Japanese = 6,
               TraditionalChinese = 7, SimplifiedChinese = 8, Spanish = 9, Thai = 10, Korean = 11,
               Vietnamese = 12, BrazilianPortuguese = 13, Turkish = 14, Indonesian = 15)

}  // namespace Orvale

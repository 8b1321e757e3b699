#include "game/records/custom_buttons_data.h"

#include <algorithm>
#include <cmath>

namespace Orvale {

DESCRIBE(CustomButtonsData::CustomButtonsDataStruct, Version, IsAimLeft, FireAreaAnchorsMin,
         FireAreaAnchorsMax, FireAreaOffsetMin, FireAreaOffsetMax, AimAreaAnchorsMin, AimAreaAnchorsMax,
         AimAreaOffsetMin, AimAreaOffsetMax, BtnFirePos, BtnReloadPos, BtnChangeGunPos, BtnAimDownSightsPos,
         BtnAimPos)
DESCRIBE(CustomButtonsData, Data)

bool CustomButtonsData::CustomButtonsDataStruct::operator==(const CustomButtonsDataStruct& other) const {
    using Layout = CustomButtonsDataStruct;
    for (const auto field :
         {&Layout::FireAreaAnchorsMin, &Layout::FireAreaAnchorsMax, &Layout::FireAreaOffsetMin,
          &Layout::FireAreaOffsetMax, &Layout::AimAreaAnchorsMin, &Layout::AimAreaAnchorsMax,
          &Layout::AimAreaOffsetMin, &Layout::AimAreaOffsetMax, &Layout::BtnFirePos, &Layout::BtnReloadPos,
          &Layout::BtnChangeGunPos, &Layout::BtnAimDownSightsPos, &Layout::BtnAimPos}) {
        const engine::Vec2 apart = this->*field - other.*field;
        if (std::max(std::abs(apart.x), std::abs(apart.y)) > 0.001f) return false;
    }
    return IsAimLeft == other.IsAimLeft;
}

}  // namespace Orvale

#include "game/records/custom_buttons_data.h"

namespace Orvale {

DESCRIBE(CustomButtonsData::CustomButtonsDataStruct, Version, IsAimLeft, FireAreaAnchorsMin,
         FireAreaAnchorsMax, FireAreaOffsetMin, FireAreaOffsetMax, AimAreaAnchorsMin, AimAreaAnchorsMax,
         AimAreaOffsetMin, AimAreaOffsetMax, BtnFirePos, BtnReloadPos, BtnChangeGunPos, BtnAimDownSightsPos,
         BtnAimPos)
DESCRIBE(CustomButtonsData, Data)

}  // namespace Orvale

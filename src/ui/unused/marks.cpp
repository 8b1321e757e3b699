#include "ui/unused/marks.h"

namespace Orvale {

DESCRIBE(GuiFeedBack)
DESCRIBE(DummyWMIcon)
DESCRIBE(ScreenSpaceCanvas, matchWidthOrHeight, distance)
DESCRIBE(LocalizationComp, Text, Params)
DESCRIBE(InfoAssetRef, AssetRef, infoType)
DESCRIBE(InGameHUDAssetRef, AssetRef, hudType)

}  // namespace Orvale

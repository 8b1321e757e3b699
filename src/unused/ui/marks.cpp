/*
 * Describes the fields of components and records that hold data and have no behaviour of their
 * own; those without fields are described by name.
 */
#include "unused/ui/marks.h"

namespace Orvale {

DESCRIBE(GuiFeedBack)
DESCRIBE(ControlMap2D)
DESCRIBE(ControlMap2DScanner)
DESCRIBE(ControlPointMap2D)
DESCRIBE(UGUIConverter)
DESCRIBE(DummyWMIcon)
DESCRIBE(ScreenSpaceCanvas, matchWidthOrHeight, distance)
DESCRIBE(LocalizationComp, Text, Params)
DESCRIBE(InfoAssetRef, AssetRef, infoType)
DESCRIBE(InGameHUDAssetRef, AssetRef, hudType)

}  // namespace Orvale

/*
 * Writes the seconds in `val` into `test` as text each time the fields are validated.
 */
#include "unused/ui/host/capture_ui_controller.h"

#include "game/helpers/float_extensions.h"

namespace Orvale {

DESCRIBE(CaptureUIController, val, test, OnValidate)

void CaptureUIController::OnValidate() { test = FloatExtensions::ConvertSecAndMiliSec(val); }

}  // namespace Orvale

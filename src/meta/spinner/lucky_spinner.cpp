#include "meta/spinner/lucky_spinner.h"

#include "engine/core/describe.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(LuckySpinner)

void LuckySpinner::Show() { Object().SetActive(true); }

}  // namespace Orvale

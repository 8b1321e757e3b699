#pragma once

#include "terms/e_popup.h"

namespace Orvale {

enum class DamageType : int;

// The badge beside the crosshair for this kind of damage. Kinds without a badge give ePopup::Fatal, for which
// nothing shows.
ePopup PopupOfDamage(DamageType damage);

}  // namespace Orvale

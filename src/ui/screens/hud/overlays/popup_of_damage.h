#pragma once

#include "terms/damage_type.h"
#include "terms/e_popup.h"

namespace Orvale {

// The badge that tells of a kind of damage; Fatal for those without one of their own.
ePopup PopupOfDamage(DamageType damage);

}  // namespace Orvale

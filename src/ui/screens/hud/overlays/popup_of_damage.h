#pragma once

#include "terms/e_popup.h"

namespace Orvale {

enum class DamageType : int;

// The badge that tells of a kind of damage; Fatal for those without one of their own.
ePopup PopupOfDamage(DamageType damage);

}  // namespace Orvale

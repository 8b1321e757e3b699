#include "unused/meta/medals/medal_system_coming_soon_ctrl.h"

#include "unused/meta/medals/medal_system_helper.h"

namespace Orvale {

DESCRIBE(MedalSystemComingSoonCtrl, _lbUnlock)

void MedalSystemComingSoonCtrl::OnSceneStart() {
    _lbUnlock->SetTextId(10510, MedalSystemHelper::MISSION_UNLOCK_MEDAL_SYSTEM);
}

}  // namespace Orvale

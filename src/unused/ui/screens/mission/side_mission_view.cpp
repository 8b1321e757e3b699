/*
 * Fills both labels once at scene start, with the unlocking mission as the argument of the first
 * text.
 */
#include "unused/ui/screens/mission/side_mission_view.h"

#include "game/helpers/d_define.h"

namespace Orvale {

DESCRIBE(SideMissionView, lockEndLessTxt1, lockEndLessTxt2)

void SideMissionView::OnSceneStart() {
    lockEndLessTxt1->SetTextId(5641, DDefine::SIDE_MISSION_UNLOCK_MISSION);
    lockEndLessTxt2->SetTextId(5642);
}

}  // namespace Orvale

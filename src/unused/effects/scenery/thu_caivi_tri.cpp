/*
 * Adds up frame times and, once they pass 0.1 seconds, sets the box to a height of 0.1 without
 * moving it sideways.
 */
#include "unused/effects/scenery/thu_caivi_tri.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ThuCaiviTri, cucBox, isOneTime)

void ThuCaiviTri::OnFrame() {
    if (oneTime && (limitTime += Time::Delta()) > 0.1f) {
        cucBox->SetPosition(cucBox->Position().Flat() + Vec3::Up() * 0.1f);
        limitTime = 0;
    }
    if (isOneTime) oneTime = false;
}

}  // namespace Orvale

#include "debug/cheats/cheats_only.h"

#include "core/build_info.h"
#include "engine/scene/scene_object.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(CheatsOnly, panel, made)

bool AreCheatsOn() {
    return BuildInfo::AllowsCheats() && DSystem::instance() && DSystem::instance()->isUseCheat;
}

void CheatsOnly::OnFrame() {
    if (AreCheatsOn() && !made) made = panel->Clone(&Object());
    if (!AreCheatsOn() && made) made->Destroy();
}

}  // namespace Orvale

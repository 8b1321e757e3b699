#include "debug/cheats/cheats_only.h"

#include <algorithm>

#include "core/build_info.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(CheatsOnly, panel, made, PanelsMade)

bool AreCheatsOn() {
    return BuildInfo::AllowsCheats() && GameHub::instance() && GameHub::instance()->isUseCheat;
}

int CheatsOnly::PanelsMade() const {
    const auto hasOne = [](const engine::Ref<CheatsOnly>& place) { return static_cast<bool>(place->made); };
    return static_cast<int>(std::ranges::count_if(engine::FindAll<CheatsOnly>(true), hasOne));
}

void CheatsOnly::OnFrame() {
    if (AreCheatsOn() && !made) made = panel->Clone(&Object());
    if (!AreCheatsOn() && made) made->Destroy();
}

}  // namespace Orvale

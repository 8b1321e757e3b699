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
    constexpr bool kWithInactive = true;
    const auto hasPanel = [](const engine::Ref<CheatsOnly>& place) { return static_cast<bool>(place->made); };
    return static_cast<int>(std::ranges::count_if(engine::FindAll<CheatsOnly>(kWithInactive), hasPanel));
}

void CheatsOnly::OnFrame() {
    if (AreCheatsOn() && !made) made = panel->Clone(&Object());
    if (!AreCheatsOn() && made) made->Destroy();
}

}  // namespace Orvale

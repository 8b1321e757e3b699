#include "ui/screens/mission/places_ahead.h"

#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_position.h"
#include "engine/core/per_run.h"
#include "engine/render/display.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "game/misssion_info.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(PlacesAhead)

namespace {

engine::PerRun<std::set<std::string>> placesSeen;  // the places that have been drawn since the game started

}  // namespace

void PlacesAhead::OnEnable() {
    // Without a window nothing is drawn, and LookAtAll would wait for its first picture for ever.
    if (engine::Display::IsOpen()) StartRoutine(LookAtAll());
}

engine::Routine<> PlacesAhead::LookAtAll() {
    const auto view = Get<engine::ModelView>();
    const engine::OrderedMap offered(DSystem::instance()->userData->DicMission());
    for (const auto& [offer, mission] : offered) {
        const PositionConfig* place =
            ConfigManager::instance()->configPosition()->GetConfigByID(mission.idPosition);
        if (!place) continue;
        const bool isNew = placesSeen->insert(place->picAtPos).second;
        if (!isNew) continue;
        co_await engine::NextFrame();  // so that the map itself is drawn first
        view->SetTemplate(engine::Template::Named("Prefab/Postcard/" + place->picAtPos));
        while (!view->ShownPicture()) co_await engine::NextFrame();
    }
    view->SetTemplate({});
}

}  // namespace Orvale

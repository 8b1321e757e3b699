#include "game/helpers/c_debug.h"

#include "engine/core/log.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"

namespace Orvale {

void CDebug::Warning(std::string_view message) {
    const auto& system = GameHub::instance();
    if (system && system->isUseCheat) engine::log::Warning(message);
}

engine::Ref<engine::SceneObject> CDebug::DebugPoint(engine::Vec3 position, PrimitiveShape shape, float scale,
                                                    engine::SceneObject* parent, std::string_view name) {
    const std::string shapeName = engine::ToText(shape);
    const auto marker = engine::SceneObject::Create(name.empty() ? shapeName : std::string(name));
    marker->Add<engine::Solids>()->SetModel(engine::Model::Named("Models/Marker/" + shapeName));
    marker->SetParent(parent);
    marker->SetPosition(position);
    marker->SetLocalScale(engine::Vec3::One() * scale);
    return marker;
}

}  // namespace Orvale

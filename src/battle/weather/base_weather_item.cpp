#include "battle/weather/base_weather_item.h"

#include "engine/render/environment.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(IWeatherItem)
DESCRIBE(BaseWeatherItem, cover)

void BaseWeatherItem::Init(const PrefabData& data) {
    prefabData = data;
    Follow(/*turns=*/true);  // without FollowRotation, the item keeps this direction
    engine::Environment::Changeable().cover = cover;
}

void BaseWeatherItem::Dispose() { engine::Environment::Changeable().cover = engine::Colour::Clear(); }

void BaseWeatherItem::Follow(bool turns) {
    const auto& player = GameHub::instance()->player;
    if (!prefabData || prefabData->FixedLocation || !player) return;
    constexpr float kFeetToEye = 1.68f;  // metres
    SetPosition(player->Position() - engine::Vec3::Up() * kFeetToEye);
    if (turns) Object().SetAngles({0, player->Object().Angles().y + prefabData->RotationY, 0});
}

engine::Vec3 BaseWeatherItem::RotatePointAroundPivot(engine::Vec3 point, engine::Vec3 pivot,
                                                     engine::Vec3 angles) {
    return pivot + engine::Rotation::Euler(angles) * (point - pivot);
}

}  // namespace Orvale

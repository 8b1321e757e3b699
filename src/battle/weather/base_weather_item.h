#pragma once

#include <optional>

#include "battle/weather/weather_data.h"
#include "engine/scene/component.h"

namespace Orvale {

// The base of everything that the weather adds to the scene: rain, snow, leaves.
class IWeatherItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(const PrefabData& data) = 0;
    virtual void Update() = 0;  // called in each frame, when all objects have moved
    virtual void Dispose() {}
};

// A weather item that stays at the player's feet, so that it surrounds him wherever he goes.
class BaseWeatherItem : public IWeatherItem {
    DESCRIBED(IWeatherItem)
public:
    void Init(const PrefabData& data) override;
    void Update() override { Follow(prefabData && prefabData->FollowRotation); }
    void Dispose() override;

    // So far the game doesn't use this.
    static engine::Vec3 RotatePointAroundPivot(engine::Vec3 point, engine::Vec3 pivot, engine::Vec3 angles);

private:
    void Follow(bool turns);  // `turns`: also turns with the player

    std::optional<PrefabData> prefabData;
    engine::Colour cover = engine::Colour::Clear();  // what lies on the ground and on roofs, for example snow
};

}  // namespace Orvale

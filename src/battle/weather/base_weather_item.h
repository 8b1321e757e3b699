#pragma once

#include <optional>

#include "battle/weather/weather_data.h"
#include "engine/scene/component.h"

namespace Orvale {

// What a weather brings into the scene: rain, snow, leaves.
class IWeatherItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(const PrefabData& data) = 0;
    virtual void Update() = 0;  // in each frame, after everybody's OnFrame
    virtual void Dispose() {}
};

// One that keeps to the player's feet.
class BaseWeatherItem : public IWeatherItem {
    DESCRIBED(IWeatherItem)
public:
    void Init(const PrefabData& data) override;
    void Update() override { Follow(prefabData && prefabData->FollowRotation); }
    void Dispose() override;

    static engine::Vec3 RotatePointAroundPivot(engine::Vec3 point, engine::Vec3 pivot, engine::Vec3 angles);

private:
    void Follow(bool turns);

    std::optional<PrefabData> prefabData;
    engine::Colour cover = engine::Colour::Clear();  // what it leaves on the ground and on roofs
};

}  // namespace Orvale

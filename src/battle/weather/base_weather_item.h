#pragma once

#include <optional>

#include "battle/weather/weather_data.h"
#include "engine/scene/component.h"

namespace Orvale {

// What a weather brings into the scene: rain, snow, leaves. It keeps to the player's feet.
class BaseWeatherItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(const PrefabData& data);
    virtual void Update() { Follow(prefabData && prefabData->FollowRotation); }
    virtual void Dispose() {}

    static engine::Vec3 RotatePointAroundPivot(engine::Vec3 point, engine::Vec3 pivot, engine::Vec3 angles);

private:
    void Follow(bool turns);

    std::optional<PrefabData> prefabData;
};

}  // namespace Orvale

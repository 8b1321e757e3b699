#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Line;
}

namespace Orvale {

class BotController;
class PlayerController;

// The way that an arrow of a crossbow would take, as its player aims now. No gun has one: in the scene
// Workbench it is aimed by its own pitch.
class DirectionLine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float Velocity() const { return velocity * VelocityEffectMod; }

    std::vector<engine::Vec3> points;  // seen from the object
    float VelocityEffectMod = 1;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    float Pitch() const;
    void FindPoints(float elevation);
    void ShowNodes();

    bool USE_DIRECTION_LINE = false, SHOW_DIRECTION_LINE_NODE = false;  // draws it; marks its points
    engine::Ref<engine::Line> lines;
    engine::Ref<engine::SceneObject> spheres;  // holds a mark for each point, copies of its first one
    float velocity = 50, speedRatio = 1;       // of the gun, where there is one
    float delay_show_time = 0.1f;

    float delay_show_timer = 0;
    engine::Ref<PlayerController> player;
    engine::Ref<BotController> bot;
};

}  // namespace Orvale

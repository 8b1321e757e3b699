#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Orvale {

// A hostage whom enemies attack. The mission is lost when he dies. No map has a hostage yet.
class Victim : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetUp(engine::Vec3 pos, std::string name, float radius, double hp);
    void DecreaseHP(double damage);
    float GetPercentHPRemain() const { return static_cast<float>(CurHP / TotalHP); }  // from 0 to 1

    std::string Name;  // the name by which the mission's script sends enemies to the hostage
    float Radius = 0;  // metres around the hostage in which enemies have reached him
    double TotalHP = 0, CurHP = 0;
    engine::Ref<engine::SceneObject> victimObj;  // the health bar is above this object

private:
    void OnCreate() override { CurHP = TotalHP; }
};

}  // namespace Orvale

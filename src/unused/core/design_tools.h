#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

// What level designers put into scenes. None of it does anything in the running game by itself.
namespace Orvale {

// Switches between two looks of a scene.
class GenerateLevelDesignToolOnOffObjectOnScene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartGenerate() { Show(true); }
    void StopGenerate() { Show(false); }

private:
    void Show(bool design);

    std::vector<engine::Ref<engine::SceneObject>> ObjectsWillActive, ObjectsWillInActive;
};

// Marks a place and the direction in which it looks.
class Explorer : public engine::Component {
    DESCRIBED(engine::Component)
};

// Marks what has to be scaled on narrow screens.
class RescaleByScreen43 : public engine::Component {
    DESCRIBED(engine::Component)
};

// Gives all children of an object the same name. In the running game its object goes off.
class DTransformChildUtil : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetChildren(std::string n);

private:
    void OnFrame() override { Object().SetActive(false); }
};

// Lists the points between which the player moves.
class playerMovingPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<engine::SceneObject>> SpawnPoint;
};

}  // namespace Orvale

#pragma once

#include <string>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/model.h"
#include "engine/scene/component.h"
#include "zombies/cuts/despawn_countdown.h"

namespace Orvale {

class BonePart;

// A piece that was cut off. It tumbles, stains the ground, dissolves, and is parked under its object's name.
class DetachedPart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float TimeToDespawn = 3;

    // An object that shows a rigid model, without colliders or a body yet. It is switched off.
    static engine::Ref<engine::SceneObject> Make(const std::string& name, engine::Ref<engine::Model> model);
    void AddHull();  // a collider around what its mesh shows

    void InitMaterial(const engine::Ref<engine::Material>& from);  // a copy of it, shown whole
    void InitNewMaterial();
    void SetCountTimeToDespawn(float time) { countdown.countTimeToDespawn = time; }
    void ForceRemoveMeshAfterDisable() { _isForceRemoveMesh = true; }
    void SetBonePart(BonePart& stump);  // goes with it
    void CreatePoints();
    void ClearMesh();  // lets go of it; other pieces may share it

    std::vector<engine::Ref<engine::SceneObject>>
        points;               // where guns hang effects: top, middle, left, right
    bool isUsedOnce = false;  // destroyed, not parked

private:
    void OnEnable() override { countdown.Begin(TimeToDespawn); }
    void OnDisable() override;
    void OnFrame() override;
    void OnContactEnter(const engine::Contact& contact) override;
    void SetDissolve(float value);

    DespawnCountdown countdown;
    engine::Ref<BonePart> bonePart;
    bool _isForceRemoveMesh = false;
    float lastEffectTime = 0;
    engine::Vec3 lastEffectPosition;
};

// Puts the node that physics moves on its layer, and back in its place when the piece is parked.
class DetachedPartBeHit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::SceneObject& physicTransform, int layer);
    void Force(engine::Vec3) {}

private:
    void OnDisable() override;

    engine::Ref<engine::SceneObject> _physicTransform;
    engine::Vec3 _cachePosition, _cacheEulerAngles;
};

}  // namespace Orvale

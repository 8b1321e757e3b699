#pragma once

#include <string>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/model.h"
#include "engine/scene/component.h"
#include "zombies/cuts/despawn_countdown.h"

namespace Orvale {

class BonePart;

// A piece of a body that was cut off. It falls, leaves blood on the ground and dissolves. Then it returns to
// the ObjectPoolManager, where the name of its object says which piece it is.
class DetachedPart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float TimeToDespawn = 3;  // seconds that a piece lies before it dissolves

    // Makes an inactive object that shows this model. It still needs a collider and a RigidBody.
    static engine::Ref<engine::SceneObject> Make(const std::string& name, engine::Ref<engine::Model> model);
    void AddHull();  // adds a collider around the visible part of the mesh

    // InitMaterial makes the piece fully visible in this material. In spite of its name, InitNewMaterial does
    // the same with the material that the piece has already.
    void InitMaterial(const engine::Ref<engine::Material>& from);
    void InitNewMaterial();
    void SetCountTimeToDespawn(float time) { countdown.countTimeToDespawn = time; }  // seconds
    // Lets the piece lose its mesh when it disappears, because it gets a new one each time.
    void ForceRemoveMeshAfterDisable() { _isForceRemoveMesh = true; }
    void SetBonePart(BonePart& stump);  // the stump then moves and dissolves with the piece; not used now
    void CreatePoints();                // fills `points`
    void ClearMesh();                   // the piece shows nothing any more; others with the same mesh keep it

    // Where guns show effects: at the top, in the middle, on the left and on the right.
    std::vector<engine::Ref<engine::SceneObject>> points;
    bool isUsedOnce = false;  // the piece is destroyed at its end, and doesn't return to the pool

private:
    void OnEnable() override { countdown.Begin(TimeToDespawn); }
    void OnDisable() override;
    void OnFrame() override;
    void OnContactEnter(const engine::Contact& contact) override;
    void SetDissolve(float value);

    DespawnCountdown countdown;
    engine::Ref<BonePart> bonePart;
    bool _isForceRemoveMesh = false;
    float lastEffectTime = 0;  // when and where the piece last left a stain of blood
    engine::Vec3 lastEffectPosition;
};

// Sets the layer of `physicTransform`, the object that physics moves. That can be a child of the piece, which
// returns to its place when the piece is gone. At present all pieces pass their own object.
class DetachedPartBeHit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::SceneObject& physicTransform, int layer);
    void Force(engine::Vec3) {}  // does nothing: hits don't move a piece

private:
    void OnDisable() override;

    engine::Ref<engine::SceneObject> _physicTransform;
    engine::Vec3 _cachePosition, _cacheEulerAngles;
};

}  // namespace Orvale

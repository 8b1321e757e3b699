#pragma once

#include <vector>

#include "engine/core/random.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;
class ZombieBase;

// Two arcs that crackle from a top over a middle into two feet, until their time is up. From the gun's pool.
class ElectricArcs : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    using Place = engine::Ref<engine::SceneObject>;

    void Begin(engine::SceneObject& body, GunController& source, float seconds);  // once the places are set
    bool GoesOn();  // else it has gone back to its pool
    void SetupLines();
    engine::Vec3 Jitter(float reach);
    void Despawn();

    engine::Ref<engine::Line> leftLine, rightLine;
    engine::Ref<engine::ParticleSystem> burstVFX;
    engine::Vec3 headOffset;
    float randValue = 0.1f;

    engine::Ref<GunController> gun;
    Place top, middle, left, right;
    float radius = 0.2f, time = 0;

private:
    void SetupLine(engine::Line& line, const Place& foot);

    engine::RandomSource chance{Id()};
};

// On an enemy, at most one on each. When it dies, a further arc may join it to the muzzle.
class ElectricEffect final : public ElectricArcs {
    DESCRIBED(ElectricArcs)
public:
    static constexpr float ActiveTime = 1.25f;

    static bool Has(const ZombieBase& zombie);
    void Init(ZombieBase& struck, GunController& source, bool hasDeadLine);

private:
    void OnFrame() override;
    void OnDisable() override;
    void DrawDeadLine();

    engine::Ref<engine::Line> deadLine;

    engine::Ref<ZombieBase> zombie;
    bool hasDead = false, showDeadLine = false;
    float timeCounter = 0;
};

// On a piece that was cut off.
class ElectricEffectDismember final : public ElectricArcs {
    DESCRIBED(ElectricArcs)
public:
    static constexpr float ActiveTime = 3;

    // The points are its top, middle, left and right.
    void Init(engine::SceneObject& parentGO, const std::vector<Place>& points, GunController& source);

private:
    void OnFrame() override;
    void OnDisable() override;
};

// Gives a line other colours where gore is hidden.
class Line_ChangeColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnEnable() override;

    engine::Ref<engine::Line> lineRenderer;
    engine::Gradient gradientChange, gradient;
    engine::Colour colorChange, color;
};

}  // namespace Orvale

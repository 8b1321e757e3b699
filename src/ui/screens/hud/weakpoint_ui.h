#pragma once

#include <limits>
#include <vector>

#include "engine/animation/gradient.h"
#include "engine/core/tween.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite.h"
#include "engine/scene/spawn_pool.h"
#include "terms/zombie_part.h"

namespace Orvale {

class ZombieBase;
class ZombiePartDetectOnHit;

// The marker on a part that can be broken, or on a thing that is thrown: it turns from green to red, cracks,
// and bursts. With both durations given it goes by time instead of by damage. Prefab/Battle/Weakpoint.
class WeakpointUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kForEver = std::numeric_limits<float>::max();
    enum class State { Green, Yellow, Red };
    enum class ColorStype { Time, Hp };  // what turns it red

    void Init(float effectDur, float actualDur, ZombieBase* zombie, ZombiePart part, engine::SpawnPool& pool);
    void Init(ZombieBase* zombie, ZombiePart part, engine::SpawnPool& pool) {
        Init(kForEver, kForEver, zombie, part, pool);
    }
    void SetState(State state);
    void SetStartColor(float progress);
    void SetBreak(int frame);                    // of the cracks, from 1
    void ShowWear(double damage, double maxHp);  // both of these, in three sections
    void Behit();
    void Break();
    void Disappear();
    void Despawn() { _delayTimer = 1; }
    bool IsWhole() const { return _isActive; }
    State CurrentState() const { return _state; }

    int breakFrame = 1;

private:
    void OnFrame() override;
    void SetParticleDur(float seconds);
    void EnableWaitingImpact();
    void DoDespawn();

    engine::Ref<engine::SceneObject> _root;
    engine::Ref<engine::Sprite> _breakRen;
    std::vector<engine::Ref<engine::Picture>> _cracks;
    engine::Ref<engine::ParticleSystem> _main, _waitingImpact;
    std::vector<engine::Ref<engine::ParticleSystem>> _sub, _impacts;  // a burst for each state
    engine::Ref<ZombiePartDetectOnHit> _partHit;                      // without one it is only seen
    engine::Gradient _colorOverTime;
    float _shakeStrengh = 0.2f;

    State _state = State::Green;
    ColorStype _colorStype = ColorStype::Hp;
    bool _isActive = false, _isDespawned = false;
    float _timer = 0, _timerSection = 0, _timerDur = 0, _delayTimer = 0;
    int framesHidden = 0;  // until its driver has put it in its place
    engine::Ref<engine::SpawnPool> _pool;
    engine::Tween _cacheShake;
};

}  // namespace Orvale

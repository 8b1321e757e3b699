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

// The glowing marker on a boss's weak point, or on something that an enemy throws. The more damage the part
// takes, the more cracks the marker shows, and its colour goes from green over yellow to red. When the part
// breaks, the marker bursts. The template is Prefab/Battle/Weakpoint.
//
// A marker can also go by time instead of damage. The game does not use this yet.
class WeakpointUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kForEver = std::numeric_limits<float>::max();
    enum class State { Green, Yellow, Red };
    enum class ColorStype { Time, Hp };  // whether time or damage changes the colour

    // Starts a marker that was just taken from `pool`, for this part of the enemy. The marker goes by time if
    // both durations are given: it is red after two thirds of `effectDur`, and vanishes after `actualDur`
    // seconds.
    void Init(float effectDur, float actualDur, ZombieBase* zombie, ZombiePart part, engine::SpawnPool& pool);
    void Init(ZombieBase* zombie, ZombiePart part, engine::SpawnPool& pool) {
        Init(kForEver, kForEver, zombie, part, pool);
    }
    void SetState(State state);                  // the state only decides the colour of the burst
    void SetStartColor(float progress);          // `progress`: 0 for a whole part, 1 for a broken one
    void SetBreak(int frame);                    // shows the cracks with this number, from 1, and shakes
    void ShowWear(double damage, double maxHp);  // chooses colour and cracks for the damage so far
    void Behit();                                // shakes the marker
    void Break();                                // the part breaks: the marker bursts
    void Disappear();                            // the part is no weak point any more: no burst
    void Despawn() { _delayTimer = 1; }          // back to the pool after a second, when the burst is over
    bool IsWhole() const { return _isActive; }   // whether the part has not broken yet
    State CurrentState() const { return _state; }

    int breakFrame = 1;  // the number of the picture of cracks that is shown

private:
    void OnFrame() override;
    void SetParticleDur(float seconds);  // how long the glow lives
    void EnableWaitingImpact();          // chooses the burst for `_state`
    void DoDespawn();                    // gives the marker back to its pool at once

    engine::Ref<engine::SceneObject> _root;  // everything but the bursts
    engine::Ref<engine::Sprite> _breakRen;   // shows one of `_cracks`
    std::vector<engine::Ref<engine::Picture>> _cracks;
    engine::Ref<engine::ParticleSystem> _main;           // the glow
    engine::Ref<engine::ParticleSystem> _waitingImpact;  // the burst of the present state
    // Further glows, and the bursts: one for each State, in the same order.
    std::vector<engine::Ref<engine::ParticleSystem>> _sub, _impacts;
    engine::Ref<ZombiePartDetectOnHit> _partHit;  // lets shots hit the marker itself; null if they can't
    // The colour for each argument of SetStartColor. In spite of the name, this is damage and not time.
    engine::Gradient _colorOverTime;
    float _shakeStrengh = 0.2f;  // metres

    State _state = State::Green;
    ColorStype _colorStype = ColorStype::Hp;
    bool _isActive = false, _isDespawned = false;
    // These are only for a marker that goes by time, in seconds: the marker's age, how long each colour
    // lasts, and the time that is left.
    float _timer = 0, _timerSection = 0, _timerDur = 0;
    float _delayTimer = 0;  // seconds until the marker goes back to its pool; 0 while it is in use
    // Frames for which a new marker is hidden, until its owner has put it into its place.
    int framesHidden = 0;
    engine::Ref<engine::SpawnPool> _pool;
    engine::Tween _cacheShake;
};

}  // namespace Orvale

#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/physics/collider.h"
#include "engine/render/line.h"
#include "engine/ui/list_of.h"
#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// The effects of cards that strike enemies. Output0 and Output1 are the card's two values. Each class says
// what they mean. At some levels a card awakens, which gives it a second effect. The classes name these
// second effects, too.

class ObliqueThrowing;

// When the player kills an enemy, a shot (`Owner`) flies to the body, which blows up (`Target`). The blast
// does the damage Output1 within Output0 metres. Awakening can blow up another enemy in the same way.
class CardActivity_ExplosiveHead : public CardActivity {
    DESCRIBED(CardActivity)
public:
    void ExplodeAtOnce();  // skips the flight of the shot; for the blasts that awakening adds

private:
    // Done lasts from the blast to the next frame, in which awakening can blow up another enemy.
    enum class MyState { None, Move, Done };
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Explosive();  // shows the blast and does its damage

    float Speed = 100;  // metres a second
    MyState State = MyState::None;
    engine::Vec3 des;  // where the shot flies to, and where the blast is
};

// Throws `Target` in a high arc at the nearest enemy in view. Where `Target` lands, `Owner` stands for
// Output1 seconds.
class ThrownCardActivity : public CardActivity {
    DESCRIBED(CardActivity)
protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    virtual void Land() {}  // called when `Target` has landed

    bool isFlying = false;

private:
    engine::Ref<ObliqueThrowing> arc;
    engine::Ref<engine::SceneObject> Explosive;   // shown where `Target` lands
    engine::Ref<engine::SoundSource> FireSource;  // the sound of the throw
};

// A wall of fire. It does the damage Output0 to everybody in it, several times a second, and lasts Output1
// seconds.
class CardActivity_FireWall : public ThrownCardActivity {
    DESCRIBED(ThrownCardActivity)
private:
    void OnCreate() override;
    void MyUpdate(float dt) override;
    void Land() override;
    void Burn();  // does the damage once

    float Interval = 0.25f;                       // seconds from one damage to the next
    float counter = 0;                            // seconds until the next damage
    engine::Ref<engine::BoxCollider> MyCollider;  // the place that burns
    engine::Ref<engine::SoundClip> dyingDown;     // the sound of the fire's last seconds
    bool isDyingDown = false;                     // whether this sound has begun
};

// A thrown field of gravity. When the field lands, it does the damage Output0 to everybody around and stuns
// them for Output1 seconds. Awakening can kill one of them instead, but no boss.
class CardActivity_GravityField : public ThrownCardActivity {
    DESCRIBED(ThrownCardActivity)
private:
    void Land() override;

    float Radius = 4;  // metres
};

// When the player hits an enemy, a rocket (`Target`) drops onto him from above. Its blast (`Owner`) does the
// damage Output0.
class CardActivity_UltraRocket : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;

    float Speed = 30;  // metres a second
    float Range = 5;   // metres that the blast reaches
    engine::Vec3 des;  // where the rocket flies to
};

// After a headshot, a blast strikes a random enemy near the one who was hit. The blast does the damage
// Output1 within Output0 metres. Awakening can strike the same place several times.
class CardActivity_StrikeRandomZombie : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Strike();  // shows the blast and does its damage

    float Radius = 6;   // how many metres around the headshot the random enemy may be
    float time = 0;     // how many further strikes follow
    float counter = 0;  // seconds since the last strike
    float delay = 0;    // seconds between two strikes
};

// A bolt of lightning that flies to an enemy and stuns him. CardActivity_ElectricShot has several.
class ElectricShot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Sends the bolt from `start` to the enemy, who is then stunned for `seconds`.
    void Init(ZombieBase* zombie, engine::Vec3 start, float seconds);
    bool Advance(float dt);  // returns true in the frame in which the bolt reaches the enemy
    bool IsDone() const { return myState == MyState::Done; }

private:
    enum class MyState { Move, StunTarget, Done };
    float Speed = 60;                      // metres a second
    float Counter = 0;                     // for how many more seconds the enemy is stunned
    engine::Ref<engine::SceneObject> Par;  // the front end of the bolt
    MyState myState = MyState::Done;
    ZombieHandle zombieBase;
};

// After a headshot, lightning stuns the enemy who was hit, and then spreads from him to others. Output0 is
// how many seconds the stun lasts, and Output1 how many enemies it reaches, including the first.
class CardActivity_ElectricShot : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    void Spread(ZombieBase& first);  // sends bolts from the first enemy to those around him

    engine::ListOf<ElectricShot> ListElectricShot;
    int bolts = 16;   // the most enemies that lightning can stun, plus one, whatever the card's values are
    float Range = 5;  // how many metres lightning spreads from the first enemy, if the card isn't awakened
    float checkRange = 0;   // the range of this shot: `Range`, or more after an awakening
    double chainLimit = 0;  // how many enemies this shot may stun
    bool hasSpread = false;
};

// A beam that flashes up between two points and becomes thinner. CardActivity_ReflectZombie shoots these
// beams.
class ReflectZombie : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // If `followed` is given, the sparks at the end of the beam move with this enemy.
    void Init(engine::Vec3 start, engine::Vec3 end, ZombieBase* followed = nullptr);

private:
    void OnFrame() override;
    void SetWidth();

    engine::Ref<engine::Line> line;
    engine::Ref<engine::SceneObject> Hit;  // sparks at the end of the beam
    engine::Curve curve;                   // the beam's width; the whole curve takes 1 / speed seconds
    float speed = 5, counter = 0;          // counter is the place on the curve
    ZombieHandle zombieBase;
};

// Strikes back at an enemy who has hit the player, with the damage Output0. The beam leaves him at least one
// point of health, except in the daily raid. Awakening can add further beams.
class CardActivity_ReflectZombie : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    void Reflect();  // shoots the next beam

    std::vector<engine::Ref<ReflectZombie>> ListReflectZombie;
    int time = 0;       // how many beams are still to come
    float counter = 0;  // seconds since the last beam
    float delay = 0;    // seconds between two beams
};

}  // namespace Orvale

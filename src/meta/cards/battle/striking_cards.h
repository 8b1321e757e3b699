#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/physics/collider.h"
#include "engine/render/line.h"
#include "engine/ui/list_of.h"
#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// The cards that strike enemies. Each comment says what Output0 and Output1 are.

class ObliqueThrowing;

// Shoots the one who was just killed, who blows up: radius, damage. Owner is the shot, Target the blast.
class CardActivity_ExplosiveHead : public CardActivity {
    DESCRIBED(CardActivity)
public:
    void ExplodeAtOnce();

private:
    enum class MyState { None, Move, Done };
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Explosive();

    float Speed = 100;
    MyState State = MyState::None;
    engine::Vec3 des;
};

// Lobs Target at the nearest enemy in view. Where it lands, Owner stands for Output1 seconds.
class ThrownCardActivity : public CardActivity {
    DESCRIBED(CardActivity)
protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    virtual void Land() {}

    bool isFlying = false;

private:
    engine::Ref<ObliqueThrowing> arc;
    engine::Ref<engine::SceneObject> Explosive;
    engine::Ref<engine::SoundSource> FireSource;
};

// Burns those who stand in it: damage of each tick, seconds.
class CardActivity_FireWall : public ThrownCardActivity {
    DESCRIBED(ThrownCardActivity)
private:
    void OnCreate() override;
    void MyUpdate(float dt) override;
    void Land() override;
    void Burn();

    float Interval = 0.25f, counter = 0;
    engine::Ref<engine::BoxCollider> MyCollider;
    engine::Ref<engine::SoundClip> dyingDown;
    bool isDyingDown = false;
};

// Holds and crushes those around it: damage, seconds.
class CardActivity_GravityField : public ThrownCardActivity {
    DESCRIBED(ThrownCardActivity)
private:
    void Land() override;

    float Radius = 4;
};

// Drops onto the one who was hit: damage. Target is the rocket, Owner its blast.
class CardActivity_UltraRocket : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;

    float Speed = 30, Range = 5;
    engine::Vec3 des;
};

// Strikes somebody near a headshot from the sky: radius, damage.
class CardActivity_StrikeRandomZombie : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Strike();

    float Radius = 6;  // in which it chooses
    float time = 0, counter = 0, delay = 0;
};

// A bolt that flies to an enemy and stuns him.
class ElectricShot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(ZombieBase* zombie, engine::Vec3 start, float seconds);
    bool Advance(float dt);  // true in the frame in which it arrives
    bool IsDone() const { return myState == MyState::Done; }

private:
    enum class MyState { Move, StunTarget, Done };
    float Speed = 60, Counter = 0;
    engine::Ref<engine::SceneObject> Par;  // its head
    MyState myState = MyState::Done;
    ZombieHandle zombieBase;
};

// Stuns the one who was shot in the head and those around him: seconds, how many.
class CardActivity_ElectricShot : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    void Spread(ZombieBase& first);

    engine::ListOf<ElectricShot> ListElectricShot;
    int bolts = 16;  // one more than the longest chain
    float Range = 5, checkRange = 0;
    double chainLimit = 0;
    bool hasSpread = false;
};

// A beam that flashes up between two points and thins out.
class ReflectZombie : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Vec3 start, engine::Vec3 end, ZombieBase* followed = nullptr);

private:
    void OnFrame() override;
    void SetWidth();

    engine::Ref<engine::Line> line;
    engine::Ref<engine::SceneObject> Hit;
    engine::Curve curve;  // its width
    float speed = 5, counter = 0;
    ZombieHandle zombieBase;
};

// Strikes back at an attacker, and never kills him outside a raid: damage.
class CardActivity_ReflectZombie : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    void Reflect();

    std::vector<engine::Ref<ReflectZombie>> ListReflectZombie;
    int time = 0;  // beams to come
    float counter = 0, delay = 0;
};

}  // namespace Orvale

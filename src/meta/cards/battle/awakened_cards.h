#pragma once

#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// At some levels a card awakens and gets a second effect. This file contains the second effects that do
// something by themselves. The others are only a number, which is used by the battle or by the card's first
// effect.
//
// Output0 and Output1 are the values of an effect, from the table of awakenings. The comment of each class
// names them.

// An effect on all enemies around the player. Output0: radius in metres.
class AwakenedBurst : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void Despawn() override { Hide(Owner); }
    // Called for each enemy in the radius. Unless a derived class overrides this function, the enemy is
    // stunned for Output1 seconds.
    virtual void Reach(ZombieBase& zombie);

private:
    engine::Ref<engine::SceneObject> Owner;  // the visible burst, on the ground at the player
};

// When the player's shield breaks, the enemies around him are hurt. Output0: radius in metres. Output1:
// damage.
class CardAwakenActivity_BodyShield : public AwakenedBurst {
    DESCRIBED(AwakenedBurst)
private:
    void Reach(ZombieBase& zombie) override;
};

// When the player's shield breaks, the enemies around him are stunned, and he gets a new shield. Output0:
// radius in metres. Output1: seconds.
class CardAwakenActivity_ShieldUp : public AwakenedBurst {
    DESCRIBED(AwakenedBurst)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
};

// When a card revives the player, the enemies around him are stunned. Output0: radius in metres. Output1:
// seconds.
class CardAwakenActivity_Revival : public AwakenedBurst {
    DESCRIBED(AwakenedBurst)
};

// For some time, the player dodges more blows: PlayerController asks for this effect at each hit. Output0:
// the chance in per cent. Output1: seconds.
class CardAwakenActivity_Dodged : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController*, ZombieBase*) override { CurTimeLive = static_cast<float>(Output1); }
};

// After a head has exploded, the last enemy whom the explosion reached dies and explodes as well. Output0 and
// Output1 are not used.
class CardAwakenActivity_ExplosiveHead : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController*, ZombieBase*) override { counter = 0.5f; }
    void MyUpdate(float dt) override;

    float counter = 0;  // seconds until the second explosion
};

// An enemy whom a wall of fire has touched burns until he dies. Output0: damage, which is a share of the
// wall's damage. Output1: seconds from one damage to the next.
class CardAwakenActivity_FireWall : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
public:
    // Whether the enemy burns already. Then another touch doesn't set him on fire again.
    static bool IsBurning(const ZombieBase& zombie);

private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override { Hide(Target); }

    engine::Ref<engine::SceneObject> Target;  // the flames on the enemy
    double counter = 0;                       // seconds since the last damage
};

// The player gains health again and again throughout the battle. Output0: seconds between two gains.
// Output1: health.
class CardAwakenActivity_HealHP : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;

    double counter = 0;  // seconds since the player last gained health
};

// More rockets follow the first one. Output0: how many.
class CardAwakenActivity_UltraRocket : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController*, ZombieBase*) override { counter = 0; }
    void MyUpdate(float dt) override;

    float interval = 0.25f;  // seconds between two rockets
    float counter = 0;       // seconds since the last rocket
};

}  // namespace Orvale

#pragma once

#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// What awakening adds to a card, where that is more than a number. Each comment says what Output0 and Output1
// are.

// Something that goes off around the player's feet, and reaches as far as Output0.
class AwakenedBurst : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void Despawn() override { Hide(Owner); }
    virtual void Reach(ZombieBase& zombie);  // holds him for Output1 seconds

private:
    engine::Ref<engine::SceneObject> Owner;
};

// A breaking shield blows up: radius, damage.
class CardAwakenActivity_BodyShield : public AwakenedBurst {
    DESCRIBED(AwakenedBurst)
private:
    void Reach(ZombieBase& zombie) override;
};

// A breaking shield holds those around, and a new one goes up: radius, seconds.
class CardAwakenActivity_ShieldUp : public AwakenedBurst {
    DESCRIBED(AwakenedBurst)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
};

// A revival holds those around: radius, seconds.
class CardAwakenActivity_Revival : public AwakenedBurst {
    DESCRIBED(AwakenedBurst)
};

// A time in which the player dodges more: per cent, seconds.
class CardAwakenActivity_Dodged : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController*, ZombieBase*) override { CurTimeLive = static_cast<float>(Output1); }
};

// The last one whom an exploding head has reached explodes too.
class CardAwakenActivity_ExplosiveHead : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController*, ZombieBase*) override { counter = 0.5f; }
    void MyUpdate(float dt) override;

    float counter = 0;
};

// One whom a fire wall has touched burns until he dies: damage, seconds between two.
class CardAwakenActivity_FireWall : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
public:
    static bool IsBurning(const ZombieBase& zombie);

private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override { Hide(Target); }

    engine::Ref<engine::SceneObject> Target;
    double counter = 0;
};

// The player heals throughout the battle: seconds between two, health.
class CardAwakenActivity_HealHP : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;

    double counter = 0;
};

// More rockets follow the first: how many.
class CardAwakenActivity_UltraRocket : public CardAwakenActivity {
    DESCRIBED(CardAwakenActivity)
private:
    void Init(PlayerController*, ZombieBase*) override { counter = 0; }
    void MyUpdate(float dt) override;

    float interval = 0.25f, counter = 0;
};

}  // namespace Orvale

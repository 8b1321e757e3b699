#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "game/time_scale_manager.h"
#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// The cards that act on the player and on his gun. Those that only mark a moment are plain CardActivity
// templates. Each comment says what Output0 and Output1 are.

class HittableObject;

// Marks a clip, until the gun ends it at its next reload.
class ClipCardActivity : public CardActivity {
    DESCRIBED(CardActivity)
protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
};

// The bullets of a clip freeze those they hit, who then shatter: seconds, damage.
class CardActivity_IceBullet : public ClipCardActivity {
    DESCRIBED(ClipCardActivity)
public:
    void TriggerIceBullet(ZombieBase& zombie);

private:
    struct Frozen {
        ZombieHandle zombie;
        float seconds;
    };
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    void Thaw(float seconds);

    std::vector<Frozen> zombieAffected;
    engine::TemplateRef shatter;
};

// The first shot of a clip hits harder: damage. Owner glows at the muzzle until then; TargetOne is the flash
// of guns that fire single shots, Target that of the others.
class CardActivity_PowerFirstBullet : public CardActivity {
    DESCRIBED(CardActivity)
public:
    void ExtraCall();                                      // such a shot is fired
    bool TriggerPowerFirstBullet(HittableObject& target);  // false for one that it has struck already
    void ShowCharge(bool isInHands);

    bool Played = false;
    int time = 0;  // such shots that are left

private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void Despawn() override;

    engine::Ref<engine::SceneObject> TargetOne;
    std::vector<const HittableObject*> powerFirstBulletAffected;
};

// The player's shield, which stuns whoever strikes it: its strength, seconds.
class CardActivity_ShieldUp : public CardActivity {
    DESCRIBED(CardActivity)
public:
    void Behit(double shield, ZombieBase* attacker) override;

private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override { timeDelay -= dt; }
    void Despawn() override;
    void Flash();

    float timeDelay = 0;
    bool stunLastTime = false;
};

// The player gets up again, slowly and in grey, and throws back those around him.
class CardActivity_Revival : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void OnFrame() override;
    void Despawn() override;
    void BackToLife();

    engine::Curve Curve;  // the speed of time
    float counter = 0;
    bool isRising = false;
    SlowMotion slowMotion;
};

// Throws back those around the player: radius.
class CardActivity_PushNearByZombieAway : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
};

}  // namespace Orvale

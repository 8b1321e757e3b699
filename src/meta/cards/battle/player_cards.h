#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "game/time_scale_manager.h"
#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// The effects of cards that help the player or change his shots. Some other cards need no class of their own:
// the battle only asks whether such a card has started, and its template is a plain CardActivity.
//
// Output0 and Output1 are the card's two values. Each class says what they mean. At some levels a card
// awakens, which gives it a second effect. The classes name these second effects, too.

class HittableObject;

// Lasts for one clip. At the next reload the gun ends this effect, and perhaps begins a new one.
class ClipCardActivity : public CardActivity {
    DESCRIBED(CardActivity)
protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
};

// The bullets of a clip freeze the enemies that they hit. After Output0 seconds the ice around an enemy
// shatters and does the damage Output1. Awakening can freeze all enemies as soon as the clip is loaded.
class CardActivity_IceBullet : public ClipCardActivity {
    DESCRIBED(ClipCardActivity)
public:
    void TriggerIceBullet(ZombieBase& zombie);  // called for each enemy whom a bullet of this clip hits

private:
    struct Frozen {
        ZombieHandle zombie;
        float seconds;
    };
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override;
    void Despawn() override;
    // Shortens the time of all frozen enemies by `seconds`. When an enemy's time is over, his ice shatters.
    void Thaw(float seconds);

    std::vector<Frozen> zombieAffected;
    engine::TemplateRef shatter;  // the effect of breaking ice
};

// The first shot of a clip does the extra damage Output0. Awakening strengthens several shots instead of one.
// `Owner` is a glow at the muzzle until the last of these shots. Each shot shows a flash: `TargetOne` for
// guns whose shots hit a single enemy, and `Target` for the others. Like a ClipCardActivity, this effect has
// no time limit of its own: TimeLive is practically endless in its template.
class CardActivity_PowerFirstBullet : public CardActivity {
    DESCRIBED(CardActivity)
public:
    void ExtraCall();  // the gun calls this when it fires a strengthened shot
    // Whether the extra damage applies: a shot does it to each target only once, even if it hits several
    // parts.
    bool TriggerPowerFirstBullet(HittableObject& target);
    void ShowCharge(bool isInHands);  // hides the glow while the gun is put away

    bool Played = false;  // whether all strengthened shots of this clip are fired
    // How many strengthened shots are left. A card without awakening has 0 here, but still strengthens one
    // shot.
    int time = 0;

private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void Despawn() override;

    engine::Ref<engine::SceneObject> TargetOne;
    std::vector<const HittableObject*> powerFirstBulletAffected;  // the targets of the latest shot
};

// The player's shield. It withstands the damage Output0, and stuns attackers for Output1 seconds.
class CardActivity_ShieldUp : public CardActivity {
    DESCRIBED(CardActivity)
public:
    void Behit(double shield, ZombieBase* attacker) override;

private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void MyUpdate(float dt) override { timeDelay -= dt; }
    void Despawn() override;
    void Flash();  // shows the shield for a moment

    float timeDelay = 0;        // seconds until the shield may flash again
    bool stunLastTime = false;  // whether the hit that broke the shield has stunned its attacker
};

// Saves the player from death. For three seconds the game runs slowly and without colours. Then the player
// pushes back the enemies around him. The effect uses neither Output0 nor Output1.
class CardActivity_Revival : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void OnFrame() override;
    void Despawn() override;
    void BackToLife();  // ends the slow motion and brings the colours back

    engine::Curve Curve;  // how fast the game runs while the player gets up; 1 is the normal speed
    float counter = 0;    // from 0 at the beginning to 1 when the player stands
    bool isRising = false;
    SlowMotion slowMotion;
};

// Pushes enemies away from the player, to a distance of about Output0 metres.
class CardActivity_PushNearByZombieAway : public CardActivity {
    DESCRIBED(CardActivity)
private:
    void Init(PlayerController* player, ZombieBase* zombie) override;
};

}  // namespace Orvale

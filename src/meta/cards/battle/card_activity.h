#pragma once

#include <limits>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/scene/component.h"
#include "engine/scene/template.h"
#include "skills/frame/zombie_handle.h"
#include "terms/card_stat.h"
#include "terms/zombie_part.h"

namespace Orvale {

class PlayerController;
class ZombieBase;

// What a card does in a battle. At some levels a card awakens, which gives it a second effect. The code calls
// the first effect plain and the second one awakened.
//
// When a card acts, CardSystemController takes a copy of its template out of a pool and writes the card's
// values into it. Then it calls Begin, Advance in every frame, and End when CurTimeLive has run down. Derived
// classes override the functions that these three call: Init, MyUpdate and Despawn. The same copy is used for
// later effects, so Init must set all fields that the effect reads.
class CardEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // If CurTimeLive has this value, the effect lasts until somebody calls End.
    static constexpr float kEndless = std::numeric_limits<float>::max();
    static constexpr int kFrameOrder = 500;  // late, so that attached parts follow objects that have moved

    // `zombie` is the enemy who has caused the effect, for example by being hit. Both pointers can be null.
    void Begin(PlayerController* player, ZombieBase* zombie);
    void Advance(float dt);
    void End();  // ends the effect at once; the card system returns the copy to its pool in the next frame
    bool IsEnded() const { return isEnded; }
    int Life() const { return life; }  // how often this copy has begun an effect; see Held

    // What this effect is. Each card has a stat of its own, so this also names the card.
    CardStat MyCardStat = CardStat::FireRate;
    float TimeLive = 0;     // how many seconds the effect lasts, unless Init sets CurTimeLive
    float CurTimeLive = 0;  // how many seconds of it are left
    int PooledCount = 5;    // how many copies are made when a battle loads

protected:
    virtual void Init(PlayerController* player, ZombieBase* zombie);  // calls StandAtPlayer
    virtual void MyUpdate(float dt) { CurTimeLive -= dt; }
    virtual void Despawn() {}

    PlayerController* Player() const;
    void StandAtPlayer();  // places this effect at the player's feet, and turns it to where he looks
    // Switches a part off and on, so that its particles and animations start from their beginning.
    static void Show(const engine::Ref<engine::SceneObject>& part);
    static void ShowAt(const engine::Ref<engine::SceneObject>& part, engine::Vec3 position);
    static void Hide(const engine::Ref<engine::SceneObject>& part);
    // Moves the part with the object `to` until the effect ends. The part stays a child of this effect, so
    // that it isn't destroyed if `to` is. `offset` is in the coordinates of `to`.
    void Attach(const engine::Ref<engine::SceneObject>& part, engine::SceneObject& to,
                engine::Vec3 offset = {});
    void OnLateFrame() override;  // moves the attached parts

    ZombieHandle zombieBase;  // the enemy from Begin; often empty

private:
    struct Attached {
        engine::Ref<engine::SceneObject> part, to;
        engine::Vec3 offset;
    };
    std::vector<Attached> attached;
    engine::Ref<engine::Component> playerController;
    bool isEnded = true;
    int life = 0;
};

// Refers to an effect, and becomes empty when the effect has ended. A plain Ref would go on to refer to the
// next effect that uses the same copy.
template <class Activity>
class Held {
public:
    Held(engine::Ref<Activity> activity = {}) : activity(activity), life(activity ? activity->Life() : 0) {}
    Activity* Get() const {
        return activity && activity->Life() == life && !activity->IsEnded() ? activity.Get() : nullptr;
    }

private:
    engine::Ref<Activity> activity;
    int life;
};

// The effect of a card that is not awakened, and the first effect of one that is. This class itself only
// shows the template's parts and holds the card's values. Derived classes strike enemies or change the
// battle.
class CardActivity : public CardEffect {
    DESCRIBED(CardEffect)
public:
    // The player calls this for the card of his shield, whenever somebody hits him. `shield` is how much
    // damage the shield can still take after this hit.
    virtual void Behit(double /*shield*/, ZombieBase* /*attacker*/) {}

    // The card's values at its level. Their meaning differs from card to card, and some cards ignore them.
    // The table in card_activation.cpp says where they come from.
    float Output0 = 0, Output1 = 0;

protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void Despawn() override;
    void OnFrame() override;
    void PlaySoundFX();
    // Where a projectile starts: in turn a little to the right and to the left of the player's eye.
    engine::Vec3 NextLaunchPoint() const;

    // Parts of the template. In most cards, `Owner` appears at the player and `Target` at the enemy.
    engine::Ref<engine::SceneObject> Owner, Target;
    ZombiePart TargetPart = ZombiePart::BodyUpper;  // the part of the enemy at which Target is shown
    engine::Ref<engine::SoundSource> AudioSource;
};

// The second effect, which awakening has added to a card.
class CardAwakenActivity : public CardEffect {
    DESCRIBED(CardEffect)
public:
    double Output0 = 0, Output1 = 0;  // the values of the awakening; see awakened_cards.h
};

// The templates of all plain effects, or of all awakened ones: one for each card that has such an effect.
class CardTemplates : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::TemplateRef Of(CardStat stat) const;  // empty if the stat has no template

    std::vector<engine::TemplateRef> templates;
};

// The templates of the plain effects.
class CardActivityScriptableObject : public CardTemplates {
    DESCRIBED(CardTemplates)
public:
    // The damage that cards do, as a share of the player's fire power. At 1, a card with the value 100 does
    // as much damage as his fire power.
    float DamageMultiply = 0.1f;
};

// The templates of the awakened effects.
class CardAwakenActivityScriptableObject : public CardTemplates {
    DESCRIBED(CardTemplates)
};

}  // namespace Orvale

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

// What a card does in a battle, plain or awakened. The card system takes a copy of the stat's template out of
// its pool, writes the card's values into it and calls Init, then MyUpdate in every frame, and Despawn when
// no life is left. Copies are used again, so Init sets all that is read later.
class CardEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kEndless = std::numeric_limits<float>::max();
    static constexpr int kFrameOrder = 500;  // what it carries follows things that have moved

    void Begin(PlayerController* player, ZombieBase* zombie);
    void Advance(float dt);
    void End();  // at once; the card system takes it back in its next frame
    bool IsEnded() const { return isEnded; }
    int Use() const { return use; }  // another one each time it leaves the pool

    CardStat MyCardStat = CardStat::FireRate;
    float TimeLive = 0, CurTimeLive = 0;  // seconds
    int PooledCount = 5;

protected:
    virtual void Init(PlayerController* player, ZombieBase* zombie);
    virtual void MyUpdate(float dt) { CurTimeLive -= dt; }
    virtual void Despawn() {}

    PlayerController* Player() const;
    void StandAtPlayer();  // at his feet, facing as he does
    // Plays a part from its beginning.
    static void Show(const engine::Ref<engine::SceneObject>& part);
    static void ShowAt(const engine::Ref<engine::SceneObject>& part, engine::Vec3 position);
    static void Hide(const engine::Ref<engine::SceneObject>& part);
    // The part goes with another object until the end. It stays a child, so it outlives that one's scene.
    void Attach(const engine::Ref<engine::SceneObject>& part, engine::SceneObject& to,
                engine::Vec3 offset = {});
    void OnLateFrame() override;

    ZombieHandle zombieBase;

private:
    struct Attached {
        engine::Ref<engine::SceneObject> part, to;
        engine::Vec3 offset;
    };
    std::vector<Attached> attached;
    engine::Ref<engine::Component> playerController;
    bool isEnded = true;
    int use = 0;
};

// An activity, until it has ended.
template <class Activity>
class Held {
public:
    Held(engine::Ref<Activity> activity = {}) : activity(activity), use(activity ? activity->Use() : 0) {}
    Activity* Get() const {
        return activity && activity->Use() == use && !activity->IsEnded() ? activity.Get() : nullptr;
    }

private:
    engine::Ref<Activity> activity;
    int use;
};

// Of a plain card. By itself it only shows its parts, or carries a number.
class CardActivity : public CardEffect {
    DESCRIBED(CardEffect)
public:
    virtual void Behit(double /*shield*/, ZombieBase* /*attacker*/) {}  // told to the player's shield

    float Output0 = 0, Output1 = 0;  // the card's values at its level

protected:
    void Init(PlayerController* player, ZombieBase* zombie) override;
    void Despawn() override;
    void OnFrame() override;
    void PlaySoundFX();
    // Just right and just left of the player's eye, in turn.
    engine::Vec3 NextLaunchPoint() const;

    engine::Ref<engine::SceneObject> Owner, Target;  // at the player, and at the enemy
    ZombiePart TargetPart = ZombiePart::BodyUpper;
    engine::Ref<engine::SoundSource> AudioSource;
};

// Of what awakening has added to a card.
class CardAwakenActivity : public CardEffect {
    DESCRIBED(CardEffect)
public:
    double Output0 = 0, Output1 = 0;
};

// The templates of a family, one for each stat.
class CardTemplates : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::TemplateRef Of(CardStat stat) const;

    std::vector<engine::TemplateRef> templates;
};

class CardActivityScriptableObject : public CardTemplates {
    DESCRIBED(CardTemplates)
public:
    float DamageMultiply = 0.1f;  // at 1, a card's damage of 100 is the player's power
};

class CardAwakenActivityScriptableObject : public CardTemplates {
    DESCRIBED(CardTemplates)
};

}  // namespace Orvale

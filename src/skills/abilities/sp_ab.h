#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/scene/scene_object.h"
#include "skills/frame/base_skill.h"
#include "terms/skill_type.h"

namespace Orvale {

class PlayerController;
struct SkillSpAbConfig;

DESCRIBED_ENUM(SpAbStatus, int, Ready = 0, Cooldown = 1)

using OnfinishedUserSpAb = engine::Event<>;

// A special ability is a blast of one element, such as fire, ice or lightning. It finds the enemies around a
// point, hits each of them, and sets him on fire, freezes him or does what else its element does. Grenades,
// rockets and other explosions use these abilities. Each player has one object for each kind of blast.
class SpAb {
public:
    virtual ~SpAb() = default;

    virtual void Initialize();            // loads damage and reach for `skilltype`
    void Initialize(Skill_Type element);  // also sets `skilltype`
    // Fills `zombiesAffected`. `hitObject` is the enemy whom a shot has hit, or null.
    virtual void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) = 0;
    // The blast itself, in spite of the name: hits all enemies whom FindZombies finds. `powerFirstBullet` is
    // true for the first shot after a reload, which a card makes stronger.
    virtual void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                            bool powerFirstBullet) = 0;
    // The same blast, but the player starts the ability himself, without a shot that hits something.
    virtual void OnFirstHit(PlayerController& player) = 0;
    virtual void OnUpdate(float deltaTime);                             // counts the cooldown down
    virtual bool isEnoughMana(double /*curMP*/) const { return true; }  // abilities cost no mana

    void ShowImpact(engine::Vec3 point) const;  // plays the element's effect for a hit, if it has one
    const std::vector<ZombieSkillAffect>& GetListZombieAffected() const { return zombiesAffected; }

    OnfinishedUserSpAb onfinishedUserSpAb;  // called after each blast, but never by lightning
    Skill_Type skilltype = Skill_Type::None;
    std::vector<ZombieSkillAffect> zombiesAffected;  // the enemies whom the last blast has reached
    SpAbStatus status = SpAbStatus::Ready;
    // Damage and reach of this element, which need not be fire. The abilities of all players share this
    // record. So a blast whose damage comes from the gun first writes that damage into the record.
    SkillSpAbConfig* fireSpABConfig = nullptr;
    int GunId = -1;  // the GUNID of the gun whose grenade or rocket causes the blast; -1 for others
    // Whole seconds until the ability is ready again. Nothing sets a cooldown at present, so each ability is
    // ready in the next frame.
    int timeCooldown = 0;
    float timeElapsed = 0;  // the part of the present second that has passed
};

}  // namespace Orvale

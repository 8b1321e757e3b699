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

// A special ability: finds the enemies that it reaches from a point, and puts its element on each.
class SpAb {
public:
    virtual ~SpAb() = default;

    virtual void Initialize();  // takes the record of its element
    void Initialize(Skill_Type element);
    virtual void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) = 0;
    virtual void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                            bool powerFirstBullet) = 0;
    virtual void OnFirstHit(PlayerController& player) = 0;
    virtual void OnUpdate(float deltaTime);
    virtual bool isEnoughMana(double /*curMP*/) const { return true; }

    void ShowImpact(engine::Vec3 point) const;  // of its element, where that has one
    const std::vector<ZombieSkillAffect>& GetListZombieAffected() const { return zombiesAffected; }

    OnfinishedUserSpAb onfinishedUserSpAb;
    Skill_Type skilltype = Skill_Type::None;
    std::vector<ZombieSkillAffect> zombiesAffected;  // by its last use
    SpAbStatus status = SpAbStatus::Ready;
    SkillSpAbConfig* fireSpABConfig = nullptr;  // shared by all abilities of its branch
    int GunId = -1;                             // that is credited with its hits
    int timeCooldown = 0;                       // whole seconds
    float timeElapsed = 0;
};

}  // namespace Orvale

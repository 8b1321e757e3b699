#pragma once

#include "engine/scene/component.h"
#include "terms/skill_type.h"
#include "zombies/zombie_hit.h"

namespace engine {
class Figure;
}

namespace Orvale {

class EffectSkillOnPart;
class ZombieBase;
struct SkillSpAbConfig;

// What an element leaves on an enemy: its look, the hold that it has on him, and damage once a second.
class ZombieSbApEffControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Ends the running effect and begins another, with a hit. Without a `freezeTime` it lasts as `config`
    // says.
    void InitializeSpAb(const PlayerRef& playerController, const SkillSpAbConfig& config,
                        engine::Vec3 pointHit, Skill_Type index, bool isRagdoll, int freezeTime = 0,
                        float rootTime = 0, SpAb* spAb = nullptr, bool powerFirstBullet = false);

    void ActiveEffect(Skill_Type type, ZombiePart zombiePart = ZombiePart::None);  // its look alone
    void ShowHit();
    bool Carries(Skill_Type type) const { return skilltype == type; }
    bool HasBegunNow(Skill_Type type) const { return IsUpdateSpab && Carries(type) && elapsedTime <= 0; }
    void DeActiveEffect(Skill_Type type);
    void DeActiveEffect();  // all of them
    void StopFx();          // the looks, and the roots
    void StopUpdateEff();
    void ResetDefault();

    bool IsUpdateSpab = false;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnZombieInit();
    void RollGrenade(SkillHit& hit);
    std::vector<engine::Ref<EffectSkillOnPart>> EffectParts(ZombiePart zombiePart);
    void ActiveSingleEffect();
    void TakeHold();
    void Thaw();
    void Tick();
    void EndRoots();

    engine::Ref<ZombieBase> zombie;
    engine::Ref<engine::Figure> figure;
    std::vector<engine::Ref<EffectSkillOnPart>> effectParts;
    engine::Ref<engine::SceneObject> _singleEffect;
    PlayerRef player;
    Skill_Type skilltype = Skill_Type::None;
    AnimSkill animSkill = AnimSkill::None;
    double damPerSecond = 0;
    float timeAlive = 0, elapsedTime = 0, rootTime = 0, specialEff = 0;
    int skillId = 0;
    bool isRooting = false;
};

}  // namespace Orvale

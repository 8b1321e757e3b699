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

// The effect of an element (fire, ice, lightning, poison or roots) on one enemy: how he looks, what holds
// him, and the damage that he takes once a second. Only one effect at a time does damage. "SbAp" stands for
// special ability, and so does "Spab".
class ZombieSbApEffControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Ends the current effect, hits the enemy, and begins a new effect. The new effect lasts `freezeTime`
    // seconds, or if that is 0, as long as `config` says. `rootTime` is how many seconds roots hold the
    // enemy. `index` is the element. `spAb` is the ability that has hit him, if any. `isRagdoll` and
    // `powerFirstBullet` are explained in zombie_hit.h.
    void InitializeSpAb(const PlayerRef& playerController, const SkillSpAbConfig& config,
                        engine::Vec3 pointHit, Skill_Type index, bool isRagdoll, int freezeTime = 0,
                        float rootTime = 0, SpAb* spAb = nullptr, bool powerFirstBullet = false);

    void ActiveEffect(Skill_Type type, ZombiePart zombiePart = ZombiePart::None);  // only shows the effect
    void ShowHit();                                                    // lets the enemy flash for a moment
    bool Carries(Skill_Type type) const { return skilltype == type; }  // maybe over by now
    // Whether the effect has begun in this frame, or done its damage of a second. So the pellets of one shot
    // freeze the enemy only once.
    bool HasBegunNow(Skill_Type type) const { return IsUpdateSpab && Carries(type) && elapsedTime <= 0; }
    void DeActiveEffect(Skill_Type type);  // ends the look of this element, and the slowing by lightning
    void DeActiveEffect();                 // ends the look, the hold and the roots; the damage goes on
    void StopFx();                         // ends the look and the roots
    void StopUpdateEff();                  // ends the damage; the look stays
    void ResetDefault();  // ends the damage, and forgets the element; look, hold and roots stay

    bool IsUpdateSpab = false;  // an effect is running, and does damage each second

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnZombieInit();
    void RollGrenade(SkillHit& hit);  // chooses the damage, and whether the hit is critical or a headshot
    std::vector<engine::Ref<EffectSkillOnPart>> EffectParts(ZombiePart zombiePart);
    void ActiveSingleEffect();  // shows the roots
    void TakeHold();            // freezes, slows or roots the enemy
    void Thaw();                // ends a freeze or a stun
    void Tick();                // does the damage, once a second
    void EndRoots();

    engine::Ref<ZombieBase> zombie;
    engine::Ref<engine::Figure> figure;                       // colours the whole enemy
    std::vector<engine::Ref<EffectSkillOnPart>> effectParts;  // show effects on single parts
    engine::Ref<engine::SceneObject> _singleEffect;           // the roots
    PlayerRef player;
    Skill_Type skilltype = Skill_Type::None;
    AnimSkill animSkill = AnimSkill::None;
    double damPerSecond = 0;
    float timeAlive = 0;    // seconds until the effect ends
    float elapsedTime = 0;  // seconds since the last tick
    float rootTime = 0;     // seconds until the roots let go
    float specialEff = 0;   // for lightning: the speed that is left to the enemy, in per cent
    int skillId = 0;        // the row of ConfigSkillSpAb
    bool isRooting = false;
};

}  // namespace Orvale

#pragma once

#include <string>

#include "engine/scene/spawn_pool.h"
#include "terms/buff_type.h"

namespace Orvale {

class IShowDmgTarget;
enum class DamageType : int;

// Shows the damage numbers that rise from hits, and chooses their text, size and place. Each number is a
// ShowDamage.
class ShowDamageController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `toxic`: damage by poison, which looks like that of a skill. `recover`: the target has gained this much
    // health. `isMain`: the damage is by the user's own player. Numbers of other players are small and plain.
    // `position` only counts without a target.
    void ShowDamage(double amount, DamageType type, engine::Vec3 position, bool toxic, bool recover,
                    IShowDmgTarget* target, bool isMain);
    // Says that an enemy has become faster or stronger. Nothing calls this.
    void ShowZombieBuff(int value, BuffType buff, engine::Vec3 position, IShowDmgTarget* target, bool isMain);
    // The two functions above use this one, which takes a number from the pool.
    void SpawnV2(double amount, const std::string& text, DamageType kind, engine::Vec3 position, bool isMain,
                 BuffType buff, IShowDmgTarget* target);
    // The factor on the size of a skill's damage number. For other damage it is `scale`, within the limits.
    float GetSkillScale(double amount, float scale, DamageType kind, bool isMain) const;

    void Preload();  // fills the pool before the battle
    void Despawn(engine::SceneObject& number) { pool->GiveBack(number); }
    void DespawnAll() { pool->GiveBackAll(); }

private:
    struct Look {
        float size, rise;  // factors on the number's size, and on how far it rises
    };
    Look LookOf(double amount, DamageType kind, bool isMain) const;

    engine::Ref<engine::SpawnPool> pool;
    engine::TemplateRef damage, damageBonus, speedBonus;  // the originals: for damage, and for the two buffs
    // Factors on the size. `smallYOffset` is one of them, in spite of its name: it is for the numbers of
    // other players.
    float MAX_DMG_SCALE = 2, normalScale = 0.8f, scaleHeadshot = 0.9f, critScale = 1,
          scaleCritHeadshot = 1.25f;
    float smallYOffset = 0.7f;
    // Factors on how far the numbers rise.
    float normalYOffset = 0.7f, headshotYOffset = 0.9f, critYOffset = 1.1f, critHeadshotYOffset = 1.4f;
    float skillYOffset = 1.4f;
};

}  // namespace Orvale

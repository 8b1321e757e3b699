#pragma once

#include <string>

#include "engine/scene/spawn_pool.h"
#include "terms/buff_type.h"

namespace Orvale {

class IShowDmgTarget;
enum class DamageType : int;

// Chooses text, size and place of the numbers that rise from hits.
class ShowDamageController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowDamage(double amount, DamageType type, engine::Vec3 position, bool toxic, bool recover,
                    IShowDmgTarget* target, bool isMain);
    void ShowZombieBuff(int value, BuffType buff, engine::Vec3 position, IShowDmgTarget* target, bool isMain);
    void SpawnV2(double amount, const std::string& text, DamageType kind, engine::Vec3 position, bool isMain,
                 BuffType buff, IShowDmgTarget* target);
    float GetSkillScale(double amount, float scale, DamageType kind, bool isMain) const;

    void Preload();
    void Despawn(engine::SceneObject& number) { pool->GiveBack(number); }
    void DespawnAll() { pool->GiveBackAll(); }

private:
    struct Look {
        float size, rise;
    };
    Look LookOf(double amount, DamageType kind, bool isMain) const;

    engine::Ref<engine::SpawnPool> pool;
    engine::TemplateRef damage, damageBonus, speedBonus;
    // Sizes; `smallYOffset` is the one of other players' numbers.
    float MAX_DMG_SCALE = 2, normalScale = 0.8f, scaleHeadshot = 0.9f, critScale = 1,
          scaleCritHeadshot = 1.25f;
    float smallYOffset = 0.7f;
    // How far they rise.
    float normalYOffset = 0.7f, headshotYOffset = 0.9f, critYOffset = 1.1f, critHeadshotYOffset = 1.4f;
    float skillYOffset = 1.4f;
};

}  // namespace Orvale

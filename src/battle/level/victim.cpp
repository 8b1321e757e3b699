#include "battle/level/victim.h"

#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"

namespace Orvale {

DESCRIBE(Victim, Name, Radius, TotalHP, victimObj)

void Victim::SetUp(engine::Vec3 pos, std::string name, float radius, double hp) {
    SetPosition(pos);
    Name = std::move(name);
    Radius = radius;
    CurHP = TotalHP = hp;
}

void Victim::DecreaseHP(double damage) {
    if (CurHP <= 0) return;
    CurHP -= damage;
    EffectPoolManager::instance()->ShowHPBarZB(victimObj ? *victimObj : Object(), GetPercentHPRemain(),
                                               ShowHPType::Victim);
    if (CurHP <= 0) Gameplay::instance()->Lose();
}

}  // namespace Orvale

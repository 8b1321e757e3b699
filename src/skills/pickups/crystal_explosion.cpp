#include "skills/pickups/crystal_explosion.h"

#include "effects/beams/zeus_chain_effect.h"
#include "engine/core/time.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Strikes all within reach at once, and again each second.
class CrystalYellowItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const CrystalPower& how) { power = how; }

private:
    Routine<> Live() override {
        constexpr float Inverval = 1;
        const Vec3 top = Position() + Vec3::Up();
        for (float age = 0; age < power.seconds || age == 0; age += Inverval) {
            for (const auto& enemy : Targets::InDisc(Position(), power.reach)) {
                ZeusChainEffect::Strike(top, enemy->HeadPosition());
                Hit(*enemy, power.factor / power.seconds);
            }
            co_await Seconds(Inverval);
        }
    }
    CrystalPower power;
};
DESCRIBE(CrystalYellowItem)

DESCRIBE(CrystalExplosion, totem)

void CrystalExplosion::ShowColour(const SceneObject& body, CrystalSkillType colour) {
    for (SceneObject* const child : body.Children())
        if (const EnumInfo::Member* own = DescribedEnum(colour).Find(child->Name()))
            child->SetActive(own->value == Index(colour));
}

Routine<> CrystalExplosion::Live() {
    constexpr float kIsSeen = 2.5f;
    ShowColour(Object(), colour);
    for (const auto& enemy : Targets::InDisc(Position(), power.reach)) Strike(*enemy);
    if (Does(CrystalSkillType::Yellow)) launch->Spawn<CrystalYellowItem>(totem, Position(), power);
    co_await Seconds(kIsSeen);
}

void CrystalExplosion::Strike(ZombieBase& enemy) const {
    constexpr float kFirstFlame = 0.05f;  // of its damage a second: a fire grows
    using enum CrystalSkillType;
    const float second = power.factor / power.seconds;
    if (Does(Red)) Hit(enemy, power.factor);
    if (Does(Orange)) {
        Hit(enemy, second);
        launch->Hold(enemy, {.kind = Hold::Burn,
                             .seconds = power.seconds,
                             .strength = launch->damage * second * kFirstFlame});
    }
    if (Does(Green) && !enemy.isDead())
        enemy.CrystalToxicEffect(launch->player, launch->damage * second * power.poison, power.seconds, 0);
    if (Does(Blue))
        launch->Hold(enemy, {.kind = Hold::Freeze, .seconds = power.seconds, .look = "Frozen"});
    if (Does(Violet)) launch->Hold(enemy, {.seconds = power.seconds});
}

}  // namespace Orvale

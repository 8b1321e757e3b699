#include "skills/pickups/crystals.h"

#include "effects/beams/zeus_chain_effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct CrystalPower {
    float reach, factor, seconds, poison;
    float Second() const { return factor / seconds; }
};

// A totem of lightning. It strikes all within reach at once, and again each second.
class CrystalYellowItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const CrystalPower& how) { power = how; }

private:
    Routine<> Live() override {
        const Vec3 top = Position() + Vec3::Up();
        for (int strike = 0; strike == 0 || static_cast<float>(strike) < power.seconds; ++strike) {
            for (const auto& enemy : Targets::InDisc(Position(), power.reach)) {
                ZeusChainEffect::Strike(top, enemy->HeadPosition());
                Hit(*enemy, power.Second());
            }
            co_await Seconds(1);
        }
    }
    CrystalPower power{};
};
DESCRIBE(CrystalYellowItem)

// It shows the child that is named after its colour.
class CrystalExplosion : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(CrystalSkillType of, const CrystalPower& how) { colour = of, power = how; }

private:
    Routine<> Live() override {
        constexpr float kIsSeen = 2.5f;  // seconds
        Crystals::ShowColour(Object(), colour);
        for (const auto& enemy : Targets::InDisc(Position(), power.reach)) Strike(*enemy);
        if (Does(CrystalSkillType::Yellow)) launch->Spawn<CrystalYellowItem>(yellowItem, Position(), power);
        co_await Seconds(kIsSeen);
    }
    void OnEnd() override {
        for (SceneObject* const shown : Object().Children()) shown->SetActive(false);
    }
    bool Does(CrystalSkillType part) const { return colour == part || colour == CrystalSkillType::Rainbow; }

    void Strike(ZombieBase& enemy) const {
        constexpr float kFirstFlame = 0.05f;  // of a second's damage: a fire grows
        using enum CrystalSkillType;
        if (Does(Red)) Hit(enemy, power.factor);
        if (Does(Orange)) {
            Hit(enemy, power.Second());
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = power.seconds,
                                 .strength = launch->damage * power.Second() * kFirstFlame});
        }
        if (Does(Green) && !enemy.isDead())
            enemy.CrystalToxicEffect(launch->player, launch->damage * power.Second() * power.poison,
                                     power.seconds, 0);
        if (Does(Blue))
            launch->Hold(enemy, {.kind = Hold::Freeze, .seconds = power.seconds, .look = "Frozen"});
        if (Does(Violet)) launch->Hold(enemy, {.kind = Hold::Stun, .seconds = power.seconds});
    }

    CrystalSkillType colour = CrystalSkillType::Red;
    CrystalPower power{};
    TemplateRef yellowItem;
};
DESCRIBE(CrystalExplosion, yellowItem)

void Crystals::Burst(SkillLaunch& launch, CrystalSkillType colour, Vec3 place, float reach, float factor,
                     float seconds, float poison) {
    launch.Spawn<CrystalExplosion>(Template::Named("Prefab/Skill/CrystalExplosion"), place, colour,
                                   CrystalPower{reach, factor, seconds, poison});
}

void Crystals::ShowColour(const SceneObject& body, CrystalSkillType colour) {
    for (SceneObject* const child : body.Children())
        if (const EnumInfo::Member* own = DescribedEnum(colour).Find(child->Name()))
            child->SetActive(own->value == Index(colour));
}

}  // namespace Orvale

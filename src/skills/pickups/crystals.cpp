#include "skills/pickups/crystals.h"

#include "effects/beams/zeus_chain_effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// The arguments of Crystals::Burst, which crystals.h explains
struct CrystalPower {
    float reach, factor, seconds, poison;
    // The damage for a second, for effects that spread their damage over the time.
    float FactorInSecond() const { return factor / seconds; }
};

// A totem of lightning, which a yellow crystal leaves. It strikes everybody within reach once a second.
class CrystalYellowItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const CrystalPower& how) { power = how; }

private:
    Routine<> Live() override {
        const Vec3 top = Position() + Vec3::Up();
        const auto isInTime = [this](int second) { return static_cast<float>(second) < power.seconds; };
        for (int strike = 0; strike == 0 || isInTime(strike); ++strike) {  // at least once
            for (const auto& enemy : Targets::InDisc(Position(), power.reach)) {
                ZeusChainEffect::Strike(top, enemy->HeadPosition());
                Hit(*enemy, power.FactorInSecond());
            }
            co_await Seconds(1);
        }
    }
    CrystalPower power{};
};
DESCRIBE(CrystalYellowItem)

// The burst of a crystal. Its object has a child for each colour, and shows the one of its own colour.
class CrystalExplosion : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(CrystalSkillType itsColour, const CrystalPower& how) {
        colour = itsColour;
        power = how;
    }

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
    // Whether the burst does what this colour does. The rainbow does it all.
    bool Does(CrystalSkillType other) const { return colour == other || colour == CrystalSkillType::Rainbow; }

    void Strike(ZombieBase& enemy) const {
        // A fire begins weakly and grows. Its first flame takes this part of the damage for a second.
        constexpr float kFirstFlame = 0.05f;
        using enum CrystalSkillType;
        if (Does(Red)) Hit(enemy, power.factor);
        if (Does(Orange)) {
            Hit(enemy, power.FactorInSecond());
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = power.seconds,
                                 .strength = launch->damage * power.FactorInSecond() * kFirstFlame});
        }
        // With a `sharePerSecond` of 0, the poison takes this damage, and not a share of the enemy's health.
        if (Does(Green) && !enemy.isDead())
            enemy.CrystalToxicEffect(launch->player, launch->damage * power.FactorInSecond() * power.poison,
                                     power.seconds, /*sharePerSecond=*/0);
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
        if (const EnumInfo::Member* colourOfChild = DescribedEnum(colour).Find(child->Name()))
            child->SetActive(colourOfChild->value == Index(colour));
}

}  // namespace Orvale

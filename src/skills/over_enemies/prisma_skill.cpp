// Crystals of different colours hang above some enemies, and every five seconds new ones join them. A crystal
// bursts soon after the death of its enemy, or when its time is over. Its colour says what it then does to
// everybody around (see pickups/crystals.h). This goes on until the battle ends.

#include <algorithm>

#include "core/list_extensions.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/pickups/crystals.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct PrismaSkillSet {
    DESCRIBED_RECORD()
    // If the enemy is still alive when a crystal's time is over, `isAutoExplose` lets the crystal burst.
    // Without it, the crystal vanishes.
    bool isAutoExplose = true;
    int amountCrystal = 5;           // the most crystals at a time
    float lifeTimeCrystal = 10;      // seconds
    float damageMul = 6;             // damage of a burst, as a multiple of the triggering hit's
    bool isHasRainbowPrisma = true;  // whether a crystal can have all colours at once
    float effectTime = 5;            // seconds that a burst's effects last
};
DESCRIBE(PrismaSkillSet, isAutoExplose, amountCrystal, lifeTimeCrystal, damageMul, isHasRainbowPrisma,
         effectTime)

class PrismaItem : public SkillItemWith<PrismaSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const PrismaSkillSet& record, const ZombieHandle& bearer, CrystalSkillType colour) {
        SkillItemWith::Init(record, bearer);
        skillType = colour;
        Crystals::ShowColour(*_goTick, colour);
        OnLateFrame();  // puts the crystal above the enemy at once
    }
    const ZombieHandle& Bearer() const { return target; }
    CrystalSkillType Colour() const { return skillType; }

private:
    Routine<> Live() override {
        constexpr float kAppears = 0.25f;  // seconds
        constexpr float kLingers = 1.25f;  // seconds from the enemy's death to the burst
        constexpr float kReach = 3;        // metres
        const float end = Time::Now() + set.lifeTimeCrystal;
        Effect::Play(baseAppearFx, Position());
        Object().SetLocalScale({});  // the crystal grows from nothing
        Tween::Scale(Object(), Vec3::One(), kAppears).Ease(Ease::OutBack);
        Spin(set.lifeTimeCrystal);
        while (target.IsAlive() && Time::Now() < end) co_await NextFrame();
        if (target.IsAlive() && !set.isAutoExplose) co_return;
        if (!target.IsAlive()) {
            Spin(kLingers);
            co_await Seconds(kLingers);
        }
        Crystals::Burst(*launch, skillType, Position(), kReach, set.damageMul, set.effectTime);
        launch->player->ShowSkillPopup(launch->kind);
        shakeCameraData.Play(launch->Gun());
    }

    // Turns the crystal round ten times, so less time means a faster spin.
    void Spin(float seconds) {
        constexpr float kTenTurns = 3600;  // degrees
        Tween::KillAllOf(*_goTick);
        Tween::TurnAngles(*_goTick, _goTick->Angles() + Vec3(0, kTenTurns, 0), seconds).Ease(Ease::InQuad);
    }

    void OnLateFrame() override {
        if (target.IsAlive()) SetPosition(target->ZombieStick()->Position());  // above his head
    }

    CrystalSkillType skillType = CrystalSkillType::Red;
    Ref<SceneObject> _goTick;  // the crystal that is seen
    TemplateRef baseAppearFx;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(PrismaItem, _goTick, baseAppearFx, shakeCameraData)

class PrismaSkill : public SkillFamily<DamageType::Prisma, PrismaSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        if (!_spawnPrismaCo.IsRunning()) _spawnPrismaCo = StartRoutine(SpawnPrisma());
    }

    Routine<> SpawnPrisma() {
        constexpr float kBetween = 5;  // seconds
        for (;;) {
            Targets::Zombies visible = Targets::Visible(*player);
            ListExtensions::Shuffle(visible);
            for (const auto& enemy : visible) HangAbove(*enemy);
            co_await Seconds(kBetween);
        }
    }

    // Does nothing if the enemy has a crystal already, or if there are as many crystals as there can be.
    void HangAbove(ZombieBase& enemy) {
        std::erase_if(crystals, [](const auto& crystal) { return !crystal || !crystal->IsOut(); });
        const auto isOnEnemy = [&](const auto& crystal) { return crystal->Bearer().Get() == &enemy; };
        if (std::ssize(crystals) >= currentSkillSet.amountCrystal || std::ranges::any_of(crystals, isOnEnemy))
            return;
        crystals.push_back(launch->Spawn<PrismaItem>(crystalTemplate, enemy.Position(), currentSkillSet,
                                                     ZombieHandle(&enemy), DrawColour()));
    }

    // A random colour that no other crystal has now. The numbers are weights: red is a little more likely.
    CrystalSkillType DrawColour() const {
        using enum CrystalSkillType;
        std::vector<std::pair<CrystalSkillType, float>> colours = {{Red, 20},   {Orange, 15}, {Yellow, 15},
                                                                   {Green, 15}, {Blue, 15},   {Violet, 15}};
        if (currentSkillSet.isHasRainbowPrisma) colours.emplace_back(Rainbow, 15);
        std::erase_if(colours, [this](const auto& colour) {
            return std::ranges::any_of(
                crystals, [&](const auto& crystal) { return crystal->Colour() == colour.first; });
        });
        return ListExtensions::RandomElementByWeight(colours,
                                                     [](const auto& colour) { return colour.second; })
            .first;
    }

    TemplateRef crystalTemplate;
    std::vector<Ref<PrismaItem>> crystals;
    RoutineHandle _spawnPrismaCo;
};
DESCRIBE(PrismaSkill, _skillSets, crystalTemplate)

}  // namespace Orvale

// Crystals of different colours hang above some enemies, and every five seconds others join them. One bursts
// a little after its bearer's death, or when it has hung there long enough, and does to all around what its
// colour does.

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
    bool isAutoExplose = true;  // also when its bearer lives on
    int amountCrystal = 5;      // at a time
    float lifeTimeCrystal = 10, damageMul = 6;
    bool isHasRainbowPrisma = true;
    float effectTime = 5;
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
        OnLateFrame();
    }
    const ZombieHandle& Bearer() const { return target; }
    CrystalSkillType Colour() const { return skillType; }

private:
    Routine<> Live() override {
        constexpr float kAppears = 0.25f, kLingers = 1.25f, kReach = 3;
        const float end = Time::Now() + set.lifeTimeCrystal;
        Effect::Play(baseAppearFx, Position());
        Object().SetLocalScale({});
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

    // Ten times around, whatever the time.
    void Spin(float seconds) {
        Tween::KillAllOf(*_goTick);
        Tween::TurnAngles(*_goTick, _goTick->Angles() + Vec3(0, 3600, 0), seconds).Ease(Ease::InQuad);
    }

    void OnLateFrame() override {
        if (target.IsAlive()) SetPosition(target->ZombieStick()->Position());
    }

    CrystalSkillType skillType = CrystalSkillType::Red;
    Ref<SceneObject> _goTick;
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
        constexpr float kBetween = 5;
        for (;;) {
            Targets::Zombies visible = Targets::Visible(*player);
            ListExtensions::Shuffle(visible);
            for (const auto& enemy : visible) HangAbove(*enemy);
            co_await Seconds(kBetween);
        }
    }

    void HangAbove(ZombieBase& enemy) {
        std::erase_if(crystals, [](const auto& crystal) { return !crystal || !crystal->IsOut(); });
        const auto isItsOwn = [&](const auto& crystal) { return crystal->Bearer().Get() == &enemy; };
        if (std::ssize(crystals) >= currentSkillSet.amountCrystal || std::ranges::any_of(crystals, isItsOwn))
            return;
        crystals.push_back(launch->Spawn<PrismaItem>(crystalTemplate, enemy.Position(), currentSkillSet,
                                                     ZombieHandle(&enemy), DrawColour()));
    }

    // None that hangs there already.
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

// Damaged fighter planes fall out of the sky, one after another, each on another enemy. With the third skill
// set (see SkillFamily), there are five, and each crash also sends a shock wave far down the street.

#include "effects/dissolving.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Damage values are multiples of the damage of the hit that triggered the skill.
struct MechinaryCrashSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;  // fighters
    float sizeMul = 1.4f;
    float range = 8, damageMultiplier = 20;  // the crash's reach in metres, and its damage
    float shockwavesRange = 25, damageShockwavesMultiplier = 2;  // a damage of 0 means that there is no wave
    bool isThrowUp = true;                                       // whether enemies are thrown into the air
    float slowTime = 6;                                          // seconds that enemies have half their speed
    float endTime = 10;                                          // seconds that the wreck stays
};
DESCRIBE(MechinaryCrashSkillSet, amount, sizeMul, range, damageMultiplier, shockwavesRange,
         damageShockwavesMultiplier, isThrowUp, slowTime, endTime)

class MechinaryCrashItem : public SkillItemWith<MechinaryCrashSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kDissolves = 0.8f;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        wreck->SetActive(false);
        Dissolve(*wreck, /*to=*/0, /*seconds=*/0);  // makes a wreck that comes from the pool visible again
        co_await Dive();
        wreck->SetActive(true);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        Strike(set.range, set.damageMultiplier);
        shakeCameraDataFinal.Play(launch->Gun());
        co_await NextFrame();  // the shock wave begins a frame after the crash
        if (set.damageShockwavesMultiplier > 0) {
            Effect::Play(_efxShockwaves, Position());
            Strike(set.shockwavesRange, set.damageShockwavesMultiplier);
            shakeCameraData.Play(launch->Gun());
        }
        co_await Seconds(set.endTime - kDissolves);
        Dissolve(*wreck, /*to=*/1, kDissolves);  // the wreck vanishes
        for (const auto& flames : wreck->GetAllBelow<Effect>()) flames->Finish();
        co_await Seconds(kDissolves);
    }

    // The fighter comes from high up, in a random direction, but never from the player's side: on its way
    // over him it would fill his whole view. All fighters fly equally far. So the pause between two crashes
    // is that between two starts, and the explosions don't flash more often than three times a second
    // (docs/effects.md).
    Routine<> Dive() {
        constexpr float kFar = 50;    // metres that the fighter flies
        constexpr float kSpeed = 17;  // metres a second
        // kHigh and kAround decide how steep the dive is: for each 40 metres down, the fighter flies at most
        // six times `range` to the side.
        constexpr float kHigh = 40, kAround = 6;
        const Vec2 aside = Random::InsideUnitCircle() * (set.range * kAround);
        Vec3 fromSide{aside.x, 0, aside.y};
        const bool isOnPlayersSide = Dot(fromSide, Position() - launch->player->Position()) < 0;
        if (isOnPlayersSide) fromSide = -fromSide;
        _fighter->SetActive(true);
        _fighter->SetPosition(Position() + (fromSide + Vec3::Up() * kHigh).Normalized() * kFar);
        _fighter->LookAt(Position());
        while (Distance(_fighter->Position(), Position()) > 0) {
            _fighter->SetPosition(MoveTowards(_fighter->Position(), Position(), kSpeed * Time::Delta()));
            co_await NextFrame();
        }
        _fighter->SetActive(false);
    }

    void Strike(float reach, float factor) const {
        constexpr float kInTheAir = 3.25f;  // seconds
        for (const auto& enemy : Targets::InDisc(Position(), reach)) {
            Hit(*enemy, factor);
            launch->Hold(*enemy, {.kind = Hold::Slow, .seconds = set.slowTime, .strength = 0.5});
            if (set.isThrowUp) launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        }
    }

    Ref<SceneObject> _fighter, wreck;
    TemplateRef _efxExplose, _efxShockwaves;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(MechinaryCrashItem, _fighter, wreck, _efxExplose, _efxShockwaves, shakeCameraData,
         shakeCameraDataFinal)

class MechinaryCrashSkill : public SkillFamily<DamageType::MechinaryCrash, MechinaryCrashSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SendFighters(LastPlace(hit.zombie)));
    }

    Routine<> SendFighters(LastPlace around) {
        // Seconds. Each crash flashes twice, and the screen may flash at most three times a second.
        constexpr float kBetween = 0.9f;
        Claims claims;
        for (int i = 0; i < currentSkillSet.amount; ++i) {
            const auto target = claims.NextOrFirst(Targets::All(), around.Get());
            const Vec3 place = Targets::StandingPoint(target ? target->Position() : around.Get());
            const auto yaw = static_cast<float>(Random::Range(0, 360));
            launch->Spawn<MechinaryCrashItem>(_skillItem, {place, Rotation::Euler(0, yaw, 0)},
                                              currentSkillSet);
            co_await Seconds(kBetween);
        }
    }

    TemplateRef _skillItem;
};
DESCRIBE(MechinaryCrashSkill, _skillSets, _skillItem)

}  // namespace Orvale

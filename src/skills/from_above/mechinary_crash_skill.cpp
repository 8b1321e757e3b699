// Five damaged fighters fall out of the sky, one after another, each at another enemy. Where one crashes a
// shock wave runs far down the street.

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

struct MechinaryCrashSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;
    float sizeMul = 1.4f;
    float range = 8, damageMultiplier = 20;
    float shockwavesRange = 25, damageShockwavesMultiplier = 2;  // 0: there is no wave
    bool isThrowUp = true;
    float slowTime = 6, endTime = 10;  // seconds; the second is for the wreck
};
DESCRIBE(MechinaryCrashSkillSet, amount, sizeMul, range, damageMultiplier, shockwavesRange,
         damageShockwavesMultiplier, isThrowUp, slowTime, endTime)

class MechinaryCrashItem : public SkillItemWith<MechinaryCrashSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kDissolves = 0.8f;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        wreck->SetActive(false);
        Dissolve(*wreck, 0, 0);
        co_await Dive();
        wreck->SetActive(true);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        Strike(set.range, set.damageMultiplier);
        shakeCameraDataFinal.Play(launch->Gun());
        co_await NextFrame();
        if (set.damageShockwavesMultiplier > 0) {
            Effect::Play(_efxShockwaves, Position());
            Strike(set.shockwavesRange, set.damageShockwavesMultiplier);
            shakeCameraData.Play(launch->Gun());
        }
        co_await Seconds(set.endTime - kDissolves);
        Dissolve(*wreck, 1, kDissolves);
        for (const auto& flames : wreck->GetAllBelow<Effect>()) flames->Finish();
        co_await Seconds(kDissolves);
    }

    // From high up, somewhere behind the place, as it would cover the player's whole view on its way over
    // him. All fly equally far, so they crash as far apart as they were sent: at once they would flash too
    // often.
    Routine<> Dive() {
        constexpr float kHigh = 40, kFar = 50;  // metres
        constexpr float kAround = 6;            // times as far as it strikes
        constexpr float kSpeed = 17;            // metres a second
        const Vec2 aside = Random::InsideUnitCircle() * (set.range * kAround);
        Vec3 way{aside.x, 0, aside.y};
        if (Dot(way, Position() - launch->player->Position()) < 0) way = -way;
        _fighter->SetActive(true);
        _fighter->SetPosition(Position() + (way + Vec3::Up() * kHigh).Normalized() * kFar);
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
        constexpr float kBetween = 0.9f;  // a fighter and its fire flash twice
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

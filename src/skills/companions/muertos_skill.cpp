// Spirits swarm out of the gun, each after an enemy of its own. They bite until their time is over, and then
// burst with the ammunition whose colour they have.

#include <array>
#include <cmath>

#include "core/list_extensions.h"
#include "core/util/geometry.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/ammunition/charges.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct MuertosSkillSet {
    DESCRIBED_RECORD()
    int amount = 10;  // of batches; a fifth as many come at once
    float sizeMul = 1, lifeTime = 10;
    float damageMultiplier = 1.5f, hitDelay = 0.5f, moveSpeed = 10;
    bool isExplose = true;
    float exploseRange = 2.5f;
};
DESCRIBE(MuertosSkillSet, amount, sizeMul, lifeTime, damageMultiplier, hitDelay, moveSpeed, isExplose,
         exploseRange)

class MuertosItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const MuertosSkillSet& record, SpecialBulletType kind) {
        set = record, charge = kind;
        prey = {};
        Charges::Paint(Object(), kind);
    }

private:
    Routine<> Live() override {
        constexpr float kBites = 0.5f, kArrives = 0.2f, kGrows = 1.2f, kShrinks = 0.5f;
        constexpr float kBeside = 0.38f;   // so that the player sees whom he aims at
        constexpr float kInMuzzle = 0.1f;  // how large it comes out of the gun, right before his eyes
        const Vec3 size = Object().LocalScale();
        Object().SetLocalScale(size * kInMuzzle);
        Tween::Scale(Object(), size, kGrows);
        Vec3 wanders = Position();
        float nextBite = 0;
        for (const float end = Time::Now() + set.lifeTime; Time::Now() < end; co_await NextFrame()) {
            if (!prey.IsAlive()) Hunt();
            if (!prey) {
                if (Distance(Position(), wanders) < kArrives) wanders = SomewhereNear();
                FlyTo(wanders, set.moveSpeed / 2);
                continue;
            }
            const Vec3 head = Targets::AimPoint(*prey, ZombiePart::Head);
            FlyTo(head + launch->player->Object().Right() * kBeside, set.moveSpeed);
            Object().LookAt(head);
            if (Distance(Position(), head) > kBites || Time::Now() < nextBite) continue;
            nextBite = Time::Now() + set.hitDelay;
            Hit(*prey, set.damageMultiplier);
        }
        LetGo();
        if (set.isExplose) Burst();
        Tween::Scale(Object(), {}, kShrinks);
        co_await Seconds(kShrinks);
    }

    void Hunt() {
        LetGo();
        prey = launch->claims.Next(Targets::All(), Position());
    }
    void LetGo() {
        if (prey) launch->claims.Release(*prey);
        prey = {};
    }
    void OnEnd() override { LetGo(); }

    Vec3 SomewhereNear() const {
        constexpr float kFar = 5;
        const Vec3 aside = Random::InsideUnitSphere() * kFar;
        return Targets::GroundPoint(Position() + aside.Flat()) + Vec3::Up() * (1 + std::abs(aside.y) / 2);
    }
    void FlyTo(Vec3 goal, float speed) {
        constexpr float kFrequency = 3, kAmplitude = 6;  // metres a second
        const float step = speed * Time::Delta();
        const Vec3 sways =
            DUtil::RandomPosition(static_cast<int>(Object().Id()), kFrequency, kAmplitude * Time::Delta());
        Object().LookAt(goal);
        SetPosition(MoveTowards(Position(), MoveTowards(Position(), goal, step) + sways, step));
    }

    void Burst() {
        constexpr std::array kOfAll{SpecialBulletType::None, SpecialBulletType::Incendiary,
                                    SpecialBulletType::Cryo, SpecialBulletType::Corrosive,
                                    SpecialBulletType::Electric};
        const SpecialBulletType kind =
            charge == SpecialBulletType::All ? ListExtensions::RandomElement(kOfAll) : charge;
        const std::vector<SpecialBullet> ammunition = Charges::Load(kind, 1);
        for (const auto& enemy : Targets::InDisc(Position(), set.exploseRange)) {
            Charges::Put(ammunition, *enemy);
            Hit(*enemy, set.damageMultiplier);
        }
        Effect::Play(explosePrefab, Position())
            ->SetTint(Charges::ColourOf(kind))
            .SetSize(set.exploseRange / 2.5f);
        shakeCameraData.Play(launch->Gun());
    }

    MuertosSkillSet set;
    SpecialBulletType charge = SpecialBulletType::None;
    ZombieHandle prey;
    TemplateRef explosePrefab;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(MuertosItem, explosePrefab, shakeCameraData)

class MuertosSkill : public SkillFamily<DamageType::Muertos, MuertosSkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr int kLevel = 1;  // of the ammunition

    void LoadPrefabExtends() override { Charges::Check(kLevel); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        StartRoutine(Swarm(launch->Gun().OBFire().Position()));
    }

    Routine<> Swarm(Vec3 from) {
        constexpr float kPause = 0.2f;
        constexpr int kShare = 5;
        const int batches = currentSkillSet.amount;
        Rhythm swarm(kPause, kPause * static_cast<float>(batches));
        for (int i = 0; i < batches; ++i) {
            co_await swarm.Next();
            for (int j = 0; j < batches / kShare; ++j) Release(from);
        }
    }
    void Release(Vec3 from) const {
        constexpr std::array kKinds{SpecialBulletType::None,     SpecialBulletType::Incendiary,
                                    SpecialBulletType::Cryo,     SpecialBulletType::Corrosive,
                                    SpecialBulletType::Electric, SpecialBulletType::All};
        const SpecialBulletType kind = ListExtensions::RandomElement(kKinds);
        MuertosSkillSet record = kind == SpecialBulletType::All ? _skillSets.back() : currentSkillSet;
        record.isExplose = currentSkillSet.isExplose;
        launch->Spawn<MuertosItem>(_skillItem, {from, {}, Vec3::One() * record.sizeMul}, record, kind);
    }
    TemplateRef _skillItem;
};
DESCRIBE(MuertosSkill, _skillSets, _skillItem)

}  // namespace Orvale

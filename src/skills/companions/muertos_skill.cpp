// Spirits swarm out of the player's gun. Each follows an enemy and bites him again and again. After some
// seconds the spirits explode. Most spirits carry special ammunition, such as fire or ice, and have its
// colour. When they explode, the ammunition acts on the enemies around them.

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
    int amount = 10;  // how many batches of spirits come; a batch has `amount` / 5 spirits, here 2
    float sizeMul = 1, lifeTime = 10;  // `lifeTime` in seconds
    // What a bite and the explosion deal, times the damage of the gun's hit that has set off the skill.
    float damageMultiplier = 1.5f;
    float hitDelay = 0.5f;      // seconds from one bite to the next
    float moveSpeed = 10;       // metres a second
    bool isExplose = true;      // whether the spirits explode at their end
    float exploseRange = 2.5f;  // metres
};
DESCRIBE(MuertosSkillSet, amount, sizeMul, lifeTime, damageMultiplier, hitDelay, moveSpeed, isExplose,
         exploseRange)

// A spirit.
class MuertosItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static constexpr int kLevel = 1;  // the level of the special ammunition

    void Init(const MuertosSkillSet& record, SpecialBulletType kind) {
        set = record;
        charge = kind;
        prey = {};
        Charges::Paint(Object(), kind);
    }

private:
    Routine<> Live() override {
        constexpr float kGrows = 1.2f, kShrinks = 0.5f;  // seconds
        constexpr float kBites = 0.5f, kArrives = 0.2f;  // metres
        constexpr float kBeside = 0.38f;   // metres to the right of a head, so that the player can aim at it
        constexpr float kInMuzzle = 0.1f;  // size at first, because a large spirit at the gun would hide much
        const Vec3 size = Object().LocalScale();
        Object().SetLocalScale(size * kInMuzzle);
        Tween::Scale(Object(), size, kGrows);
        Vec3 wandersTo = Position();  // where a spirit without an enemy flies
        float nextBite = 0;
        for (const float end = Time::Now() + set.lifeTime; Time::Now() < end; co_await NextFrame()) {
            if (!prey.IsAlive()) Hunt();
            if (!prey) {
                if (Distance(Position(), wandersTo) < kArrives) wandersTo = SomewhereNear();
                FlyTo(wandersTo, set.moveSpeed / 2);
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
        Tween::Scale(Object(), /*scale=*/{}, kShrinks);
        co_await Seconds(kShrinks);
    }

    // Chooses an enemy. The spirits share their claims, so that they spread over all enemies.
    void Hunt() {
        LetGo();
        prey = launch->claims.NextOrRandom(Targets::All(), Position());
    }
    void LetGo() {
        if (prey) launch->claims.Release(*prey);
        prey = {};
    }
    void OnEnd() override { LetGo(); }

    // A random place up to 5 m away, and 1 to 3.5 m above the ground.
    Vec3 SomewhereNear() const {
        constexpr float kFar = 5, kLowest = 1;  // metres
        const Vec3 aside = Random::InsideUnitSphere() * kFar;
        const float height = kLowest + std::abs(aside.y) / 2;
        return Targets::StandingPoint(Position() + aside.Flat()) + Vec3::Up() * height;
    }
    // Moves the spirit for a frame. The spirit sways on its way, but never flies faster than `speed`.
    void FlyTo(Vec3 goal, float speed) {
        constexpr float kFrequency = 3;  // a larger value makes the spirit sway more quickly
        constexpr float kAmplitude = 6;  // metres a second: how fast it sways to the side
        const float step = speed * Time::Delta();
        const Vec3 sways =
            DUtil::RandomPosition(static_cast<int>(Object().Id()), kFrequency, kAmplitude * Time::Delta());
        Object().LookAt(goal);
        SetPosition(MoveTowards(Position(), MoveTowards(Position(), goal, step) + sways, step));
    }

    // A spirit with the charge `All` explodes with one random kind of ammunition, or with none. No spirit
    // carries the kind `Doom`.
    void Burst() {
        constexpr std::array kOfAll{SpecialBulletType::None, SpecialBulletType::Incendiary,
                                    SpecialBulletType::Cryo, SpecialBulletType::Corrosive,
                                    SpecialBulletType::Electric};
        constexpr float kRangeOfEffect = 2.5f;  // metres that the effect of the explosion shows at size 1
        const SpecialBulletType kind =
            charge == SpecialBulletType::All ? ListExtensions::RandomElement(kOfAll) : charge;
        const std::vector<SpecialBullet> ammunition = Charges::Load(kind, kLevel);
        for (const auto& enemy : Targets::InDisc(Position(), set.exploseRange)) {
            Charges::Put(ammunition, *enemy);
            Hit(*enemy, set.damageMultiplier);
        }
        Effect::Play(explosePrefab, Position())
            ->SetTint(Charges::ColourOf(kind))
            .SetSize(set.exploseRange / kRangeOfEffect);
        shakeCameraData.Play(launch->Gun());
    }

    MuertosSkillSet set;
    SpecialBulletType charge = SpecialBulletType::None;  // the special ammunition that the spirit carries
    ZombieHandle prey;                                   // the enemy whom the spirit follows
    TemplateRef explosePrefab;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(MuertosItem, explosePrefab, shakeCameraData)

class MuertosSkill : public SkillFamily<DamageType::Muertos, MuertosSkillSet> {
    DESCRIBED(BaseSkill)
    void LoadPrefabExtends() override { Charges::Check(MuertosItem::kLevel); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        StartRoutine(Swarm(launch->Gun().OBFire().Position()));
    }

    Routine<> Swarm(Vec3 from) {
        constexpr float kPause = 0.2f;  // seconds
        const int batches = currentSkillSet.amount;
        const int spiritsOfBatch = batches / 5;
        Rhythm swarm(kPause, kPause * static_cast<float>(batches));
        for (int i = 0; i < batches; ++i) {
            co_await swarm.Next();
            for (int j = 0; j < spiritsOfBatch; ++j) Release(from);
        }
    }
    // Sends out a spirit with a random charge. A spirit with the charge `All` has the last record in
    // `_skillSets`, which makes the spirit larger, slower and stronger.
    void Release(Vec3 from) const {
        constexpr std::array kKinds{SpecialBulletType::None,     SpecialBulletType::Incendiary,
                                    SpecialBulletType::Cryo,     SpecialBulletType::Corrosive,
                                    SpecialBulletType::Electric, SpecialBulletType::All};
        const SpecialBulletType kind = ListExtensions::RandomElement(kKinds);
        MuertosSkillSet record = kind == SpecialBulletType::All ? _skillSets.back() : currentSkillSet;
        record.isExplose = currentSkillSet.isExplose;
        launch->Spawn<MuertosItem>(_skillItem, {from, /*turn=*/{}, Vec3::One() * record.sizeMul}, record,
                                   kind);
    }
    TemplateRef _skillItem;
};
DESCRIBE(MuertosSkill, _skillSets, _skillItem)

}  // namespace Orvale

// A thundercloud rises from the gun and drifts to the nearest enemy. Its lightning strikes some of the
// enemies below it again and again. At its end, the cloud explodes and strikes all of them.

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct StatTempestWrath {
    DESCRIBED_RECORD()
    float HitRange = 4, ExplosionRange = 5;  // metres
    float Dps = 0.8f;        // not damage per second, but the seconds from one strike to the next
    bool IsHitStun = false;  // whether enemies twitch when they are struck
};
DESCRIBE(StatTempestWrath, HitRange, ExplosionRange, Dps, IsHitStun)

class TempestWrathItem : public SkillItemWith<StatTempestWrath> {
    DESCRIBED(SkillItem)
public:
    // Values that differ between the skins with this skill.
    struct Numbers {
        float lifeTime;           // seconds
        float strike, explosion;  // damage, in times that of the hit that triggered the skill
        int maxZombieShock;       // how many enemies a strike can hit
    };
    void Init(const StatTempestWrath& record, const Numbers& ofSkin) {
        set = record;
        numbers = ofSkin;
    }

private:
    Routine<> Live() override {
        constexpr float kGrows = 0.6f;      // seconds
        constexpr float kFirstSize = 0.2f;  // small, because the cloud rises before the player's eyes
        constexpr float kIsThere = 0.1f;    // metres; closer to its target, the cloud keeps its direction
        Object().SetLocalScale(Vec3::One() * kFirstSize);
        Tween::Scale(Object(), Vec3::One(), kGrows).Ease(Ease::OutBack);
        Vec3 direction = Object().Forward();
        // All clouds strike at the same moments, which are the multiples of `Dps` in game time. If each had
        // its own moments, the screen would flash too often (docs/effects.md). The first strike comes at the
        // next moment, or at the one after that if the next one is less than half of `Dps` away.
        const float sinceBeat = std::fmod(Time::Now(), set.Dps);
        const bool isNextBeatNear = sinceBeat > set.Dps / 2;
        float nextStrikeAt = set.Dps - sinceBeat + (isNextBeatNear ? set.Dps : 0);
        for (float age = 0; age < numbers.lifeTime; age += Time::Delta()) {
            if (!target.IsAlive()) target = Targets::Nearest(Targets::All(), Position());
            const Vec3 toTarget = target ? (target->Position() - Position()).Flat() : Vec3();
            if (toTarget.Length() > kIsThere) direction = toTarget.Normalized();
            SetPosition(Position() + direction * (_speed * Time::Delta()));
            if (age >= nextStrikeAt) {
                nextStrikeAt += set.Dps;
                Targets::Zombies below = Targets::InDisc(Position(), set.HitRange);
                // If there are too many, those who appeared first are struck.
                below.resize(
                    std::min<std::size_t>(below.size(), static_cast<std::size_t>(numbers.maxZombieShock)));
                Strike(below, numbers.strike);
            }
            co_await NextFrame();
        }
        Effect::Play(_explose, Position());
        shake.Play(launch->Gun());
        Strike(Targets::InDisc(Position(), set.ExplosionRange), numbers.explosion);
    }

    void Strike(const Targets::Zombies& enemies, float factor) {
        constexpr float kTwitches = 1.2f;  // seconds
        for (const auto& enemy : enemies) {
            const Vec3 aim = Targets::AimPoint(*enemy);
            Effect::Play(_lighttingEffect, Position())->SetEnd(aim);
            Effect::Play(_beHitEffect, aim);
            Hit(*enemy, factor, {.push = 0});
            if (!set.IsHitStun || enemy->isDead() || enemy->IsBoss()) continue;
            enemy->PlayAnimBehit(ZombiePart::None, AnimSkill::Electric);  // the twitch
            launch->Hold(*enemy, {.kind = Hold::Look, .seconds = kTwitches, .look = "Shocked"});
        }
    }

    Numbers numbers{};
    float _speed = 2.5f;  // metres a second
    TemplateRef _lighttingEffect, _beHitEffect, _explose;
    ShakeCameraData shake;
};
DESCRIBE(TempestWrathItem, _speed, _lighttingEffect, _beHitEffect, _explose, shake)

// Which skill set is played depends on how many skins with this skill the player has (see
// GrowingSkillFamily).
class TempestWrathSkill : public GrowingSkillFamily<DamageType::TempestWrath, StatTempestWrath> {
    DESCRIBED(BaseSkill)
    // The places of the skill's values in the skin's row, see SkillManager::GetOtherValue.
    static constexpr int LIFE_TIME_VAR = 3, MAX_TARGET_COUNT_VAR = 4, EXPLODE_DAMAGE_VAR = 5;

    int GetOtherValueCount() const override { return 3; }  // the number of these values

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent&) override {
        const auto other = [&](int index) { return manager.GetOtherValue(DamageType(), index); };
        const Vec3 place = gunController->gunModel->Position() + Vec3::Up() * _height;
        launch->Spawn<TempestWrathItem>(
            _baseItem, {place, Rotation::Look(player->Object().Forward().Flat())}, currentSkillSet,
            TempestWrathItem::Numbers{.lifeTime = other(LIFE_TIME_VAR),
                                      .strike = static_cast<float>(manager.GetDmgRate(DamageType())),
                                      .explosion = other(EXPLODE_DAMAGE_VAR),
                                      .maxZombieShock = ToInt(other(MAX_TARGET_COUNT_VAR))});
    }

    TemplateRef _baseItem;  // the cloud
    float _height = 2;      // metres above the gun
};
DESCRIBE(TempestWrathSkill, _skillSets, _baseItem, _height)

}  // namespace Orvale

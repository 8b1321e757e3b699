// A thundercloud rises from the gun and drifts to the nearest enemy. It strikes some of those below it again
// and again, and at its end all of them.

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
    float HitRange = 4, ExplosionRange = 5;
    float Dps = 0.8f;  // seconds from one strike to the next
    bool IsHitStun = false;
};
DESCRIBE(StatTempestWrath, HitRange, ExplosionRange, Dps, IsHitStun)

class TempestWrathItem : public SkillItemWith<StatTempestWrath> {
    DESCRIBED(SkillItem)
public:
    struct Numbers {
        float lifeTime, strike, explosion;  // seconds, and factors
        int maxZombieShock;
    };
    void Init(const StatTempestWrath& record, const Numbers& ofSkin) { set = record, numbers = ofSkin; }

private:
    Routine<> Live() override {
        constexpr float kGrows = 0.6f;               // seconds
        Object().SetLocalScale(Vec3::One() * 0.2f);  // it rises before his eyes
        Tween::Scale(Object(), Vec3::One(), kGrows).Ease(Ease::OutBack);
        Vec3 way = Object().Forward();
        // All clouds strike in one beat: each in its own would flash too often.
        const float late = std::fmod(Time::Now(), set.Dps);
        float next = set.Dps - late + (late > set.Dps / 2 ? set.Dps : 0);
        for (float age = 0; age < numbers.lifeTime; age += Time::Delta()) {
            if (!target.IsAlive()) target = Targets::Nearest(Targets::All(), Position());
            if (const Vec3 to = target ? (target->Position() - Position()).Flat() : Vec3();
                to.Length() > 0.1f)
                way = to.Normalized();
            SetPosition(Position() + way * (_speed * Time::Delta()));
            if (age >= next) {
                next += set.Dps;
                Targets::Zombies below = Targets::InDisc(Position(), set.HitRange);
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
            enemy->PlayAnimBehit(ZombiePart::None, AnimSkill::Electric);
            launch->Hold(*enemy, {.kind = Hold::Look, .seconds = kTwitches, .look = "Shocked"});
        }
    }

    Numbers numbers{};
    float _speed = 2.5f;
    TemplateRef _lighttingEffect, _beHitEffect, _explose;
    ShakeCameraData shake;
};
DESCRIBE(TempestWrathItem, _speed, _lighttingEffect, _beHitEffect, _explose, shake)

class TempestWrathSkill : public GrowingSkillFamily<DamageType::TempestWrath, StatTempestWrath> {
    DESCRIBED(BaseSkill)
    static constexpr int LIFE_TIME_VAR = 3, MAX_TARGET_COUNT_VAR = 4, EXPLODE_DAMAGE_VAR = 5;

    int GetOtherValueCount() const override { return 3; }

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

    TemplateRef _baseItem;
    float _height = 2;
};
DESCRIBE(TempestWrathSkill, _skillSets, _baseItem, _height)

}  // namespace Orvale

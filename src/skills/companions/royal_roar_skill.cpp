// A sword with a lion's head falls before the player and charges from enemy to enemy, bosses first. When it
// is back a roar burns everybody. It rests, and then charges again by itself until the battle ends.

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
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

struct RoyalRoarSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1, lifeTime = 13;  // seconds of a charge
    float damageMultiplier = 10, exploseDamage = 100;
    bool isFire = true;
};
DESCRIBE(RoyalRoarSkillSet, sizeMul, lifeTime, damageMultiplier, exploseDamage, isFire)

class RoyalRoarItem : public SkillItemWith<RoyalRoarSkillSet> {
    DESCRIBED(SkillItem)
public:
    // Where it lands next: on the ground before him.
    static Vec3 PlaceBefore(const PlayerController& player) {
        constexpr float kAhead = 2;
        return Targets::GroundPoint(player.Position() + player.Object().Forward() * kAhead);
    }

private:
    static constexpr float kHigh = 5;  // metres from where it falls

    Routine<> Live() override {
        constexpr float kRests = 10;
        for (bool isFirst = true;; isFirst = false) {
            home = PlaceBefore(*launch->player) + Vec3::One() * (set.sizeMul * 0.38f);
            co_await Fall();
            if (!isFirst) {
                co_await Seconds(kRests);
                co_await Until([] { return !Targets::All().empty(); });
                launch->player->ShowSkillPopup(launch->kind);
            }
            co_await Charge();
            co_await FlyHome();
            if (set.exploseDamage > 0) StartRoutine(Roar());
        }
    }

    Routine<> Fall() {
        constexpr float kTurns = 0.25f, kFalls = 0.5f;
        fire->SetActive(false);
        Get<SoundSource>()->Play();
        SetPosition(home + Vec3::Up() * kHigh);
        Object().SetLocalScale({});
        Tween::Turn(Object(), Rotation::Euler(90, 0, 0), kTurns);
        Tween::Move(Object(), home, kFalls);
        Tween::Scale(Object(), Vec3::One() * set.sizeMul, kFalls).Ease(Ease::OutBack);
        co_await Seconds(kFalls);
    }

    // Each once, and then all of them anew.
    Routine<> Charge() {
        constexpr float kMostHaste = 2;
        touched.clear();
        speed = {};
        fire->SetActive(set.isFire);
        float haste = 1;
        for (float age = 0; age < set.lifeTime; age += Time::Delta()) {
            if (!target.IsAlive() || touched.contains(target)) target = Choose();
            if (!target) touched.clear(), target = Choose();
            if (!target) break;
            haste = std::min(haste + Time::Delta() / 2, kMostHaste);
            Drive(Targets::AimPoint(*target), haste);
            for (const auto& near : Targets::InColumn(Position() - Vec3::Up() * reach, reach, 2 * reach))
                if (touched.insert(near).second) Touch(*near);
            co_await NextFrame();
        }
        target = {};
    }

    ZombieHandle Choose() const {
        Targets::Zombies left = Targets::All();
        std::erase_if(left, [this](const auto& enemy) { return touched.contains(enemy); });
        return Targets::BossOrNearest(left, launch->player->Position());
    }

    void Touch(ZombieBase& enemy) {
        constexpr float kKick = 13;  // metres a second, to any side
        speed += Turn() * Vec3(Random::Range(-kKick, kKick), 0, Random::Range(-kKick, kKick));
        Effect::Play(impactEfx, Targets::AimPoint(enemy));
        Strike(enemy, set.damageMultiplier);
    }

    void Strike(ZombieBase& enemy, float factor) const {
        constexpr float kBurns = 5, kFirstFlame = 0.2f;
        const double flame = std::trunc(launch->damage * factor * kFirstFlame);
        if (set.isFire) launch->Hold(enemy, {.kind = Hold::Burn, .seconds = kBurns, .strength = flame});
        Hit(enemy, factor);
    }

    Routine<> FlyHome() {
        constexpr float kLeastHaste = 2, kMostHaste = 3;
        for (float haste = kLeastHaste; !Drive(home + Vec3::Up() * kHigh, haste); co_await NextFrame())
            haste = std::min(haste + Time::Delta() / 2, kMostHaste);
    }

    // Pushed at the goal, against a drag, in steps so short that it can turn in time. True once it is there.
    bool Drive(Vec3 goal, float haste) {
        constexpr float kStep = 0.02f, kThere = 0.1f;
        for (float left = Time::Delta(); left > 0; left -= kStep) {
            const Vec3 way = goal - Position();
            if (way.Length() < kThere) return true;
            const float step = std::min(left, kStep);
            speed += (way.Normalized() * (ForceStrenght * haste) - speed * drag) * step;
            SetPosition(Position() + speed * step);
        }
        Object().LookAt(goal);
        return false;
    }

    Routine<> Roar() {
        constexpr float kGathers = 1, kBursts = 1;
        touched.clear();
        const ZombieHandle middle = Choose();
        if (!middle) co_return;
        const Vec3 place = Targets::GroundPoint(middle->Position());
        co_await Seconds(kGathers);
        Effect::Play(blast, place);
        co_await Seconds(kBursts);
        for (const auto& enemy : Targets::All()) Strike(*enemy, set.exploseDamage);
        shakeCameraDataFinal.Play(launch->Gun());
    }

    Ref<SceneObject> fire;
    TemplateRef impactEfx, blast;
    ShakeCameraData shakeCameraDataFinal;
    float ForceStrenght = 85, drag = 5, reach = 1;

    Vec3 home, speed;
    std::set<ZombieHandle> touched;
};
DESCRIBE(RoyalRoarItem, fire, impactEfx, blast, shakeCameraDataFinal, ForceStrenght, drag, reach)

class RoyalRoarSkill : public SkillFamily<DamageType::RoyalRoar, RoyalRoarSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }
    // One serves the whole battle. A further trigger only gives it new damage.
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (!item || !item->IsOut())
            item = launch->Spawn<RoyalRoarItem>(sword, RoyalRoarItem::PlaceBefore(*player), currentSkillSet,
                                                ZombieHandle(hit.zombie));
    }
    TemplateRef sword;
    Ref<RoyalRoarItem> item;
};
DESCRIBE(RoyalRoarSkill, _skillSets, sword)

}  // namespace Orvale

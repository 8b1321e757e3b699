// A sword with a lion's head falls from the sky and lands before the player. Then it repeats these steps
// until the battle ends:
//
// 1. Charge: the sword flies from enemy to enemy, bosses first, and sets them on fire.
// 2. The sword flies back, and a roar hurts and burns all enemies.
// 3. The sword falls to the ground before the player again and rests.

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
    // The damage values are multiplied with the damage of the gun's hit that has set off the skill.
    float sizeMul = 1;
    float lifeTime = 13;          // seconds of a charge
    float damageMultiplier = 10;  // the damage of a hit in the charge
    float exploseDamage = 100;    // the damage of the roar; with 0 there is no roar
    bool isFire = true;           // whether enemies who are hit also burn
};
DESCRIBE(RoyalRoarSkillSet, sizeMul, lifeTime, damageMultiplier, exploseDamage, isFire)

// The sword.
class RoyalRoarItem : public SkillItemWith<RoyalRoarSkillSet> {
    DESCRIBED(SkillItem)
public:
    // The place on the ground where the sword lands.
    static Vec3 PlaceBefore(const PlayerController& player) {
        constexpr float kAhead = 2;  // metres
        return Targets::StandingPoint(player.Position() + player.Object().Forward() * kAhead);
    }

private:
    static constexpr float kHigh = 5;  // metres above its landing place, where the sword begins to fall

    Routine<> Live() override {
        constexpr float kRests = 10;      // seconds
        constexpr float kOffset = 0.38f;  // metres at size 1, upwards and also along the x and z axes
        for (bool isFirst = true;; isFirst = false) {
            home = PlaceBefore(*launch->player) + Vec3::One() * (set.sizeMul * kOffset);
            co_await Fall();
            // The first charge begins at once. The HUD has shown the skill's name already.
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
        constexpr float kTurns = 0.25f, kFalls = 0.5f;  // seconds
        fire->SetActive(false);
        Get<SoundSource>()->Play();
        SetPosition(home + Vec3::Up() * kHigh);
        Object().SetLocalScale({});
        const Rotation pointsDown = Rotation::Euler(90, 0, 0);
        Tween::Turn(Object(), pointsDown, kTurns);
        Tween::Move(Object(), home, kFalls);
        Tween::Scale(Object(), Vec3::One() * set.sizeMul, kFalls).Ease(Ease::OutBack);
        co_await Seconds(kFalls);
    }

    // The sword hits each enemy once. When it has hit all of them and time is left, it begins again.
    Routine<> Charge() {
        // The push gets stronger by a half each second, up to this many times its first strength.
        constexpr float kMostHaste = 2;
        touched.clear();
        velocity = {};
        fire->SetActive(set.isFire);
        float haste = 1;
        for (float age = 0; age < set.lifeTime; age += Time::Delta()) {
            if (!target.IsAlive() || touched.contains(target)) target = Choose();
            if (!target) {  // nobody is left whom the sword has not hit
                touched.clear();
                target = Choose();
            }
            if (!target) break;  // there is no enemy
            haste = std::min(haste + Time::Delta() / 2, kMostHaste);
            Drive(Targets::AimPoint(*target), haste);
            for (const auto& near : Targets::InColumn(Position() - Vec3::Up() * reach, reach, 2 * reach)) {
                const bool isNew = touched.insert(near).second;
                if (isNew) Touch(*near);
            }
            co_await NextFrame();
        }
        target = {};
    }

    // A boss, or else the enemy nearest to the player, among those whom the sword has not touched yet.
    ZombieHandle Choose() const {
        Targets::Zombies untouched = Targets::All();
        std::erase_if(untouched, [this](const auto& enemy) { return touched.contains(enemy); });
        return Targets::BossOrNearest(untouched, launch->player->Position());
    }

    void Touch(ZombieBase& enemy) {
        constexpr float kKick = 13;  // metres a second at most, by which a hit throws the sword off its way
        velocity += Turn() * Vec3(Random::Range(-kKick, kKick), 0, Random::Range(-kKick, kKick));
        Effect::Play(impactEfx, Targets::AimPoint(enemy));
        Strike(enemy, set.damageMultiplier);
    }

    void Strike(ZombieBase& enemy, float factor) const {
        constexpr float kBurns = 5;          // seconds
        constexpr float kFirstFlame = 0.2f;  // the first damage of the fire, as a part of the hit's damage
        const double flame = std::trunc(launch->damage * factor * kFirstFlame);
        if (set.isFire) launch->Hold(enemy, {.kind = Hold::Burn, .seconds = kBurns, .strength = flame});
        Hit(enemy, factor);
    }

    Routine<> FlyHome() {
        constexpr float kLeastHaste = 2, kMostHaste = 3;  // times as hard as at the start of a charge
        for (float haste = kLeastHaste; !Drive(home + Vec3::Up() * kHigh, haste); co_await NextFrame())
            haste = std::min(haste + Time::Delta() / 2, kMostHaste);
    }

    // Pushes the sword towards the goal for a frame, with `haste` times the usual force. A drag slows it
    // down. A long frame is divided into short steps, because the sword would fly past the goal otherwise.
    // True when the sword has reached the goal.
    bool Drive(Vec3 goal, float haste) {
        constexpr float kStep = 0.02f;  // seconds
        constexpr float kThere = 0.1f;  // metres
        for (float timeLeft = Time::Delta(); timeLeft > 0; timeLeft -= kStep) {
            const Vec3 way = goal - Position();
            if (way.Length() < kThere) return true;
            const float step = std::min(timeLeft, kStep);
            velocity += (way.Normalized() * (ForceStrenght * haste) - velocity * drag) * step;
            SetPosition(Position() + velocity * step);
        }
        Object().LookAt(goal);
        return false;
    }

    // The blast is seen at one enemy, but hurts all of them.
    Routine<> Roar() {
        constexpr float kBeforeEffect = 1, kBeforeDamage = 1;  // seconds
        touched.clear();
        const ZombieHandle middle = Choose();
        if (!middle) co_return;
        const Vec3 place = Targets::StandingPoint(middle->Position());
        co_await Seconds(kBeforeEffect);
        Effect::Play(blast, place);
        co_await Seconds(kBeforeDamage);
        for (const auto& enemy : Targets::All()) Strike(*enemy, set.exploseDamage);
        shakeCameraDataFinal.Play(launch->Gun());
    }

    Ref<SceneObject> fire;
    TemplateRef impactEfx, blast;
    ShakeCameraData shakeCameraDataFinal;
    float ForceStrenght = 85;  // a larger value makes the sword fly faster
    float drag = 5;            // a larger value makes the sword fly slower and turn more sharply
    float reach = 1;           // metres from the sword in which it hits enemies

    Vec3 home;                       // where the sword lies while it rests
    Vec3 velocity;                   // metres a second
    std::set<ZombieHandle> touched;  // the enemies whom the present charge has hit
};
DESCRIBE(RoyalRoarItem, fire, impactEfx, blast, shakeCameraDataFinal, ForceStrenght, drag, reach)

class RoyalRoarSkill : public SkillFamily<DamageType::RoyalRoar, RoyalRoarSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return true; }  // the sword needs no further hits until the battle ends
    // There is one sword for the whole battle. A further trigger only changes its damage.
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

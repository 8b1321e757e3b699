// A giant shark breaks out of the ground and whirls all around it through the air, until it lets them fall
// and bites. Five dolphins leap after it, in a ring.

#include "battle/level/zombie_destination_limit.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct MegalodonSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float delayHitTime = 0.1f;  // seconds until it reaches them
    float range = 7, damageMultiplier = 15;
    float rotateTime = 5;  // 0: it lifts nobody
    float slowTime = 5;    // how long it then waits
    bool isHasTsunami = true, isThrowUp = true;
};
DESCRIBE(MegalodonSkillSet, sizeMul, delayHitTime, range, damageMultiplier, rotateTime, slowTime,
         isHasTsunami, isThrowUp)

// The shark, or a dolphin.
class MegalodonItem : public SkillItemWith<MegalodonSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const MegalodonSkillSet& record, bool isMuted) {
        set = record;
        Get<SoundSource>()->SetMuted(isMuted);
    }

private:
    Routine<> Live() override {
        constexpr float kStays = 3;
        body->SetActive(true);
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        if (set.isHasTsunami) StartRoutine(CallDolphins());
        co_await Seconds(set.delayHitTime);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) Slow(*enemy);
        if (set.rotateTime > 0) co_await Whirl();
        if (set.rotateTime <= 0 && set.slowTime > 0) co_await Seconds(set.slowTime);
        Bite();
        co_await Seconds(kStays);
    }

    void Slow(ZombieBase& enemy) const {
        constexpr float kSlow = 5;
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = kSlow, .strength = 0.5, .look = "Drenched"});
    }

    // Once around, so that they come down where they stood.
    Routine<> Whirl() {
        constexpr float kSpins = 4.5f, kTurns = -80;  // seconds, and degrees in each
        std::vector<ZombieHandle> lifted;
        for (const auto& enemy : Targets::InDisc(Position(), set.range))
            if (Targets::CanLift(*enemy) && Hold(*enemy, {.kind = Hold::Lift})) lifted.push_back(enemy);
        for (float age = 0; age < _moveUpTime + kSpins; age += Time::Delta()) {
            for (const ZombieHandle& enemy : lifted) {
                if (!enemy.IsAlive()) continue;
                if (age < _moveUpTime)
                    Holds::Raise(*enemy, Time::Delta());
                else
                    enemy->RotateAround(Position(), Vec3::Up(), kTurns * Time::Delta());
            }
            co_await NextFrame();
        }
        Holds::EndAllOf(*this);
    }

    void Bite() {
        constexpr float kInTheAir = 3;
        body->SetActive(false);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            Hit(*enemy, set.damageMultiplier);
            if (set.slowTime > 0) Slow(*enemy);
            if (set.isThrowUp) launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        }
        shakeCameraDataFinal.Play(launch->Gun());
    }

    // One is heard for all.
    Routine<> CallDolphins() {
        constexpr int kDolphins = 5;
        constexpr float kAfter = 5, kRing = 7;
        co_await Seconds(kAfter);
        for (int i = 0; i < kDolphins; ++i) {
            const Rotation turn = Rotation::Euler(0, 360.0f / kDolphins * static_cast<float>(i), 0);
            launch->Spawn<MegalodonItem>(_smallDolphinItem,
                                         {Targets::GroundPoint(Position() + turn.Forward() * kRing), turn},
                                         _dolphinSkillSet, i > 0);
        }
    }

    Ref<SceneObject> body;
    TemplateRef _efxExplose, _smallDolphinItem;
    MegalodonSkillSet _dolphinSkillSet;
    float _moveUpTime = 0.5f;
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(MegalodonItem, body, _efxExplose, _smallDolphinItem, _dolphinSkillSet, _moveUpTime,
         shakeCameraDataFinal)

class MegalodonSkill : public SkillFamily<DamageType::Megalodon, MegalodonSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const auto target = Claims().Next(Targets::All(), hit.zombie->Position());
        const Vec3 place =
            Targets::GroundPoint(NotTooNear(target ? target->Position() : hit.zombie->Position()));
        launch->Spawn<MegalodonItem>(_skillItem, {place, Rotation::Look((player->Position() - place).Flat())},
                                     currentSkillSet, false);
    }

    // So that it doesn't come up below the player.
    static Vec3 NotTooNear(Vec3 place) {
        constexpr float kLeast = 7;
        const Vec3 limit = ZombieDestinationLimit::Instance()->Position(), way = place - limit;
        return way.Length() > kLeast ? place : limit + way.Flat().Normalized() * kLeast;
    }

    TemplateRef _skillItem;
};
DESCRIBE(MegalodonSkill, _skillSets, _skillItem)

}  // namespace Orvale

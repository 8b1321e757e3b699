// A giant shark breaks out of the ground. It lifts the enemies around it, whirls them through the air, and
// bites when they have come down. After it, five dolphins break out of the ground in a ring. They only bite.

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
    float sizeMul = 1;            // the size of the shark
    float delayHitTime = 0.1f;    // seconds until the shark first slows down the enemies around it
    float range = 7;              // metres from the shark in which enemies are lifted and bitten
    float damageMultiplier = 15;  // times the damage of the gun's hit that has set off the skill
    float rotateTime = 5;         // with 0 the shark lifts nobody; any other value makes no difference
    // Seconds before the bite, for a shark that lifts nobody. With 0, the bite doesn't slow enemies down.
    float slowTime = 5;
    bool isHasTsunami = true;  // whether dolphins follow
    bool isThrowUp = true;     // whether the bite throws enemies into the air
};
DESCRIBE(MegalodonSkillSet, sizeMul, delayHitTime, range, damageMultiplier, rotateTime, slowTime,
         isHasTsunami, isThrowUp)

// The shark, or a dolphin.
class MegalodonItem : public SkillItemWith<MegalodonSkillSet> {
    DESCRIBED(SkillItem)
public:
    // `isMuted` silences the sound of this animal.
    void Init(const MegalodonSkillSet& record, bool isMuted) {
        set = record;
        Get<SoundSource>()->SetMuted(isMuted);
    }

private:
    Routine<> Live() override {
        constexpr float kStays = 3;  // seconds after the bite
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

    // Slows the enemy down to half his speed.
    void Slow(ZombieBase& enemy) const {
        constexpr float kSlow = 5;  // seconds
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = kSlow, .strength = 0.5, .look = "Drenched"});
    }

    // Carries the enemies around the shark once, so that they come down where they stood.
    Routine<> Whirl() {
        constexpr float kSpins = 4.5f, kTurns = -80;  // seconds, and degrees a second: together a full circle
        std::vector<ZombieHandle> lifted;
        for (const auto& enemy : Targets::InDisc(Position(), set.range))
            if (Targets::CanLift(*enemy) && Hold(*enemy, {.kind = Hold::Lift})) lifted.push_back(enemy);
        for (float age = 0; age < _moveUpTime + kSpins; age += Time::Delta()) {
            for (const ZombieHandle& enemy : lifted) {
                if (!enemy.IsAlive()) continue;
                if (age < _moveUpTime)
                    Holds::Raise(*enemy, Time::Delta());  // by a metre a second
                else
                    enemy->RotateAround(Position(), Vec3::Up(), kTurns * Time::Delta());
            }
            co_await NextFrame();
        }
        Holds::EndAllOf(*this);
    }

    void Bite() {
        constexpr float kInTheAir = 3;  // seconds
        body->SetActive(false);         // the shark vanishes, and only an explosion of water is seen
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            Hit(*enemy, set.damageMultiplier);
            if (set.slowTime > 0) Slow(*enemy);
            if (set.isThrowUp) launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        }
        shakeCameraDataFinal.Play(launch->Gun());
    }

    // All dolphins leap at once, but only the first can be heard.
    Routine<> CallDolphins() {
        constexpr int kDolphins = 5;
        constexpr float kAfter = 5;  // seconds after the shark
        constexpr float kRing = 7;   // metres from the shark
        co_await Seconds(kAfter);
        for (int i = 0; i < kDolphins; ++i) {
            constexpr float kDegreesBetween = 360.0f / kDolphins;
            const Rotation turn = Rotation::Euler(0, kDegreesBetween * static_cast<float>(i), 0);
            const bool isMuted = i > 0;
            launch->Spawn<MegalodonItem>(_smallDolphinItem,
                                         {Targets::StandingPoint(Position() + turn.Forward() * kRing), turn},
                                         _dolphinSkillSet, isMuted);
        }
    }

    Ref<SceneObject> body;  // the visible shark or dolphin
    TemplateRef _efxExplose, _smallDolphinItem;
    MegalodonSkillSet _dolphinSkillSet;  // the numbers of the dolphins, who call no further dolphins
    float _moveUpTime = 0.5f;            // seconds in which enemies rise, by a metre a second
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(MegalodonItem, body, _efxExplose, _smallDolphinItem, _dolphinSkillSet, _moveUpTime,
         shakeCameraDataFinal)

class MegalodonSkill : public SkillFamily<DamageType::Megalodon, MegalodonSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        // This is the enemy who was hit, or his neighbour if the shot has killed him.
        const auto target = Targets::Nearest(Targets::All(), hit.zombie->Position());
        const Vec3 place =
            Targets::StandingPoint(NotTooNear(target ? target->Position() : hit.zombie->Position()));
        launch->Spawn<MegalodonItem>(_skillItem, {place, Rotation::Look((player->Position() - place).Flat())},
                                     currentSkillSet, /*isMuted=*/false);
    }

    // Moves a place away from the player if the shark would come up too near to him.
    static Vec3 NotTooNear(Vec3 place) {
        constexpr float kNearest = 7;  // metres
        // The places from which enemies attack lie on a circle around the player. Its centre is where he
        // stands.
        const Vec3 centre = ZombieDestinationLimit::Instance()->Position();
        const Vec3 way = place - centre;
        return way.Length() > kNearest ? place : centre + way.Flat().Normalized() * kNearest;
    }

    TemplateRef _skillItem;
};
DESCRIBE(MegalodonSkill, _skillSets, _skillItem)

}  // namespace Orvale

// Two spiders come out of the player's gun and stay until the battle ends. Each time that a hit sets off the
// skill, they leap at a few enemies and spin a web at each of them. Then they wait on the ground. Enemies who
// touch a spider get an electric shock.

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/companion.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct BioArachnidSkillSet {
    DESCRIBED_RECORD()
    int spiderAmount = 2;
    int behitAmount = 3;         // how many webs each spider spins for one trigger
    bool spiderElectric = true;  // whether enemies who touch a spider get shocks
    // What each tick of a web and each shock deals, times the damage of the gun's hit that has set off the
    // skill.
    float behitDamageMultiplier = 0.3f;
    float slowTime = 10;          // seconds that a web stays
    float slowMultiplier = 0.5f;  // the part of his speed that an enemy in a web keeps
};
DESCRIBE(BioArachnidSkillSet, spiderAmount, behitAmount, spiderElectric, behitDamageMultiplier, slowTime,
         slowMultiplier)

// A web hurts all enemies around it when it appears. Then it slows down those inside, and hurts them again
// and again.
class BioArachnidSpiderWebItem : public SkillItemWith<BioArachnidSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFirstHit = 10;    // times the damage of a tick
        constexpr float kHeight = 2;       // metres
        constexpr float kShrinks = 0.25f;  // seconds
        shake.Play(launch->Gun());
        Object().SetLocalScale(Vec3::One());
        Hit(Targets::InBall(Position(), burstReach), set.behitDamageMultiplier * kFirstHit);
        bool isSeen = true;  // only every second tick shows numbers and lets enemies flinch
        for (float age = 0; age < set.slowTime; age += tick) {
            const auto inside = Targets::InColumn(Position(), radius, kHeight);
            Holds::Keep(inside, {.kind = Hold::Slow, .strength = set.slowMultiplier, .look = "Webbed"}, this);
            Hit(inside, set.behitDamageMultiplier, {.flinches = isSeen, .shows = isSeen});
            isSeen = !isSeen;
            co_await Seconds(tick);
        }
        Tween::Scale(Object(), /*scale=*/{}, kShrinks).Ease(Ease::InBack);
        co_await Seconds(kShrinks);
    }
    float radius = 2, burstReach = 4;  // metres: of the web, and of its first hit
    float tick = 0.5f;                 // seconds from one hit of the web to the next
    ShakeCameraData shake;
};
DESCRIBE(BioArachnidSpiderWebItem, radius, burstReach, tick, shake)

// A spider.
class BioArachnidSpider : public Companion {
    DESCRIBED(Companion)
public:
    void Init(const BioArachnidSkillSet& record, const ZombieHandle& first) {
        set = record;
        Call(first);
    }
    // Lets the spider spin its full number of webs again, even if it has not finished the last ones. The
    // spider begins at the enemy `first`. If `first` is empty, it chooses an enemy itself.
    void Call(const ZombieHandle& first) {
        strikes = set.behitAmount;
        struck = 0;
        enemy = first;
    }

private:
    Routine<> Live() override {
        electricEfx->SetActive(set.spiderElectric);
        if (set.spiderElectric) StartRoutine(ShockWhomItTouches());
        for (;;) {
            co_await Companion::Live();                      // spins all webs
            co_await Until([this] { return struck == 0; });  // waits until Call sends the spider out again
        }
    }
    // Other companions leave after their last blow, but the spider waits on the ground.
    Routine<> AfterLastBlow() override {
        Animate("Idle");
        co_await Fly(Targets::StandingPoint(Position()), {.speed = speed});
    }

    void Strike(ZombieBase&) override { Spin(); }
    void StrikeNobody() override { Spin(); }  // the enemy has died just before the blow
    // Spins a web on the ground. If the enemy hangs or flies, there is no ground near the spider. Then the
    // web hangs in the air a little below the spider.
    void Spin() const {
        constexpr float kAbove = 0.25f, kNear = 1, kLower = 1.5f;  // metres
        const auto ground =
            Physics::Raycast(Position() + Vec3::Up() * kAbove, -Vec3::Up(), kNear, DDefine::WallLayerMask);
        const Vec3 place = Position() - Vec3::Up() * (ground ? 0 : kLower);
        launch->Spawn<BioArachnidSpiderWebItem>(
            web, {place, Rotation::Look((launch->player->Position() - place).Flat())}, set);
    }
    Targets::Zombies Seen() const override { return Targets::Visible(*launch->player); }

    Routine<> ShockWhomItTouches() {
        constexpr float kTick = 0.2f, kLongestBattle = 3600;  // seconds
        constexpr float kReach = 1.2f;                        // metres
        constexpr int kSeen = 5;  // each fifth tick, so once a second, shows numbers and lets enemies flinch
        for (Rhythm tick(kTick, kLongestBattle); !tick.IsOver(); co_await NextFrame())
            for (; tick.IsDue(); ++tick)
                Hit(Targets::InBall(Position(), kReach), set.behitDamageMultiplier,
                    {.flinches = tick.IsEach(kSeen), .shows = tick.IsEach(kSeen)});
    }

    BioArachnidSkillSet set;
    Ref<SceneObject> electricEfx;
    TemplateRef web;
};
DESCRIBE(BioArachnidSpider, electricEfx, web)

class BioArachnidSkill : public SkillFamily<DamageType::BioArachnid, BioArachnidSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->claims.Clear();
        launch->claims.Take(*hit.zombie);
        // The first spider goes for the enemy who was hit, the others look for somebody else.
        ZombieHandle first = hit.zombie;
        std::erase_if(spiders, [](const auto& spider) { return !spider || !spider->IsOut(); });
        for (const auto& spider : spiders) {
            spider->Call(first);
            first = {};
        }
        const Vec3 start = gunController->gunModel->Position() + Vec3::Up();
        while (std::ssize(spiders) < currentSkillSet.spiderAmount) {
            const auto next = launch->Spawn<BioArachnidSpider>(spider, start, currentSkillSet, first);
            if (!next) return;
            spiders.push_back(next);
            first = {};
        }
    }

    TemplateRef spider;
    std::vector<Ref<BioArachnidSpider>> spiders;
};
DESCRIBE(BioArachnidSkill, _skillSets, spider)

}  // namespace Orvale

// Two spiders come out and stay for the battle. At each trigger they leap at a few enemies and spin a web on
// each; then they wait on the ground. Whoever touches one gets a shock.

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
    int behitAmount = 3;  // webs of each spider
    bool spiderElectric = true;
    float behitDamageMultiplier = 0.3f;
    float slowTime = 10, slowMultiplier = 0.5f;  // of a web
};
DESCRIBE(BioArachnidSkillSet, spiderAmount, behitAmount, spiderElectric, behitDamageMultiplier, slowTime,
         slowMultiplier)

class BioArachnidSpiderWebItem : public SkillItemWith<BioArachnidSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kBurst = 10, kEnds = 0.25f;
        shake.Play(launch->Gun());
        Object().SetLocalScale(Vec3::One());
        Hit(Targets::InBall(Position(), burstReach), set.behitDamageMultiplier * kBurst);
        int hits = 0;
        for (float age = 0; age < set.slowTime; age += tick) {
            const auto inside = Targets::InColumn(Position(), radius, 2);
            Holds::Keep(inside, {.kind = Hold::Slow, .strength = set.slowMultiplier, .look = "Webbed"}, this);
            const bool isSeen = hits++ % 2 == 0;
            Hit(inside, set.behitDamageMultiplier, {.flinches = isSeen, .shows = isSeen});
            co_await Seconds(tick);
        }
        Tween::Scale(Object(), {}, kEnds).Ease(Ease::InBack);
        co_await Seconds(kEnds);
    }
    float radius = 2, burstReach = 4, tick = 0.5f;
    ShakeCameraData shake;
};
DESCRIBE(BioArachnidSpiderWebItem, radius, burstReach, tick, shake)

class BioArachnidSpider : public Companion {
    DESCRIBED(Companion)
public:
    void Init(const BioArachnidSkillSet& record, const ZombieHandle& first) {
        set = record;
        Call(first);
    }
    // A fresh budget of webs, also for one that is still at work.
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
            co_await Companion::Live();
            co_await Until([this] { return struck == 0; });
        }
    }
    Routine<> Leave() override {
        Animate("Idle");
        co_await Fly(Targets::GroundPoint(Position()), {.speed = speed});
    }

    void Strike(ZombieBase&) override { Spin(); }
    void StrikeNobody() override { Spin(); }
    void Spin() const {
        constexpr float kAbove = 0.25f, kNear = 1, kLower = 1.5f;
        const auto ground =
            Physics::Raycast(Position() + Vec3::Up() * kAbove, -Vec3::Up(), kNear, DDefine::WallLayerMask);
        const Vec3 place = Position() - Vec3::Up() * (ground ? 0 : kLower);
        launch->Spawn<BioArachnidSpiderWebItem>(
            web, {place, Rotation::Look((launch->player->Position() - place).Flat())}, set);
    }
    Targets::Zombies Seen() const override { return Targets::Visible(*launch->player); }

    Routine<> ShockWhomItTouches() {
        constexpr float kTick = 0.2f, kReach = 1.2f, kLongestBattle = 3600;
        for (Rhythm tick(kTick, kLongestBattle); !tick.IsOver(); co_await NextFrame())
            for (; tick.IsDue(); ++tick)
                Hit(Targets::InBall(Position(), kReach), set.behitDamageMultiplier,
                    {.flinches = tick.IsEach(5), .shows = tick.IsEach(5)});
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
        ZombieHandle first = hit.zombie;  // of the first spider; the others find somebody else
        std::erase_if(spiders, [](const auto& spider) { return !spider || !spider->IsOut(); });
        for (const auto& spider : spiders) spider->Call(std::exchange(first, {}));
        const Vec3 start = gunController->gunModel->Position() + Vec3::Up();
        while (std::ssize(spiders) < currentSkillSet.spiderAmount) {
            const auto next =
                launch->Spawn<BioArachnidSpider>(spider, start, currentSkillSet, std::exchange(first, {}));
            if (!next) return;
            spiders.push_back(next);
        }
    }

    TemplateRef spider;
    std::vector<Ref<BioArachnidSpider>> spiders;
};
DESCRIBE(BioArachnidSkill, _skillSets, spider)

}  // namespace Orvale

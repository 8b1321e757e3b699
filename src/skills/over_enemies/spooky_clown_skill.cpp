// A box is thrown at whoever was hit, and a clown jumps out. He frightens and slows the whole field and
// leaves marks, which burst after a while or with their bearer. Whoever lives through his mark's burst burns.

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "skills/frame/burns.h"
#include "skills/frame/riding_mark.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/throws.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SpookyClownSkillSet {
    DESCRIBED_RECORD()
    int amount = 1;
    float sizeMul = 1;
    float slowTime = 3, slowMultiplier = 0.8f;
    float range = 15, damageMultiplier = 15;
    float markTime = 3, fearTime = 4;  // 0: there are no marks; they frighten nobody
    float burningTime = 8, burningDamageMultiplier = 4;
};
DESCRIBE(SpookyClownSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, damageMultiplier, markTime,
         fearTime, burningTime, burningDamageMultiplier)

// With a ring around the feet of its enemy.
class SpookyClownMark : public RidingMark {
    DESCRIBED(RidingMark)
    void OnLateFrame() override {
        RidingMark::OnLateFrame();
        if (Enemy()) fxGround->SetPosition(Enemy()->Position());
    }
    Ref<SceneObject> fxGround;
};
DESCRIBE(SpookyClownMark, fxGround)

class SpookyClownItem : public SkillItemWith<SpookyClownSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const SpookyClownSkillSet& record, const SpookyClownSkillSet& ofMarks, Vec3 to) {
        SkillItemWith::Init(record);
        markSet = ofMarks;
        _destination = to;
    }

private:
    Routine<> Live() override {
        constexpr float kFlies = 1.5f, kOpens = 1, kStays = 2;
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetActive(true);
        clown->SetActive(false);
        co_await Throws::Fly(Object(), *_goView, {.to = _destination, .seconds = kFlies});
        Effect::Play(_reachEfx, Position());
        co_await Seconds(kOpens);
        clown->SetActive(true);
        Explode();
        co_await Seconds(kStays);
    }

    void Explode() const {
        constexpr float kFear = 2.5f;
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            Hit(*enemy, set.damageMultiplier);
            launch->Hold(*enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
            if (!Targets::IsTooBusyToFlee(*enemy)) FearZombie(*launch, *enemy, kFear);
            if (set.markTime > 0) MarkZombie(*enemy);
        }
        shakeCameraDataFinal.Play(launch->Gun());
    }

    static void FearZombie(const SkillLaunch& by, ZombieBase& enemy, float seconds) {
        if (seconds > 0 && !Holds::Has(enemy, Hold::Fear))
            by.Hold(enemy, {.kind = Hold::Fear, .seconds = seconds});
    }

    // ---- What a mark does. It outlasts the box, and so do its copies of all that it needs.
    struct MarkBurst {
        std::shared_ptr<SkillLaunch> by;
        SpookyClownSkillSet set, ofMarks;
        TemplateRef effect, burnMark;
        ShakeCameraData shake;

        void Strike(Vec3 place) const {
            Effect::Play(effect, place);
            for (const auto& enemy : Targets::InDisc(place, ofMarks.range)) {
                by->Hit(*enemy, ofMarks.damageMultiplier, {.from = place});
                const ZombieState state = enemy->GetCurrentState();
                if (state != ZombieState::Attack && state != ZombieState::Throw)
                    FearZombie(*by, *enemy, set.fearTime);
            }
            shake.Play(by->Gun());
        }
        void Burn(ZombieBase& enemy) const {
            if (set.burningTime <= 0 || enemy.isDead() || GameHub::instance()->IsGameEnd()) return;
            Burns::Begin(
                enemy, {.seconds = set.burningTime, .factor = set.burningDamageMultiplier, .look = "Haunted"},
                by);
            // The mark of a fire bursts only if he carries one of the other kind by then.
            const auto then = [*this](Vec3 at, ZombieBase* alive) {
                if (!alive || !by->MarkOn(*alive)) return;
                Strike(at);
                Burn(*alive);
            };
            by->Spawn<SkillMark>(burnMark, enemy.Position(), ZombieHandle(&enemy),
                                 SkillLaunch::MarkEnds(then), set.burningTime);
        }
    };

    void MarkZombie(ZombieBase& enemy) const {
        const MarkBurst burst{launch, set, markSet, _efxMarkExplode, _markBurnPrefab, shakeCameraData};
        launch->AddMark(
            enemy, _markPrefab,
            [burst](Vec3 place, ZombieBase* alive) {
                burst.Strike(place);
                if (alive) burst.Burn(*alive);
            },
            set.markTime);
    }

    SpookyClownSkillSet markSet;
    Vec3 _destination;
    Ref<SceneObject> _goView, clown;
    TemplateRef _reachEfx, _efxExplose, _efxMarkExplode, _markPrefab, _markBurnPrefab;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(SpookyClownItem, _goView, clown, _reachEfx, _efxExplose, _efxMarkExplode, _markPrefab,
         _markBurnPrefab, shakeCameraData, shakeCameraDataFinal)

class SpookyClownSkill : public SkillFamily<DamageType::SpookyClown, SpookyClownSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        Claims chosen;
        for (int i = 0; i < currentSkillSet.amount; ++i)
            if (const auto target = chosen.NextOrFirst(Targets::All(), hit.zombie->Position()))
                launch->Spawn<SpookyClownItem>(_skillItem, Throws::BesideGun(*player), currentSkillSet,
                                               _skillSets.front(), target->Position());
    }
    TemplateRef _skillItem;
};
DESCRIBE(SpookyClownSkill, _skillSets, _skillItem)

}  // namespace Orvale

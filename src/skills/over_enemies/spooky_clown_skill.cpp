// A box is thrown at the enemy who was hit, and a clown jumps out of it. He strikes everybody around,
// frightens and slows them, and leaves a mark on each of them. A mark bursts after a while, or when its enemy
// dies. Whoever survives the burst of his mark burns.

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

// All damage values are multiples of the damage of the hit that set the skill off.
struct SpookyClownSkillSet {
    DESCRIBED_RECORD()
    int amount = 1;  // boxes
    float sizeMul = 1;
    float slowTime = 3, slowMultiplier = 0.8f;           // seconds, and what is left of the speed
    float range = 15, damageMultiplier = 15;             // metres and damage of the clown's strike
    float markTime = 3;                                  // seconds until a mark bursts; 0: there are no marks
    float fearTime = 4;                                  // seconds; 0: a mark's burst frightens nobody
    float burningTime = 8, burningDamageMultiplier = 4;  // seconds, and the damage in each of them
};
DESCRIBE(SpookyClownSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, damageMultiplier, markTime,
         fearTime, burningTime, burningDamageMultiplier)

// This mark also has a ring around the feet of its enemy.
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
    // The burst of a mark takes its reach and its damage from `setOfMarks`, and all other values from
    // `record`.
    void Init(const SpookyClownSkillSet& record, const SpookyClownSkillSet& setOfMarks, Vec3 to) {
        SkillItemWith::Init(record);
        markSet = setOfMarks;
        _destination = to;
    }

private:
    Routine<> Live() override {
        constexpr float kFlight = 1.5f, kUntilClown = 1, kClownStays = 2;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetActive(true);
        clown->SetActive(false);
        co_await Throws::Fly(Object(), *_goView, {.to = _destination, .seconds = kFlight});
        Effect::Play(_reachEfx, Position());
        co_await Seconds(kUntilClown);
        clown->SetActive(true);
        Explode();
        co_await Seconds(kClownStays);
    }

    void Explode() const {
        constexpr float kFear = 2.5f;  // seconds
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

    // If the enemy is already frightened, this doesn't make his fear longer.
    static void FearZombie(const SkillLaunch& by, ZombieBase& enemy, float seconds) {
        if (seconds > 0 && !Holds::Has(enemy, Hold::Fear))
            by.Hold(enemy, {.kind = Hold::Fear, .seconds = seconds});
    }

    // ---- What a mark does when it bursts. The box may be gone by then, so this struct has copies of all
    // values that it needs.
    struct MarkBurst {
        std::shared_ptr<SkillLaunch> by;
        SpookyClownSkillSet set, setOfMarks;
        TemplateRef effect, burnMark;
        ShakeCameraData shake;

        void Strike(Vec3 place) const {
            Effect::Play(effect, place);
            for (const auto& enemy : Targets::InDisc(place, setOfMarks.range)) {
                by->Hit(*enemy, setOfMarks.damageMultiplier, {.from = place});
                // A mark never frightens an enemy who is attacking. The clown himself does, if that kind of
                // enemy can break off an attack (IsTooBusyToFlee).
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
            // A second kind of mark shows the fire, and bursts when the fire ends. If the enemy then has a
            // mark of a new clown, the strike and the fire are repeated. MarkOn finds only the marks of
            // clowns, because Spawn, unlike AddMark, doesn't add the fire's mark to the marks of the launch.
            const auto afterFire = [*this](Vec3 at, ZombieBase* alive) {
                if (!alive || !by->MarkOn(*alive)) return;
                Strike(at);
                Burn(*alive);
            };
            by->Spawn<SkillMark>(burnMark, enemy.Position(), ZombieHandle(&enemy),
                                 SkillLaunch::MarkEnds(afterFire), set.burningTime);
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
                // Marks always burst with the values of the weakest set.
                launch->Spawn<SpookyClownItem>(_skillItem, Throws::BesideGun(*player), currentSkillSet,
                                               _skillSets.front(), target->Position());
    }
    TemplateRef _skillItem;
};
DESCRIBE(SpookyClownSkill, _skillSets, _skillItem)

}  // namespace Orvale

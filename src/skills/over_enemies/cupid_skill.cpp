// The skill goes through these steps:
// 1. A gun with wings hovers over the enemy who was hit, and shoots at one enemy after another.
// 2. Before it vanishes, it sends hearts. A heart slams to the ground, and stuns everybody around it.
// 3. The heart bursts. Whoever survives this burns, and carries a mark.
// 4. The mark bursts some seconds later, and hurts everybody around it.

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "player/i_enemy_target.h"
#include "player/player_controller.h"
#include "skills/frame/burns.h"
#include "skills/frame/hovering_gun.h"
#include "skills/frame/riding_mark.h"
#include "skills/frame/skill_family.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Values of the hearts. All damage values are multiples of the damage of the hit that set the skill off.
struct CupidSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float slowTime = 7;                              // nothing reads this: enemies are slow while they burn
    float stunTime = 3;                              // seconds; counts only if there are no marks
    float slowMultiplier = 0.3f;                     // what is left of a burning enemy's speed
    float fallRange = 5, fallDamageMultiplier = 10;  // metres and damage when a heart slams down
    float range = 5, damageMultiplier = 20;  // metres and damage when a heart bursts; marks reach as far
    float damageMarkMultiplier = 10;         // damage of a mark's burst
    float markTime = 7;                      // seconds until a mark bursts; 0: no marks
    float burningTime = 7, burningDamageMultiplier = 2.5f;  // seconds, and the damage in each of them
};
DESCRIBE(CupidSkillSet, sizeMul, slowTime, stunTime, slowMultiplier, fallRange, fallDamageMultiplier, range,
         damageMultiplier, damageMarkMultiplier, markTime, burningTime, burningDamageMultiplier)

// Values of the gun with wings
struct CupidTurretSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 3;  // damage of a shot
    float lifeTime = 10;         // seconds until the gun sends the hearts
    int itemAmount = 2;          // hearts
    int timeEnchanted = 5;       // seconds that the gun stays after sending them
};
DESCRIBE(CupidTurretSkillSet, damageMultiplier, lifeTime, itemAmount, timeEnchanted)

// The mark of steps 3 and 4. CupidItem::MarkZombie says what the mark does when it bursts.
class CupidMark : public RidingMark {
    DESCRIBED(RidingMark)
};
DESCRIBE(CupidMark)

// One of the hearts
class CupidItem : public SkillItemWith<CupidSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kUntilSlam = 1, kSpins = 2;  // seconds
        constexpr float kTenTurns = 3600;            // degrees
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        SetTurn(Rotation::Look((Position() - launch->player->Position()).Flat()));
        _goView->SetActive(true);
        _heartView->SetLocalTurn({});
        co_await Seconds(kUntilSlam);
        Slam();
        Tween::TurnAngles(*_heartView, {0, kTenTurns, 0}, kSpins).Shape([this](float t) {
            return _tickCurve.At(t);
        });
        co_await Seconds(kSpins);
        _goView->SetActive(false);
        Explode();
    }

    // If there are marks, the stun lasts until the marks have burst. The stun runs in real time, so slow
    // motion doesn't make it longer.
    void Slam() const {
        constexpr float kLongerThanMarks = 2;  // seconds, in which the heart spins before it sets the marks
        const float stun = set.markTime > 0 ? set.markTime + kLongerThanMarks : set.stunTime;
        Effect::Play(_fallEfx, Position());
        for (const auto& enemy : Targets::InDisc(Position(), set.fallRange)) {
            Hit(*enemy, set.fallDamageMultiplier);
            if (stun > 0) launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = stun, .inRealTime = true});
        }
        shakeCameraData.Play(launch->Gun());
    }

    void Explode() const {
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            Hit(*enemy, set.damageMultiplier);
            Burns::Begin(*enemy,
                         {.seconds = set.burningTime,
                          .factor = set.burningDamageMultiplier,
                          .look = "Lovesick",
                          .slow = set.slowMultiplier},
                         launch);
            if (set.markTime > 0) MarkZombie(*enemy);
        }
        shakeCameraDataFinal.Play(launch->Gun());
    }

    void MarkZombie(ZombieBase& enemy) const {
        const auto explode = [by = launch, set = set, effect = _efxMarkExplode, shake = shakeCameraData](
                                 Vec3 place, ZombieBase*) {
            Effect::Play(effect, place);
            by->Hit(Targets::InDisc(place, set.range), set.damageMarkMultiplier, {.from = place});
            shake.Play(by->Gun());
        };
        launch->AddMark(enemy, _markPrefab, explode, set.markTime);
    }

    Ref<SceneObject> _goView, _heartView;  // all that is seen, and the part of it that spins
    Curve _tickCurve = Curve::Linear();    // how the spin goes on over its time
    TemplateRef _fallEfx, _efxExplose, _efxMarkExplode, _markPrefab;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(CupidItem, _goView, _heartView, _tickCurve, _fallEfx, _efxExplose, _efxMarkExplode, _markPrefab,
         shakeCameraData, shakeCameraDataFinal)

// The gun with wings. Enemies could attack the gun, because it is an IEnemyTarget. But nothing adds it to the
// list of targets, so nobody does.
class CupidTurret : public HoveringGun, public IEnemyTarget {
    DESCRIBED(HoveringGun)
public:
    // `hover` is the gun's height over its target, in metres.
    void Init(float hover, const CupidTurretSkillSet& turret, const CupidSkillSet& hearts) {
        HoveringGun::Init(hover);
        _skillSet = turret;
        heartSet = hearts;
        factor = turret.damageMultiplier;
        lifeTime = turret.lifeTime;
        _startPos = Position();
        heartsLeft = 0;
        isEnding = false;
    }

    int Priority() const override { return 0; }
    bool IsMain() const override { return false; }
    bool isDead() const override { return isEnding || !IsOut(); }
    float behitRadius() const override { return 1.3f; }
    SceneObject& GetTransform() const override { return Object(); }
    void BeHit(double, ZombieModel, ZombieBase*, bool, OBThrowByZombie*) override {}

private:
    // When the hunt is over, the gun's animation shoots once more, and Fire then sends the hearts instead of
    // a shot.
    Routine<> AfterHunt() override {
        constexpr float kTimeToShoot = 4;  // seconds that the animation has for this shot
        heartsLeft = _skillSet.itemAmount;
        SetShooting(heartsLeft > 0);
        for (float age = 0; age < kTimeToShoot && _skillSet.itemAmount > 0; age += Time::Delta()) {
            LookAtTarget();
            co_await NextFrame();
        }
        heartsLeft = 0;
        SetShooting(false);
        if (_skillSet.itemAmount > 0) co_await Seconds(static_cast<float>(_skillSet.timeEnchanted));
        isEnding = true;
    }

    void Fire(SceneObject& muzzle) override {
        if (IsHunting()) return HoveringGun::Fire(muzzle);
        for (; heartsLeft > 0; --heartsLeft)
            if (const auto next = launch->claims.NextOrFirst(Targets::All(), _startPos))
                launch->Spawn<CupidItem>(_skillItem, Targets::StandingPoint(next->Position()), heartSet);
        SetShooting(false);
    }

    CupidTurretSkillSet _skillSet;
    CupidSkillSet heartSet;
    Vec3 _startPos;         // the enemies nearest to this place get the hearts
    int heartsLeft = 0;     // hearts that must still be sent; 0 during the hunt
    bool isEnding = false;  // whether the gun has done everything
    TemplateRef _skillItem;
};
DESCRIBE(CupidTurret, _skillItem)

class CupidSkill : public SkillFamily<DamageType::Cupid, CupidSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->claims.Clear();
        const Vec3 place = hit.zombie->Position();
        const float height = HoveringGun::HeightOver(place, HEIGHT_TURRET);
        launch->Spawn<CupidTurret>(_turretPrefab, place + Vec3::Up() * height, height,
                                   _turretSkillSets.at(Tier()), currentSkillSet);
    }

    static constexpr float HEIGHT_TURRET = 5;  // metres over the enemy; less below a ceiling
    std::vector<CupidTurretSkillSet> _turretSkillSets;
    TemplateRef _turretPrefab;
};
DESCRIBE(CupidSkill, _skillSets, _turretSkillSets, _turretPrefab)

}  // namespace Orvale

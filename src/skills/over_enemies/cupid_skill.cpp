// A gun with wings hangs over whoever was hit and shoots at one after another. At its end it sends two
// hearts, which slam down, stun all around them, and burst. Whoever lives through that burns, and carries a
// mark that bursts once more.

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

struct CupidSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float slowTime = 7, stunTime = 3, slowMultiplier = 0.3f;
    float fallRange = 5, fallDamageMultiplier = 10;
    float range = 5, damageMultiplier = 20;
    float damageMarkMultiplier = 10, markTime = 7;
    float burningTime = 7, burningDamageMultiplier = 2.5f;
};
DESCRIBE(CupidSkillSet, sizeMul, slowTime, stunTime, slowMultiplier, fallRange, fallDamageMultiplier, range,
         damageMultiplier, damageMarkMultiplier, markTime, burningTime, burningDamageMultiplier)

struct CupidTurretSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 3, lifeTime = 10;
    int itemAmount = 2, timeEnchanted = 5;  // hearts, and seconds that it stays after them
};
DESCRIBE(CupidTurretSkillSet, damageMultiplier, lifeTime, itemAmount, timeEnchanted)

class CupidMark : public RidingMark {
    DESCRIBED(RidingMark)
};
DESCRIBE(CupidMark)

// A heart.
class CupidItem : public SkillItemWith<CupidSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kShows = 1, kSpins = 2;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        SetTurn(Rotation::Look((Position() - launch->player->Position()).Flat()));
        _goView->SetActive(true);
        _heartView->SetLocalTurn({});
        co_await Seconds(kShows);
        Slam();
        Tween::TurnAngles(*_heartView, {0, 3600, 0}, kSpins).Shape([this](float t) {
            return _tickCurve.At(t);
        });
        co_await Seconds(kSpins);
        _goView->SetActive(false);
        Explode();
    }

    // The stun outlasts the burst and all that follows from it.
    void Slam() const {
        constexpr float kAfterMarks = 2;  // seconds
        const float stun = set.markTime > 0 ? set.markTime + kAfterMarks : set.stunTime;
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

    Ref<SceneObject> _goView, _heartView;
    Curve _tickCurve = Curve::Linear();
    TemplateRef _fallEfx, _efxExplose, _efxMarkExplode, _markPrefab;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(CupidItem, _goView, _heartView, _tickCurve, _fallEfx, _efxExplose, _efxMarkExplode, _markPrefab,
         shakeCameraData, shakeCameraDataFinal)

// Enemies could go for it, but none is told to.
class CupidTurret : public HoveringGun, public IEnemyTarget {
    DESCRIBED(HoveringGun)
public:
    void Init(float hover, const CupidTurretSkillSet& turret, const CupidSkillSet& hearts) {
        HoveringGun::Init(hover);
        _skillSet = turret, heartSet = hearts;
        factor = turret.damageMultiplier, lifeTime = turret.lifeTime;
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
    // The first shot after its hunt sends the hearts, and no other one does.
    Routine<> AfterHunt() override {
        constexpr float kTakesAim = 4;  // seconds
        heartsLeft = _skillSet.itemAmount;
        SetShooting(heartsLeft > 0);
        for (float age = 0; age < kTakesAim && _skillSet.itemAmount > 0; age += Time::Delta()) {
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
    Vec3 _startPos;
    int heartsLeft = 0;
    bool isEnding = false;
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

    static constexpr float HEIGHT_TURRET = 5;  // metres
    std::vector<CupidTurretSkillSet> _turretSkillSets;
    TemplateRef _turretPrefab;
};
DESCRIBE(CupidSkill, _skillSets, _turretSkillSets, _turretPrefab)

}  // namespace Orvale

// A prism stands in the street for the rest of the battle. Its rays hardly hurt, but each of them has the
// effect of one kind of special ammunition on its enemy. When nobody is left near the prism, it sinks into
// the ground and rises again near an enemy whom the player sees.

#include "core/event_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/events/wave_event.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "skills/ammunition/charges.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/on_the_ground/prism_turret.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SUGReworkSkillSet {
    DESCRIBED_RECORD()
    float behitDamageMultiplier = 3;  // see Strike
    bool isDuplicate = true;          // whether several rays can be on one enemy
    float range = 20;                 // metres
    int bulletLevel = 2;              // the level of the special ammunition
    bool isRespawn = true;            // whether the prism moves to other enemies
};
DESCRIBE(SUGReworkSkillSet, behitDamageMultiplier, isDuplicate, range, bulletLevel, isRespawn)

// A component of each ray, which names its kind of special ammunition
class SUGReworkLaser : public Component {
    DESCRIBED(Component)
public:
    SpecialBulletType _bulletType = SpecialBulletType::Incendiary;
};
DESCRIBE(SUGReworkLaser, _bulletType)

class SUGReworkItem : public SkillItemWith<SUGReworkSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAppears = 1, kVanishes = 2;  // seconds
        constexpr float INTERVAL_DO_DMG = 0.5f;       // seconds between two strikes of the rays
        PrismTurret& turret = *Get<PrismTurret>();
        isForceDespawn = false;
        GameHub::Events().AddEventHandler<&SUGReworkItem::OnWaveChange>(this);
        while (!isForceDespawn) {
            turret.Appear(set.range, kLasers, set.isDuplicate);
            co_await Seconds(kAppears);
            std::optional<Vec3> nextPlace;
            for (float nextStrike = Time::Now(); !isForceDespawn && !nextPlace; co_await NextFrame()) {
                turret.Aim();
                if (Time::Now() < nextStrike) continue;
                nextStrike += INTERVAL_DO_DMG;
                Strike(turret);
                if (set.isRespawn && turret.IsNobodyNear()) nextPlace = NearSomebody();
            }
            turret.Vanish();
            co_await Seconds(kVanishes);
            if (nextPlace) SetPosition(*nextPlace);
        }
    }

    // The damage is the square of half the `behitDamageMultiplier`, cut to a whole number: a multiplier of 1,
    // 2 or 3 takes 0, 1 or 2 health points. The gun makes no difference, because the prism's launch has a
    // damage of 1 (see PutUp).
    void Strike(const PrismTurret& turret) const {
        const float half = set.behitDamageMultiplier / 2;
        for (const PrismTurret::Ray& ray : turret.Rays()) {
            if (!ray.enemy.IsAlive()) continue;
            Hit(*ray.enemy, half * half, {.flinches = false, .shows = false});
            Charges::Put(Charges::Load(ray.shown->Get<SUGReworkLaser>()->_bulletType, set.bulletLevel),
                         *ray.enemy);
        }
    }
    // A place beside the enemy who is the nearest to the player, among those whom he sees
    std::optional<Vec3> NearSomebody() const {
        constexpr float kNear = 3;  // metres from the enemy at most
        const Targets::Zombies seen = Targets::Visible(*launch->player);
        if (seen.empty()) return std::nullopt;
        return Targets::StandingPoint(seen.front()->Position()) + Random::OnUnitSphere().Flat() * kNear;
    }

    // A new wave would end the prism. But no part of the game sends a WaveEvent, so the prism stays until
    // the battle ends.
    void OnWaveChange(const WaveEvent& event) {
        isForceDespawn = isForceDespawn || event.WaveStateEvt == WaveEvent::WaveState::Start;
    }
    void OnEnd() override { GameHub::Events().RemoveEventHandler<&SUGReworkItem::OnWaveChange>(this); }

    static constexpr int kLasers = 5;  // rays
    bool isForceDespawn = false;       // whether the prism sinks for good
};
DESCRIBE(SUGReworkItem)

class SUGReworkSkill : public SkillFamily<DamageType::SUGRework, SUGReworkSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return prism && prism->IsOut(); }
    // Logs an error if there is no special ammunition of a level.
    void LoadPrefabExtends() override {
        for (const SUGReworkSkillSet& record : _skillSets) Charges::Check(record.bulletLevel);
    }

    // SkillManager calls this only for the skill in the template. The skill refuses if there is no place for
    // a prism (see MayStart).
    Ref<BaseSkill> CreateSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        place = FindPlace(*hit.player);
        const Ref<BaseSkill> live = SkillFamily::CreateSkill(manager, hit);
        if (live) static_cast<SUGReworkSkill&>(*live).PutUp(*place);
        return live;
    }
    bool MayStart(const ZombieBehitEvent&) const override { return place.has_value(); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {}  // CreateSkill calls PutUp instead

    static std::optional<Vec3> FindPlace(const PlayerController& player) {
        constexpr int kNearest = 7, kFarthest = 11;  // metres before the player
        if (const auto queen = PrismTurret::Queen())
            if (const auto before = PrismTurret::PlaceBefore(*queen, player)) return before;
        return PrismTurret::PlaceAhead(player, kNearest, kFarthest);
    }

    // Does nothing while a prism stands. The prism has a launch of its own, so that later triggers don't
    // change its damage.
    void PutUp(Vec3 at) {
        if (prism && prism->IsOut()) return;
        const auto launchOfPrism = std::make_shared<SkillLaunch>();
        launchOfPrism->player = player;
        launchOfPrism->kind = DamageType();
        launchOfPrism->damage = 1;
        prism = launchOfPrism->Spawn<SUGReworkItem>(_spiderItem, at, currentSkillSet);
    }

    TemplateRef _spiderItem;  // the prism, in spite of this name
    // Where a prism could stand at the latest trigger. Only the skill in the template sets this.
    std::optional<Vec3> place;
    Ref<SUGReworkItem> prism;
};
DESCRIBE(SUGReworkSkill, _skillSets, _spiderItem)

}  // namespace Orvale

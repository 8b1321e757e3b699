// One prism stands in the street for the whole battle. Each of its rays puts ammunition of its own kind on an
// enemy. When nobody is left around it, it moves to where the player sees somebody.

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
    float behitDamageMultiplier = 3;
    bool isDuplicate = true;
    float range = 20;
    int bulletLevel = 2;
    bool isRespawn = true;
};
DESCRIBE(SUGReworkSkillSet, behitDamageMultiplier, isDuplicate, range, bulletLevel, isRespawn)

// Says what a ray carries.
class SUGReworkLaser : public Component {
    DESCRIBED(Component)
public:
    SpecialBulletType _bulletType = SpecialBulletType::Incendiary;
};
DESCRIBE(SUGReworkLaser, _bulletType)

class SUGReworkItem : public SkillItemWith<SUGReworkSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAppears = 1, kVanishes = 2, INTERVAL_DO_DMG = 0.5f;  // seconds
        PrismTurret& turret = *Get<PrismTurret>();
        isForceDespawn = false;
        GameHub::Events().AddEventHandler<&SUGReworkItem::OnWaveChange>(this);
        while (!isForceDespawn) {
            turret.Appear(set.range, kLasers, set.isDuplicate);
            co_await Seconds(kAppears);
            std::optional<Vec3> next;
            for (float tick = Time::Now(); !isForceDespawn && !next; co_await NextFrame()) {
                turret.Aim();
                if (Time::Now() < tick) continue;
                tick += INTERVAL_DO_DMG;
                Strike(turret);
                if (set.isRespawn && turret.IsNobodyNear()) next = NearSomebody();
            }
            turret.Vanish();
            co_await Seconds(kVanishes);
            if (next) SetPosition(*next);
        }
    }

    // By itself it hardly hurts, and no gun makes it stronger: its launch deals one point.
    void Strike(const PrismTurret& turret) const {
        const float half = set.behitDamageMultiplier / 2;
        for (const PrismTurret::Ray& ray : turret.Rays()) {
            if (!ray.enemy.IsAlive()) continue;
            Hit(*ray.enemy, half * half, {.flinches = false, .shows = false});
            Charges::Put(Charges::Load(ray.shown->Get<SUGReworkLaser>()->_bulletType, set.bulletLevel),
                         *ray.enemy);
        }
    }
    std::optional<Vec3> NearSomebody() const {
        constexpr float kNear = 3;  // metres
        const Targets::Zombies seen = Targets::Visible(*launch->player);
        if (seen.empty()) return std::nullopt;
        return Targets::StandingPoint(seen.front()->Position()) + Random::OnUnitSphere().Flat() * kNear;
    }

    void OnWaveChange(const WaveEvent& event) {
        isForceDespawn = isForceDespawn || event.WaveStateEvt == WaveEvent::WaveState::Start;
    }
    void OnEnd() override { GameHub::Events().RemoveEventHandler<&SUGReworkItem::OnWaveChange>(this); }

    static constexpr int kLasers = 5;
    bool isForceDespawn = false;  // it doesn't stand up again
};
DESCRIBE(SUGReworkItem)

class SUGReworkSkill : public SkillFamily<DamageType::SUGRework, SUGReworkSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOn() const override { return prism && prism->IsOut(); }
    void LoadPrefabExtends() override {
        for (const SUGReworkSkillSet& record : _skillSets) Charges::Check(record.bulletLevel);
    }

    Ref<BaseSkill> CreateSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        place = FindPlace(*hit.player);
        const Ref<BaseSkill> live = SkillFamily::CreateSkill(manager, hit);
        if (live) static_cast<SUGReworkSkill&>(*live).PutUp(*place);
        return live;
    }
    bool MayStart(const ZombieBehitEvent&) const override { return place.has_value(); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {}

    static std::optional<Vec3> FindPlace(const PlayerController& player) {
        constexpr int kNearest = 7, kFarthest = 11;
        if (const auto queen = PrismTurret::Queen())
            if (const auto before = PrismTurret::PlaceBefore(*queen, player)) return before;
        return PrismTurret::PlaceAhead(player, kNearest, kFarthest);
    }

    void PutUp(Vec3 at) {
        if (prism && prism->IsOut()) return;
        const auto own = std::make_shared<SkillLaunch>();
        own->player = player;
        own->kind = DamageType();
        own->damage = 1;
        prism = own->Spawn<SUGReworkItem>(_spiderItem, at, currentSkillSet);
    }

    TemplateRef _spiderItem;
    // Where a prism could stand. Only the skill in the template has it, which is asked at each trigger.
    std::optional<Vec3> place;
    Ref<SUGReworkItem> prism;
};
DESCRIBE(SUGReworkSkill, _skillSets, _spiderItem)

}  // namespace Orvale

// Four swords wait behind the player. For some seconds they dive through the crowd, each after an enemy of
// its own, sweep round and come back. They grow with each cut into somebody who is held.

#include "core/list_extensions.h"
#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class SwordItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(Vec3 rest, float seconds) {
        home = rest;
        Call(seconds);
    }
    // Fresh strength, time and prey, also for one that is still at work.
    void Call(float seconds) {
        until = Time::Now() + seconds;
        factor = 1;
        enemy = FindTarget();
    }

private:
    Routine<> Live() override {
        goesOn = 0;
        cut = Contacts(Contacts::Again::Yes);
        for (; Time::Now() < until; co_await NextFrame()) {
            if (!enemy.IsAlive()) enemy = FindTarget();
            if (!enemy) break;
            Chase(Targets::AimPoint(*enemy));
        }
        co_await Fly(home, {.speed = speed});
    }

    static ZombieHandle FindTarget() { return ListExtensions::RandomElement(Targets::All()); }

    // It can't turn at once, so it goes on for a while when it is through, and sweeps round.
    void Chase(Vec3 goal) {
        constexpr float kIsThrough = 0.7f;
        const float step = speed * Time::Delta();
        if ((goesOn -= Time::Delta()) <= 0) {
            SetTurn(RotateTowards(Turn(), Rotation::Look(goal - Position()), turns * Time::Delta()));
            if (Distance(Position(), goal) < kIsThrough + step) {
                goesOn = sweep;
                launch->player->CameraGrenadesExplose();
            }
        }
        const Vec3 from = Position();
        SetPosition(from + Object().Forward() * step);
        for (const auto& met : cut.New(Targets::OnLine(from, Position(), reach))) Cut(*met);
    }

    void Cut(ZombieBase& met) {
        using enum ZombiePart;
        static const std::vector<ZombiePart> kParts = {BodyUpper,    BodyUpper,    BodyBelow,
                                                       BodyBelow,    LeftLegBelow, RightLegBelow,
                                                       LeftArmBelow, RightArmBelow};
        if (met.BeingCC()) factor *= _ccDmgRate;
        Effect::Play(_impactFx, Targets::AimPoint(met));
        Hit(met, factor, {.push = 0, .part = ListExtensions::RandomElement(kParts)});
    }

    // Of its template
    float speed = 15, turns = 420;  // metres and degrees a second
    float sweep = 0.25f;            // seconds straight on
    float reach = 0.6f, _ccDmgRate = 1.2f;
    TemplateRef _impactFx;

    Vec3 home;
    float until = 0, factor = 1, goesOn = 0;
    ZombieHandle enemy;
    Contacts cut;
};
DESCRIBE(SwordItem, speed, turns, sweep, reach, _ccDmgRate, _impactFx)

struct SwordMasterSkillSet {
    DESCRIBED_RECORD()
    int numberSword = 4;
};
DESCRIBE(SwordMasterSkillSet, numberSword)

class SwordMasterSkill : public SkillFamily<DamageType::SwordMaster, SwordMasterSkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr int ACTIVE_TIME_VAR = 3;

    int GetOtherValueCount() const override { return 1; }
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent&) override {
        constexpr float kBehind = 4, kHigh = 4, kApart = 0.5f;
        const float seconds = manager.GetOtherValue(DamageType(), ACTIVE_TIME_VAR);
        launch->damage *= manager.GetDmgRate(DamageType());
        std::erase_if(_items, [](const auto& sword) { return !sword || !sword->IsOut(); });
        for (const auto& sword : _items) sword->Call(seconds);

        const Vec3 place = player->Position(), forward = player->Object().Forward(),
                   middle = DUtil::PointBehindPlayer(place, forward, kBehind, 0, kHigh);
        const DUtil::Points row =
            DUtil::PositionWithSameDistance(middle, place - middle, currentSkillSet.numberSword, kApart);
        for (std::size_t i = _items.size(); i < row.size(); ++i)
            if (const auto sword =
                    launch->Spawn<SwordItem>(_baseItem, {row[i], Rotation::Look(forward)}, row[i], seconds))
                _items.push_back(sword);
    }

    TemplateRef _baseItem;
    std::vector<Ref<SwordItem>> _items;
};
DESCRIBE(SwordMasterSkill, _skillSets, _baseItem)

}  // namespace Orvale

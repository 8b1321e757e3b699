// Four swords appear behind the player. Each of them follows an enemy until he is dead: it flies through him,
// turns round and comes back. After some seconds the swords fly back to where they started. A sword gets
// stronger each time that it cuts an enemy who is frozen, slowed down or held in another way.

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
    // `start` is the place to which the sword flies back after `seconds`.
    void Init(Vec3 start, float seconds) {
        home = start;
        Call(seconds);
    }
    // Lets the sword begin anew, with its first strength, another enemy and the full time.
    void Call(float seconds) {
        until = Time::Now() + seconds;
        factor = 1;
        enemy = FindTarget();
    }

private:
    Routine<> Live() override {
        goesStraight = 0;
        cut = Contacts(Contacts::Again::Yes);  // a sword that comes back cuts the same enemy again
        for (; Time::Now() < until; co_await NextFrame()) {
            if (!enemy.IsAlive()) enemy = FindTarget();
            if (!enemy) break;
            Chase(Targets::AimPoint(*enemy));
        }
        co_await Fly(home, {.speed = speed});
    }

    static ZombieHandle FindTarget() { return ListExtensions::RandomElement(Targets::All()); }

    // Moves the sword for a frame. When it reaches its enemy, it flies straight on for a moment, and then
    // turns back to him in a curve.
    void Chase(Vec3 goal) {
        constexpr float kIsThrough = 0.7f;  // metres from the enemy at which the sword has reached him
        const float step = speed * Time::Delta();
        goesStraight -= Time::Delta();
        if (goesStraight <= 0) {
            SetTurn(RotateTowards(Turn(), Rotation::Look(goal - Position()), turns * Time::Delta()));
            if (Distance(Position(), goal) < kIsThrough + step) {
                goesStraight = sweep;
                launch->player->CameraGrenadesExplose();  // shakes the player's view
            }
        }
        const Vec3 from = Position();
        SetPosition(from + Object().Forward() * step);
        for (const auto& met : cut.New(Targets::OnLine(from, Position(), reach))) Cut(*met);
    }

    void Cut(ZombieBase& met) {
        using enum ZombiePart;
        // A random part is hit. The body is in the list twice, so that it is hit more often than a leg or an
        // arm.
        static const std::vector<ZombiePart> kParts = {BodyUpper,    BodyUpper,    BodyBelow,
                                                       BodyBelow,    LeftLegBelow, RightLegBelow,
                                                       LeftArmBelow, RightArmBelow};
        const bool isHeld = met.BeingCC();  // CC means crowd control: frozen, locked, slowed down or rooted
        if (isHeld) factor *= _ccDmgRate;
        Effect::Play(_impactFx, Targets::AimPoint(met));
        // Without a push, a dead body just falls.
        Hit(met, factor, {.push = 0, .part = ListExtensions::RandomElement(kParts)});
    }

    // ---- Values from the template
    float speed = 15, turns = 420;  // metres and degrees a second
    float sweep = 0.25f;            // seconds that the sword flies straight on when it has reached its enemy
    float reach = 0.6f;             // metres to each side of the sword's way
    float _ccDmgRate = 1.2f;        // each cut into an enemy who is held multiplies the damage by this
    TemplateRef _impactFx;

    // ---- The present state
    Vec3 home;               // where the sword started, and flies back to
    float until = 0;         // the game time at which the sword flies back
    float factor = 1;        // times the damage of the hit that has set off the skill
    float goesStraight = 0;  // seconds until the sword can turn again
    ZombieHandle enemy;      // whom the sword follows
    Contacts cut;            // the enemies whom the sword is cutting at this moment
};
DESCRIBE(SwordItem, speed, turns, sweep, reach, _ccDmgRate, _impactFx)

struct SwordMasterSkillSet {
    DESCRIBED_RECORD()
    int numberSword = 4;  // how many swords there are at the same time
};
DESCRIBE(SwordMasterSkillSet, numberSword)

class SwordMasterSkill : public SkillFamily<DamageType::SwordMaster, SwordMasterSkillSet> {
    DESCRIBED(BaseSkill)
    // The index of the swords' time among a skin's numbers for this skill (see SkillManager::GetOtherValue).
    static constexpr int ACTIVE_TIME_VAR = 3;

    int GetOtherValueCount() const override { return 1; }  // only the value at ACTIVE_TIME_VAR
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent&) override {
        constexpr float kBehind = 4, kHigh = 4, kApart = 0.5f;  // metres
        const float seconds = manager.GetOtherValue(DamageType(), ACTIVE_TIME_VAR);
        launch->damage *= manager.GetDmgRate(DamageType());
        std::erase_if(_items, [](const auto& sword) { return !sword || !sword->IsOut(); });
        for (const auto& sword : _items) sword->Call(seconds);

        // New swords replace only those that are gone.
        const Vec3 place = player->Position(), forward = player->Object().Forward();
        const Vec3 middle = DUtil::PointBehindPlayer(place, forward, kBehind, /*angle=*/0, kHigh);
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

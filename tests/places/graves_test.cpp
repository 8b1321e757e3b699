// Who is killed while he climbs out of the ground lies on it in the end, at whatever moment and by whatever.
#include <map>

#include "game/time_scale_manager.h"
#include "terms/skill_type.h"
#include "tests/places/place_battle.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Time, engine::Vec3;

constexpr double kDeadly = 1e7;

PlayerController& Killer() { return PlaceBattle::Player(); }

template <ZombiePart part>
void Shoot(ZombieBase& enemy) {
    ZombiePartDetectOnHit& detector = *enemy.GetPart(part);
    const Vec3 point = detector.fastCollider->GetWorldCenter();
    enemy.BeHit({.player = Killer(),
                 .damage = kDeadly,
                 .beHitPart = part,
                 .pointHit = point,
                 .dir = (point - Killer().Position()).Normalized(),
                 .gunDmg = true,
                 .lastDamDealer = &PlaceBattle::Gun(),
                 .zombiePartDetectOnHit = &detector});
}
template <AnimSkill skill, Skill_Type type>
void Cast(ZombieBase& enemy) {
    enemy.BeHitSkill({.player = Killer(),
                      .skill = skill,
                      .damage = kDeadly,
                      .pointHit = enemy.Position(),
                      .dir = enemy.Position() - Killer().Position(),
                      .skillType = type});
}

constexpr struct {
    const char* name;
    void (*kill)(ZombieBase&);
} kDeaths[] = {
    {"a shot at the chest", Shoot<ZombiePart::BodyUpper>},
    {"a shot at the head", Shoot<ZombiePart::Head>},
    {"a bomb", Cast<AnimSkill::None, Skill_Type::Bomb>},
    {"lightning", Cast<AnimSkill::Lightning, Skill_Type::Lightning>},
    {"fire", [](ZombieBase& enemy) { enemy.SetZombieOnFire(Killer(), kDeadly, ZombiePart::BodyUpper); }},
    {"poison", [](ZombieBase& enemy) { enemy.CrystalToxicEffect(Killer(), kDeadly, 10, 0); }},
};

struct Climber {
    float came = 0, moment = 0, died = 0;
    std::size_t death = 0;
};

class Graves : public testing::TestWithParam<Place> {};

TEST_P(Graves, NobodyStaysInThemWhoDiesOnHisWayOut) {
    constexpr int kClimbers = 32, kGraves = 6, kFirstGrave = 19;
    constexpr float kFalls = 2.5f;  // seconds
    PlaceBattle game(GetParam());
    for (int i = 0; i < kClimbers; ++i) game.Send(1 + i % 3, kFirstGrave + i % kGraves);
    game.Begin();
    SlowMotion slowMotion;
    std::map<int, Climber> climbers;
    int fallen = 0;
    const auto watch = [&](ZombieBase& enemy) {
        const auto count = climbers.size();
        const auto [found, isNew] = climbers.try_emplace(enemy.uuid);
        Climber& climber = found->second;
        if (isNew)
            climber = {.came = Time::Now(),
                       .moment = 0.1f + 0.45f * static_cast<float>(count % 4),
                       .death = count / 4 % std::size(kDeaths)};
        if (climber.died == 0 && Time::Now() >= climber.came + climber.moment) {
            kDeaths[climber.death].kill(enemy);
            climber.died = Time::Now();
        }
        if (climber.died == 0 || climber.died + kFalls > Time::Now() || climber.moment == 0) return;
        climber.moment = 0;  // once
        ++fallen;
        const float chest = enemy.bodyPart->Position().y;
        float lowest = chest;
        for (const auto& part : enemy.listParts)
            if (part) lowest = std::min(lowest, part->Position().y);
        EXPECT_TRUE(enemy.isDeadAlready && chest < 0.75f && lowest > -0.5f)
            << kDeaths[climber.death].name << " after " << climber.died - climber.came
            << " s: his chest is at " << chest << ", his lowest part at " << lowest;
    };
    game.RunUntil(
        [&] {
            slowMotion.Set(climbers.size() % 8 < 6 ? 1 : 0.2f);
            for (const auto& enemy : game.Enemies())
                if (enemy->IsActing() || climbers.contains(enemy->uuid)) watch(*enemy);
            return fallen == kClimbers;
        },
        "the last one's fall", 200);
}

INSTANTIATE_TEST_SUITE_P(Places, Graves,
                         testing::Values(kCity, kJungle, kManor, kHarbour, kRailRoad, kWinter));

}  // namespace

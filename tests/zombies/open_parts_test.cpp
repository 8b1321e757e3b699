// What lies open on a boss pays whichever way a gun reaches it.
#include "tests/support/arena.h"
#include "zombies/body/weak_points.h"
#include "zombies/gear/protector.h"

namespace Orvale::test {
namespace {

// A boss enters the arena and is kept waiting until it has a weak point, its protector holds and
// it is not immune. Its weak part is then struck through Hit, BeHit and BeHitSkill in turn. Each
// blow must take the damage times that boss's own factor off the protector's health. The loop
// itself runs no frame between the blows, so they meet the same opening.
struct OpenBoss {
    const char* name;
    int row;
    float ahead;
    double times;  // a hit there counts
};
void PrintTo(const OpenBoss& boss, std::ostream* out) { *out << boss.name; }

class OpenParts : public testing::TestWithParam<OpenBoss> {};

TEST_P(OpenParts, PayForBulletsBladesBoltsAndFlames) {
    constexpr double kDamage = 1;
    const auto& [name, row, ahead, times] = GetParam();
    Arena game({row});
    const auto boss = game.Enter(row, ahead);
    const auto isOpen = [&] {
        // Refilled at each check, so that the player outlives a wait of up to 90 seconds.
        game.Player().SetCurHP(game.Player().maxHP());
        return boss->weakpoints->HasWeakPoint() && boss->protector->IsProtected() && !boss->isImmune();
    };
    if (row == 327) boss->SetCurTotalHP(boss->totalHP * 0.4);  // the Sailor comes up only in his rage
    game.RunUntil(isOpen, "a blow", 90);
    const auto part = boss->GetPart(boss->GetWeakPart());
    const engine::Vec3 point = part->fastCollider->GetWorldCenter();
    const PlayerRef player = game.Player();
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"a bullet", [&] { game.Hit(*boss, part->part, kDamage); }},
        {"a blade, which names no part",
         [&] {
             // beHitPart holds the general BodyUpper here, so it is pointHit, the centre of the
             // weak part's collider, that leads to the open part.
             boss->BeHit({.player = player,
                          .damage = kDamage,
                          .beHitPart = ZombiePart::BodyUpper,
                          .pointHit = point,
                          .gunDmg = true});
         }},
        {"a bolt or a flame", [&] {
             boss->BeHitSkill({.player = player,
                               .part = part->part,
                               .damage = kDamage,
                               .pointHit = point,
                               .gunDmg = true});
         }}};
    for (const auto& [way, hit] : ways) {
        const double armour = boss->protector->GetCurHP();
        hit();
        // The armour is read anew before each blow, so losses don't add up: the Butcher must lose
        // 2.5 each time, and a loss of 1 would mean his factor was missed.
        EXPECT_NEAR(armour - boss->protector->GetCurHP(), times * kDamage, 0.1) << way;
    }
}

INSTANTIATE_TEST_SUITE_P(, OpenParts,
                         testing::Values(OpenBoss{"Chief", 323, 8, 8}, OpenBoss{"Sailor", 327, 5, 20},
                                         OpenBoss{"Butcher", 321, 20, 2.5}),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Orvale::test

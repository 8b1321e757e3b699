#include "debug/bot/bot_knowledge.h"

#include <algorithm>
#include <map>

#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "zombies/kinds/jumper/zombie_jumper_new.h"
#include "zombies/kinds/two_heads/zombie_two_heads.h"

namespace Orvale {

namespace {

// ---- Bonuses to the score by which the bot chooses its target (PlayerAutoPlay::ScoreOf)
// A walker who is still far away scores up to 30 points, and an attack adds up to 128. So an enemy with a
// bonus of 256 or more comes before nearly all others. With -128 he comes last, and with -8 after others at
// about the same distance.

// Only the rows of the two jumpers use this function, so the cast is safe.
float WhileAttacking(const ZombieBase& zombie, float) {
    return static_cast<const ZombieJumperNew&>(zombie).Attacking() ? 512 : 0;
}
float LastUnlessHurt(const ZombieBase& zombie, float) {
    return zombie.CurTotalHP() >= zombie.TotalHP() ? -8 : 0;
}
// Once an enemy has been hurt, the bot shoots at him until he is dead.
float OnceBegun(const ZombieBase& zombie, float) { return zombie.CurTotalHP() < zombie.TotalHP() ? 512 : 0; }
// Most of these enemies explode when they die, so they should die far away. The bonus grows as they come
// nearer, from 24 metres on.
float BeforeItBursts(const ZombieBase&, float distance) { return (1 - std::min(distance / 24, 1.0f)) * 32; }
// The brute comes first as soon as he is within 7 metres of his attack's range, and last before that.
float OnlyWhenItCharges(const ZombieBase& zombie, float distance) {
    return distance - 7 < zombie.zombieConfig->AttackRange ? 8192 : -128;
}
// For an enemy who can bite now, or after one more metre.
float WhenItBites(const ZombieBase& zombie, float distance) {
    return distance - 1 < zombie.zombieConfig->AttackRange ? 256 : 0;
}

// These bosses open a weak point while they prepare a blow. Enough hits on this point prevent the blow.
float WhileHisBlowCanBeBroken(const ZombieBase& zombie, float) {
    return zombie.GetWeakPart() != ZombiePart::None ? 256 : 0;
}
// For RipperBoss2023, whom shots hurt only at times. His weak point says when:
// - A "wing" is the tip of a vine with which he strikes the player, so he comes before nearly all enemies.
// - With `None`, only his body can be hurt, for example after a blow. He gets some points.
// - Any other weak point is a charging eye, which stays open for long. So enemies near the player come first.
float WhileHeIsOpen(const ZombieBase& zombie, float) {
    const ZombiePart weak = zombie.GetWeakPart();
    if (IsOneOf(weak, {ZombiePart::LeftWing, ZombiePart::RightWing})) return 320;
    return weak == ZombiePart::None ? 64 : 0;
}

// ---- Parts to aim at

// A lost head of TwoHeads grows again, and he dies only without both. So the bot first brings each head down
// to a fifth of its health, and then shoots off one after the other.
engine::Ref<ZombiePartDetectOnHit> HeadToWearDown(const ZombieBase& zombie) {
    for (const double leastShare : {0.2, 0.0})
        for (const auto& head : static_cast<const ZombieTwoHeads&>(zombie).Heads)
            if (head->CurHP > 0 && head->CurHP >= head->MaxHP * leastShare) return head->detector;
    return {};
}

}  // namespace

const BotKnowledge& BotKnowledge::Of(ZombieModel kind) {
    using enum ZombieModel;
    constexpr float kLow = 0.35f;  // metres; the offset for enemies who are close to the ground
    static const BotKnowledge plain;
    static const std::map<ZombieModel, BotKnowledge> rows = {
        {ParasiteNew, {.offsetUp = kLow}},
        {Hedgehog, {.reach = 3}},
        {CrawlCeiling, {.reach = 3, .isAloft = true}},
        {Dog, {.reach = 4}},
        {Desmodus, {.reach = 3, .isAloft = true}},
        {Crocodile, {.reach = 3, .offsetUp = kLow, .strikesFromAfar = true}},
        {Police, {.reach = 3}},
        {Boomer, {.reach = 6}},
        {Toad, {.reach = 6}},
        {Nurse, {.strikesFromAfar = true}},
        {Patient, {.aim = Aim::Head, .bonus = BeforeItBursts}},
        {RipperNormal, {.strikesFromAfar = true, .bonus = OnceBegun}},
        {RipperElite, {.strikesFromAfar = true, .bonus = OnceBegun}},
        {Singer, {.bonus = LastUnlessHurt}},
        {Scientist, {.reach = 5, .strikesFromAfar = true}},
        {Hazmat, {.aim = Aim::Head, .bonus = BeforeItBursts}},
        {Spitter, {.strikesFromAfar = true}},
        {HazmatBurn, {.aim = Aim::Head, .bonus = BeforeItBursts}},
        {EliteSpitter, {.strikesFromAfar = true}},
        {Leech, {.offsetUp = kLow}},
        {Scarab, {.reach = 3, .offsetUp = kLow}},
        {Spider, {.strikesFromAfar = true}},
        {Brute, {.bonus = OnlyWhenItCharges}},
        {Bat, {.reach = 7, .strikesFromAfar = true}},
        {Deer, {.strikesFromAfar = true, .bonus = LastUnlessHurt}},
        {Snail, {.aim = Aim::Pelvis, .offsetUp = kLow}},
        {Worm, {.aim = Aim::Head, .strikesFromAfar = true}},  // a car may hide all of him but the head
        {Jumper, {.reach = 3, .strikesFromAfar = true, .bonus = WhileAttacking}},
        {JumperElite, {.reach = 3, .strikesFromAfar = true, .bonus = WhileAttacking}},
        {Raven, {.reach = 3, .strikesFromAfar = true}},
        {Shark, {.offsetUp = kLow}},
        {TwoHeads, {.bonus = WhenItBites, .part = HeadToWearDown}},
        {Nurse_New, {.aim = Aim::Body}},
        {BossSurgeon, {.bonus = WhileHisBlowCanBeBroken}},
        {Rocky2022, {.bonus = WhileHisBlowCanBeBroken}},
        {Sailor2022, {.bonus = WhileHisBlowCanBeBroken}},
        {Chief2023, {.bonus = WhileHisBlowCanBeBroken}},
        {RipperBoss2023, {.bonus = WhileHeIsOpen}},
        {Queen2024, {.isAloft = true, .bonus = WhileHisBlowCanBeBroken}},
    };
    const auto row = rows.find(kind);
    return row == rows.end() ? plain : row->second;
}

}  // namespace Orvale

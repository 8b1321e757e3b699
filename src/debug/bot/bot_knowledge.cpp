#include "debug/bot/bot_knowledge.h"

#include <algorithm>
#include <map>

#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "zombies/kinds/jumper/zombie_jumper_new.h"
#include "zombies/kinds/two_heads/zombie_two_heads.h"

namespace Orvale {

namespace {

float WhileAttacking(const ZombieBase& zombie, float) {
    return static_cast<const ZombieJumperNew&>(zombie).Attacking() ? 512 : 0;
}
float LastUnlessHurt(const ZombieBase& zombie, float) {
    return zombie.CurTotalHP() >= zombie.TotalHP() ? -8 : 0;
}
float OnceBegun(const ZombieBase& zombie, float) { return zombie.CurTotalHP() < zombie.TotalHP() ? 512 : 0; }
float BeforeItBursts(const ZombieBase&, float distance) { return (1 - std::min(distance / 24, 1.0f)) * 32; }
float OnlyWhenItCharges(const ZombieBase& zombie, float distance) {
    return distance - 7 < zombie.zombieConfig->AttackRange ? 8192 : -128;
}
float WhenItBites(const ZombieBase& zombie, float distance) {
    return distance - 1 < zombie.zombieConfig->AttackRange ? 256 : 0;
}

float WhileHisBlowCanBeBroken(const ZombieBase& zombie, float) {
    return zombie.GetWeakPart() != ZombiePart::None ? 256 : 0;
}
// The second Ripper. Closed he is no target at all, so each opening counts; but his eyes charge for so long
// that whoever comes near is first.
float WhileHeIsOpen(const ZombieBase& zombie, float) {
    const ZombiePart weak = zombie.GetWeakPart();
    if (IsOneOf(weak, {ZombiePart::LeftWing, ZombiePart::RightWing})) return 320;
    return weak == ZombiePart::None ? 64 : 0;
}

// Both heads are worn down first, so that the second falls before the first is back.
engine::Ref<ZombiePartDetectOnHit> HeadToWearDown(const ZombieBase& zombie) {
    for (const double leastShare : {0.2, 0.0})
        for (const auto& head : static_cast<const ZombieTwoHeads&>(zombie).Heads)
            if (head->CurHP > 0 && head->CurHP >= head->MaxHP * leastShare) return head->detector;
    return {};
}

}  // namespace

const BotKnowledge& BotKnowledge::Of(ZombieModel kind) {
    using enum ZombieModel;
    constexpr float kLow = 0.35f;  // metres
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
        {Worm, {.aim = Aim::Head, .strikesFromAfar = true}},  // a car may hide all the rest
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

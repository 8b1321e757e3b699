#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/core/referable.h"

namespace Orvale {

class ZombieBase;
class ZombiePartDetectOnHit;
enum class ZombieModel : int;
enum class ZombiePart : int;

// What the bot knows about a kind of enemy: where it has to aim, and how urgent the enemy is. For kinds
// without a row in bot_knowledge.cpp, the values below apply, which fit a plain walker.
struct BotKnowledge {
    // HeadWhenNear: the head up to 12 metres, and the body beyond.
    enum class Aim { HeadWhenNear, Head, Body, Pelvis };

    float reach = 2;  // metres from the player at which the enemy strikes him
    Aim aim = Aim::HeadWhenNear;
    // Before a shot, the bot tests whether anything stands between it and the target. The test looks this
    // many metres above the target, because the ground would hide enemies who are close to it.
    float offsetUp = 0;
    // For enemies high above the player: their height doesn't count when the bot measures how far away they
    // are, and how far it has to turn.
    bool isAloft = false;
    // The bot shoots at this enemy from any distance, even if the balance harness limits the distance
    // (AutoPlayPreset::LimitRange).
    bool strikesFromAfar = false;
    // Returns points that are added to the enemy's score, by which the bot chooses its target. `distance` is
    // in metres from the player.
    float (*bonus)(const ZombieBase& zombie, float distance) = nullptr;
    // If this is set, it chooses the part to aim at, and `aim` has no effect. While the result is null, the
    // bot doesn't shoot.
    engine::Ref<ZombiePartDetectOnHit> (*part)(const ZombieBase& zombie) = nullptr;

    static const BotKnowledge& Of(ZombieModel kind);

    // The limbs that the bot shoots off first, except those of bosses. Only tests fill this list, for quests
    // in which the player must tear off limbs.
    static inline engine::PerRun<std::vector<ZombiePart>> Wanted;
};

}  // namespace Orvale

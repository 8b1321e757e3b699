#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/core/referable.h"

namespace Orvale {

class ZombieBase;
class ZombiePartDetectOnHit;
enum class ZombieModel : int;
enum class ZombiePart : int;

// What the bot knows of a kind of enemy. A kind without a row is a plain walker.
struct BotKnowledge {
    enum class Aim { HeadWhenNear, Head, Body, Pelvis };

    float reach = 2;  // from so near it strikes
    Aim aim = Aim::HeadWhenNear;
    float offsetUp = 0;            // of the line of fire, for those close to the ground
    bool isAloft = false;          // it counts as standing at the height of the player's eye
    bool strikesFromAfar = false;  // the harness's limit of range is not for it
    // Added to its score, at this distance from the player.
    float (*bonus)(const ZombieBase& zombie, float distance) = nullptr;
    // In place of `aim`. While it gives none, no shot is of any use.
    engine::Ref<ZombiePartDetectOnHit> (*part)(const ZombieBase& zombie) = nullptr;

    static const BotKnowledge& Of(ZombieModel kind);

    // Pieces of limbs that a quest asks for: they are shot off before anything else. No boss has any.
    static inline engine::PerRun<std::vector<ZombiePart>> Wanted;
};

}  // namespace Orvale

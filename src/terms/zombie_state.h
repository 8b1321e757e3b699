#pragma once

#include "engine/core/enum_info.h"
#include "terms/buff_type.h"

namespace Orvale {

// The stage of an enemy's life. In ZOMBIE_INIT_PENDING he is prepared and waits until the battle needs him.
// The object of a dead enemy is used again for another one, and then begins with ZOMBIE_INITIALIZING.
DESCRIBED_ENUM(ZombieLivingState, int, ZOMBIE_DESPAWNED = 0, ZOMBIE_INITIALIZING = 1, ZOMBIE_INIT_PENDING = 2,
               ZOMBIE_INITIALIZED = 3, ZOMBIE_LIVING = 4, ZOMBIE_WAITING_DYING = 5, ZOMBIE_DYING = 6)

// The steps that prepare an enemy for his life, one in each frame. The BASE steps are the same for all
// enemies. The SUB steps belong to the kind of enemy.
DESCRIBED_ENUM(InitState, int, INIT_NONE = 0, INIT_STEP_BASE_1 = 1, INIT_STEP_BASE_2 = 2,
               INIT_STEP_BASE_3 = 3, INIT_STEP_BASE_4 = 4, INIT_STEP_SUB_1 = 5, INIT_STEP_SUB_2 = 6,
               INIT_STEP_SUB_3 = 7, INIT_END = 8)

// What a classic enemy (`src/zombies/classic`) is doing. Some newer kinds use these states too, partly for
// something else than the name says: the normal Ripper wanders about in the state Howl.
DESCRIBED_ENUM(ZombieState, int, None = 0, Idle = 1, Move = 2, Attack = 3, BeHit = 4, Dead = 5,
               ChangeState = 6, Appear = 7, ClimbUp = 8, ClimbDown = 9, Jump = 10, Throw = 11, Buff = 12,
               Howl = 13, Run = 14, Increase = 15, PowHit = 16, MoveBack = 17, PowFail = 18, HowlBack = 19,
               WaitingToAttack = 20, Stand = 21, Landing = 22, StepUpFenceAndJump = 23, JumpEnd = 24,
               DropItem = 25, PickUpItem = 26, LieDown = 27, StandUp = 28, StopRush = 29)

// What killed an enemy.
DESCRIBED_ENUM(DamageSourceType, int, Normal = 0, Drone = 1, OtherZombie = 2, StaticBowShock = 3,
               StaticBowFullCharge = 4)

}  // namespace Orvale

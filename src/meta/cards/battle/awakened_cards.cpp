#include "meta/cards/battle/awakened_cards.h"

#include <algorithm>

#include "meta/cards/battle/card_strikes.h"
#include "meta/cards/battle/striking_cards.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;
using namespace CardStrikes;
using namespace Targets;

DESCRIBE(AwakenedBurst, Owner)
DESCRIBE(CardAwakenActivity_BodyShield)
DESCRIBE(CardAwakenActivity_ShieldUp)
DESCRIBE(CardAwakenActivity_Revival)
DESCRIBE(CardAwakenActivity_Dodged)
DESCRIBE(CardAwakenActivity_ExplosiveHead)
DESCRIBE(CardAwakenActivity_FireWall, Target)
DESCRIBE(CardAwakenActivity_HealHP)
DESCRIBE(CardAwakenActivity_UltraRocket, interval)

void AwakenedBurst::Init(PlayerController* player, ZombieBase*) {
    if (!player) return;
    StandAtPlayer();
    ShowAt(Owner, GroundBelow(Position()));
    for (const auto& zombie : InBall(Position(), static_cast<float>(Output0))) Reach(*zombie);
}

void AwakenedBurst::Reach(ZombieBase& zombie) {
    Holds::Begin(zombie, {.kind = Hold::Stun, .seconds = static_cast<float>(Output1)}, Player());
}

void CardAwakenActivity_BodyShield::Reach(ZombieBase& zombie) {
    FlinchAndHit(Player(), zombie, Damage(Output1));
}

void CardAwakenActivity_ShieldUp::Init(PlayerController* player, ZombieBase* zombie) {
    AwakenedBurst::Init(player, zombie);
    if (player) player->ActiveCardShieldUpImmediate();
}

void CardAwakenActivity_ExplosiveHead::MyUpdate(float dt) {
    CurTimeLive -= dt;
    counter -= dt;
    if (counter > 0) return;
    counter = kEndless;  // the rest happens only once
    ZombieBase* zombie = zombieBase.Get();
    if (!zombie) return;
    CardStrikes::Hit(Player(), *zombie, kLethal);
    // Normally the explosive charge first flies from the gun to the enemy. Here it explodes at once.
    const auto next = CardSystemController::ActiveCardImmediate(CardStat::ExplosiveHead, Player(), zombie);
    if (const auto head = next.As<CardActivity_ExplosiveHead>()) head->ExplodeAtOnce();
}

bool CardAwakenActivity_FireWall::IsBurning(const ZombieBase& zombie) {
    return std::ranges::any_of(CardSystemController::Instance()->awakened.live,
                               [&](const Ref<CardEffect>& live) {
                                   const auto burn = live.As<CardAwakenActivity_FireWall>();
                                   return burn && burn->zombieBase.Get() == &zombie;
                               });
}

void CardAwakenActivity_FireWall::Init(PlayerController*, ZombieBase* zombie) {
    if (!zombie) return End();
    CurTimeLive = kEndless;
    counter = 0;
    ShowAt(Target, AimPoint(*zombie));
}

void CardAwakenActivity_FireWall::MyUpdate(float dt) {
    ZombieBase* zombie = zombieBase.Get();
    // An enemy whose health is used up (isDead) still counts as living until his death begins.
    if (!zombie || !zombie->IsLiving() || zombie->isDead()) return End();
    Target->SetPosition(AimPoint(*zombie));
    counter += dt;
    if (counter < Output1) return;
    counter -= Output1;
    CardStrikes::Hit(Player(), *zombie, Output0);  // CardActivity_FireWall has turned the share into damage
}

void CardAwakenActivity_HealHP::Init(PlayerController* player, ZombieBase*) {
    CurTimeLive = player ? kEndless : 0;
    counter = 0;
}

void CardAwakenActivity_HealHP::MyUpdate(float dt) {
    counter += dt;
    if (counter < Output0) return;
    counter -= Output0;
    Player()->PlusHeath(Output1);
}

void CardAwakenActivity_UltraRocket::MyUpdate(float dt) {
    CurTimeLive -= dt;
    counter += dt;
    if (counter < interval || Output0 <= 0) return;
    counter -= interval;
    --Output0;  // the number of rockets that are left
    if (ZombieBase* zombie = zombieBase.Get())
        CardSystemController::ActiveCardImmediate(CardStat::UltraRocket, Player(), zombie);
}

}  // namespace Orvale

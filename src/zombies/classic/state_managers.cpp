#include "zombies/classic/state_managers.h"

#include "zombies/gear/equipment.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

using State = ZombieState;
using Set = AnimGlobalState;
using Id = StateManagerID;

// The names of the states that most kinds have. The arguments are their prefixes: `kind` "Dog." gives
// "Dog.Idle", "Dog.Move" and "Dog.Attack". A hit and a death have a state for each body part, such as
// "BeHitDog.Head".
StateNames NamesOfKind(std::string_view kind, std::string_view hit, std::string_view death) {
    return StateNames()
        .Add(State::Idle, {"Idle"}, kind)
        .Add(State::Move, {"Move"}, kind)
        .Add(State::Attack, {"Attack"}, kind)
        .AddParts(State::BeHit, hit)
        .AddParts(State::Dead, death);
}

// The names of a kind that also has clips for burning.
StateNames NamesOfBurningKind(std::string_view kind, std::string_view hit, std::string_view death) {
    return NamesOfKind(kind, hit, death)
        .Add(State::BeHit, {"OnFire1", "OnFire2", "OnFire3"}, hit)
        .Add(State::Dead, {"OnFire1", "OnFire2", "OnFire3"}, death);
}

const StateNames kCrawlNames =
    NamesOfBurningKind("Crawl.", "BeHitCrawl.", "DeadCrawl.")
        .Add(State::Attack, {"LeftHand", "RightHand"}, "CrawlAttack.")
        .Add(State::StepUpFenceAndJump, {"StepUpFenceAndJump", "JumpNow", "StepUp"}, "Crawl.");
const StateNames kShieldNames = NamesOfBurningKind("BringShield.", "BeHitBS.", "DeadBS.")
                                    .Add(State::BeHit, {"Shield", "Electric"}, "BeHitBS.")
                                    .Add(State::ChangeState, {"BringShield.BeforeCrawl"});
const StateNames kCeilingNames =
    NamesOfBurningKind("CrawlCeiling.", "BeHitCC.", "DeadCC.").Add(State::BeHit, {"BeHitCC.Electric"});
const StateNames kDesmodusNames =
    NamesOfKind("Desmodus.", "BeHitCC.", "DeadCC.").Add(State::BeHit, {"BeHitCC.Electric"});
const StateNames kBoomerNames =
    NamesOfKind("Boomer.", "BeHitBoomer.", "DeadBoomer.").Add(State::BeHit, {"BeHitBoomer.Electric"});
const StateNames kToadNames = NamesOfKind("Toad.", "BeHitToad.", "DeadToad.")
                                  .Add(State::BeHit, {"BeHitToad.Electric"})
                                  .Add(State::Stand, {"Toad.Stand"})
                                  .Add(State::Landing, {"Toad.ToEarth"});
const StateNames kDogNames = NamesOfKind("Dog.", "BeHitDog.", "DeadDog.")
                                 .Add(State::BeHit, {"BeHit.Electric"})
                                 .Add(State::Appear, {"Appear.CreepOut"});
const StateNames kTrollNames = NamesOfKind("Troll.", "Troll.Behit.", "Troll.Dead.")
                                   .Add(State::Howl, {"Troll.Howl"})
                                   .Add(State::HowlBack, {"Troll.HowlBack"})
                                   .Add(State::WaitingToAttack, {"Troll.WaitingToAttack"})
                                   .Add(State::Run, {"Troll.Run"})
                                   .Add(State::Increase, {"Troll.Increase"})
                                   .Add(State::PowFail, {"Troll.PowFail"})
                                   .Add(State::PowHit, {"Troll.PowHit"})
                                   .Add(State::MoveBack, {"Troll.MoveBack"});
const StateNames kBossNames = NamesOfKind("Boss.", "BeHitBoss.", "DeadBoss.")
                                  .Add(State::Attack, {"AttackLeftHand", "AttackRightHand"}, "Boss.")
                                  .Add(State::Throw, {"Boss.Throw"});

}  // namespace

ZombieCrawlStateManager::ZombieCrawlStateManager()
    : ZombieStateManager(Style::Crawl, Id::Crawl, Set::Crawl, kCrawlNames) {}
ZombieShieldStateManager::ZombieShieldStateManager()
    : ZombieStateManager(Style::Shield, Id::BringShield, Set::BringShield, kShieldNames) {}
ZombieCeilingStateManager::ZombieCeilingStateManager()
    : ZombieStateManager(Style::Ceiling, Id::CrawlCeiling, Set::CrawlCeiling, kCeilingNames) {}
ZombieDesmodusStateManager::ZombieDesmodusStateManager()
    : ZombieStateManager(Style::Desmodus, Id::Desmodus, Set::Desmodus, kDesmodusNames) {}
ZombieBoomerStateManager::ZombieBoomerStateManager()
    : ZombieStateManager(Style::Boomer, Id::Boomer, Set::Boomer, kBoomerNames) {}
ZombieToadStateManager::ZombieToadStateManager()
    : ZombieStateManager(Style::Toad, Id::Toad, Set::Toad, kToadNames) {}
ZombieDogStateManager::ZombieDogStateManager()
    : ZombieStateManager(Style::Dog, Id::Dog, Set::Dog, kDogNames) {}
ZombieTrollStateManager::ZombieTrollStateManager()
    : ZombieStateManager(Style::Troll, Id::Troll, Set::Troll, kTrollNames) {}
ZombieBossStateManager::ZombieBossStateManager()
    : ZombieStateManager(Style::Boss, Id::Boss, Set::Boss, kBossNames) {}

// ---- The shield-bearer

// An explosion that hits the shield makes him a usual walker, and one that tears off a leg makes him a
// crawler. He doesn't flinch at other hits on the shield.
void ZombieShieldStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) {
    const bool mayChange = !IsLock(kBusy | AnimLock::BeingDead);
    if (beHitPart == ZombiePart::Shield) {
        if (isExplode && mayChange) RequestChange(Id::Normal);
    } else if (IsLegBlownOff(beHitPart, isExplode) && mayChange) {
        RequestChange(Id::Crawl);
    } else {
        ZombieStateManager::BeHit(beHitPart, beHitSkill, isExplode);
    }
}

void ZombieShieldStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    // The shield has a clip of its own for each state of its bearer.
    using enum ShieldAnimation;
    constexpr std::pair<State, ShieldAnimation> kShieldClips[] = {{State::Idle, AnimIdle},
                                                                  {State::Move, AnimMove},
                                                                  {State::Attack, AnimAttack},
                                                                  {State::BeHit, AnimBehit},
                                                                  {State::Dead, AnimDead}};
    for (const auto& [state, clip] : kShieldClips)
        if (state == kShieldNames.Of(current.stateName)) zombie->PlayShieldAnimation(clip, current.speed);
    ZombieStateManager::OnStateChanged(previous, current);

    // The tables lead to "NormalIde" (their spelling) when he has lost the shield, and over "BeforeCrawl" to
    // "CrawlIde" when he has lost a leg. In "NormalIde" and "CrawlIde", another manager takes over.
    const bool hasLostShield = current.IsName("BringShield.NormalIde");
    if (hasLostShield || current.IsName("BringShield.BeforeCrawl")) {
        nextStateManager = Id::None;
        Write("NextState", nextStateManager);
    }
    if (hasLostShield && !IsLock(AnimLock::BeingDead)) {
        UnLock(AnimLock::ChangingState);
        zombie->ChangeStateManager<ZombieWalkStateManager>();
    }
    if (current.IsName("BringShield.CrawlIde")) BecomeCrawler();
}

// ---- The dog, the Troll, and Rocky

void ZombieDogStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    ZombieStateManager::OnStateChanged(previous, current);
    if (!current.IsName("Appear.CreepOut")) return;
    // Unlike that of walkers, the dog's AppearType stays set after his entrance has begun.
    appearType = AnimAppearType::CreepOut;
    Write("AppearType", appearType);
}

void ZombieDogStateManager::OnIdleAfter(const AnimationInfo& previous) {
    ZombieStateManager::OnIdleAfter(previous);
    if (previous.IsName("Appear.CreepOut")) UnLockAll();
}

void ZombieTrollStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    ZombieStateManager::OnStateChanged(previous, current);
    // While he charges, the next request is PowHit or PowFail. A lock would drop both.
    if (current.IsName("Troll.Increase")) UnLock(AnimLock::BeHitting);
    if (current.IsName("Troll.PowHit")) WaitZbForAttackDone();
}

// Rocky falls into the battle. His names have no state Appear, so the base class keeps the lock Appear.
void ZombieBossStateManager::OnIdleAfter(const AnimationInfo& previous) {
    ZombieStateManager::OnIdleAfter(previous);
    if (previous.IsName("Appear.FallDown")) UnLock(AnimLock::Appear);
}

}  // namespace Orvale

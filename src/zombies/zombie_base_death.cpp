#include "battle/battle_statistics.h"
#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "battle/slowmotion_controller.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/physics/collider.h"
#include "engine/render/detail_group.h"
#include "engine/render/free_middle.h"
#include "engine/render/visual.h"
#include "game/d_system.h"
#include "game/events/zombie_events.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "player/player_controller.h"
#include "skills/frame/flame_mat_on_zombie_manager.h"
#include "terms/quest_type.h"
#include "terms/skill_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_tally.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Routine, engine::Vec3;

namespace {

constexpr float kBossFalls = 2.5f;  // seconds that a boss needs for his fall

// Enemies killed by the explosions of some skills die as in fire, and those killed by electric skills as by
// lightning.
AnimSkill DeathClipFor(AnimSkill skill, Skill_Type type) {
    using enum Skill_Type;
    if (IsOneOf(type, {WildLotusExplode, DecimatorExplode, VirusExplode, DroneExplode, Trapper, Bomb}))
        return AnimSkill::Fire;
    if (IsOneOf(type, {Zeus, ZeusChain, CrystalElectric})) return AnimSkill::Lightning;
    return IsOneOf(type, {BeerRush, Boat}) ? AnimSkill::None : skill;
}

// Where the player aims, he can see through dead bodies, so that they don't hide the living. The fall of a
// boss stays fully visible, because players have fought for this sight.
void GiveWay(ZombieBase& zombie) {
    const auto seeThrough = zombie.Object().GetOrAdd<engine::GivesWay>();
    seeThrough->SetEnabled(!zombie.IsBoss());
    if (!zombie.IsBoss()) return;
    // By then, the same object may already be in use for another enemy.
    const auto begin = [&zombie, seeThrough] { seeThrough->SetEnabled(zombie.isDeadAlready); };
    engine::Timer::After(kBossFalls, begin, &zombie);
}

}  // namespace

// ---- Dying
//
// - Dead adds the kill to the player's combo, and lets the kind of enemy die in its own way.
// - BaseDead tells the director of the battle, `Gameplay`. It can run several times, but counts a death once.
// - TakeDeath is the death itself: the clip, the sound, the gear that drops, and the kill for quests.
//
// The director hears of a death three times: ReallyDead counts the kill, ZombieDead takes the enemy off the
// list of the living, and ZombieDestroyed follows when the body has gone.

void ZombieBase::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength) {
    StopStandUpAction();
    if (FallsForParasite(skill)) return;
    DeactivateWeakPoints();
    if (isDeadAlready) return;
    DSystem::instance()->totalZombie_HPLost += totalHP;
    if (IsBoss()) std::erase(DSystem::instance()->listBosses, engine::Ref(this));
    if (giftDropEnabled && CheckMainPlayer()) ZombieTally::Combo();
    Dead(part, skill, strength, Skill_Type::None);
}

void ZombieBase::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    BaseDead(part, skill, strength, skillType);
}

void ZombieBase::BaseDead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (bipTransform) engine::Tween::KillAllOf(*bipTransform);
    engine::Tween::KillAllOf(Object());
    if (const auto& slowMotion = SlowmotionController::Instance()) slowMotion->OnZombieDead(part, _pointHit);
    SoundManager::instance()->ZombieStopMove(*this);
    StopStandUpAction();
    if (FallsForParasite(skill)) return;

    DeactivateWeakPoints();
    lstBuff.clear();
    if (beLocked) {
        beLocked = false;
        DespawnStunEffect(LastShotPlayer);
        ResumeMove();
    }
    if (!isDeadAlready) TakeDeath(part, DeathClipFor(skill, skillType), strength, skillType);
    StopSomeCoroutineOnDead();
    OnDead();
    if (!std::exchange(isDeathReported, true)) Gameplay::instance()->ZombieDead(*this);
}

void ZombieBase::TakeDeath(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    colliderZb->SetEnabled(false);
    GiveWay(*this);
    livingState = ZombieLivingState::ZOMBIE_DYING;
    timeDead = engine::Time::Now();
    CreditRaidKill(/*gearAlone=*/false);
    Gameplay::instance()->ReallyDead(*this);  // sets isDeadAlready
    OnZombieDie();

    DropGear();
    if (!beingSlow) {
        // Ice and stuns end, so that the body can fall. Only the player's rage and slowing skills also slow
        // the fall.
        beingFrozen = false;
        if (stateManager) SetAnimationSpeed(1);
    }
    if (stateManager) stateManager->Dead(part, skill, strength);
    SoundManager::instance()->ZombieDead(/*isStand=*/!isCrawl(), part, IsHitByBrokenThor(),
                                         ZombieModel{zombieConfig->zombieType}, &Object());
    CountKill(part, skillType);
    DSystem::Events().HandleEvent(ZombieDeadEvent{part, skillType, LastDamageDealer, this});
}

void ZombieBase::CountKill(ZombiePart part, Skill_Type skillType) {
    Gameplay& battle = *Gameplay::instance();
    if (part != ZombiePart::Head) ++battle.deadByShotBody;
    ++(*BattleStatistics::zombieKilled)[zombieModel];
    if (!CheckMainPlayer()) return;
    if (skillType == Skill_Type::None)
        ++battle.CountZBDeadAtOneShot;
    else
        ++battle.CountZBDeadAtOneSkill;
    ++battle.CountZBDeadAtOneReload;
    if (part == ZombiePart::Head)
        ZombieTally::Quest(QuestType::KillingZombie_Type_Head, engine::Index(ZOMBIE_TYPE()));
    ZombieTally::DailyAndWheel(DailyQuestType::KillZombies);
}

void ZombieBase::DropGear() {
    if (zombieEquipment)
        for (const EquipType slot : {EquipType::Shield, EquipType::Hat, EquipType::EnergyShield})
            zombieEquipment->Remove(LastShotPlayer, slot);
    ForcedDropItems();
    if (CanAttackByStick()) zombieEquipment->DropStick();
}

void ZombieBase::DeactivateWeakPoints() {
    for (const auto& points : WeakPointSets()) points->Deactive(/*playBreak=*/true);  // the markers burst
}

// In the squad raid, each player is credited with his kills, but not with the boss, nor with anything after
// the boss's death. `gearAlone` is for gear that was destroyed, while its wearer may live.
void ZombieBase::CreditRaidKill(bool gearAlone) {
    if (!LastShotPlayer || DSystem::instance()->missiontype() != MissionType::RaidBoss) return;
    const auto boss = DSystem::instance()->boss();
    if (boss && (boss == this || boss->isDead())) return;
    RaidbossPlayerInfo& shooter = ShootersRaidRecord();
    if (gearAlone)
        shooter.CalKill(zombieEquipment.Get());
    else
        shooter.CalKill(ZOMBIE_TYPE(), zombieEquipment.Get());
}

void ZombieBase::OnEquipmentDestroy() { CreditRaidKill(/*gearAlone=*/true); }

// A hit has used up the trunk, and the body bursts. DeadImmediately below is for enemies who have to vanish
// at once.
void ZombieBase::DeadImmediate(Vec3 position, ZombiePart part) {
    posEffexplore = position;
    partDead = part;
    livingState = ZombieLivingState::ZOMBIE_DYING;
    isDeadImmediate = true;
    if (zombieSbApEffControl) zombieSbApEffControl->DeActiveEffect();
    if (!isDeadAlready) Gameplay::instance()->ReallyDead(*this);
}

void ZombieBase::DeadImmediately() {
    Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    ZombieDisappear();
    StopStandUpAction();
}

void ZombieBase::ZombieDisappear() {
    Despawn(/*force=*/true);
    ShowHeadPumpkin(/*value=*/false, /*setHasPumpkin=*/true);
}

// Some seconds after his death, a boss blows up. In the last wave, this wins the battle.
Routine<> ZombieBase::PlayBoomEffect(float waitingTime) {
    co_await engine::Seconds(waitingTime);
    if (!IsInBattle()) co_return;
    Gameplay& battle = *Gameplay::instance();
    if (IsBoss() && battle.IsWaveBasedBossMission()) battle.SkipAllUnspawnedZombiesCurrentWave();
    if (battle.IsLastWave()) {
        // Both calls decide that the battle is won, so that nothing hurts the player any more. SetIsWin also
        // tells the HUD. While enemies of the escort are left, the HUD stays as it is, and the player can
        // still shoot at them.
        if (BossFrame::IsEscortLeft())
            DSystem::instance()->DecideOutcome(/*won=*/true);
        else
            DSystem::instance()->SetIsWin(true);
    }
    DoDead();
    if (!LastShotPlayer) LastShotPlayer = DSystem::instance()->player;
    LastShotPlayer->UseFireSpecial(Position().Flat());  // a blast that kills all enemies near the boss
    MainUIEvent::Current()->RemoveBossHp(*this);
}

Routine<> ZombieBase::BossEffGold(float delay, ObjectRef) { co_await engine::Seconds(delay); }

// With some gun skins, a gift of an enemy can contain more. The popup "Commemoration" tells the player.
void ZombieBase::OnDoneGetGiftReward(const PlayerRef& player, bool result,
                                     const ConfigGiftRewardRecord* bonus) {
    if (!player) return;
    showCommerationBuff = result && player->gun->HasCommerationBuff();
    if (!showCommerationBuff || !player->IsRelatingToMain()) return;
    ShowPopup(DamageType::Commemoration);
    bonusRewardBuff = bonus;
}

// ---- The body goes

float ZombieBase::RemainingRage() const {
    const Gameplay& battle = *Gameplay::instance();
    const float secondsLeft = battle.timePow - battle.currentTimePow;
    const bool isRaging = secondsLeft > 0 && secondsLeft < battle.timePow;
    return beingSlow && isRaging ? secondsLeft : 0;
}

// The player's rage slows the fall, so the body stays until the rage is over.
void ZombieBase::DeadDone(float timeLength) {
    constexpr float kLiesStill = 0.8f;  // seconds after the clip
    if (livingState != ZombieLivingState::ZOMBIE_DYING) return;
    timeDestroying = timeLength;
    const float rage = RemainingRage();
    DespawnAfter(timeLength + (rage > 0 ? rage : kLiesStill));
}

void ZombieBase::DespawnAfter(float waitingTime) {
    despawnWait.Stop();
    despawnWait = StartRoutine(DestroyedMe(waitingTime));
}

Routine<> ZombieBase::DestroyedMe(float waitingTime) {
    countAristocratEff = 0;
    isDestroying = true;
    co_await engine::Seconds(waitingTime);
    Despawn(/*force=*/false);
    isDestroying = false;
}

void ZombieBase::Despawn(bool) {
    onceExposed = _showAristocratDamage = IsMoveToPosition = false;
    exposureDuration = 0;
    countAristocratEff = 0;
    totalReceiveDmg = 0;
    _needRebindAnimator = true;
    OnSpeedChanged.Clear();
    if (isDespawned || isDissolve) return;
    // A killed enemy only counts as dead when he falls: in his next frame, or even later if another enemy
    // might revive him. If his body has to go before, he dies now. Otherwise the battle would wait for
    // his death for ever.
    if (IsLiving() && !isDeadAlready && isDead()) {
        if (!_beHitPart.empty()) BeHitDelay(_pointHit, _dir, _showHpType, _beHitPart);
        if (!isDeadAlready)
            BaseDead(ZombiePart::None, AnimSkill::Fire, AnimStrength::Normal, Skill_Type::None);
        if (isDespawned || isDissolve) return;
    }
    if (const auto film = FallFilm::Current()) film->KeepBody(*this);

    RemoveAllArrow();
    SoundManager::instance()->ZombieStopMove(*this);
    colliderZb->SetEnabled(false);
    if (shadowRenderer) shadowRenderer->SetEnabled(false);
    OnZombieDestroyed();
    if (!traits->bursts)
        DissolveMesh();
    else
        DoDespawn();
}

// While a sniper's last shot is filmed, the body stays where it is. No battle starts such a film today.
void ZombieBase::DoDespawn() {
    constexpr int kNoFilm = -1;
    if (isDespawned) return;
    Gameplay& battle = *Gameplay::instance();
    isBackToNormalTex = true;
    battle.ZombieDestroyed(*this);
    engine::Tween::CompleteAllOf(Object());
    if (battle.playingLastShotSniperStep == kNoFilm) {
        SetPosition(Gameplay::ZOMBIE_HIDDEN_PLACE);
        for (const ObjectRef& mesh : std::exchange(skinnedMesh, {})) mesh->SetActive(false);
        if (const auto group = Get<engine::DetailGroup>()) group->Destroy();
        RemoveRagdoll(/*EnableAnim=*/false);
    }
    DespawnStunEffect(LastShotPlayer);
    battle.flameMatOnZombieManager().BurnedRemove(*this);
    RemoveHoleCap();
    for (const auto& cuts : dismemberments) cuts->Reset();
    OnDespawn();
    ZombiePoolManager::Instance()->DeSpawnZombie(Object());
    isDespawned = true;
    livingState = ZombieLivingState::ZOMBIE_DESPAWNED;
}

// ---- A sleeping parasite saves its host from his first death
//
// Some enemies wear a parasite instead of a hat. When such an enemy should die, he falls, the parasite wakes
// up, and he gets up again. Fire kills him at once.

// In spite of its name, the argument of WaitToLieDown is no waiting time. kFallsPushed lets the enemy
// fall with a push, and any other value lets him drop.
constexpr float kFallsPushed = 0.5f, kDrops = 1.5f;

// Returns true if the enemy falls instead of dying.
bool ZombieBase::FallsForParasite(AnimSkill skill) {
    if (!hasDeactivateParasite() || isFallDownHole) return false;
    rushAttack = false;
    if (skill == AnimSkill::Fire) return false;
    ZombieWaitToLieDown(/*shouldUpdateFallPos=*/true, skill);
    return true;
}

void ZombieBase::ZombieWaitToLieDown(bool shouldUpdateFallPos, AnimSkill skill) {
    this->shouldUpdateFallPos = shouldUpdateFallPos;
    shouldUpdateMoveType = shouldUpdatePosStandUp = true;
    timeWaitToStandUp = 3.5f;
    randomTimeStandUp = engine::Random::Range(0.1f, 0.5f);
    if (curAppearType == AnimAppearType::FallDown_Ragdoll) {
        isWaitingToLieDown = false;
        curAppearType = AnimAppearType::None;
    }
    zombieEquipment->hat->ParasiteActivate();
    ZombieBase::Idle();
    if (skill != AnimSkill::Fire && !isWaitingToLieDown)
        WaitToLieDown(GetCurrentState() == ZombieState::Appear ? kDrops : kFallsPushed);
}

void ZombieBase::WaitToLieDown(float timeWaitToLieDown) {
    IEWaitLieDown.Stop();
    IEWaitLieDown = StartRoutine(LieDownRoutine(timeWaitToLieDown == kFallsPushed));
}

// The numbers in the calls of MakeRagdoll are the forces of the push. They depend on the enemy's entrance,
// and on how near he is to his goal.
Routine<> ZombieBase::LieDownRoutine(bool isPushed) {
    const std::string reason = freezeReason;  // a copy, because UnfreezeZombie clears `freezeReason`
    if (beingFrozen) UnfreezeZombie(reason);
    ResetConditions();
    isDeadByIceExplosion = isDeadImmediate = false;
    // The host only falls when the player's rage is over.
    while (DSystem::instance()->player->IsPow()) co_await engine::NextFrame();

    isWaitingToLieDown = true;
    const Vec3 forward = Object().Forward(),
               away = LastShotPlayer ? Position() - LastShotPlayer->Position() : forward;
    if (IsOneOf(curAppearType, {AnimAppearType::FallDown, AnimAppearType::CreepOut})) {
        if (const auto box = colliderZb.As<engine::BoxCollider>()) box->SetSize({1, 2, 1});
        // An enemy who has just crept out of his hole is thrown clear of it.
        const Vec3 push = curAppearType == AnimAppearType::CreepOut ? forward : Vec3{};
        MakeRagdoll(push * 5000, push);
    } else if (Distance(Position(), CurTargetPos) <= 2) {
        MakeRagdoll(away * 900, forward);
    } else {
        MakeRagdoll(isPushed ? away * 100 : Vec3{}, isPushed ? forward : Vec3{});
    }
    LieDown();
    isDeadAlready = false;  // the host lives on
}

void ZombieBase::StopStandUpAction() {
    IEWaitLieDown.Stop();
    IEStandUp.Stop();
}

// ---- Health bars and arrows

void ZombieBase::ShowHPBar() {
    const PosShowHP bar = listHpShow[static_cast<std::size_t>(indexShowHPBar)];
    ++indexShowHPBar;
    EffectPoolManager::instance()->ShowHPBarZB(*GetHpObject(), bar.value, bar.hpType);
}

void ZombieBase::OnEquipDestroy(EquipType equipType) {
    constexpr float kNoHealth = 0;
    const bool isShield = IsOneOf(equipType, {EquipType::Shield, EquipType::EnergyShield});
    listHpShow.push_back({kNoHealth, isShield ? ShowHPType::Shield : ShowHPType::Hat});
}

void ZombieBase::RemoveAllArrow() {
    for (const PartRef& detector : listParts) detector->RemoveAllArrow();
}

// If the part is a piece of a limb, the arrows in the other piece of this limb go, too.
void ZombieBase::RemoveAllArrowOnPart(ZombiePart part) {
    const ZombiePart parts = LimbOf(part) ? PartGroups::Of(part) : part;
    for (const PartRef& detector : listParts)
        if (Has(parts, detector->part)) detector->RemoveAllArrow();
}

void ZombieBase::CreateArrow(GunController& gun, ZombiePartDetectOnHit& part, engine::SceneObject& arrow,
                             const BulletHit& bulletHit) {
    part.CreateArrow(gun, arrow, bulletHit);
}

}  // namespace Orvale

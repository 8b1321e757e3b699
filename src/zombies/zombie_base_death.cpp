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

constexpr float kBossFalls = 2.5f;  // seconds

AnimSkill DeathClipFor(AnimSkill skill, Skill_Type type) {
    using enum Skill_Type;
    if (IsOneOf(type, {WildLotusExplode, DecimatorExplode, VirusExplode, DroneExplode, Trapper, Bomb}))
        return AnimSkill::Fire;
    if (IsOneOf(type, {Zeus, ZeusChain, CrystalElectric})) return AnimSkill::Lightning;
    return IsOneOf(type, {BeerRush, Boat}) ? AnimSkill::None : skill;
}

// One sees through the fallen. A boss first falls whole: that is what the fight was for.
void GiveWay(ZombieBase& zombie) {
    const auto fallen = zombie.Object().GetOrAdd<engine::GivesWay>();
    fallen->SetEnabled(!zombie.IsBoss());
    if (!zombie.IsBoss()) return;
    const auto open = [&zombie, fallen] { fallen->SetEnabled(zombie.isDeadAlready); };
    engine::Timer::After(kBossFalls, open, &zombie);
}

}  // namespace

// ---- Dying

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
    if (std::exchange(beLocked, false)) {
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
    CreditRaidKill(false);
    Gameplay::instance()->ReallyDead(*this);  // sets isDeadAlready
    OnZombieDie();

    DropGear();
    if (!beingSlow) {  // what held him doesn't hold his fall
        beingFrozen = false;
        if (stateManager) SetAnimationSpeed(1);
    }
    if (stateManager) stateManager->Dead(part, skill, strength);
    SoundManager::instance()->ZombieDead(!isCrawl(), part, IsHitByBrokenThor(),
                                         ZombieModel{zombieConfig->zombieType}, &Object());
    CountKill(part, skillType);
    DSystem::Events().HandleEvent(ZombieDeadEvent{part, skillType, LastDamageDealer, this});
}

void ZombieBase::CountKill(ZombiePart part, Skill_Type skillType) {
    Gameplay& battle = *Gameplay::instance();
    if (part != ZombiePart::Head) ++battle.deadByShotBody;
    ++(*BattleStatistics::zombieKilled)[zombieModel];
    if (!CheckMainPlayer()) return;
    ++(skillType == Skill_Type::None ? battle.CountZBDeadAtOneShot : battle.CountZBDeadAtOneSkill);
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
    for (const auto& points : WeakPointSets()) points->Deactive(true);
}

void ZombieBase::CreditRaidKill(bool gearAlone) {
    if (!LastShotPlayer || DSystem::instance()->missiontype() != MissionType::RaidBoss) return;
    const auto boss = DSystem::instance()->boss();
    if (boss && (boss == this || boss->isDead())) return;
    RaidbossPlayerInfo& shooter = ShootersRaidRecord();
    gearAlone ? shooter.CalKill(zombieEquipment.Get())
              : shooter.CalKill(ZOMBIE_TYPE(), zombieEquipment.Get());
}

void ZombieBase::OnEquipmentDestroy() { CreditRaidKill(true); }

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
    Despawn(true);
    ShowHeadPumpkin(false, true);
}

Routine<> ZombieBase::PlayBoomEffect(float waitingTime) {
    co_await engine::Seconds(waitingTime);
    if (!IsInBattle()) co_return;
    Gameplay& battle = *Gameplay::instance();
    if (IsBoss() && battle.IsWaveBasedBossMission()) battle.SkipAllUnspawnedZombiesCurrentWave();
    if (battle.IsLastWave()) {
        // Nothing hurts the player any more, but he still fires at the rest of the escort.
        BossFrame::IsEscortLeft() ? void(DSystem::instance()->DecideOutcome(true))
                                  : DSystem::instance()->SetIsWin(true);
    }
    DoDead();
    if (!LastShotPlayer) LastShotPlayer = DSystem::instance()->player;
    LastShotPlayer->UseFireSpecial(Position().Flat());
    MainUIEvent::Current()->RemoveBossHp(*this);
}

Routine<> ZombieBase::BossEffGold(float delay, ObjectRef) { co_await engine::Seconds(delay); }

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
    const float rest = battle.timePow - battle.currentTimePow;
    return beingSlow && rest > 0 && rest < battle.timePow ? rest : 0;
}

void ZombieBase::DeadDone(float timeLength) {
    if (livingState != ZombieLivingState::ZOMBIE_DYING) return;
    timeDestroying = timeLength;
    const float rage = RemainingRage();
    DespawnAfter(timeLength + (rage > 0 ? rage : 0.8f));
}

void ZombieBase::DespawnAfter(float waitingTime) {
    despawnWait.Stop();
    despawnWait = StartRoutine(DestroyedMe(waitingTime));
}

Routine<> ZombieBase::DestroyedMe(float waitingTime) {
    countAristocratEff = 0;
    isDestroying = true;
    co_await engine::Seconds(waitingTime);
    Despawn(false);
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
    // Whom a hit has killed falls in his next frame, or lies first until nobody can raise him. If he goes
    // before that, he falls now: the battle would wait for him for ever.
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

void ZombieBase::DoDespawn() {
    if (isDespawned) return;
    Gameplay& battle = *Gameplay::instance();
    isBackToNormalTex = true;
    battle.ZombieDestroyed(*this);
    engine::Tween::CompleteAllOf(Object());
    if (battle.playingLastShotSniperStep == -1) {
        SetPosition(Gameplay::ZOMBIE_HIDDEN_PLACE);
        for (const ObjectRef& mesh : std::exchange(skinnedMesh, {})) mesh->SetActive(false);
        if (const auto group = Get<engine::DetailGroup>()) group->Destroy();
        RemoveRagdoll(false);
    }
    DespawnStunEffect(LastShotPlayer);
    battle.flameMatOnZombieManager().BurnedRemove(*this);
    RemoveHoleCap();
    for (const auto& each : dismemberments) each->Reset();
    OnDespawn();
    ZombiePoolManager::Instance()->DeSpawnZombie(Object());
    isDespawned = true;
    livingState = ZombieLivingState::ZOMBIE_DESPAWNED;
}

// ---- A parasite's host falls and gets up again, unless he burns

// The waiting time only says whether he is pushed as he falls. Nobody waits.
constexpr float kFallsPushed = 0.5f;  // seconds

bool ZombieBase::FallsForParasite(AnimSkill skill) {
    if (!hasDeactivateParasite() || isFallDownHole) return false;
    rushAttack = false;
    if (skill == AnimSkill::Fire) return false;
    ZombieWaitToLieDown(true, skill);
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
        WaitToLieDown(GetCurrentState() == ZombieState::Appear ? 1.5f : kFallsPushed);
}

void ZombieBase::WaitToLieDown(float timeWaitToLieDown) {
    IEWaitLieDown.Stop();
    IEWaitLieDown = StartRoutine(LieDownRoutine(timeWaitToLieDown == kFallsPushed));
}

Routine<> ZombieBase::LieDownRoutine(bool isPushed) {
    if (beingFrozen) UnfreezeZombie(std::string(freezeReason));
    ResetConditions();
    isDeadByIceExplosion = isDeadImmediate = false;
    while (DSystem::instance()->player->IsPow()) co_await engine::NextFrame();

    isWaitingToLieDown = true;
    const Vec3 forward = Object().Forward(),
               away = LastShotPlayer ? Position() - LastShotPlayer->Position() : forward;
    if (IsOneOf(curAppearType, {AnimAppearType::FallDown, AnimAppearType::CreepOut})) {
        if (const auto box = colliderZb.As<engine::BoxCollider>()) box->SetSize({1, 2, 1});
        const Vec3 way = curAppearType == AnimAppearType::CreepOut ? forward : Vec3{};
        MakeRagdoll(way * 5000, way);
    } else if (Distance(Position(), CurTargetPos) <= 2) {
        MakeRagdoll(away * 900, forward);
    } else {
        MakeRagdoll(isPushed ? away * 100 : Vec3{}, isPushed ? forward : Vec3{});
    }
    LieDown();
    isDeadAlready = false;
}

void ZombieBase::StopStandUpAction() {
    IEWaitLieDown.Stop();
    IEStandUp.Stop();
}

// ---- Health bars and arrows

void ZombieBase::ShowHPBar() {
    const PosShowHP bar = listHpShow[static_cast<std::size_t>(indexShowHPBar++)];
    EffectPoolManager::instance()->ShowHPBarZB(*GetHpObject(), bar.value, bar.hpType);
}

void ZombieBase::OnEquipDestroy(EquipType equipType) {
    listHpShow.push_back({0, IsOneOf(equipType, {EquipType::Shield, EquipType::EnergyShield})
                                 ? ShowHPType::Shield
                                 : ShowHPType::Hat});
}

void ZombieBase::RemoveAllArrow() {
    for (const PartRef& detector : listParts) detector->RemoveAllArrow();
}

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

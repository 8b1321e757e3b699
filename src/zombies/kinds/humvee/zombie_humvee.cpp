#include "zombies/kinds/humvee/zombie_humvee.h"

#include <cmath>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/pace.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/figure.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/kinds/humvee/eff_money_burst.h"
#include "zombies/kinds/humvee/parts/humvee_component.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using engine::Colour, engine::Tween;

DESCRIBE(ZombieHumvee, audSource_CashEff, audClip_CashEnd, _psTarget, wh_Colliders, mr, effMoneyBurst)

namespace {

// When the car's health has fallen to one of these shares, its parts are told, and may break a step further.
// At the first share, the glow of the car also begins to pulse.
constexpr float dic_EventsHP[] = {0.9f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f, 0.1f, 0};
constexpr double kCashStep = 0.01;           // the part of the health after whose loss the HUD shows new cash
constexpr double kFireGrowth = 0.065;        // each burn does 6.5 % more damage than the burn before
constexpr float kBetweenBurns = 13 / 60.0f;  // seconds
constexpr float kBoltReach = 0.2f;           // metres around a bolt in which it hits parts

}  // namespace

// ---- Its life

void ZombieHumvee::CacheStateManager() { throw engine::Error("a vehicle has no state manager"); }

// Replaces the usual preparation of an enemy, most of which is for enemies with limbs.
void ZombieHumvee::Init(int zombieid, double biasHealth, ZombieEgg*, int) {
    HumveeOnMap = this;
    current_KeyEvent = 0;
    isFallDownHole = false;
    willStartAction = false;
    isStartedAction = false;
    zombieConfig = DSystem::instance()->GetConfigZombie()->GetZombieRecord(zombieid);
    biashealth = biasHealth;
    lst_HumveeComponents = Object().GetAllBelow<HumveeComponent>(/*withInactive=*/true);
    zombieSbApEffControl = Object().GetBelow<ZombieSbApEffControl>(/*withInactive=*/true);
    RefreshFastColliders();
    IsBoss();  // the result is not needed, but the call also stores whether this is a boss
    ResetHP();
    if (const auto hud = MainUIEvent::Current()) {
        hud->ShowBossHp(true);
        hud->UpdateBossHeathBar(*this, /*isStart=*/true);  // the bar starts full
    }
    CalculateUpdateCashHP();
    DSystem::instance()->BigTargetHp = this;  // the big health bar shows the car
    effMoneyBurst->Object().SetActive(true);
}

bool ZombieHumvee::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                               float zombieRotate) {
    initZombieState = InitState::INIT_END;  // the car skips UpdateInit, so it is ready at once
    ZombieBase::StartAction(zombieID, appType, pos, index, zombieRotate);
    Object().SetLocalAngles({0, zombieRotate, 0});
    // A marker shows the player where to shoot. It shrinks onto the car, which draws his eye there.
    constexpr float kFirstSize = 5, kLastSize = 2.5f, kShrinkTime = 1;  // the time is in seconds
    _psTarget->Object().SetActive(true);
    _psTarget->Object().SetLocalScale(Vec3::One() * kFirstSize);
    Tween::Scale(_psTarget->Object(), Vec3::One() * kLastSize, kShrinkTime);
    _psTarget->Play();
    return true;
}

void ZombieHumvee::OnFrame() {
    if (!IsActing() || isImmune()) return;
    _beHitPart.clear();
    if (beingFire) UpdateBurning();
    if (beingToxic && !isImmune()) UpdateToxic();  // poison
    if (!isImmune()) CheckHPThreshold_Event();     // fire and poison take health without a hit
}

void ZombieHumvee::UpdateBurning() {
    if (onFireTime <= 0) return StopOnFire();
    onFireTime -= engine::Time::Delta();
    const bool isBurnDue = TakeBeat(onFireTakeDamageDelay, kBetweenBurns);
    if (!isBurnDue) return;
    SubTotalHP(onFireDamage);
    onFireDamage += onFireDamage * kFireGrowth;
    // BeFire shows the damage as a number, and ends the battle if the car has no health left. If the car is
    // weak compared to the player, the numbers are left out.
    const bool isWorthANumber = TotalHP() > GunSystem::instance()->GetFirePowerUI() / 2;
    if (isWorthANumber || CurTotalHP() <= 0)
        BeFire();
    else
        UpdateListHpShow();
}

// ---- Hits

bool ZombieHumvee::isImmune() { return DSystem::instance()->endBattle; }

void ZombieHumvee::OnPartStruck(ZombiePartDetectOnHit& detector) {
    if (const auto part = detector.Get<HumveeComponent>(); part && !isImmune()) part->SetPhaseBehit();
}

// ZombieBase::BeHit doesn't take health for hits on the parts of a vehicle. It only calls BehitOrtherPart,
// which keeps the damage in `damageOnPart`. TakeDamage then takes the health.
void ZombieHumvee::BeHit(PartHit hit) {
    damageOnPart = 0;
    ZombieBase::BeHit(std::move(hit));
    const double damage = damageOnPart;
    damageOnPart = 0;
    TakeDamage(damage);
}

// For skills ZombieBase has already taken the health. TakeDamage is called with 0 for everything else that it
// does.
void ZombieHumvee::BeHitSkill(SkillHit hit) {
    // The bolts of some guns are handled as skills. They knock parts off as bullets do.
    for (const PartRef& detector : listParts)
        if (hit.blaster && detector->fastCollider->IsSphereOverlapped(hit.pointHit, kBoltReach))
            OnPartStruck(*detector);
    ZombieBase::BeHitSkill(hit);
    TakeDamage(0);
}

// Takes health, throws a banknote, and ends the battle when no health is left.
void ZombieHumvee::TakeDamage(double damage) {
    if (isImmune() || !IsActing()) return;
    constexpr int kRandomThrow = -1;
    effMoneyBurst->Emit(kRandomThrow);
    FlashRed();
    const bool isDestroyed = SubTotalHP(damage);
    if (isDestroyed) WinBattle();
    CheckHPThreshold_Event();
}

// Shows the cash earned so far, and lets parts break, when enough health is gone.
void ZombieHumvee::CheckHPThreshold_Event() {
    const double share = CurTotalHP() / TotalHP();
    if (const auto hud = MainUIEvent::Current(); hud && CurTotalHP() <= nextHp_UpdateCash) {
        hud->UpdateCashFarmMode(share);
        CalculateUpdateCashHP();
    }
    while (current_KeyEvent < std::size(dic_EventsHP) &&
           static_cast<float>(share) <= dic_EventsHP[current_KeyEvent]) {
        if (current_KeyEvent == 0) ToggleEmission();
        for (const auto& part : lst_HumveeComponents)
            if (!part->IsDestroyed()) part->SetPhaseDestroy(share);
        ++current_KeyEvent;
    }
}

void ZombieHumvee::CalculateUpdateCashHP() {
    nextHp_UpdateCash = std::max(CurTotalHP() - kCashStep * TotalHP(), 0.0);
}

void ZombieHumvee::WinBattle() {
    DSystem& game = *DSystem::instance();
    constexpr float kVolume = 0.8f;
    if (game.userData->isEnableSoundEffect()) audSource_CashEff->PlayOnce(audClip_CashEnd, kVolume);
    ++(*BattleStatistics::zombieKilled)[ZOMBIE_TYPE()];
    game.endBattle = true;
    game.isGameEnded = true;
    game.SetIsWin(true);
    _psTarget->Object().SetActive(false);
    effMoneyBurst->OnHumveeExplode();
    Gameplay::instance()->Win();
    SetExplosion();
}

void ZombieHumvee::SetExplosion() {
    for (const auto& wheel : wh_Colliders) wheel->Object().SetActive(false);
    for (const auto& part : lst_HumveeComponents) part->SetPhaseExplosion(Position());
}

// ---- Its look

void ZombieHumvee::SetOnAllMeshes(const std::string& property, Colour colour) {
    for (const auto& mesh : mr) mesh->OwnMaterial().Set(property, colour);
}

// The player shoots without a pause, and the car fills his view. More than three flashes a second would hurt
// his eyes. So a hit during a flash starts no new one, and each flash takes half a second.
void ZombieHumvee::FlashRed() {
    constexpr float kSeconds = 0.5f;
    Get<engine::Figure>()->End("Hit");  // ends the usual flash of a hit
    if (flash.IsRunning()) return;
    flash = Tween::Run(*this, kSeconds, [this](float share) {
        // Green and blue fall to a half and rise again. If they fell further, the car would be a red blot
        // without details.
        const float greenAndBlue = 0.5f + std::abs(0.5f - share);
        SetOnAllMeshes("_Color", {1, greenAndBlue, greenAndBlue, 1});
    });
}

// Lets the glow of all meshes fade to dark again and again.
void ZombieHumvee::ToggleEmission() {
    constexpr Colour kDark{0, 0, 0, 0};
    for (const auto& mesh : mr) HumveeComponent::PulseEmission(*mesh, kDark);
}

}  // namespace Orvale

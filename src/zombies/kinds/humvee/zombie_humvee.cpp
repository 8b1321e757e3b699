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

// The shares of its health at which the parts go a step further. At the first it also begins to glow.
constexpr float dic_EventsHP[] = {0.9f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f, 0.1f, 0};
constexpr double kCashStep = 0.01;           // of its whole health
constexpr double kFireGrowth = 0.065;        // of the last burn's damage
constexpr float kBetweenBurns = 13 / 60.0f;  // seconds
constexpr float kBoltReach = 0.2f;           // metres

}  // namespace

// ---- Its life

void ZombieHumvee::CacheStateManager() { throw engine::Error("a vehicle has no state manager"); }

void ZombieHumvee::Init(int zombieid, double biasHealth, ZombieEgg*, int) {
    HumveeOnMap = this;
    current_KeyEvent = 0;
    isFallDownHole = willStartAction = isStartedAction = false;
    zombieConfig = DSystem::instance()->GetConfigZombie()->GetZombieRecord(zombieid);
    biashealth = biasHealth;
    lst_HumveeComponents = Object().GetAllBelow<HumveeComponent>(true);
    zombieSbApEffControl = Object().GetBelow<ZombieSbApEffControl>(true);
    RefreshFastColliders();
    IsBoss();
    ResetHP();
    if (const auto hud = MainUIEvent::Current()) {
        hud->ShowBossHp(true);
        hud->UpdateBossHeathBar(*this, true);
    }
    CalculateUpdateCashHP();
    DSystem::instance()->BigTargetHp = this;
    effMoneyBurst->Object().SetActive(true);
}

bool ZombieHumvee::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                               float zombieRotate) {
    initZombieState = InitState::INIT_END;
    ZombieBase::StartAction(zombieID, appType, pos, index, zombieRotate);
    Object().SetLocalAngles({0, zombieRotate, 0});
    _psTarget->Object().SetActive(true);
    _psTarget->Object().SetLocalScale(Vec3::One() * 5);
    Tween::Scale(_psTarget->Object(), Vec3::One() * 2.5f, 1);
    _psTarget->Play();
    return true;
}

void ZombieHumvee::OnFrame() {
    if (!IsActing() || isImmune()) return;
    _beHitPart.clear();
    if (beingFire) UpdateBurning();
    if (beingToxic && !isImmune()) UpdateToxic();
    if (!isImmune()) CheckHPThreshold_Event();  // for what wears it without a hit
}

void ZombieHumvee::UpdateBurning() {
    if (onFireTime <= 0) return StopOnFire();
    onFireTime -= engine::Time::Delta();
    if (!TakeBeat(onFireTakeDamageDelay, kBetweenBurns)) return;
    SubTotalHP(onFireDamage);
    onFireDamage += onFireDamage * kFireGrowth;
    const bool isWorthANumber = TotalHP() > GunSystem::instance()->GetFirePowerUI() / 2;
    isWorthANumber || CurTotalHP() <= 0 ? BeFire() : UpdateListHpShow();
}

// ---- Hits

bool ZombieHumvee::isImmune() { return DSystem::instance()->endBattle; }

void ZombieHumvee::OnPartStruck(ZombiePartDetectOnHit& detector) {
    if (const auto part = detector.Get<HumveeComponent>(); part && !isImmune()) part->SetPhaseBehit();
}

// ZombieBase takes the health for skills, but not for hits on a vehicle's parts: that is done here.
void ZombieHumvee::BeHit(PartHit hit) {
    damageOnPart = 0;
    ZombieBase::BeHit(std::move(hit));
    TakeDamage(std::exchange(damageOnPart, 0));
}

void ZombieHumvee::BeHitSkill(SkillHit hit) {
    for (const PartRef& detector : listParts)  // a bolt knocks parts off as a bullet does
        if (hit.blaster && detector->fastCollider->IsSphereOverlapped(hit.pointHit, kBoltReach))
            OnPartStruck(*detector);
    ZombieBase::BeHitSkill(hit);
    TakeDamage(0);
}

void ZombieHumvee::TakeDamage(double damage) {
    if (isImmune() || !IsActing()) return;
    effMoneyBurst->Emit(-1);
    FlashRed();
    if (SubTotalHP(damage)) WinBattle();
    CheckHPThreshold_Event();
}

void ZombieHumvee::CheckHPThreshold_Event() {
    const double share = CurTotalHP() / TotalHP();
    if (const auto hud = MainUIEvent::Current(); hud && CurTotalHP() <= nextHp_UpdateCash) {
        hud->UpdateCashFarmMode(share);
        CalculateUpdateCashHP();
    }
    for (; current_KeyEvent < std::size(dic_EventsHP) &&
           static_cast<float>(share) <= dic_EventsHP[current_KeyEvent];
         ++current_KeyEvent) {
        if (current_KeyEvent == 0) ToggleEmission();
        for (const auto& part : lst_HumveeComponents)
            if (!part->IsDestroyed()) part->SetPhaseDestroy(share);
    }
}

void ZombieHumvee::CalculateUpdateCashHP() {
    nextHp_UpdateCash = std::max(CurTotalHP() - kCashStep * TotalHP(), 0.0);
}

void ZombieHumvee::WinBattle() {
    DSystem& game = *DSystem::instance();
    if (game.userData->isEnableSoundEffect()) audSource_CashEff->PlayOnce(audClip_CashEnd, 0.8f);
    ++(*BattleStatistics::zombieKilled)[ZOMBIE_TYPE()];
    game.isGameEnded = game.endBattle = true;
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

void ZombieHumvee::FlashRed() {
    Get<engine::Figure>()->End("Hit");  // in place of the usual flash
    if (flash.IsRunning()) return;
    // He shoots without a pause, and it fills the view: more than three flashes a second are hard on the
    // eyes.
    flash = Tween::Run(*this, 0.5f, [this](float share) {
        const float others = 0.5f + std::abs(0.5f - share);  // no redder: it would be one blot
        SetOnAllMeshes("_Color", {1, others, others, 1});
    });
}

void ZombieHumvee::ToggleEmission() {
    for (const auto& mesh : mr) HumveeComponent::PulseEmission(*mesh, {0, 0, 0, 0});
}

}  // namespace Orvale

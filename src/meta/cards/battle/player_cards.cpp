#include "meta/cards/battle/player_cards.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "meta/cards/battle/card_strikes.h"
#include "meta/cards/card_system_controller.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using namespace engine;
using namespace CardStrikes;
using namespace Targets;

DESCRIBE(ClipCardActivity)
DESCRIBE(CardActivity_IceBullet, shatter)
DESCRIBE(CardActivity_PowerFirstBullet, TargetOne)
DESCRIBE(CardActivity_ShieldUp)
DESCRIBE(CardActivity_Revival, Curve)
DESCRIBE(CardActivity_PushNearByZombieAway)

void ClipCardActivity::Init(PlayerController* player, ZombieBase* zombie) {
    CurTimeLive = kEndless;
    CardActivity::Init(player, zombie);
}

// ---- Ice

void CardActivity_IceBullet::Init(PlayerController* player, ZombieBase* zombie) {
    ClipCardActivity::Init(player, zombie);
    if (CardSystemController::ActiveCardAwaken(CardStat::IceBullet) == 0) return;
    for (const auto& each : Spawned()) TriggerIceBullet(*each);
}

void CardActivity_IceBullet::TriggerIceBullet(ZombieBase& zombie) {
    if (zombie.CCImmune() || !IsAffectable(&zombie) || zombie.IsJumping()) return;
    if (std::ranges::any_of(zombieAffected,
                            [&](const Frozen& frozen) { return frozen.zombie.Get() == &zombie; }))
        return;
    zombie.FreezeZombie("ice", {});
    if (zombie.zombieSbApEffControl) zombie.zombieSbApEffControl->ActiveEffect(Skill_Type::Ice);
    zombieAffected.push_back({&zombie, Output0});
}

void CardActivity_IceBullet::MyUpdate(float dt) { Thaw(dt); }

void CardActivity_IceBullet::Despawn() {
    CardActivity::Despawn();
    Thaw(kInfinity);
}

void CardActivity_IceBullet::Thaw(float seconds) {
    std::vector<ZombieHandle> due;
    for (Frozen& frozen : zombieAffected)
        if ((frozen.seconds -= seconds) <= 0) due.push_back(frozen.zombie);
    std::erase_if(zombieAffected, [](const Frozen& frozen) { return frozen.seconds <= 0; });
    for (const ZombieHandle& held : due) {
        ZombieBase* zombie = held.Get();
        if (!zombie || !Player()) continue;
        zombie->UnfreezeZombie("ice");
        if (zombie->isDead()) continue;
        Effect::Play(shatter, zombie->Position());
        FlinchAndHit(Player(), *zombie, Damage(Output1));
    }
}

// ---- The first bullet

void CardActivity_PowerFirstBullet::Init(PlayerController* player, ZombieBase*) {
    if (!player) return End();
    powerFirstBulletAffected.clear();
    Played = false;
    StandAtPlayer();
    for (const auto& part : {Owner, Target, TargetOne}) Attach(part, player->gun->OBFire());
    Show(Owner);
    // A second revolver gets as many as the first.
    time = player->gun->isRightGunShooting
               ? ToInt(CardSystemController::ActiveCardAwaken(CardStat::PowerFirstBullet))
               : 0;
}

void CardActivity_PowerFirstBullet::ShowCharge(bool isInHands) { Owner->SetActive(isInHands && !Played); }

void CardActivity_PowerFirstBullet::ExtraCall() {
    using enum GUNID;
    const bool hitsOne = IsOneOf(GUNID{Player()->gun->gunID}, {MP5, M1911, Magnum, P90, Minigun, AK47, M249,
                                                               Sniper_AWM, Crossbow_001, M4A1});
    Show(hitsOne ? TargetOne : Target);
    PlaySoundFX();
    powerFirstBulletAffected.clear();
    if (--time >= 1) return;
    Played = true;
    CurTimeLive = 1;
    Hide(Owner);
}

bool CardActivity_PowerFirstBullet::TriggerPowerFirstBullet(HittableObject& target) {
    if (IsOneOf(&target, powerFirstBulletAffected)) return false;
    powerFirstBulletAffected.push_back(&target);
    return true;
}

void CardActivity_PowerFirstBullet::Despawn() {
    Hide(TargetOne);
    CardActivity::Despawn();
}

// ---- The shield

void CardActivity_ShieldUp::Init(PlayerController* player, ZombieBase*) {
    if (!player) return End();
    CurTimeLive = kEndless;
    stunLastTime = false;
    StandAtPlayer();
    Attach(Owner, player->mainCamera->Object());
    Flash();
}

void CardActivity_ShieldUp::Flash() {
    timeDelay = 2.5f;
    Show(Owner);
    PlaySoundFX();
}

void CardActivity_ShieldUp::Behit(double shield, ZombieBase* attacker) {
    if (shield > 0 && timeDelay <= 0) Flash();
    if (shield <= 0 && std::exchange(stunLastTime, true)) return;
    if (!IsAffectable(attacker) || attacker->IsBoss()) return;
    const Vec3 place = attacker->Position();
    attacker->BeHit({.player = Player(),
                     .beHitPart = ZombiePart::BodyUpper,
                     .pointHit = place,
                     .dir = place,
                     .forceBehitAnim = true});
    Holds::Begin(*attacker, {.kind = Hold::Stun, .seconds = Output1}, Player());
}

void CardActivity_ShieldUp::Despawn() {
    if (Player()) Player()->LetGoOfShield(*this);
    CardActivity::Despawn();
}

// ---- Revival

void CardActivity_Revival::Init(PlayerController* player, ZombieBase* zombie) {
    if (!player) return End();
    CardActivity::Init(player, zombie);
    Attach(Owner, player->mainCamera->Object(), Vec3::Forward());
    player->ShowGrayScaleEffect(true);
    player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::Revive);
    counter = 0;
    isRising = true;
}

void CardActivity_Revival::OnFrame() {
    constexpr float kSharePerSecond = 0.33f, kForce = 300;
    constexpr float kReach = 5;  // metres
    CardActivity::OnFrame();
    if (!isRising || !Player() || GameHub::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE)
        return;
    counter += Time::UnscaledDelta() * kSharePerSecond;
    slowMotion.Set(Clamp01(Curve.At(counter)));
    if (counter < 1) return;

    for (const auto& zombie : Spawned())
        if (const Vec3 way = (zombie->Position() - Player()->Position()).Flat(); way.Length() < kReach)
            Holds::Push(*zombie, way.Normalized(), kForce);
    ShowAt(Target, Position());
    BackToLife();
    Player()->gun->SetStatusAndPlayAni(TwoHandStatus::Revive);
}

void CardActivity_Revival::BackToLife() {
    slowMotion.End();
    if (std::exchange(isRising, false) && Player()) Player()->ShowGrayScaleEffect(false);
}

void CardActivity_Revival::Despawn() {
    BackToLife();
    CardActivity::Despawn();
}

// ---- The push

void CardActivity_PushNearByZombieAway::Init(PlayerController* player, ZombieBase* zombie) {
    if (!player) return End();
    SetReach(*Owner, Output0);
    CardActivity::Init(player, zombie);
    for (const auto& other : Spawned())
        if (const Vec3 way = (other->Position() - player->Position()).Flat(); way.Length() < Output0)
            Holds::Push(*other, way, std::trunc(Output0 - way.Length()) * 100);
}

}  // namespace Orvale

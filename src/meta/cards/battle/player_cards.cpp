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

// ---- Bullets that freeze

void CardActivity_IceBullet::Init(PlayerController* player, ZombieBase* zombie) {
    ClipCardActivity::Init(player, zombie);
    // ActiveCardAwaken starts the awakened effect and returns its first value. It returns 0 if the card isn't
    // awakened, if its cooldown runs, or if a random number decides against it.
    const bool freezesAllAtOnce = CardSystemController::ActiveCardAwaken(CardStat::IceBullet) != 0;
    if (!freezesAllAtOnce) return;
    for (const auto& enemy : Spawned()) TriggerIceBullet(*enemy);  // skips enemies whom ice can't hold
}

void CardActivity_IceBullet::TriggerIceBullet(ZombieBase& zombie) {
    if (zombie.CCImmune() || !IsAffectable(&zombie) || zombie.IsJumping()) return;  // ice can't hold them
    const bool isFrozen = std::ranges::any_of(
        zombieAffected, [&](const Frozen& frozen) { return frozen.zombie.Get() == &zombie; });
    if (isFrozen) return;
    zombie.FreezeZombie("ice", /*stunEffect=*/{});  // until UnfreezeZombie is called with the same word
    // This only shows the ice.
    if (zombie.zombieSbApEffControl) zombie.zombieSbApEffControl->ActiveEffect(Skill_Type::Ice);
    zombieAffected.push_back({&zombie, Output0});
}

void CardActivity_IceBullet::MyUpdate(float dt) { Thaw(dt); }

void CardActivity_IceBullet::Despawn() {
    CardActivity::Despawn();
    Thaw(kInfinity);  // shatters all ice that is left
}

void CardActivity_IceBullet::Thaw(float seconds) {
    std::vector<ZombieHandle> due;
    for (Frozen& frozen : zombieAffected) {
        frozen.seconds -= seconds;
        if (frozen.seconds <= 0) due.push_back(frozen.zombie);
    }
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
    for (const auto& part : {Owner, Target, TargetOne}) Attach(part, player->gun->OBFire());  // the muzzle
    Show(Owner);
    // The awakened effect returns how many shots are strengthened. A single gun counts as a right one. With
    // two revolvers, only the right one starts this effect. The left one then gets the same number.
    time = player->gun->isRightGunShooting
               ? ToInt(CardSystemController::ActiveCardAwaken(CardStat::PowerFirstBullet))
               : 0;
}

void CardActivity_PowerFirstBullet::ShowCharge(bool isInHands) { Owner->SetActive(isInHands && !Played); }

void CardActivity_PowerFirstBullet::ExtraCall() {
    using enum GUNID;
    const bool hitsSingleEnemy = IsOneOf(GUNID{Player()->gun->gunID}, {MP5, M1911, Magnum, P90, Minigun, AK47,
                                                                       M249, Sniper_AWM, Crossbow_001, M4A1});
    Show(hitsSingleEnemy ? TargetOne : Target);
    PlaySoundFX();
    powerFirstBulletAffected.clear();
    --time;
    if (time >= 1) return;
    constexpr float kFlashSeconds = 1;
    Played = true;
    CurTimeLive = kFlashSeconds;  // the effect ends after its last flash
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
    constexpr float kSecondsBetweenFlashes = 2.5f;
    timeDelay = kSecondsBetweenFlashes;
    Show(Owner);
    PlaySoundFX();
}

// Each hit on the shield stuns its attacker, and so does the hit that breaks the shield. Later hits don't.
void CardActivity_ShieldUp::Behit(double shield, ZombieBase* attacker) {
    const bool isBroken = shield <= 0;
    if (!isBroken && timeDelay <= 0) Flash();
    if (isBroken && stunLastTime) return;
    if (isBroken) stunLastTime = true;
    if (!IsAffectable(attacker) || attacker->IsBoss()) return;
    // This hit does no damage and only makes the attacker flinch. Its direction doesn't matter, so `dir` is
    // simply the attacker's position.
    const Vec3 place = attacker->Position();
    attacker->BeHit({.player = Player(),
                     .beHitPart = ZombiePart::BodyUpper,
                     .pointHit = place,
                     .dir = place,
                     .forceBehitAnim = true});
    Holds::Begin(*attacker, {.kind = Hold::Stun, .seconds = Output1}, Player());
}

void CardActivity_ShieldUp::Despawn() {
    if (Player()) Player()->LetGoOfShield(*this);  // the player forgets this effect
    CardActivity::Despawn();
}

// ---- Revival

void CardActivity_Revival::Init(PlayerController* player, ZombieBase* zombie) {
    if (!player) return End();
    CardActivity::Init(player, zombie);
    Attach(Owner, player->mainCamera->Object(), /*offset=*/Vec3::Forward());
    player->ShowGrayScaleEffect(true);
    player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::Revive);
    counter = 0;
    isRising = true;
}

void CardActivity_Revival::OnFrame() {
    constexpr float kSharePerSecond = 0.33f;  // the player stands after 1 / 0.33 = 3 seconds
    constexpr float kReach = 5;               // metres
    constexpr float kForce = 300;             // pushes an enemy three metres back
    CardActivity::OnFrame();
    if (!isRising || !Player()) return;
    const bool isPaused = GameHub::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE;
    if (isPaused) return;
    counter += Time::UnscaledDelta() * kSharePerSecond;
    slowMotion.Set(Clamp01(Curve.At(counter)));
    if (counter < 1) return;

    for (const auto& zombie : Spawned()) {
        const Vec3 fromPlayer = (zombie->Position() - Player()->Position()).Flat();
        if (fromPlayer.Length() < kReach) Holds::Push(*zombie, fromPlayer.Normalized(), kForce);
    }
    ShowAt(Target, Position());
    BackToLife();
    Player()->gun->SetStatusAndPlayAni(TwoHandStatus::Revive);
}

void CardActivity_Revival::BackToLife() {
    slowMotion.End();
    const bool wasRising = std::exchange(isRising, false);
    if (wasRising && Player()) Player()->ShowGrayScaleEffect(false);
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
    constexpr float kForcePerMetre = 100;
    for (const auto& other : Spawned()) {
        const Vec3 fromPlayer = (other->Position() - player->Position()).Flat();
        const float distance = fromPlayer.Length();
        // Only whole metres count, so an enemy who is less than a metre inside the circle stays where he is.
        // Push ignores the length of `fromPlayer`.
        if (distance < Output0)
            Holds::Push(*other, fromPlayer, std::trunc(Output0 - distance) * kForcePerMetre);
    }
}

}  // namespace Orvale

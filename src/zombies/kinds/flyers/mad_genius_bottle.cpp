#include "zombies/kinds/flyers/mad_genius_bottle.h"

#include "core/paths/oblique_throwing.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "player/i_enemy_target.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(MadGeniusBottle, obliqueThrowing, ActiveEffect)

namespace {

constexpr auto kBottleBurst = "Effects/Ef_PoisonExplosion_Purple";
constexpr EffectID kBottleBreaks{1155};

}  // namespace

void MadGeniusBottle::Init(int ID, ZombieEquipmentNew& holder) {
    Hide();
    EffectPoolManager::instance()->InitOneTime(kBottleBurst, /*count=*/1);
    CurState = MyState::None;
    EquipmentNew::Init(ID, holder);
}

void MadGeniusBottle::Hide() {
    target = nullptr;
    enemyTarget = nullptr;
    action = nullptr;
    obliqueThrowing->SetEnabled(false);
    obliqueThrowing->Despawn();
    ActiveEffect->SetActive(false);
    Object().SetActive(false);
}

void MadGeniusBottle::ThrowTo(engine::SceneObject& player) {
    constexpr float kBeforePlayer = 1.5f, kAbovePlayer = 0.3f;  // metres
    target = nullptr;
    enemyTarget = player;
    const Vec3 fromPlayer = (Position() - player.Position()).Normalized();
    Throw(player.Position() + fromPlayer * kBeforePlayer + Vec3::Up() * kAbovePlayer);
}

void MadGeniusBottle::ThrowTo(const Body& body, std::function<void(const Body&)> onLanding) {
    target = body;
    action = std::move(onLanding);
    Throw(body->Pelvis->Position());
}

void MadGeniusBottle::Throw(Vec3 point) {
    SetMyState(MyState::Free);
    Object().SetParent(nullptr);
    ActiveEffect->SetActive(true);
    obliqueThrowing->Play(Position(), point);
}

void MadGeniusBottle::OnFrame() {
    EquipmentNew::OnFrame();
    if (CurState != MyState::Free || GameHub::instance()->IsGameEnd()) return;  // Free: in the air
    if (target) target->AddListIsReviving(Wearer());  // the body must not dissolve before the bottle arrives
    if (obliqueThrowing->RemainTimeJump() <= 0) Land();
}

void MadGeniusBottle::Land() {
    ZombieNormalNew& thrower = Wearer();
    if (enemyTarget && thrower.targetPlayer())
        thrower.targetPlayer()->BeHit(GetAttackDamageBonus(), thrower.ZOMBIE_TYPE(), &thrower);
    if (action) action(target);
    DoDeadExtend();
    SetMyState(MyState::Despawn);
}

// The state becomes `Despawn` when the bottle lands, and `Dead` when the player shoots it. A landing sounds
// here without a direction, besides the sound from its place (DoDeadExtend).
void MadGeniusBottle::SetMyState(MyState state) {
    EquipmentNew::SetMyState(state);
    if (state == MyState::Despawn) SoundManager::instance()->PlayAudio2D(kBottleBreaks);
    if (state == MyState::Dead && target) target->RemoveListIsReviving(Wearer());
}

// Shows how the bottle bursts, and lets its thrower take out the next one. A bottle that bursts right in
// front of the player shows no cloud, which would blind him.
void MadGeniusBottle::DoDeadExtend() {
    constexpr float kBlindsWithin = 2;  // the square of the distance in metres
    if (!enemyTarget || (enemyTarget->Position() - Position()).SquaredLength() >= kBlindsWithin) {
        EffectPoolManager::instance()->SpawnEffAt(kBottleBurst, Position());
        SoundManager::instance()->PlayAudio3DAtPos(DUtil::GetPathEffByID(kBottleBreaks), /*delay=*/0,
                                                   /*volume=*/1, /*addPitch=*/0, Position());
    }
    Wearer().SetBool(DAnimParam::TakeOutBottle, true);
    Hide();
}

}  // namespace Orvale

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
    EffectPoolManager::instance()->InitOneTime(kBottleBurst, 1);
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
    target = nullptr;
    enemyTarget = player;
    Throw(player.Position() + (Position() - player.Position()).Normalized() * 1.5f + Vec3::Up() * 0.3f);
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
    if (CurState != MyState::Free || GameHub::instance()->IsGameEnd()) return;
    if (target) target->AddListIsReviving(Wearer());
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

void MadGeniusBottle::SetMyState(MyState state) {
    EquipmentNew::SetMyState(state);
    if (state == MyState::Despawn) SoundManager::instance()->PlayAudio2D(kBottleBreaks);
    if (state == MyState::Dead && target) target->RemoveListIsReviving(Wearer());
}

// Right before the player's eyes its cloud would blind him.
void MadGeniusBottle::DoDeadExtend() {
    if (!enemyTarget || (enemyTarget->Position() - Position()).SquaredLength() >= 2) {
        EffectPoolManager::instance()->SpawnEffAt(kBottleBurst, Position());
        SoundManager::instance()->PlayAudio3DAtPos(DUtil::GetPathEffByID(kBottleBreaks), 0, 1, 0, Position());
    }
    Wearer().SetBool(DAnimParam::TakeOutBottle, true);
    Hide();
}

}  // namespace Orvale

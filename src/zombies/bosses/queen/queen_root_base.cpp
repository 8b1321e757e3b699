#include "zombies/bosses/queen/queen_root_base.h"

#include "battle/bullet_hit_event.h"
#include "battle/props/rope.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/effect_id.h"
#include "zombies/gear/protector.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Colour;

DESCRIBE(QueenRootBase, movePoints, part, rope, rootArmorMul)

void QueenRootBase::OnSceneStart() {
    sm.RegisterState(STATE_IDLE, this, &QueenRootBase::StateIdle);
    sm.RegisterState(STATE_CHARGING, this, &QueenRootBase::StateCharging);
    sm.RegisterState(STATE_BROKEN, this, &QueenRootBase::StateBroken);
    rope->Object().Parent()->SetActive(false);
    part->Object().SetActive(false);
}

void QueenRootBase::AttachZombie(ZombieBase& z) {
    zombie = &z;
    rope->Object().Parent()->SetActive(true);
    sm.SwitchState(STATE_IDLE);
}

void QueenRootBase::OnFrame() {
    if (zombie) sm.Update(engine::Time::Delta());
}

void QueenRootBase::MoveRopeToZombie() {
    if (rope->Head) rope->Head->SetPosition(zombie->bodyPart->Position());
}

void QueenRootBase::Light(const Colour& colour) { part->OwnMaterial().Set("_Emisstion_Color", colour); }

bool QueenRootBase::HasArmour() const { return zombie->protector && zombie->protector->IsProtected(); }

void QueenRootBase::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        part->Object().SetActive(true);
        Light({0, 0, 0, 1});  // no glow
    }
    if (phase != Phase::Update) return;
    MoveRopeToZombie();
    const bool isRopeBroken = zombie->CurTotalHP() * 3 <= zombie->totalHP;
    if (isRopeBroken)
        sm.SwitchState(STATE_BROKEN);
    else if (HasArmour() && !zombie->isImmune())
        sm.SwitchState(STATE_CHARGING);
}

void QueenRootBase::StateCharging(StateMachine& machine, Phase phase) {
    constexpr float kFading = 5;  // the higher this number, the sooner the flash after a hit is over
    if (phase == Phase::Enter) {
        // In a raid the enemy's armour stays as it is, but the root glows and can be shot at all the same.
        if (GameHub::instance()->missiontype() != MissionType::RaidBoss_QZ2)
            zombie->protector->SetMaxArmor(zombie->armor * rootArmorMul);
        Light({1, 0, 0, 1});  // a red glow
        dam = 0;
    } else if (phase == Phase::Exit) {
        Light({0, 0, 0, 1});
    } else {
        MoveRopeToZombie();
        if (dam > 0) {
            dam -= dam * engine::Clamp01(kFading * machine.deltaTime());
            part->OwnMaterial().Set("_Dmged", dam);
        }
        if (!HasArmour()) sm.SwitchState(STATE_IDLE);
    }
}

void QueenRootBase::StateBroken(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    if (zombie->protector) zombie->protector->SetMaxArmor(zombie->armor);
    rope->Head->SetKinematic(false);  // lets the rope fall to the ground
}

void QueenRootBase::OnBulletHit(const BulletHitEvent& hit) {
    if (!zombie || !HasArmour() || !sm.IsCurrentState(STATE_CHARGING)) return;
    if (zombie->isImmune()) {
        ParticleEffects::instance()->HitProtectedZombie(&Object(), hit.posHit);
        SoundManager::instance()->PlayAudio2D(EffectID::TrollProtected);
        return;
    }
    const auto& player = GameHub::instance()->player;
    DamageType type = DamageType::Normal;  // GetDamage may change this, but the hit stays a normal one
    zombie->BeHit({.player = player,
                   .damage = player->gun->GetDamage(type) * rootArmorMul,
                   .beHitPart = ZombiePart::BodyUpper,
                   .pointHit = zombie->bodyPart->Position(),
                   .dir = engine::Vec3::Forward()});
    dam = 1;
}

}  // namespace Orvale

#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/navigation/navigation_agent.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "terms/skill_type.h"
#include "zombies/classic/zombie_walk_minion.h"
#include "zombies/kinds/bystanders.h"

namespace Orvale {

// Bursts when he dies, unless of a shot in the head, and takes a share of the health of all who stand near.
// His clips halt him and let him go on, so he comes in lurches.
class ZombiePatient final : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    ZombiePatient() { fadesToStates = true; }
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Patient; }
    AnimAttackType GetAttackType() override { return AnimAttackType::RightHandUp; }
    void Shouted(BuffType, float) override { SetShoutBuff(true); }

    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override {
        if (!IsIn(ZombieState::Appear)) ZombieWalkMinion::OnBeHit(part, hitPos, damage);
    }

    bool IsStopable(float deltaTime) override {
        return navAgent->Speed() != 0 && ZombieWalkMinion::IsStopable(deltaTime);
    }

    // ---- Called by his clips
    void ResumeInternalMovement() { SetPace(1); }

    void StopInternalMovement() {
        if (--speedCheckCounter <= 0) SetPace(0);
    }

    void DoDeadFx() {
        constexpr float BONE_CORPSE_RADIUS = 3;
        if (_instantKill || _deadbyHead) return;
        const PlayerRef& culprit = DSystem::instance()->player;
        for (const auto& victim : Bystanders::Within(*this, BONE_CORPSE_RADIUS))
            victim->BeHitSkill({.player = culprit,
                                .skill = AnimSkill::Fire,
                                .damage = GetBoneCorpseDmg(*victim),
                                .pointHit = Position(),
                                .dir = (victim->Position() + Vec3::Up() - Position()) * 2,
                                .skillType = Skill_Type::BoneCorpse,
                                .isRagdoll = true});
        for (const PlayerRef& player : DSystem::instance()->GetPlayersInRange(Position(), BONE_CORPSE_RADIUS))
            if (!player->isDead()) player->BeHit(GetBoneCorpseDmg(*player), ZombieModel::Patient, this, true);
        baseBoneCorpseFx->SetActive(true);
        SoundManager::instance()->PlayAudio2D(EffectID::Gas_Explosion);
    }

private:
    double corpseDmg() const { return HaveShoutBuff ? shoutBoneCorpseDmg : baseBoneCorpseDmg; }
    double corpseDmgBoss() const { return HaveShoutBuff ? shoutBoneCorpseDmgBoss : baseBoneCorpseDmgBoss; }

    double GetBoneCorpseDmg(ZombieBase& zombie) const {
        return zombie.isDead()
                   ? 0
                   : std::trunc(zombie.totalHP * (zombie.IsBoss() ? corpseDmgBoss() : corpseDmg()));
    }

    double GetBoneCorpseDmg(PlayerController& player) const {
        return player.isDead() ? 0 : std::trunc(player.maxHP() * corpseDmg());
    }

    bool CanRagdoll() override { return _instantKill && LeavesBody(); }
    void UpdateNavigationSpeed(float speed) override { SetNavigationMaxSpeed(speedModifier * speed); }

    void Enter(AppearanceType appType) override {
        baseBoneCorpseFx->SetActive(false);
        speedModifier = 1;
        speedCheckCounter = 0;
        _deadbyHead = false;
        ZombieWalkMinion::Enter(appType);
    }

    void TriggerDead() override {
        animator->SetInt("DeadType", _deadbyHead ? 1 : 2);
        ZombieWalkMinion::TriggerDead();
    }

    void WaitOtherZombies() override {
        speedCheckCounter = 4;
        ResumeInternalMovement();
        ZombieWalkMinion::WaitOtherZombies();
    }

    void SetPace(float modifier) {
        speedModifier = modifier;
        UpdateNavigationSpeed(moveSpeed);
    }

    double baseBoneCorpseDmgBoss = 0.05, shoutBoneCorpseDmgBoss = 0.1, baseBoneCorpseDmg = 0.2,
           shoutBoneCorpseDmg = 0.4;
    ObjectRef baseBoneCorpseFx;
    float speedModifier = 1;
    int speedCheckCounter = 0;  // steps before he halts
};
DESCRIBE(ZombiePatient, baseBoneCorpseDmgBoss, shoutBoneCorpseDmgBoss, baseBoneCorpseDmg, shoutBoneCorpseDmg,
         baseBoneCorpseFx, ResumeInternalMovement, StopInternalMovement, DoDeadFx)

}  // namespace Orvale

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

// The patient bursts when he dies, and all who stand near lose a part of their health. He doesn't burst if a
// headshot or an instant kill has killed him. His walking clip stops him again and again, so he lurches.
class ZombiePatient final : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    ZombiePatient() { fadesToStates = true; }  // the patient's controller lacks some triggers
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Patient; }
    // The mark that the patient's blow leaves on the player's screen.
    AnimAttackType GetAttackType() override { return AnimAttackType::RightHandUp; }
    // The shout of a Screamer makes other enemies faster. The patient's burst does twice the damage instead.
    void Shouted(BuffType, float) override { SetShoutBuff(true); }

    // He doesn't flinch while he appears.
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override {
        if (!IsIn(ZombieState::Appear)) ZombieWalkMinion::OnBeHit(part, hitPos, damage);
    }

    // While a clip has stopped him, he must not begin to wait for other enemies as well.
    bool IsStopable(float deltaTime) override {
        return navAgent->Speed() != 0 && ZombieWalkMinion::IsStopable(deltaTime);
    }

    // ---- Called by his clips
    void ResumeInternalMovement() { SetPace(kWalks); }

    void StopInternalMovement() {
        --speedCheckCounter;
        if (speedCheckCounter <= 0) SetPace(kStands);
    }

    // His burst. In the code it is called "bone corpse".
    void DoDeadFx() {
        constexpr float BONE_CORPSE_RADIUS = 3;  // metres
        if (_instantKill || _deadbyHead) return;
        const PlayerRef& ownPlayer = DSystem::instance()->player;  // kills by the burst count for him
        for (const auto& victim : Bystanders::Within(*this, BONE_CORPSE_RADIUS))
            victim->BeHitSkill({.player = ownPlayer,
                                .skill = AnimSkill::Fire,
                                .damage = GetBoneCorpseDmg(*victim),
                                .pointHit = Position(),
                                .dir = (victim->Position() + Vec3::Up() - Position()) * 2,  // any length does
                                .skillType = Skill_Type::BoneCorpse,
                                .isRagdoll = true});
        for (const PlayerRef& player : DSystem::instance()->GetPlayersInRange(Position(), BONE_CORPSE_RADIUS))
            if (!player->isDead())
                player->BeHit(GetBoneCorpseDmg(*player), ZombieModel::Patient, this, /*isIgnoreArmor=*/true);
        baseBoneCorpseFx->SetActive(true);
        SoundManager::instance()->PlayAudio2D(EffectID::Gas_Explosion);
    }

private:
    static constexpr float kStands = 0, kWalks = 1;  // times his speed

    // ---- The part of a victim's whole health that the burst takes
    double corpseDmg() const { return HaveShoutBuff ? shoutBoneCorpseDmg : baseBoneCorpseDmg; }
    double corpseDmgBoss() const { return HaveShoutBuff ? shoutBoneCorpseDmgBoss : baseBoneCorpseDmgBoss; }

    double GetBoneCorpseDmg(ZombieBase& zombie) const {
        if (zombie.isDead()) return 0;
        return std::trunc(zombie.totalHP * (zombie.IsBoss() ? corpseDmgBoss() : corpseDmg()));
    }

    double GetBoneCorpseDmg(PlayerController& player) const {
        return player.isDead() ? 0 : std::trunc(player.maxHP() * corpseDmg());
    }

    bool CanRagdoll() override { return _instantKill && LeavesBody(); }  // all other deaths have a clip
    void UpdateNavigationSpeed(float speed) override { SetNavigationMaxSpeed(speedModifier * speed); }

    void Enter(AppearanceType appType) override {
        baseBoneCorpseFx->SetActive(false);
        speedModifier = kWalks;
        speedCheckCounter = 0;
        _deadbyHead = false;
        ZombieWalkMinion::Enter(appType);
    }

    void TriggerDead() override {
        constexpr int kFallsByHeadshot = 1, kBursts = 2;
        animator->SetInt("DeadType", _deadbyHead ? kFallsByHeadshot : kBursts);
        ZombieWalkMinion::TriggerDead();
    }

    // After this wait, the next three calls of StopInternalMovement don't stop him.
    void WaitOtherZombies() override {
        speedCheckCounter = 4;  // the fourth call stops him
        ResumeInternalMovement();
        ZombieWalkMinion::WaitOtherZombies();
    }

    void SetPace(float modifier) {  // kStands or kWalks
        speedModifier = modifier;
        UpdateNavigationSpeed(moveSpeed);
    }

    // Parts of a victim's whole health: for bosses and for others, and after a Screamer's shout ("shout").
    double baseBoneCorpseDmgBoss = 0.05, shoutBoneCorpseDmgBoss = 0.1, baseBoneCorpseDmg = 0.2,
           shoutBoneCorpseDmg = 0.4;
    ObjectRef baseBoneCorpseFx;  // the effect of the burst
    float speedModifier = kWalks;
    int speedCheckCounter = 0;  // how many more calls of StopInternalMovement it takes to stop him
};
DESCRIBE(ZombiePatient, baseBoneCorpseDmgBoss, shoutBoneCorpseDmgBoss, baseBoneCorpseDmg, shoutBoneCorpseDmg,
         baseBoneCorpseFx, ResumeInternalMovement, StopInternalMovement, DoDeadFx)

}  // namespace Orvale

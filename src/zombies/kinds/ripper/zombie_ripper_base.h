#pragma once

#include <deque>

#include "engine/scene/template.h"
#include "zombies/classic/zombie_walk_minion.h"
#include "zombies/kinds/ripper/ripper_laser.h"

namespace engine {
class SoundClip;
}

namespace Orvale {

class BloodyBulletHole;

// What the Rippers share: eyes that fire beams, their sounds, and a death without a fall. When to fire is
// up to each kind. The eyes are listed right one first, then in turns.
class ZombieRipperBase : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    enum class HitType {
        BodyIdle,
        HeadIdle,
        BodyAttack,
        RightEyeAttack,
        LeftEyeAttack,
        RightUpAttack,
        LeftUpAttack,
        RightDownAttack,
        LeftDownAttack,
        All
    };

    int GetNavMeshAgentId() const override { return navmeshAgentTypeId; }
    void PlayHitFx(Vec3 position, ZombiePart part) override;
    void BulletHitZombie(const PartHit& hit) override;

    static Vec3 GetLaserAimPos();
    static bool CheckEye(Vec3 eyePos);  // it sees the player
    bool CheckEyes() const;
    HitType GetHitType(ZombiePart part, Vec3 hitPos, ZombieState state) const;
    bool IsInAttack() const { return isInAttack; }

    // ---- For its clips
    virtual void PlayLeftFootSound() {}
    virtual void PlayRightFootSound() {}

    virtual engine::TemplateRef HurtEffect() const {
        return playerBehitPrefab;
    }  // what its hit leaves on the screen

protected:
    using Clip = engine::Ref<engine::SoundClip>;

    void BuildUpdateInit() override;
    void ZombieUpdate() override;
    void StartAnim(AnimAppearType animType) override;
    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void TriggerMove() override;
    void TriggerBehit() override;
    void TriggerDead() override;

    virtual const std::vector<ObjectRef>& GetAvailableFireTrans() const { return fireTFs; }
    virtual void RemoveDisabledFxs();
    virtual engine::TemplateRef HitFxOf(ZombiePart) { return behitFx; }
    void ResetMove();
    void SetIsInAttack(bool value);
    void CheckHitType(ZombiePart part, Vec3 hitPos);
    void LookAt(Vec3 position);
    // Aims the beam, and hurts the enemies that it crosses, each once; `dam` 0 kills them.
    void CheckZombieLaserHit(RipperLaser& laser, double dam, Vec3 aimPos);

    using ZombieBase::PlaySound, ZombieBase::StopSound;
    int PlaySound(const Clip& clip, float pitch = 1, bool loop = false, float fadeDuration = 0,
                  float volume = 1, int priority = 0, bool forcePlay = false);  // gives its channel
    static void StopSound(const Clip& clip, float fadeDuration);
    static void StopChannel(int& channel, float fadeDuration = 0);  // and forgets it
    void PlayAppearSound();

    std::deque<RipperLaser> lasers;  // in the order of the eyes
    engine::TemplateRef playerBehitPrefab;
    Clip appearSound, attackSound, chargingSound, deathSound;
    float behitTimeCounter = 0;

private:
    engine::TemplateRef laserPrefab, disabledEyeFxPrefab, soundPrefab, behitFx;
    std::vector<ObjectRef> fireTFs, deadFXs;
    std::vector<Clip> behitSounds;
    engine::Ref<BloodyBulletHole> bloodyBulletHole;
    float behitFxTimer = 0;
    bool isInAttack = false;
};

}  // namespace Orvale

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

// What all Rippers have in common: eyes that fire laser beams, their sounds, and a death clip in place of a
// ragdoll. The derived classes decide when an eye fires. In all lists of eyes, right and left ones take
// turns, and the first one is a right eye.
class ZombieRipperBase : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    // Where a hit has landed, which decides how the Ripper flinches. The types from RightEyeAttack to
    // LeftDownAttack are one for each eye, in the order of the eyes. They apply only during an attack. `All`
    // is no hit. A boss uses it when all of his eyes fire together.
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

    static Vec3 GetLaserAimPos();       // the player's camera
    static bool CheckEye(Vec3 eyePos);  // whether an eye at `eyePos` sees the player
    bool CheckEyes() const;             // whether all eyes of this Ripper see the player
    HitType GetHitType(ZombiePart part, Vec3 hitPos, ZombieState state) const;
    bool IsInAttack() const { return isInAttack; }

    // ---- Called by its clips
    virtual void PlayLeftFootSound() {}
    virtual void PlayRightFootSound() {}

    // The effect that shows on the screen when this Ripper has hurt the player.
    virtual engine::TemplateRef HurtEffect() const { return playerBehitPrefab; }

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

    virtual const std::vector<ObjectRef>& GetAvailableFireTrans() const { return fireTFs; }  // the eyes
    virtual void RemoveDisabledFxs();  // takes away the smoke on eyes that the player has put out
    virtual engine::TemplateRef HitFxOf(ZombiePart) { return behitFx; }  // the effect of a hit on this part
    void ResetMove();                                                    // ends the walking clip
    void SetIsInAttack(bool value);                                      // also tells the animator
    void CheckHitType(ZombiePart part, Vec3 hitPos);  // passes the hit's type on to the animator
    void LookAt(Vec3 position);                       // turns a little towards the place in each call
    // Aims the beam, and hurts other enemies that it crosses, each of them once. If `dam` is 0, they die. The
    // player is hurt elsewhere, by RipperLaser::Shot::hitAction.
    void CheckZombieLaserHit(RipperLaser& laser, double dam, Vec3 aimPos);

    using ZombieBase::PlaySound, ZombieBase::StopSound;
    // Gives the sound's channel, for StopChannel, or -1 if nothing plays. `priority` is ignored. `forcePlay`
    // starts a loop again that already plays.
    int PlaySound(const Clip& clip, float pitch = 1, bool loop = false, float fadeDuration = 0,
                  float volume = 1, int priority = 0, bool forcePlay = false);
    static void StopSound(const Clip& clip, float fadeDuration);
    static void StopChannel(int& channel, float fadeDuration = 0);  // also sets `channel` to -1
    void PlayAppearSound();

    std::deque<RipperLaser> lasers;  // in the order of the eyes
    engine::TemplateRef playerBehitPrefab;
    Clip appearSound, attackSound, chargingSound, deathSound;
    float behitTimeCounter = 0;  // a countdown in seconds; see ZombieRipperMinion::PlayAnimBehit

private:
    engine::TemplateRef laserPrefab, disabledEyeFxPrefab, soundPrefab, behitFx;
    std::vector<ObjectRef> fireTFs;  // the eyes
    std::vector<ObjectRef> deadFXs;  // gore, which shows after its death except in Korea
    std::vector<Clip> behitSounds;
    engine::Ref<BloodyBulletHole> bloodyBulletHole;
    float behitFxTimer = 0;  // seconds until a hit may show an effect again
    bool isInAttack = false;
};

}  // namespace Orvale

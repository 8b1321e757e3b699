#pragma once

#include <string>

#include "guns/special_gun.h"

namespace engine {
class Line;
}

namespace Orvale {

class BigPinwheelBullet;
class ChildAnimEventListener;

// A gun whose turning wheel holds a big saw and six small blades. The first shot sends the saw, and the
// second shot sends all blades at once. A reload throws a spider, and sends whatever was still on the gun.
// The saw and the turning wheel also cut enemies who come near.
class Pinwheel : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    // The bullets of a clip, and the blades among them. The seventh bullet is the saw, which is fired first.
    static constexpr int TOTAL_BULLET = 7, NUMER_SMALL_BULLET = 6;
    static constexpr float kBetweenCuts = 7 / 60.0f;  // seconds between two cuts of a turning saw or wheel

    int GunType() const override { return engine::Index(Orvale::GunType::Pinwheel); }
    void InitFirstTime() override;
    void InitDone() override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void ManualDeactive() override { StopLoops(); }
    void ClickReload() override { ForceExplodeALlBigBullet(); }  // the reload button bursts the flying saw
    void SetupMaterial(const engine::Ref<engine::Material>& material) override;
    void DoFxBehitOnZombie(engine::Vec3) override {}  // the saw and the blades show effects of their own

    int FlyingSaws() const;
    void ShowBurst();  // a flying saw has burst: the view closes in for a moment

private:
    static constexpr float MELEE_RADA_DISTANCE = 3.5f;  // metres: the saw runs when an enemy's head is nearer

    void OnEnable() override;
    void OnDisable() override;
    void UpdateGun() override;
    void UpdateView() override;
    void RestView() override;
    void OnHandStatus(TwoHandStatus status) override;
    void OnAnimTrigger(const std::string& name);  // called at each step of the reload clip

    // Points where the player looks. The length decides how hard the saw is pushed.
    engine::Vec3 LaunchVector() const;
    // "Big bullet" is the saw, and the small bullets are the blades. In stick mode the saw bursts at the
    // first enemy.
    void FireBigBullet(bool inStickMode);
    void FireDoneAllRemainBullet(bool inStickMode);
    void ForceExplodeALlBigBullet();  // bursts the saws that are flying
    void SpawnParasite();             // throws the spider
    void ShowBullets();               // shows only what is still on the gun
    void PlayShot(float pitch) const;
    void Kick(float distance) const;  // throws the gun back by so many metres

    void UpdateMelee();          // lets the saw on the gun run while an enemy is near
    void CutAround();            // hurts the enemies near the gun
    void DestroyThrown() const;  // destroys what enemies have thrown
    void DrawTrajectory();
    void Spin();
    void StopLoops();  // ends the sounds of the saw and the wheel

    // Of its template
    engine::Ref<engine::SceneObject> _bigBulletPart, _parasitePart;
    std::vector<engine::Ref<engine::SceneObject>> _smallBulletPart;  // each blade flies where its part points
    engine::TemplateRef _baseBigBullet, _baseSmallBullet, _baseParasite;
    engine::Ref<engine::ParticleSystem> _blood;
    engine::Ref<engine::Line> trajectory;
    ShakeCameraData bigShake, volleyShake;

    engine::Ref<ChildAnimEventListener> _reloadParent;          // reports the steps of the reload clip
    std::vector<engine::Ref<BigPinwheelBullet>> _allBigBullet;  // the saws that fly, and some that have burst
    std::vector<engine::Vec3> allPos;  // the points of the trajectory; empty while it is hidden
    float _intervalCooldown = 0;       // seconds until the next cut
    // Seconds since a flying saw has burst, and since the last reload. The view moves for a while after both.
    float sinceBurst = engine::kInfinity, sinceReload = engine::kInfinity;
    bool _activateMelee = false;  // an enemy is near: the saw runs
    bool _gunLoading = false;     // the gun is empty or reloads, so the saw can't run
    bool rotate = false;          // the wheel turns
    bool line = true;             // the trajectory may show
};

}  // namespace Orvale

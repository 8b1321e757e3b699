#pragma once

#include <string>

#include "guns/special_gun.h"

namespace engine {
class Line;
}

namespace Orvale {

class BigPinwheelBullet;
class ChildAnimEventListener;

// Holds a big saw and six small blades. The first shot sends the saw, the next one all blades at once; each
// reload throws a spider, and whatever was still on the gun. What it holds cuts those who come near.
class Pinwheel : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    static constexpr int TOTAL_BULLET = 7, NUMER_SMALL_BULLET = 6;
    static constexpr float kBetweenCuts = 7 / 60.0f;  // seconds, of a saw that turns

    int GunType() const override { return engine::Index(Orvale::GunType::Pinwheel); }
    void InitFirstTime() override;
    void InitDone() override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void ManualDeactive() override { StopLoops(); }
    void ClickReload() override { ForceExplodeALlBigBullet(); }
    void SetupMaterial(const engine::Ref<engine::Material>& material) override;
    void DoFxBehitOnZombie(engine::Vec3) override {}

    int FlyingSaws() const;
    void ShowBurst();  // of a saw: the view closes in for a moment

private:
    static constexpr float MELEE_RADA_DISTANCE = 3.5f;

    void OnEnable() override;
    void OnDisable() override;
    void UpdateGun() override;
    void UpdateView() override;
    void RestView() override;
    void OnHandStatus(TwoHandStatus status) override;
    void OnAnimTrigger(const std::string& name);

    engine::Vec3 WayOfShot() const;
    void FireBigBullet(bool sticks);
    void FireDoneAllRemainBullet(bool sticks);
    void ForceExplodeALlBigBullet();
    void SpawnParasite();
    void ShowBullets();  // those of the clip
    void Kick(float back) const;

    void UpdateMelee();
    void CutAround();
    void DestroyThrown() const;
    void DrawTrajectory();
    void Spin();
    void StopLoops();

    // Of its template
    engine::Ref<engine::SceneObject> _bigBulletPart, _parasitePart;
    std::vector<engine::Ref<engine::SceneObject>> _smallBulletPart;  // each flies where it points
    engine::TemplateRef _baseBigBullet, _baseSmallBullet, _baseParasite;
    engine::Ref<engine::ParticleSystem> _blood;
    engine::Ref<engine::Line> trajectory;
    ShakeCameraData bigShake, volleyShake;

    engine::Ref<ChildAnimEventListener> _reloadParent;
    std::vector<engine::Ref<BigPinwheelBullet>> _allBigBullet;
    std::vector<engine::Vec3> allPos;  // of the trajectory
    float _intervalCooldown = 0;
    float sinceBurst = engine::kInfinity, sinceReload = engine::kInfinity;  // seconds
    bool _activateMelee = false, _gunLoading = false;
    bool rotate = false, line = true;
};

}  // namespace Orvale

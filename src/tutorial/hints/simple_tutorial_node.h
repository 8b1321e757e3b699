#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "tutorial/battle_hold.h"

namespace engine {
class BoxCollider;
class Camera;
}  // namespace engine

// Pages that introduce an enemy or a control while the battle stands still. Nothing in the game starts one.
namespace Orvale {

class TweenTextMatrix;

DESCRIBED_ENUM(SimpleTutorial, int, IncendiaryBullet, CryoBullet, CorrosiveBullet, ElectricBullet,
               ArmorIntrodure, BarrelIntroduce, NitrotankIntroduce, VenomIntroduce, DogIntroduce,
               ZombieHazmat, PoliceIntroduce, PylonIntroduce, BatIntroduce, ParasiteIntroduce, EggIntroduce,
               SpiderIntroduce, AthleteIntroduce, BoomberIntroduce, FrogIntroduce, NurseIntroduce,
               PatientIntroduce, GameSpeedBtn)

// On the thing that is to be introduced.
class SimpleTutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static int TextOf(SimpleTutorial kind);  // 0: it has no page
    static inline engine::PerRun<bool> isShow;

    std::vector<SimpleTutorial> _tutorial;
};

// What both overlays share. However one is switched off, the battle goes on.
class IntroductionOverlay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnClick();

protected:
    bool Begin(const std::vector<SimpleTutorial>& tutorial);  // false without a page
    void ShowPages(bool shown);
    virtual void CompleteAllStep() { Object().SetActive(false); }
    void OnDisable() override;

    engine::Ref<engine::Box> arrow;

private:
    void ShowNext();

    engine::Ref<engine::Label> lbText;
    engine::Ref<TweenTextMatrix> tweenText;
    engine::Ref<engine::SceneObject> cover;
    engine::Ref<engine::Button> covercollider;
    std::vector<std::string> texts;
    int curTextIndex = 0;
    bool completeText = false;
    BattleHold hold;
};

// For a thing of the world: the camera flies up to it, and back afterwards.
class SimpleTutorialNodeOB : public IntroductionOverlay {
    DESCRIBED(IntroductionOverlay)
public:
    void Init(engine::BoxCollider& collider, const std::vector<SimpleTutorial>& tutorial);

private:
    void OnLateFrame() override;
    void OnDisable() override;
    void CompleteAllStep() override;
    engine::Vec3 TargetPoint() const;

    engine::Ref<engine::SceneObject> cameraMain;
    engine::Ref<engine::BoxCollider> targetCollider;
    engine::Vec3 localCamPosition;
    engine::Rotation camrotate;
    engine::Tween tweenRotate, tweenPos;
    bool followTarget = false;
};

// For a control.
class SimpleTutorialNodeOBUI : public IntroductionOverlay {
    DESCRIBED(IntroductionOverlay)
public:
    void Init(const engine::Box& control, const std::vector<SimpleTutorial>& tutorial);
};

}  // namespace Orvale

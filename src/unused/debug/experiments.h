#pragma once

#include <string>
#include <vector>

#include "engine/render/picture_atlas.h"
#include "engine/scene/scene_object.h"
#include "zombies/bosses/my_branch2.h"

namespace Orvale {

// Key 1 slows time and key 2 gives it back, past the game's own owner of the time scale.
class TestTimeScale : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    bool reset = false, limitFrame = false, test = false;  // each acts once
    int framerate = 30;
    float timeScale = 0.1f;
};

// Remembers the best moment of a battle for a screenshot.
class CaptureTrigger : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int lastZombie = 1, mulKill = 10, oneShot34HeadShot = 10, barel34Zombie = 10,
                         freeze34Zombie = 10, oneShot57HeadShot = 20, barel57Zombie = 20, freeze57Zombie = 20,
                         useGrenade = 20, useAid = 20, megaKill = 20, barel8Zombie = 30, freeze8Zombie = 30,
                         oneShot8HeadShot = 30, killBoss = 40;

    enum class BoostType { Grenade, Barel, Freeze, Aid };

    void Init() { captureScore = 0; }
    bool CheckCapture(int id, const std::string& name);  // true when it is better

    int captureScore = 0;
    std::string captureName;
};

class RotateInEditMode : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override { active = false; }
    void OnFrame() override;

    bool active = false;
    engine::Vec3 rotationSpeed;
};

class WiggleInEditMode : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    bool active = false;
    float amplitude = 0, frequency = 0;
};

// Gives a figure's surface the places of some objects, as "_pos0", "_pos1" and so on.
class CreateHoleTextureTest : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    std::vector<engine::Ref<engine::SceneObject>> transforms;
};

class DemoBranch : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartMove();
    void StopMove();

private:
    void OnSceneStart() override;

    std::vector<engine::Ref<MyBranch2>> branchs;  // each along a spline of its own object
};

// Moves a fallen figure's object to the ground below its pelvis; its bodies keep their places within it.
class TESTTT : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    bool TEST = false;
    engine::Ref<engine::SceneObject> Pelvis;
};

class TESTBigFloat : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    bool Rundouble = false, RunBigFloat = false;
    double A = 0, B = 0, C = 0;
};

// ---- Holders without behaviour

class AutoCheckSpriteAtlat : public engine::Component {
    DESCRIBED(engine::Component)
    engine::Ref<engine::PictureAtlas> newAtlat1, newAtlat2, newAtlat3, newAtlat4, newAtlat5, newAtlat6;
};

class ZURToolInfor : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale

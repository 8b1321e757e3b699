#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/core/event.h"
#include "terms/zombie_part.h"

namespace engine {
class Solids;
}

namespace Orvale {

class PlayerController;
class ZombieBase;
struct ConfigXraySlowmotionMissionRecord;

// The kill-cam: decides which kill earns it, stops the world, opens the body over the breaking bone, and puts
// everything back however it ends. The film itself is LastShotAction's.
class CameraSlowMotion : public ManualSingletonMono<CameraSlowMotion> {
    DESCRIBED(engine::Component)
public:
    CameraSlowMotion();
    ~CameraSlowMotion() override;

    static bool IsRunning() { return instance() && instance()->isRunning; }
    void Reset();  // for a new battle

    // ---- For the enemy that is killed: he asks, commits, and in the next frame starts or cancels.
    bool CanTriggerToUseSlowMotion(Orvale::ZombieBase& zombie, int destroyed, int total);
    void BeginFor(Orvale::ZombieBase& zombie);
    void Cancel();
    // Without a bone for the part or a film for the shot, `onComplete` comes at once. When the battle is
    // left, never.
    void StartSlowMotion(PlayerController& player, Orvale::ZombieBase& zombie, engine::SceneObject& target,
                         const std::vector<engine::Ref<engine::Solids>>& skins, ZombiePart part,
                         engine::Vec3 pointHit, engine::Vec3 pointPartHit, std::function<void()> onComplete);
    void SkipToEnd();  // with all that its end sets off

    bool LastShot100 = false;  // for developers: no chance and no delay
    engine::Ref<Orvale::ZombieBase> ZombieBase;
    ZombiePart Part = ZombiePart::None;
    engine::Vec3 HitPoint;
    engine::Ref<engine::SceneObject> Hit;           // that point, as it goes with the part
    engine::Event<> HitCommand, OnCompleteCommand;  // each kill-cam ends with an empty list of listeners

private:
    struct Showing;

    void OnSceneStart() override;
    void OnFrame() override;
    void OnDisable() override { BreakOff(); }
    bool RollForFirst(bool isLast);
    bool PutBonesIn(engine::SceneObject& target);
    bool StartFilm(engine::Vec3 pointHit, engine::Vec3 pointPartHit);
    void Prepare(float seconds);
    void Impact(float seconds);
    void SprayBlood();
    void SlowDown();
    void OpenBody(float radius);
    void Finish();
    void BreakOff();
    void Restore();

    const ConfigXraySlowmotionMissionRecord* configXray = nullptr;
    bool isRunning = false, CheckedFirstZombie = false;
    float LastTimeAfterStartSlowXray = 0, TimeStartMission = 0;
    std::int64_t committedIn = 0;  // the frame
    std::unique_ptr<Showing> showing;
};

}  // namespace Orvale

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

// The kill-cam: a killing shot is filmed in slow motion until it breaks a bone. This class decides which kill
// is filmed, slows the time, makes the body transparent over the bone, and restores everything at the end.
// The flight of the bullet and the camera is the work of LastShotAction.
class CameraSlowMotion : public ManualSingletonMono<CameraSlowMotion> {
    DESCRIBED(engine::Component)
public:
    CameraSlowMotion();
    ~CameraSlowMotion() override;

    static bool IsRunning() { return instance() && instance()->isRunning; }
    void Reset();  // for a new battle

    // ---- The code of a killed enemy calls these: first CanTriggerToUseSlowMotion, then BeginFor, and in the
    // next frame either StartSlowMotion or Cancel. `destroyed` and `total` are the numbers of dead and of all
    // enemies in the battle. CanTriggerToUseSlowMotion decides at random, so ask it only once for a kill.
    bool CanTriggerToUseSlowMotion(Orvale::ZombieBase& zombie, int destroyed, int total);
    void BeginFor(Orvale::ZombieBase& zombie);
    void Cancel();  // films nothing, but calls the listeners of both events
    // Calls `onComplete` at the end of the film, or at once if there is no bone for the part or no film for
    // the shot. If the player leaves the battle before, or the enemy vanishes, `onComplete` is never called.
    // The bullet flies to `pointHit`. A film without a flight, for example that of a laser, looks at
    // `pointPartHit` instead. `target` is the object of the part that was hit. `skins` become transparent.
    void StartSlowMotion(PlayerController& player, Orvale::ZombieBase& zombie, engine::SceneObject& target,
                         const std::vector<engine::Ref<engine::Solids>>& skins, ZombiePart part,
                         engine::Vec3 pointHit, engine::Vec3 pointPartHit, std::function<void()> onComplete);
    void SkipToEnd();  // also calls `onComplete` and the listeners of both events

    bool LastShot100 = false;                    // for developers: every kill that can be filmed is filmed
    engine::Ref<Orvale::ZombieBase> ZombieBase;  // the enemy whose death is filmed
    ZombiePart Part = ZombiePart::None;
    engine::Vec3 HitPoint;                 // where the bone breaks
    engine::Ref<engine::SceneObject> Hit;  // an object at HitPoint, which moves with the part that was hit
    // The impact of the bullet, and the end of the kill-cam. Each listener is called once and then removed.
    engine::Event<> HitCommand, OnCompleteCommand;

private:
    struct Showing;

    void OnSceneStart() override;
    void OnFrame() override;
    void OnDisable() override { BreakOff(); }
    bool RollForFirst(bool isLast);
    // The source explains these steps of a kill-cam under "The course of a kill-cam".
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
    bool isRunning = false;           // from BeginFor to the end
    bool CheckedFirstZombie = false;  // whether this battle has had its first kill-cam
    // The time of the last kill-cam (at first that of the battle's start), and the time of the battle's
    // start.
    float LastTimeAfterStartSlowXray = 0, TimeStartMission = 0;
    std::int64_t committedIn = 0;      // the frame in which BeginFor was called
    std::unique_ptr<Showing> showing;  // absent until StartSlowMotion
};

}  // namespace Orvale

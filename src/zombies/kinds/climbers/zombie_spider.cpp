#include "zombies/kinds/climbers/surface_walker.h"

#include "config/tables/enemies/config_zombie.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/line.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/walking.h"
#include "zombies/kinds/returning_shot.h"

namespace Orvale {

using engine::Random, engine::Rotation;

// The web that a spider shoots at the player.
class SpiderWeb final : public ReturningShot {
    DESCRIBED(ReturningShot)
};
DESCRIBE(SpiderWeb)

// The spider shoots webs at the player when it has reached the end of its route, or hangs upside down from a
// ceiling. At level 2 it then also lets itself down on a thread. Between two shots it goes down or up the
// thread.
class ZombieSpider final : public SurfaceWalker {
    DESCRIBED(SurfaceWalker)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        StartHangingPos = EndHangingPos = {};
        HideThread();
        return SurfaceWalker::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    void SetMyState(MyState state) override {
        if (state == myState) return;
        SurfaceWalker::SetMyState(state);
        constexpr float kClipOnSurface = 0, kClipOnThread = 1;
        SetFloat(DAnimParam::AttackType, state == MyState::Hanging ? kClipOnThread : kClipOnSurface);
        if (state != MyState::Hanging) return;
        SetBool(DAnimParam::IsHanging, true);
        SetBool(DAnimParam::IsCanAttack, false);
        EnableShadow(false);
        SetAgentEnable(false);
    }

    // Without a route the spider stays at its height.
    Vec3 GetDestination() override {
        if (!Destinations.empty()) return SurfaceWalker::GetDestination();
        const Vec3 goal = WayPointPath ? GetTargetPosition() : DesPosition;
        return {goal.x, Position().y, goal.z};
    }
    float GetAttackRange() override { return zombieConfig->AttackRange; }
    // Below a ceiling, the spider attacks from any point of its route, and elsewhere only from the end.
    bool IsTargetReached(bool raycast) override {
        constexpr float kArrived = 0.2f;                      // metres
        const bool isUpsideDown = Object().Up().y <= -0.85f;  // at most 32 degrees from straight down
        const bool isOnItsWay = Destinations.size() > 1 ||
                                (!Destinations.empty() && Distance(Position(), DesPosition) > kArrived);
        return (isUpsideDown || !isOnItsWay) && SurfaceWalker::IsTargetReached(raycast);
    }
    // Stepping back from the player would take the spider off its route or its thread.
    void OnNearTargetOffset(Vec3 offset) override {
        if (Destinations.empty() && myState == MyState::OnNavmesh) SurfaceWalker::OnNearTargetOffset(offset);
    }
    void PushBack(Vec3 dir, float force) override {
        if (myState == MyState::OnNavmesh) SurfaceWalker::PushBack(dir, force);
    }
    void AttackObstacle(ObstacleBase&) override {}  // the spider attacks no obstacles

    // ---- Its web. While the spider hangs, it shoots once at each end of its thread (OnSpiderHanging),
    // however long ago the last shot was.
    void CheckAttackSpeed() override {
        if (myState != MyState::Hanging) SurfaceWalker::CheckAttackSpeed();
    }
    void ActiveEffectAttackDone() {  // shoots a web
        spiderWeb->Play(*this, headPart->Position(), *GetTarget());
        Sound(EffectID::spiderAttack, /*addPitch=*/Random::Range(-0.1f, 0.3f));
    }
    void AttackDone() override {  // called when the web hits the target
        SurfaceWalker::AttackDone();
        Sound(EffectID::spiderWeb, /*addPitch=*/Random::Range(-0.1f, 0.1f));
    }
    void EndAttack() {  // after its first shot, a spider of level 2 lets itself down
        if (LevelState == 2 && HasRoomBelow()) SetMyState(MyState::Hanging);
    }

    // ---- Its thread. StartHanging begins the way down, or up again, and returns how many seconds this
    // takes.
    float StartHanging() {
        SetMyState(MyState::Hanging);
        Sound(EffectID::spiderDrop, /*addPitch=*/Random::Range(-0.1f, 0.3f));
        if (StartHangingPos == EndHangingPos) {  // there is no thread yet
            spiderSilkWeb->SetActive(true);
            StartHangingPos = Position();
            EndHangingPos = Position() - Vec3::Up() * HangingLength;
        }
        isDown = Distance(Position(), StartHangingPos) < Distance(Position(), EndHangingPos);
        return AttackSpeed() / 1000;  // `attackSpeed` of its row, which is a time in milliseconds
    }
    // Moves the spider along the thread. `counter` of the `totalTime` seconds for this way have passed.
    void Hanging(float counter, float totalTime) {
        const Rotation headFirst = Rotation::Look(-Vec3::Up(), GetHorizontalDir(GetTargetPosition()));
        const float share = engine::Clamp01(counter / totalTime);
        Object().SetPlace(Lerp(StartHangingPos, EndHangingPos, isDown ? share : 1 - share),
                          Lerp(Turn(), headFirst, engine::Clamp01(counter)));
        // The thread runs behind the spider's back, so that it doesn't go through the body.
        const Vec3 back = Object().Up() * 0.2f, forward = Object().Forward();
        spiderSilkWeb->SetPosition(StartHangingPos + back);
        spiderSilk->SetPoints({StartHangingPos + back + forward * alpha, Position() + back + forward * 0.2f});
    }

    engine::Ref<SpiderWeb> spiderWeb;
    engine::Ref<engine::Line> spiderSilk;
    ObjectRef spiderSilkWeb;  // where the thread begins
    float HangingLength = 2;  // metres of thread
    float alpha = 0.5f;  // metres by which the upper end of the thread is moved towards the spider's front

private:
    void DeadEffect() override {
        if (myState == MyState::OnNavmesh) Splatter();
        HideThread();
    }
    void OnDestroy() override {
        if (spiderWeb) spiderWeb->Object().Destroy();  // a flying web isn't the spider's child
        SurfaceWalker::OnDestroy();
    }
    void HideThread() {
        spiderSilkWeb->SetActive(false);
        spiderSilk->SetPoints({Position(), Position()});
    }
    bool HasRoomBelow() const {  // whether the whole thread fits between the spider and the ground
        return !engine::Physics::Raycast(Position() + Vec3::Up() * 0.1f, -Vec3::Up(), HangingLength,
                                         engine::LayerMask::Of(DLayer::Ground));
    }

    Vec3 StartHangingPos, EndHangingPos;  // the ends of the thread, the upper first; equal without a thread
    bool isDown = false;                  // whether the spider is on its way down
};
DESCRIBE(ZombieSpider, spiderWeb, spiderSilk, spiderSilkWeb, HangingLength, alpha)

class OnSpiderAttack : public ZombieStateBehaviour<ZombieSpider> {
    DESCRIBED(engine::StateBehaviour)
    static constexpr float kShoots = 0.17f;  // the moment of the shot, as a part of the clip
    void Enter() override {
        zombie->ResetAttackTimer();
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::IsCanAttack, false);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= kShoots)) zombie->ActiveEffectAttackDone();
    }
    void Exit() override { zombie->EndAttack(); }
};
DESCRIBE(OnSpiderAttack)

// One way along the thread, down or up. At its end the spider may shoot.
class OnSpiderHanging : public ZombieStateBehaviour<ZombieSpider> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        totalTime = zombie->StartHanging();
        counter = 0;
    }
    void Frame(float) override {
        counter += engine::Time::Delta() * animator->Speed();
        zombie->Hanging(counter, totalTime);
        if (moment.ComesNow(counter >= totalTime)) zombie->SetBool(DAnimParam::IsCanAttack, true);
    }

    float totalTime = 0, counter = 0;  // seconds
};
DESCRIBE(OnSpiderHanging)

}  // namespace Orvale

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

class SpiderWeb final : public ReturningShot {
    DESCRIBED(ReturningShot)
};
DESCRIBE(SpiderWeb)

// Shoots webs from the end of its route, or from a ceiling. At level 2 it goes down and up its thread between
// two shots.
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
        SetFloat(DAnimParam::AttackType, state == MyState::Hanging ? 1 : 0);
        if (state != MyState::Hanging) return;
        SetBool(DAnimParam::IsHanging, true);
        SetBool(DAnimParam::IsCanAttack, false);
        EnableShadow(false);
        SetAgentEnable(false);
    }

    Vec3 GetDestination() override {
        if (!Destinations.empty()) return SurfaceWalker::GetDestination();
        const Vec3 goal = WayPointPath ? GetTargetPosition() : DesPosition;
        return {goal.x, Position().y, goal.z};
    }
    float GetAttackRange() override { return zombieConfig->AttackRange; }
    bool IsTargetReached(bool raycast) override {
        const bool isUpsideDown = Object().Up().y <= -0.85f;
        const bool isOnItsWay =
            Destinations.size() > 1 || (!Destinations.empty() && Distance(Position(), DesPosition) > 0.2f);
        return (isUpsideDown || !isOnItsWay) && SurfaceWalker::IsTargetReached(raycast);
    }
    // Backing away would take it off its route or its thread.
    void OnNearTargetOffset(Vec3 offset) override {
        if (Destinations.empty() && myState == MyState::OnNavmesh) SurfaceWalker::OnNearTargetOffset(offset);
    }
    void PushBack(Vec3 dir, float force) override {
        if (myState == MyState::OnNavmesh) SurfaceWalker::PushBack(dir, force);
    }
    void AttackObstacle(ObstacleBase&) override {}

    // ---- Its web
    void CheckAttackSpeed() override {
        if (myState != MyState::Hanging) SurfaceWalker::CheckAttackSpeed();
    }
    void ActiveEffectAttackDone() {
        spiderWeb->Play(*this, headPart->Position(), *GetTarget());
        Sound(EffectID::spiderAttack, Random::Range(-0.1f, 0.3f));
    }
    void AttackDone() override {
        SurfaceWalker::AttackDone();
        Sound(EffectID::spiderWeb, Random::Range(-0.1f, 0.1f));
    }
    void EndAttack() {
        if (LevelState == 2 && HasRoomBelow()) SetMyState(MyState::Hanging);
    }

    // ---- Its thread. StartHanging gives the seconds of one way.
    float StartHanging() {
        SetMyState(MyState::Hanging);
        Sound(EffectID::spiderDrop, Random::Range(-0.1f, 0.3f));
        if (StartHangingPos == EndHangingPos) {
            spiderSilkWeb->SetActive(true);
            StartHangingPos = Position();
            EndHangingPos = Position() - Vec3::Up() * HangingLength;
        }
        isDown = Distance(Position(), StartHangingPos) < Distance(Position(), EndHangingPos);
        return AttackSpeed() / 1000;
    }
    void Hanging(float counter, float totalTime) {
        const Rotation headFirst = Rotation::Look(-Vec3::Up(), GetHorizontalDir(GetTargetPosition()));
        const float share = engine::Clamp01(counter / totalTime);
        Object().SetPlace(Lerp(StartHangingPos, EndHangingPos, isDown ? share : 1 - share),
                          Lerp(Turn(), headFirst, engine::Clamp01(counter)));
        const Vec3 back = Object().Up() * 0.2f, forward = Object().Forward();
        spiderSilkWeb->SetPosition(StartHangingPos + back);
        spiderSilk->SetPoints({StartHangingPos + back + forward * alpha, Position() + back + forward * 0.2f});
    }

    engine::Ref<SpiderWeb> spiderWeb;
    engine::Ref<engine::Line> spiderSilk;
    ObjectRef spiderSilkWeb;  // where the thread begins
    float HangingLength = 2, alpha = 0.5f;

private:
    void DeadEffect() override {
        if (myState == MyState::OnNavmesh) Splatter();
        HideThread();
    }
    void OnDestroy() override {
        if (spiderWeb) spiderWeb->Object().Destroy();  // in flight it isn't below its owner's object
        SurfaceWalker::OnDestroy();
    }
    void HideThread() {
        spiderSilkWeb->SetActive(false);
        spiderSilk->SetPoints({Position(), Position()});
    }
    bool HasRoomBelow() const {
        return !engine::Physics::Raycast(Position() + Vec3::Up() * 0.1f, -Vec3::Up(), HangingLength,
                                         engine::LayerMask::Of(DLayer::Ground));
    }

    Vec3 StartHangingPos, EndHangingPos;
    bool isDown = false;
};
DESCRIBE(ZombieSpider, spiderWeb, spiderSilk, spiderSilkWeb, HangingLength, alpha)

class OnSpiderAttack : public ZombieStateBehaviour<ZombieSpider> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetAttackTimer();
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::IsCanAttack, false);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= 0.17f)) zombie->ActiveEffectAttackDone();
    }
    void Exit() override { zombie->EndAttack(); }
};
DESCRIBE(OnSpiderAttack)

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

    float totalTime = 0, counter = 0;
};
DESCRIBE(OnSpiderHanging)

}  // namespace Orvale

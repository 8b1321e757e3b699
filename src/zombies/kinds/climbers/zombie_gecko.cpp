#include "zombies/kinds/climbers/surface_walker.h"

#include <array>
#include <optional>

#include "battle/level/zombie_destination_limit.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

// Hardly to be seen until it is hit, or lashes out with its tongue.
class ZombieGecko final : public SurfaceWalker {
    DESCRIBED(SurfaceWalker)
public:
    static constexpr float AttackRange = ZombieDestinationLimit::kGeckoRange, visibleValue = 0;

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = SurfaceWalker::StartAction(zombieID, appType, pos, index, zombieRotate);
        curFadeVelocity = 0;
        UpdateFade(desFade = curFade = LevelsFade());
        counterHideHPBar.reset();
        MyEnableShadow(false);
        return hasStarted;
    }

    void SetMyState(MyState state) override {
        if (state == myState) return;
        const bool staysInReach = myState == MyState::Attack && IsTargetReached(false);
        SurfaceWalker::SetMyState(state);
        if (staysInReach) SetAgentIsStopped(true);
        if (state != MyState::Attack) return;
        MyEnableShadow(true);
        desFade = visibleValue;
    }

    void SetAction(const std::string& strAction) override {
        SurfaceWalker::SetAction(strAction);
        EndRouteAtPlayer();
    }
    Vec3 ShuffledDestination() override {
        FindTargetPlayer();
        return ZombieDestinationLimit::Instance()->ShuffledGeckoDestination(*NewAgent);
    }
    float GetAttackRange() override { return AttackRange; }
    void OnNearTargetOffset(Vec3) override {}

    // ---- Its tongue
    void OnAttack() {
        const float distance = Distance(TongueBone->Position(), GetTargetPosition());
        const engine::Vec2 near = TongueRotAdditionalMaps.at(0), far = TongueRotAdditionalMaps.at(1);
        random = engine::LerpUnclamped(near.y, far.y, (distance - near.x) / (far.x - near.x));
        tongueBoneScale = distance / alphaDistance;
        randomPosTarget = engine::Random::InsideUnitSphere() * 0.2f;
        SetMyState(MyState::Attack);
    }
    void OnAttackDone() { SetMyState(MyState::OnNavmesh); }
    engine::Vec2 SetAnimAttack() override {
        SetAgentIsStopped(true);
        return {0.1f, 0};
    }

    // ---- Being seen
    void EnableShadow(bool) override {}
    void MyEnableShadow(bool value) { SurfaceWalker::EnableShadow(value); }
    bool SubTotalHP(double damage) override {
        constexpr float kFlash = 0.4f;  // seconds
        counterHideHPBar = TimeHideHPBar;
        if (UsingNormalTex()) SetTexture({}, 0, kFlash);
        return SurfaceWalker::SubTotalHP(damage);
    }
    void SetTexture(const engine::Ref<engine::Picture>& tex, float shininess,
                    float timeBackToNormal) override {
        SurfaceWalker::SetTexture(tex, shininess, timeBackToNormal);
        desFade = visibleValue;
    }
    void SetNormalTex() override {
        SurfaceWalker::SetNormalTex();
        desFade = myState == MyState::Attack ? visibleValue : LevelsFade();
    }

    ObjectRef HeadBone, TongueBone;
    float alphaDistance = 5;                            // the tongue's length at scale 1
    std::vector<engine::Vec2> TongueRotAdditionalMaps;  // two distances, each with the roll of its head
    std::vector<float> FadeByLevels{0};
    float TimeHideHPBar = 1;

private:
    void UpdateMyState() override {
        SurfaceWalker::UpdateMyState();
        if (myState != MyState::Attack) UpdateShowHideHPBar();
        UpdateFade(curFade = engine::SmoothDamp(curFade, desFade, curFadeVelocity, 0.1f, engine::kInfinity,
                                                engine::Time::Delta()));
    }
    void LateUpdateMyState() override {
        if (myState != MyState::Attack) return SurfaceWalker::LateUpdateMyState();
        const Vec3 aim = GetTargetPosition() + randomPosTarget - HeadBone->Position();
        HeadBone->SetTurn(engine::Rotation::Look(aim, Object().Up()) * engine::Rotation::Euler(0, 0, random));
        TongueBone->SetLocalScale({1, 1, tongueBoneScale});
    }
    void DeadEffect() override { Splatter(); }

    float LevelsFade() const {
        return FadeByLevels.at(
            zbLevel >= 1 && zbLevel <= std::ssize(FadeByLevels) ? static_cast<std::size_t>(zbLevel - 1) : 0);
    }
    void UpdateFade(float value) { SetMatProperty("_Fade", value < 0.01f ? 0 : value); }
    void UpdateShowHideHPBar() {
        if (!counterHideHPBar || desFade <= 0 || !UsingNormalTex() ||
            (*counterHideHPBar -= engine::Time::Delta()) > 0)
            return;
        counterHideHPBar.reset();
        EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), true);
        SetMatProperty("_Burned", 0);
    }

    float desFade = 0, curFade = 0, curFadeVelocity = 0;
    float tongueBoneScale = 0, random = 0;
    Vec3 randomPosTarget;
    std::optional<float> counterHideHPBar;
};
DESCRIBE(ZombieGecko, HeadBone, TongueBone, alphaDistance, TongueRotAdditionalMaps, FadeByLevels,
         TimeHideHPBar)

class OnGeckoAttack : public ZombieStateBehaviour<ZombieGecko> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->OnAttack();
        zombie->ResetAttackTimer();
        lands = zombie->SetAnimAttack().x;
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= lands)) zombie->AttackDone(true);
    }
    void Exit() override { zombie->OnAttackDone(); }

    float lands = 0;
};
DESCRIBE(OnGeckoAttack)

}  // namespace Orvale

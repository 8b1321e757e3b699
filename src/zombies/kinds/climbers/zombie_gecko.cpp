#include "zombies/kinds/climbers/surface_walker.h"

#include <array>
#include <optional>

#include "battle/level/zombie_destination_limit.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

// The gecko is almost transparent. It becomes visible when it is hit, and while it attacks. It attacks from
// four metres away by shooting out its tongue.
class ZombieGecko final : public SurfaceWalker {
    DESCRIBED(SurfaceWalker)
public:
    static constexpr float AttackRange = ZombieDestinationLimit::kGeckoRange;
    static constexpr float visibleValue = 0;  // the fade of a visible gecko; 1 would hide it completely

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = SurfaceWalker::StartAction(zombieID, appType, pos, index, zombieRotate);
        curFadeVelocity = 0;
        curFade = LevelsFade();
        desFade = curFade;
        UpdateFade(curFade);
        counterHideHPBar.reset();
        MyEnableShadow(false);
        return hasStarted;
    }

    void SetMyState(MyState state) override {
        if (state == myState) return;
        // After an attack the gecko stays where it is if its tongue still reaches the player.
        const bool staysInReach = myState == MyState::Attack && IsTargetReached(/*raycast=*/false);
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
    Vec3 ShuffledDestination() override {  // a random place on a wall from which the gecko can attack
        FindTargetPlayer();
        return ZombieDestinationLimit::Instance()->ShuffledGeckoDestination(*NewAgent);
    }
    float GetAttackRange() override { return AttackRange; }
    // Other enemies step back when they are too near to the player. The gecko doesn't.
    void OnNearTargetOffset(Vec3) override {}

    // ---- The tongue. An attack chooses how far the tongue stretches and where it hits. LateUpdateMyState
    // then holds head and tongue like this until the attack is over.
    void OnAttack() {
        constexpr float kFarthestMiss = 0.2f;  // metres between the target's middle and the place that is hit
        const float distance = Distance(TongueBone->Position(), GetTargetPosition());
        // How far the head rolls depends on the distance. Two pairs of distance and degrees define a line.
        const engine::Vec2 near = TongueRotAdditionalMaps.at(0), far = TongueRotAdditionalMaps.at(1);
        const float shareOfWay = (distance - near.x) / (far.x - near.x);
        random = engine::LerpUnclamped(near.y, far.y, shareOfWay);
        tongueBoneScale = distance / alphaDistance;
        randomPosTarget = engine::Random::InsideUnitSphere() * kFarthestMiss;
        SetMyState(MyState::Attack);
    }
    void OnAttackDone() { SetMyState(MyState::OnNavmesh); }
    engine::Vec2 SetAnimAttack() override {
        constexpr float kHit = 0.1f, kNoSecondHit = 0;  // parts of the clip
        SetAgentIsStopped(true);
        return {kHit, kNoSecondHit};
    }

    // ---- Being seen. A transparent gecko has no shadow, so only this class switches the shadow, by
    // MyEnableShadow. Calls of EnableShadow from elsewhere are ignored.
    void EnableShadow(bool) override {}
    void MyEnableShadow(bool value) { SurfaceWalker::EnableShadow(value); }
    // Takes health, and lets the gecko flash. SetTexture makes it visible until the flash ends and
    // SetNormalTex is called. UsingNormalTex() is false while it still flashes from the hit before.
    bool SubTotalHP(double damage) override {
        constexpr float kFlash = 0.4f;  // seconds
        counterHideHPBar = TimeHideHPBar;
        if (UsingNormalTex()) SetTexture({}, /*shininess=*/0, kFlash);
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
    float alphaDistance = 5;  // metres; the length of the tongue at scale 1
    // Two pairs: a distance to the target in metres, and how many degrees the head rolls at this distance.
    std::vector<engine::Vec2> TongueRotAdditionalMaps;
    std::vector<float> FadeByLevels{0};  // for each level how transparent the gecko is, from 0 to 1
    float TimeHideHPBar = 1;             // seconds from the last hit until the health bar vanishes

private:
    void UpdateMyState() override {
        SurfaceWalker::UpdateMyState();
        if (myState != MyState::Attack) UpdateShowHideHPBar();
        constexpr float kFadeTime = 0.1f;  // seconds
        curFade = engine::SmoothDamp(curFade, desFade, curFadeVelocity, kFadeTime, engine::kInfinity,
                                     engine::Time::Delta());
        UpdateFade(curFade);
    }
    void LateUpdateMyState() override {
        if (myState != MyState::Attack) return SurfaceWalker::LateUpdateMyState();
        const Vec3 aim = GetTargetPosition() + randomPosTarget - HeadBone->Position();
        HeadBone->SetTurn(engine::Rotation::Look(aim, Object().Up()) * engine::Rotation::Euler(0, 0, random));
        TongueBone->SetLocalScale({1, 1, tongueBoneScale});
    }
    void DeadEffect() override { Splatter(); }

    float LevelsFade() const {
        const bool hasOwnFade = zbLevel >= 1 && zbLevel <= std::ssize(FadeByLevels);
        return FadeByLevels.at(hasOwnFade ? static_cast<std::size_t>(zbLevel - 1) : 0);
    }
    void UpdateFade(float value) {
        constexpr float kAsGoodAsVisible = 0.01f;  // a smooth change never quite reaches 0
        SetMatProperty("_Fade", value < kAsGoodAsVisible ? 0 : value);
    }
    // A health bar and burnt skin would give the gecko away. So both vanish some time after the last hit.
    void UpdateShowHideHPBar() {
        if (!counterHideHPBar || desFade <= 0 || !UsingNormalTex()) return;
        *counterHideHPBar -= engine::Time::Delta();
        if (*counterHideHPBar > 0) return;
        counterHideHPBar.reset();
        EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), /*force=*/true);
        SetMatProperty("_Burned", 0);
    }

    float desFade = 0, curFade = 0;         // from 0 (visible) to 1; `curFade` approaches `desFade`
    float curFadeVelocity = 0;              // SmoothDamp keeps its speed here
    float tongueBoneScale = 0;              // the length of the tongue in this attack; see alphaDistance
    float random = 0;                       // not random: the degrees that the head rolls in this attack
    Vec3 randomPosTarget;                   // metres from the target to the place that the tongue hits
    std::optional<float> counterHideHPBar;  // seconds until the health bar vanishes; empty if none is shown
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
        if (moment.ComesNow(progress >= lands)) zombie->AttackDone(/*isAttackFisrt=*/true);  // the only hit
    }
    void Exit() override { zombie->OnAttackDone(); }

    float lands = 0;  // the moment of the hit, as a part of the clip
};
DESCRIBE(OnGeckoAttack)

}  // namespace Orvale

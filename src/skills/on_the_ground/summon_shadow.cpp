#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// A shadow rises behind the enemy who was hit. It stuns all enemies on the field, and then strikes all of
// them four times. Its animation says when each blow falls.
class SummonShadow : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int kBlows = 4;

    void AttackDone() { ++blowsDue; }  // the animation calls this at the moment of each blow

    Routine<> Live() override {
        constexpr float kDepth = 2, kRiseSpeed = 5;          // metres, and metres a second
        constexpr float kUntilStun = 0.6f, kFadesAfter = 2;  // seconds
        constexpr float kLastBlow = 10;                      // times the gun's damage, for the last blow
        blowsDue = 0;
        isSucked = false;
        figure->SetActive(true);
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        for (float height = -kDepth; height < 0; height += kRiseSpeed * Time::Delta()) {
            figure->SetLocalPosition({0, height, 0});
            co_await NextFrame();
        }
        co_await Seconds(kUntilStun);
        std::vector<ZombieHandle> stunned;
        for (const auto& enemy : Targets::All()) {
            stunned.push_back(enemy);
            Hold(*enemy, {.kind = Hold::Stun});
        }
        DamageType type;  // GetDamage sets this, but the blows keep the skill's own type
        for (int blow = 1; blow <= kBlows; ++blow) {
            co_await Until([this] { return blowsDue > 0; });
            --blowsDue;
            isSucked = true;
            // The first blow belongs to the clip in which the shadow appears. AttackMelee2 to AttackMelee4
            // bring the other three, and in AttackMelee5 the shadow vanishes.
            Get<Animator>()->CrossFade("AttackMelee" + std::to_string(blow + 1), /*seconds=*/0.25f);
            const bool isLast = blow == kBlows;
            Effect::Play(isLast ? explosionEffect : attackEffect, Position());
            launch->player->CameraGrenadesExplose();  // only shakes the view
            launch->damage =
                launch->Gun().GetDamage(type) * (isLast ? kLastBlow : launch->gunSkills.summonShadowDmgRate);
            for (const ZombieHandle& enemy : stunned)
                if (enemy.IsAlive()) Hit(*enemy);
        }
        co_await Seconds(kFadesAfter);
    }
    // From the first blow on, stunned enemies glide towards the shadow at 1 m a second. Walls stop them.
    void OnFrame() override {
        constexpr float kReach = 30;                   // metres
        constexpr float kNearSquared = 1.5f;           // square metres, so enemies within 1.2 m stay in place
        constexpr float kKnee = 0.5f, kToWall = 0.3f;  // metres over the ground, and in front of the enemy
        if (!isSucked) return;
        for (const auto& enemy : Targets::InDisc(Position(), kReach)) {
            const Vec3 way = (Position() - enemy->Position()).Flat();
            const Vec3 knee = enemy->Position() + Vec3::Up() * kKnee;
            if (way.SquaredLength() > kNearSquared && Targets::CanHold(*enemy) &&
                Holds::Has(*enemy, Hold::Stun) &&
                !Physics::Raycast(knee, way, kToWall, DDefine::WallLayerMask))
                Holds::Drag(*enemy, way.Normalized() * Time::Delta());
        }
    }
    int blowsDue = 0;       // blows that the animation has reached and that have not struck yet
    bool isSucked = false;  // whether enemies are drawn in
    Ref<SceneObject> figure;
    TemplateRef attackEffect, explosionEffect;
};
DESCRIBE(SummonShadow, figure, attackEffect, explosionEffect, AttackDone)

}  // namespace Orvale

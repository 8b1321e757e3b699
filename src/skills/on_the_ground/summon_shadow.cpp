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

// Rises behind an enemy, binds all, and strikes all four times, each time that its clip says so.
class SummonShadow : public SkillItem {
    DESCRIBED(SkillItem)
    void AttackDone() { ++due; }

    Routine<> Live() override {
        due = 0;
        isSucked = false;
        figure->SetActive(true);
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        for (float height = -2; height < 0; height += 5 * Time::Delta()) {
            figure->SetLocalPosition({0, height, 0});
            co_await NextFrame();
        }
        co_await Seconds(0.6f);
        std::vector<ZombieHandle> bound;
        for (const auto& enemy : Targets::All()) {
            bound.push_back(enemy);
            Hold(*enemy, {});
        }
        DamageType type;
        for (int attack = 1; attack <= 4; ++attack) {
            co_await Until([this] { return due > 0; });
            --due;
            isSucked = true;
            Get<Animator>()->CrossFade("AttackMelee" + std::to_string(attack + 1), 0.25f);
            const bool isLast = attack == 4;
            Effect::Play(isLast ? explosionEffect : attackEffect, Position());
            launch->player->CameraGrenadesExplose();
            launch->damage = launch->Gun().GetDamage(type) * (isLast ? 10 : launch->skin.summonShadowDmgRate);
            for (const ZombieHandle& enemy : bound)
                if (enemy.IsAlive()) Hit(*enemy);
        }
        co_await Seconds(2);
    }
    // From its first blow on, but not through a wall.
    void OnFrame() override {
        if (!isSucked) return;
        for (const auto& enemy : Targets::InDisc(Position(), 30)) {
            const Vec3 way = (Position() - enemy->Position()).Flat();
            if (way.SquaredLength() > 1.5f && Targets::CanHold(*enemy) && Holds::Has(*enemy, Hold::Stun) &&
                !Physics::Raycast(enemy->Position() + Vec3::Up() * 0.5f, way, 0.3f, DDefine::WallLayerMask))
                Holds::Drag(*enemy, way.Normalized() * Time::Delta());
        }
    }
    int due = 0;
    bool isSucked = false;
    Ref<SceneObject> figure;
    TemplateRef attackEffect, explosionEffect;
};
DESCRIBE(SummonShadow, figure, attackEffect, explosionEffect, AttackDone)

}  // namespace Orvale

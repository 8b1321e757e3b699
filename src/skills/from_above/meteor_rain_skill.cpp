// Gates open in the sky above the enemy who was hit. A stone falls out of each gate, and strikes everybody
// around the place where it lands.

#include <algorithm>

#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A gate and its stone.
class MeteorStone : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(Vec3 place, float seconds) {
        landingPos = place;
        delay = seconds;
    }

private:
    Routine<> Live() override {
        constexpr float kOpens = 0.25f;                // seconds from the gate's appearance to the stone's
        constexpr float kSlowest = 17, kFastest = 20;  // metres a second, at first
        constexpr float kGains = 3;                    // the stone's acceleration, see Flight::gains
        const Vec3 start = Position();
        view->SetActive(false);
        co_await Seconds(delay);
        Effect::Play(gate, start, Rotation::Look(launch->player->Position() - start));
        co_await Seconds(kOpens);
        view->SetActive(true);
        co_await Fly(landingPos,
                     {.speed = Random::Range(kSlowest, kFastest), .gains = kGains, .touchRadius = 0.3f});
        Explode();
    }

    void Explode() const {
        constexpr float kReach = 5.5f;  // metres
        // The search for the ground begins 1.5 metres above the stone and ends half a metre below it.
        constexpr float kAbove = 1.5f, kDeep = 2;
        constexpr float kPush = 140;  // pushes enemies by 1.4 metres
        const Vec3 place = Position();
        const auto ground =
            Physics::Raycast(place + Vec3::Up() * kAbove, -Vec3::Up(), kDeep, DDefine::WallLayerMask);
        Effect::Play(ground ? explosionFx : explosionInAir, ground ? ground->point : place);
        if (launch->player->IsMain()) launch->player->CameraGrenadesExplose();  // shakes the camera
        for (const auto& enemy : Targets::InDisc(place, kReach)) {
            Hit(*enemy);
            if (!enemy->isDead()) Holds::Push(*enemy, (enemy->Position() - place).Flat().Normalized(), kPush);
        }
    }

    Ref<SceneObject> view;
    TemplateRef gate, explosionFx, explosionInAir;
    Vec3 landingPos;
    float delay = 0;  // seconds until the gate opens
};
DESCRIBE(MeteorStone, view, gate, explosionFx, explosionInAir)

struct MeteorRainSkillSet {
    DESCRIBED_RECORD()
    int NumOfStone = 9;  // stones, each with its gate
};
DESCRIBE(MeteorRainSkillSet, NumOfStone)

// The skill only starts at a boss, or if other enemies are within 8 metres (see CrowdSkill).
class MeteorRainSkill : public CrowdSkill<SkillFamily<DamageType::MeteorRain, MeteorRainSkillSet>, 8> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        // Metres from the enemy's head to the gates. Classic walkers are the older kinds of walking enemies.
        constexpr float kOverHead = 8, kOverClassicWalker = 11;
        constexpr float kGateSpread = 6, kLandingSpread = 5;  // metres
        constexpr float kFirstAfter = 1;                      // seconds
        // Seconds between two landings. Each of them flashes, and the screen may flash at most three times a
        // second.
        constexpr float kLeastBetween = 0.35f;
        ZombieBase& target = *hit.zombie;
        // `launch` takes over the damage of the next hit. The copy keeps the damage of this one.
        const auto rain = std::make_shared<SkillLaunch>(*launch);
        rain->damage *= manager.GetDmgRate(DamageType());  // the factor of the gun's skin
        const Vec3 toPlayer = (player->Position() - target.Position()).Flat().Normalized();
        const float height = target.IsWalkingKind() ? kOverClassicWalker : kOverHead;
        // The gates are a metre nearer to the player than the enemy is.
        const Vec3 sky = target.HeadPosition() + toPlayer + Vec3::Up() * height;
        // The queen never leaves her place, so all stones fall exactly on her. For others, the centre is a
        // quarter of a metre nearer to the player.
        const bool isQueen = target.GetZombieType() == ZombieModel::Queen;
        const Vec3 centre =
            isQueen ? target.Position() : Targets::StandingPoint(target.Position() + toPlayer * 0.25f);
        float delay = 0, earliest = kFirstAfter;
        for (int i = 0; i < currentSkillSet.NumOfStone; ++i) {
            // Short and negative pauses are raised to kLeastBetween.
            const float randomPause = Random::Range(-0.2f, 1.0f);
            delay = std::max(delay + randomPause, earliest);
            earliest = delay + kLeastBetween;
            rain->Spawn<MeteorStone>(stonePrefab, sky + RandomAside(kGateSpread),
                                     centre + RandomAside(isQueen ? 0 : kLandingSpread), delay);
        }
    }
    static Vec3 RandomAside(float most) {
        return {Random::Range(-most, most), 0, Random::Range(-most, most)};
    }

    TemplateRef stonePrefab;
};
DESCRIBE(MeteorRainSkill, _skillSets, stonePrefab)

}  // namespace Orvale

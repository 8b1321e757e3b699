// Gates open in the sky above the enemy who was hit. Out of each a stone falls, and strikes all around where
// it lands.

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

class MeteorStone : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(Vec3 place, float seconds) { landingPos = place, delay = seconds; }

private:
    Routine<> Live() override {
        constexpr float kOpens = 0.25f;                // seconds
        constexpr float kSlowest = 17, kFastest = 20;  // metres a second
        constexpr float kGains = 3;                    // times as fast again each second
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
        constexpr float kReach = 5.5f, kAbove = 1.5f, kDeep = 2;  // metres
        constexpr float kPush = 140;                              // 100 for a metre
        const Vec3 place = Position();
        const auto ground =
            Physics::Raycast(place + Vec3::Up() * kAbove, -Vec3::Up(), kDeep, DDefine::WallLayerMask);
        Effect::Play(ground ? explosionFx : explosionInAir, ground ? ground->point : place);
        if (launch->player->IsMain()) launch->player->CameraGrenadesExplose();
        for (const auto& enemy : Targets::InDisc(place, kReach)) {
            Hit(*enemy);
            if (!enemy->isDead()) Holds::Push(*enemy, (enemy->Position() - place).Flat().Normalized(), kPush);
        }
    }

    Ref<SceneObject> view;
    TemplateRef gate, explosionFx, explosionInAir;
    Vec3 landingPos;
    float delay = 0;
};
DESCRIBE(MeteorStone, view, gate, explosionFx, explosionInAir)

struct MeteorRainSkillSet {
    DESCRIBED_RECORD()
    int NumOfStone = 9;
};
DESCRIBE(MeteorRainSkillSet, NumOfStone)

class MeteorRainSkill : public CrowdSkill<SkillFamily<DamageType::MeteorRain, MeteorRainSkillSet>, 8> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kHigh = 8, kHigher = 11, kSkySpread = 6, kStreetSpread = 5;  // metres
        constexpr float kFirstAfter = 1, kLeastBetween = 0.35f;  // seconds, as each landing flashes
        ZombieBase& target = *hit.zombie;
        const auto rain = std::make_shared<SkillLaunch>(*launch);  // each keeps the damage of its own hit
        rain->damage *= manager.GetDmgRate(DamageType());
        const Vec3 way = (player->Position() - target.Position()).Flat().Normalized();
        const Vec3 sky =
            target.HeadPosition() + way + Vec3::Up() * (target.IsWalkingKind() ? kHigher : kHigh);
        const bool isQueen = target.GetZombieType() == ZombieModel::Queen;  // she stays where she is
        const Vec3 centre =
            isQueen ? target.Position() : Targets::StandingPoint(target.Position() + way * 0.25f);
        float delay = 0, next = kFirstAfter;
        for (int i = 0; i < currentSkillSet.NumOfStone; ++i) {
            delay = std::max(delay + Random::Range(-0.2f, 1.0f), next);
            next = delay + kLeastBetween;
            rain->Spawn<MeteorStone>(stonePrefab, sky + Aside(kSkySpread),
                                     centre + Aside(isQueen ? 0 : kStreetSpread), delay);
        }
    }
    static Vec3 Aside(float most) { return {Random::Range(-most, most), 0, Random::Range(-most, most)}; }

    TemplateRef stonePrefab;
};
DESCRIBE(MeteorRainSkill, _skillSets, stonePrefab)

}  // namespace Orvale

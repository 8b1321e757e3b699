// An hourglass falls on the enemy who was hit, and strikes everybody around him. There are three kinds of
// glass, and one is chosen at random: the Judge also stuns enemies, the Executioner sometimes kills an enemy
// at once, and Death does the most damage.

#include "core/list_extensions.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBED_ENUM(FinalJudgementGlassType, int, None = 0, Judge = 1, Executioner = 2, Death = 3)

struct FinalJudgementSkillSet {
    DESCRIBED_RECORD()
    // How likely each glass is, compared with the others
    int judgeWeight = 1, executionerWeight = 1, deathWeight = 1;
};
DESCRIBE(FinalJudgementSkillSet, judgeWeight, executionerWeight, deathWeight)

class FinalJudgementGlass : public SkillItem {
    DESCRIBED(SkillItem)
    void OnGlassHitGround() { hasHitGround = true; }  // called by the clip that moves the glass

    Routine<> Live() override {
        constexpr int kKillsAtOnce = 5;  // per cent
        constexpr float kStun = 2;       // seconds
        hasHitGround = false;
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        co_await Until([this] { return hasHitGround; });
        for (const auto& enemy : Targets::InBall(Position(), _range)) {
            const bool killsAtOnce =
                GlassType == FinalJudgementGlassType::Executioner && Random::Range(0, 100) < kKillsAtOnce;
            Hit(*enemy, damageRate, {.withGunDamage = true, .kills = killsAtOnce});
            if (GlassType == FinalJudgementGlassType::Judge)
                launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = kStun});
        }
        Effect::Play(blast, Position());
        shakeCameraData.Play(launch->Gun());
        co_await Seconds(_destroyDelay);
    }
    FinalJudgementGlassType GlassType = FinalJudgementGlassType::Judge;
    float _range = 3.5f;      // metres
    float _destroyDelay = 1;  // seconds that the glass stays after its strike
    float damageRate = 5;     // in times the gun's damage
    TemplateRef blast;
    ShakeCameraData shakeCameraData;
    bool hasHitGround = false;
};
DESCRIBE(FinalJudgementGlass, GlassType, _range, _destroyDelay, damageRate, blast, shakeCameraData,
         OnGlassHitGround)

// The skill only starts at a boss, or if other enemies are within 4 metres (see CrowdSkill).
class FinalJudgementSkill
    : public CrowdSkill<SkillFamily<DamageType::FinalJudgement, FinalJudgementSkillSet>> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const std::vector<std::pair<int, TemplateRef>> glasses = {
            {currentSkillSet.judgeWeight, _judgeGlassPrefab},
            {currentSkillSet.executionerWeight, _executionerGlassPrefab},
            {currentSkillSet.deathWeight, _deathGlassPrefab}};
        const auto [weight, glass] = ListExtensions::RandomElementByWeight(
            glasses, [](const auto& entry) { return static_cast<float>(entry.first); });
        launch->Spawn<FinalJudgementGlass>(glass, Targets::StandingPoint(hit.zombie->Position()));
    }
    TemplateRef _judgeGlassPrefab, _executionerGlassPrefab, _deathGlassPrefab;
};
DESCRIBE(FinalJudgementSkill, _skillSets, _judgeGlassPrefab, _executionerGlassPrefab, _deathGlassPrefab)

}  // namespace Orvale

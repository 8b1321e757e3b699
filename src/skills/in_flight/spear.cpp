// Two spears rise in front of the player, lean back and are thrown. From each a wave runs along the ground to
// the enemy who was hit, crossing the other's, and strikes all who stand on its line.

#include <set>

#include "core/is_one_of.h"
#include "core/util/geometry.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/camera.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

class Spear : public SkillItem {
    DESCRIBED(SkillItem)
    struct Side {
        Ref<SceneObject> spear, impact;
        Vec3 start, end;  // of its flight line
        float inwards;    // +1: to the right
    };

    Routine<> Live() override {
        constexpr float kRises = 0.1f, kLeansBack = 1, kIsThrown = 2.5f, kThrow = 0.2f;
        target = launch->target;
        place = target->Position();
        Stand();
        co_await Seconds(kRises);
        for (const Side& side : sides) Tween::Move(*side.spear, side.start, 0.2f).Ease(Ease::OutQuad);
        co_await Seconds(kLeansBack - kRises);
        for (const Side& side : sides)
            Tween::TurnLocal(*side.spear, Rotation::Euler(-90 - step2Angle, 0, 0), 1.25f)
                .Ease(Ease::OutQuint);
        co_await Seconds(kIsThrown - kLeansBack);
        for (const Side& side : sides) {
            side.spear->SetTurn(Rotation::Look(place - side.start));
            Tween::Move(*side.spear, place, kThrow).Ease(Ease::InQuint);
        }
        co_await Seconds(kThrow);
        for (const Side& side : sides) side.spear->SetActive(false);
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
        launch->player->CameraGrenadesExplose();
        const RoutineHandle left = StartRoutine(RunAlongGround(0));
        co_await RunAlongGround(1);
        co_await left;
    }

    void Stand() {
        const PlayerController& player = *launch->player;
        const float size = player.isHologram ? 2 : 1;
        const auto [leftPlace, rightPlace] = DUtil::TwoPosAppearInfrontPlayer(
            player.Position() + Vec3::Up() * (size - 1), player.mainCamera->Object().Forward(), appearLen,
            appearAngle, appearHeight);
        const bool hangsHigh = target->traits->hangsHigh ||
                               IsOneOf(target->GetZombieType(), {ZombieModel::Queen, ZombieModel::Desmodus});
        SetTurn(Rotation::Look((place - player.Position()).Flat()));
        sides = {{lSpear, lImpact, leftPlace, {}, 1}, {rSpear, rImpact, rightPlace, {}, -1}};
        for (Side& side : sides) {
            const Vec3 way = place - side.start;
            side.end = side.start + way.Normalized() * std::max(way.Length() * 1.2f, 5.0f);
            side.end.y = place.y + (hangsHigh ? -2 : 2);
            side.impact->SetActive(false);
            side.spear->SetActive(true);
            side.spear->SetLocalScale(Vec3::One() * size);
            side.spear->SetPosition(side.start - Vec3::Up() * moveUpSpearOffset);
            side.spear->SetLocalTurn(Rotation::Euler(-90, 0, 0));
        }
    }

    Routine<> RunAlongGround(int number) {
        constexpr float kBehind = 2;
        const Side side = sides[number];
        const Vec3 end = sides[1 - number].end;
        const Vec3 way = (side.end - side.start).Normalized(),
                   aside = Cross(Vec3::Up(), way.Flat()).Normalized() * side.inwards;
        const DUtil::Points path = DUtil::GetImpactPoints(side.start - way * kBehind + aside * widthGroundFx,
                                                          end, DDefine::WallLayerMask);
        if (path.empty()) co_return;
        side.impact->SetPosition(path[0]);
        side.impact->SetActive(true);
        const float step = moveImpactDur / static_cast<float>(path.size());
        for (const Vec3 point : path) {
            if (const Vec3 onwards = point - side.impact->Position(); onwards.Length() > 0)
                side.impact->SetTurn(Rotation::Look(onwards));
            Tween::Move(*side.impact, point, step);
            co_await Seconds(step);
        }
        Strike(side, path.back());
    }

    void Strike(const Side& side, Vec3 end) const {
        std::set<ZombieHandle> struck;
        if (target.IsAlive()) struck.insert(target);
        for (const Vec3 to : {side.end, end, place})
            for (const auto& enemy : Targets::OnLine(side.start, to, castRadius)) struck.insert(enemy);
        for (const ZombieHandle& enemy : struck) Hit(*enemy);
    }

    void OnEnd() override {
        for (const Side& side : sides) side.impact->SetActive(false);
    }

    float appearLen = 4, appearAngle = 30, appearHeight = 0.4f, step2Angle = 45, moveImpactDur = 0.5f,
          moveUpSpearOffset = 0.5f, castRadius = 1, widthGroundFx = 1;
    Ref<SceneObject> lSpear, rSpear, lImpact, rImpact;
    std::vector<Side> sides;
    ZombieHandle target;
    Vec3 place;  // where he stood
};
DESCRIBE(Spear, appearLen, appearAngle, appearHeight, step2Angle, moveImpactDur, moveUpSpearOffset,
         castRadius, widthGroundFx, lSpear, rSpear, lImpact, rImpact)

}  // namespace Orvale

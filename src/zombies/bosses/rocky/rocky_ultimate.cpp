#include "zombies/bosses/rocky/rocky_ultimate.h"

#include "engine/core/tween.h"
#include "game/helpers/d_define.h"
#include "player/i_enemy_target.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(RockyUltimate, _impact, moveImpactDur)

void RockyUltimate::Init(IEnemyTarget* player, ZombieBase& owner, double dmg, Vec3 beginPos, Vec3 endPos) {
    _impact->SetActive(false);
    _target = player;
    _owner = owner;
    if (!player) return;
    targetObject = player->GetTransform();
    damage = dmg;
    SetTurn(engine::Rotation::Look((endPos - beginPos).Flat()));
    const Vec3 aboveGround = beginPos + Vec3::Up();
    const auto path = DUtil::GetImpactPoints(aboveGround, endPos, DDefine::WallLayerMask);
    if (!path.empty()) DoMoveImpact(path);
}

void RockyUltimate::DoMoveImpact(const DUtil::Points& path) {
    float length = 0;
    for (std::size_t i = 1; i < path.size(); ++i) length += Distance(path[i - 1], path[i]);
    _impact->SetPosition(path.front());
    _impact->SetActive(true);
    engine::Tween::Run(*this, moveImpactDur,
                       [this, path, length](float t) {
                           _impact->SetPosition(DUtil::GetPathWithDistance(path, t * length).back());
                       })
        .Ease(engine::Ease::OutQuad)
        .OnEnd([this] { DoDmg(); });
}

void RockyUltimate::DoDmg() {
    if (targetObject && _owner) _target->BeHit(damage, _owner->GetZombieType(), _owner.Get());
}

}  // namespace Orvale

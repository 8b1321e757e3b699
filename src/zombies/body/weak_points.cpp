#include "zombies/body/weak_points.h"

#include <algorithm>

#include "battle/fast_collider.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/render/camera.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

engine::Vec3 MiddleOf(const ZombiePartDetectOnHit& part) {
    return part.fastCollider->colliderNodes.front().GetWorldCenter();
}

// A place between the part and the player's eye, a little outside of the body. There the body hides no piece
// of the marker.
engine::Vec3 BeforePart(const ZombiePartDetectOnHit& part) {
    const engine::Vec3 middle = MiddleOf(part), eye = GameHub::instance()->player->mainCamera->Position();
    const float radius = part.fastCollider->colliderNodes.front().radius * part.Object().Scale().x;
    return middle + (eye - middle).Normalized() * (1.2f * radius);
}

}  // namespace

// ---- WeakPoints: parts that take more damage, but can't break

void WeakPoints::SetWeakPoints(float multiplier, std::vector<ZombiePart> parts) {
    totalDmgOnpart.clear();
    weakPoints = std::move(parts);
    weakPointMulti = multiplier;
}

void WeakPoints::SetDisplay(engine::Ref<engine::SceneObject> indicator, ZombieBase& owner) {
    weakpoint_indicator = std::move(indicator);
    zombie = &owner;
}

bool WeakPoints::HasWeak(ZombiePart part) const { return IsOneOf(part, weakPoints); }

// Shows the sign on the first weak part that is visible, and hides it when there is no weak part.
void WeakPoints::Update() {
    if (!weakpoint_indicator) return;
    weakpoint_indicator->SetActive(HasWeakPoint());
    if (hit && !HasWeak(hit->part)) hit = nullptr;
    for (const auto& part : zombie->listParts)
        if (!hit && part->Object().IsActive() && HasWeak(part->part)) hit = part;
    if (!hit) return;
    if (dynamic_position) weakpoint_indicator->SetPosition(MiddleOf(*hit));
    weakpoint_indicator->SetTurn(
        engine::Rotation::Look(GameHub::instance()->player->mainCamera->Object().Forward()));
}

// ---- WeakPointsV2: parts that break after enough damage

void WeakPointsV2::SetWeakPoints(float effectDur, float actualDur, float multiplier, double maxHp,
                                 bool showUI, std::vector<ZombiePart> parts) {
    if (std::exchange(_isActive, true)) return;
    Clear();
    _weakpointDmgMul = multiplier;
    _maxHp = maxHp;
    _weakpointParts = std::move(parts);
    if (!showUI) return;
    engine::SpawnPool& pool = *ZombiePoolManager::Instance()->Pool;
    for (const ZombiePart part : _weakpointParts) {
        const auto marker = pool.Spawn(_baseUI, {})->Get<WeakpointUI>();
        _weakpointUI[part] = marker;
        marker->Object().SetLocalScale(engine::Vec3::One() * _scale);
        marker->Init(effectDur, actualDur, &_targetZombie, part, pool);
    }
}

void WeakPointsV2::Deactive(bool playBreak) {
    _isActive = false;
    for (const auto& [part, marker] : _weakpointUI) {
        if (!marker) continue;
        if (playBreak)
            marker->Break();
        else
            marker->Disappear();
    }
    Clear();
}

void WeakPointsV2::Clear() {
    _weakpointParts.clear();
    _weakpointUI.clear();
    _dmgRecord.clear();
}

void WeakPointsV2::UpdatePosition() {
    for (const auto& [part, marker] : _weakpointUI)
        if (const auto detector = _targetZombie.GetCachePart(part); detector && marker)
            marker->SetPosition(BeforePart(*detector));
}

bool WeakPointsV2::HasWeak(ZombiePart part) const { return IsOneOf(part, _weakpointParts); }

bool WeakPointsV2::IsBroken(ZombiePart part) const {
    return _dmgRecord.contains(part) && _dmgRecord.at(part) > _maxHp;
}

// A part without a marker is whole for as long as it is in the list.
bool WeakPointsV2::IsWhole(ZombiePart part) const {
    const auto marker = _weakpointUI.find(part);
    return HasWeak(part) && (marker == _weakpointUI.end() || (marker->second && marker->second->IsWhole()));
}

void WeakPointsV2::RecordDmg(ZombiePart part, double dmg) {
    if (!_isActive) return;
    _dmgRecord[part] += dmg;
    const double total = _dmgRecord[part];  // the next call may clear the record
    CalcStateUI(part);
    WeakpointReceiveDmgHandler(part, total);
}

void WeakPointsV2::RecordAoeDmg(double dmg) {
    const std::vector<ZombiePart> parts = _weakpointParts;  // a copy, because parts that break leave the list
    for (const ZombiePart part : parts) RecordDmg(part, dmg / static_cast<double>(parts.size()));
}

void WeakPointsV2::UpdateHPOnly(ZombiePart part, double dmg) {
    if (!IsWhole(part)) return;
    _dmgRecord[part] += dmg;
    if (_dmgRecord[part] > _maxHp) return;
    if (const auto marker = _weakpointUI.find(part); marker != _weakpointUI.end())
        marker->second->ShowWear(_dmgRecord[part], _maxHp);
}

void WeakPointsV2::ForceBreak(ZombiePart part) {
    if (!IsWhole(part)) return;
    std::erase(_weakpointParts, part);
    // The marker leaves the map, because it goes back to its pool and may soon be used for another part.
    if (const auto marker = _weakpointUI.extract(part)) marker.mapped()->Break();
    WeakpointBreakHandler(part);
}

// Not only a matter of the UI: breaks the part if it has taken enough damage.
void WeakPointsV2::CalcStateUI(ZombiePart part) {
    if (IsBroken(part))
        ForceBreak(part);
    else
        UpdateHPOnly(part, 0);  // only shows the wear
    if (std::ranges::any_of(_weakpointParts, [this](ZombiePart each) { return IsWhole(each); })) return;
    AllWeakpointBreakHandler();
    // The text names Rocky, but it is logged for every boss.
    engine::log::Warning("Boss Rocky: All Weak Point Break");
}

}  // namespace Orvale

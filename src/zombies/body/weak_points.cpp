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

// Where a marker is seen whole: between the part and the player's eye.
engine::Vec3 BeforePart(const ZombiePartDetectOnHit& part) {
    const engine::Vec3 middle = MiddleOf(part), eye = GameHub::instance()->player->mainCamera->Position();
    const float thick = part.fastCollider->colliderNodes.front().radius * part.Object().Scale().x;
    return middle + (eye - middle).Normalized() * (1.2f * thick);
}

}  // namespace

// ---- The plain ones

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

// ---- Those that break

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
        const auto marker = _weakpointUI[part] = pool.Spawn(_baseUI, {})->Get<WeakpointUI>();
        marker->Object().SetLocalScale(engine::Vec3::One() * _scale);
        marker->Init(effectDur, actualDur, &_targetZombie, part, pool);
    }
}

void WeakPointsV2::Deactive(bool playBreak) {
    _isActive = false;
    for (const auto& [part, marker] : _weakpointUI)
        if (marker) playBreak ? marker->Break() : marker->Disappear();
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

bool WeakPointsV2::IsWhole(ZombiePart part) const {
    const auto marker = _weakpointUI.find(part);
    return HasWeak(part) && (marker == _weakpointUI.end() || (marker->second && marker->second->IsWhole()));
}

void WeakPointsV2::RecordDmg(ZombiePart part, double dmg) {
    if (!_isActive) return;
    const double total = _dmgRecord[part] += dmg;
    CalcStateUI(part);
    WeakpointReceiveDmgHandler(part, total);
}

void WeakPointsV2::RecordAoeDmg(double dmg) {
    const std::vector<ZombiePart> parts = _weakpointParts;  // a listener may end them
    for (const ZombiePart part : parts) RecordDmg(part, dmg / static_cast<double>(parts.size()));
}

void WeakPointsV2::UpdateHPOnly(ZombiePart part, double dmg) {
    if (!IsWhole(part) || (_dmgRecord[part] += dmg) > _maxHp) return;
    if (const auto marker = _weakpointUI.find(part); marker != _weakpointUI.end())
        marker->second->ShowWear(_dmgRecord[part], _maxHp);
}

void WeakPointsV2::ForceBreak(ZombiePart part) {
    if (!IsWhole(part)) return;
    std::erase(_weakpointParts, part);
    // It goes back to its pool, and may soon stand for another part.
    if (const auto marker = _weakpointUI.extract(part)) marker.mapped()->Break();
    WeakpointBreakHandler(part);
}

void WeakPointsV2::CalcStateUI(ZombiePart part) {
    IsBroken(part) ? ForceBreak(part) : UpdateHPOnly(part, 0);
    if (std::ranges::any_of(_weakpointParts, [this](ZombiePart each) { return IsWhole(each); })) return;
    AllWeakpointBreakHandler();
    engine::log::Warning("Boss Rocky: All Weak Point Break");
}

}  // namespace Orvale

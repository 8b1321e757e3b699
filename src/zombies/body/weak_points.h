#pragma once

#include <map>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/template.h"
#include "terms/zombie_part.h"

namespace Orvale {

class WeakpointUI;
class ZombieBase;
class ZombiePartDetectOnHit;

// Parts that take more damage, with one sign that shows the first of them.
class WeakPoints {
public:
    void SetWeakPoints(float multiplier, std::vector<ZombiePart> parts);
    void SetDisplay(engine::Ref<engine::SceneObject> indicator, ZombieBase& owner);
    void RecordDmg(ZombiePart part, double dmg) {
        WeakpointReceiveDmgHandler(part, totalDmgOnpart[part] += dmg);
    }
    void Update();

    bool HasWeak(ZombiePart part) const;
    bool HasWeakPoint() const { return !weakPoints.empty(); }
    const std::vector<ZombiePart>& GetWeakPoints() const { return weakPoints; }
    ZombiePart GetWeakPart() const { return HasWeakPoint() ? weakPoints.front() : ZombiePart::None; }
    const engine::Ref<ZombiePartDetectOnHit>& GetWeakHitPart() const { return hit; }

    engine::Event<ZombiePart, double> WeakpointReceiveDmgHandler;  // with all that the part has taken
    float weakPointMulti = 2;
    bool dynamic_position = true;  // the sign follows the part

private:
    std::vector<ZombiePart> weakPoints;
    std::map<ZombiePart, double> totalDmgOnpart;
    engine::Ref<engine::SceneObject> weakpoint_indicator;
    engine::Ref<ZombiePartDetectOnHit> hit;
    ZombieBase* zombie = nullptr;
};

// Parts that break when each has taken so much, with a marker on each that shows its wear.
class WeakPointsV2 {
public:
    static constexpr int HpSection = 3;
    static constexpr float kForEver = std::numeric_limits<float>::max();

    WeakPointsV2(ZombieBase& zombie, engine::TemplateRef baseUI, float scale)
        : _targetZombie(zombie), _baseUI(std::move(baseUI)), _scale(scale) {}

    // The next three begin anew, and do nothing while some weak points are still active.
    void SetWeakPoints(float effectDur, float actualDur, float multiplier, double maxHp, bool showUI,
                       std::vector<ZombiePart> parts);
    void SetWeakPoints(double maxHp, std::vector<ZombiePart> parts) {
        SetWeakPointsV2(maxHp, true, std::move(parts));
    }
    void SetWeakPointsV2(double maxHp, bool showUI, std::vector<ZombiePart> parts) {
        SetWeakPoints(kForEver, kForEver, 1, maxHp, showUI, std::move(parts));
    }
    void Deactive(bool playBreak);
    void Clear();
    void UpdatePosition();

    void RecordDmg(ZombiePart part, double dmg);
    void RecordAoeDmg(double dmg);                   // shared among its parts
    void UpdateHPOnly(ZombiePart part, double dmg);  // breaks nothing, tells nobody
    void ForceBreak(ZombiePart part);
    void CalcStateUI(ZombiePart part);

    bool IsActive() const { return _isActive; }
    bool HasWeak(ZombiePart part) const;
    bool HasWeakPoint() const { return !_weakpointParts.empty(); }
    const std::vector<ZombiePart>& GetWeakPoints() const { return _weakpointParts; }
    ZombiePart GetWeakPart() const { return HasWeakPoint() ? _weakpointParts.front() : ZombiePart::None; }
    bool IsBroken(ZombiePart part) const;

    engine::Event<ZombiePart, double> WeakpointReceiveDmgHandler;
    engine::Event<ZombiePart> WeakpointBreakHandler;
    engine::Event<> AllWeakpointBreakHandler;
    float _weakpointDmgMul = 1;

private:
    bool IsWhole(ZombiePart part) const;

    ZombieBase& _targetZombie;
    engine::TemplateRef _baseUI;
    float _scale;
    std::vector<ZombiePart> _weakpointParts;  // that are whole
    std::map<ZombiePart, double> _dmgRecord;
    std::map<ZombiePart, engine::Ref<WeakpointUI>> _weakpointUI;  // none where they are not shown
    double _maxHp = 0;
    bool _isActive = false;
};

}  // namespace Orvale

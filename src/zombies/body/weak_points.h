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

// There are two kinds of weak points. With WeakPoints, some parts of an enemy take more damage, and one sign
// shows the first of them. With WeakPointsV2, each part breaks when it has taken enough damage, and has its
// own marker.
class WeakPoints {
public:
    // Damage on these parts is multiplied by `multiplier`. SetWeakPoints(1, {}) removes all weak points.
    void SetWeakPoints(float multiplier, std::vector<ZombiePart> parts);
    // `indicator` is the sign that shows the first weak part.
    void SetDisplay(engine::Ref<engine::SceneObject> indicator, ZombieBase& owner);
    void RecordDmg(ZombiePart part, double dmg) {
        double& total = totalDmgOnpart[part];
        total += dmg;
        WeakpointReceiveDmgHandler(part, total);
    }
    void Update();  // in each frame

    bool HasWeak(ZombiePart part) const;
    bool HasWeakPoint() const { return !weakPoints.empty(); }
    const std::vector<ZombiePart>& GetWeakPoints() const { return weakPoints; }
    ZombiePart GetWeakPart() const { return HasWeakPoint() ? weakPoints.front() : ZombiePart::None; }
    const engine::Ref<ZombiePartDetectOnHit>& GetWeakHitPart() const { return hit; }

    engine::Event<ZombiePart, double> WeakpointReceiveDmgHandler;  // gets the part's total damage so far
    float weakPointMulti = 2;
    bool dynamic_position = true;  // whether the sign follows the part

private:
    std::vector<ZombiePart> weakPoints;
    std::map<ZombiePart, double> totalDmgOnpart;
    engine::Ref<engine::SceneObject> weakpoint_indicator;
    engine::Ref<ZombiePartDetectOnHit> hit;  // the part that has the sign; see GetWeakHitPart
    ZombieBase* zombie = nullptr;
};

// Weak points that break. The comment above WeakPoints compares both kinds.
class WeakPointsV2 {
public:
    static constexpr int HpSection = 3;  // the steps in which a marker shows the wear of its part
    static constexpr float kForEver = std::numeric_limits<float>::max();

    // `baseUI` is the template of the markers, and `scale` is their size.
    WeakPointsV2(ZombieBase& zombie, engine::TemplateRef baseUI, float scale)
        : _targetZombie(zombie), _baseUI(std::move(baseUI)), _scale(scale) {}

    // These three functions make new weak points. They do nothing until Deactive has ended the old ones. Each
    // part breaks after more than `maxHp` damage. The markers change their colour during `effectDur` seconds
    // and disappear after `actualDur` seconds; with kForEver they stay, and their colour shows the damage. No
    // code reads `multiplier`.
    void SetWeakPoints(float effectDur, float actualDur, float multiplier, double maxHp, bool showUI,
                       std::vector<ZombiePart> parts);
    void SetWeakPoints(double maxHp, std::vector<ZombiePart> parts) {
        SetWeakPointsV2(maxHp, /*showUI=*/true, std::move(parts));
    }
    void SetWeakPointsV2(double maxHp, bool showUI, std::vector<ZombiePart> parts) {
        SetWeakPoints(kForEver, kForEver, /*multiplier=*/1, maxHp, showUI, std::move(parts));
    }
    void Deactive(bool playBreak);  // ends all weak points; `playBreak` lets their markers burst
    void Clear();                   // forgets the parts, but leaves their markers as they are
    void UpdatePosition();          // moves the markers with their parts, in each frame

    void RecordDmg(ZombiePart part, double dmg);     // adds damage, which may break the part
    void RecordAoeDmg(double dmg);                   // divides the damage among all weak parts
    void UpdateHPOnly(ZombiePart part, double dmg);  // adds damage, but never breaks the part
    void ForceBreak(ZombiePart part);                // breaks the part, however little damage it has taken
    void CalcStateUI(ZombiePart part);  // breaks the part if it has taken enough damage, else shows its wear

    bool IsActive() const { return _isActive; }
    bool HasWeak(ZombiePart part) const;
    bool HasWeakPoint() const { return !_weakpointParts.empty(); }
    const std::vector<ZombiePart>& GetWeakPoints() const { return _weakpointParts; }
    ZombiePart GetWeakPart() const { return HasWeakPoint() ? _weakpointParts.front() : ZombiePart::None; }
    bool IsBroken(ZombiePart part) const;  // by damage; a part that only ForceBreak has broken doesn't count

    engine::Event<ZombiePart, double> WeakpointReceiveDmgHandler;  // gets the part's total damage so far
    engine::Event<ZombiePart> WeakpointBreakHandler;
    engine::Event<> AllWeakpointBreakHandler;
    float _weakpointDmgMul = 1;  // not used

private:
    bool IsWhole(ZombiePart part) const;

    ZombieBase& _targetZombie;
    engine::TemplateRef _baseUI;
    float _scale;
    std::vector<ZombiePart> _weakpointParts;  // the parts that are still whole
    std::map<ZombiePart, double> _dmgRecord;
    std::map<ZombiePart, engine::Ref<WeakpointUI>> _weakpointUI;  // empty if no markers are shown
    double _maxHp = 0;
    bool _isActive = false;
};

}  // namespace Orvale

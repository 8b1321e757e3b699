// Some enemies follow a script: a list of behaviours, such as standing or patrolling, from the table
// ConfigZombieBehavior. A behaviour ends when one of its triggers fires, for example after some seconds or
// hits. The last behaviour has no end, but may let the enemy escape when he reaches his goal.
#include "zombies/zombie_base.h"

#include "battle/gameplay.h"
#include "battle/level/victim.h"
#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie_behavior.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

using engine::Time, engine::Vec3;

namespace {

// The values of the column EndAction: what the enemy does at the goal of his last behaviour.
enum class EndAction { None, Escape, Disappear };

std::vector<int> NumbersIn(const std::string& text) {  // of a list such as "12;13"
    std::vector<int> numbers;
    for (const auto& piece : engine::Split(text, ";"))
        if (const auto number = engine::ParseInt(piece)) numbers.push_back(*number);
    return numbers;
}

const ConfigZombieTargetPosRecord* PlaceNamed(std::string_view name) {
    return ConfigManager::instance()->configZombieTargetPos()->GetRecordByName(name);
}

}  // namespace

void ZombieBase::SetAction(const std::string& strAction) {
    curBehavior = ZombieBehavior::None;
    curBehaviorDetail = nullptr;
    curTriggerId.clear();
    loopPos.clear();
    curVictim = nullptr;
    timemovetonextpos = timeStartBehavior = 0;
    hearShotCount = behitCount = 0;
    hasEscape = false;
    const bool hasScript = strAction != "0";  // "0" stands for no script
    listActionId = hasScript ? NumbersIn(strAction) : std::vector<int>();
}

// Takes the next behaviour from the script. If none is left, the enemy attacks the player as usual.
void ZombieBase::ApplyNextBehavior() {
    curBehavior = ZombieBehavior::None;
    if (listActionId.empty()) return;
    timeStartBehavior = Time::Now();
    timemovetonextpos = 0;  // the enemy doesn't rest at a place of his patrol
    hearShotCount = behitCount = 0;
    curVictim = nullptr;
    curBehaviorDetail =
        ConfigManager::instance()->configZombieBehavior()->GetRecordById(listActionId.front());
    listActionId.erase(listActionId.begin());
    if (!curBehaviorDetail) return ApplyNextBehavior();  // the table lacks this id

    const ConfigZombieBehaviorRecord& step = *curBehaviorDetail;
    curBehavior = ZombieBehavior{step.Behavior};
    curTriggerId = NumbersIn(step.ChangeBehaviorTrigger);
    switch (curBehavior) {
        case ZombieBehavior::Teleport:
            if (const ConfigZombieTargetPosRecord* place = PlaceNamed(step.Target)) {
                const engine::Vec2 spread = engine::Random::InsideUnitCircle() * place->Radius;
                Teleport({place->PosX + spread.x, place->PosY, place->PosZ + spread.y});
                Idle();
                ApplyNextBehavior();
            }
            return;
        case ZombieBehavior::Attack:
            HeadForVictim(step.Target);
            break;
        case ZombieBehavior::Move:
            HeadForPlaces(step.Target);
            if (step.Param <= 0) break;  // the enemy keeps his speed
            SetOriginalSpeed(step.Param);
            SetMoveSpeed(originalSpeed);
            break;
        default:
            return;
    }
    ChangeDestination();
    Idle();  // the enemy stands, and then starts for the new goal
}

void ZombieBase::HeadForVictim(const std::string& name) {
    curVictim = Gameplay::instance()->FindVictim(name);
    if (!curVictim) return RefreshNavigationDest();
    CurTargetPos = curVictim->Position();
    curTargetPosRadius = curVictim->Radius;
}

// `target` names one place to go to, or several places such as "Gate|Well", between which the enemy patrols.
void ZombieBase::HeadForPlaces(const std::string& target) {
    loopPos.clear();
    if (target == "Player") return RefreshNavigationDest();
    if (target == "NPC") return HeadForVictim(target);
    const auto names = engine::Split(target, "|");
    const bool isSinglePlace = names.size() == 1;
    for (const auto& name : names)
        if (PlaceNamed(name)) loopPos.emplace_back(name);
    if (isSinglePlace || loopPos.size() > 1) MoveNextPos();
    if (isSinglePlace) loopPos.clear();  // nothing to patrol between
}

// ---- Triggers end a behaviour. The last behaviour of a script has no successor, so its triggers are
// ignored.

std::optional<float> ZombieBase::GetConditionParam(TriggerBehavior condition) const {
    for (const int id : curTriggerId) {
        const ConfigBehaviorTriggerRecord* trigger =
            ConfigManager::instance()->configBehaviorTrigger()->GetRecordById(id);
        if (trigger && TriggerBehavior{trigger->Condition} == condition) return trigger->Param;
    }
    return {};
}

void ZombieBase::UpdateChangeBehavior() {
    const auto paramOf = [this](TriggerBehavior condition) {
        return listActionId.empty() ? std::nullopt : GetConditionParam(condition);
    };
    // Each call of ApplyNextBehavior changes the triggers, so each is looked up only when its turn comes.
    const auto seconds = paramOf(TriggerBehavior::Time);
    if (seconds && Time::Now() >= timeStartBehavior + *seconds) ApplyNextBehavior();
    const auto hits = paramOf(TriggerBehavior::Behit);
    if (hits && static_cast<float>(behitCount) >= *hits) ApplyNextBehavior();
    const auto percentOfHealth = paramOf(TriggerBehavior::HPZombie);
    if (percentOfHealth && CurTotalHP() * 100 / totalHP <= *percentOfHealth) ApplyNextBehavior();
}

void ZombieBase::HearShot() {
    ++hearShotCount;
    const auto shots = listActionId.empty() ? std::nullopt : GetConditionParam(TriggerBehavior::PlayerShot);
    if (shots && *shots <= static_cast<float>(hearShotCount)) ApplyNextBehavior();
}

// The kinds call this whenever the enemy has reached the goal of a behaviour. It does nothing before the last
// behaviour.
void ZombieBase::EndActionEffect() {
    if (!curBehaviorDetail || !listActionId.empty() || hasEscape) return;
    const EndAction action{curBehaviorDetail->EndAction};
    if (action != EndAction::Escape && action != EndAction::Disappear) return;
    hasEscape = true;
    if (action == EndAction::Disappear) return ZombieDisappear();
    Gameplay::instance()->ZombieEscape();  // some missions are lost when too many enemies escape
    Despawn(/*force=*/true);
}

}  // namespace Orvale

// An enemy's script: behaviours one after the other, each until one of its triggers fires.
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

enum class EndAction { None, Escape, Disappear };

std::vector<int> NumbersIn(const std::string& text) {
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
    listActionId = strAction == "0" ? std::vector<int>() : NumbersIn(strAction);
}

void ZombieBase::ApplyNextBehavior() {
    curBehavior = ZombieBehavior::None;
    if (listActionId.empty()) return;
    timeStartBehavior = Time::Now();
    timemovetonextpos = 0;
    hearShotCount = behitCount = 0;
    curVictim = nullptr;
    curBehaviorDetail =
        ConfigManager::instance()->configZombieBehavior()->GetRecordById(listActionId.front());
    listActionId.erase(listActionId.begin());
    if (!curBehaviorDetail) return ApplyNextBehavior();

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
            if (step.Param <= 0) break;
            SetOriginalSpeed(step.Param);
            SetMoveSpeed(originalSpeed);
            break;
        default:
            return;
    }
    ChangeDestination();
    Idle();
}

void ZombieBase::HeadForVictim(const std::string& name) {
    curVictim = Gameplay::instance()->FindVictim(name);
    if (!curVictim) return RefreshNavigationDest();
    CurTargetPos = curVictim->Position();
    curTargetPosRadius = curVictim->Radius;
}

void ZombieBase::HeadForPlaces(const std::string& target) {
    loopPos.clear();
    if (target == "Player") return RefreshNavigationDest();
    if (target == "NPC") return HeadForVictim(target);
    const auto names = engine::Split(target, "|");
    for (const auto& name : names)
        if (PlaceNamed(name)) loopPos.emplace_back(name);
    if (names.size() == 1 || loopPos.size() > 1) MoveNextPos();
    if (names.size() == 1) loopPos.clear();
}

// ---- Triggers. They fire only while another behaviour follows.

std::optional<float> ZombieBase::GetConditionParam(TriggerBehavior condition) const {
    for (const int id : curTriggerId) {
        const ConfigBehaviorTriggerRecord* trigger =
            ConfigManager::instance()->configBehaviorTrigger()->GetRecordById(id);
        if (trigger && TriggerBehavior{trigger->Condition} == condition) return trigger->Param;
    }
    return {};
}

void ZombieBase::UpdateChangeBehavior() {
    const auto param = [this](TriggerBehavior condition) {
        return listActionId.empty() ? std::nullopt : GetConditionParam(condition);
    };
    if (const auto seconds = param(TriggerBehavior::Time);
        seconds && Time::Now() >= timeStartBehavior + *seconds)
        ApplyNextBehavior();
    if (const auto hits = param(TriggerBehavior::Behit); hits && static_cast<float>(behitCount) >= *hits)
        ApplyNextBehavior();
    if (const auto percent = param(TriggerBehavior::HPZombie);
        percent && CurTotalHP() * 100 / totalHP <= *percent)
        ApplyNextBehavior();
}

void ZombieBase::HearShot() {
    ++hearShotCount;
    const auto shots = listActionId.empty() ? std::nullopt : GetConditionParam(TriggerBehavior::PlayerShot);
    if (shots && *shots <= static_cast<float>(hearShotCount)) ApplyNextBehavior();
}

void ZombieBase::EndActionEffect() {
    if (!curBehaviorDetail || !listActionId.empty() || hasEscape) return;
    const EndAction action{curBehaviorDetail->EndAction};
    if (action != EndAction::Escape && action != EndAction::Disappear) return;
    hasEscape = true;
    if (action == EndAction::Disappear) return ZombieDisappear();
    Gameplay::instance()->ZombieEscape();
    Despawn(true);
}

}  // namespace Orvale

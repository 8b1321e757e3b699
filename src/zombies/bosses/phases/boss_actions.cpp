#include "zombies/bosses/phases/boss_actions.h"

#include <algorithm>

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(BossActionSet, PhaseHp, ActionPhases)

BossActionWalk::BossActionWalk(const BossActionSet& set, Unlooped unlooped) : thresholds(set.PhaseHp) {
    int summons = 0;
    bool isNew = true;
    for (std::size_t i = 0; i < set.ActionPhases.size(); ++i) {
        const bool isEntrance = i == 0;  // no section has it
        const std::string& action = set.ActionPhases[i];
        if (std::exchange(isNew, false)) {
            const bool goesBack = unlooped == Unlooped::GoesBack && !sections.empty();
            sections.push_back(goesBack ? Section{{}, sections.back().loopSection, sections.back().loop}
                                        : Section{{}, sections.size(), 0});
        }
        std::vector<Step>& steps = sections.back().steps;
        if (action == "BeginLoop") {
            sections.back().loopSection = sections.size() - 1;
            sections.back().loop = steps.size();
        } else if (action == "EndPhase" || action == "EndLoop") {
            isNew = true;
        } else if (!isEntrance) {
            steps.push_back({action, action == "SpawnZombies" ? summons++ : -1});
        }
    }
}

const BossActionSet& BossActionWalk::Choose(const std::vector<BossActionSet>& sets, int actionId) {
    const int count = static_cast<int>(sets.size());
    if (actionId == -1) actionId = engine::Random::Range(0, count);
    return sets[static_cast<std::size_t>(actionId < count ? actionId : 0)];
}

int BossActionWalk::PhaseAt(float health) const {
    for (std::size_t phase = thresholds.size(); phase-- > 1;)
        if (health < thresholds[phase]) return static_cast<int>(phase);
    return 0;
}

void BossActionWalk::Enter(int phase) {
    section = static_cast<std::size_t>(phase);
    next = 0;
}

std::size_t BossActionWalk::StepCount() const {
    std::size_t count = 0;
    for (const Section& each : sections) count += each.steps.size();
    return count;
}

const BossActionWalk::Step& BossActionWalk::Next() {
    if (const Section& now = sections[section]; next == now.steps.size()) {
        section = now.loopSection;
        next = now.loop;
    }
    const Step& step = sections[section].steps[next++];
    lastSummons = step.summons;
    return step;
}

const BossActionWalk::Step& BossActionWalk::NextOf(int phase) {
    const bool isOver = next == sections[section].steps.size();
    if (isOver && phase != Phase()) {
        const bool rises = phase > Phase();
        Enter(phase);
        if (!rises) next = sections[section].loop;
    }
    return Next();
}

}  // namespace Orvale

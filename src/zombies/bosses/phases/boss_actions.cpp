#include "zombies/bosses/phases/boss_actions.h"

#include <algorithm>

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(BossActionSet, PhaseHp, ActionPhases)

// Divides the list into a section for each phase. Each new section first gets the loop that it has without a
// "BeginLoop": its own beginning, or with GoesBack the loop of the section before it.
BossActionWalk::BossActionWalk(const BossActionSet& set, Unlooped unlooped) : thresholds(set.PhaseHp) {
    int summons = 0;
    bool beginsSection = true;
    for (std::size_t i = 0; i < set.ActionPhases.size(); ++i) {
        const bool isEntrance = i == 0;  // the boss begins with it by himself, so it belongs to no section
        const std::string& action = set.ActionPhases[i];
        if (std::exchange(beginsSection, false)) {
            const bool goesBack = unlooped == Unlooped::GoesBack && !sections.empty();
            sections.push_back(goesBack ? Section{.steps = {},
                                                  .loopSection = sections.back().loopSection,
                                                  .loop = sections.back().loop}
                                        : Section{.steps = {}, .loopSection = sections.size(), .loop = 0});
        }
        std::vector<Step>& steps = sections.back().steps;
        if (action == "BeginLoop") {
            sections.back().loopSection = sections.size() - 1;
            sections.back().loop = steps.size();
        } else if (action == "EndPhase" || action == "EndLoop") {  // the two words mean the same
            beginsSection = true;
        } else if (!isEntrance) {
            const bool isSummons = action == "SpawnZombies";
            steps.push_back({action, isSummons ? summons : -1});
            if (isSummons) ++summons;
        }
    }
}

const BossActionSet& BossActionWalk::Choose(const std::vector<BossActionSet>& sets, int actionId) {
    constexpr int kRandom = -1;
    const int count = static_cast<int>(sets.size());
    if (actionId == kRandom) actionId = engine::Random::Range(0, count);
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
    const Section& now = sections[section];
    const bool isOver = next == now.steps.size();
    if (isOver) {
        section = now.loopSection;
        next = now.loop;
    }
    const Step& step = sections[section].steps[next];
    ++next;
    lastSummons = step.summons;
    return step;
}

const BossActionWalk::Step& BossActionWalk::NextOf(int phase) {
    const bool isOver = next == sections[section].steps.size();
    if (isOver && phase != Phase()) {
        const bool isLaterPhase = phase > Phase();
        Enter(phase);
        if (!isLaterPhase) next = sections[section].loop;  // the boss has played this opening before
    }
    return Next();
}

}  // namespace Orvale

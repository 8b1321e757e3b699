#pragma once

#include <map>
#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

class ZombieBase;

// Marks a place to which the jumping enemy ("jumper") leaps, and from which he takes off again.
class JumperPos : public engine::Component {
    DESCRIBED(engine::Component)
};

// The places of a map for jumping enemies, numbered from 1. An enemy reserves the place to which he leaps,
// and other enemies then prefer free places.
class JumperManager : public ManualSingletonMono<JumperManager> {
    DESCRIBED(engine::Component)
public:
    // Replaces the places of the map by those of the mission.
    void InitJumperPos(std::vector<engine::Ref<JumperPos>> places) { jumperPos = std::move(places); }

    engine::Ref<JumperPos> GetJumperPosWithIndex(ZombieBase& zombie, int number);  // also reserves the place
    void RegistJumperPos(ZombieBase& zombie, int number);  // reserves the place for the enemy
    void RemoveJumperPos(ZombieBase& zombie);              // ends the enemy's reservation
    // The number of a random free place of `candidates`, or the first candidate if all are reserved.
    // `candidates` must not be empty.
    int GetRandomJumperPos(std::vector<int> candidates) const;

    std::vector<engine::Ref<JumperPos>> jumperPos;

private:
    void OnCreate() override;

    std::map<engine::Ref<ZombieBase>, int> reserved;  // the number of each enemy's place
};

}  // namespace Orvale

#pragma once

#include <map>
#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

class ZombieBase;

// Marks a place from which a jumping enemy takes off.
class JumperPos : public engine::Component {
    DESCRIBED(engine::Component)
};

// The places of a map that jumping enemies hold, numbered from 1.
class JumperManager : public ManualSingletonMono<JumperManager> {
    DESCRIBED(engine::Component)
public:
    void InitJumperPos(std::vector<engine::Ref<JumperPos>> places) { jumperPos = std::move(places); }

    engine::Ref<JumperPos> GetJumperPosWithIndex(ZombieBase& zombie, int number);  // which he then holds
    void RegistJumperPos(ZombieBase& zombie, int number);
    void RemoveJumperPos(ZombieBase& zombie);
    int GetRandomJumperPos(std::vector<int> candidates) const;  // one that nobody holds, else the first

    std::vector<engine::Ref<JumperPos>> jumperPos;

private:
    void OnCreate() override;

    std::map<engine::Ref<ZombieBase>, int> held;
};

}  // namespace Orvale

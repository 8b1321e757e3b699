#pragma once

#include <map>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

DESCRIBED_ENUM(SimpleTutorial, int, IncendiaryBullet, CryoBullet, CorrosiveBullet, ElectricBullet,
               ArmorIntrodure, BarrelIntroduce, NitrotankIntroduce, VenomIntroduce, DogIntroduce,
               ZombieHazmat, PoliceIntroduce, PylonIntroduce, BatIntroduce, ParasiteIntroduce, EggIntroduce,
               SpiderIntroduce, AthleteIntroduce, BoomberIntroduce, FrogIntroduce, NurseIntroduce,
               PatientIntroduce, GameSpeedBtn)

// On an enemy or a control: the pages with which an IntroductionOverlay may introduce it.
class SimpleTutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const std::map<SimpleTutorial, int> dicTutorialText;  // the bat has no page
    static inline engine::PerRun<bool> isShow;

    std::vector<SimpleTutorial> _tutorial;
};

}  // namespace Orvale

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

// Lists the pages of text that introduce an enemy, a kind of ammunition or a control. An IntroductionOverlay
// can show them, but nothing in the game starts one any more (see docs/hints.md).
class SimpleTutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The number of each page's text. The bat has no text.
    static const std::map<SimpleTutorial, int> dicTutorialText;
    static inline engine::PerRun<bool> isShow;  // whether an introduction is on the screen

    std::vector<SimpleTutorial> _tutorial;  // the pages for the object of this component
};

}  // namespace Orvale

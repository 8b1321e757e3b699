#include "tutorial/hints/simple_tutorial_node.h"

namespace Orvale {

DESCRIBE(SimpleTutorialNode, _tutorial)

const std::map<SimpleTutorial, int> SimpleTutorialNode::dicTutorialText = [] {
    using enum SimpleTutorial;
    return std::map<SimpleTutorial, int>{
        {IncendiaryBullet, 8309},   {CryoBullet, 8310},       {CorrosiveBullet, 8311},
        {ElectricBullet, 8312},     {ArmorIntrodure, 8308},   {BarrelIntroduce, 9000},
        {NitrotankIntroduce, 9001}, {VenomIntroduce, 9002},   {DogIntroduce, 9003},
        {ZombieHazmat, 10410},      {PoliceIntroduce, 9004},  {PylonIntroduce, 9005},
        {ParasiteIntroduce, 10412}, {EggIntroduce, 10414},    {SpiderIntroduce, 10415},
        {AthleteIntroduce, 10416},  {BoomberIntroduce, 9007}, {FrogIntroduce, 9008},
        {NurseIntroduce, 9009},     {PatientIntroduce, 9010}, {GameSpeedBtn, 10570}};
}();

}  // namespace Orvale

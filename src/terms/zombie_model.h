#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The kinds of enemies that code uses by name. Other kinds have a number in the table of enemies, but no name
// here. "New" or a year marks a newer version of an enemy.
DESCRIBED_ENUM(ZombieModel, int, None = 0, Homeless = 1, ParasiteNew = 2, FatMommy = 3, Hedgehog = 4,
               Plumber = 5, CrawlCeiling = 6, FlyHead = 7, Nurse = 8, Rocky = 9, Devil = 10,
               HomelessJump = 11, HomelessFastAppear = 12, Dog = 13, Machinist = 14, Desmodus = 15,
               Crocodile = 16, Police = 17, Boomer = 18, Troll = 19, Toad = 20, Butcher = 21, Scientist = 22,
               Chief = 23, Queen = 24, GiantSnake = 25, Singer = 26, Sailor = 27, ButcherWalk = 28,
               RockyRaidboss = 29, ChiefRaidboss = 30, Patient = 31, BossSurgeon = 32, NormalMale = 33,
               NormalFemale = 34, Hazmat = 35, Athlete = 36, Beggar = 37, Worker = 38, Screamer = 39,
               RipperNormal = 40, RipperElite = 41, RipperBoss = 42, Sailor2022 = 43, Rocky2022 = 44,
               Humvee_1 = 45, Spitter = 46, Chief2023 = 47, Queen2023 = 48, HazmatBurn = 49,
               RipperBoss2023 = 50, EliteSpitter = 51, Queen2024 = 52, ChefNew = 53, TransitPoliceNew = 54,
               ArmyNew = 55, SecretaryNew = 56, Leech = 57, Scarab = 58, Spider = 59, Brute = 60, Bat = 61,
               Piranhas = 62, Deer = 63, Snail = 64, Worm = 65, Jumper = 66, JumperElite = 67, Raven = 68,
               Doctor = 69, Beetle = 70, MadGenius = 71, Gecko = 72, Shark = 73, TwoHeads = 74,
               Nurse_New = 75, HazmatInfernoNew = 76)

}  // namespace Orvale

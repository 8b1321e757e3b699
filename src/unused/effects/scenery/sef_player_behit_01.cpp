/*
 * Puts the particle system at one of four preset places and angles, sets its size and plays it.
 * The number given to Play is kept, so a later call without one uses the same side.
 */
#include "unused/effects/scenery/sef_player_behit_01.h"

#include <array>
#include <utility>

namespace Orvale {

DESCRIBE(SEF_PlayerBehit_01, MainPar, MainParO, ParType, ParSize, pos1, pos2, pos3, pos4, rot1, rot2, rot3,
         rot4, testPar)

void SEF_PlayerBehit_01::Play(int typePar) {
    ParType = typePar;
    Play();
}

void SEF_PlayerBehit_01::Play() {
    if (ParType >= 0 && ParType < 4) {
        // The number counts from 0: 1 takes pos2 and rot2.
        MainParO->SetLocalPosition(std::array{pos1, pos2, pos3, pos4}[ParType]);
        MainPar->SetStartAngle(std::array{rot1, rot2, rot3, rot4}[ParType]);
    }
    MainPar->SetSize({ParSize, ParSize});
    MainPar->Play();
}

void SEF_PlayerBehit_01::OnFrame() {
    if (std::exchange(testPar, false)) Play();
}

}  // namespace Orvale

#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The scenes that the game loads. End is no scene: it means that no scene is being loaded.
DESCRIBED_ENUM(SceneID, int, Splash = 0, Map = 1, Hospital = 2, Bridge = 3, Prison = 4, Subway_Station = 5,
               City_Corner = 6, Slum = 7, RailRoad = 9, ChinaTown = 10, ChinaTownView_2 = 11, Biolab = 12,
               Harbour = 13, Mall = 14, Military = 15, Store = 16, End = 17, City_Corner_V2 = 18,
               Hospital_V2 = 19, Prison_V2 = 20, Slum_V2 = 21, Subway_Station_V2 = 22, Winter_Town = 23,
               Winter_Town_Night = 24, FloatingCity = 25, Temple1 = 26, Temple1Night = 27, Temple2 = 28,
               Temple2Night = 29, Temple3 = 30, Temple3Night = 31, RefugeeCampInside = 32,
               RefugeeCampOutside = 33, RefugeeCampTop = 34, RefugeeCampGround = 35, Jungle1 = 36,
               Jungle2 = 37, City = 38, Prison2024 = 39, SandCity = 40, Zoo = 41, Zoo1 = 42, MallParking = 43,
               ZombieHouse = 44, Apocalypse = 45, Outpost = 46, Zoo_2 = 47)

}  // namespace Orvale

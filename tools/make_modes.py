#!/usr/bin/env python3
"""Writes the tables of the tower and of the hijack (the code calls it farm mode), and those of their loading screens.

A floor of the tower is as hard as a certain mission, and its waves follow the same rules. A car of the hijack asks for the power of a
mission. So this script also runs tools/make_missions.py. Run it again after tools/make_skins.py, because some floors give a skin.
docs/modes.md and docs/balance.md explain the numbers.
"""
import json

import make_missions as missions  # the import writes the missions
from tables import CONFIG, read, write

FLOORS, FIRST_REPEATED = 60, 51  # after floor 60, the game repeats the floors 51 to 60 with more and more health
FIRST_MISSION, LAST_MISSION = 15, 67  # floor 1 asks for the power of mission 15, and floor 61 for that of mission 67
TOWER_PLACE = 206  # a row of ConfigPosition
TOWER_PAYS = 0.2  # the cash of a floor, as a part of what its mission pays
UNLOCK_AT_TOWER = "8"  # the price type of skins that a player gets for a floor
SNOW = "Snow"
# The gun with which a floor is fought. The player must own it. Each gun has the floor at which it appears for the first time. On the floors
# between them, the guns that appeared before take turns.
GUNS = {1: "Blaster", 2: "AK47", 3: "XM1014", 4: "M1911", 8: "MP5", 11: "M3S90", 16: "P90", 22: "M249", 28: "M4A1"}
LAST_OF_BLASTER = 10  # higher floors never ask for the Blaster, because it clears a full street without any skill of the player

FIRST_WAVES = 2000  # the waves of floor 7 belong to mission 2007 in ConfigMission. The numbers 1000 to 1008 are reserved for daily missions
PACKS = 5
# The most enemies who are alive at the same time, on the last floor of each ten from FIRST_REPEATED on. An average player can just deal
# with so many if he has this gun.
MOST_ALIVE = dict(XM1014=20, M4A1=18, MP5=14, AK47=14, P90=14, M249=11, M1911=13, M3S90=12)
HIGHEST_HEALTH = 2  # from floor 60 on, a factor for the health. By then the cards of players do more than their power says
SUMMIT = 1.2  # every tenth floor has so many times as many enemies as the others

# Each car of the hijack asks for the power of one of these missions. Missions that pay gold are left out: a car would pay it, too, and then
# be worth more than the harder ones.
FARM_MISSIONS = [22, 38, 57, 77, 98, 127, 152, 188, 232, 288, 368, 477, 760, 1140, 1600, 1980, 2340, 2960, 3670, 4350, 5000, 5680, 6340, 7000]
FARM_CASH, FARM_CASH_GROWS = 8300, 1.045  # the game pays three times the cash of the table
FARM_PLACES = [1, 7, 8]  # only the scenes of these rows of ConfigPosition have a spawn point "Convoy"
CONVOY = 450  # the car's row of ConfigZombie

MISSIONS = {int(row["battleInfoID"]): row for row in read("Map/ConfigBattleUpBurningTown_4.43.txt")}
GUN_IDS = {row["picName"]: row["idItem"] for row in read("AllItem/ConfigWeapon_4.92.txt")}
# The skin that each floor gives. If there are several, it is the first one in the table. Repeated floors give none, because a player would
# get the same skin again.
GIFTS = {int(row["price"]): f"{row['picName']}_{row['skinIndex']}"
         for row in reversed(read("AllItem/ConfigSkinForSale.txt"))
         if row["pricetype"] == UNLOCK_AT_TOWER and int(row["price"]) < FIRST_REPEATED}


def gun_of(floor):
    known, turn = [gun for first, gun in GUNS.items() if first <= floor], floor
    if floor > LAST_OF_BLASTER:
        known, turn = known[1:], floor + 2  # with + 2, the last summits get guns that are strong enough for them
    return GUNS.get(floor) or known[turn % len(known)]


def is_summit(floor):
    return floor % 10 == 0


def fullness(floor):
    """How crowded a floor is, from 0 to 1. Only repeated floors are more crowded than usual: from the first of each ten to its summit the
    number of enemies rises, and most of all on the last three."""
    return ((floor - FIRST_REPEATED) % 10 / 9) ** 4 if floor >= FIRST_REPEATED else 0


def between(least, most, share):
    return least + (most - least) * share


def cast(floor):
    """The kinds on a floor. Players know them already, even those who collect every reward and therefore climb the tower early."""
    mission = FIRST_MISSION - 1 + floor // 6
    known = [kind for kind in missions.KINDS if kind.first <= mission and kind.points in (None, missions.IN_FRONT, missions.FLY_ROUTES)]
    return [known[(floor + i * len(known) // 4) % len(known)] for i in range(4)]


def waves_of(floor):
    """The rows of ConfigMission for a floor. The packs are made like those of the missions, but each kind has its own speed, and more
    enemies appear near the player."""
    climb = min((floor - 1) / (FIRST_REPEATED - 2), 1)  # from 0 to 1
    enemies, most_alive, share_from_ground = 28 + 10 * climb, 7 + 2 * climb, 0.4 + 0.1 * climb
    if floor >= FIRST_REPEATED:
        limit, full = MOST_ALIVE[gun_of(floor)], fullness(floor)
        enemies = between(enemies, 28 + 2 * limit, full)
        most_alive = between(most_alive, limit, full)
        share_from_ground = between(share_from_ground, 0.9, full)
    if is_summit(floor):
        enemies, most_alive = enemies * SUMMIT, most_alive + 1
    shares = missions.shares(PACKS)
    packs = [missions.pack(floor, wave, round(enemies * share / sum(shares)), missions.SIDES[(floor + wave) % len(missions.SIDES)],
                           cast(floor), share_from_ground, ends_ten=wave == PACKS and is_summit(floor))
             for wave, share in enumerate(shares, 1)]
    return missions.pack_rows(FIRST_WAVES + floor, packs, missions.SPEED.get, (round(most_alive), round(most_alive)))


write("Map/ConfigMission/Tower.txt", [row for floor in range(1, FLOORS + 1) for row in waves_of(floor)])

weather = next((row["strSetWeather"] for row in MISSIONS.values() if SNOW in row["strSetWeather"]), 0)
floors = []
for floor in range(1, FLOORS + 2):  # nobody plays the row after the last floor: the repeated floors begin with its health
    number = FIRST_MISSION + round((floor - 1) * (LAST_MISSION - FIRST_MISSION) / FLOORS)
    health = between(1, HIGHEST_HEALTH, fullness(floor)) if floor <= FLOORS else HIGHEST_HEALTH
    floors.append(dict(
        MISSIONS[number],
        battleInfoID=floor,
        suggestGun=GUN_IDS[gun_of(floor)],
        idPosition=TOWER_PLACE,
        gamemoney=f"{round(int(MISSIONS[number]['gamemoney']) * TOWER_PAYS, -2):.0f}",
        paymoney=10 if floor % 5 == 0 else 0,
        type="C",
        bossID=0,
        IDZombiePreview=0,
        strSetWeather=weather,
        missionID=FIRST_WAVES + min(floor, FLOORS),
        bossStr="",
        gift=GIFTS.get(floor, ""),
        biasHealthZombie=f"{float(MISSIONS[number]['biasHealthZombie']) * health:.4g}",
        PlayerPos=(floor - 1) // 2 % 2,
        SpawnV2=0))
write("Map/ConfigTowerMode.txt", floors)

# After floor 60: from this floor on, the power that is asked for grows by this share in ten floors. The health grows faster, because cards
# do, too. So the floor after a summit asks for a little less power than the summit.
GROWTH = {FLOORS + 1: 0.18, 91: 0.075, 101: 0.5, 151: 0.3, 301: 0.15}
HEALTH_GROWS = 1.4  # so many times as fast as the power

after_last = floors[-1]
cash = f"{int(after_last['gamemoney']) / (20696 * (FLOORS + 1) ** 0.35):.3f}"  # as a factor for kTowerMoney in config_battle.cpp
health_per_power = float(after_last["biasHealthZombie"]) / float(after_last["suggestGunPower"])
loops = []
for first in range(FLOORS + 1, max(GROWTH) + 1, 10):
    growth = [rate for floor, rate in GROWTH.items() if floor <= first][-1]
    loops.append(dict(
        ID=len(loops) + 1,
        CheckpointMission=first,
        IncreaseRate=f"{HEALTH_GROWS * growth / 10:.4g}",
        LoopStart=FIRST_REPEATED,
        LoopEnd=FLOORS,
        **missions.HEALTH_BY_DIFFICULTY,
        CashEasy=cash, CashNormal=cash, CashHard=cash, CashHell=cash, CashRIP=cash,
        PowerRequirement=f"{health_per_power:.4g}"))
    health_per_power *= (1 + HEALTH_GROWS * growth) / (1 + growth)
write("Map/ConfigLoopTowerMode.txt", loops)

# Floors have no hints of their own. The loading screen shows the hint for one of the floor's enemies.
hints = {row["ZombieID"]: row for row in read("ConfigBeforeLoadingNormal.txt") if row["UseConfigAfterLoading"] == "0"}
write("ConfigBeforeLoadingPylon.txt", [dict(row, BattleInfoID=-number) for number, row in enumerate(hints.values(), 1)])
write("ConfigAfterLoadingPylon.txt", [row for row in read("ConfigAfterLoadingNormal.txt")
                                          if not row["PicName"] and row["IsRandom"] == "1"])


def convoy_point(place):
    """The number of the spawn point "Convoy" in the scene of a place."""
    scene = next(row["picAtPos"] for row in read("Map/ConfigPosition.txt") if row["idPosition"] == str(place))
    director = json.loads((CONFIG.parent / f"Prefab/Battle/Gameplay_{scene}.json").read_text())
    return director["Gameplay"]["zombieSpawnPoints"].index("Convoy")


def repeated_by(mission):
    """The mission that the game repeats as this mission number, which may be above the last one."""
    for loop in reversed(read("Map/ConfigLoopMission.txt")):
        first, start, end = (int(loop[name]) for name in ("CheckpointMission", "LoopStart", "LoopEnd"))
        if mission >= first:
            return start + (mission - first) % (end - start + 1)
    return mission


levels = []
for level, number in enumerate(FARM_MISSIONS, 1):
    place = FARM_PLACES[(level - 1) % len(FARM_PLACES)]
    if place == missions.RAILROAD and SNOW in MISSIONS[repeated_by(number)]["strSetWeather"]:  # no snow on cacti
        place = FARM_PLACES[0]
    levels.append(dict(id=level, battleInfoId=number, bossId=CONVOY, idPosition=place, bossPosition=convoy_point(place), playerPositionId=0,
                       gamemoney=f"{round(FARM_CASH * FARM_CASH_GROWS ** (level - 1), -2):.0f}"))
write("FarmMode/ConfigBattleFarmMode.txt", levels)

#!/usr/bin/env python3
"""Writes the tower's floors and the farm mode's levels, with the tables of their loading screens.

Both borrow from the main missions: a floor has the waves and the strength of one, a level its gun level and its cash. So
run this again after tools/make_missions.py or tools/make_skins.py. docs/modes.md has the reasons for the numbers.
"""
import json

from tables import CONFIG, read, write

FLOORS, FIRST_LOOPED = 30, 21
FIRST_MISSION, LAST_MISSION = 15, 41  # whose power floor 1 asks for, and the first computed floor
TOWER_PLACE = 206
TOWN_POINTS = {*range(10), *range(19, 27)}  # no water, pasture or boss
TOWER_PAYS = 0.2  # times the mission
UNLOCK_AT_TOWER = "8"  # the price type of a skin that is a floor's gift
SNOW = "Snow"
# From which floor on a gun is asked for. Its first floor is its own; after that the known ones take turns.
GUNS = {1: "Blaster", 2: "AK47", 3: "XM1014", 4: "M1911", 8: "MP5", 11: "M3S90", 16: "P90", 22: "M249", 28: "M4A1"}

FARM_FROM = 22
FARM_PLACES = [1, 7, 8]  # their scenes have a spawn point "Convoy"
CONVOY = 450

MISSIONS = {int(row["battleInfoID"]): row for row in read("Map/ConfigBattleUpBurningTown_4.43.txt")}
WAVES = read("Map/ConfigMission.txt")
GUN_IDS = {row["picName"]: row["idItem"] for row in read("AllItem/ConfigWeapon_4.92.txt")}
# The first skin of each floor. Looped floors would give theirs again.
GIFTS = {int(row["price"]): f"{row['picName']}_{row['skinIndex']}"
         for row in reversed(read("AllItem/ConfigSkinForSale.txt"))
         if row["pricetype"] == UNLOCK_AT_TOWER and int(row["price"]) < FIRST_LOOPED}


def waves_of(mission):
    return [row for row in WAVES if row["Mission"] == mission["missionID"]]


def fits_the_town(mission):
    waves = waves_of(mission)
    is_plain = not mission["type"] and mission["bossID"] == "0"
    return is_plain and mission["SpawnV2"] == "0" and waves and all(int(row["Position"]) in TOWN_POINTS for row in waves)


def gun_of(floor):
    known = [gun for first, gun in GUNS.items() if first <= floor]
    return GUNS.get(floor) or known[floor % len(known)]


weather = next((row["strSetWeather"] for row in MISSIONS.values() if SNOW in row["strSetWeather"]), 0)
floors = []
for floor in range(1, FLOORS + 2):  # the one behind the last only gives its health to all computed ones
    number = FIRST_MISSION + round((floor - 1) * (LAST_MISSION - FIRST_MISSION) / FLOORS)
    lender = next(MISSIONS[earlier] for earlier in range(number, 0, -1) if fits_the_town(MISSIONS[earlier]))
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
        missionID=lender["missionID"],
        bossStr="",
        gift=GIFTS.get(floor, ""),
        PlayerPos=(floor - 1) // 2 % 2,
        SpawnV2=0))
write("Map/ConfigTowerMode.txt", floors)

# Computed floors grow as computed missions do, and their cash goes on from that of the written ones.
beyond = floors[-1]
cash = f"{int(beyond['gamemoney']) / (20696 * (FLOORS + 1) ** 0.35):.3f}"
write("Map/ConfigLoopTowerMode.txt", [
    dict(loop,
         CheckpointMission=FLOORS + 1 + (int(loop["CheckpointMission"]) - LAST_MISSION if loop["ID"] != "1" else 0),
         LoopStart=FIRST_LOOPED,
         LoopEnd=FLOORS,
         CashEasy=cash, CashNormal=cash, CashHard=cash, CashHell=cash, CashRIP=cash,
         PowerRequirement=f"{float(beyond['biasHealthZombie']) / float(beyond['suggestGunPower']):.4g}")
    for loop in read("Map/ConfigLoopMission.txt")])

# No floor has a hint of its own: the loading screen takes one of the floor's enemies.
hints = {row["ZombieID"]: row for row in read("ConfigBeforeLoadingNormal.txt") if row["UseConfigAfterLoading"] == "0"}
write("ConfigBeforeLoadingPylon.txt", [dict(row, BattleInfoID=-number) for number, row in enumerate(hints.values(), 1)])
write("ConfigAfterLoadingPylon.txt", [row for row in read("ConfigAfterLoadingNormal.txt")
                                          if not row["PicName"] and row["IsRandom"] == "1"])


def convoy_point(place):
    scene = next(row["picAtPos"] for row in read("Map/ConfigPosition.txt") if row["idPosition"] == str(place))
    director = json.loads((CONFIG.parent / f"Prefab/Battle/Gameplay_{scene}.json").read_text())
    return director["Gameplay"]["zombieSpawnPoints"].index("Convoy")


# A level for each gun level.
by_gun_level = {mission["suggestGunLevel"]: number for number, mission in reversed(MISSIONS.items())
                if FARM_FROM <= number < max(MISSIONS)}
levels = []
for level, number in enumerate(sorted(by_gun_level.values()), 1):
    place = FARM_PLACES[(level - 1) % len(FARM_PLACES)]
    if place == 8 and SNOW in MISSIONS[number]["strSetWeather"]:  # it has cacti
        place = FARM_PLACES[0]
    levels.append(dict(id=level, battleInfoId=number, bossId=CONVOY, idPosition=place, bossPosition=convoy_point(place), playerPositionId=0))
write("FarmMode/ConfigBattleFarmMode.txt", levels)

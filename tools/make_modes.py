#!/usr/bin/env python3
"""Writes the tower's floors and the farm mode's levels, with the tables of their loading screens.

Both borrow from the main missions: a floor has the strength of one, and packs that are made alike, a level its gun level and
its cash. So this writes the missions, too. Run it again after tools/make_skins.py. docs/modes.md and docs/balance.md have the
reasons for the numbers.
"""
import json

import make_missions as missions  # which writes them
from tables import CONFIG, read, write

FLOORS, FIRST_LOOPED = 60, 51
FIRST_MISSION, LAST_MISSION = 15, 67  # whose power floor 1 asks for, and the first computed floor
TOWER_PLACE = 206
TOWER_PAYS = 0.2  # times the mission
UNLOCK_AT_TOWER = "8"  # the price type of a skin that is a floor's gift
SNOW = "Snow"
# From which floor on a gun is asked for. Its first floor is its own; after that the known ones take turns.
GUNS = {1: "Blaster", 2: "AK47", 3: "XM1014", 4: "M1911", 8: "MP5", 11: "M3S90", 16: "P90", 22: "M249", 28: "M4A1"}
LAST_OF_BLASTER = 10  # it clears a full street by itself

TOWER_WAVES = 2000  # and the floor: the number of its waves. 1000 to 1008 are kept for daily missions
PACKS = 5
# How many enemies are alive at once on the full floors, the last of each ten from the first looped one on: as many as an average
# hand bears with the floor's gun.
AT_ONCE = dict(XM1014=20, M4A1=18, MP5=14, AK47=14, P90=14, M249=11, M1911=13, M3S90=12)
HEALTH_ABOVE = 2  # times the mission's, from floor 60 on, as cards do more by then than the power says
SUMMIT = 1.2  # times as many enemies as a floor beside it

# Whose power each car asks for. None of them pays gold: it would be worth more than harder ones.
FARM_MISSIONS = [22, 38, 57, 77, 98, 127, 152, 188, 232, 288, 368, 477, 760, 1140, 1600, 1980, 2340, 2960, 3670, 4350, 5000, 5680, 6340, 7000]
FARM_CASH, FARM_CASH_GROWS = 8300, 1.045  # the first one's, a third of what it pays
FARM_PLACES = [1, 7, 8]  # their scenes have a spawn point "Convoy"
CONVOY = 450

MISSIONS = {int(row["battleInfoID"]): row for row in read("Map/ConfigBattleUpBurningTown_4.43.txt")}
GUN_IDS = {row["picName"]: row["idItem"] for row in read("AllItem/ConfigWeapon_4.92.txt")}
# The first skin of each floor. Looped floors would give theirs again.
GIFTS = {int(row["price"]): f"{row['picName']}_{row['skinIndex']}"
         for row in reversed(read("AllItem/ConfigSkinForSale.txt"))
         if row["pricetype"] == UNLOCK_AT_TOWER and int(row["price"]) < FIRST_LOOPED}


def gun_of(floor):
    known, turn = [gun for first, gun in GUNS.items() if first <= floor], floor
    if floor > LAST_OF_BLASTER:
        known, turn = known[1:], floor + 2  # so that the last summits have a gun for them
    return GUNS.get(floor) or known[turn % len(known)]


def is_summit(floor):
    return floor % 10 == 0


def fullness(floor):
    """From 0 to 1: the looped floors fill up from the first of each ten to its summit, most of it in the last three."""
    return ((floor - FIRST_LOOPED) % 10 / 9) ** 4 if floor >= FIRST_LOOPED else 0


def between(least, most, share):
    return least + (most - least) * share


def cast(floor):
    """The kinds of a floor. Whoever takes all that the map offers comes there early, and has met them by then."""
    mission = FIRST_MISSION - 1 + floor // 6
    known = [kind for kind in missions.KINDS if kind.first <= mission and kind.points in (None, missions.IN_FRONT, missions.FLY_ROUTES)]
    return [known[(floor + i * len(known) // 4) % len(known)] for i in range(4)]


def waves_of(floor):
    """Packs like those of the missions, but each kind has its own speed, and more begin near."""
    climb = min((floor - 1) / (FIRST_LOOPED - 2), 1)
    enemies, most, near = 28 + 10 * climb, 7 + 2 * climb, 0.4 + 0.1 * climb
    full = AT_ONCE[gun_of(floor)] if floor >= FIRST_LOOPED else 0
    enemies, most, near = (between(*span, fullness(floor)) for span in ((enemies, 28 + 2 * full), (most, full), (near, 0.9)))
    if is_summit(floor):
        enemies, most = enemies * SUMMIT, most + 1
    shares = missions.shares(PACKS)
    packs = [missions.pack(floor, wave, round(enemies * share / sum(shares)), missions.SIDES[(floor + wave) % len(missions.SIDES)],
                           cast(floor), near, ends_ten=wave == PACKS and is_summit(floor))
             for wave, share in enumerate(shares, 1)]
    return missions.pack_rows(TOWER_WAVES + floor, packs, missions.SPEED.get, (round(most), round(most)))


write("Map/ConfigMission/Tower.txt", [row for floor in range(1, FLOORS + 1) for row in waves_of(floor)])

weather = next((row["strSetWeather"] for row in MISSIONS.values() if SNOW in row["strSetWeather"]), 0)
floors = []
for floor in range(1, FLOORS + 2):  # the one behind the last only gives its health to all computed ones
    number = FIRST_MISSION + round((floor - 1) * (LAST_MISSION - FIRST_MISSION) / FLOORS)
    health = between(1, HEALTH_ABOVE, fullness(floor)) if floor <= FLOORS else HEALTH_ABOVE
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
        missionID=TOWER_WAVES + min(floor, FLOORS),
        bossStr="",
        gift=GIFTS.get(floor, ""),
        biasHealthZombie=f"{float(MISSIONS[number]['biasHealthZombie']) * health:.4g}",
        PlayerPos=(floor - 1) // 2 % 2,
        SpawnV2=0))
write("Map/ConfigTowerMode.txt", floors)

# Computed floors: by how much the power that they ask for grows in ten of them, from which on. The health grows faster, as cards
# do. So the floor behind a summit asks for a little less than that.
GROWTH = {FLOORS + 1: 0.18, 91: 0.075, 101: 0.5, 151: 0.3, 301: 0.15}
HEALTH_GROWS = 1.4  # times as fast

beyond = floors[-1]
cash = f"{int(beyond['gamemoney']) / (20696 * (FLOORS + 1) ** 0.35):.3f}"
health_per_power = float(beyond["biasHealthZombie"]) / float(beyond["suggestGunPower"])
loops = []
for first in range(FLOORS + 1, max(GROWTH) + 1, 10):
    growth = [rate for floor, rate in GROWTH.items() if floor <= first][-1]
    loops.append(dict(
        ID=len(loops) + 1,
        CheckpointMission=first,
        IncreaseRate=f"{HEALTH_GROWS * growth / 10:.4g}",
        LoopStart=FIRST_LOOPED,
        LoopEnd=FLOORS,
        **missions.HEALTH_BY_DIFFICULTY,
        CashEasy=cash, CashNormal=cash, CashHard=cash, CashHell=cash, CashRIP=cash,
        PowerRequirement=f"{health_per_power:.4g}"))
    health_per_power *= (1 + HEALTH_GROWS * growth) / (1 + growth)
write("Map/ConfigLoopTowerMode.txt", loops)

# No floor has a hint of its own: the loading screen takes one of the floor's enemies.
hints = {row["ZombieID"]: row for row in read("ConfigBeforeLoadingNormal.txt") if row["UseConfigAfterLoading"] == "0"}
write("ConfigBeforeLoadingPylon.txt", [dict(row, BattleInfoID=-number) for number, row in enumerate(hints.values(), 1)])
write("ConfigAfterLoadingPylon.txt", [row for row in read("ConfigAfterLoadingNormal.txt")
                                          if not row["PicName"] and row["IsRandom"] == "1"])


def convoy_point(place):
    scene = next(row["picAtPos"] for row in read("Map/ConfigPosition.txt") if row["idPosition"] == str(place))
    director = json.loads((CONFIG.parent / f"Prefab/Battle/Gameplay_{scene}.json").read_text())
    return director["Gameplay"]["zombieSpawnPoints"].index("Convoy")


def written(mission):
    """The one that a later mission repeats."""
    for loop in reversed(read("Map/ConfigLoopMission.txt")):
        first, start, end = (int(loop[name]) for name in ("CheckpointMission", "LoopStart", "LoopEnd"))
        if mission >= first:
            return start + (mission - first) % (end - start + 1)
    return mission


levels = []
for level, number in enumerate(FARM_MISSIONS, 1):
    place = FARM_PLACES[(level - 1) % len(FARM_PLACES)]
    if place == 8 and SNOW in MISSIONS[written(number)]["strSetWeather"]:  # it has cacti
        place = FARM_PLACES[0]
    levels.append(dict(id=level, battleInfoId=number, bossId=CONVOY, idPosition=place, bossPosition=convoy_point(place), playerPositionId=0,
                       gamemoney=f"{round(FARM_CASH * FARM_CASH_GROWS ** (level - 1), -2):.0f}"))
write("FarmMode/ConfigBattleFarmMode.txt", levels)

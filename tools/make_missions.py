#!/usr/bin/env python3
"""Writes the main missions to assets/Config/Map/: battles, their waves, and how the game goes on after them.

What they are balanced against, and why, is in docs/balance.md. Gun levels and the health of enemies are read from their
tables, so run this again after changing those.
"""
from pathlib import Path

CONFIG = Path(__file__).parent.parent / "assets/Config"

MISSIONS = 40
PLAIN_ENEMIES = [1, 2, 3]  # three looks of one kind
BIG_ENEMY = 10
# The mission that brings each of the others in. From there on they take turns.
NEWCOMERS = {4: 4, 7: 5, 8: 6, 11: 7, 14: 8, 18: 9, 22: 11}
MACHINIST, DOZES = 7, "1;2"  # rows of ZombieBehavior: he stands until he hears shots
ON_ROOF, BEHIND_WALL = 8, 9  # spawn points from which enemies jump
JUMPS_FROM = 6  # the mission

HITS = 0.5  # of a player's shots that find an enemy
LEVELS_A_MISSION = 0.7
SPAWN_POINTS = 8  # of every battle scene; the first four are in front
MOST_ALIVE = 12

# The places of ConfigPosition, a mission each in turn, from the mission on.
PLACES = [(1, [2, 4, 3, 5]), (11, [1, 4, 6, 2, 5, 3])]


def read(name):
    header, *rows = [line.split("\t") for line in (CONFIG / name).read_text().splitlines()]
    return [dict(zip(header, row)) for row in rows]


def write(name, rows):
    lines = [list(rows[0])] + [row.values() for row in rows]
    (CONFIG / name).write_text("".join("\t".join(map(str, line)) + "\n" for line in lines))


GUN_POWER = {int(row["level"]): float(row["dps"]) for row in read("AllItem/ConfigUpgradeDPS.txt")}
HEALTH = {int(row["zombieId"]): float(row["totalHP"]) for row in read("Zombie/ConfigZombie.txt")}


def progress(mission):
    return (mission - 1) / (MISSIONS - 1)


def power(mission):
    """The gun power that a mission is made for. Levels count in parts, so that every mission is a bit harder."""
    level = max(1, mission * LEVELS_A_MISSION)
    low = int(level)
    return GUN_POWER[low] * (GUN_POWER[low + 1] / GUN_POWER[low]) ** (level - low)


def seconds_to_kill(mission):
    """A plain enemy, with that power."""
    return 2 + 0.6 * progress(mission)


def health_factor(mission):
    """What the health of enemies is multiplied by."""
    return HITS * power(mission) * seconds_to_kill(mission) / HEALTH[PLAIN_ENEMIES[0]]


def reward(mission):
    return round(3000 + 8100 * progress(mission) ** 0.7, -2)


def mixed(enemies, mission, wave):
    """Every third one is no plain enemy. A newcomer has his first mission to himself."""
    known = [NEWCOMERS[mission]] if mission in NEWCOMERS else [enemy for first, enemy in NEWCOMERS.items() if first < mission]
    return [known[(mission + 2 * wave + i // 3) % len(known)] if known and i % 3 == 1 else enemy for i, enemy in enumerate(enemies)]


def jump_point(mission, wave, i):
    """The third enemy of a wave, and in later missions the fifth, comes from the roof or over the wall."""
    return mission >= JUMPS_FROM and (i == 2 or i == 4 and mission > 12) and (ON_ROOF, BEHIND_WALL)[(mission + wave + i // 4) % 2]


def difficulty(mission):
    return 1 + (mission - 1) * 5 // MISSIONS


def place(mission):
    first, places = [entry for entry in PLACES if entry[0] <= mission][-1]
    return places[(mission - first) % len(places)]


battles = []
for mission in range(1, MISSIONS + 2):  # the one behind the last only gives its health to all computed ones
    ends_ten = mission % 10 == 0 and mission <= MISSIONS
    battles.append(dict(
        battleInfoID=mission,
        difficultInfo=min(difficulty(mission), 5),
        suggestGun=25,
        suggestGunLevel=max(1, int(mission * LEVELS_A_MISSION)),
        idPosition=place(mission),
        gamemoney=f"{reward(mission):.0f}",
        paymoney=mission // 2 if ends_ten else 0,
        type="B" if ends_ten else "",
        suggestGunPower=f"{power(mission):.4g}",
        bossID=0,
        strSetWeather=0,
        missionID=min(mission, MISSIONS),
        bossStr="",
        gift="",
        biasHealthZombie=f"{max(1, health_factor(mission)):.4g}",
        IDZombiePreview=0,
        PlayerPos=(mission - 1) // 3 % 2,
        SpawnV2=0))
write("Map/ConfigBattleUpBurningTown_4.43.txt", battles)

waves = []
for mission in range(1, MISSIONS + 1):
    count = 3 + (mission > 10) + (mission > 25)
    pause = 4 - 1.5 * progress(mission)  # between two enemies
    points = 4 if mission <= 5 else SPAWN_POINTS
    for wave in range(1, count + 1):
        is_last = wave == count
        enemies = [PLAIN_ENEMIES[(mission + wave + i) % 3] for i in range(5 + is_last + (mission > 10))]
        enemies = mixed(enemies, mission, wave)
        if is_last and mission % 10 == 0:
            enemies = [BIG_ENEMY] + enemies[:3]
        for i, enemy in enumerate(enemies):
            waves.append(dict(
                ID=len(waves) + 1,
                Mission=mission,
                Wave=wave,
                Alert=int(is_last),
                IDZombie=enemy,
                Number=1,  # always: a wave's health, a part of which brings the next wave, counts rows
                Position=jump_point(mission, wave, i) or (mission + wave + 3 * i) % points,
                Speed=1,
                timeWaitingSpawn=f"{i * pause:.1f}",
                maxZombies=MOST_ALIVE,
                timeDelay=0,
                strAction=DOZES if enemy == MACHINIST and i == 1 and wave == 1 else "",
                spawnImmediately=0,
                highlightColor="",
                baseScore=10,
                bonusForAR=0))
write("Map/ConfigMission.txt", waves)

# Later missions repeat 21 to 40. Levels cost more and more, so the growth slows down.
loops = []
for first, growth in [(41, 0.055), (101, 0.05), (201, 0.03), (301, 0.018), (501, 0.01)]:
    loops.append(dict(
        ID=len(loops) + 1,
        CheckpointMission=first,
        IncreaseRate=growth,
        LoopStart=21,
        LoopEnd=MISSIONS,
        Easy=1, Normal=1, Hard=1, Hell=1.05, RIP=1.1,
        CashEasy=1, CashNormal=1, CashHard=1, CashHell=1.05, CashRIP=1.1,
        PowerRequirement=f"{health_factor(MISSIONS + 1) / power(MISSIONS + 1):.4g}"))
write("Map/ConfigLoopMission.txt", loops)

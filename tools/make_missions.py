#!/usr/bin/env python3
"""Writes the main missions to assets/Config/Map/: battles, their waves, and how the game goes on after them.

What they are balanced against, and why, is in docs/balance.md. Gun levels are read from their table, so run this again
after changing those.
"""
from pathlib import Path

CONFIG = Path(__file__).parent.parent / "assets/Config"

MISSIONS = 40
PLAIN_ENEMIES = [1, 2, 3]  # three looks of one kind
BIG_ENEMY = 10
PLAIN_HEALTH = 100  # both as in ConfigZombie
BIG_HEALTH = 800

HITS = 0.5  # of a player's shots that find an enemy
LEVELS_A_MISSION = 0.68
SPAWN_POINTS = 8  # of every battle scene; the first four are in front
MOST_ALIVE = 12

# The places of ConfigPosition, a mission each in turn, from the mission on.
PLACES = [(1, [2, 4, 3, 5]), (11, [1, 4, 6, 2, 5, 3])]


def table(name, columns, rows):
    lines = [columns.split()] + rows
    text = "\n".join("\t".join(str(cell) for cell in line) for line in lines)
    (CONFIG / name).write_text(text + "\n")


def rounded(number, digits=4):
    return f"{float(f'{number:.{digits}g}'):g}" if number < 1e5 else f"{float(f'{number:.{digits}g}'):.0f}"


GUN_POWER = {}
for line in (CONFIG / "AllItem/ConfigUpgradeDPS.txt").read_text().splitlines()[1:]:
    level, dps, _ = line.split("\t")
    GUN_POWER[int(level)] = float(dps)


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


def health(mission):
    return HITS * power(mission) * seconds_to_kill(mission) / PLAIN_HEALTH


def reward(mission):
    return round(3000 + 8100 * progress(mission) ** 0.7, -2)


def difficulty(mission):
    return 1 + (mission - 1) * 5 // MISSIONS


def place(mission):
    first, places = [entry for entry in PLACES if entry[0] <= mission][-1]
    return places[(mission - first) % len(places)]


battles = []
for mission in range(1, MISSIONS + 2):
    ends_ten = mission % 10 == 0 and mission <= MISSIONS
    battles.append([
        mission, min(difficulty(mission), 5), 25, max(1, int(mission * LEVELS_A_MISSION)), place(mission),
        f"{reward(mission):.0f}", mission // 2 if ends_ten else 0, "B" if ends_ten else "", rounded(power(mission)), 0,
        "0", min(mission, MISSIONS), "", "", rounded(max(1, health(mission))), 0, mission % 2, 0])
table("Map/ConfigBattleUpBurningTown_4.43.txt",
      "battleInfoID difficultInfo suggestGun suggestGunLevel idPosition gamemoney paymoney type suggestGunPower bossID "
      "strSetWeather missionID bossStr gift biasHealthZombie IDZombiePreview PlayerPos SpawnV2", battles)

# One row an enemy, not one for several: a wave's health, of which a part brings the next wave, counts rows.
waves = []
for mission in range(1, MISSIONS + 1):
    count = 3 + (mission > 10) + (mission > 25)
    pause = 4 - 1.5 * progress(mission)  # between two enemies
    points = 4 if mission <= 5 else SPAWN_POINTS
    for wave in range(1, count + 1):
        is_last = wave == count
        enemies = [PLAIN_ENEMIES[(mission + wave + i) % 3] for i in range(5 + is_last + round(2 * progress(mission)))]
        if is_last and mission % 10 == 0:
            enemies = [BIG_ENEMY] + enemies[:3]
        for i, enemy in enumerate(enemies):
            waves.append([len(waves) + 1, mission, wave, int(is_last), enemy, 1, (mission + wave + 3 * i) % points, 1,
                          f"{i * pause:.1f}", MOST_ALIVE, 0, "", 0, "", 10, 0])
table("Map/ConfigMission.txt",
      "ID Mission Wave Alert IDZombie Number Position Speed timeWaitingSpawn maxZombies timeDelay strAction "
      "spawnImmediately highlightColor baseScore bonusForAR", waves)

# Later missions repeat 21 to 40. Levels cost more and more, so the growth slows down.
loops = []
for number, (first, growth) in enumerate([(41, 0.05), (101, 0.038), (201, 0.016), (501, 0.007)], 1):
    by_difficulty = [1, 1, 1, 1.05, 1.1]
    loops.append([number, first, growth, 21, 40] + by_difficulty * 2 +
                 [rounded(health(MISSIONS + 1) / power(MISSIONS + 1))])
table("Map/ConfigLoopMission.txt",
      "ID CheckpointMission IncreaseRate LoopStart LoopEnd Easy Normal Hard Hell RIP CashEasy CashNormal CashHard "
      "CashHell CashRIP PowerRequirement", loops)

#!/usr/bin/env python3
"""Writes the main missions to assets/Config/Map/: battles, their waves, and how the game goes on after them.

What they are balanced against, and why, is in docs/balance.md. Gun levels and the health of enemies are read from their
tables, so run this again after changing those.
"""
import itertools
import math
from dataclasses import dataclass

from tables import read, write

MISSIONS = 80
BY_LEVELS = 40  # up to here a mission is made for a gun level; later ones grow as the computed ones do
PLAIN_ENEMIES = [1, 2, 3]  # three looks of one kind
BIG_ENEMY = 10
TOAD = 144  # its tongue would strike past a boss who stands before the player
MACHINIST, DOZES = 7, "1;2"  # rows of ZombieBehavior: he stands until he hears shots
ON_ROOF, BEHIND_WALL = 8, 9  # spawn points from which enemies jump
PASTURE = 14  # the spawn point from which a deer goes to graze
JUMPS_FROM = 6  # the mission
HARBOUR = 7  # the place with water
LANE, NEST, SKY, YARD = 15, 16, 17, 18  # where bosses enter: Prefab/Battle/BossGround
IN_FRONT, FLY_ROUTES, CRAWL_ROUTES, IN_WATER = (0, 1, 2, 3), (0, 1, 2), (0, 1), (12, 10)


@dataclass
class Kind:
    first: int  # the mission that brings it in
    row: int  # of ConfigZombie
    points: tuple = None  # spawn points or routes; without any it comes as walkers do, also from the roof
    actions: tuple = ("",)
    effort: float = 1  # how much longer it takes than its health says, since it hides, flies or is armoured
    pack: int = 1  # so many come at once
    is_rare: bool = False  # one in every other wave, in its first mission in one and without others: more overrun a slow player, who can't hit them
    place: int = None  # it can't be elsewhere
    needs_host: bool = False
    is_hard: bool = False  # on a slow player: half as many ambushes in its first mission


@dataclass
class Boss:
    mission: int
    row: int  # of ConfigZombie
    waves: int = 1  # of his escort: some bring the last one again and again, others call them in turn
    escort: int = 1  # in each of them. A battle without any is won at once, so those who fight alone also have one
    company: int = 0  # the row of them all, in place of plain ones
    point: int = LANE
    place: int = None  # where he needs room
    says: str = ""  # the rest of what his mission tells him: set of actions, level, route, weak points
    helpers: int = 0  # groups that his list of actions calls in, from spawn points of the mission's own
    alone: bool = False  # until he calls them
    brings: tuple = ()  # the rows that begin his escort and each group of helpers, in place of kinds that are known by then


# A boss whose row is not there yet is left out.
BOSSES = [
    Boss(15, 309, escort=3, point=YARD),  # Rocky
    Boss(20, 319, waves=3, escort=3),  # Troll
    Boss(25, 323, escort=3, point=YARD),  # Chief
    Boss(30, 327, point=NEST),  # Sailor
    Boss(35, 344, point=YARD, says="-1;0", helpers=2),  # Rocky of sandstone
    Boss(40, 321, waves=3, escort=3, point=SKY),  # Butcher
    Boss(45, 332, waves=3, escort=2, company=186, point=YARD),  # Surgeon, with sprinters
    Boss(50, 324, point=SKY),  # Queen
    Boss(55, 343, point=NEST, says="-1;0", helpers=2),  # Sailor in oilskins
    Boss(60, 325, point=NEST),  # Giant snake
    Boss(65, 347, company=9, point=YARD, says="-1;0", helpers=2, alone=True),  # Chief of the riot police, with policemen
    Boss(70, 342, escort=3),  # Ripper
    Boss(75, 350, says="-1;0;0", helpers=2, brings=(9, 11)),  # Ripper of vines, with two eyes
    Boss(78, 350, says="-1;3;1", helpers=2, brings=(11, 4)),  # and with six
    Boss(80, 352, point=SKY, says="-1;0;1", helpers=2, alone=True, brings=(9, 5)),  # Queen of blood
]

WALLS = ("-7,3.2,11", "7,3.2,11")
CEILINGS = ("7,3.2,11|2,5,11", "-7,3.2,11|-2,5,11")
HOVERS = ("0|1", "0|2", "0|3")
LEAPS = ("4|2;1|2|5",)
KINDS = [
    Kind(4, 4),  # worker
    Kind(5, 140, IN_FRONT),  # dog
    Kind(7, 5),  # secretary
    Kind(8, 6),  # spitter
    Kind(11, MACHINIST),
    Kind(12, 170, IN_FRONT, is_hard=True),  # athlete
    Kind(13, 171, IN_FRONT, effort=1.5),  # hazmat
    Kind(14, 8),  # chef
    Kind(16, 141, IN_FRONT),  # dog that pounces
    Kind(17, 142, FLY_ROUTES, HOVERS, effort=1.5),  # bat
    Kind(18, 9),  # policeman
    Kind(19, 210, IN_FRONT),  # boomer
    Kind(21, 144, IN_FRONT, is_hard=True),  # toad
    Kind(22, 11),  # soldier
    Kind(23, 180, IN_FRONT),  # skater
    Kind(24, 212, IN_FRONT),  # screamer
    Kind(26, 102, IN_FRONT, effort=1.5, is_hard=True),  # leech
    Kind(27, 181),  # worker with a drill
    Kind(28, 172, IN_FRONT),  # burning hazmat
    Kind(29, 173, (0, 1), is_rare=True),  # scientist
    Kind(31, 104, IN_FRONT, effort=1.5),  # snail
    Kind(32, 214, FLY_ROUTES, effort=1.5),  # desmodus
    Kind(33, 145, IN_FRONT),  # toad that bursts
    Kind(34, 216, IN_FRONT),  # patient
    Kind(36, 182),  # policeman with a taser
    Kind(37, 146, (PASTURE,)),  # deer
    Kind(38, 218, IN_FRONT),  # nurse
    Kind(39, 148, IN_FRONT, effort=1.5),  # hedgehog
    Kind(41, 150, IN_FRONT),  # crocodile
    Kind(42, 106, IN_FRONT, WALLS, is_hard=True),  # spider
    Kind(43, 147, (PASTURE,)),  # grown deer
    Kind(46, 183, is_hard=True),  # soldier with a submachine gun
    Kind(47, 152, (0,), effort=1.5),  # raven
    Kind(48, 110, IN_FRONT, WALLS + CEILINGS, effort=1.5, is_rare=True),  # beetle
    Kind(49, 222, CRAWL_ROUTES, is_hard=True),  # ceiling crawler
    Kind(51, 112, (0, 1), effort=2, is_rare=True, is_hard=True),  # worm
    Kind(52, 114, IN_WATER, effort=2, is_rare=True, place=HARBOUR, is_hard=True),  # piranhas
    Kind(53, 107, IN_FRONT, CEILINGS, is_rare=True),  # hanging spider
    Kind(54, 224, IN_FRONT),  # elite spitter
    Kind(56, 184),  # traffic policeman
    Kind(57, 118, IN_FRONT, WALLS + CEILINGS, effort=1.5, is_rare=True),  # gecko
    Kind(58, 226, IN_FRONT, effort=1.5, is_hard=True),  # Ripper
    Kind(59, 185, effort=1.5, is_hard=True),  # bruiser
    Kind(61, 120, IN_WATER, effort=1.5, place=HARBOUR, is_hard=True),  # shark
    Kind(62, 176, IN_FRONT, effort=1.5),  # nurse with a second form
    Kind(63, 100, IN_FRONT, effort=1.5, pack=3),  # scarab
    Kind(64, 177, IN_FRONT, effort=1.5),  # inferno hazmat
    Kind(66, 174, IN_FRONT, LEAPS, effort=1.5),  # jumper
    Kind(67, 178, IN_FRONT, LEAPS, effort=2),  # elite jumper
    Kind(68, 179, IN_FRONT, effort=2),  # two heads
    Kind(71, 228, IN_FRONT, is_hard=True),  # elite Ripper
    Kind(72, 220, IN_FRONT, is_hard=True),  # singer
    Kind(73, 116, IN_FRONT, needs_host=True),  # parasite
    Kind(74, 175, IN_FRONT, effort=1.5),  # doctor
    Kind(76, 154, FLY_ROUTES, HOVERS, effort=1.5, is_hard=True),  # mad genius
]

HITS = 0.5  # of a player's shots that find an enemy
LEVELS_A_MISSION, LEVELS_LATER = 0.7, 0.85  # later: from mission 20 on, when levels do less
SPAWN_POINTS = 8  # of every battle scene; the first four are in front
SIDES = [IN_FRONT, (0, 2, 4, 6), (1, 3, 5, 7)]  # ahead, and to the left and the right of it
RAILROAD, BACK_THERE = 8, (25, 26)  # there everybody comes from ahead, or from where the button turns him first
SNOWLESS = (2, 3, RAILROAD)  # palms and cacti: there it rains instead
NEAR, MIDWAY = (19, 20, 21), (22, 23, 24)  # out of the ground, 8 and 16 metres ahead; only plain walkers can
MOST_ALIVE, MOST_IN_THE_END, MOST_BESIDE_A_BOSS = 8, 9, 12  # bodies count, too
LESS_IN_AN_AMBUSH = 2  # of either, so that a slow player has a hand free
PACK = 5.2
PACK_PAUSE = 0.4  # between two of a pack

# Two who come out of nowhere and strike once, hard: one breaks out of the street, and a hound leaps past the player's shoulder. They
# take turns, after the first missions, in which it is one, near the end.
LURKERS, HOUNDS = (188, 187), (190, 189)  # in the first missions, and later
TOUGH_LURKER = 191  # the last of them in a street. No hound is as tough: nobody could stop it
LURKS_FROM, HOUND_FROM, LURKS_OFTEN_FROM = 6, 9, 12  # missions
LAIRS = {0: (27, 28, 29, 30), 1: (31, 32, 33, 34), 3: (29, 30)}  # spawn points, by the point where the player stands
BEHIND_HIM = 35
# With which packs one comes, in fifths of those that allow it. A mission each in turn, so that nobody counts on him.
AMBUSHES = [(0, 2, 4), (1, 4), (0, 2, 3), (1, 2, 4), (0, 3, 4), (0, 2), (0, 1, 4)]

# The places of ConfigPosition, a mission each in turn, from the mission on.
PLACES = [(1, [2, 4, 3, 1, 5, 8, 2, 4, 3, 5]), (11, [1, 4, 7, 2, 8, 6, 5, 7, 3, 1, 8])]

# From the third mission on they take turns; "0" is the place's own air. Enemies enter up to 40 metres away, so no fog
# ends before 75. src/battle/weather/weather_data.h tells the form.
RAIN = "f(215_38_42; -4; 95; 225_35_32; -4; 80; 15; -1) | p(Rain; 0; 0; 0; 1)"
SNOW = "f(225_22_72; -4; 100; 240_25_62; -4; 85; 15; -1) | p(Snow; 0; 0; 0; 1)"
WEATHERS = [
    "f(28_45_62; 4; 150; 18_50_55; 4; 120; 20; -1) | p(Leaf; 0; 0; 0; 0)",
    RAIN,
    "0",
    SNOW,
    "f(12_62_58; -2; 100; 5_70_42; -2; 85; 60; 1) | p(Ash; 0; 0; 0; 1)",
]
RULES = {44: "THE_CURSED_BOND", 49: "INTOXICATED", 54: "OVER_NURTURED"}  # rows of ConfigSpecialMission
BEHIND_GATE = 2  # the stand point from which the player only walks in
# Where the first missions begin: in the middle, looking ahead, to the right of it, or to the left. The others walk.
VIEWS = {1: 0, 2: 0, 3: 1, 4: 1, 5: 3, 7: 3, 8: 3, 10: 1}
FIRST_TURNS = [5, 5, 6]  # of the first mission, who come one by one: its lesson stops the battle


GUN_POWER = {int(row["level"]): float(row["dps"]) for row in read("AllItem/ConfigUpgradeDPS.txt")}
HEALTH = {int(row["zombieId"]): float(row["totalHP"]) for row in read("Zombie/ConfigZombie.txt")}
SPEED = {int(row["zombieId"]): row["zombieSpeed"] for row in read("Zombie/ConfigZombie.txt")}
GEAR_HEALTH = {row["EquipmentId"]: float(row["Hp"]) for row in read("ConfigEquipmentNew.txt")}
GEAR = {int(row["zombieId"]): row["strEquipmentIDs"].split(";") for row in read("Zombie/ConfigZombie.txt")}
KINDS = [kind for kind in KINDS if kind.row in HEALTH]
BOSSES = {boss.mission: boss for boss in BOSSES if boss.row in HEALTH}

# From which mission on the health grows by how much a mission. Levels cost more and more, so the growth slows down.
GROWTH = [(BY_LEVELS + 1, 0.0236), (MISSIONS + 1, 0.016), (101, 0.007), (201, 0.005), (301, 0.0025), (501, 0.0008)]
HEALTH_BY_DIFFICULTY = dict(Easy=1, Normal=1, Hard=1, Hell=1.01, RIP=1.02)
CASH_BY_DIFFICULTY = HEALTH_BY_DIFFICULTY | dict(Hell=1.05, RIP=1.1)


def progress(mission):
    return (mission - 1) / (BY_LEVELS - 1)


def power_at(level, powers=GUN_POWER):
    """What guns do at a level. Levels count in parts, so that every mission is a bit harder."""
    low = int(level)
    return powers[low] * (powers[low + 1] / powers[low]) ** (level - low)


def power(mission):
    """The gun power that a mission is made for."""
    return power_at(max(1, min(mission, 20) * LEVELS_A_MISSION + max(mission - 20, 0) * LEVELS_LATER))


def seconds_to_kill(mission):
    """A plain enemy, with that power."""
    return 2 + 0.6 * progress(mission)


def steady_health(mission):
    """What the health of enemies is multiplied by, before the mission's difficulty counts."""
    first, rate = GROWTH[0]
    if mission <= first:
        return HITS * power(mission) * seconds_to_kill(mission) / HEALTH[PLAIN_ENEMIES[0]]
    doublings, rest = divmod(rate * (mission - first), 1)
    return steady_health(first) * 2 ** doublings * (1 + rest)


HEALTH_PER_POWER = steady_health(BY_LEVELS + 1) / power(BY_LEVELS + 1)


def surcharge(mission, by_difficulty):
    return list(by_difficulty.values())[difficulty(mission) - 1] if BY_LEVELS < mission <= MISSIONS else 1


def health_factor(mission):
    return steady_health(mission) * surcharge(mission, HEALTH_BY_DIFFICULTY)


def with_cards(mission):
    """The power that the game shows counts what cards' skills may do, so the one that a mission asks for does, too: as much as
    free boxes have brought by then."""
    return 1 + 0.4 * min(max(mission - 5, 0) / 15, 1) + 0.0025 * max(mission - 20, 0)


def suggested(mission):
    """The gun level and the power that its card asks for. Cards bring a part of the power, and after the first missions more guns
    bring half of its growth, so the level asks for less."""
    guns = power(mission) if mission <= BY_LEVELS else health_factor(mission) / HEALTH_PER_POWER
    by_level = math.sqrt(power(min(mission, BY_LEVELS)) * guns)
    return max(level for level, dps in GUN_POWER.items() if dps <= by_level), with_cards(mission) * guns


def reward(mission):
    if mission <= BY_LEVELS:
        return round(3000 + 8100 * progress(mission) ** 0.7, -2)
    return round(2108.8 * mission ** 0.45 * surcharge(mission, CASH_BY_DIFFICULTY), -2)


def gold(mission):
    """Each ten missions pay 5 more than the ten before, by three wins. A loss keeps 6 % of one, which below 20 is nothing; of a
    boss's it would keep 30 %, so he has none."""
    ten = 5 * (mission // 10 + 1)
    return {3: ten // 3, 6: (ten + 1) // 3, 9: (ten + 2) // 3}.get(mission % 10, 0)


def newcomer(mission):
    return next((kind for kind in KINDS if kind.first == mission), None)


def cast(mission, wave):
    """The kinds of a wave. A newcomer is alone among the walkers at first; the others are the latest and a few old ones."""
    known = [kind for kind in KINDS if kind.first < mission and kind.place in (None, place(mission))]
    new = newcomer(mission)
    if new and (wave <= 2 or mission < 20):
        return [new]
    if len(known) <= 4:
        return known
    old = [known[(7 * mission + 11 * i) % (len(known) - 2)] for i in range(1 if new else 3)]
    return [new, known[-1], new] + old if new else known[-2:] + old


def crowd(mission):
    """How many enemies. They die fast in the first missions, and grow tougher later."""
    if RULES.get(mission) == "OVER_NURTURED":
        return 24  # he has 110 seconds, or more if he is hit
    new = newcomer(mission)
    return min(24 + mission, 36) - 7 * (new is not None and new.is_rare)


def shares(count):
    """How large each pack of a battle is beside the others: a small one first, then one breathes after each large one, and the
    end is the climax."""
    return [0.6] + [(1.2, 0.8)[i % 2] for i in range(count - 2)] + [1.5]


def packs(enemies):
    """How large each wave is. None but the last is larger than the street may hold, as its rest comes at once when the next one
    is called."""
    found = shares(min(max(round(enemies / PACK), 3), 7))
    sizes = [round(enemies * share / sum(found)) for share in found]
    return [min(size, MOST_ALIVE) for size in sizes[:-1]] + [min(sizes[-1], MOST_IN_THE_END)]


def difficulty(mission):
    """After the first climb it goes from hard to hardest in every twenty missions."""
    like = mission if mission <= BY_LEVELS else 21 + (mission - 21) % 20
    return 1 + (like - 1) * 5 // BY_LEVELS


def place(mission):
    if mission in BOSSES and BOSSES[mission].place:
        return BOSSES[mission].place
    if newcomer(mission) and newcomer(mission).place:
        return newcomer(mission).place
    first, places = [entry for entry in PLACES if entry[0] <= mission][-1]
    return places[(mission - first) % len(places)]


def weather(mission):
    if mission < 3:
        return "0"
    found = WEATHERS[(mission - 3) % len(WEATHERS)]
    return RAIN if found == SNOW and place(mission) in SNOWLESS else found


def stand_points(mission):
    """Where the player begins, and where he walks to at which wave. Bosses come down the lane, to the middle."""
    if mission in BOSSES:
        return 0, {}
    if mission > 5 and mission % 4 == 1:
        return BEHIND_GATE, {1: 0, 3: 1}
    if mission > 5 and mission % 4 == 2 and mission % 10:
        return 0, {2: 1}
    return VIEWS.get(mission, (mission - 1) // 3 % 2), {}


def has_portals(mission):
    """They swallow classic walkers only, so the fourth enemy of each wave is a machinist who comes down the lane."""
    return mission > 15 and mission % 5 == 1


def work(row, effort=1):
    """In plain enemies."""
    return effort * (HEALTH[row] + sum(GEAR_HEALTH.get(piece, 0) for piece in GEAR[row])) / HEALTH[PLAIN_ENEMIES[0]]


def first_entries(wave):
    """Of the first mission: plain ones, as (turn, row, spawn point, action text)."""
    return [(i, PLAIN_ENEMIES[(1 + wave + i) % 3], 0 if wave == 1 and i == 0 else (1 + wave + 3 * i) % 4, "")
            for i in range(FIRST_TURNS[wave - 1])]


def side(mission, wave):
    """Where a pack comes from: spawn points."""
    if place(mission) == RAILROAD:
        return BACK_THERE if wave % 3 == 0 else IN_FRONT
    return IN_FRONT if mission <= 5 else SIDES[(mission + wave) % len(SIDES)]


def entries(mission, wave, size, is_last):
    """A pack of a mission, as first_entries. Of its plain ones some creep out of the ground."""
    points = side(mission, wave)
    is_behind = points == BACK_THERE
    brings_rare = any(kind.first == mission and kind.is_rare for kind in KINDS)
    kinds = [kind for kind in cast(mission, wave)
             if not kind.is_rare or (wave == 2 if kind.first == mission else wave % 2 == 0 and not brings_rare)]
    if is_behind:
        kinds = [kind for kind in kinds if kind.points in (None, IN_FRONT) and kind.actions == ("",)]
    return pack(mission, wave, size, points, kinds, 0 if is_behind else 0.6 if is_last else 0.4,
                ends_ten=is_last and mission % 10 == 0, jumps=mission >= JUMPS_FROM and not is_behind, portals=has_portals(mission))


def ambushes(mission, count):
    """With which of its packs somebody lurks: never while the player walks or looks behind him, nor while a newcomer is new."""
    new, walks = newcomer(mission), stand_points(mission)[1]
    free = [wave for wave in range(3 if new else 2, count + 1) if wave not in walks and side(mission, wave) != BACK_THERE]
    if mission < LURKS_OFTEN_FROM:
        return free[-1:] if mission >= LURKS_FROM else []
    found = sorted({free[len(free) * fifth // 5] for fifth in AMBUSHES[mission % len(AMBUSHES)]})
    return found[-1::-2][::-1] if new and new.is_hard else found


def ambushers(mission, count):
    if mission < LURKS_OFTEN_FROM:
        return [(LURKERS, HOUNDS)[mission == HOUND_FROM][0]] * count
    found = [(LURKERS, HOUNDS)[(mission + turn) % 2][1] for turn in range(count)]
    if LURKERS[1] in found and place(mission) != RAILROAD:  # there a tough one keeps a slow player from looking behind him
        found[-1 - found[::-1].index(LURKERS[1])] = TOUGH_LURKER
    return found


def with_ambushes(mission, waves):
    """Each takes the place of the last plain enemy of his pack."""
    start, walks = stand_points(mission)
    chosen = ambushes(mission, len(waves))
    for wave, enemy in zip(chosen, ambushers(mission, len(chosen))):
        found = waves[wave - 1]
        if place(mission) == RAILROAD:  # its wall is far to the right: who looks there doesn't see the street crack
            found[:] = [(at, row, 0 if point == BEHIND_WALL else point, action) for at, row, point, action in found]
        lairs = LAIRS[([start] + [point for first, point in walks.items() if first < wave])[-1]]
        last = max(i for i, (_, row, *_) in enumerate(found) if row in PLAIN_ENEMIES)
        found[last] = found[last][0], enemy, BEHIND_HIM if enemy in HOUNDS else lairs[(mission + wave) % len(lairs)], ""
    return waves


def packs_of(mission, enemies):
    sizes = packs(enemies)
    return [entries(mission, wave, size, wave == len(sizes)) for wave, size in enumerate(sizes, 1)]


def pack(number, wave, size, points, kinds, near, ends_ten=False, jumps=True, portals=False):
    """Every third is of a kind. The share `near` of the pack creeps out of the ground, as far as it has plain ones. A pack of tough
    ones is smaller."""
    is_behind, near = points == BACK_THERE, round(size * near)
    found, left = [], 1.3 * size
    if ends_ten:
        found, size = [(0, BIG_ENEMY, IN_FRONT[number // 10 % 4], "")], size - 3
    for i in range(size):
        if left < 1 and i > 2:
            break
        choice = wave + i // 3
        point = points[(wave + i) % len(points)]
        kind = Kind(1, PLAIN_ENEMIES[(number + wave + i) % 3])
        if i % 3 == 1 and kinds:
            new = kinds[(number + 2 * wave + i // 3) % len(kinds)]
            if not (new.is_rare and any(row == new.row for _, row, *_ in found)):
                kind = new
            point = point if is_behind or not kind.points else kind.points[choice % len(kind.points)]
        elif portals and i == 3:
            kind, point = Kind(1, MACHINIST), wave % 2
        elif jumps and i == 2:
            point = (ON_ROOF, BEHIND_WALL)[(number + wave) % 2]
        elif near > 0:
            near -= 1
            point = (NEAR, MIDWAY)[near % 2][(wave + near // 2) % 3]
        for member in range(kind.pack):
            dozes = kind.row == MACHINIST and i == 1 and wave == 1
            if dozes:
                point = IN_FRONT[number % 4]  # one who stands out of sight is taken for stuck
            if kind.needs_host:
                found.append((i - 0.5, PLAIN_ENEMIES[(number + wave + i) % 3], point, ""))
            found.append((i + 0.1 * member, kind.row, point, DOZES if dozes else kind.actions[choice % len(kind.actions)]))
            left -= work(kind.row, kind.effort) + kind.needs_host
    return found


def escort(boss, wave):
    """As entries, all on foot: mostly plain ones, the first of a later boss being of an older kind, and his company."""
    known = [kind for kind in KINDS if kind.first < boss.mission and kind.points == IN_FRONT
             and kind.actions == ("",) and kind.effort == kind.pack == 1]
    leaders = boss.brings or [kind.row for kind in known]
    leader = (boss.mission + wave) % len(leaders)
    leader += leaders[leader] == TOAD
    return [(i, boss.company or (leaders[leader] if i == 0 and boss.mission > 20 else PLAIN_ENEMIES[(wave + i) % 3]),
             (wave + 2 * i) % 4 if boss.company else (wave + 2 * i) % 6, "") for i in range(boss.escort)]


battles = []
for mission in range(1, MISSIONS + 2):  # the one behind the last only gives its health to all computed ones
    ends_ten = mission % 10 == 0 and mission <= MISSIONS
    boss = BOSSES.get(mission)
    battles.append(dict(
        battleInfoID=mission,
        difficultInfo=difficulty(mission),
        suggestGun=25,
        suggestGunLevel=suggested(mission)[0],
        idPosition=place(mission),
        gamemoney=f"{reward(mission):.0f}",
        paymoney=gold(mission),
        type="B" if ends_ten or boss else RULES.get(mission, ""),
        suggestGunPower=f"{suggested(mission)[1]:.{0 if mission > BY_LEVELS else 1}f}",
        bossID=boss.row if boss else 0,
        strSetWeather=weather(mission),
        missionID=min(mission, MISSIONS),
        bossStr=f"{boss.point};{boss.says}".rstrip(";") if boss else "",
        gift="teleport:Lane" if has_portals(mission) else "",
        biasHealthZombie=f"{max(1, health_factor(mission)):.4g}",
        IDZombiePreview=boss.row if boss else 0,
        PlayerPos=stand_points(mission)[0],
        SpawnV2=2 if boss and boss.helpers else 0))
write("Map/ConfigBattleUpBurningTown_4.43.txt", battles)

write("Map/ConfigPlayerMoveInBattle.txt", [
    dict(missionId=mission, Wave=wave, Group=1, time=0.3, PlayerPos=point, Speed=2, rotateSpeed=4, isMoveForward="true")
    for mission in range(1, MISSIONS + 1) for wave, point in stand_points(mission)[1].items()])



def row(number, mission, wave, is_last, enemy, point, seconds, action="", speed=1, most=MOST_BESIDE_A_BOSS):
    return dict(
        ID=number,
        Mission=mission,
        Wave=wave,
        Alert=int(is_last),
        IDZombie=enemy,
        Number=1,  # always: a wave's health, a part of which brings the next wave, counts rows
        Position=point,
        Speed=speed,
        timeWaitingSpawn=f"{seconds:.1f}",
        maxZombies=most,
        timeDelay=0,
        strAction=action,
        spawnImmediately=0,
        highlightColor="",
        baseScore=10,
        bonusForAR=0)


def pack_rows(number, waves, speed=lambda enemy: 1, most=(MOST_ALIVE, MOST_IN_THE_END)):
    """The waves of a battle without a boss. `most` are alive at once, and in the end."""
    numbers = itertools.count(100 * number)  # so that a new enemy changes only the missions that he is in
    for wave, found in enumerate(waves, 1):
        is_last = wave == len(waves)
        alive = most[is_last] - LESS_IN_AN_AMBUSH * any(enemy in (*LURKERS, *HOUNDS, TOUGH_LURKER) for _, enemy, *_ in found)
        for turn, enemy, point, action in found:
            yield row(next(numbers), number, wave, is_last, enemy, point, turn * PACK_PAUSE, action, speed(enemy), alive)


def boss_rows(number, boss, pause, speed=lambda enemy: 1):
    numbers = itertools.count(100 * number)
    for wave in range(1, boss.waves + 1):
        for turn, enemy, point, action in escort(boss, wave):
            yield row(next(numbers), number, wave, wave == boss.waves, enemy, point, turn * pause, action, speed(enemy))


numbers = itertools.count(100)
waves = [row(next(numbers), 1, wave, wave == len(FIRST_TURNS), enemy, point, turn * 4)
         for wave in range(1, len(FIRST_TURNS) + 1) for turn, enemy, point, _ in first_entries(wave)]
for mission in range(2, MISSIONS + 1):
    boss = BOSSES.get(mission)
    waves += boss_rows(mission, boss, 4 - 1.5 * min(progress(mission), 1)) if boss else pack_rows(
        mission, with_ambushes(mission, packs_of(mission, crowd(mission))))
write("Map/ConfigMission.txt", waves)

# A boss with helpers has one wave of his own, and a place for each row. What ConfigMission has for him is not played.
ENTRIES = ((-2.5, 27), (2.5, 27), (0, 30), (-3.5, 24), (3.5, 24), (0.8, 26))
for boss in BOSSES.values():
    if not boss.helpers:
        continue
    enemies = [(enemy, "", 3 * turn) for turn, enemy, _, _ in escort(boss, 1) if not boss.alone]
    enemies += [(enemy, f"Summon:{group},0", turn) for group in range(boss.helpers)
                for turn, enemy in enumerate([3, boss.company or escort(boss, group + 2)[0][1]])]
    enemies.sort(key=lambda each: each[2])
    places = [dict(
        ID=i + 1, Mission=boss.mission, SpawnPoint="{};0;{};180".format(*ENTRIES[i % len(ENTRIES)]), JumpPoint="", TopWallPoint1="",
        TopWallPoint2="", WayPoint="", AppearType=0, WayPointActionType=0, WayPointPathType=0, FlyingPath="", ExtentData=extra)
        for i, (_, extra, _) in enumerate(enemies)]
    write(f"MissionV3/LD_{boss.mission:05}.txt", [
        row(i + 1, boss.mission, 1, True, enemy, i, seconds) for i, (enemy, _, seconds) in enumerate(enemies)])
    write(f"MissionV3/LP_{boss.mission:05}.txt", places)
    write(f"MissionV3/MissionInfo/{boss.mission:05}.txt", [dict(
        Mission=boss.mission, PlayerPosition="0;0;0", PlayerEulerAngle="0;0;0", RotateMinMaxX="-60;60", RotateMinMaxY="-40;40",
        SceneId=place(boss.mission), ExtentData="")])

# Later missions repeat the second half of the written ones.
write("Map/ConfigLoopMission.txt", [
    dict(ID=number, CheckpointMission=first, IncreaseRate=rate, LoopStart=BY_LEVELS + 1, LoopEnd=MISSIONS,
         **HEALTH_BY_DIFFICULTY, **{"Cash" + name: factor for name, factor in CASH_BY_DIFFICULTY.items()},
         PowerRequirement=f"{HEALTH_PER_POWER / with_cards(MISSIONS):.4g}")
    for number, (first, rate) in enumerate(GROWTH[1:], 1)])

# ---- The short-time event: battles of its own, for a player who begins again at gun level 1 and has two days. One is like a
# campaign mission with fewer waves, and made for a much higher level than the one before. Nobody walks there.
EVENT_BATTLES = 50
EVENT_LEVELS = 1.4  # from one to the next
EVENT_CROWD = 14
LIKE = [mission for mission in range(11, BY_LEVELS) if mission not in BOSSES and not has_portals(mission)]
EVENT_BOSSES = [boss for boss in BOSSES.values() if boss.point in (LANE, YARD) and not boss.helpers and not boss.place]
FORMS = {  # config bundle: a boss in every so many battles
    "EventShortTimeForm1Config2D": 0, "EventShortTimeForm2Config2D": 3, "EventShortTimeForm2Config4D": 3, "EventShortTimeForm3Config4D": 0}
PAGES = {int(row["ZombieID"]): row for row in read("ConfigBeforeLoadingNormal.txt")}
EVENT_GUNS = {int(row["level"]): row for row in read(f"../bundles/{next(iter(FORMS))}/ConfigUpgradeDPS.txt")}
EVENT_POWER = {level: float(row["dps"]) for level, row in EVENT_GUNS.items()}
BOSS_PAGES = {BOSSES[int(row["battleInfoId"])].row: row for row in read("ConfigBossLoading.txt") if int(row["battleInfoId"]) in BOSSES}


def event_level(battle):
    return 1 + EVENT_LEVELS * (battle - 1)


def event_cash(battle):
    """What the levels up to the next battle cost, and a third more."""
    low, high = event_level(battle), event_level(battle + 1)
    cost = sum(int(EVENT_GUNS[level + 1]["price"]) * (min(level + 1, high) - max(level, low)) for level in range(int(low), int(high) + 1))
    return round(1.33 * cost + 1500, -2)


def event_waves(battle, like, boss):
    return boss_rows(battle, boss, 2.5, SPEED.get) if boss else pack_rows(battle, packs_of(like, EVENT_CROWD), SPEED.get)


for bundle, every in FORMS.items():
    battles, waves, pages, boss_pages = [], [], [], []
    for battle in range(1, EVENT_BATTLES + 1):
        boss = EVENT_BOSSES[(battle // every - 1) % len(EVENT_BOSSES)] if every and battle % every == 0 else None
        like = LIKE[(battle - 1) % len(LIKE)]
        level = event_level(battle)
        rows = list(event_waves(battle, like, boss))
        waves += rows
        battles.append(dict(
            battleInfoID=battle,
            difficultInfo=1 + (battle - 1) * 5 // EVENT_BATTLES,
            suggestGun=25,
            suggestGunLevel=int(level),
            idPosition=place(like),
            gamemoney=f"{event_cash(battle):.0f}",
            paymoney=0,
            type="B" if boss else "",
            suggestGunPower=f"{power_at(level, EVENT_POWER):.0f}",
            bossID=boss.row if boss else 0,
            strSetWeather=weather(like),
            missionID=battle,
            bossStr=f"{boss.point};{boss.says}".rstrip(";") if boss else "",
            gift="",
            biasHealthZombie=f"{HITS * power_at(level, EVENT_POWER) * 2 / HEALTH[PLAIN_ENEMIES[0]]:.4g}",
            IDZombiePreview=boss.row if boss else 0,
            PlayerPos=0 if boss else battle % 2,
            SpawnV2=1))
        known = [each["IDZombie"] for each in rows if each["IDZombie"] in PAGES] or PLAIN_ENEMIES
        newest = max(known, key=lambda enemy: (enemy not in PLAIN_ENEMIES, known.count(enemy)))
        pages.append({**PAGES[newest], "BattleInfoID": battle, "UseConfigAfterLoading": 0})
        if boss and boss.row in BOSS_PAGES:
            boss_pages.append({**BOSS_PAGES[boss.row], "battleInfoId": battle})
    write(f"../bundles/{bundle}/ConfigBattleUpBurningTown.txt", battles)
    write(f"../bundles/{bundle}/ConfigMission2.txt", waves)
    write(f"../bundles/{bundle}/ConfigBeforeLoadingEST.txt", pages)
    if boss_pages:
        write("ConfigBossLoadingEST.txt", boss_pages)

#!/usr/bin/env python3
"""Writes the missions of the campaign to assets/Config/Map/: the battles, their waves, and how the game continues after the last mission.
It also writes the battles of the Outbreak.

docs/balance.md explains the rules and the reasons for the numbers. The script reads the gun levels and the health of enemies from their
tables, so run it again after you have changed these.
"""
import itertools
import math
from dataclasses import dataclass

from tables import read, write

MISSIONS = 80
BY_LEVELS = 40  # up to this mission, enemies suit a certain gun level. Later their health grows by fixed rates (GROWTH)
PLAIN_ENEMIES = [1, 2, 3]  # rows of ConfigZombie: the ordinary walker in three looks
BIG_ENEMY = 10
TOAD = 144  # never escorts a boss, because its tongue would hit the player from behind the boss
MACHINIST, DOZES = 7, "1;2"  # with these rows of ZombieBehavior, the machinist stands still until he hears shots
PASTURE = 14  # the spawn point where deer graze
FIRST_JUMPS = 6  # the first mission in which enemies jump from a roof or over a wall
HARBOUR = 7  # the place with water, as a row of ConfigPosition

# Spawn points of the battle scenes, and numbers of routes
ON_ROOF, BEHIND_WALL = 8, 9  # enemies jump from here
LANE, NEST, SKY, YARD = 15, 16, 17, 18  # for bosses: assets/Prefab/Battle/BossGround.json
IN_FRONT, FLY_ROUTES, CRAWL_ROUTES, IN_WATER = (0, 1, 2, 3), (0, 1, 2), (0, 1), (12, 10)


@dataclass
class Kind:
    first: int  # the mission in which players meet this kind for the first time
    row: int  # of ConfigZombie
    points: tuple = None  # spawn points or routes. None: it enters like a walker, also from the roof
    actions: tuple = ("",)  # texts for the column strAction, used in turn
    effort: float = 1  # how much longer players need for it than its health suggests, because it hides, flies or wears armour
    pack: int = 1  # how many come together
    is_rare: bool = False  # a slow player can't hit these. So only one comes in every second wave, and only one in the whole first mission
    place: int = None  # a row of ConfigPosition, if it only lives there
    needs_host: bool = False  # a parasite: an ordinary enemy comes before it
    is_hard: bool = False  # for a slow player. So its first mission has half as many ambushes


@dataclass
class Boss:
    mission: int
    row: int  # of ConfigZombie
    waves: int = 1  # waves of his escort. Some bosses repeat the last wave, others call the waves one after the other
    escort: int = 1  # enemies in each wave. There must be at least one, because a battle without enemies is won at once
    company: int = 0  # the row of ConfigZombie for the whole escort. 0: ordinary enemies
    point: int = LANE  # his spawn point
    place: int = None  # a row of ConfigPosition, if he needs the room there
    settings: str = ""  # what follows his spawn point in the column bossStr: set of actions, level, route, weak points
    helpers: int = 0  # groups that he calls during the fight. They have spawn points of their own (MissionV3)
    alone: bool = False  # he fights alone until he calls his helpers
    brings: tuple = ()  # rows of ConfigZombie for the leaders of his escort and of each group. Empty: kinds that players know by then


BOSSES = [
    Boss(15, 309, escort=3, point=YARD),  # Rocky
    Boss(20, 319, waves=3, escort=3),  # Troll
    Boss(25, 323, escort=3, point=YARD),  # Chief
    Boss(30, 327, point=NEST),  # Sailor
    Boss(35, 344, point=YARD, settings="-1;0", helpers=2),  # One-Eyed Rocky
    Boss(40, 321, waves=3, escort=3, point=SKY),  # Butcher
    Boss(45, 332, waves=3, escort=2, company=186, point=YARD),  # Surgeon, with sprinters
    Boss(50, 324, point=SKY),  # Queen
    Boss(55, 343, point=NEST, settings="-1;0", helpers=2),  # Iron Sailor
    Boss(60, 325, point=NEST),  # Giant snake
    Boss(65, 347, company=9, point=YARD, settings="-1;0", helpers=2, alone=True),  # Riot Chief, with policemen
    Boss(70, 342, escort=3),  # Ripper
    Boss(75, 350, settings="-1;0;0", helpers=2, brings=(9, 11)),  # Vine Ripper, with two eyes
    Boss(78, 350, settings="-1;3;1", helpers=2, brings=(11, 4)),  # Vine Ripper, with six eyes
    Boss(80, 352, point=SKY, settings="-1;0;1", helpers=2, alone=True, brings=(9, 5)),  # Blood Queen
]

# Texts for the column strAction: where a kind climbs, hovers or leaps to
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

HITS = 0.5  # the share of a player's shots that hit an enemy
# How many gun levels each mission expects more than the one before: up to mission 20, and later, when a level adds less damage
LEVELS_PER_MISSION, LATER_LEVELS_PER_MISSION = 0.7, 0.85
SIDES = [IN_FRONT, (0, 2, 4, 6), (1, 3, 5, 7)]  # spawn points ahead of the player, further left and further right
RAILROAD, BEHIND_PLAYER = 8, (25, 26)  # on the railroad, packs come from ahead, or from behind, where the turn-round button leads first
SNOWLESS = (2, 3, RAILROAD)  # places with palms and cacti, where it rains instead of snowing
NEAR, MIDWAY = (19, 20, 21), (22, 23, 24)  # 8 and 16 metres ahead. Only ordinary walkers can creep out of the ground there
MOST_ALIVE, MOST_IN_LAST_WAVE, MOST_BESIDE_A_BOSS = 8, 9, 12  # enemies in the street at the same time, including bodies
FEWER_IN_AN_AMBUSH = 2  # during an ambush the limits are lower by this number, so that a slow player can deal with the ambusher
PACK_SIZE = 5.2  # on average
PACK_PAUSE = 0.4  # seconds between two enemies of a pack

# Ambushers appear without warning near the player and have one heavy blow. A lurker breaks out of the street, and a hellhound leaps past
# the player's shoulder. At first a mission has one ambush near its end, later it has several, with lurkers and hounds in turn.
LURKERS, HOUNDS = (188, 187), (190, 189)  # rows of ConfigZombie: for the first missions, and for later ones
TOUGH_LURKER = 191  # the last lurker of a mission. There is no tough hound, because nobody could stop it
FIRST_LURKER, FIRST_HOUND, FIRST_SEVERAL_AMBUSHES = 6, 9, 12  # missions
LAIRS = {0: (27, 28, 29, 30), 1: (31, 32, 33, 34), 3: (29, 30)}  # spawn points of lurkers, by the point where the player stands
HOUND_POINT = 35
# The packs with an ambush. 0 is the first pack that allows one, 4 is near the last. Missions use these plans in turn, so that players can't
# predict an ambush.
AMBUSHES = [(0, 2, 4), (1, 4), (0, 2, 3), (1, 2, 4), (0, 3, 4), (0, 2), (0, 1, 4)]

# Rows of ConfigPosition. From the given mission on, the missions use them in turn.
PLACES = [(1, [2, 4, 3, 1, 5, 8, 2, 4, 3, 5]), (11, [1, 4, 7, 2, 8, 6, 5, 7, 3, 1, 8])]

# From the third mission on, the missions have these weathers in turn. "0" is the usual weather of the place. Enemies enter up to 40 metres
# away and must be seen, so fog only becomes dense beyond 75 metres. src/battle/weather/weather_data.h explains the format.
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
BEHIND_GATE = 2  # a stand point outside of the street. The player walks in from here before the first wave
# The stand points of the first missions: 0 is in the middle of the street, 1 to the right and 3 to the left. In the missions between them
# the player walks.
VIEWS = {1: 0, 2: 0, 3: 1, 4: 1, 5: 3, 7: 3, 8: 3, 10: 1}
FIRST_MISSION_WAVES = [5, 5, 6]  # enemies in each wave. They come one by one, because the tutorial stops this battle now and then


GUN_POWER = {int(row["level"]): float(row["dps"]) for row in read("AllItem/ConfigUpgradeDPS.txt")}
HEALTH = {int(row["zombieId"]): float(row["totalHP"]) for row in read("Zombie/ConfigZombie.txt")}
SPEED = {int(row["zombieId"]): row["zombieSpeed"] for row in read("Zombie/ConfigZombie.txt")}
GEAR_HEALTH = {row["EquipmentId"]: float(row["Hp"]) for row in read("ConfigEquipmentNew.txt")}
GEAR = {int(row["zombieId"]): row["strEquipmentIDs"].split(";") for row in read("Zombie/ConfigZombie.txt")}
# Kinds and bosses without a row in ConfigZombie are left out.
KINDS = [kind for kind in KINDS if kind.row in HEALTH]
BOSSES = {boss.mission: boss for boss in BOSSES if boss.row in HEALTH}

# From this mission on, the health of enemies grows by this share with each mission. The growth slows down, because gun levels cost more and
# more.
GROWTH = [(BY_LEVELS + 1, 0.0236), (MISSIONS + 1, 0.016), (101, 0.007), (201, 0.005), (301, 0.0025), (501, 0.0008)]
HEALTH_BY_DIFFICULTY = dict(Easy=1, Normal=1, Hard=1, Hell=1.01, RIP=1.02)
CASH_BY_DIFFICULTY = HEALTH_BY_DIFFICULTY | dict(Hell=1.05, RIP=1.1)


def progress(mission):
    return (mission - 1) / (BY_LEVELS - 1)


def power_at(level, powers=GUN_POWER):
    """The damage per second of guns at a level. The level may be a fraction, so that every mission is a bit harder than the one before."""
    low = int(level)
    return powers[low] * (powers[low + 1] / powers[low]) ** (level - low)


def power(mission):
    """The damage per second that a mission expects from the player's guns."""
    return power_at(max(1, min(mission, 20) * LEVELS_PER_MISSION + max(mission - 20, 0) * LATER_LEVELS_PER_MISSION))


def seconds_to_kill(mission):
    """How long a player with the expected power shoots at an ordinary enemy."""
    return 2 + 0.6 * progress(mission)


def steady_health(mission):
    """The factor for the health of all enemies of a mission, without the surcharge for its difficulty."""
    first, rate = GROWTH[0]
    if mission <= first:
        return HITS * power(mission) * seconds_to_kill(mission) / HEALTH[PLAIN_ENEMIES[0]]
    doublings, rest = divmod(rate * (mission - first), 1)
    return steady_health(first) * 2 ** doublings * (1 + rest)


HEALTH_PER_POWER = steady_health(BY_LEVELS + 1) / power(BY_LEVELS + 1)


def surcharge(mission, by_difficulty):
    """The factor for the difficulty of a mission. Only missions after BY_LEVELS have one."""
    return list(by_difficulty.values())[difficulty(mission) - 1] if BY_LEVELS < mission <= MISSIONS else 1


def health_factor(mission):
    return steady_health(mission) * surcharge(mission, HEALTH_BY_DIFFICULTY)


def with_cards(mission):
    """The factor for the power that a mission asks for. The game counts the skills of cards as a part of the player's power, so the mission
    asks for this part, too. It is as large as that of a player who only opened the free boxes."""
    return 1 + 0.4 * min(max(mission - 5, 0) / 15, 1) + 0.0025 * max(mission - 20, 0)


def suggested(mission):
    """The gun level and the power that the card of the mission asks for. The level grows more slowly than the power: after the first
    missions, half of a player's growth comes from owning more guns."""
    guns = power(mission) if mission <= BY_LEVELS else health_factor(mission) / HEALTH_PER_POWER
    by_level = math.sqrt(power(min(mission, BY_LEVELS)) * guns)
    return max(level for level, dps in GUN_POWER.items() if dps <= by_level), with_cards(mission) * guns


def reward(mission):
    if mission <= BY_LEVELS:
        return round(3000 + 8100 * progress(mission) ** 0.7, -2)
    return round(2108.8 * mission ** 0.45 * surcharge(mission, CASH_BY_DIFFICULTY), -2)


def gold(mission):
    """Three of every ten missions pay gold, 5 more in all than the ten missions before. The missions of bosses pay none: a defeat pays 30 %
    of the gold there. Elsewhere it is 6 %, which is rounded down to nothing."""
    ten = 5 * (mission // 10 + 1)
    return {3: ten // 3, 6: (ten + 1) // 3, 9: (ten + 2) // 3}.get(mission % 10, 0)


def newcomer(mission):
    """The kind that players meet for the first time in this mission, or None."""
    return next((kind for kind in KINDS if kind.first == mission), None)


def cast(mission, wave):
    """The kinds in a wave, beside ordinary walkers. At first a new kind comes without others. Later the latest kinds and a few older ones
    join."""
    known = [kind for kind in KINDS if kind.first < mission and kind.place in (None, place(mission))]
    new = newcomer(mission)
    if new and (wave <= 2 or mission < 20):
        return [new]
    if len(known) <= 4:
        return known
    old = [known[(7 * mission + 11 * i) % (len(known) - 2)] for i in range(1 if new else 3)]
    return [new, known[-1], new] + old if new else known[-2:] + old


def crowd(mission):
    """The number of enemies in a mission."""
    if RULES.get(mission) == "OVER_NURTURED":
        return 24  # this special rule gives the player only 110 seconds, and more when he is hit
    new = newcomer(mission)
    return min(24 + mission, 36) - 7 * (new is not None and new.is_rare)


def shares(count):
    """The relative sizes of the packs in a battle. The first is small, then large and smaller ones take turns, and the last is the
    largest."""
    return [0.6] + [(1.2, 0.8)[i % 2] for i in range(count - 2)] + [1.5]


def packs(enemies):
    """The number of enemies in each wave. No wave is larger than the limit for the street: otherwise the enemies who don't fit in would all
    come together with the next wave."""
    relative_sizes = shares(min(max(round(enemies / PACK_SIZE), 3), 7))
    sizes = [round(enemies * share / sum(relative_sizes)) for share in relative_sizes]
    return [min(size, MOST_ALIVE) for size in sizes[:-1]] + [min(sizes[-1], MOST_IN_LAST_WAVE)]


def difficulty(mission):
    """From 1 to 5. It rises up to mission 40, and then again from 3 to 5 in every twenty missions."""
    like = mission if mission <= BY_LEVELS else 21 + (mission - 21) % 20
    return 1 + (like - 1) * 5 // BY_LEVELS


def place(mission):
    """The row of ConfigPosition."""
    if mission in BOSSES and BOSSES[mission].place:
        return BOSSES[mission].place
    if newcomer(mission) and newcomer(mission).place:
        return newcomer(mission).place
    first, places = [entry for entry in PLACES if entry[0] <= mission][-1]
    return places[(mission - first) % len(places)]


def weather(mission):
    if mission < 3:
        return "0"
    choice = WEATHERS[(mission - 3) % len(WEATHERS)]
    return RAIN if choice == SNOW and place(mission) in SNOWLESS else choice


def stand_points(mission):
    """The point where the player begins, and the points to which he walks, by the number of the wave."""
    if mission in BOSSES:
        return 0, {}  # bosses walk to the middle of the street
    if mission > 5 and mission % 4 == 1:
        return BEHIND_GATE, {1: 0, 3: 1}
    if mission > 5 and mission % 4 == 2 and mission % 10:
        return 0, {2: 1}
    return VIEWS.get(mission, (mission - 1) // 3 % 2), {}


def has_portals(mission):
    """Whether the street has portals that teleport enemies. They only work for classic walkers, so `pack` adds a machinist to each wave."""
    return mission > 15 and mission % 5 == 1


def work(row, effort=1):
    """How much fire an enemy needs, where 1 is an ordinary enemy."""
    return effort * (HEALTH[row] + sum(GEAR_HEALTH.get(piece, 0) for piece in GEAR[row])) / HEALTH[PLAIN_ENEMIES[0]]


def first_entries(wave):
    """A wave of the first mission. Each entry is (turn, row of ConfigZombie, spawn point, text for strAction)."""
    return [(i, PLAIN_ENEMIES[(1 + wave + i) % 3], 0 if wave == 1 and i == 0 else (1 + wave + 3 * i) % 4, "")
            for i in range(FIRST_MISSION_WAVES[wave - 1])]


def side(mission, wave):
    """The spawn points of a pack."""
    if place(mission) == RAILROAD:
        return BEHIND_PLAYER if wave % 3 == 0 else IN_FRONT
    return IN_FRONT if mission <= 5 else SIDES[(mission + wave) % len(SIDES)]


def entries(mission, wave, size, is_last):
    """A wave, in the same form as first_entries."""
    points = side(mission, wave)
    is_behind = points == BEHIND_PLAYER
    brings_rare = any(kind.first == mission and kind.is_rare for kind in KINDS)
    kinds = [kind for kind in cast(mission, wave)
             if not kind.is_rare or (wave == 2 if kind.first == mission else wave % 2 == 0 and not brings_rare)]
    if is_behind:
        kinds = [kind for kind in kinds if kind.points in (None, IN_FRONT) and kind.actions == ("",)]
    share_from_ground = 0 if is_behind else 0.6 if is_last else 0.4
    return pack(mission, wave, size, points, kinds, share_from_ground,
                ends_ten=is_last and mission % 10 == 0, jumps=mission >= FIRST_JUMPS and not is_behind, portals=has_portals(mission))


def ambushes(mission, count):
    """The waves with an ambush, of a mission with `count` waves. There is none while the player walks or has to look behind him, and none
    in the first two waves of a new kind."""
    new, walks = newcomer(mission), stand_points(mission)[1]
    possible = [wave for wave in range(3 if new else 2, count + 1) if wave not in walks and side(mission, wave) != BEHIND_PLAYER]
    if mission < FIRST_SEVERAL_AMBUSHES:
        return possible[-1:] if mission >= FIRST_LURKER else []
    chosen = sorted({possible[len(possible) * fifth // 5] for fifth in AMBUSHES[mission % len(AMBUSHES)]})
    every_second = chosen[-1::-2][::-1]  # counted from the end, so that the last ambush remains
    return every_second if new and new.is_hard else chosen


def ambushers(mission, count):
    """Rows of ConfigZombie for `count` ambushes."""
    if mission < FIRST_SEVERAL_AMBUSHES:
        return [(LURKERS, HOUNDS)[mission == FIRST_HOUND][0]] * count
    enemies = [(LURKERS, HOUNDS)[(mission + turn) % 2][1] for turn in range(count)]
    # On the railroad, a tough lurker would keep a slow player from looking behind him.
    if LURKERS[1] in enemies and place(mission) != RAILROAD:
        last_lurker = len(enemies) - 1 - enemies[::-1].index(LURKERS[1])
        enemies[last_lurker] = TOUGH_LURKER
    return enemies


def with_ambushes(mission, waves):
    """Replaces the last ordinary enemy of some packs by an ambusher."""
    start, walks = stand_points(mission)
    chosen = ambushes(mission, len(waves))
    for wave, enemy in zip(chosen, ambushers(mission, len(chosen))):
        entries = waves[wave - 1]
        # The wall of the railroad is far to the right. A player who looks there would not see the lurker break out of the street.
        if place(mission) == RAILROAD:
            entries[:] = [(turn, row, 0 if point == BEHIND_WALL else point, action) for turn, row, point, action in entries]
        stands_at = ([start] + [point for first, point in walks.items() if first < wave])[-1]
        lairs = LAIRS[stands_at]
        last = max(i for i, (_, row, *_) in enumerate(entries) if row in PLAIN_ENEMIES)
        entries[last] = entries[last][0], enemy, HOUND_POINT if enemy in HOUNDS else lairs[(mission + wave) % len(lairs)], ""
    return waves


def packs_of(mission, enemies):
    sizes = packs(enemies)
    return [entries(mission, wave, size, wave == len(sizes)) for wave, size in enumerate(sizes, 1)]


def pack(number, wave, size, points, kinds, share_from_ground, ends_ten=False, jumps=True, portals=False):
    """The enemies of a wave, in the same form as first_entries. `number` is that of the battle and only varies the choice.

    Every third enemy is of one of the `kinds`. Of the ordinary ones, a few creep out of the ground or jump in. The pack is smaller if its
    kinds are tough. `ends_ten` adds the big enemy at the end of every tenth mission."""
    is_behind = points == BEHIND_PLAYER
    from_ground = round(size * share_from_ground)
    entries = []
    fire_left = 1.3 * size  # how much fire the whole pack may need, as `work` measures it
    if ends_ten:
        entries, size = [(0, BIG_ENEMY, IN_FRONT[number // 10 % 4], "")], size - 3
    for i in range(size):
        if fire_left < 1 and i > 2:
            break
        choice = wave + i // 3
        point = points[(wave + i) % len(points)]
        kind = Kind(1, PLAIN_ENEMIES[(number + wave + i) % 3])
        if i % 3 == 1 and kinds:
            special = kinds[(number + 2 * wave + i // 3) % len(kinds)]
            is_there_already = any(row == special.row for _, row, *_ in entries)
            if not (special.is_rare and is_there_already):
                kind = special
            point = point if is_behind or not kind.points else kind.points[choice % len(kind.points)]
        elif portals and i == 3:
            kind, point = Kind(1, MACHINIST), wave % 2
        elif jumps and i == 2:
            point = (ON_ROOF, BEHIND_WALL)[(number + wave) % 2]
        elif from_ground > 0:
            from_ground -= 1
            point = (NEAR, MIDWAY)[from_ground % 2][(wave + from_ground // 2) % 3]
        for member in range(kind.pack):
            dozes = kind.row == MACHINIST and i == 1 and wave == 1
            if dozes:
                # An enemy who stands still must be visible. Otherwise the game believes that he is stuck, and removes him.
                point = IN_FRONT[number % 4]
            if kind.needs_host:
                entries.append((i - 0.5, PLAIN_ENEMIES[(number + wave + i) % 3], point, ""))
            entries.append((i + 0.1 * member, kind.row, point, DOZES if dozes else kind.actions[choice % len(kind.actions)]))
            fire_left -= work(kind.row, kind.effort) + kind.needs_host
    return entries


def escort(boss, wave):
    """A wave of a boss's escort, in the same form as first_entries. All of them walk. Most are ordinary, but with later bosses the first
    one is of a kind that players know."""
    known = [kind for kind in KINDS if kind.first < boss.mission and kind.points == IN_FRONT
             and kind.actions == ("",) and kind.effort == kind.pack == 1]
    leaders = boss.brings or [kind.row for kind in known]
    leader = (boss.mission + wave) % len(leaders)
    leader += leaders[leader] == TOAD
    return [(i, boss.company or (leaders[leader] if i == 0 and boss.mission > 20 else PLAIN_ENEMIES[(wave + i) % 3]),
             (wave + 2 * i) % 4 if boss.company else (wave + 2 * i) % 6, "") for i in range(boss.escort)]


battles = []
# Nobody plays the row after the last mission. The game repeats missions with more health after that, and begins with the health of this
# row.
for mission in range(1, MISSIONS + 2):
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
        bossStr=f"{boss.point};{boss.settings}".rstrip(";") if boss else "",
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
    """A row of ConfigMission: one enemy, who enters `seconds` after the beginning of the wave, while fewer than `most` are alive."""
    return dict(
        ID=number,
        Mission=mission,
        Wave=wave,
        Alert=int(is_last),
        IDZombie=enemy,
        Number=1,  # one row for each enemy, because the game counts rows when it adds up the health of a wave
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


def pack_rows(number, waves, speed=lambda enemy: 1, most=(MOST_ALIVE, MOST_IN_LAST_WAVE)):
    """The rows of a battle without a boss. `most` limits how many enemies are alive at the same time: before the last wave, and in it."""
    numbers = itertools.count(100 * number)  # each battle has its own hundred, so a change of one battle leaves the other rows as they are
    for wave, entries in enumerate(waves, 1):
        is_last = wave == len(waves)
        has_ambush = any(enemy in (*LURKERS, *HOUNDS, TOUGH_LURKER) for _, enemy, *_ in entries)
        most_now = most[is_last] - FEWER_IN_AN_AMBUSH * has_ambush
        for turn, enemy, point, action in entries:
            yield row(next(numbers), number, wave, is_last, enemy, point, turn * PACK_PAUSE, action, speed(enemy), most_now)


def boss_rows(number, boss, pause, speed=lambda enemy: 1):
    """The rows of a boss's escort, who come with a `pause` of so many seconds between them."""
    numbers = itertools.count(100 * number)
    for wave in range(1, boss.waves + 1):
        for turn, enemy, point, action in escort(boss, wave):
            yield row(next(numbers), number, wave, wave == boss.waves, enemy, point, turn * pause, action, speed(enemy))


numbers = itertools.count(100)
waves = [row(next(numbers), 1, wave, wave == len(FIRST_MISSION_WAVES), enemy, point, turn * 4)
         for wave in range(1, len(FIRST_MISSION_WAVES) + 1) for turn, enemy, point, _ in first_entries(wave)]
for mission in range(2, MISSIONS + 1):
    boss = BOSSES.get(mission)
    waves += boss_rows(mission, boss, 4 - 1.5 * min(progress(mission), 1)) if boss else pack_rows(
        mission, with_ambushes(mission, packs_of(mission, crowd(mission))))
write("Map/ConfigMission.txt", waves)

# Bosses with helpers have files of their own with a single wave, in which each enemy has his own place. The game then ignores the rows in
# ConfigMission.
ENTRY_POINTS = ((-2.5, 27), (2.5, 27), (0, 30), (-3.5, 24), (3.5, 24), (0.8, 26))
for boss in BOSSES.values():
    if not boss.helpers:
        continue
    enemies = [(enemy, "", 3 * turn) for turn, enemy, _, _ in escort(boss, 1) if not boss.alone]
    enemies += [(enemy, f"Summon:{group},0", turn) for group in range(boss.helpers)
                for turn, enemy in enumerate([3, boss.company or escort(boss, group + 2)[0][1]])]
    enemies.sort(key=lambda each: each[2])
    places = [dict(
        ID=i + 1, Mission=boss.mission, SpawnPoint="{};0;{};180".format(*ENTRY_POINTS[i % len(ENTRY_POINTS)]), JumpPoint="", TopWallPoint1="",
        TopWallPoint2="", WayPoint="", AppearType=0, WayPointActionType=0, WayPointPathType=0, FlyingPath="", ExtentData=extra)
        for i, (_, extra, _) in enumerate(enemies)]
    write(f"MissionV3/LD_{boss.mission:05}.txt", [
        row(i + 1, boss.mission, 1, True, enemy, i, seconds) for i, (enemy, _, seconds) in enumerate(enemies)])
    write(f"MissionV3/LP_{boss.mission:05}.txt", places)
    write(f"MissionV3/MissionInfo/{boss.mission:05}.txt", [dict(
        Mission=boss.mission, PlayerPosition="0;0;0", PlayerEulerAngle="0;0;0", RotateMinMaxX="-60;60", RotateMinMaxY="-40;40",
        SceneId=place(boss.mission), ExtentData="")])

# After the last mission, the game repeats the second half of them with more and more health.
write("Map/ConfigLoopMission.txt", [
    dict(ID=number, CheckpointMission=first, IncreaseRate=rate, LoopStart=BY_LEVELS + 1, LoopEnd=MISSIONS,
         **HEALTH_BY_DIFFICULTY, **{"Cash" + name: factor for name, factor in CASH_BY_DIFFICULTY.items()},
         PowerRequirement=f"{HEALTH_PER_POWER / with_cards(MISSIONS):.4g}")
    for number, (first, rate) in enumerate(GROWTH[1:], 1)])

# ---- The Outbreak, an event of a few days, in which everybody begins again at gun level 1. Each battle copies the kinds, the place and the
# weather of a campaign mission, but has fewer enemies. The player doesn't walk there.
EVENT_BATTLES = 50
EVENT_LEVELS = 1.4  # each battle expects so many gun levels more than the one before
EVENT_ENEMIES = 14
MODELS = [mission for mission in range(11, BY_LEVELS) if mission not in BOSSES and not has_portals(mission)]
EVENT_BOSSES = [boss for boss in BOSSES.values() if boss.point in (LANE, YARD) and not boss.helpers and not boss.place]
FORMS = {  # the bundles with the tables of each event; 3 means that every third battle has a boss, and 0 that none has
    "EventShortTimeForm1Config2D": 0, "EventShortTimeForm2Config2D": 3, "EventShortTimeForm2Config4D": 3, "EventShortTimeForm3Config4D": 0}
# The pages that the loading screen shows, by the row of the enemy and of the boss
PAGES = {int(row["ZombieID"]): row for row in read("ConfigBeforeLoadingNormal.txt")}
EVENT_GUNS = {int(row["level"]): row for row in read(f"../bundles/{next(iter(FORMS))}/ConfigUpgradeDPS.txt")}
EVENT_POWER = {level: float(row["dps"]) for level, row in EVENT_GUNS.items()}
BOSS_PAGES = {BOSSES[int(row["battleInfoId"])].row: row for row in read("ConfigBossLoading.txt") if int(row["battleInfoId"]) in BOSSES}


def event_level(battle):
    return 1 + EVENT_LEVELS * (battle - 1)


def event_cash(battle):
    """The cash of a victory: the price of the gun levels that the next battle expects, and a third more."""
    low, high = event_level(battle), event_level(battle + 1)
    cost = sum(int(EVENT_GUNS[level + 1]["price"]) * (min(level + 1, high) - max(level, low)) for level in range(int(low), int(high) + 1))
    return round(1.33 * cost + 1500, -2)


def event_waves(battle, model, boss):
    return boss_rows(battle, boss, 2.5, SPEED.get) if boss else pack_rows(battle, packs_of(model, EVENT_ENEMIES), SPEED.get)


for bundle, battles_per_boss in FORMS.items():
    battles, waves, pages, boss_pages = [], [], [], []
    for battle in range(1, EVENT_BATTLES + 1):
        has_boss = battles_per_boss > 0 and battle % battles_per_boss == 0
        boss = EVENT_BOSSES[(battle // battles_per_boss - 1) % len(EVENT_BOSSES)] if has_boss else None
        model = MODELS[(battle - 1) % len(MODELS)]
        level = event_level(battle)
        rows = list(event_waves(battle, model, boss))
        waves += rows
        battles.append(dict(
            battleInfoID=battle,
            difficultInfo=1 + (battle - 1) * 5 // EVENT_BATTLES,
            suggestGun=25,
            suggestGunLevel=int(level),
            idPosition=place(model),
            gamemoney=f"{event_cash(battle):.0f}",
            paymoney=0,
            type="B" if boss else "",
            suggestGunPower=f"{power_at(level, EVENT_POWER):.0f}",
            bossID=boss.row if boss else 0,
            strSetWeather=weather(model),
            missionID=battle,
            bossStr=f"{boss.point};{boss.settings}".rstrip(";") if boss else "",
            gift="",
            biasHealthZombie=f"{HITS * power_at(level, EVENT_POWER) * 2 / HEALTH[PLAIN_ENEMIES[0]]:.4g}",
            IDZombiePreview=boss.row if boss else 0,
            PlayerPos=0 if boss else battle % 2,
            SpawnV2=1))
        # The loading screen explains the special enemy who comes most often.
        known = [each["IDZombie"] for each in rows if each["IDZombie"] in PAGES] or PLAIN_ENEMIES
        explained = max(known, key=lambda enemy: (enemy not in PLAIN_ENEMIES, known.count(enemy)))
        pages.append({**PAGES[explained], "BattleInfoID": battle, "UseConfigAfterLoading": 0})
        if boss and boss.row in BOSS_PAGES:
            boss_pages.append({**BOSS_PAGES[boss.row], "battleInfoId": battle})
    write(f"../bundles/{bundle}/ConfigBattleUpBurningTown.txt", battles)
    write(f"../bundles/{bundle}/ConfigMission2.txt", waves)
    write(f"../bundles/{bundle}/ConfigBeforeLoadingEST.txt", pages)
    if boss_pages:
        write("ConfigBossLoadingEST.txt", boss_pages)

#!/usr/bin/env python3
"""Makes the skill of each skin as strong as its price promises: tools/weigh_skins.py [SKIN… | gold]

The strength of a skill is the share of time that it spares the player from holding the trigger, in per cent. To measure it, the program
bench_missions plays three missions with the skin, and the same missions with the gun alone and the same random seeds. It repeats them until
the result is exact enough. If a skill is too strong or too weak, this script changes first its delay, then its damage, and at last the
damage of the gun. It writes the new values into tools/skins.toml, together with the measured result (`spares`), and runs
tools/make_skins.py.

    --minutes 20   stops after this time and keeps the results
    --first 101    uses other random seeds. Normally the first one is 1
    --only-weigh   measures, but changes nothing

All results are kept in build/battles.tsv, so that the next run continues where this one ended. Delete this file after you have changed the
rules of skills, guns or missions.
"""
import argparse
import math
import os
import re
import subprocess
import tempfile
import time
import tomllib
from collections import defaultdict
from pathlib import Path
from statistics import mean, stdev

import tables
from fights import built
from skill_rows import DESCRIBED, UNWEIGHED, band, skill_row, value_names

ROOT = Path(__file__).parent.parent
SKINS, BATTLES = ROOT / "tools/skins.toml", ROOT / "build/battles.tsv"
MISSIONS = 18, 26, 34
AT_ONCE = int(os.environ.get("JOBS") or os.cpu_count())  # battles that run at the same time
FEWEST_SEEDS, MOST_SEEDS, SEEDS_PER_JOB = 6, 99, 4
ERROR = 3 / 2 / math.sqrt(2)  # the largest error, in per cent. Two measurements then differ by less than 3 in 19 of 20 cases
NOISE = 0.03  # the smallest error that is assumed for three missions with one seed, as a part of the time
STRONG = 1.25  # the gun is also tested with so many times its damage, which shows how much time more damage spares
SHORTEST, LONGEST = 8, 50  # limits for the delay of a skill, in seconds
LEAST_CHANCE = 1  # per cent
MOST_DAMAGE, MOST_BONUS = 3, 0.3  # a skill's damage changes by this factor at most, and the gun's damage grows by this share at most

# Once these skills have started, they repeat by themselves until the battle ends. With a chance of 1 % per hit they start after about a
# third of the battle.
REPEATS_ITSELF = {"SummonChief", "RoyalRoar", "Nightshade", "SoccerFever", "Prisma"}
# Newer skills, whose names begin with a capital letter, have their damage in their bundle. These are the exceptions.
DAMAGE_IN_ROW = {"Bus", "Exterminatus", "ExterminatusPremium", "SwordMaster", "TempestWrath", "RockStar", "DevilIncarnation",
                 "MeteorRain", "ExplosiveTouch"}
GUNS = {row["idItem"]: row["picName"] for row in tables.read("AllItem/ConfigWeapon_4.92.txt")}
FIRE_RATES = {GUNS[row["idItem"]]: float(row["fireRate"]) for row in tables.read("AllItem/ConfigUpgradeWeapon_4.43.txt")}


class Skills:
    """The skills of a skin: their values now, and the values that they would have if they were stronger or weaker."""

    def __init__(self, gun, skin):
        self.given, self.is_for_gold = skin["skill"], "gold" in skin["price"]
        self.between_hits = 3 * FIRE_RATES[gun] / 1000  # seconds on average: the bot only fires for a third of the time

    def rate(self, values):
        """How often a skill with these values starts: per second, or per hit if it has no delay."""
        chance = values.get("chance", 100) / 100
        return 1 / (values["delay"] + self.between_hits / chance) if "delay" in values else chance

    def at(self, strength):
        """The values of all skills if they were so many times as strong as now, within the limits."""
        changed = {}
        for name, given in self.given.items():
            values = dict(given)
            has_damage = given.get("damage") and (name[0].islower() or name in DAMAGE_IN_ROW)
            rate = strength * self.rate(given) if given.get("chance", 100) else 0
            if name in REPEATS_ITSELF:
                values["chance"] = 1
            elif "delay" in values and rate:
                longest = LONGEST if self.is_for_gold else max(LONGEST, given["delay"])
                wait = self.between_hits / given.get("chance", 100) * 100
                values["delay"] = min(max(round(1 / rate - wait), min(SHORTEST, given["delay"])), longest)
                if "chance" in values and not has_damage and 1 / rate - wait > longest:
                    chance = round(100 * self.between_hits / (1 / rate - longest))
                    values["chance"] = min(max(chance, LEAST_CHANCE), given["chance"])
            elif values.get("chance"):
                values["chance"] = min(max(round(given["chance"] * math.sqrt(strength)), 1), 100)
            left = rate / self.rate(values) if rate else strength
            if has_damage and name not in REPEATS_ITSELF and abs(left - 1) > 0.1:
                damage = float(f"{given['damage'] * min(max(left, 1 / MOST_DAMAGE), MOST_DAMAGE):.2g}")
                has_whole_damage = name in ("wildlotusdamage", "snw")
                values["damage"] = max(round(damage), 1) if has_whole_damage else damage
                if name == "boostdamageonzombiefreeze":  # this is a factor for the gun's damage: below 1 it would make the gun weaker
                    values["damage"] = max(damage, 1.1)
            changed[name] = values
        return changed

    def strength_of(self, row):
        """How many times as strong as now the skills in a row of the game's table are."""
        ratio = 1
        for entry, (name, given) in zip(row.split("|"), self.given.items()):
            if name in REPEATS_ITSELF:
                continue
            values = {key.rstrip("%"): float(value) * (100 if key[-1] == "%" else 1)
                      for key, value in zip(value_names(name), entry.split(":")[1:])}
            if given.get("chance", 100):
                ratio *= self.rate(values) / self.rate(given)
            if given.get("damage"):
                ratio *= values["damage"] / given["damage"]
        return ratio ** (1 / len(self.given))


class Battles:
    """The seconds for which the trigger was held in all battles so far.

    A setting is a tuple: the gun, the index of its skin, the skills as a row of the game's table, and the factor for the gun's damage."""

    def __init__(self, first, end):
        """`first` is the first random seed, and `end` the time at which `play` has to stop."""
        self.first, self.end = first, end
        self.program = built("bench_missions")
        self.fire = defaultdict(lambda: defaultdict(dict))
        for line in BATTLES.read_text().splitlines() if BATTLES.exists() else []:
            self.note(line)

    def note(self, line):
        """Stores a result, which is a line of bench_missions."""
        gun, skin, mission, skills, seed, power, _, fire = line.split("\t")
        if self.first <= int(seed) < self.first + MOST_SEEDS:
            self.fire[gun, int(skin), skills, float(power)][int(seed)][int(mission)] = float(fire)

    def whole(self, setting):
        """The seconds of all missions together, by seed. Seeds for which a mission is missing are left out."""
        return {seed: sum(missions.values()) for seed, missions in self.fire[setting].items() if len(missions) == len(MISSIONS)}

    def play(self, settings):
        """Plays the battles that are still missing. `settings` says for each setting how many seeds it needs."""
        jobs = []
        for (gun, skin, skills, power), count in settings.items():
            seeds = self.fire[gun, skin, skills, power]
            for mission in MISSIONS:
                left = [seed for seed in range(self.first, self.first + count) if mission not in seeds[seed]]
                while left:
                    last = next((a for a, b in zip(left, left[1:SEEDS_PER_JOB]) if b > a + 1), left[:SEEDS_PER_JOB][-1])
                    jobs.append(f"{gun} {skin} {mission} {skills} {left[0]} {last} {power}\n")
                    left = [seed for seed in left if seed > last]
        with tempfile.TemporaryFile("w+") as jobs_file, BATTLES.open("a") as kept:
            jobs_file.write("".join(jobs))
            jobs_file.seek(0)
            program = subprocess.Popen([self.program, str(AT_ONCE)], cwd=ROOT, text=True,
                                       stdin=jobs_file, stdout=subprocess.PIPE)
            for line in program.stdout:
                kept.write(line)
                kept.flush()
                self.note(line.rstrip("\n"))
                if time.monotonic() > self.end:
                    return program.terminate()


class Scales:
    """Finds the right strength for one skin, by two formulas whose numbers are adapted to the measured battles:

    - A skill that is s times as strong as now adds a * s ** b to the damage of the gun.
    - With p times the damage, the player holds the trigger for p ** -ease times as long."""

    def __init__(self, name, skin, battles):
        self.name, self.battles = name, battles
        gun, index = name.rsplit("_", 1)
        self.gun, self.index, self.skills = gun, int(index), Skills(gun, skin)
        self.least, self.most = band(name)
        self.strength, self.bonus = 1, skin.get("worn", {}).get("damageBonus", 0)
        self.weighed = self.strength, self.bonus
        self.seeds, self.is_done = FEWEST_SEEDS, False

    def setting(self):
        return self.gun, self.index, skill_row(self.skills.at(self.strength)), round(1 + self.bonus, 2)

    def plain(self, power=1.0):
        return self.gun, 0, "-", power

    def is_weighed(self):
        return bool(self.battles.whole(self.plain()).keys() & self.battles.whole(self.setting()).keys())

    def weigh(self, setting):
        """The time for which the trigger is held with this setting, compared with the gun alone (1 is the same time), and the standard
        error. Battles with the same seed are similar, so the error follows from the differences between such pairs."""
        plain, own = self.battles.whole(self.plain()), self.battles.whole(setting)
        seeds = plain.keys() & own.keys()
        usual = mean(plain[seed] for seed in seeds)
        part = mean(own[seed] for seed in seeds) / usual
        noise = stdev(own[seed] - part * plain[seed] for seed in seeds) / usual if len(seeds) > 1 else 1
        return part, max(noise, NOISE) / math.sqrt(len(seeds))

    def fit(self):
        """Finds the `a` and `b` that fit best to all battles with this skin."""
        self.ease = max(-math.log(self.weigh(self.plain(STRONG))[0]) / math.log(STRONG), 0.15)
        seen = []
        for setting in list(self.battles.fire):
            if setting[:2] == (self.gun, self.index) and self.battles.whole(self.plain()).keys() & self.battles.whole(setting).keys():
                part, error = self.weigh(setting)
                more = setting[3] ** -self.ease / part
                seen.append((self.skills.strength_of(setting[2]), more - 1, more * error / part))
        self.strongest = max(strength for strength, _, _ in seen)

        def error(a, b):
            return sum(((a * s ** b - gain) / error) ** 2 for s, gain, error in seen) \
                + ((a - 0.06) / 0.06) ** 2 + ((b - 0.7) / 0.25) ** 2  # prefers the usual values of skills if there are few battles
        self.a, self.b = min(((a / 400, b / 10) for a in range(1, 800) for b in range(1, 14)), key=lambda ab: error(*ab))

    def expected(self, strength, bonus):
        """How much shooting the skin would spare with this strength and this bonus for the gun, in per cent."""
        gain = self.a * self.skills.strength_of(skill_row(self.skills.at(strength))) ** self.b
        return 100 * (1 - (1 + bonus) ** -self.ease / (1 + gain))

    def tune(self):
        """Chooses the strength and the bonus that come nearest to the middle of the range for the skin's price. A bonus for the gun counts
        as a disadvantage, so it is only used if the skill alone is too weak."""
        self.fit()
        aim = (self.least + self.most) / 2
        choices = [(1.15 ** step, bonus / 20) for step in range(-20, 21) if 1.15 ** step < 2.5 * max(1, self.strongest)
                   for bonus in range(round(20 * MOST_BONUS) + 1)]  # at most 2.5 times as strong as anything that was tried
        self.strength, self.bonus = min(choices, key=lambda choice: abs(self.expected(*choice) - aim) + 10 * choice[1]
                                        + 0.2 * abs(math.log(choice[0])))

    def result(self):
        part, error = self.weigh(self.setting())
        return 100 * (1 - part), 100 * error

    def go_on(self, may_tune):
        """Decides after some battles whether the skin is done, needs more battles, or needs other values."""
        spares, error = self.result()
        played = len(self.battles.whole(self.setting()))
        beyond_range = max(self.least - round(spares), round(spares) - self.most, 0)
        before = self.setting()
        tolerance = 2 * error if error > ERROR else 0
        if may_tune and beyond_range > tolerance:
            self.weighed = self.strength, self.bonus
            self.tune()
            self.seeds = FEWEST_SEEDS
        if self.setting() == before and error > ERROR:
            self.seeds = min(math.ceil(played * min((error / ERROR) ** 2, 2)), MOST_SEEDS)
        self.is_done = self.setting() == before and (error <= ERROR or played >= MOST_SEEDS)


def write(scales):
    """Writes the new values of the skins into tools/skins.toml. Everything else in the file stays as it is."""
    text = SKINS.read_text()
    for skin in scales:
        begin = text.index(f"[skins.{skin.name}]\n")
        end = text.find("\n\n", begin)
        lines = [line for line in text[begin:end].split("\n") if not line.startswith("spares = ")]
        for name, values in skin.skills.at(skin.strength).items():
            at = next(i for i, line in enumerate(lines) if line.startswith(f"skill.{name} = "))
            for value, number in values.items():
                lines[at] = re.sub(rf"\b{value} = [\d.]+", f"{value} = {number:g}", lines[at])
        worn = tomllib.loads(text[begin:end])["skins"][skin.name].get("worn", {}) | {"damageBonus": skin.bonus}
        worn = ", ".join(f"{key} = {value:g}" for key, value in worn.items() if value)
        lines = [line for line in lines if not line.startswith("worn = ")]
        at = next(i for i, line in enumerate(lines) if line.startswith("owned = ")) + 1
        lines[at:at] = [f"spares = {skin.result()[0]:.0f}"] + [f"worn = {{ {worn} }}"] * bool(worn)
        text = text[:begin] + "\n".join(lines) + text[end:]
    SKINS.write_text(text)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("skins", nargs="*")
    parser.add_argument("--minutes", type=float, default=math.inf)
    parser.add_argument("--first", type=int, default=1)
    parser.add_argument("--only-weigh", action="store_true")
    options = parser.parse_args()
    end = time.monotonic() + 60 * options.minutes

    battles = Battles(options.first, end)
    scales = [Scales(name, skin, battles) for name, skin in DESCRIBED["skins"].items()
              if "skill" in skin and not UNWEIGHED & set(skin["skill"])
              and (not options.skins or name in options.skins or "gold" in options.skins and "gold" in skin["price"])]
    while left := [skin for skin in scales if not skin.is_done]:
        seeds = {skin.plain(STRONG): FEWEST_SEEDS for skin in left}
        for skin in left:
            seeds[skin.plain()] = max(seeds.get(skin.plain(), 0), skin.seeds)
            seeds[skin.setting()] = skin.seeds
        battles.play(seeds)
        if time.monotonic() > end:
            break
        for skin in left:
            skin.go_on(not options.only_weigh)
        print(f"{sum(skin.is_done for skin in scales)} of {len(scales)} are done", flush=True)
    for skin in scales:
        if not skin.is_weighed():  # there was no time left to measure the latest values
            skin.strength, skin.bonus = skin.weighed
    scales = [skin for skin in scales if skin.is_weighed()]
    for skin in scales:
        spares, error = skin.result()
        mark = "" if skin.least <= round(spares) <= skin.most else "  <- does not fit the price"
        print(f"{skin.name:12} {'+'.join(skin.skills.given):24} {spares:5.1f} +- {error:.1f}  ({skin.least:.0f} to {skin.most:.0f}){mark}")
    if options.only_weigh:
        return
    write(scales)
    subprocess.run([ROOT / "tools/make_skins.py"], check=True)


if __name__ == "__main__":
    main()

#!/usr/bin/env python3
"""Makes each skin's skill worth its price: tools/weigh_skins.py [SKIN… | gold]

A skill is worth the time for which the player need not hold the trigger, in per cent. bench/missions.cpp plays three missions
with the skin and with its plain gun, with the same seeds, until chance matters no more. Where the skill is not worth its price,
this shortens or lengthens its delay, then changes its damage, and lets the gun itself do more where that is not enough. It
writes these values into tools/skins.toml, with `spares`, what it measured, and runs tools/make_skins.py.

    --minutes 20   ends in time, and keeps what it has
    --first 101    other seeds; the usual ones begin with 1
    --only-weigh   changes nothing

build/battles.tsv keeps every battle, so the next run goes on where this one ended. Remove it after a change to the rules of
skills, guns or missions.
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
AT_ONCE = int(os.environ.get("JOBS") or os.cpu_count())
FEWEST_SEEDS, MOST_SEEDS, SEEDS_PER_JOB = 6, 99, 4
ERROR = 3 / 2 / math.sqrt(2)  # in points: two weighings then differ by less than 3, but for one pair in twenty
NOISE = 0.03  # of three missions with one seed, at least
STRONG = 1.25  # times the usual damage, which tells what more damage spares
SHORTEST, LONGEST = 8, 50  # seconds from one time to the next
LEAST_CHANCE = 1
MOST_DAMAGE, MOST_BONUS = 3, 0.3

# These go on by a clock of their own. One hit in a hundred begins them, after a third of a battle.
GOES_ON = {"SummonChief", "RoyalRoar", "Nightshade", "SoccerFever", "Prisma"}
# The newer ones, with a capital, have their damage in their bundle, but for these.
DAMAGE_IN_ROW = {"Bus", "Exterminatus", "ExterminatusPremium", "SwordMaster", "TempestWrath", "RockStar", "DevilIncarnation",
                 "MeteorRain", "ExplosiveTouch"}
GUNS = {row["idItem"]: row["picName"] for row in tables.read("AllItem/ConfigWeapon_4.92.txt")}
FIRE_RATES = {GUNS[row["idItem"]]: float(row["fireRate"]) for row in tables.read("AllItem/ConfigUpgradeWeapon_4.43.txt")}


class Skills:
    """What a skin's skills have today, and what they would have if they did more or less."""

    def __init__(self, gun, skin):
        self.given, self.is_for_gold = skin["skill"], "gold" in skin["price"]
        self.between_hits = 3 * FIRE_RATES[gun] / 1000  # he fires a third of the time

    def rate(self, values):
        """How often they come."""
        chance = values.get("chance", 100) / 100
        return 1 / (values["delay"] + self.between_hits / chance) if "delay" in values else chance

    def at(self, strength):
        """So many times as strong, as far as their values allow."""
        changed = {}
        for name, given in self.given.items():
            values = dict(given)
            has_damage = given.get("damage") and (name[0].islower() or name in DAMAGE_IN_ROW)
            rate = strength * self.rate(given) if given.get("chance", 100) else 0
            if name in GOES_ON:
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
            if has_damage and name not in GOES_ON and abs(left - 1) > 0.1:
                damage = float(f"{given['damage'] * min(max(left, 1 / MOST_DAMAGE), MOST_DAMAGE):.2g}")
                values["damage"] = max(round(damage), 1) if name in ("wildlotusdamage", "snw") else damage  # they know whole ones only
                if name == "boostdamageonzombiefreeze":  # more than without it
                    values["damage"] = max(damage, 1.1)
            changed[name] = values
        return changed

    def strength_of(self, row):
        """How many times as strong as today's the row is."""
        ratio = 1
        for entry, (name, given) in zip(row.split("|"), self.given.items()):
            if name in GOES_ON:
                continue
            values = {key.rstrip("%"): float(value) * (100 if key[-1] == "%" else 1)
                      for key, value in zip(value_names(name), entry.split(":")[1:])}
            if given.get("chance", 100):
                ratio *= self.rate(values) / self.rate(given)
            if given.get("damage"):
                ratio *= values["damage"] / given["damage"]
        return ratio ** (1 / len(self.given))


class Battles:
    """Seconds with the trigger held. A setting is a gun, its skin, the skills as a row, and how much damage the gun does."""

    def __init__(self, first, end):
        self.first, self.end = first, end
        self.program = built("bench_missions")
        self.fire = defaultdict(lambda: defaultdict(dict))
        for line in BATTLES.read_text().splitlines() if BATTLES.exists() else []:
            self.note(line)

    def note(self, line):
        gun, skin, mission, skills, seed, power, _, fire = line.split("\t")
        if self.first <= int(seed) < self.first + MOST_SEEDS:
            self.fire[gun, int(skin), skills, float(power)][int(seed)][int(mission)] = float(fire)

    def whole(self, setting):
        """The sums by seed, where all missions have been played."""
        return {seed: sum(missions.values()) for seed, missions in self.fire[setting].items() if len(missions) == len(MISSIONS)}

    def play(self, settings):
        """Each of these settings up to so many seeds, where that is still to do."""
        jobs = []
        for (gun, skin, skills, power), count in settings.items():
            seeds = self.fire[gun, skin, skills, power]
            for mission in MISSIONS:
                left = [seed for seed in range(self.first, self.first + count) if mission not in seeds[seed]]
                while left:
                    last = next((a for a, b in zip(left, left[1:SEEDS_PER_JOB]) if b > a + 1), left[:SEEDS_PER_JOB][-1])
                    jobs.append(f"{gun} {skin} {mission} {skills} {left[0]} {last} {power}\n")
                    left = [seed for seed in left if seed > last]
        with tempfile.TemporaryFile("w+") as asked, BATTLES.open("a") as kept:
            asked.write("".join(jobs))
            asked.seek(0)
            program = subprocess.Popen([self.program, str(AT_ONCE)], cwd=ROOT, text=True,
                                       stdin=asked, stdout=subprocess.PIPE)
            for line in program.stdout:
                kept.write(line)
                kept.flush()
                self.note(line.rstrip("\n"))
                if time.monotonic() > self.end:
                    return program.terminate()


class Scales:
    """One skin. With the strength s its skill adds a * s ** b to what the gun does, and a gun that does p times the damage needs
    its fire for the p ** -ease part of the time."""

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
        """What part of the plain gun's fire the setting needs, and the standard error of that. Battles with the same seed are
        much alike, so only their differences count."""
        plain, own = self.battles.whole(self.plain()), self.battles.whole(setting)
        seeds = plain.keys() & own.keys()
        usual = mean(plain[seed] for seed in seeds)
        part = mean(own[seed] for seed in seeds) / usual
        noise = stdev(own[seed] - part * plain[seed] for seed in seeds) / usual if len(seeds) > 1 else 1
        return part, max(noise, NOISE) / math.sqrt(len(seeds))

    def fit(self):
        """Finds a and b for all that has been played. Most skills gain less than in proportion when they come more often."""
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
                + ((a - 0.06) / 0.06) ** 2 + ((b - 0.7) / 0.25) ** 2  # as most are
        self.a, self.b = min(((a / 400, b / 10) for a in range(1, 800) for b in range(1, 14)), key=lambda ab: error(*ab))

    def expected(self, strength, bonus):
        """What it would spare, in per cent."""
        gain = self.a * self.skills.strength_of(skill_row(self.skills.at(strength))) ** self.b
        return 100 * (1 - (1 + bonus) ** -self.ease / (1 + gain))

    def tune(self):
        """The nearest to the middle of the band, and the gun as it is if that will do."""
        self.fit()
        aim = (self.least + self.most) / 2
        choices = [(1.15 ** step, bonus / 20) for step in range(-20, 21) if 1.15 ** step < 2.5 * max(1, self.strongest)
                   for bonus in range(round(20 * MOST_BONUS) + 1)]  # no leaps into the dark
        self.strength, self.bonus = min(choices, key=lambda choice: abs(self.expected(*choice) - aim) + 10 * choice[1]
                                        + 0.2 * abs(math.log(choice[0])))

    def result(self):
        part, error = self.weigh(self.setting())
        return 100 * (1 - part), 100 * error

    def go_on(self, may_tune):
        """After some battles: is it done, does it need more of them, or other values?"""
        spares, error = self.result()
        played = len(self.battles.whole(self.setting()))
        beside = max(self.least - round(spares), round(spares) - self.most, 0)
        before = self.setting()
        if may_tune and beside > (2 * error if error > ERROR else 0):
            self.weighed = self.strength, self.bonus
            self.tune()
            self.seeds = FEWEST_SEEDS
        if self.setting() == before and error > ERROR:
            self.seeds = min(math.ceil(played * min((error / ERROR) ** 2, 2)), MOST_SEEDS)
        self.is_done = self.setting() == before and (error <= ERROR or played >= MOST_SEEDS)


def write(scales):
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
    asked = parser.parse_args()
    end = time.monotonic() + 60 * asked.minutes

    battles = Battles(asked.first, end)
    scales = [Scales(name, skin, battles) for name, skin in DESCRIBED["skins"].items()
              if "skill" in skin and not UNWEIGHED & set(skin["skill"])
              and (not asked.skins or name in asked.skins or "gold" in asked.skins and "gold" in skin["price"])]
    while left := [skin for skin in scales if not skin.is_done]:
        seeds = {skin.plain(STRONG): FEWEST_SEEDS for skin in left}
        for skin in left:
            seeds[skin.plain()] = max(seeds.get(skin.plain(), 0), skin.seeds)
            seeds[skin.setting()] = skin.seeds
        battles.play(seeds)
        if time.monotonic() > end:
            break
        for skin in left:
            skin.go_on(not asked.only_weigh)
        print(f"{sum(skin.is_done for skin in scales)} of {len(scales)} are done", flush=True)
    for skin in scales:
        if not skin.is_weighed():  # the time was up
            skin.strength, skin.bonus = skin.weighed
    scales = [skin for skin in scales if skin.is_weighed()]
    for skin in scales:
        spares, error = skin.result()
        mark = "" if skin.least <= round(spares) <= skin.most else "  <- out of its band"
        print(f"{skin.name:12} {'+'.join(skin.skills.given):24} {spares:5.1f} +- {error:.1f}  ({skin.least:.0f} to {skin.most:.0f}){mark}")
    if asked.only_weigh:
        return
    write(scales)
    subprocess.run([ROOT / "tools/make_skins.py"], check=True)


if __name__ == "__main__":
    main()

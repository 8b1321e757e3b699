#!/usr/bin/env python3
"""Makes each skin's skill worth its price: tools/weigh_skins.py [SKIN…]

A skill is worth the time for which the player need not hold the trigger, in per cent. bench/missions.cpp plays three missions
with the skin and with its plain gun. From what that gives, this shortens or lengthens the skill's delay, then changes its
damage, and lets the gun itself do more where that is not enough, until the skin is worth its price. It writes these values into
tools/skins.toml, with `spares`, what it measured, and runs tools/make_skins.py.

build/battles.tsv keeps every battle. Remove it after a change to the rules of skills, guns or missions.
"""
import math
import re
import subprocess
import sys
import tempfile
import tomllib
from collections import defaultdict
from pathlib import Path
from statistics import mean

from skill_rows import DESCRIBED, UNWEIGHED, band, skill_row, value_names

ROOT = Path(__file__).parent.parent
SKINS, BATTLES = ROOT / "tools/skins.toml", ROOT / "build/battles.tsv"
MISSIONS = 18, 26, 34
ROUNDS, AT_ONCE = 3, 4
GUN_SEEDS, ROUND_SEEDS = 4, 2
ENOUGH_SEEDS = 2
NOISE = 0.045  # of three missions with one seed
STRONG = 1.25  # times the usual damage, which tells what more damage spares
SHORTEST, LONGEST = 8, 75  # seconds from one time to the next
MOST_DAMAGE, MOST_BONUS = 3, 0.3

# These go on by a clock of their own. One hit in a hundred begins them, after a third of a battle.
GOES_ON = {"SummonChief", "RoyalRoar", "Nightshade", "SoccerFever", "Prisma"}
# The newer ones, with a capital, have their damage in their bundle, but for these.
DAMAGE_IN_ROW = {"Bus", "Exterminatus", "ExterminatusPremium", "SwordMaster", "TempestWrath", "RockStar", "DevilIncarnation",
                 "MeteorRain", "ExplosiveTouch"}


def at_strength(skills, strength):
    """The skills so many times as strong, as far as their values allow."""
    changed = {}
    for name, given in skills.items():
        values, left = dict(given), strength
        if name in GOES_ON:
            values["chance"], left = 1, 1
        elif "delay" in values:
            values["delay"] = min(max(round(given["delay"] / left), min(SHORTEST, given["delay"])), max(LONGEST, given["delay"]))
            left *= values["delay"] / given["delay"]
        elif values.get("chance"):
            values["chance"] = min(max(round(given["chance"] * math.sqrt(left)), 1), 100)
            left *= given["chance"] / values["chance"]
        if values.get("damage") and (name[0].islower() or name in DAMAGE_IN_ROW) and abs(left - 1) > 0.1:
            damage = float(f"{given['damage'] * min(max(left, 1 / MOST_DAMAGE), MOST_DAMAGE):.2g}")
            values["damage"] = max(round(damage), 1) if name in ("wildlotusdamage", "snw") else damage  # they know whole ones only
            if name == "boostdamageonzombiefreeze":  # more than without it
                values["damage"] = max(damage, 1.1)
        changed[name] = values
    return changed


def strength_of(row, skills):
    """How many times as strong as these skills the row is."""
    ratio = 1
    for entry, (name, given) in zip(row.split("|"), skills.items()):
        if name in GOES_ON:
            continue
        for key, value in zip(value_names(name), entry.split(":")[1:]):
            usual = given[key.rstrip("%")] / (100 if key[-1] == "%" else 1)
            if key.rstrip("%") in ("chance", "damage") and usual:
                ratio *= float(value) / usual
            elif key == "delay":
                ratio *= usual / float(value)
    return ratio ** (1 / len(skills))


class Battles:
    """Seconds with the trigger held. A setting is a gun, its skin, the skills as a row, and how much damage the gun does."""

    def __init__(self):
        self.fire = defaultdict(lambda: defaultdict(dict))
        for line in BATTLES.read_text().splitlines() if BATTLES.exists() else []:
            self.note(line)

    def note(self, line):
        gun, skin, mission, skills, seed, power, _, fire = line.split("\t")
        self.fire[gun, int(skin), skills, float(power)][int(seed)][int(mission)] = float(fire)

    def whole(self, setting):
        """The sums of the seeds for which all missions have been played."""
        return [sum(missions.values()) for missions in self.fire[setting].values() if len(missions) == len(MISSIONS)]

    def play(self, settings):
        """Each of these settings with so many further seeds."""
        jobs = []
        for setting, seeds in settings.items():
            gun, skin, skills, power = setting
            played = len(self.whole(setting))
            jobs += [f"{gun} {skin} {mission} {skills} {played + 1} {played + seeds} {power}" for mission in MISSIONS if seeds > 0]
        with tempfile.TemporaryFile("w+") as asked, BATTLES.open("a") as kept:
            asked.write("".join(job + "\n" for job in jobs))
            asked.seek(0)
            program = subprocess.Popen([ROOT / "build/dev/bin/bench_missions", str(AT_ONCE)], cwd=ROOT, text=True,
                                       stdin=asked, stdout=subprocess.PIPE)
            for line in program.stdout:
                kept.write(line)
                kept.flush()
                self.note(line.rstrip("\n"))


class Scales:
    """One skin. With the strength s its skill adds a * s ** b to what the gun does, and a gun that does p times the damage needs
    its fire for the p ** -ease part of the time."""

    def __init__(self, name, skin, battles):
        self.name, self.skills, self.battles = name, skin["skill"], battles
        gun, index = name.rsplit("_", 1)
        self.gun, self.index = gun, int(index)
        self.least, self.most = band(name)
        self.strength, self.bonus = 1, skin.get("worn", {}).get("damageBonus", 0)

    def setting(self):
        return self.gun, self.index, skill_row(at_strength(self.skills, self.strength)), round(1 + self.bonus, 2)

    def weigh(self):
        """Fits a and b to all that has been played. Most skills gain less than in proportion when they come more often."""
        plain, strong = (mean(self.battles.whole((self.gun, 0, "-", power))) for power in (1, STRONG))
        self.ease = max(math.log(plain / strong) / math.log(STRONG), 0.15)
        self.seen = []
        for setting in self.battles.fire:
            fires = self.battles.whole(setting)
            if setting[:2] == (self.gun, self.index) and fires:
                gain = plain * setting[3] ** -self.ease / mean(fires) - 1
                self.seen.append((strength_of(setting[2], self.skills), gain, len(fires)))

        def error(a, b):
            return sum(seeds * (a * s ** b - gain) ** 2 for s, gain, seeds in self.seen) / NOISE ** 2 \
                + ((a - 0.06) / 0.06) ** 2 + ((b - 0.7) / 0.25) ** 2  # as most are
        self.a, self.b = min(((a / 400, b / 10) for a in range(1, 800) for b in range(1, 14)), key=lambda ab: error(*ab))

    def spares(self, strength, bonus):
        """In per cent of the plain gun's time."""
        gain = self.a * strength_of(skill_row(at_strength(self.skills, strength)), self.skills) ** self.b
        return 100 * (1 - (1 + bonus) ** -self.ease / (1 + gain))

    def tune(self):
        """The nearest to the middle of the band, and the gun as it is if that will do."""
        aim = (self.least + self.most) / 2
        if not self.least + 1 <= self.spares(self.strength, self.bonus) <= self.most - 1:
            most = 2.5 * max([1] + [strength for strength, _, _ in self.seen])  # no leaps into the dark
            choices = [(1.15 ** step, bonus / 20) for step in range(-20, 21) if 1.15 ** step < most
                       for bonus in range(round(20 * MOST_BONUS) + 1)]
            self.strength, self.bonus = min(choices, key=lambda choice: abs(self.spares(*choice) - aim) + 10 * choice[1]
                                            + 0.2 * abs(math.log(choice[0])))


def write(scales):
    text = SKINS.read_text()
    for skin in scales:
        begin = text.index(f"[skins.{skin.name}]\n")
        end = text.find("\n\n", begin)
        lines = [line for line in text[begin:end].split("\n") if not line.startswith("spares = ")]
        for name, values in at_strength(skin.skills, skin.strength).items():
            at = next(i for i, line in enumerate(lines) if line.startswith(f"skill.{name} = "))
            for value, number in values.items():
                lines[at] = re.sub(rf"\b{value} = [\d.]+", f"{value} = {number:g}", lines[at])
        worn = tomllib.loads(text[begin:end])["skins"][skin.name].get("worn", {}) | {"damageBonus": skin.bonus}
        worn = ", ".join(f"{key} = {value:g}" for key, value in worn.items() if value)
        lines = [line for line in lines if not line.startswith("worn = ")]
        at = next(i for i, line in enumerate(lines) if line.startswith("owned = ")) + 1
        lines[at:at] = [f"spares = {skin.spares(skin.strength, skin.bonus):.0f}"] + [f"worn = {{ {worn} }}"] * bool(worn)
        text = text[:begin] + "\n".join(lines) + text[end:]
    SKINS.write_text(text)


def main():
    subprocess.run(["bash", "-c", "set -eo pipefail; . tools/build.sh; build dev bench_missions"], cwd=ROOT, check=True)
    battles = Battles()
    scales = [Scales(name, skin, battles) for name, skin in DESCRIBED["skins"].items()
              if "skill" in skin and not UNWEIGHED & set(skin["skill"]) and (len(sys.argv) == 1 or name in sys.argv[1:])]
    guns = {(skin.gun, 0, "-", power): GUN_SEEDS for skin in scales for power in (1, STRONG)}
    battles.play({gun: seeds - len(battles.whole(gun)) for gun, seeds in guns.items()})
    for _ in range(ROUNDS):
        for skin in scales:
            skin.weigh()
            skin.tune()
        battles.play({skin.setting(): ROUND_SEEDS for skin in scales if len(battles.whole(skin.setting())) < ENOUGH_SEEDS})
    for skin in scales:
        skin.weigh()
    for skin in scales:
        spared = skin.spares(skin.strength, skin.bonus)
        mark = "" if skin.least <= spared <= skin.most else "  <- out of its band"
        print(f"{skin.name:12} {'+'.join(skin.skills):24} {skin.spares(1, 0):5.1f} -> {spared:5.1f}  ({skin.least} to {skin.most}){mark}")
    write(scales)
    subprocess.run([ROOT / "tools/make_skins.py"], check=True)


if __name__ == "__main__":
    main()

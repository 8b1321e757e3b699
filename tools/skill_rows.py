"""What tools/skins.toml says of skills: their rows in the game's tables, and what a price promises."""
import tomllib
from pathlib import Path

DESCRIBED = tomllib.loads((Path(__file__).parent / "skins.toml").read_text())
USUAL_VALUES = ["chance", "damage", "delay"]
# They pay, wait for a button or for low health, or grow while the trigger is held, which the bot lets go again and again.
UNWEIGHED = {"commerationbuff", "howlreduce", "holo", "survivaldamage", "aristocratdamage"}


def value_names(skill):
    return DESCRIBED["skills"].get(skill, USUAL_VALUES)


def skill_row(skills):
    """skill.spear = { chance = 20, damage = 3, delay = 10 } becomes "spear:20:3:10"; several follow each other."""
    entries = []
    for key, given in skills.items():
        names = value_names(key)
        values = [given.get(name.rstrip("%")) for name in names]
        assert set(given) <= {name.rstrip("%") for name in names} and None not in values, f"{key} has {names}, not {given}"
        entries.append(":".join([key] + [f"{value / 100 if name[-1] == '%' else value:g}" for name, value in zip(names, values)]))
    return "|".join(entries)


def band(name):
    """How much of the fire a skin's skill spares for its price, from and to, in per cent. What is earned later spares more."""
    price = DESCRIBED["skins"][name]["price"]
    if "gold" in price:
        bands = [(120, (8, 12)), (250, (12, 18)), (400, (18, 25)), (500, (18, 35)), (600, (30, 45))]  # the last ones go on until the battle ends
        return next(spares for most, spares in bands if price["gold"] <= most)
    [(kind, own)] = price.items()
    others = sorted(skin["price"][kind] for skin in DESCRIBED["skins"].values() if kind in skin["price"] and "skill" in skin)
    late = others.index(own) / (len(others) - 1)
    return (13, 25) if late == 1 else (8 + 5 * late, 13 + 5 * late)

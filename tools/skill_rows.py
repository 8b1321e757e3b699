"""What tools/skins.toml says about skills: how they are written into the game's tables, and how strong a skill of a given price should be."""
import tomllib
from pathlib import Path

DESCRIBED = tomllib.loads((Path(__file__).parent / "skins.toml").read_text())
USUAL_VALUES = ["chance", "damage", "delay"]
# The strength of these skills can't be measured in fights of the bot. They pay cash, wait for a button or for low health, or grow while
# the trigger is held, which the bot keeps releasing.
UNWEIGHED = {"commerationbuff", "howlreduce", "holo", "survivaldamage", "aristocratdamage"}


def value_names(skill):
    """The names of the values of a skill, in the order of the game's table."""
    return DESCRIBED["skills"].get(skill, USUAL_VALUES)


def skill_row(skills):
    """The text for the game's table: skill.spear = { chance = 20, damage = 3, delay = 10 } becomes "spear:20:3:10". Several skills are
    separated by "|". Values whose name ends with "%" are parts of 1 in the table, and per cent in tools/skins.toml."""
    entries = []
    for key, given in skills.items():
        names = value_names(key)
        values = [given.get(name.rstrip("%")) for name in names]
        assert set(given) <= {name.rstrip("%") for name in names} and None not in values, f"{key} needs the values {names}, not {given}"
        entries.append(":".join([key] + [f"{value / 100 if name[-1] == '%' else value:g}" for name, value in zip(names, values)]))
    return "|".join(entries)


def band(name):
    """How much of the shooting the skill of a skin should spare the player, as the lowest and the highest per cent. The more a skin costs
    in gold, or the later a player can earn it, the more it spares."""
    price = DESCRIBED["skins"][name]["price"]
    if "gold" in price:
        # The skills for the highest prices go on until the battle ends.
        bands_by_highest_price = [(120, (8, 12)), (250, (12, 18)), (400, (18, 25)), (500, (18, 35)), (600, (30, 45))]
        return next(spares for highest_price, spares in bands_by_highest_price if price["gold"] <= highest_price)
    [(kind, own)] = price.items()
    prices_of_kind = sorted(skin["price"][kind] for skin in DESCRIBED["skins"].values() if kind in skin["price"] and "skill" in skin)
    late = prices_of_kind.index(own) / (len(prices_of_kind) - 1)  # from 0 for the first skin of this kind to 1 for the last
    return (13, 25) if late == 1 else (8 + 5 * late, 13 + 5 * late)

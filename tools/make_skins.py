#!/usr/bin/env python3
"""Writes everything that the game needs for the skins and collections in tools/skins.toml: rows of tables, texts and bundles.

Rows with the skin index 0 describe the gun without a skin. You write them yourself (docs/guns.md), and this script keeps them.
"""
import json
import re
import shutil
import subprocess
from itertools import count
from pathlib import Path

from skill_rows import DESCRIBED, skill_row

TOOLS = Path(__file__).parent
ASSETS = TOOLS.parent / "assets"

# The ways to get a skin, by their names in tools/skins.toml, and their numbers in the game
PRICE_TYPES = dict(gold=1, cash=2, afterMission=4, secondsPlayed=6, kills=7, towerFloor=8,
                   towerPass=9, questPass=10, luckyWheel=13, fortuneWheel=19, exchangeSpin=20, subscription=21)
# Effects of skins, and the lists in assets/DataEvents/eventAffectResource.json that name them
EFFECTS = dict(glow="BODY_EFFECT_INFOS", burst="BULLET_EFFECT_INFOS")
FIRST_SKIN_TEXT, FIRST_SKILL_TEXT, FIRST_COLLECTION_TEXT, FREE_SKIN_TEXT = 22000, 22500, 22900, 22999
FREE_SKIN = dict(EN="Look what I found in the rubble: a new look for your gun. It is yours.",
                 DE="Schau, was ich in den Trümmern gefunden habe: einen neuen Anstrich für deine Waffe. Er gehört dir.")
SKILL_COLOUR = "FFCB45"
ICE_DETAIL = "8CDCFF:5311"  # colour and text id of the line about ice bullets. The shop adds the lines about all other bonuses by itself


def columns_and_rows(name):
    """The names of a table's columns, and its rows as dictionaries."""
    header, *rows = [line.split("\t") for line in (ASSETS / name).read_text().splitlines()]
    return header, [dict(zip(header, row)) for row in rows]


def write_text(name, text):
    (ASSETS / name).parent.mkdir(parents=True, exist_ok=True)
    (ASSETS / name).write_text(text)


def write_table(name, columns, rows):
    """Cells that a row lacks stay empty."""
    for row in rows:
        assert set(row) <= set(columns), f"{name} has no column {set(row) - set(columns)}"
    lines = [columns] + [[row.get(column, "") for column in columns] for row in rows]
    write_text(name, "".join("\t".join(map(str, line)) + "\n" for line in lines))


def replace_rows(name, rows, keep=lambda row: False):
    """Writes a table anew. Of its old rows, only those remain for which `keep` is true."""
    columns, old = columns_and_rows(name)
    write_table(name, columns, [row for row in old if keep(row)] + rows)


def write_json(name, data):
    members = [f"  {json.dumps(key)}: {json.dumps(value)}" for key, value in data.items()]
    write_text(name + ".json", "{\n" + ",\n".join(members) + "\n}\n")


def read_json(name):
    return json.loads((ASSETS / (name + ".json")).read_text())


GUNS = [row["picName"] for row in columns_and_rows("Config/AllItem/ConfigWeapon_4.92.txt")[1]]
OWN_LOOKS = {row["picName"]: row for row in columns_and_rows("Config/AllItem/ConfigWeaponSkin.txt")[1] if row["index"] == "0"}
BUNDLES = sorted(folder.name for folder in (ASSETS / "bundles").iterdir())


def is_skin(name):
    """Whether a bundle belongs to a skin, such as AK47_3."""
    match = re.fullmatch(r"(\w+)_\d+(\.qzobj)?", name)
    return match and match[1] in GUNS


def solids_of(thing):
    """The first Solids component in a template. A skin changes the colours of its model."""
    if "Solids" in thing and "model" in thing["Solids"]:
        return thing["Solids"]
    parts = ([read_json(thing["template"])] if "template" in thing else []) + thing.get("children", [])
    return next(filter(None, map(solids_of, parts)), None)


def skill_line(skin, language):
    """The line about the skin's skill in the shop. {delay} stands for the delay of the skill, and so on. If the skin has several skills
    with a delay, the first one counts."""
    values = {name: value for given in reversed(skin["skill"].values()) for name, value in given.items()}
    return re.sub(r"{([a-zA-Z]+)}", lambda name: f"{values[name[1]]:g}", skin["tells"][language])


def skill_bundle(skin):
    """The bundle with the pictures and effects of the skin's skill, or None. The skin may name it. Otherwise its name follows from that of
    the skill: Skill_Boat belongs to "boatdmg"."""
    key = re.sub(r"(damage|dmg)$", "", next(iter(skin.get("skill", [""]))).lower())
    return skin.get("bundle") or next((name for name in BUNDLES if name.lower() in (key, "skill_" + key)), None)


def write_bundle(name, gun, index, palette, skin):
    """Writes the skin's bundle: a material with its colours, a picture for the shop, and its charm and effects."""
    [picture] = (ASSETS / f"bundles/{gun}/Pictures").iterdir()
    picture = read_json(f"bundles/{gun}/Pictures/{picture.stem}")
    template = read_json(picture["of"])
    solids = solids_of(template)
    material = f"bundles/{name}/Materials/{Path(template.get('Solids', solids).get('material', solids.get('material'))).name}_{index}"
    write_json(material, {"colours": {key: palette[key] for key in read_json(solids["model"])["colours"] if key in palette}})
    write_json(f"bundles/{name}/Pictures/{name}", picture | {"material": material})
    if "charm" in skin:
        write_json(f"bundles/{name}/Charm", {"template": skin["charm"]})
    for effect in EFFECTS:
        if effect in skin:
            write_json(f"bundles/{name}/{effect.capitalize()}_{name}", {"template": skin[effect]})
    if "trail" in skin:
        write_json(f"bundles/{name}/MyTrail_{name}", {"template": skin["trail"]})


def text_numbers():
    """A number for each skin, to which the first ids of its texts are added. Skins that the table knows already keep their number."""
    _, rows = columns_and_rows("Config/AllItem/ConfigWeaponSkin.txt")
    numbers = {}
    for row in rows:
        number = int(row["nameID"]) - FIRST_SKIN_TEXT
        name = f"{row['picName']}_{row['index']}"
        if name in DESCRIBED["skins"] and number not in numbers.values():  # after a merge, two skins may have the same number
            numbers[name] = number
    free = (number for number in count(1) if number not in set(numbers.values()))
    return numbers | {name: next(free) for name in DESCRIBED["skins"] if name not in numbers}


def colour_data(colour):
    """A colour in the format of the game's tables, such as 255:226:122:255."""
    return ":".join(map(str, colour))


def flashes(palette):
    """The two colours in which the shots light up the player's surroundings: the colour of the shots, and a paler one."""
    if "shots" not in palette:
        return ""
    colour = bytes.fromhex(palette["shots"][1:])
    return "|".join(colour_data([*shade, 255]) for shade in (colour, [(part + 255) // 2 for part in colour]))


def note_by_index(table, gun, index, value):
    """Stores a value in the gun's list, at the place of the skin's index. Places without a value are empty texts."""
    by_index = table.setdefault(gun, [])
    by_index += [""] * (int(index) + 1 - len(by_index))
    by_index[int(index)] = value


# The bundles of all skins are written anew, so that those of deleted skins disappear.
for folder in (ASSETS / "bundles").iterdir():
    if is_skin(folder.name):
        shutil.rmtree(folder)

texts = {FREE_SKIN_TEXT: FREE_SKIN}
skins, sales, free, skills, charms, trails = [], [], [], [], {}, {}
effects = {effect: {} for effect in EFFECTS}
numbers = text_numbers()
for name, skin in DESCRIBED["skins"].items():
    number = numbers[name]
    gun, index = name.rsplit("_", 1)
    palette = DESCRIBED["palettes"].get(skin.get("palette"), {}) | skin.get("colours", {})
    worn = skin.get("worn", {})
    write_bundle(name, gun, index, palette, skin)
    texts[FIRST_SKIN_TEXT + number] = skin["name"]

    shots = colour_data(bytes.fromhex(palette["shots"][1:] + "FF")) if "shots" in palette else ""
    details = skin.get("details", [])
    if "skill" in skin:  # this line must come first: the game takes the values for line 1 from skill 1
        texts[FIRST_SKILL_TEXT + number] = {language: skill_line(skin, language) for language in skin["tells"]}
        details = [f"{SKILL_COLOUR}:{FIRST_SKILL_TEXT + number}"] + details
        bundle = skill_bundle(skin)
        skills.append(dict(picName=gun, index=index, extend="|".join([skill_row(skin["skill"])] + [f"bundle:{bundle}"] * bool(bundle))))
    details += [ICE_DETAIL] * ("iceBulletRate" in worn)
    skins.append(OWN_LOOKS[gun] | dict(
        index=index, indexInShop=1 + sum(row["picName"] == gun for row in skins), nameID=FIRST_SKIN_TEXT + number,
        detailID=";".join(details), numOfPart=1, flashEffectColor=flashes(palette), bulletTrailColor=shots,
        bonusDPSPercentage=skin["owned"]) | worn)
    if "charm" in skin:
        note_by_index(charms, gun, index, "Charm")
    for effect in EFFECTS:
        if effect in skin:
            note_by_index(effects[effect], gun, index, f"{effect.capitalize()}_{name}")
    if "trail" in skin:
        trails.setdefault(gun, []).append(int(index))

    [(kind, price)] = [entry for entry in skin["price"].items() if entry[0] != "comingSoon"]
    sales.append(dict(picName=gun, skinIndex=index, price=price, pricesaleoff=price,
                      group="C" if skin["price"].get("comingSoon") else "A", pricetype=PRICE_TYPES[kind]))
    if kind == "afterMission":
        free.append(dict(Mission=price, PicName=name, TutorialDesc=FREE_SKIN_TEXT))

collections = []
for number, collection in DESCRIBED["collections"].items():
    assert set(collection["skins"]) <= set(DESCRIBED["skins"]), f"collection {number} names an unknown skin"
    texts[FIRST_COLLECTION_TEXT + int(number)] = collection["name"]
    collections.append(dict(ID=number, Bonus=collection["bonus"], NameLocalize=FIRST_COLLECTION_TEXT + int(number))
                       | {f"Skin{place}": name for place, name in enumerate(collection["skins"], 1)})

replace_rows("Config/AllItem/ConfigWeaponSkin.txt", skins, keep=lambda row: row["index"] == "0")
replace_rows("Config/AllItem/ConfigSkinForSale.txt", sales)
replace_rows("Config/AllItem/ConfigWeaponSkinExtend.txt", skills)
replace_rows("Config/AllItem/ConfigFreeSkin.txt", sorted(free, key=lambda row: row["Mission"]))
replace_rows("Config/SkinCollection/ConfigSkinCollection.txt", collections)
skill_bundles = sorted({name for name in BUNDLES if name.startswith("Skill_")} | {*map(skill_bundle, DESCRIBED["skins"].values())} - {None})
replace_rows("Config/ConfigStreamingAssetsBundles/Skins.txt",
             [dict(Name=name + ".qzobj", strHighPriority=True, strPersistentDataPath=False)
              for name in [*skill_bundles, *DESCRIBED["skins"]]])
write_json("DataEvents/eventAffectResource", read_json("DataEvents/eventAffectResource") | {
    member: [dict(key=gun, value=by_skin) for gun, by_skin in table.items()]
    for member, table in [("GUN_ACCESORY_INFOS", charms), ("TRAIL_BULLET_INFOS", trails)]
    + [(EFFECTS[effect], table) for effect, table in effects.items()]})
for folder in (ASSETS / "bundles/ResourceString").glob("ConfigResourceString_*"):
    language = folder.name.rsplit("_", 1)[1]
    write_table(folder / "Skins.txt", ["id", "Val"], [dict(id=number, Val=text[language]) for number, text in sorted(texts.items())])
subprocess.run([TOOLS / "make_bundle_lists.py"], check=True)

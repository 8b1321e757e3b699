#!/usr/bin/env python3
"""Writes the tables and the texts of the ability cards. docs/cards.md explains how to add a card.

Each value of a card is written as (label, value at level 1, increase with each level, unit). Each value of its awakening is written as
(label, value at the first awakening, value at the fifth one, unit).
"""

import pathlib

ASSETS = pathlib.Path(__file__).resolve().parent.parent / "assets"
TOP_LEVEL = 40  # a card's values don't grow any more after this level
AWAKEN_LEVELS = (5, 10, 15, 20, 30)  # the levels at which a card awakens
NAME, TEXT, AWAKEN_TEXT, LABEL = 24000, 24100, 24200, 24300  # the first text ids of names, descriptions and so on

LANGUAGES = ("EN", "DE")  # the order of the languages in each text below
LABELS = [("Chance", "Chance"), ("Bonus", "Bonus"), ("Damage", "Schaden"), ("Radius", "Radius"), ("Duration", "Dauer"),
          ("Cooldown", "Abklingzeit"), ("Shield", "Schild"), ("Stun", "Betäubung"), ("Health", "Leben"), ("Interval", "Abstand"),
          ("Targets", "Ziele"), ("Count", "Anzahl"), ("Gold", "Gold"), ("Dodge", "Ausweichen")]
CARDS = []


def card(id, stat, rarity, mission, when, name, text, values, awaken_text=None, awakening=(), cooldown=0):
    CARDS.append(dict(locals()))


def chance(first, step):
    return "Chance", first, step, "%"


def bonus(first, step):
    return "Bonus", first, step, "%"


def damage(first, step):
    return "Damage", first, step, "%"


def rest(first, fifth):
    """The cooldown of an awakening."""
    return "Cooldown", first, fifth, "s"


ROLL = ("Chance", 20, 60, "%")
STRONGER = ("After a reload, {0}% chance that the bonus grows by {1}%.", "Nach dem Nachladen {0}% Chance auf {1}% mehr Bonus.")
MORE = ("Another {0}% on top.", "Weitere {0}% obendrauf.")

card(1, "FireRate", "Common", 0, "Always", ("Quick Finger", "Flinker Finger"),
     ("Your guns fire {0}% faster.", "Deine Waffen schießen {0}% schneller."), [bonus(2, 0.5)],
     ("After a reload, {0}% chance that the bonus counts for {1}%.", "Nach dem Nachladen {0}% Chance, dass der Bonus zu {1}% zählt."),
     [ROLL, ("Bonus", 130, 210, "%")])
card(2, "Power", "Common", 0, "Always", ("Heavy Rounds", "Schweres Blei"),
     ("Your guns deal {0}% more damage.", "Deine Waffen machen {0}% mehr Schaden."), [bonus(3, 1)],
     STRONGER, [ROLL, ("Bonus", 40, 120, "%")])
card(3, "ClipSize", "Common", 0, "Always", ("Deep Clip", "Tiefes Magazin"),
     ("Your clips hold {0}% more bullets, rounded down. Not with bow or Pinwheel.",
      "Deine Magazine fassen {0}% mehr Patronen, abgerundet. Nicht bei Bogen und Windrad."), [bonus(6, 1.5)],
     STRONGER, [ROLL, ("Bonus", 40, 120, "%")])
card(4, "CritRate", "Common", 9, "Always", ("Dead Eye", "Adlerauge"),
     ("Critical hit chance +{0}%. Fractions don't count.",
      "{0}% mehr Chance auf kritische Treffer. Nur ganze Prozente zählen."), [bonus(2, 0.5)],
     ("After a reload, {0}% chance of twice the bonus.", "Nach dem Nachladen {0}% Chance auf den doppelten Bonus."),
     [ROLL, (None, 100, 100, "%")])
card(5, "CashInMainMission", "Common", 0, "Always", ("Payday", "Zahltag"),
     ("Missions pay {0}% more cash.", "Missionen bringen {0}% mehr Geld."), [bonus(3, 1)], MORE, [("Bonus", 3, 15, "%")])
card(6, "CashInTower", "Common", 30, "Always", ("Tower Toll", "Turmzoll"),
     ("The tower pays {0}% more cash.", "Der Turm bringt {0}% mehr Geld."), [bonus(5, 1.5)], MORE, [("Bonus", 5, 25, "%")])
card(7, "CashInBoss", "Common", 34, "Always", ("Bounty", "Kopfgeld"),
     ("Raid bosses pay {0}% more cash.", "Raid-Bosse bringen {0}% mehr Geld."), [bonus(5, 1.5)], MORE, [("Bonus", 5, 25, "%")])
card(8, "GoldInQuest", "Rare", 27, "Always", ("Gold Fever", "Goldfieber"),
     ("Finishing all daily quests pays {0} more gold.", "Alle Tagesaufgaben zusammen bringen {0} Gold mehr."), [("Gold", 1, 1, "")],
     ("Another {0} gold on top.", "Weitere {0} Gold obendrauf."), [("Gold", 1, 5, "")])
card(9, "Dodged", "Uncommon", 11, "ActiveBeforeGetHit", ("Sidestep", "Ausfallschritt"),
     ("{0}% chance to dodge a blow.", "{0}% Chance, einem Schlag auszuweichen."), [chance(8, 0.5)],
     ("When hit, {0}% chance to dodge {1}% of all blows for {2} s.", "Wirst du getroffen, {0}% Chance, {2} s lang {1}% aller Schläge auszuweichen."),
     [("Chance", 10, 30, "%"), ("Dodge", 30, 70, "%"), ("Duration", 3, 5, "s"), rest(20, 12)], cooldown=1)
card(10, "GravityField", "Legendary", 18, "ActiveAfterReload", ("Black Hole", "Schwarzes Loch"),
     ("Reloading has a {0}% chance to throw a field that deals {1}% of your guns' power and holds zombies for {2} s.",
      "Beim Nachladen {0}% Chance auf ein Feld, das Zombies {2} s festhält und {1}% deiner Waffenstärke austeilt."),
     [chance(25, 1), damage(80, 8), ("Duration", 2.5, 0.1, "s")],
     ("{0}% chance to crush a zombie outright, every {1} s.", "Alle {1} s {0}% Chance, einen Zombie sofort zu zerquetschen."),
     [("Chance", 10, 30, "%"), rest(12, 4)], cooldown=8)
card(11, "BodyShield", "Rare", 14, "ActiveAfterReload", ("Body Shield", "Körperschild"),
     ("Reloading has a {0}% chance to restore your shield.", "Beim Nachladen {0}% Chance, dass dein Schild wieder ganz ist."), [chance(12, 0.8)],
     ("When your shield breaks, {0}% chance to deal {2}% of your guns' power within {1} m.", "Bricht dein Schild, {0}% Chance auf {2}% deiner Waffenstärke im Umkreis von {1} m."),
     [("Chance", 40, 100, "%"), ("Radius", 4, 8, "m"), ("Damage", 100, 300, "%"), rest(15, 7)], cooldown=10)
card(12, "ShieldUp", "Uncommon", 0, "Always", ("Shield Up", "Schild hoch"),
     ("You begin with a shield of {0}, which stuns attackers for {1} s.", "Du beginnst mit einem Schild von {0}, der Angreifer {1} s betäubt."),
     [("Shield", 20, 2, ""), ("Stun", 1, 0.05, "s")],
     ("When your shield breaks, {0}% chance that it comes back and holds all within {1} m for {2} s.", "Bricht dein Schild, {0}% Chance, dass er zurückkehrt und alle im Umkreis von {1} m {2} s festhält."),
     [("Chance", 15, 35, "%"), ("Radius", 4, 8, "m"), ("Duration", 2, 4, "s"), rest(40, 20)])
card(13, "HealHP", "Uncommon", 16, "ActiveAfterGetHit", ("Second Wind", "Zweite Luft"),
     ("Each blow you dodge heals you for {1}.", "Jeder Schlag, dem du ausweichst, heilt dich um {1}."),
     [(None, 100, 0, "%"), ("Health", 5, 0.5, "")],
     ("Every {0} s you heal for {1}.", "Alle {0} s Heilung um {1}."), [("Interval", 8, 4, "s"), ("Health", 1, 3, "")])
card(14, "DoubleClipSize", "Uncommon", 8, "ActiveAfterReload", ("Twin Clip", "Doppelmagazin"),
     ("Reloading has a {0}% chance to give twice the bullets. Not with the Pinwheel.",
      "Beim Nachladen {0}% Chance auf doppelt so viele Patronen. Nicht beim Windrad."), [chance(10, 0.5)],
     ("{0}% chance of another {1}% of a clip.", "{0}% Chance auf weitere {1}% eines Magazins."), [ROLL, ("Bonus", 20, 100, "%")])
card(15, "DoubleDamageInClipSize", "Rare", 12, "ActiveAfterReload", ("Hot Load", "Heiße Ladung"),
     ("Reloading has a {0}% chance to double the damage of that clip.", "Beim Nachladen {0}% Chance, dass dieses Magazin doppelten Schaden macht."), [chance(10, 0.6)],
     ("{0}% chance of another {1}% damage.", "{0}% Chance auf weitere {1}% Schaden."), [ROLL, ("Bonus", 20, 100, "%")])
card(16, "PushNearByZombieAway", "Common", 13, "ActiveAfterReload", ("Back Off", "Zurück da"),
     ("Reloading has a {0}% chance to throw back zombies within {1} m.", "Beim Nachladen {0}% Chance, Zombies im Umkreis von {1} m zurückzustoßen."),
     [chance(25, 1), ("Radius", 5, 0.1, "m")], cooldown=5)
card(17, "StrikeRandomZombie", "Rare", 15, "ActiveAfterHeadShoot", ("Sky Strike", "Himmelsschlag"),
     ("Headshots have a {0}% chance to call a strike nearby: {2}% of your guns' power within {1} m.", "Bei Kopftreffern {0}% Chance auf einen Schlag vom Himmel: {2}% deiner Waffenstärke im Umkreis von {1} m."),
     [chance(15, 0.6), ("Radius", 2, 0.05, "m"), damage(70, 7)],
     ("{0}% chance of extra strikes: {1}", "{0}% Chance auf weitere Schläge: {1}"),
     [ROLL, ("Count", 1, 5, ""), (None, 0.3, 0.3, "s"), rest(12, 8)], cooldown=4)
card(18, "PowerFirstBullet", "Uncommon", 0, "FirstTimeShoot", ("First Blood", "Erster Schuss"),
     ("A clip's first bullet deals another {0}% of your guns' power. Not with bow, MGL, Pinwheel or Sound Breaker.", "Die erste Patrone im Magazin: {0}% deiner Waffenstärke extra. Nicht bei Bogen, MGL, Windrad, Schallbrecher."), [damage(50, 6)],
     ("{0}% chance to affect the first {1} bullets.", "{0}% Chance, dass das für die ersten {1} Patronen gilt."), [ROLL, ("Count", 2, 6, "")])
card(19, "ReflectZombie", "Uncommon", 19, "ActiveAfterGetHit", ("Payback", "Vergeltung"),
     ("When hit, {0}% chance to strike back with {1}% of your guns' power. It never kills.", "Wirst du getroffen, {0}% Chance, mit {1}% deiner Waffenstärke zurückzuschlagen. Das tötet nie."),
     [chance(30, 1), damage(80, 8)],
     ("{0}% chance of extra beams: {1}", "{0}% Chance auf weitere Strahlen: {1}"),
     [ROLL, ("Count", 1, 5, ""), (None, 0.25, 0.25, "s"), rest(10, 6)], cooldown=2)
card(20, "ExplosiveHead", "Rare", 7, "ActiveAfterShootZombie", ("Big Bang", "Großer Knall"),
     ("Kills have a {0}% chance to explode: {2}% of your guns' power within {1} m. Not with the Bee Gun.", "Besiegte explodieren mit {0}% Chance: {2}% deiner Waffenstärke bis {1} m weit. Nicht bei der Bienenkanone."),
     [chance(15, 0.6), ("Radius", 3, 0.05, "m"), damage(80, 8)],
     ("{0}% chance that another zombie blows up, every {1} s.", "Alle {1} s {0}% Chance, dass noch ein Zombie explodiert."),
     [("Chance", 15, 35, "%"), rest(12, 4)], cooldown=3)
card(21, "ElectricShot", "Rare", 0, "ActiveAfterHeadShoot", ("Chain Shock", "Kettenblitz"),
     ("Headshots have a {0}% chance to send lightning through {2} zombies, stunning them for {1} s.", "Bei Kopftreffern {0}% Chance auf einen Blitz durch {2} Zombies, der sie {1} s betäubt."),
     [chance(8, 0.15), ("Stun", 1.2, 0.01, "s"), ("Targets", 3, 0.05, "")],
     ("{0}% chance to reach the whole street, every {1} s.", "Alle {1} s {0}% Chance auf die ganze Straße."),
     [("Chance", 15, 35, "%"), rest(25, 13)], cooldown=5)
card(22, "DoubleCritChangeInClipSize", "Uncommon", 21, "ActiveAfterReload", ("Lucky Clip", "Glücksmagazin"),
     ("Reloading has a {0}% chance to double that clip's critical rate.", "Beim Nachladen {0}% Chance auf die doppelte kritische Rate für dieses Magazin."), [chance(20, 1)],
     ("{0}% chance to add the rate again: {1}x", "{0}% Chance, dass die Rate noch {1}-mal zählt."), [ROLL, ("Count", 1, 3, ""), rest(15, 7)])
for number, (rarity, name, guns) in enumerate((
        ("Common", ("Street Arms", "Straßenwaffen"), ("simple guns", "Einfache Waffen")),
        ("Uncommon", ("Army Issue", "Armeebestand"), ("army guns", "Armeewaffen")),
        ("Rare", ("Prototypes", "Prototypen"), ("prototype guns", "Prototypen")),
        ("Rare", ("Future Tech", "Zukunftstechnik"), ("energy guns", "Energiewaffen"))), 1):
    card(22 + number, f"IncreaseDamageGun{number}", rarity, 0, "Always", name,
         (f"Mastery: {guns[0]} deal {{0}}% more damage.", f"Meisterschaft: {guns[1]} machen {{0}}% mehr Schaden."),
         [bonus(4, 1)], MORE, [("Bonus", 3, 15, "%")])
card(27, "FireWall", "Legendary", 0, "ActiveAfterReload", ("Fire Wall", "Feuerwand"),
     ("Reloading has a {0}% chance to throw a wall of fire that burns for {2} s, {1}% of your guns' power at a time.",
      "Beim Nachladen {0}% Chance auf eine Feuerwand. Sie brennt {2} s, mit je {1}% deiner Waffenstärke."),
     [chance(35, 1), damage(15, 1.5), ("Duration", 4, 0.1, "s")],
     ("Whoever touches it keeps burning: {0}% of its damage every {1} s.", "Wer sie berührt, brennt weiter: alle {1} s {0}% ihres Schadens."),
     [("Damage", 40, 120, "%"), ("Interval", 1, 0.6, "s")], cooldown=8)
card(28, "AddCritDamageInClipSize", "Uncommon", 23, "ActiveAfterReload", ("Hollow Point", "Hohlspitze"),
     ("Reloading has a {0}% chance to add {1}% damage to that clip's critical hits.", "Beim Nachladen {0}% Chance auf {1}% mehr Schaden bei kritischen Treffern dieses Magazins."),
     [chance(20, 1), damage(60, 6)],
     ("{0}% chance that this grows by {1}%.", "{0}% Chance, dass das um {1}% wächst."), [ROLL, ("Bonus", 20, 100, "%")])
card(29, "Revival", "Legendary", 25, "ActiveAfterDie", ("Phoenix", "Phönix"),
     ("When you fall, {0}% chance to rise again with full health.", "Fällst du, {0}% Chance, mit vollem Leben wieder aufzustehen."), [chance(15, 1)],
     ("Rising holds all within {0} m for {1} s.", "Das Aufstehen hält alle im Umkreis von {0} m {1} s fest."),
     [("Radius", 6, 14, "m"), ("Duration", 2, 6, "s")], cooldown=90)
card(30, "UltraRocket", "Legendary", 10, "ActiveAfterShootZombie", ("Rocket Rain", "Raketenregen"),
     ("Hits have a {0}% chance to call a rocket that deals {1}% of your guns' power.", "Bei Treffern {0}% Chance auf eine Rakete, die {1}% deiner Waffenstärke austeilt."),
     [chance(5, 0.2), damage(90, 9)],
     ("{0}% chance of extra rockets: {1}", "{0}% Chance auf weitere Raketen: {1}"), [ROLL, ("Count", 1, 5, ""), rest(20, 12)], cooldown=7)
card(31, "IceBullet", "Legendary", 22, "ActiveAfterReload", ("Deep Freeze", "Tiefkühlung"),
     ("Reloading has a {0}% chance to load ice: zombies freeze for {1} s, then shatter for {2}% of your guns' power.",
      "Beim Nachladen {0}% Chance auf Eis: Zombies frieren {1} s ein und zersplittern mit {2}% deiner Waffenstärke."),
     [chance(18, 0.8), ("Duration", 2, 0.05, "s"), damage(50, 5)],
     ("{0}% chance to freeze the whole street at once.", "{0}% Chance, die ganze Straße auf einmal einzufrieren."), [("Chance", 10, 30, "%")], cooldown=6)


def label_id(label):
    """The id of the text that names a value. Values without a label are not listed on the card."""
    return LABEL + [texts[0] for texts in LABELS].index(label) if label else ""


def write(path, header, rows):
    lines = ["\t".join(f"{cell:g}" if isinstance(cell, float) else str(cell) for cell in row) for row in [header, *rows]]
    (ASSETS / path).parent.mkdir(exist_ok=True)
    (ASSETS / path).write_text("\n".join(lines) + "\n")


def card_row(card):
    kind = "Mastery" if "DamageGun" in card["stat"] else "Buff" if card["when"] == "Always" else "Power"
    row = [card["id"], NAME + card["id"], card["name"][0], kind, card["rarity"], card["when"], card["stat"], TEXT + card["id"]]
    for label, first, step, unit in card["values"]:
        decimals = 0 if label in ("Targets", "Gold", "Shield") else 2
        row += [label_id(label), "Linear", first, step, 0, 0, unit, decimals, TOP_LEVEL]
    row += ["", "", 0, 0, 0, 0, "", 0, TOP_LEVEL] * (3 - len(card["values"]))
    return row + [card["mission"], card["cooldown"]]


def awaken_rows(card):
    for stage, level in enumerate(AWAKEN_LEVELS if card["awakening"] else ()):
        row = [card["id"], level, card["stat"], AWAKEN_TEXT + card["id"]]
        for label, first, fifth, unit in card["awakening"]:
            value = first + (fifth - first) * stage / 4
            row += [label_id(label) or 0, int(value) if label == "Count" else round(value, 2), unit]
        yield row + [0, 0, ""] * (4 - len(card["awakening"]))


def main():
    value_columns = "Description# calculation# param#1 param#2 param#3 param#4 Unit# Round# MaxValue# "
    write("Config/CardSystem/ConfigCard.txt",
          ("ID Name Image strCardType strCardRarity strCardActiveTime strCardStat DescriptionID "
           + "".join(value_columns.replace("#", axis) for axis in "XYZ") + "MissionUnlock Cooldown").split(), map(card_row, CARDS))
    write("Config/CardSystem/ConfigCardAwaken.txt",
          ("IdCard LvRequire StrCardStat DescriptionID " + "".join(f"Desc{n} Value{n} UnitValue{n} " for n in "1234")).split(),
          [row for card in CARDS for row in awaken_rows(card)])
    for language, code in enumerate(LANGUAGES):
        texts = [(label_id(label[0]), label[language]) for label in LABELS]
        for first, key in ((NAME, "name"), (TEXT, "text"), (AWAKEN_TEXT, "awaken_text")):
            texts += [(first + card["id"], card[key][language]) for card in CARDS if card[key]]
        write(f"bundles/ResourceString/ConfigResourceString_{code}/Cards.txt", ["id", "Val"], sorted(texts))


if __name__ == "__main__":
    main()

#!/usr/bin/env python3
"""Makes the sounds and the music of the game: tools/make_sounds.py [WORD…] only makes sounds whose name contains one of the words.

Each function below is the recipe for a file in assets/Sound, or for several files with random differences. The build runs this script. It
only makes sounds that are missing or whose recipe has changed. docs/sound.md explains how to add a sound.
"""

import fcntl
import hashlib
import math
import multiprocessing
import os
import pathlib
import random
import sys
import types
from dataclasses import dataclass

from sound import synth
from sound.synth import RATE, Wave, moving, noise, path, pluck, pulse, ring, saw, sine, slide, stage

ASSETS = pathlib.Path(__file__).resolve().parent.parent / "assets"
RECIPES = {}

# Each folder is louder than its recipes say by this number of dB. This balances the folders.
DESK = {"Gun": -6, "GunSounds": -6, "bundles": -6, "Hit": -3, "Boss": -5.5, "Zombie": 4, "Ui": 6}


def sound(name, loudness, variants=1, loop=False):
    """Registers a recipe. With several variants, the files are numbered from 1, and the recipe gets the number of the variant, from 0."""
    loudness += DESK.get(name.split("/")[0], 0)

    def register(recipe):
        for i in range(1, variants + 1):
            arguments = (i - 1,) if variants > 1 else ()
            file = f"{name}{i}" if variants > 1 else name
            RECIPES[file] = (recipe, arguments, loudness, loop)
        return recipe
    return register


def file_of(name):
    """The path of the file. Sounds whose names begin with bundles/ are beside the gun to which they belong."""
    return ASSETS / ("" if name.startswith("bundles/") else "Sound") / f"{name}.wav"


def make(name):
    recipe, arguments, loudness, loop = RECIPES[name]
    random.seed(name)
    try:
        made = recipe(*arguments)
    except Discord as discord:
        raise Discord(f"{name}: {discord}") from None
    synth.write(file_of(name), made, loudness, loop, checksum(name))
    return name


def checksum(name):
    """A checksum of the recipe and of all functions that it calls, in 16 bytes. The file of the sound contains it. If it differs, the
    recipe has changed, and the sound must be made again."""
    made_of, seen = hashlib.md5(pathlib.Path(synth.__file__).read_bytes()), set()

    def add(thing):
        if isinstance(thing, types.FunctionType):
            if thing.__module__ != synth.__name__ and thing not in seen:
                seen.add(thing)
                add((thing.__code__, thing.__defaults__, [cell.cell_contents for cell in thing.__closure__ or ()]))
        elif isinstance(thing, types.CodeType):
            made_of.update(thing.co_code)
            add((thing.co_consts, thing.co_names, [globals().get(name) for name in thing.co_names]))
        elif isinstance(thing, (tuple, list)):
            for part in thing:
                add(part)
        elif not isinstance(thing, types.ModuleType):
            made_of.update(repr(thing).encode())

    add(RECIPES[name])
    return made_of.digest()


def near(value, spread=0.06):
    return value * random.uniform(1 - spread, 1 + spread)


# ---- Guns. A shot consists of the crack of the muzzle, the gas, the moving metal and the echo of the street

def shot(crack, body, push, bright, length, push_pitch=150):
    muzzle = noise(0.03).highpass(1800).decay(0.006) * crack
    gas = noise(length).lowpass(slide(bright, 700, over=length * 0.6)).decay(length * 0.16) * body
    punch = noise(0.2).bandpass(slide(900, 220, over=0.1), 0.7).decay(0.035) * (3 * body)
    thump = sine(slide(push_pitch, push_pitch * 0.4, over=0.1), 0.3).decay(0.035, attack=0.0005) * push
    return (muzzle + gas + punch).drive(3).lowpass(bright * 0.55, 0.5) + thump * 0.6


def street(sound, wet, seconds=0.5):
    return pressed(sound.echoes((0.071, 0.16 * wet, 2600), (0.118, 0.1 * wet, 1700)).room(seconds, 0.5 * wet, 0.35, 1.3), 2)


def pressed(sound, amount):
    """Lowers the peaks of a sound by about 4 dB, but keeps its loudness. For frequent sounds, whose peaks would add up in a fight."""
    peak = max(map(abs, sound.samples))
    return (sound * (1 / peak)).drive(amount) * peak


def click(pitch, decay=0.008, grit=0.6):
    """Two pieces of steel that hit each other."""
    metal = ring((pitch, 1, decay), (pitch * 1.53, 0.7, decay * 0.7), (pitch * 2.71, 0.5, decay * 0.5))
    return metal + noise(0.02).bandpass(pitch * 1.2, 1.2).decay(0.003) * (3 * grit)


@sound("Gun/PistolShot", -11)
def _():
    slide_back = click(2300).at(0.045) * 0.09 + click(1700).at(0.075) * 0.08
    return street(shot(0.8, 1.3, 0.9, 9000, 0.28, 190), 0.7, 0.4) + slide_back


@sound("Gun/RifleShot", -10)
def _():
    bolt = click(1500).at(0.05) * 0.1 + click(1900).at(0.082) * 0.07
    return street(shot(1.1, 1.5, 1.1, 11000, 0.36, 165), 0.9, 0.55) + bolt


@sound("Gun/SmgShot", -12)
def _():
    bolt = click(2600).at(0.03) * 0.14 + click(2100).at(0.055) * 0.1
    return street(shot(0.9, 1.0, 0.6, 8000, 0.18, 210), 0.4, 0.25) + bolt


@sound("Gun/ShotgunShot", -9)
def _():
    return street(shot(0.8, 2.2, 1.6, 7000, 0.55, 120), 1.0, 0.7)


@sound("Gun/SniperShot", -9)
def _():
    whip = noise(0.05).bandpass(slide(7000, 2500, over=0.04), 1.5).decay(0.012) * 1.5
    return street(shot(1.4, 1.8, 1.5, 12000, 0.6, 130) + whip.at(0.002), 1.3, 0.9)


@sound("Gun/MachineGunShot", -10)
def _():
    belt = click(1100).at(0.035) * 0.14 + click(3100).at(0.06) * 0.08
    return street(shot(1.0, 1.9, 1.5, 7500, 0.3, 125), 0.8, 0.45) + belt


@sound("Gun/CompactShot", -12)
def _():
    bolt = click(1800).at(0.028) * 0.2 + click(2500).at(0.05) * 0.12
    return street(shot(0.5, 1.1, 0.9, 5200, 0.16, 230), 0.4, 0.25) + bolt


@sound("Gun/RapidShot", -13)
def _():
    return street(shot(1.2, 0.8, 0.5, 13000, 0.13, 280), 0.35, 0.2) + click(3600).at(0.024) * 0.12


@sound("Gun/RiotShot", -9)
def _():
    bolt = click(1200, 0.014).at(0.11) * 0.2 + click(1600, 0.012).at(0.17) * 0.16
    return street(shot(1.2, 2.0, 1.3, 9500, 0.38, 145), 0.8, 0.5) + bolt


def zap(high, low, seconds):
    """The shot of an energy gun: two tones that fall together."""
    fall = slide(high, low, over=seconds * 0.7)
    tones = saw(fall, seconds) + pulse(lambda t: fall(t) * 1.51, seconds, 0.3) * 0.5
    return tones.lowpass(slide(9000, 900, over=seconds), 2).decay(seconds * 0.22, attack=0.001)


@sound("Gun/BlasterShot", -12)
def _():
    return street(zap(1900, 170, 0.26).drive(1.6) + shot(0.5, 0.5, 1.1, 6000, 0.14, 200) * 0.7, 0.6, 0.4)


@sound("Gun/BlasterCharged", -9)
def _():
    bolt = (zap(2600, 90, 0.6) + zap(700, 55, 0.7)).drive(2.2)
    return street(bolt + shot(0.7, 1.2, 1.8, 6000, 0.4, 120) * 0.8 + crackle(0.5, 40, 3800) * 0.3, 1.1, 0.8)


@sound("Gun/BlasterHit", -16)
def _():
    return zap(900, 240, 0.1) * 0.6 + crackle(0.2, 22, 3400) * 0.5 + squelch(0.1) * 0.7


@sound("Gun/BlasterLight", -23, variants=3)
def _(i):
    return bell(("D5", "F5", "A5")[i], 0.09) + zap(2400, 1200, 0.05) * 0.2


@sound("Gun/BlasterReady", -33, loop=True)
def _():
    # All pitches are whole numbers, so that the loop of one second has no audible seam.
    hum = sine(147, 1) + sine(294, 1) * 0.6 + sine(297, 1) * 0.5 + sine(441, 1) * 0.3 + sine(1176, 1) * 0.06
    return hum.wobble(6, 0.4)


@sound("Gun/BlasterIdle", -42, loop=True)
def _():
    return (sine(98, 1) + sine(196, 1) * 0.5 + sine(198, 1) * 0.4 + sine(392, 1) * 0.1).wobble(2, 0.3)


@sound("Gun/BlasterFlight", -26)
def _():
    rush = noise(0.6).bandpass(1500, 2) + sine(slide(880, 330, over=0.6), 0.6) * 0.3
    return rush.shape((0, 0), (0.04, 1), (0.6, 0))


@sound("Gun/MagnumShot", -9)
def _():
    return street(shot(1.3, 1.9, 1.5, 10000, 0.42, 140), 1.1, 0.7) + click(2400).at(0.19) * 0.08


@sound("Gun/SeekerShot", -14)
def _():
    darts = zap(2600, 700, 0.12) + zap(2900, 800, 0.12).at(0.03) + zap(3300, 900, 0.12).at(0.06)
    return street(darts * 0.7 + shot(0.3, 0.4, 0.8, 5000, 0.1, 220) * 0.6, 0.5, 0.35)


@sound("Gun/LauncherShot", -12)
def _():
    thump = sine(slide(320, 70, over=0.12), 0.3).decay(0.06) * 2 + noise(0.2).bandpass(600, 2).decay(0.04)
    return street(thump.drive(1.5), 0.6, 0.4) + click(1400, 0.014).at(0.32) * 0.2


@sound("Gun/CoilShot", -13)
def _():
    buzz = saw(slide(130, 95, over=0.2), 0.22).drive(3).decay(0.07)
    return street(crackle(0.22, 60, 4200) + buzz * 0.5 + zap(4200, 900, 0.08) * 0.6, 0.6, 0.35)


# The kill-cam: the burning powder, the flying bullet, and its hit.
@sound("Battle/SlowBurst", -16)
def _():
    return noise(1.2).lowpass(slide(1400, 120, over=1.0)).decay(0.3, attack=0.01) + sine(slide(90, 38, over=0.8), 1.2).decay(0.3)


@sound("Battle/SlowBullet", -21)
def _():
    rush = noise(1.1).bandpass(slide(500, 1900, over=1.1), 2).wobble(14, 0.4)
    return rush.shape((0, 0), (0.85, 1), (1.1, 0))


@sound("Battle/BoneBreak", -12)
def _():
    thud = sine(slide(110, 35, over=0.5), 1.0).decay(0.25)
    return (thud + click(900, 0.03) * 1.5 + crackle(0.8, 26, 1500).at(0.04) * 0.9 + squelch(0.6) * 0.6).room(0.5)


@sound("Gun/DryClick", -26)
def _():
    return click(2900, 0.006) + click(1400, 0.01).at(0.024) * 0.5


@sound("Gun/MagazineOut", -23)
def magazine_out():
    scrape = noise(0.12).bandpass(slide(2200, 3400, over=0.12), 1.5).shape((0, 0), (0.03, 1), (0.12, 0))
    return click(1900) + scrape.at(0.02) * 0.7 + click(900, 0.015).at(0.13) * 0.8


@sound("Gun/MagazineIn", -20)
def magazine_in():
    scrape = noise(0.08).bandpass(slide(3000, 2000, over=0.08), 1.5).shape((0, 0), (0.06, 1), (0.08, 0))
    palm = sine(slide(170, 90, over=0.05), 0.1).decay(0.02) * 1.5
    return scrape * 0.6 + (click(1200, 0.014) * 1.2 + palm).at(0.075) + click(2500).at(0.1) * 0.5


@sound("Gun/Bolt", -20)
def rack():
    scrape = noise(0.07).bandpass(2800, 1.2).shape((0, 0), (0.02, 1), (0.07, 0.2))
    return click(1700) + scrape.at(0.01) * 0.7 + (click(1300, 0.016) + click(2200)).at(0.13) * 1.3


@sound("Gun/ShellIn", -22)
def shell_in():
    return click(1000, 0.012, 0.9) * 0.7 + ring((640, 0.6, 0.02)).at(0.05) + click(1900, 0.01).at(0.055)


@sound("Gun/Pump", -18)
def pump():
    def stroke(a, b):
        rub = noise(0.09).bandpass(slide(a, b, over=0.09), 1.2).shape((0, 0.2), (0.06, 1), (0.09, 0))
        return rub + (click(1100, 0.018) + sine(130, 0.08).decay(0.02)).at(0.075) * 1.5
    return stroke(1500, 2300) + stroke(2400, 1500).at(0.17) * 1.1


def magazine_change(seconds):
    return magazine_out().at(0.2 * seconds) * 0.8 + magazine_in().at(0.68 * seconds - 0.08) + rack().at(0.88 * seconds - 0.13)


def shells(seconds):
    first, second, third = (shell_in().at(part * seconds - 0.05) for part in (0.29, 0.49, 0.69))
    return first + second + third + pump().at(0.84 * seconds - 0.08)


def cylinder(seconds):
    opened = click(1800).at(0.2 * seconds) + click(2100).at(0.23 * seconds)
    closed = (click(1300, 0.016) + click(1500, 0.016).at(0.05)).at(0.85 * seconds) * 1.4
    return opened + shell_in().at(0.48 * seconds) + shell_in().at(0.58 * seconds) + closed


def belt_change(seconds):
    cover = click(1500, 0.02).at(0.13 * seconds) + (click(900, 0.03) * 1.6).at(0.83 * seconds)
    return cover + magazine_out().at(0.28 * seconds) + magazine_in().at(0.69 * seconds - 0.08)


# The sound of a reload must take as long as the gun's reload, which is the column timeReload of the table of guns.
for gun, steps, seconds in [("Blaster", magazine_change, 1.6), ("AK47", magazine_change, 2.2), ("XM1014", shells, 2.6),
                            ("M1911", magazine_change, 1.3), ("MP5", magazine_change, 1.7), ("M3S90", shells, 2.2),
                            ("P90", magazine_change, 2.4), ("M249", belt_change, 4.2), ("M4A1", magazine_change, 1.9),
                            ("Magnum", cylinder, 2.0), ("AC12", magazine_change, 2.0), ("MGL", magazine_change, 2.6),
                            ("Laser", magazine_change, 2.0), ("FlameThrower", magazine_change, 2.6), ("Minigun", belt_change, 3.6),
                            ("McMilanCS5", magazine_change, 2.8), ("SoundBreaker", magazine_change, 2.0), ("RocketLauncher", shells, 3.2),
                            ("MultiRayLaser", magazine_change, 2.2), ("ChainSaw", magazine_change, 2.4)]:
    sound(f"Gun/Reload{gun}", -20)(lambda steps=steps, seconds=seconds: steps(seconds))


# ---- Guns that shoot in a special way. Some names don't follow the usual form, because the code asks for the sounds by these names.

def fire(seconds, low=500, high=2600):
    """Flames that shoot out of a nozzle."""
    return noise(seconds).bandpass(low, 0.7).wobble(13, 0.5) * 1.6 + noise(seconds).bandpass(high, 0.8).wobble(31, 0.7) * 0.5


def sparks(seconds, pitch=3600):
    """A continuous electric arc that buzzes and crackles."""
    return saw(118, seconds).drive(3).lowpass(2600).wobble(19, 0.7) * 0.5 + noise(seconds).bandpass(pitch, 1.4).wobble(47, 1) * 1.2


def sawing(seconds, pitch=150):
    """A running chain saw."""
    pitch = moving(pitch)
    return (saw(pitch, seconds) + saw(lambda t: pitch(t) * 1.51, seconds) * 0.6).lowpass(3000).wobble(27, 0.5).drive(2) + noise(seconds).bandpass(4200, 1.5) * 0.5


def wings(seconds, pitch=210):
    pitch = moving(pitch)
    return (saw(pitch, seconds) + saw(lambda t: pitch(t) * 1.012, seconds)).bandpass(lambda t: pitch(t) * 2.4, 1.2).wobble(11, 0.35)


def burst(pitch, seconds):
    return (thud(pitch, seconds) * 1.5 + noise(seconds).lowpass(slide(6000, 300, over=seconds * 0.6)).decay(seconds * 0.16)).drive(2)


def ringing(pitches, seconds, decay=0.4):
    return sum((ring((pitch, 1, decay)).at(i * 0.03) for i, pitch in enumerate(pitches[1:], 1)), ring((pitches[0], 1, decay))).cut(seconds)


def held(sounding, seconds=1.2):
    return sounding(seconds + 0.2).blend(seconds, 0.2)


HORIZON, BOW = "bundles/SmokingHorizon/Sounds/Smoking Horizon - ", "Gun/StaticBow/Staticbow - "
for name, loudness, loop, recipe in (
        ("Gun/FlameShot", -19, False, lambda: fire(0.3).shape((0, 0), (0.04, 1), (0.16, 0.8), (0.3, 0))),
        ("Gun/MinigunShot", -13, False, lambda: street(shot(1.1, 1.2, 0.9, 8500, 0.14, 170), 0.4, 0.25)),
        ("Gun/SoundShot", -12, False, lambda: street((sine(slide(420, 45, over=0.35), 0.8).decay(0.2) * 2 + whoosh(300, 2400, 0.25)).drive(2), 1.0, 0.8)),
        ("GunSounds/mgl_explode", -17, False, lambda: street(burst(85, 1.1), 1.0, 0.8)),
        ("Gun/RocketShot", -12, False, lambda: pressed(thud(120, 0.4) + (noise(1.1).bandpass(slide(900, 2600, over=0.9), 0.8).shape((0, 0), (0.08, 1), (1.1, 0))).at(0.04), 2.5)),
        ("Gun/FanShot", -14, False, lambda: street(sum((zap(3000 - 260 * i, 500, 0.2).at(i * 0.012) for i in range(1, 5)), zap(3200, 500, 0.2)) * 0.6, 0.6, 0.4)),
        ("Gun/SawShot", -13, False, lambda: click(900, 0.03) * 1.4 + sawing(0.7, slide(120, 260, over=0.3)).shape((0, 0), (0.04, 1), (0.7, 0))),
        ("Gun/SawIdle", -36, True, lambda: held(sawing)),
        ("Gun/SawCut", -16, False, lambda: (sawing(0.35, slide(210, 130, over=0.3)) + squelch(0.3) * 0.8).shape((0, 0), (0.02, 1), (0.35, 0))),
        ("Gun/ThorIdle", -35, True, lambda: held(lambda seconds: sparks(seconds, 2400))),
        ("Gun/ThorFocus", -14, False, lambda: zap(2600, 160, 0.4) + sparks(2.3).shape((0, 0), (0.1, 1), (2, 0.8), (2.3, 0))),
        ("Gun/ThorBeam", -16, True, lambda: held(sparks)),
        ("Gun/ThorHit", -22, True, lambda: held(lambda seconds: noise(seconds).bandpass(3000, 1.2).wobble(38, 1) + noise(seconds).bandpass(900, 1).wobble(23, 1) * 0.7, 2.4)),
        ("Gun/ThorOverheated", -15, False, lambda: sine(slide(520, 70, over=0.9), 1).decay(0.4) + noise(1.4).highpass(2500).shape((0, 0), (0.1, 1), (1.4, 0)) * 0.6),
        ("Gun/Vulcan/ShotLoop", -13, True, lambda: sum((shot(0.9, 1.3, 1.2, 7000, 0.12, 130).at(i * 0.06) for i in range(1, 8)), shot(0.9, 1.3, 1.2, 7000, 0.12, 130)).wrap(0.48)),
        ("Gun/Vulcan/ShotEnd", -16, False, lambda: street(shot(0.6, 1.2, 1.0, 5000, 0.4, 120), 1.1, 0.7) + (sine(slide(190, 50, over=0.7), 0.8).decay(0.3) * 0.4)),
        ("Gun/Vulcan/BurstShot", -13, False, lambda: street(burst(62, 1.3) + crackle(0.9, 60, 1300).at(0.05) * 1.2, 1.2, 0.9)),
        ("Gun/Vulcan/Reload", -20, False, lambda: belt_change(3.8) + ring((180, 0.7, 0.4), (273, 0.4, 0.3)).at(3.0) * 0.5),
        ("Gun/Vulcan/Cartridge", -30, False, lambda: ring((3100, 1, 0.05), (4650, 0.5, 0.04)) + ring((2900, 0.6, 0.04)).at(0.11)),
        ("Gun/Bee/Shoot", -11, False, lambda: street(shot(0.7, 1.7, 1.3, 6500, 0.4, 140) + wings(0.5, slide(170, 330, over=0.3)).shape((0, 0), (0.05, 1), (0.5, 0)) * 0.5, 0.9, 0.5)),
        ("Gun/Bee/Reload", -20, False, lambda: magazine_change(2.0) + squelch(0.4).at(0.7) * 0.5 + wings(0.5).shape((0, 0), (0.2, 0.5), (0.5, 0)).at(1.45)),
        ("Gun/Bee/HumNear", -20, True, lambda: held(wings)),
        ("Gun/Bee/HumFar", -28, True, lambda: held(lambda seconds: wings(seconds, 190).lowpass(700))),
        ("Gun/Pinwheel/01. Idle - 01. Big Loop", -38, True, lambda: held(lambda seconds: sawing(seconds, 72))),
        ("Gun/Pinwheel/01. Idle - 02. Small Loop", -24, True, lambda: held(lambda seconds: sawing(seconds, 124))),
        ("Gun/Pinwheel/02. Shoot - 03. Spider", -15, False, lambda: thud(190, 0.3) + whoosh(700, 3000, 0.35) + crackle(0.4, 24, 2600).at(0.1)),
        ("Gun/Pinwheel/03. Saw Loop", -18, False, lambda: sawing(0.9, slide(170, 220, over=0.5)).shape((0, 0), (0.06, 1), (0.9, 0))),
        ("Gun/Pinwheel/04. Explode - 01. Big - 01. Near", -12, False, lambda: street(burst(74, 1.2) + ringing((1240, 1870, 2610), 1.2) * 0.3, 1.0, 0.8)),
        ("Gun/Pinwheel/04. Explode - 01. Big - 02. Far", -18, False, lambda: burst(58, 1.4).lowpass(700).room(1, 0.6)),
        ("Gun/Pinwheel/04. Explode - 01. Small - 01. Near", -15, False, lambda: burst(130, 0.6) + ringing((2100, 3050), 0.6, 0.2) * 0.3),
        ("Gun/Pinwheel/04. Explode - 02. Small - 02. Far", -22, False, lambda: burst(100, 0.7).lowpass(800).room(0.8, 0.5)),
        ("Gun/Pinwheel/04. Impact - 02. Small - 03. Slash", -18, False, lambda: whoosh(1800, 5200, 0.14) + squelch(0.2).at(0.03)),
        ("Gun/Pinwheel/05. Spider - 02. Exciting", -18, False, lambda: sum((ring((near(2300, 0.2), 0.7, 0.03)).at(0.05 * i) for i in range(1, 9)), ring((2300, 0.7, 0.03)))),
        ("Gun/Pinwheel/06. Bounce - 01. Big", -26, True, lambda: held(lambda seconds: sawing(seconds, 96).lowpass(1500))),
        ("Gun/Pinwheel/07. Reload", -20, False, lambda: magazine_change(2.6) + crackle(0.4, 20, 3200).at(1.1)),
        ("Gun/Pinwheel/StepsNear", -24, True, lambda: sum((click(near(2600, 0.2), 0.006).at(0.05 * i) for i in range(1, 8)), click(2600, 0.006)).wrap(0.4)),
        ("Gun/Pinwheel/StepsFar", -32, True, lambda: sum((click(near(1700, 0.2), 0.006).at(0.05 * i) for i in range(1, 8)), click(1700, 0.006)).wrap(0.4)),
        (BOW + "01. Charging", -20, False, lambda: (sine(slide(130, 520, over=3), 3) + saw(slide(65, 260, over=3), 3).lowpass(1400) * 0.5).wobble(slide(5, 24, over=3), 0.5).shape((0, 0), (2.9, 1), (3, 0))),
        (BOW + "02. Full Charge", -14, False, lambda: ringing((523, 784, 1047, 1568), 1.1) + zap(900, 2400, 0.3) * 0.5),
        (BOW + "02. Full Charge Loop", -28, True, lambda: held(lambda seconds: sparks(seconds, 5200) * 0.6 + sine(520, seconds))),
        (BOW + "03. Shoot - 01. Full Charged", -9, False, lambda: street(pluck(98, 0.8, 0.9, 0.6) * 2 + zap(3400, 90, 0.7).drive(2) + whoosh(900, 5000, 0.5), 1.1, 0.9)),
        (BOW + "03. Shoot - 02. Not Full Charged", -14, False, lambda: pluck(147, 0.5, 0.8, 0.4) * 2 + whoosh(1200, 4200, 0.3)),
        (BOW + "04. Reload", -22, False, lambda: whoosh(500, 1500, 0.4).at(0.35) + click(1700, 0.02).at(1.2) + pluck(82, 0.9, 0.3, 0.8).at(1.5) * 0.7 + click(2300).at(1.9)),
        (BOW + "05. Chain Lightning", -18, True, lambda: held(sparks)),
        (BOW + "06. Impact - 01. Zombie", -13, False, lambda: thud(150, 0.3) + squelch(0.35) + zap(1800, 240, 0.25) * 0.6),
        (BOW + "06. Impact - 02. Environment", -15, False, lambda: click(700, 0.04) * 2 + pluck(196, 0.5, 0.6, 0.3) + zap(1500, 200, 0.3) * 0.5),
        (BOW + "07. Energy Gather", -18, False, lambda: ringing((784, 1175, 1568), 0.7, 0.25) + whoosh(900, 3600, 0.25) * 0.5),
        (BOW + "08. Dead Zap", -16, False, lambda: zap(3400, 200, 0.3) + crackle(0.4, 40, 3800)),
        (HORIZON + "01. Fire From Gun Begin", -15, False, lambda: thud(200, 0.3) + fire(0.5).shape((0, 0), (0.06, 1), (0.5, 0))),
        (HORIZON + "02. Fire From Gun Loop", -21, True, lambda: held(lambda seconds: fire(seconds) + saw(98, seconds).lowpass(900) * 0.4)),
        (HORIZON + "03. Fire On Environment Loop", -27, True, lambda: held(lambda seconds: fire(seconds, 300, 1600))),
        (HORIZON + "04. Fire Hit Zombie", -23, False, lambda: noise(0.25).highpass(2400).decay(0.07) + squelch(0.15) * 0.5),
        (HORIZON + "05. Fire Kill Zombie", -14, False, lambda: burst(110, 0.8) + fire(0.9).shape((0, 0), (0.05, 1), (0.9, 0)) * 0.6),
        (HORIZON + "06. Reload", -20, False, lambda: magazine_change(2.8) + squelch(0.8).at(1.2) * 0.5),
        (HORIZON + "07. Rotating Angle", -22, False, lambda: click(1500, 0.012) + whoosh(500, 1500, 0.3) * 0.5),
        (HORIZON + "08. Rotating Speed", -14, True, lambda: held(lambda seconds: (noise(seconds).bandpass(1300, 1.5) + saw(220, seconds).lowpass(2000) * 0.5).wobble(25, 0.5))),
        (HORIZON + "09. Sonic Boom", -7, False, lambda: street(burst(42, 2) + whoosh(4000, 200, 0.8), 1.4, 1.3))):
    sound(name, loudness, loop=loop)(recipe)


@sound("Gun/Bee/Burst", -18, variants=3)
def _(i):
    return street(burst(near(115), 0.7) + squelch(0.4).at(0.02), 0.8, 0.6)


@sound("Gun/Draw", -25)
def _():
    cloth = noise(0.25).bandpass(path((0, 700), (0.15, 1800), (0.25, 900)), 1).shape((0, 0), (0.1, 1), (0.25, 0))
    return cloth + click(1800).at(0.2) * 0.8


# ---- Hits

@sound("Hit/Flesh", -15, variants=3)
def _(i):
    slap = noise(0.1).lowpass(slide(near(3000), 400, over=0.05)).decay(0.014) * 1.6
    thud = sine(slide(near(160), 60, over=0.06), 0.16).decay(0.035)
    return pressed((slap + thud + squelch(0.12).at(0.015) * 0.8).drive(1.5), 2.5)


def squelch(seconds, wet=1.0):
    """Small bursting bubbles, made of short tones that rise quickly."""
    result = Wave([])
    for _ in range(int(seconds * 110)):
        pitch = random.uniform(350, 1300)
        bubble = sine(slide(pitch, pitch * random.uniform(1.3, 2.2), over=0.02), 0.03).decay(0.006, attack=0.001)
        result += bubble.at(random.uniform(0, seconds) ** 1.3) * random.uniform(0.2, 0.8)
    return result * wet + noise(seconds).bandpass(900, 1.0).wobble(near(55, 0.3), 1).decay(seconds / 3) * 0.8


@sound("Hit/Headshot", -14)
def _():
    crack = Wave([])
    for moment in (0, 0.009, 0.016, 0.031):
        snap = noise(0.03).bandpass(random.uniform(1500, 3800), 1.5).decay(0.004) * 3
        crack += (snap + ring((random.uniform(500, 900), 0.7, 0.008))).at(moment) * random.uniform(0.6, 1)
    pop = sine(slide(240, 65, over=0.07), 0.25).decay(0.05) * 1.5
    return (crack + pop + squelch(0.25).at(0.03) * 1.1).drive(2)


@sound("Hit/Metal", -17, variants=2)
def _(i):
    base = (620, 470)[i]
    plate = ring(*((base * ratio, random.uniform(0.4, 1), 0.09 / ratio ** 0.6) for ratio in
                   (1, 1.58, 2.14, 2.49, 3.3, 4.12, 4.87, 5.9, 7.3, 8.2)))
    return pressed(plate + noise(0.04).highpass(2500).decay(0.004) * 4, 2.5)


@sound("Hit/Wood", -17, variants=2)
def _(i):
    base = (310, 255)[i]
    tone = ring((base, 1, 0.03), (base * 2.4, 0.8, 0.016), (base * 4.3, 0.5, 0.009))
    splinters = crackle(0.12, 24, 2400) * 0.6
    return pressed(tone + noise(0.05).lowpass(2600).decay(0.008) * 2 + splinters.at(0.01), 2.5)


@sound("Hit/Stone", -17, variants=2)
def _(i):
    chip = noise(0.12).bandpass((3300, 2600)[i], 0.8).decay(0.016) * 2
    return pressed(chip + ring((near(720), 0.5, 0.012)) + crackle(0.25, 30, 3200).at(0.03) * 0.5, 2.5)


@sound("Hit/Water", -18, variants=2)
def _(i):
    plop = sine(slide(near(380, 0.2), 1100, over=0.05), 0.1).decay(0.02, attack=0.002)
    return plop + noise(0.3).bandpass(slide(1800, 4200, over=0.3), 0.8).decay(0.06) + squelch(0.25).at(0.04) * 0.4


@sound("Hit/Leaf", -21, variants=2)
def _(i):
    return noise(0.22).bandpass(near(4200, 0.2), 0.9).wobble(near(40, 0.3), 0.8).decay(0.06, attack=0.004)


@sound("Hit/Shield", -17)
def _():
    glance = sine(slide(3400, 1500, over=0.2), 0.25).decay(0.06, attack=0.002) * 0.5
    return click(1500, 0.03) + glance.at(0.01)


def crackle(seconds, grains, pitch):
    """Splinters, pebbles or sparks: short ticks, most of them at the beginning."""
    result = Wave([])
    for _ in range(grains):
        tick = noise(0.012).bandpass(random.uniform(0.6, 1.5) * pitch, 3).decay(0.002)
        result.mix(tick, seconds * random.random() ** 2, random.uniform(0.5, 3))
    return result


# ---- Voices of zombies: a rough tone, which is filtered as a moving mouth does it

# The main frequencies of each vowel

VOWELS = {"u": (320, 800, 2200), "o": (450, 850, 2400), "a": (750, 1200, 2500), "e": (500, 1700, 2500)}


def voice(seconds, pitch, mouth, rough=0.5, breath=0.3):
    """A voice that says the vowels in `mouth` one after the other. `rough` is the part of the tone that becomes a growl."""
    drift = path(*((seconds * i / 8, near(1, 0.05)) for i in range(9)))
    tone = saw(lambda t: pitch(t) * drift(t), seconds).lowpass(2400)
    growl = saw(lambda t: pitch(t) * drift(t) * 0.5, seconds, 0.3).lowpass(1800)
    throat = tone * (1 - rough * 0.5) + growl * rough
    throat = throat.wobble(path((0, near(24, 0.2)), (seconds, near(33, 0.2))), rough)
    throat = throat + noise(seconds).lowpass(4500) * breath
    result = Wave([])
    for k, loudness in enumerate((1, 0.8, 0.4)):
        formant = path(*((seconds * i / max(len(mouth) - 1, 1), VOWELS[v][k]) for i, v in enumerate(mouth)),
                       (seconds * 1.01, VOWELS[mouth[-1]][k]))
        result += throat.bandpass(formant, 5) * loudness
    return result.drive(2.5)


@sound("Zombie/Groan", -20, variants=4)
def _(i):
    seconds = (1.1, 0.9, 1.3, 0.8)[i]
    top = (98, 82, 74, 112)[i]
    pitch = path((0, top * 0.85), (seconds * 0.3, top), (seconds, top * 0.68))
    groan = voice(seconds, pitch, ("uou", "uao", "oau", "ueo")[i], 0.55, 0.25)
    return pressed(groan.shape((0, 0), (0.12, 0.8), (seconds * 0.5, 1), (seconds, 0)).room(0.25, 0.2), 2.5)


@sound("Zombie/Roar", -13, variants=2)
def _(i):
    seconds = (0.85, 0.75)[i]
    top = (175, 140)[i]
    pitch = path((0, top * 0.6), (0.15, top), (seconds, top * 0.75))
    roar = voice(seconds, pitch, ("oaae", "uaaa")[i], 0.8, 0.6).drive(1.5)
    return roar.shape((0, 0), (0.05, 0.9), (seconds * 0.6, 1), (seconds, 0)).room(0.3, 0.2)


def cry(seconds, pitch, mouth, rough):
    return voice(seconds, pitch, mouth, rough, 0.4).shape((0, 0), (0.06, 1), (seconds * 0.7, 0.9), (seconds, 0)).room(0.4, 0.25)


for name, loudness, recipe in (
        ("Scream", -13, lambda: cry(1.8, path((0, 420), (0.2, 880), (1.8, 620)), "aaee", 0.6)),
        ("HighNote", -15, lambda: cry(1.6, lambda t: (523 if t < 0.3 else 784) * (1 + 0.025 * math.sin(38 * t)), "oaaa", 0.05)),
        ("Screech", -17, lambda: cry(0.8, path((0, 300), (0.15, 640), (0.8, 240)), "eea", 0.9)),
        ("Yelp", -23, lambda: cry(0.22, slide(560, 320, over=0.22), "ea", 0.8)),
        ("Charge", -23, lambda: (sine(slide(220, 1500, over=2), 4) + saw(slide(110, 750, over=2), 4) * 0.2)
         .wobble(slide(6, 30, over=4), 0.6).shape((0, 0), (1.5, 0.8), (3.9, 1), (4, 0))),
        ("Beam", -16, lambda: (sine(slide(900, 1800, over=0.55), 0.55).shape((0, 0), (0.55, 0.3))
                               + saw(slide(1600, 180, over=0.4), 0.6).lowpass(3500).decay(0.25).at(0.55)).room(0.3)),
        ("StartAttack", -19, lambda: noise(0.7).bandpass(slide(400, 1800, over=0.7)).shape((0, 0), (0.6, 1), (0.7, 0)))):
    sound(f"Classic/{name}", loudness)(recipe)


@sound("Classic/StartAngry", -20, loop=True)
def _():
    return held(lambda seconds: (noise(seconds).lowpass(260) + saw(55, seconds).lowpass(400) * 0.3).wobble(9, 0.7))


@sound("Classic/LoopAttack", -17, loop=True)
def _():
    return (noise(1).lowpass(700) + noise(1).bandpass(2400) * 0.25).wobble(13, 0.3)


@sound("Zombie/Death", -17, variants=3)
def _(i):
    seconds = (0.9, 0.75, 1.05)[i]
    top = (190, 150, 128)[i]
    pitch = path((0, top), (0.1, top * 1.12), (seconds, top * 0.4))
    cry = voice(seconds, pitch, ("aou", "eau", "aao")[i], 0.6, 0.4)
    return pressed(cry.shape((0, 0), (0.02, 1), (seconds * 0.35, 0.8), (seconds, 0)).room(0.25, 0.2), 2.5)


@sound("Battle/Hurt", -12, variants=3)
def _(i):
    """Claws tear cloth, and the victim loses his breath."""
    tear = noise(0.16).bandpass(slide(near(3800), 1100, over=0.16), 1.2).wobble(near(70), 0.9).decay(0.06) * 2
    blow = sine(slide(near(130), 48, over=0.08), 0.25).decay(0.06, attack=0.001) * 1.4
    top = (165, 150, 178)[i]
    grunt = voice(0.24, path((0, top), (0.24, top * 0.7)), ("au", "eu", "ao")[i], 0.15, 0.35)
    return (tear + blow).drive(1.5) + grunt.shape((0, 0), (0.02, 1), (0.24, 0)).at(0.05) * 0.7


def step():
    heel = sine(slide(near(190), 80, over=0.04), 0.12).decay(0.016, attack=0.002)
    drag = noise(0.2).bandpass(near(1500, 0.2), 0.8).shape((0, 0.1), (0.05, 0.6), (0.2, 0))
    return heel + noise(0.05).bandpass(700, 0.6).decay(0.009) * 2 + drag.at(0.03) * 0.35


@sound("Upright/Bellow", -12, variants=3)
def _(i):
    seconds, top, end = ((1.5, 72, 0.8), (1.0, 88, 0.7), (1.7, 80, 0.4))[i]
    pitch = path((0, top * 0.7), (0.25, top), (seconds, top * end))
    return voice(seconds, pitch, "uoaou", 0.9, 0.4).drive(2).shape((0, 0), (0.1, 1), (seconds * 0.6, 1), (seconds, 0)).room(0.4, 0.25)


@sound("Upright/Shriek", -15, variants=3)
def _(i):
    seconds, top, end = ((0.5, 420, 0.8), (0.95, 520, 1.15), (0.8, 460, 0.35))[i]
    pitch = path((0, top * 0.6), (0.12, top), (seconds, top * end))
    return voice(seconds, pitch, "eaee", 0.7, 0.7).shape((0, 0), (0.04, 1), (seconds * 0.7, 0.9), (seconds, 0)).room(0.3, 0.2)


@sound("Upright/Cackle", -17)
def _():
    return voice(1.1, slide(290, 170, over=1.1), "eea", 0.4, 0.4).wobble(7, 1).shape((0, 0), (0.04, 1), (1.1, 0)).room(0.3)


@sound("Upright/Call", -14)
def _():
    shout = voice(1.3, path((0, 150), (0.2, 210), (1.3, 170)), "aoao", 0.5, 0.2).wobble(3, 0.8).bandpass(1500, 1.5).drive(5)
    return street((shout + sine(2300, 0.25) * 0.25).shape((0, 0), (0.03, 1), (1.1, 1), (1.3, 0)), 0.9)


@sound("Upright/StreetBreaks", -4.5)
def _():
    """Stone breaks, and its pieces fall down."""
    split = noise(0.06).highpass(1500).decay(0.012) * 1.4 + noise(0.5).bandpass(slide(1900, 260, over=0.25), 0.8).decay(0.09) * 4
    ground = sine(slide(105, 38, over=0.3), 0.8).decay(0.2, attack=0.002) * 1.3
    pieces = crackle(0.9, 70, 1100).at(0.1) * 1.5 + crackle(0.7, 30, 420).at(0.2) * 2
    return pressed(((split + split.at(0.13) * 0.6 + ground).drive(2) + pieces).room(0.6, 0.3), 2)


@sound("Upright/SlabRings", -7)
def _():
    """A bullet hits stone with a hard knock and bounces off."""
    knock = ring((840, 1, 0.03), (1370, 0.8, 0.024), (2260, 0.6, 0.016)) + noise(0.05).bandpass(3000, 0.8).decay(0.008) * 2
    whine = sine(slide(4200, 1900, over=0.22), 0.26).decay(0.075, attack=0.003) * 0.55
    return pressed(knock + whine.at(0.012) + crackle(0.2, 14, 3200).at(0.02) * 0.4, 2)


@sound("Upright/SlabFalls", -11)
def _():
    """A heavy slab of stone hits the ground, and a part of it crumbles."""
    clap = noise(0.25).lowpass(slide(2400, 300, over=0.12)).decay(0.035) * 2.2
    ground = sine(slide(120, 46, over=0.18), 0.5).decay(0.11, attack=0.002) * 1.4
    knock = ring((310, 0.6, 0.05), (505, 0.4, 0.035))
    return pressed(((clap + ground + knock).drive(1.8) + crackle(0.5, 26, 900).at(0.05) * 0.9).room(0.4, 0.25), 2)


@sound("Upright/LurkerRoars", -3.5)
def _():
    pitch = path((0, 95), (0.18, 168), (0.7, 150), (1.0, 88))
    throat = voice(1.0, pitch, "oaaea", 0.9, 0.6).drive(2) + sine(lambda t: pitch(t) / 2, 1.0) * 0.5
    return pressed(throat.shape((0, 0), (0.05, 1), (0.75, 1), (1.0, 0)).room(0.6, 0.3), 2)


@sound("Upright/Whoosh", -19)
def _():
    return noise(0.3).bandpass(path((0, 500), (0.12, 2200), (0.3, 700)), 1.5).shape((0, 0), (0.12, 1), (0.3, 0))


@sound("Upright/Flare", -13)
def _():
    return noise(0.8).lowpass(path((0, 400), (0.15, 3000), (0.8, 500))).wobble(31, 0.4).drive(2).shape((0, 0), (0.06, 1), (0.8, 0))


@sound("Upright/Tear", -15)
def _():
    wet = noise(0.7).bandpass(slide(500, 1900, over=0.7), 2).wobble(path((0, 14), (0.7, 46)), 1) * 2
    return (wet + sine(slide(110, 50, over=0.3), 0.4).decay(0.1, attack=0.01)).shape((0, 0), (0.03, 1), (0.5, 1), (0.7, 0))


@sound("Upright/Gulp", -19)
def _():
    return sum((sine(slide(near(170), 420, over=0.09), 0.14).decay(0.05, attack=0.01).at(1.2 + 0.36 * i) for i in range(4)), Wave([]))


@sound("Upright/Clink", -21)
def _():
    return ring((2700, 1, 0.07), (4350, 0.6, 0.05), (6900, 0.3, 0.03))


@sound("Upright/Drill", -18, loop=True)
def _():
    return (saw(190, 1.2).lowpass(3200) + noise(1.2).bandpass(3600) * 0.8).wobble(24, 0.6).drive(2).blend(1, 0.2)


@sound("Upright/Skates", -27, loop=True)
def _():
    return noise(1.8).bandpass(420, 0.8).wobble(4 / 3, 0.7).wobble(40, 0.3).blend(1.5, 0.3)


@sound("Zombie/Step", -25, variants=3)
def _(i):
    return step()


@sound("Zombie/Shuffle", -27, variants=3, loop=True)
def _(i):
    stride = (0.78, 0.92, 0.7)[i]
    return (step().at(0.1) + step().at(0.1 + stride) * 0.8).wrap(2 * stride)


@sound("Zombie/Fall", -16)
def _():
    def thud(pitch):
        return sine(slide(pitch, pitch * 0.45, over=0.08), 0.25).decay(0.05, attack=0.002) + \
            noise(0.15).lowpass(slide(2600, 350, over=0.08)).decay(0.028) * 2
    cloth = noise(0.3).bandpass(1100, 0.7).shape((0, 0), (0.08, 0.25), (0.3, 0)) * 2
    return thud(120) * 0.7 + thud(95).at(0.11) + thud(140).at(0.23) * 0.35 + cloth


# ---- Animals that crawl or swim

@sound("Crawler/Skitter", -29, loop=True)
def _():
    feet = Wave([])
    for i in range(18):
        feet += click(near(2600, 0.3), 0.003, 1).at(i / 18 + random.uniform(0, 0.02)) * random.uniform(0.3, 1)
    return feet.wrap(1)


@sound("Crawler/Slither", -29, loop=True)
def _():
    return (noise(1.2).bandpass(900, 1).shape((0, 0), (0.5, 0.6), (1.2, 0)) + squelch(0.3).at(0.2) + squelch(0.2).at(0.8)).wrap(1.2)


@sound("Crawler/Wake", -27, loop=True)
def _():
    return noise(2).bandpass(1300, 0.6).wobble(1.25, 0.6).blend(1.6, 0.4)


@sound("Crawler/Chitter", -21)
def _():
    return pulse(slide(38, 22, over=0.5), 0.5, 0.1).bandpass(slide(3400, 2200, over=0.5), 5).shape((0, 0), (0.05, 1), (0.5, 0))


@sound("Crawler/Squeal", -20, variants=2)
def _(i):
    top = (900, 380)[i]
    cry = voice(0.25, path((0, top * 0.8), (0.05, top), (0.25, top * 0.6)), "ee", 0.4, 0.4)
    return cry.shape((0, 0), (0.01, 1), (0.25, 0)) + squelch(0.08) * 0.5


@sound("Crawler/Burst", -15)
def _():
    pop = sine(slide(260, 60, over=0.08), 0.2).decay(0.04, attack=0.001)
    return pop + noise(0.3).lowpass(slide(5000, 500, over=0.2)).decay(0.05) * 1.5 + squelch(0.35).at(0.02)


@sound("Crawler/Hiss", -19)
def _():
    return noise(0.5).bandpass(slide(2600, 5200, over=0.3), 1.5).wobble(45, 0.4).shape((0, 0), (0.06, 1), (0.5, 0))


@sound("Crawler/Whip", -18)
def _():
    return noise(0.22).bandpass(slide(500, 4200, over=0.2), 3).shape((0, 0), (0.18, 1), (0.22, 0)) + squelch(0.08).at(0.2) * 0.6


@sound("Crawler/Slurp", -21)
def _():
    return noise(0.35).bandpass(slide(400, 1700, over=0.35), 6).wobble(28, 0.8).shape((0, 0), (0.2, 1), (0.35, 0)) * 3 + squelch(0.3) * 0.5


@sound("Crawler/Bite", -15)
def _():
    return click(700, 0.02, 1.5) + sine(slide(150, 60, over=0.06), 0.15).decay(0.04) * 1.5 + crackle(0.2, 18, 1900) + squelch(0.15) * 0.6


@sound("Crawler/Splash", -18, variants=2)
def _(i):
    seconds = (0.4, 0.9)[i]
    return noise(seconds).bandpass(slide((2600, 1500)[i], 700, over=seconds), 0.6).decay(seconds * 0.25, attack=0.015) * 2 + squelch(seconds) * 0.4


@sound("Crawler/Rumble", -20)
def _():
    return noise(0.9).lowpass(320).wobble(17, 0.5).shape((0, 0), (0.08, 1), (0.9, 0)) * 5 + crackle(0.8, 40, 1200) * 0.6


# ---- Beasts

def repeated(make, count, seconds):
    return sum((make(i).at(i * seconds) for i in range(1, count)), make(0))


def yap(seconds, top, mouth, rough):
    pitch = path((0, top * 0.8), (seconds * 0.2, top), (seconds, top * 0.65))
    return voice(seconds, pitch, mouth, rough, 0.4).shape((0, 0), (0.015, 1), (seconds * 0.6, 0.8), (seconds, 0))


@sound("Beast/Squeak", -22, variants=3)
def _(i):
    count, seconds = ((3, 0.09), (1, 0.14), (5, 0.11))[i]
    return repeated(lambda n: sine(slide(3600 - 300 * n, 2200 - 250 * n, over=seconds), seconds).wobble(70, 0.6)
                    .shape((0, 0), (0.01, 1), (seconds, 0)), count, seconds * 1.2).room(0.3, 0.2)


@sound("Beast/Caw", -18, variants=3)
def _(i):
    count, seconds = ((2, 0.3), (1, 0.18), (1, 0.6))[i]
    return repeated(lambda n: yap(seconds, near(480), "aae", 1), count, 0.4).room(0.4, 0.25)


@sound("Beast/Growl", -17, variants=2)
def _(i):
    return cry(1, slide((105, 52)[i], (125, 44)[i], over=1), "uoo", 1)


@sound("Beast/Bell", -16, variants=2)
def _(i):
    return cry(1.2, path((0, 150), (0.4, (420, 300)[i]), (1.2, (330, 110)[i])), "uoeu", 0.35)


@sound("Beast/Laugh", -18, variants=4)
def _(i):
    return repeated(lambda n: yap(0.13, (300, 380, 250, 340)[i] * (1 - 0.05 * n), ("aa", "ee", "oa", "ea")[i], 0.4), 4 + i, 0.16).room(0.4, 0.25)


@sound("Beast/HellhoundComes", -3.5)
def _():
    """A hellhound gallops up from behind, barks and leaps."""
    bark = voice(0.5, path((0, 110), (0.07, 235), (0.3, 190), (0.5, 80)), "oaau", 0.9, 0.5).drive(2)
    claws = sum(((click(near(900), 0.006, 1) * 0.4 + step() * 2).at(0.07 * i) for i in range(4)), Wave([]))
    air = noise(0.75).bandpass(path((0, 300), (0.3, 1500), (0.75, 350)), 1.2).shape((0, 0), (0.35, 1), (0.75, 0)) * 2.5
    landing = sine(slide(120, 42, over=0.12), 0.3).decay(0.07, attack=0.002) * 1.6 + crackle(0.4, 40, 1300) * 0.8
    voiced = bark.shape((0, 0), (0.02, 1), (0.3, 1), (0.5, 0)) * 1.2
    return pressed((claws + voiced.at(0.1) + air.at(0.25) + landing.at(0.93)).room(0.5, 0.25), 4)


@sound("Beast/HellhoundSnarls", -4)
def _():
    """A deep rattle that rises to a roar when the enemy leaps."""
    growl = voice(1.05, path((0, 62), (0.5, 74), (1.05, 118)), "uoeoa", 1, 0.6).wobble(27, 0.6).drive(2)
    roar = voice(0.6, path((0, 130), (0.12, 225), (0.6, 120)), "oaa", 0.9, 0.6).drive(2)
    return pressed((growl.shape((0, 0), (0.06, 1), (1.0, 1.1), (1.05, 0)) * 1.35 +
                    roar.shape((0, 0), (0.04, 1), (0.4, 0.9), (0.6, 0)).at(0.95)).room(0.5, 0.25), 4)


for name, loudness, loop, recipe in (
        ("Bark", -16, False, lambda: repeated(lambda n: yap(0.16, near(330), "oau", 0.7), 2, 0.26).room(0.4, 0.25)),
        ("Snap", -16, False, lambda: yap(0.3, 190, "oaa", 1) + click(800, 0.015, 1.5).at(0.3)),
        ("Whine", -19, False, lambda: cry(0.6, path((0, 700), (0.1, 950), (0.6, 420)), "eeu", 0.15)),
        ("Paws", -29, True, lambda: repeated(lambda n: repeated(lambda _: step(), 3, 0.08), 2, 0.5).wrap(1)),
        ("Hooves", -23, False, lambda: repeated(lambda n: click(near(420), 0.012) + step(), 2, 0.07)),
        ("Chew", -27, False, lambda: repeated(lambda n: crackle(0.18, 14, 1500), 5, 0.4)),
        ("Croak", -21, False, lambda: repeated(lambda n: pulse(34 + 12 * n, 0.22, 0.1).bandpass(480 + 160 * n, 5)
                                               .shape((0, 0), (0.03, 1), (0.22, 0)), 2, 0.27)),
        ("Gulp", -18, False, lambda: pulse(slide(25, 70, over=0.7), 0.7, 0.1).bandpass(slide(300, 900, over=0.7), 5)
         .shape((0, 0), (0.6, 1), (0.7, 0)) + squelch(0.2).at(0.82) * 0.4),
        ("Wings", -29, True, lambda: repeated(lambda n: noise(0.25).lowpass(near(600)).shape((0, 0), (0.08, 1), (0.25, 0)), 2, 0.5).wrap(1)),
        ("Inhale", -23, False, lambda: sine(slide(700, 2600, over=1.3), 1.3).wobble(slide(8, 30, over=1.3), 0.8).shape((0, 0), (1.2, 1), (1.3, 0))),
        ("Bottle", -19, False, lambda: crackle(0.3, 30, 5200) + click(2900, 0.04) + squelch(0.25) * 0.5),
        ("JetPack", -27, True, lambda: (noise(2).lowpass(500) + noise(2).bandpass(3000) * 0.15).wobble(20, 0.3).blend(1.6, 0.4))):
    sound(f"Beast/{name}", loudness, loop=loop)(recipe)


# ---- The street

@sound("Lamp/Hum", -32, loop=True)
def _():
    # All pitches are whole numbers, so that the loop of one second has no audible seam. Two similar ones make the lamp pulsate.
    tones = ((100, 1), (200, 0.7), (201, 0.3), (300, 0.3), (400, 0.28), (600, 0.14), (801, 0.06), (1200, 0.04))
    hum = Wave([])
    for i, (pitch, loudness) in enumerate(tones):
        hum += sine(pitch, 1, i * 0.37 % 1) * loudness
    return hum + noise(1.2).bandpass(3000, 0.8).blend(1, 0.2) * 0.03


@sound("Lamp/Pop", -13)
def _():
    snap = noise(0.05).highpass(1200).decay(0.005) * 2 + sine(slide(420, 90, over=0.05), 0.15).decay(0.025)
    arc = pulse(lambda t: 120, 0.35, 0.12).highpass(900).wobble(31, 1).shape((0, 0.7), (0.1, 0.3), (0.35, 0))
    return (snap + arc * 0.4 + crackle(0.5, 40, 4200).at(0.02) * 0.8).room(0.3, 0.2)


@sound("World/DoorKick", -12)
def _():
    thud = sine(slide(130, 55, over=0.08), 0.3).decay(0.07) * 2 + noise(0.2).lowpass(900).decay(0.03) * 2
    return (thud + ring((210, 1, 0.05), (480, 0.6, 0.03)) + crackle(0.25, 30, 2000).at(0.02) * 0.6).room(0.5)

@sound("World/DoorCreak", -22)
def _():
    hinge = saw(path((0, 190), (0.25, 310), (0.6, 240)), 0.6).wobble(34, 0.7).bandpass(1100, 3)
    return hinge.shape((0, 0), (0.08, 1), (0.45, 0.8), (0.6, 0)).room(0.3)

@sound("World/Whistle", -18)
def _():
    chord = sine(370, 1.5) + sine(440, 1.5) + sine(554, 1.5) + noise(1.5).bandpass(1800) * 0.7
    return chord.shape((0, 0), (0.1, 1), (0.35, 1), (0.45, 0.1), (0.6, 1), (1.2, 0.9), (1.5, 0)).room(1.2)

@sound("World/GlassBreak", -14)
def _():
    shards = Wave([])
    for _ in range(42):
        pitch = random.uniform(2200, 8500)
        moment = 0.6 * random.random() ** 2.2
        shard = ring((pitch, 1, random.uniform(0.01, 0.045)), (pitch * 1.41, 0.5, 0.012))
        shards += shard.at(moment) * random.uniform(0.15, 0.7)
    burst = noise(0.2).highpass(2800).decay(0.03) * 1.3
    return (burst + sine(slide(300, 120, over=0.04), 0.1).decay(0.015) + shards * 0.8).room(0.3, 0.15, 0.8)


@sound("Drone/Hum", -30, loop=True)
def _():
    # Two rotors with slightly different pitches.
    def rotors(seconds):
        both = saw(118, seconds).lowpass(900) + saw(123, seconds).lowpass(900)
        return (both + sine(236, seconds) * 0.5 + sine(708, seconds) * 0.12).wobble(19, 0.25)
    return held(rotors)


@sound("World/Explosion", -8)
def _():
    blast = noise(1.5).lowpass(slide(9000, 200, over=0.9)).decay(0.2) * 2.5
    punch = noise(0.6).bandpass(slide(800, 180, over=0.3), 0.7).decay(0.1) * 5
    ground = sine(slide(110, 34, over=0.4), 1.2).decay(0.22, attack=0.002)
    rumble = noise(1.5).lowpass(160).wobble(11, 0.6).shape((0, 0), (0.1, 1), (1.5, 0)) * 2
    return ((blast + punch).drive(2.5) + ground * 0.6 + rumble * 0.5).room(0.7, 0.3, 0.3, 1.5) + \
        crackle(1.1, 60, 1900).at(0.15) * 0.25


# ---- Screens, with soft wood and small bells

NOTES = {name: i for i, name in enumerate(("C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"))}


def pitch(note):
    """The frequency of a note: "A4" is 440 Hz."""
    return 440 * 2 ** ((NOTES[note[:-1]] - 9) / 12 + int(note[-1]) - 4)


def marimba(note, decay=0.09):
    base = pitch(note)
    return ring((base, 1, decay), (base * 3.93, 0.25, decay * 0.3), (base * 9.2, 0.08, decay * 0.12))


def bell(note, decay=0.25):
    base = pitch(note)
    return ring((base, 1, decay), (base * 2.0, 0.5, decay * 0.7), (base * 2.76, 0.3, decay * 0.45),
                (base * 5.4, 0.16, decay * 0.2))


@sound("Ui/Tap", -25)
def _():
    return marimba("A5", 0.022) + noise(0.01).bandpass(2500, 1).decay(0.002)


@sound("Ui/Confirm", -22)
def _():
    return marimba("D5", 0.06) + marimba("A5", 0.08).at(0.07)


@sound("Ui/Refuse", -22)
def _():
    def no(note):
        return pulse(pitch(note), 0.1, 0.35).lowpass(2200).shape((0, 0), (0.008, 1), (0.07, 0.7), (0.1, 0))
    return no("Eb3") + no("D3").at(0.12)


@sound("Ui/Tally", -25)
def _():
    ticks = Wave([])
    for i, note in enumerate(("D5", "F5", "G5", "A5", "D6")):
        ticks += marimba(note, 0.02).at(0.045 * i)
    return ticks


@sound("Ui/Stamp", -16)
def _():
    return drum(80, 0.09) + bell("D6", 0.2).at(0.02) * 0.3


@sound("Battle/SlowTime", -18)
def _():
    fall = sine(slide(320, 55, over=0.9), 1.1) + noise(1.1).lowpass(slide(3000, 200, over=0.9))
    return fall.shape((0, 0), (0.06, 1), (1.1, 0))


@sound("Ui/Coins", -20)
def _():
    coins = Wave([])
    for i in range(7):
        base = random.uniform(3300, 5200)
        coin = ring((base, 1, 0.04), (base * 1.34, 0.8, 0.03), (base * 1.87, 0.4, 0.015))
        coins += coin.at(0.055 * i + random.uniform(0, 0.02)) * random.uniform(0.5, 1)
    return coins


@sound("Ui/Reward", -18)
def _():
    melody = Wave([])
    for i, note in enumerate(("D5", "F5", "A5", "D6")):
        melody += (bell(note, 0.2) + marimba(note, 0.1) * 0.6).at(0.09 * i)
    chord = bell("F5", 0.25) + bell("A5", 0.25) + bell("D6", 0.3)
    glitter = Wave([])
    for i in range(12):
        glitter += bell(random.choice(("D7", "F7", "A7")), 0.04).at(0.38 + i * 0.045) * (0.16 - i * 0.01)
    return (melody + chord.at(0.36) * 0.7 + glitter).room(0.5, 0.25, 0.7)


def brass(note, seconds, bright=1.0, attack=0.05):
    """Three horns that are slightly out of tune. The louder they are, the brighter they sound."""
    base = pitch(note)
    players = Wave([])
    for off in (-0.004, 0, 0.005):
        lip = path((0, 0.97), (attack, 1), (seconds, 1))
        players += saw(lambda t, off=off: base * (1 + off) * lip(t), seconds, random.random())
    opening = path((0, base + 100), (attack * 1.5, base * 2 + 6000 * bright), (seconds, base * 2 + 4000 * bright))
    return players.lowpass(opening, 1).shape((0, 0), (attack, 1), (seconds * 0.7, 0.85), (seconds, 0)) * 0.33


def drum(deep=70, decay=0.12, skin=0.5):
    return sine(slide(deep * 2.4, deep, over=0.05), decay * 5).decay(decay, attack=0.001) + \
        noise(0.05).lowpass(1800).decay(0.01) * skin


@sound("Battle/WaveStart", -18)
def _():
    call = brass("D2", 1.5, 1.2, 0.1) + brass("D3", 1.5, 0.9, 0.1) * 0.8 + brass("A3", 1.3, 0.6, 0.12).at(0.2) * 0.6
    return (call.drive(1.5) + drum(48, 0.25) * 0.9).room(0.8, 0.35, 0.4, 1.4)


@sound("Battle/Victory", -17)
def _():
    """A fanfare for the banner of a victory. The last chord comes five seconds later, when the result shows the sum of the cash."""
    beat, sum_lands = 0.17, 5.1
    score = (("D4", 0, 1), ("D4", 1, 1), ("D4", 2, 1), ("A4", 3, 3), ("F#4", 6, 1.5), ("A4", 7.5, 7))
    below = (("F#3", 3, 3), ("D3", 6, 1.5), ("F#4", 7.5, 7), ("D4", 7.5, 7), ("D3", 7.5, 7), ("D2", 7.5, 7))
    band = Wave([])
    for note, start, length in score:
        band.mix(brass(note, length * beat, 2, 0.02), start * beat, 1)
    for note, start, length in below:
        band.mix(brass(note, length * beat, 0.7, 0.03), start * beat, 0.6)
    for start in (0, 3, 7.5):
        band.mix(drum(65, 0.16), start * beat, 0.9)
    band.mix(bell("D6", 0.3), 7.5 * beat, 0.25)
    calm = Wave([])
    for chord, start, length in ((("G2", "D3", "G3", "B3", "D4"), 2.5, 1.3), (("A2", "E3", "A3", "C#4", "E4"), 3.8, 1.3),
                                 (("D2", "A2", "D3", "F#3", "A3", "D4"), sum_lands, 2.6)):
        for note in chord:
            calm.mix(strings(note, length, 1500), start, 1)
    for note, start, length in (("B4", 2.5, 0.9), ("G4", 3.4, 0.4), ("A4", 3.8, 0.7), ("C#5", 4.5, 0.6), ("D5", sum_lands, 1.9)):
        calm.mix(brass(note, length, 0.9, 0.06), start, 0.5)
    for note in ("D5", "F#5", "A5", "D6"):
        calm.mix(bell(note, 0.5), sum_lands + 0.06 * (note != "D5"), 0.16)
    calm.mix(drum(65, 0.2), sum_lands, 0.5)
    return [ear.room(1.2, 0.3, 0.5, size) for ear, size in zip(stage((band, 0), (calm, 0.1)), (1.2, 1.3))]


@sound("Battle/Defeat", -15)
def _():
    fall = (("A3", 0, 0.55), ("F3", 0.5, 0.55), ("Eb3", 1.0, 0.55), ("D3", 1.5, 1.5))
    band = Wave([])
    for note, start, length in fall:
        band += brass(note, length, 0.35, 0.06).at(start)
    low = brass("D2", 1.5, 0.4, 0.1).at(1.5) + brass("Ab2", 1.5, 0.2, 0.1).at(1.5) * 0.4
    return (band + low * 0.8 + drum(42, 0.3).at(1.5)).room(0.8, 0.35, 0.3, 1.4)


@sound("Battle/Heartbeat", -16)
def _():
    def beat(deep):
        muscle = sine(slide(deep * 1.8, deep, over=0.05), 0.25).decay(0.04, attack=0.006)
        return (muscle + noise(0.1).lowpass(260).decay(0.02, attack=0.004) * 1.5).drive(4)
    return beat(62) + beat(52).at(0.17) * 0.8


# ---- The background noise of each place: loops of half a minute

AIR = 30  # seconds


def blow_over(*points, rough=1.5):
    """Wind or water that follows the points (second, highest frequency, loudness). It ends as it began, so that it can be a loop."""
    points += ((AIR, *points[0][1:]), (AIR + 2, *points[0][1:]))
    cutoff = path(*((at, highest) for at, highest, _ in points))
    return noise(AIR + 2).lowpass(cutoff, rough).shape(*((at, loudness) for at, _, loudness in points)).blend(AIR, 2)


def air(*points, far=(), rough=1.5):
    """The background noise for both ears. `points` describe the wind, as in `blow_over`. `far` lists distant sounds as (sound, side,
    moments…), where side -1 is left and 1 is right."""
    def ear(which):
        calls = Wave([])
        for sound, side, *moments in far:
            for moment in moments:
                calls.mix(sound, moment, math.sqrt((1 + which * side) / 2))
        return calls.room(2.2, 0.8, 0.3, 1.6 + 0.1 * which).wrap(AIR) + blow_over(*points, rough=rough)
    return [ear(-1), ear(1)]


def church_bell(base, loudness):
    return ring((base * 0.5, 0.5, 1.6), (base, 1, 1.1), (base * 1.19, 0.7, 0.9), (base * 1.5, 0.4, 0.7), (base * 2, 0.6, 0.5)) * loudness


@sound("Ambience/Dusk", -23, loop=True)
def _():
    """An abandoned town: wind between the houses, crickets, a distant dog, and a church clock."""
    chirp = sum((sine(4300, 0.03).shape((0, 0), (0.012, 0.07), (0.03, 0)).at(0.042 * i) for i in range(3)), Wave([]))
    dog = sum((yap(0.16, 330, "oa", 0.5).lowpass(1100).at(at) for at in (0, 0.42, 1.3)), Wave([])) * 0.5
    shutter = sum((click(420, 0.05).lowpass(900).at(at) for at in (0, 0.21, 0.55)), Wave([])) * 0.2
    moan = voice(1.8, path((0, 70), (1.8, 52)), "uou").shape((0, 0), (0.5, 0.3), (1.8, 0)).lowpass(500)
    return air((0, 480, 1), (5, 260, 0.45), (9, 440, 0.9), (14, 240, 0.4), (20, 520, 1), (25, 280, 0.5), far=(
        (chirp, -0.7, 0.4, 1.05, 1.7, 6.2, 6.85, 7.5, 15.1, 15.75, 22.4, 23.05, 23.7), (chirp, 0.8, 3.4, 4.05, 11.2, 11.85, 18.9, 27.3, 27.95),
        (dog, 0.6, 8.6), (church_bell(262, 0.09), -0.5, 12, 14.2, 16.4), (shutter, 0.9, 20.7), (moan, -0.8, 24.5)))


@sound("Ambience/Harbour", -23, loop=True)
def _():
    """Waves at the quay, gulls, the bell of a buoy, and the horn of a ship."""
    buoy = ring((620, 1, 0.5), (1490, 0.4, 0.25)) * 0.07
    horn = (saw(82, 3.4) + saw(123, 3.4) + saw(82.7, 3.4)).lowpass(420).shape((0, 0), (0.4, 0.13), (2.8, 0.13), (3.4, 0))
    gull = sum((saw(path((0, 900), (0.08, 1500), (0.3, 1050)), 0.32).bandpass(1900, 2).shape((0, 0), (0.05, 0.4), (0.32, 0)).at(0.37 * i)
                for i in range(4)), Wave([]))
    rope = saw(path((0, 70), (0.5, 96), (1.1, 64)), 1.1).wobble(29, 0.9).bandpass(620, 3).shape((0, 0), (0.3, 0.28), (1.1, 0))
    waves = [point for at in range(0, 30, 5) for point in ((at, 330, 0.3), (at + 1.4, 1500, 1), (at + 3.2, 620, 0.5))]
    return air(*waves, rough=0.7, far=((buoy, 0.8, 1, 1.9, 9.3, 10.3, 18.8, 24.1, 25), (horn, -0.6, 12, 16.2), (gull, -0.8, 5.5), (gull, 0.4, 21.6),
                                       (rope, 0.9, 7.7, 27.2)))


@sound("Ambience/Railway", -23, loop=True)
def _():
    """Open land: the wind hums in the wires, and a train passes in the distance."""
    joints = sum((noise(0.09).bandpass(760, 1).decay(0.02, 0.004).at(0.86 * i + 0.13 * j) * math.sin(math.pi * (i + 1) / 14) for i in range(13) for j in (0, 1)), Wave([]))
    rumble = noise(12).lowpass(150).wobble(2.3, 0.3).shape((0, 0), (6, 2.4), (12, 0))
    whistle = sum((sine(pitch, 1.9) for pitch in (311, 370, 466)), Wave([])).shape((0, 0), (0.15, 0.1), (1.6, 0.1), (1.9, 0))
    wires = sum((sine(pitch, 9).wobble(0.37 * k + 0.3, 0.9) for k, pitch in enumerate((196, 294, 393))), Wave([])).shape((0, 0), (4, 0.02), (9, 0))
    return air((0, 420, 0.7), (6, 700, 1), (12, 300, 0.4), (19, 380, 0.5), (24, 640, 0.9), far=(
        (joints * 0.9 + rumble, 0.5, 9), (whistle, -0.5, 8.2), (whistle.cut(0.8), -0.4, 10.6), (wires, -0.9, 0, 20), (wires, 0.9, 4.5)))


@sound("Ambience/Winter", -23, loop=True)
def _():
    """A thin, high wind, falling ice, a wolf, and a bell that the snow muffles."""
    def whine(low, high):
        return noise(7).bandpass(path((0, low), (3, high), (7, low)), 14).shape((0, 0), (3, 0.9), (7, 0))
    ice = sum((ring((random.uniform(3200, 6400), 0.05, 0.07)).at(0.11 * i) for i in range(5)), Wave([]))
    wolf = sine(path((0, 300), (0.6, 520), (2, 500), (2.8, 330)), 2.8).shape((0, 0), (0.7, 0.1), (1.9, 0.08), (2.8, 0))
    return air((0, 900, 0.25), (8, 1600, 0.4), (15, 700, 0.2), (22, 1800, 0.45), rough=0.6, far=(
        (whine(620, 980), -0.8, 1, 16), (whine(760, 1240), 0.8, 6, 21.5), (ice, 0.7, 4.2, 13.6), (ice, -0.6, 19.8),
        (church_bell(196, 0.08).lowpass(700), 0.3, 9.5, 12.3), (wolf, -0.5, 24.8)))


@sound("Ambience/Jungle", -23, loop=True)
def _():
    """Cicadas, frogs that answer each other, birds, and drops that fall from the leaves."""
    frog = pulse(170, 0.22).wobble(30, 0.9).bandpass(700).shape((0, 0), (0.04, 0.34), (0.22, 0))
    toad = pulse(112, 0.34).wobble(24, 0.9).bandpass(480).shape((0, 0), (0.05, 0.4), (0.34, 0))
    bird = sum((sine(slide(1500, 2300, over=0.2), 0.25).shape((0, 0), (0.08, 0.09), (0.25, 0)).at(at) for at in (0, 0.3, 0.75)), Wave([]))
    whoop = sum((sine(slide(420 + 60 * i, 760 + 60 * i, over=0.18), 0.2).shape((0, 0), (0.1, 0.1), (0.2, 0)).at(0.26 * i) for i in range(6)), Wave([]))
    cicadas = (sine(5200, 6) + sine(4870, 6) * 0.7).wobble(45, 1).shape((0, 0), (2.5, 0.045), (4, 0.04), (6, 0))
    drop = sine(slide(900, 1500, over=0.03), 0.06).decay(0.015) * 0.2
    return air((0, 250, 0.5), (9, 420, 0.8), (17, 240, 0.45), (23, 380, 0.7), far=(
        (frog, -0.7, 0.5, 0.85, 5.2, 5.55, 12.4, 12.75, 20.3, 20.65, 26.1), (toad, 0.6, 1.6, 6.4, 13.5, 13.95, 21.6, 27), (bird, 0.8, 3.1, 16.8), (bird, -0.3, 23.9),
        (whoop, -0.8, 9.2), (cicadas, 0.9, 0, 14), (cicadas, -0.9, 7, 21), (drop, 0.3, 4.4, 10.9, 11.3, 18.2, 25.2)))


@sound("Ambience/Graveyard", -23, loop=True)
def _():
    """An owl, a raven, an iron gate in the wind, and leaves that sound like whispers."""
    owl = (sine(slide(400, 350, over=0.4), 0.45).shape((0, 0), (0.1, 0.2), (0.45, 0)) +
           sine(slide(390, 330, over=0.7), 0.8).wobble(9, 0.4).shape((0, 0), (0.1, 0.2), (0.8, 0)).at(0.8))
    raven = sum((yap(0.22, 260, "aa", 0.9).at(0.4 * i) for i in range(3)), Wave([])) * 0.3
    gate = saw(path((0, 210), (0.9, 330), (1.9, 230)), 1.9).wobble(26, 0.8).bandpass(1000, 4).shape((0, 0), (0.5, 0.16), (1.9, 0))
    whisper = noise(2.4).bandpass(path((0, 1900), (0.7, 2900), (1.3, 1700), (2.4, 2600)), 5).wobble(5.3, 0.9).shape((0, 0), (0.8, 0.3), (2.4, 0))
    return air((0, 330, 0.5), (7, 560, 1), (13, 280, 0.35), (21, 500, 0.9), (26, 300, 0.4), far=(
        (owl, 0.7, 4.6, 22.8), (raven, -0.7, 10.5), (gate, 0.9, 7.1), (gate, -0.4, 27), (whisper, -0.9, 2, 18.6), (whisper, 0.9, 12.6),
        (church_bell(147, 0.12), -0.2, 15)))


@sound("Ambience/Rain", -22, loop=True)
def _():
    """Rain on roofs and in gutters, and distant thunder."""
    drops = crackle(AIR, 900, 3000) * 0.4
    roll = noise(5).lowpass(slide(260, 90, over=4)).wobble(3.1, 0.6).shape((0, 0), (0.5, 5), (5, 0))
    def ear(which):
        fall = noise(AIR + 1).bandpass(2600, 0.5).blend(AIR, 1) + noise(AIR + 1).lowpass(400).blend(AIR, 1)
        return fall + drops + (roll.at(7) * (1 - 0.5 * which) + roll.at(21) * (1 + 0.5 * which)).wrap(AIR)
    return [ear(-1), ear(1)]


@sound("Ambience/Journey", -32, loop=True)
def _():
    """The journey between two places: an engine that runs evenly, and the road."""
    engine = (saw(82, AIR / 3 + 1) + saw(123.4, AIR / 3 + 1) * 0.6).lowpass(330).wobble(1.1, 0.3) * 0.3
    road = noise(AIR / 3 + 1).lowpass(path((0, 500), (4, 760), (10, 500)), 0.8) * 0.7
    other = noise(AIR / 3 + 1).lowpass(path((0, 700), (6, 480), (10, 700)), 0.8) * 0.7
    return [(engine + side).blend(AIR / 3, 1) for side in (road, other)]


def score(beat, notes, instrument):
    """Plays notes, each of which is (name, start in beats, length in beats, loudness). `instrument(name, seconds)` makes the sound of a
    note."""
    result = Wave([])
    made = {}
    for note, start, length, loudness in notes:
        if (note, length) not in made:
            made[note, length] = instrument(note, length * beat)
        result = result.mix(made[note, length], start * beat, loudness)
    return result


class Discord(Exception):
    """A melody has a note that doesn't belong to its chord."""


def tune(chords, notes, start=0):
    """Turns a melody such as "A4/1.5 F4/.5 - D4" into notes for `score`. The number after a note is its length in beats, normally 1, and
    "-" is a rest. `chords` has a chord for each bar of four beats. Notes on the first beat of a bar, and notes of two beats or more, must
    belong to it."""
    result, at = [], start
    for word in notes.replace("|", "").split():
        note, _, length = word.partition("/")
        length = float(length or 1)
        if note != "-":
            result.append((note, at, length, 1))
            for bar in range(int(at // 4), math.ceil((at + length) / 4)):
                names = [name.rstrip("0123456789") for name in chords[bar]]
                if (length >= 2 or at <= 4 * bar) and note[:-1] not in names:
                    raise Discord(f"{note} on beat {max(at, 4 * bar) + 1:g} is foreign to its chord, {' '.join(names)}")
        at += length
    return result


def strings(note, seconds, bright=700):
    base = pitch(note)
    bow = saw(base * 0.997, seconds + 0.6, random.random()) + saw(base * 1.004, seconds + 0.6, random.random())
    return bow.lowpass(bright).shape((0, 0), (0.5, 1), (seconds, 0.9), (seconds + 0.6, 0)) * 0.2


@sound("Music/Map", -18.5, loop=True)
def _():
    """A calm evening in the town. A harp and low strings accompany the melody of a music box. In the second part a flute plays, and in the
    third one the melody returns in lower strings, with the music box as an echo."""
    beat = 0.72
    home = (("D3", "A3", "D4", "E4", "F4"), ("Bb2", "F3", "Bb3", "D4", "F4"), ("F3", "A3", "C4", "G4", "A4"),
            ("C3", "G3", "C4", "D4", "E4"), ("D3", "A3", "D4", "F4", "A4"), ("G2", "D3", "Bb3", "D4", "F4"),
            ("Bb2", "F3", "A3", "D4", "F4"), ("A2", "E3", "A3", "C#4", "G4"))
    hills = (("F3", "C4", "F4", "G4", "A4"), ("C3", "G3", "C4", "E4", "G4"), ("G2", "D3", "G3", "Bb3", "D4"),
             ("D3", "A3", "D4", "F4", "A4"), ("Bb2", "F3", "Bb3", "D4", "F4"), ("F3", "C4", "F4", "A4", "C5"),
             ("G2", "D3", "Bb3", "D4", "G4"), ("A2", "E3", "A3", "C#4", "E4"))
    song = "A4/1.5 F4/.5 E4 D4 | F4/2 D4 F4 | A4/1.5 C5/.5 A4/2 | G4/3 E4 | A4/1.5 F4/.5 A4 D5 | Bb4/2 A4 G4 | F4/2 G4 A4 | E4/2 C#4/2"
    view = "C5/3 A4 | G4/3 E4 | D5/2 Bb4/2 | A4/4 | F4 G4 Bb4/2 | A4/2 C5/2 | D5/2 Bb4 G4 | A4/4"
    echo = "-/6 D5 F5 | -/6 E5 C5 | -/6 D5 A5 | -/6 E5/2"
    up, waves = (0, 2, 3, 4, 1, 3, 4, 2), (0, 1, 2, 3, 4, 3, 2, 1)
    length = 4 * len(home)
    parts = ((home, up), (hills, waves), (home, up))
    chords = [(index * length + bar * 4, chord, pattern) for index, (bars, pattern) in enumerate(parts)
              for bar, chord in enumerate(bars)]

    def later(notes, index, octaves=0):
        return [(note[:-1] + str(int(note[-1]) + octaves), at, held, loudness)
                for note, at, held, loudness in tune([chord for _, chord, _ in chords], notes, index * length)]

    def flute(note, seconds):
        tone = sine(pitch(note), seconds) + sine(pitch(note) * 2, seconds) * 0.18 + noise(seconds).bandpass(pitch(note) * 2, 6) * 0.12
        return tone.wobble(4.5, 0.18).shape((0, 0), (0.12, 1), (seconds * 0.8, 0.8), (seconds, 0))

    strummed = [(chord[pattern[i]], at + i * 0.5, 3, 0.5 if i % 4 else 0.75) for at, chord, pattern in chords for i in range(8)]
    low = score(beat, [(note, at, 4, 0.5) for at, chord, _ in chords for note in chord[1:4]], strings) * 0.55
    bass = score(beat, [(chord[0], at + half, 2, 0.6) for at, chord, _ in chords for half in (0, 2.5)],
                 lambda note, seconds: ring((pitch(note) / 2, 1, 0.5), (pitch(note), 0.4, 0.3))) * 0.5
    box = score(beat, later(song, 0, 1) + later(echo, 2), lambda note, seconds: bell(note, 0.35)) * 0.2
    hill = score(beat, later(view, 1), flute) * 0.2
    high = score(beat, later(song, 2), lambda note, seconds: strings(note, seconds, 1600)) * 0.65
    shaker = noise(0.06).highpass(5000).shape((0, 0), (0.02, 1), (0.06, 0))
    for i in range(2 * length):  # not in the last part
        bass.mix(shaker, i * 0.5 * beat, 0.05 if i % 2 else 0.025)
    ears = stage((score(beat, strummed, harp), -0.6), (low, 0.5), (bass, 0), (box, 0.4), (hill, -0.3), (high, 0.2))
    return [ear.room(1.6, 0.3, 0.4, size).wrap(len(parts) * length * beat) for ear, size in zip(ears, (1.4, 1.5))]


def harp(note, seconds):
    """A plucked string, with the small click of the finger."""
    finger = noise(0.02).highpass(6000).decay(0.004)
    return (pluck(pitch(note), seconds, 0.5, 2.2) + finger * 0.22).shape((0, 1), (seconds * 0.8, 1), (seconds, 0))


@sound("Music/Title", -19, loop=True)
def _():
    """A distant horn over a harp and strings, for the title screen."""
    beat = 0.95
    chords = [("D2", "A2", "D3", "F3", "A3", "D4"), ("D2", "A2", "D3", "F3", "A3", "E4"), ("Bb1", "F2", "Bb2", "D3", "F3", "D4"),
              ("G1", "D2", "G2", "Bb2", "D3", "D4"), ("D2", "A2", "D3", "F3", "A3", "D4"), ("F1", "C2", "F2", "A2", "C3", "F4"),
              ("C2", "G2", "C3", "E3", "G3", "E4"), ("A1", "E2", "A2", "C#3", "E3", "E4"), ("G1", "D2", "G2", "Bb2", "D3", "Bb4"),
              ("D2", "A2", "D3", "F3", "A3", "A4"), ("Eb2", "Bb2", "Eb3", "G3", "Bb3", "G4"), ("Bb1", "F2", "Bb2", "D3", "F3", "F4"),
              ("G1", "D2", "G2", "Bb2", "D3", "G4"), ("D2", "A2", "D3", "F3", "A3", "F4"), ("Bb1", "F2", "Bb2", "D3", "F3", "D4"),
              ("A1", "E2", "A2", "C#3", "E3", "C#4")]
    call = tune(chords, """-/4 | A3/3 D4 | F4/3 E4 | D4/4 | A3/2 D4 E4 | F4/3 G4 | G4/2 E4/2 | E4/4
                           Bb4/3 A4 | A4/2 F4/2 | G4/3 F4 | F4/2 D4/2 | D4/2 G4/2 | F4/3 E4 | D4/3 F4 | E4/2 C#4/2""")
    strummed = [(chord[note], 4 * bar + i / 2, 3, 0.8 if i in (0, 4) else 0.5)
                for bar, chord in enumerate(chords) for i, note in enumerate((1, 2, 3, 4, 5, 4, 3, 2))]
    low = [(note, 4 * bar, 4, 0.5) for bar, chord in enumerate(chords) for note in chord[:3]]
    heart = Wave([])
    for bar in range(len(chords)):
        heart.mix(drum(55, 0.2), 4 * bar * beat, 0.35)
        heart.mix(drum(55, 0.2), (4 * bar + 0.5) * beat, 0.2)
    ears = stage((score(beat, strummed, harp), -0.5), (score(beat, low, strings) * 0.5, 0.4), (heart, 0),
                 (score(beat, call, lambda note, seconds: brass(note, seconds, 0.5, 0.12)) * 0.5, 0.3))
    return [ear.room(2, 0.35, 0.5, size).wrap(4 * len(chords) * beat) for ear, size in zip(ears, (1.4, 1.5))]


@sound("Music/Result", -21, loop=True)
def _():
    """For the result of a victory or a defeat. The chords have no third, so they sound neither happy nor sad. The music begins during the
    last chord of the fanfare."""
    beat = 1.0
    home, away, far, back = ("D2", "A2", "D3", "A3", "D4"), ("G1", "D2", "G2", "D3", "G4"), ("C2", "G2", "C3", "G3", "C4"), ("A1", "E2", "A2", "E3", "A4")
    chords = [home, home, away, home, far, away, back, back, home, home, far, away, home, back, away, back]
    song = tune(chords, """-/4 | A4/3 G4 | D4/4 | -/2 D4 E4 | G4/3 E4 | D4/4 | E4/2 A4/2 | E4/4
                           D5/3 A4 | A4/4 | G4/2 C5/2 | D5/4 | A4/3 G4 | E4/4 | D4/2 G4/2 | E4/4""")
    strummed = [(chord[note], 4 * bar + i, 3, 0.6) for bar, chord in enumerate(chords) for i, note in enumerate((1, 2, 3, 2))]
    low = [(note, 4 * bar, 4, 0.5) for bar, chord in enumerate(chords) for note in chord[:3]]
    ears = stage((score(beat, strummed, harp), -0.4), (score(beat, low, strings) * 0.7, 0.3),
                 (score(beat, song, lambda note, seconds: bell(note, 0.5)) * 0.25, 0.4))
    return [ear.room(2, 0.35, 0.5, size).wrap(4 * len(chords) * beat) for ear, size in zip(ears, (1.4, 1.5))]


@sound("Battle/Fall", -27)
def _():
    """Low strings that become louder while the last enemy falls. They stop on A, so that the D of the fanfare ends the tension."""
    def bow(note):
        return strings(note, 14, 900).wobble(9, 0.3)
    swell = (bow("A1") + bow("A2") + bow("A3") * 0.6).shape((0, 0.2), (2.4, 0.8), (9, 1), (14, 1), (14.6, 0))
    return [swell, swell.at(0.013)]


# The march of all battles: its tempo, and the roots of the chords in each of its four parts. The melodies of the places use the same
# chords.
BATTLE = (138, "D D D D Bb C D D G G Bb A", "Bb D C F G Bb F A", "D D Eb Eb D D Bb A", "D D Bb C G G Bb A")


@sound("Music/Battle", -26, loop=True)
def _():
    """The march of all battles without a boss. The melody is a sound of its own, which differs from place to place."""
    tempo, first, second, third, last = BATTLE
    return march(tempo, Part(first), Part(second, bass="steps", drums="half", bed=0.5, violins="F4/4 F4/4 E4/4 F4/4 D4/4 D4/4 C4/4 C#4/4"),
                 Part(third, bass="pulse", drums="roll"),
                 Part(last, bed=0.4, violins="A4/4 F4/4 F4/4 G4/4 Bb4/4 D5/4 D5/4 C#5/4"))


def accordion(note, seconds):
    base = pitch(note)
    reeds = pulse(base * 0.995, seconds, 0.3) + pulse(base * 1.005, seconds, 0.3) + pulse(base / 2, seconds, 0.2) * 0.5
    return reeds.lowpass(4200).shape((0, 0), (0.03, 1), (seconds * 0.85, 0.8), (seconds, 0))


def wooden_flute(note, seconds):
    breath = path((0, pitch(note) * 0.94), (0.06, pitch(note)), (seconds, pitch(note)))
    tone = sine(breath, seconds) + sine(lambda t: breath(t) * 3, seconds) * 0.12 + noise(seconds).bandpass(pitch(note) * 2, 3) * 0.25
    return tone.wobble(5.5, 0.25).shape((0, 0), (0.05, 1), (seconds * 0.7, 0.8), (seconds, 0))


def harmonica(note, seconds):
    bend = path((0, pitch(note) * 0.95), (0.09, pitch(note)), (seconds, pitch(note)))
    reeds = pulse(bend, seconds, 0.25) + pulse(lambda t: bend(t) * 2.006, seconds, 0.25) * 0.4
    return reeds.bandpass(lambda t: 1500 + 700 * math.sin(30 * t), 0.8).wobble(4.8, 0.35).shape((0, 0), (0.05, 1), (seconds * 0.8, 0.8), (seconds, 0))


def organ(note, seconds):
    pipes = sum((sine(pitch(note) * k, seconds) * loudness for k, loudness in ((1, 1), (2, 0.7), (3, 0.35), (4, 0.4), (8, 0.15))),
                sine(pitch(note) / 2, seconds) * 0.6)
    return pipes.shape((0, 0), (0.02, 1), (seconds * 0.92, 1), (seconds, 0))


# The melody of each place: its loudness, its instrument and its notes. Each of the four parts of the march begins on a new line.
for name, loudness, player, melody in (
        ("Town", -26.5, lambda note, seconds: brass(note, seconds, 0.8, 0.04), """
            -/8 | D3/3 F3 | A3/2 D3/2 | F3/3 D3 | G3/2 E3/2 | A3/4 | - A3 C4 D4 | D4/2 Bb3/2 | G3 A3 Bb3/2 | F3/3 D3 | E3/2 C#3/2
            F3/3 E3 | D3/4 | E3/3 G3 | A3/4 | Bb3/3 C4 | D4/2 Bb3/2 | C4/4 | C#4/2 A3/2
            D3 A3/2 - | D3 A3/2 - | Eb3 Bb3/2 - | Eb3 Bb3/2 - | D3 A3 D4/2 | D4 E4 F4/2 | F4/2 D4/2 | E4/2 C#4/2
            D4/3 F4 | D4/2 A3/2 | Bb3/2 D4/2 | C4/3 E4 | D4/2 Bb3/2 | G3/2 Bb3/2 | F4/2 D4/2 | E4/2 C#4/2"""),
        ("Harbour", -26.5, accordion, """
            -/4 | -/3 A4 | D5/1.5 C5/.5 A4 F4 | A4 G4/.5 F4/.5 D4/2 | F4/1.5 G4/.5 F4 D4 | E4 G4 C5/2 | D5/1.5 E5/.5 F5 D5 | A4/3 A4
            Bb4/1.5 A4/.5 G4 Bb4 | D5 C5/.5 Bb4/.5 G4/2 | F4 G4/.5 A4/.5 Bb4 D5 | C#5/2 A4/2
            D5/2 F5/2 | A4/3 G4 | G4/2 E4/2 | F4/3 A4 | Bb4/2 G4/2 | F4/3 D4 | C5/2 A4/2 | E4 G4 C#5 E5
            D5/.5 A4/.5 D5/.5 A4/.5 F4 A4 | D5/.5 A4/.5 D5/.5 E5/.5 F5/2 | Eb5/.5 Bb4/.5 Eb5/.5 Bb4/.5 G4 Bb4 | Eb5/.5 F5/.5 G5 Eb5/2
            D5/.5 A4/.5 D5/.5 A4/.5 F4 A4 | A4/.5 D5/.5 F5 E5 D5 | Bb4 D5 F5/2 | E5/2 C#5/2
            D5/1.5 C5/.5 A4 F4 | A4 G4/.5 F4/.5 D4/2 | F4/1.5 G4/.5 Bb4 D5 | C5 E5 G5/2 | D5/1.5 C5/.5 Bb4 G4 | Bb4 A4/.5 Bb4/.5 D5/2
            F5 D5 Bb4 D5 | C#5 E5 A4/2"""),
        ("Jungle", -26, wooden_flute, """
            -/4 | A4/2 -/2 | D5/.5 C5/.5 A4/3 | -/2 A4/.5 C5/.5 D5 | F5/3 D5 | E5/.5 D5/.5 C5/3 | A4/4 | -/2 F5 E5
            D5/.5 F5/.5 G5/3 | D5/3 C5 | Bb4/.5 D5/.5 F5/3 | E5/4
            F5/4 | -/2 A5 F5 | G5/.5 E5/.5 C5/3 | A5/3 G5 | G5/.5 F5/.5 D5/3 | F5/4 | A5/.5 G5/.5 F5/3 | E5/3 -
            D5/.5 -/.5 D5/.5 F5/.5 D5 - | A5/.5 -/.5 A5/.5 F5/.5 D5 - | Eb5/.5 -/.5 Eb5/.5 G5/.5 Eb5 - | Bb5/.5 -/.5 Bb5/.5 G5/.5 Eb5 -
            D5/.5 -/.5 D5/.5 F5/.5 D5 - | A5/.5 -/.5 A5/.5 F5/.5 D5 - | F5/.5 -/.5 F5/.5 D5/.5 Bb4 D5 | E5 C#5 A4/2
            D5/.5 F5/.5 A5/3 | -/2 F5 E5 | D5/.5 F5/.5 Bb5/3 | G5/3 E5 | Bb5/.5 A5/.5 G5/3 | D5/2 -/2 | F5/.5 G5/.5 F5 D5/2 | C#5/3 -"""),
        ("Railway", -24.5, harmonica, """
            -/8 | A4/2 G4/.5 F4/.5 D4 | F4/3 G4 | Bb4/2 A4/.5 G4/.5 F4 | G4/3 E4 | F4/.5 G4/.5 Ab4/.5 G4/.5 F4 D4 | D4/4
            Bb4/2 D5/.5 C5/.5 Bb4 | G4/3 F4 | D4 F4 Bb4/2 | A4/2 G4 E4
            F4/4 | A4/3 G4 | E4/4 | F4/2 A4/2 | Bb4/3 A4 | F4/4 | C5/2 A4/2 | C#5/4
            D4/.5 F4/.5 A4 D4/.5 F4/.5 A4 | D4/.5 F4/.5 A4 D5/2 | Eb4/.5 G4/.5 Bb4 Eb4/.5 G4/.5 Bb4 | Eb4/.5 G4/.5 Bb4 Eb5/2
            D4/.5 F4/.5 A4 D4/.5 F4/.5 A4 | D4/.5 F4/.5 A4 D5/2 | Bb4/.5 D5/.5 F5 Bb4/.5 D5/.5 F5 | E5/4
            A4/2 G4/.5 F4/.5 D4 | F4/.5 G4/.5 Ab4/.5 G4/.5 F4/2 | D5/2 C5/.5 Bb4/.5 F4 | G4 C5 E5/2 | D5/2 Bb4 G4
            Bb4/.5 C5/.5 C#5/.5 C5/.5 Bb4/2 | F4 Bb4 D5/2 | C#5/2 E5/2"""),
        ("Manor", -29.5, organ, """
            D4/2 E4 F4 | A4/3 F4 | D5/2 C#5 D5 | A4/4 | Bb4/2 A4 G4 | G4/2 F4 E4 | F4/.5 G4/.5 A4/.5 Bb4/.5 A4 F4 | D4/4
            G4/2 A4 Bb4 | D5/3 Bb4 | F4/.5 G4/.5 A4/.5 Bb4/.5 D5 F5 | E5/2 C#5/2
            D5/3 F5 | F5/2 D5/2 | E5/3 G5 | C5/4 | D5/.5 C5/.5 Bb4/.5 A4/.5 G4/2 | F4/3 Bb4 | A4/.5 Bb4/.5 C5/.5 D5/.5 F5/2 | E5/4
            D5/.5 A4/.5 F4/.5 A4/.5 D5/.5 A4/.5 F4/.5 A4/.5 | F5/.5 D5/.5 A4/.5 D5/.5 F5/.5 D5/.5 A4/.5 D5/.5
            Eb5/.5 Bb4/.5 G4/.5 Bb4/.5 Eb5/.5 Bb4/.5 G4/.5 Bb4/.5 | G5/.5 Eb5/.5 Bb4/.5 Eb5/.5 G5/.5 Eb5/.5 Bb4/.5 Eb5/.5
            D5/.5 A4/.5 F4/.5 A4/.5 D5/.5 A4/.5 F4/.5 A4/.5 | F5/.5 D5/.5 A4/.5 D5/.5 F5/.5 D5/.5 A4/.5 D5/.5
            D5/.5 Bb4/.5 F4/.5 Bb4/.5 F5/.5 D5/.5 Bb4/.5 D5/.5 | C#5/.5 E5/.5 A5 E5 C#5
            D5/3 E5 | F5/2 D5 A4 | Bb4/2 D5 F5 | E5/2 G5 E5 | D5/2 Bb4/2 | G5/.5 F5/.5 Eb5/.5 D5/.5 C5/.5 Bb4/.5 A4/.5 G4/.5
            F4 Bb4 D5 F5 | E5/2 C#5/2""")):
    @sound(f"Music/Battle{name}", loudness, loop=True)
    def _(player=player, melody=melody):
        tempo, *roots = BATTLE
        chords = [triad(root) for root in " ".join(roots).split()]
        return score(60 / tempo, tune(chords, melody), player).room(0.7, 0.25).wrap(4 * len(chords) * 60 / tempo)


@sound("Music/Boss", -25.5, loop=True)
def _():
    """The music for bosses: a faster march, in which a chord half a tone above the key note keeps the tension."""
    call = "D3/3 A2 | Eb3/3 Bb2 | F3/2 D3/2 | G3/2 Eb3/2 | Bb3/3 G3 | Bb3/2 D4/2 | C#4/4 | A3/2 E3/2"
    answer = "A3 D4/3 | Bb3 Eb4/3 | D4 C4 A3/2 | Bb3/4 | G3/2 Bb3/2 | D4/3 F4 | E4/4 | C#4/4"
    return march(156,
                 Part("D Eb D Eb G Bb A A", horns=call),
                 Part("D Eb D Eb G Bb A A", horns=answer, bed=0.4),
                 Part("G Eb Bb G D Eb Eb A", bass="steps", drums="toms", bed=0.6, horns="D4/4 Eb4/4 D4/3 C4 Bb3/4 A3/4 Bb3/3 C4 Eb4/4 C#4/4"),
                 Part("D D Eb Eb D D Eb A", bass="pulse", drums="roll", violins="D4/8 Eb4/8 F4/4 A4/4 Bb4/4 A4/2 C#5/2"),
                 Part("D Eb D Eb G Bb A A", horns=call, bed=0.4, violins="A4/4 Bb4/4 A4/4 G4/4 D5/4 F5/4 E5/4 C#5/4"))


@dataclass
class Part:
    """A part of a march."""
    roots: str  # the root of the chord in each bar
    horns: str = ""  # a melody for `tune`
    violins: str = ""  # a melody for `tune`
    bass: str = "drive"  # a key of RIFFS
    drums: str = "march"  # a pattern of `drums`
    bed: float = 0.3  # the loudness of the chords


RIFFS = dict(  # (beat, half tones above the root, loudness)
    drive=((0, 0, 1), (0.5, 0, 0.6), (0.75, 0, 0.6), (1, 12, 0.8), (1.5, 0, 0.7), (2, 0, 0.9), (2.5, 7, 0.8), (3, 12, 0.8),
           (3.5, 0, 0.6), (3.75, 0, 0.6)),
    steps=((0, 0, 1), (1.5, 7, 0.5), (2, 12, 0.7), (3, 7, 0.5)),
    pulse=tuple((i / 2, 0, 0.6 if i % 2 else 0.9) for i in range(8)))


THIRDS = {"D": 3, "Eb": 4, "Bb": 4, "C": 4, "G": 3, "A": 4, "F": 4}


def triad(root):
    return [list(NOTES)[(NOTES[root] + steps) % 12] for steps in (0, THIRDS[root], 7)]


def march(tempo, *parts):
    """A march for bass, drums, horns and strings, with `tempo` beats per minute. Its parts follow each other."""
    beat = 60 / tempo
    octave = {"D": 2, "Eb": 2, "Bb": 1, "C": 2, "G": 1, "A": 1, "F": 2}
    names = list(NOTES)

    def above(root, steps):
        at = NOTES[root] + steps
        return f"{names[at % 12]}{octave[root] + at // 12}"

    def growl(note, seconds):
        base = pitch(note)
        string = saw(base, seconds) + saw(base * 1.006, seconds, 0.5) + sine(base, seconds)
        return string.lowpass(slide(3200, 700, over=0.25), 1.4).drive(1.6).shape(
            (0, 0), (0.004, 1), (seconds * 0.7, 0.6), (seconds, 0))

    chords = [triad(root) for part in parts for root in part.roots.split()]
    bass, bed, horns, violins, beats, bars = [], [], [], [], [], 0
    for part in parts:
        start, roots = bars * 4, part.roots.split()
        for bar, root in enumerate(roots):
            first = start + bar * 4
            bass += [(above(root, steps), first + at, 0.5, loudness) for at, steps, loudness in RIFFS[part.bass]]
            bed += [(above(root, 24 + steps), first, 4, part.bed) for steps in (0, THIRDS[root], 7)]
            beats += [(drum, first + at, loudness) for drum, at, loudness in drums(part.drums, bar, len(roots))]
        horns += tune(chords, part.horns, start)
        violins += tune(chords, part.violins, start)
        bars += len(roots)

    kit = dict(kick=drum(50, 0.09, 0.9), tick=noise(0.05).highpass(7000).decay(0.012), tom=drum(85, 0.12, 0.4),
               snare=noise(0.25).highpass(1100).decay(0.045) * 0.8 + sine(slide(260, 175, over=0.03), 0.15).decay(0.03))
    middle = score(beat, bass, growl) * 0.42
    for name, at, loudness in beats:
        middle.mix(kit[name], at * beat, loudness)
    ears = stage((middle, 0),
                 (score(beat, bed, lambda note, seconds: strings(note, seconds, 1500)), -0.7),
                 (score(beat, horns, lambda note, seconds: brass(note, seconds, 0.8, 0.04)) * 0.55, 0.6),
                 (score(beat, violins, lambda note, seconds: strings(note, seconds, 2600)) * 0.75, -0.5))
    return [ear.room(0.5, 0.18, 0.5, size).wrap(bars * 4 * beat).drive(0.7) for ear, size in zip(ears, (1, 1.1))]


def drums(pattern, bar, bars):
    """The drums in one bar, each as (drum, beat, loudness)."""
    if pattern == "half":
        return [("kick", 0, 0.7), ("snare", 2, 0.3)] + [("tick", i, 0.12) for i in range(4)]
    if pattern == "toms":
        return [("kick", 0, 0.8)] + [("tom", at, loudness) for at, loudness in
                                     ((0, 0.5), (0.75, 0.3), (1.5, 0.4), (2, 0.5), (2.75, 0.3), (3, 0.45), (3.5, 0.4))]
    if pattern == "roll":  # becomes louder until the end of the part
        swell = (bar + 1) / bars
        return [("kick", i, 0.6) for i in range(4)] + \
            [("snare", i / 4, swell * (0.09 if i % 4 else 0.24)) for i in range(16)]
    fill = [("tom", 2.5 + i * 0.25, 0.3 + 0.07 * i) for i in range(6)] if bar % 4 == 3 else []
    return [("kick", at, 0.75) for at in (0, 1.5, 2.5)] + [("snare", at, 0.45) for at in (1, 3)] + \
        [("tick", i / 2, 0.16 if i % 2 else 0.09) for i in range(8)] + fill


# ---- Skills that mark enemies, stay in the air or wait for somebody

@sound("Skill/Discharge", -16)
def _():
    bolt = noise(0.5).lowpass(slide(7000, 300, over=0.35)).decay(0.07) * 1.5 + saw(slide(900, 60, over=0.2), 0.3).lowpass(2600).decay(0.06)
    return (bolt + crackle(0.5, 26, 3600) * 0.5).room(0.5, 0.3)


@sound("Skill/Gas", -24)
def _():
    return noise(1.6).bandpass(path((0, 3800), (0.3, 2600), (1.6, 1700)), 1.2).wobble(17, 0.3).shape((0, 0), (0.05, 1), (0.6, 0.5), (1.6, 0))


@sound("Skill/Starfall", -20)
def _():
    glints = sum((ring((f, 0.6, 0.25), (f * 2, 0.2, 0.12)).at(i * 0.07) for i, f in enumerate((2093, 1760, 1397, 1175, 880))), sine(300, 0.2) * 0)
    return (glints + ghostly(1500, 420, 0.6) * 0.3).room(0.9, 0.45)


@sound("Skill/Harp", -22)
def _():
    return sum((pluck(f, 0.9).at(i * 0.05) * 0.7 for i, f in enumerate((523, 659, 784, 988, 1175, 1319))), sine(300, 0.2) * 0).room(0.8, 0.4)


@sound("Skill/LoveShot", -24)
def _():
    return pluck(880, 0.25) * 0.7 + noise(0.12).bandpass(slide(4200, 1500, over=0.1), 3).decay(0.03)


@sound("Skill/China", -21)
def _():
    return sum((ring((f, 1, 0.14), (f * 2.7, 0.5, 0.06)).at(t) for f, t in ((1661, 0), (2217, 0.05), (2794, 0.11), (1976, 0.2))), sine(300, 0.2) * 0).room(0.5, 0.35)


@sound("Skill/Cube", -21)
def _():
    steps = sum((pulse(f, 0.07, 0.25).lowpass(2800).decay(0.03).at(i * 0.055) for i, f in enumerate((220, 330, 440, 660, 880, 660))), saw(110, 0.5) * 0)
    return (steps + sine(slide(60, 120, over=0.4), 0.5).decay(0.15, attack=0.05)).room(0.3)


@sound("Skill/Thunder", -15)
def _():
    return (noise(1.3).lowpass(slide(2200, 120, over=0.9)).decay(0.25) * 1.6 + sine(slide(95, 34, over=0.4), 1).decay(0.25) + crackle(0.5, 18, 2600) * 0.5).drive(1.6).room(0.9, 0.4)


@sound("Skill/Grasp", -17)
def _():
    ground = noise(1.1).lowpass(slide(300, 900, over=0.8)).wobble(14, 0.6).shape((0, 0), (0.3, 1), (0.8, 0.7), (1.1, 0)) * 1.8
    return (ground + saw(path((0, 52), (0.5, 74), (1.1, 46)), 1.1).lowpass(420).shape((0, 0), (0.2, 1), (1.1, 0))).room(0.6, 0.4)


@sound("Skill/Flare", -19)
def _():
    return noise(1.1).bandpass(path((0, 400), (0.16, 1900), (1.1, 500)), 1).shape((0, 0), (0.1, 1), (0.4, 0.5), (1.1, 0)) * 1.4 + crackle(0.9, 30, 2300) * 0.4


@sound("Skill/Squash", -17)
def _():
    return sine(slide(130, 42, over=0.14), 0.4).decay(0.08) * 1.4 + squelch(0.3) * 0.8 + click(520, 0.03) * 0.4


@sound("Skill/Moon", -22)
def _():
    return ring((392, 1, 1), (587, 0.7, 0.9), (784, 0.5, 0.8), (1175, 0.25, 0.5)).shape((0, 0), (0.12, 1), (1.6, 0.5), (2, 0)).room(1.3, 0.6)


@sound("Skill/Jack", -20)
def _():
    crank = sum((pluck(f, 0.18).at(i * 0.11) * 0.8 for i, f in enumerate((784, 988, 1175, 988))), sine(300, 0.2) * 0)
    spring = sine(lambda t: 420 + 180 * math.sin(60 * t) * math.exp(-5 * t), 0.8).shape((0, 0), (0.02, 1), (0.8, 0)).at(0.46)
    return (crank + spring + voice(0.7, slide(520, 300, over=0.7), "a", rough=0.4).at(0.55) * 0.5).room(0.4)


@sound("Skill/Mark", -25)
def _():
    return ring((1319, 0.8, 0.09), (1976, 0.5, 0.07)) + click(2600, 0.006) * 0.2


# ---- Skills of gun skins

def ghostly(start, end, seconds):
    """A ghostly voice that slides from one pitch to another."""
    voice = sine(slide(start, end, over=seconds), seconds) + sine(slide(start * 1.5, end * 1.52, over=seconds), seconds) * 0.4
    return (voice.wobble(9, 0.5) + noise(seconds).bandpass(slide(start * 2, end * 2, over=seconds), 4) * 0.8).shape(
        (0, 0), (0.08, 1), (seconds * 0.6, 0.7), (seconds, 0))


@sound("Skill/Spirit", -22)
def _():
    return ghostly(900, 420, 0.9).room(0.8, 0.4)


@sound("Skill/Swell", -22)
def _():
    return (ghostly(130, 420, 2.1) + saw(slide(65, 210, over=2), 2.1).lowpass(700).shape((0, 0), (2, 0.7), (2.1, 0))).room(0.4)


@sound("Skill/Lift", -20)
def _():
    return (saw(slide(50, 190, over=1.6), 2.2).lowpass(480, 3).wobble(slide(4, 13, over=1.6), 0.6).shape((0, 0), (0.2, 1), (1.7, 0.8), (2.2, 0))
            + ghostly(300, 900, 1.8) * 0.2).room(0.5)


@sound("Skill/Slam", -13)
def _():
    boom = sine(slide(120, 34, over=0.25), 0.8).decay(0.16, attack=0.001)
    return (boom + noise(0.5).lowpass(slide(2600, 160, over=0.3)).decay(0.08) * 1.4).drive(2).room(0.5, 0.3)


@sound("Skill/Halo", -22)
def _():
    return ring((523, 1, 0.8), (784, 0.8, 0.7), (1046, 0.6, 0.6), (1568, 0.4, 0.5)).room(1.1, 0.5)


@sound("Skill/FireDrop", -23)
def _():
    fall = noise(0.3).bandpass(slide(3200, 900, over=0.3), 3).shape((0, 0), (0.05, 1), (0.3, 0.3))
    return fall + noise(0.35).lowpass(slide(1800, 200, over=0.25)).decay(0.07).at(0.26) * 1.6


@sound("Skill/Zone", -19)
def _():
    return (sine(slide(220, 55, over=0.9), 1.6).decay(0.5, attack=0.02) + ghostly(1200, 300, 1.2) * 0.3).room(1.2, 0.5, size=1.5)


@sound("Skill/Horn", -20)
def _():
    return (saw(174, 0.7) + saw(220, 0.7) * 0.7).lowpass(1300).shape((0, 0), (0.05, 1), (0.55, 0.9), (0.7, 0)).room(0.5)


@sound("Skill/Paw", -22)
def _():
    return (sine(path((0, 620), (0.12, 880), (0.35, 480)), 0.4) + saw(path((0, 620), (0.12, 880), (0.35, 480)), 0.4).lowpass(2400) * 0.3).shape(
        (0, 0), (0.05, 1), (0.3, 0.7), (0.4, 0))


@sound("Skill/Clamp", -16)
def _():
    return (click(900, 0.05) + click(640, 0.04).at(0.03)).room(0.2) + sum((click(2900, 0.006).at(0.35 + i * 0.25) * 0.5 for i in range(6)), click(2900) * 0)


@sound("Skill/Firework", -20)
def _():
    climb = ghostly(700, 2100, 0.8) * 0.8
    return climb + noise(0.5).highpass(1500).decay(0.02) * 0.2


@sound("Skill/Crackle", -16)
def _():
    burst = noise(0.6).lowpass(slide(5000, 400, over=0.3)).decay(0.08) * 1.4
    for i in range(26):
        burst += (noise(0.02).highpass(2500).decay(0.004) * random.uniform(0.3, 1)).at(0.15 + random.random() * 0.9)
    return burst.room(0.6, 0.3)


@sound("Skill/Stars", -30, loop=True)
def _():
    bells = sum((ring((2093 * f, 1, 0.12)).at(t) for f, t in ((1, 0), (1.19, 0.25), (1.33, 0.5), (1.19, 0.75))), ring((2093, 0, 0.1)))
    return bells.wrap(1)


@sound("Skill/Chains", -20)
def _():
    return sum((click(random.uniform(1500, 2900), 0.02).at(i * 0.035) * random.uniform(0.4, 1) for i in range(14)), click(2200)).room(0.3)


@sound("Skill/Splash", -22)
def _():
    return noise(0.5).bandpass(slide(500, 2200, over=0.3), 1).shape((0, 0), (0.03, 1), (0.15, 0.6), (0.5, 0)) + sine(slide(160, 60, over=0.15), 0.3).decay(0.06)


@sound("Skill/Scythe", -18)
def _():
    cut = noise(0.5).bandpass(path((0, 700), (0.16, 4200), (0.4, 900)), 3).shape((0, 0), (0.14, 1), (0.3, 0.3), (0.5, 0))
    return (cut + ring((1870, 0.3, 0.3), (2790, 0.2, 0.25)).at(0.12)).room(0.6, 0.4)


@sound("Skill/Heartbeat", -18)
def _():
    beat = sine(slide(90, 45, over=0.12), 0.2).decay(0.05, attack=0.002)
    return beat + beat.at(0.16) * 0.7 + noise(0.3).lowpass(900).decay(0.05).at(0.16)


@sound("Skill/Cards", -22)
def _():
    return sum((noise(0.03).bandpass(random.uniform(1800, 3600), 1.5).decay(0.008).at(i * 0.03) for i in range(16)), noise(0.02) * 0).room(0.2)


@sound("Skill/Storm", -20)
def _():
    return (noise(4).bandpass(path((0, 250), (0.8, 700), (2, 480), (3, 760), (4, 200)), 2).wobble(5, 0.4).shape((0, 0), (0.4, 1), (3.2, 0.9), (4, 0))
            + noise(4).lowpass(160).shape((0, 0), (0.5, 1), (3.2, 1), (4, 0)) * 2)


@sound("Skill/Arrow", -26)
def _():
    return noise(0.25).bandpass(slide(4200, 1400, over=0.2), 4).shape((0, 0), (0.04, 1), (0.25, 0)) + sine(slide(300, 120, over=0.05), 0.1).decay(0.02).at(0.2)


@sound("Skill/Whistle", -24)
def _():
    return sine(slide(1900, 500, over=0.9), 0.9).wobble(7, 0.2).shape((0, 0), (0.1, 0.6), (0.8, 1), (0.9, 0)).room(0.4)


@sound("Skill/MineRise", -20)
def _():
    return (saw(slide(90, 210, over=0.3), 0.35).lowpass(900).shape((0, 0), (0.03, 1), (0.3, 0.8), (0.35, 0)) + click(1300, 0.03).at(0.32) * 1.5).room(0.2)


@sound("Skill/Saw", -25, loop=True)
def _():
    blade = saw(310, 1.2).bandpass(1900, 3) + noise(1.2).bandpass(4200, 5) * 0.6
    return blade.wobble(20, 0.5).blend(1, 0.2)


@sound("Skill/Throw", -20)
def _():
    return whoosh(500, 2600, 0.35) + ring((1760, 0.4, 0.2)) * 0.4


@sound("Skill/Void", -16)
def _():
    return (sine(slide(90, 38, over=1.2), 1.6).shape((0, 0), (0.1, 1), (1.2, 0.7), (1.6, 0)) + ghostly(380, 120, 1.4) * 0.7).room(1, 0.5)


@sound("Skill/Bubble", -22)
def _():
    return sum((sine(slide(f, f * 2.4, over=0.06), 0.09).decay(0.03).at(t) for f, t in ((420, 0), (560, 0.05), (760, 0.12))), sine(300, 0.3) * 0)


@sound("Skill/Wind", -20)
def _():
    gust = noise(2.2).bandpass(path((0, 300), (0.5, 1500), (2.2, 500)), 2.5)
    return gust.shape((0, 0), (0.4, 1), (1.4, 0.6), (2.2, 0)).room(0.6)


@sound("Skill/Frost", -22)
def _():
    return ring((2637, 0.5, 0.3), (3520, 0.4, 0.25), (4186, 0.3, 0.2)).room(0.6, 0.4) + noise(0.5).highpass(5000).decay(0.06) * 0.5


@sound("Skill/Whirl", -22, loop=True)
def _():
    return noise(2.4).bandpass(path((0, 420), (0.6, 900), (1.2, 420), (1.8, 900), (2.4, 420)), 2.5).wrap(2)


@sound("Skill/Sting", -22)
def _():
    return click(2400, 0.02) + saw(slide(900, 300, over=0.12), 0.16).lowpass(2600).decay(0.05)


@sound("Skill/Web", -20)
def _():
    return whoosh(2400, 600, 0.3) + noise(0.4).lowpass(slide(2600, 300, over=0.3)).decay(0.07).at(0.18) * 1.5


@sound("Skill/Ship", -17)
def _():
    creak = saw(path((0, 70), (0.7, 96), (1.6, 62)), 1.8).bandpass(520, 5).wobble(13, 0.7) * 1.4
    return (creak + ghostly(220, 147, 1.9)).room(1.2, 0.5)


@sound("Skill/Angel", -22)
def _():
    choir = sum((ghostly(f * 0.98, f, 2) * 0.5 for f in (523, 659, 784)), ghostly(1046, 1046, 2) * 0.2)
    return choir.room(1.6, 0.6)


@sound("Skill/Hologram", -21)
def _():
    return sum((saw(f, 0.09).lowpass(3000).decay(0.04).at(i * 0.06) for i, f in enumerate((330, 494, 659, 988, 1319))), saw(220, 0.5) * 0).room(0.3)


# ---- Creatures that skills summon, and the things that they drop

@sound("Skill/Monkey", -20)
def _():
    calls = sum((saw(path((0, 520), (0.05, 940), (0.12, 600)), 0.13).bandpass(1500, 2).shape((0, 0), (0.02, 1), (0.1, 0.7), (0.13, 0)).at(i * 0.15)
                 for i in range(4)), saw(500, 0.7) * 0)
    return calls.room(0.5, 0.3) + whoosh(400, 1800, 0.5) * 0.6


@sound("Skill/StaffHit", -20)
def _():
    return click(720, 0.05) * 0.8 + noise(0.2).lowpass(slide(2400, 300, over=0.1)).decay(0.03) * 1.4


@sound("Skill/Staff", -24, loop=True)
def _():
    return noise(1.2).bandpass(path((0, 500), (0.15, 1500), (0.3, 500), (0.45, 1500), (0.6, 500), (0.75, 1500), (0.9, 500), (1.05, 1500), (1.2, 500)), 2.5).wrap(1)


@sound("Skill/Gong", -17)
def _():
    return ring((196, 1, 1.1), (293, 0.7, 0.9), (417, 0.6, 0.7), (655, 0.4, 0.4), (1010, 0.3, 0.2)).room(1.2, 0.4) + whoosh(300, 2400, 0.4)


@sound("Skill/WarCry", -22)
def _():
    cry = saw(path((0, 330), (0.1, 520), (0.5, 490), (0.7, 300)), 0.75).bandpass(1100, 1.5).wobble(11, 0.7)
    return (cry.shape((0, 0), (0.06, 1), (0.55, 0.8), (0.75, 0)) + ghostly(660, 990, 0.7) * 0.3).room(0.7, 0.4)


@sound("Skill/Tomahawk", -22)
def _():
    return noise(0.16).lowpass(slide(3200, 500, over=0.08)).decay(0.025) * 1.5 + ring((1240, 0.4, 0.08), (1980, 0.2, 0.05))


@sound("Skill/Hiss", -20)
def _():
    hiss = noise(1.3).highpass(2600).wobble(23, 0.3).shape((0, 0), (0.3, 0.5), (0.7, 1), (1.3, 0))
    return hiss * 0.7 + noise(1).lowpass(180).shape((0, 0), (0.2, 1), (1, 0)) * 2


@sound("Skill/Gaze", -23)
def _():
    return (ghostly(220, 880, 1) * 0.8 + sum((ring((1760 + 220 * i, 0.4, 0.3)).at(0.95 + i * 0.04) for i in range(4)), ring((1760, 0, 0.1)))).room(0.8, 0.4)


@sound("Skill/SwordFalls", -18)
def _():
    return whoosh(2600, 500, 0.48) + (ring((880, 0.8, 0.5), (1320, 0.5, 0.4), (2210, 0.3, 0.2)) + noise(0.3).lowpass(500).decay(0.06) * 1.6).at(0.48)


@sound("Skill/Lion", -12)
def _():
    throat = saw(path((0, 70), (0.3, 128), (0.8, 112), (1.5, 58)), 1.6).drive(2).bandpass(420, 1) + noise(1.6).bandpass(700, 1.2) * 0.8
    return throat.wobble(27, 0.5).shape((0, 0), (0.15, 1), (0.9, 0.9), (1.6, 0)).at(0.9).room(1.1, 0.4)


@sound("Skill/Crypt", -20)
def _():
    bubbles = sum((sine(slide(f := random.uniform(120, 330), f * 1.9, over=0.08), 0.11).decay(0.04).at(random.random() * 4) for _ in range(34)), sine(100, 4.4) * 0)
    return (bubbles + ghostly(165, 110, 4.2) * 0.7).room(1, 0.5)


@sound("Skill/Plague", -19)
def _():
    chains = sum((click(random.uniform(900, 2100), 0.03).at(0.12 + i * 0.04) * random.uniform(0.4, 1) for i in range(12)), click(900) * 0)
    fizz = noise(2.5).bandpass(slide(700, 2600, over=2.4), 2).wobble(17, 0.6).shape((0, 0), (0.4, 0.4), (2.3, 1), (2.5, 0))
    return chains + sine(slide(110, 40, over=0.2), 0.4).decay(0.1).at(0.1) * 2 + fizz * 0.5


@sound("Skill/Coins", -22)
def _():
    fall = sine(slide(140, 50, over=0.15), 0.3).decay(0.08) * 2
    return fall + sum((ring((random.uniform(2600, 5200), 0.5, 0.06)).at(random.random() ** 1.5 * 0.9) for _ in range(26)), ring((3000, 0, 0.1)))


@sound("Skill/Maelstrom", -18)
def _():
    sea = noise(5).bandpass(path((0, 300), (0.4, 1500), (1.5, 600), (2.5, 1000), (3.5, 600), (4.6, 1400), (5, 300)), 1.5)
    return sea.shape((0, 0), (0.15, 1), (1, 0.6), (4.6, 0.9), (5, 0)) + saw(path((0, 50), (0.3, 86), (1.1, 44)), 1.2).lowpass(420).shape((0, 0), (0.1, 1), (1.2, 0)) * 1.2


@sound("Skill/Dolphins", -20)
def _():
    calls = sum((sine(path((0, 2200), (0.08, 3400), (0.17, 2500)), 0.18).wobble(38, 0.6).shape((0, 0), (0.03, 1), (0.18, 0)).at(t) for t in (0.5, 0.75, 1.1)), sine(2000, 1.3) * 0)
    return calls * 0.5 + (noise(0.7).bandpass(slide(600, 2400, over=0.3), 1).decay(0.18) * 1.4).at(1.84)


@sound("Skill/Dive", -18)
def _():
    engine = saw(slide(420, 780, over=2.6), 3).bandpass(slide(700, 1900, over=2.6), 2) + noise(3).bandpass(slide(500, 1700, over=2.6), 2)
    return engine.wobble(31, 0.4).shape((0, 0), (0.6, 0.3), (2.4, 1), (3, 0))


@sound("Skill/Blades", -20)
def _():
    return sum((whoosh(900, 4600, 0.2).at(i * 0.2) * random.uniform(0.7, 1) + ring((random.uniform(2400, 3600), 0.12, 0.1)).at(i * 0.2 + 0.06) for i in range(20)), noise(0.1) * 0)


@sound("Skill/NewYear", -20)
def _():
    chimes = sum((ring((f, 0.8, 0.7), (f * 2.01, 0.3, 0.4)).at(i * 0.8) for i, f in enumerate((523, 659, 784, 1046))), ring((523, 0, 0.1)))
    pops = sum((noise(0.3).highpass(1400).decay(0.03).at(0.12 + i * 0.8) * 0.6 for i in range(4)), noise(0.1) * 0)
    return (chimes + pops).room(1, 0.4)


@sound("Skill/BulletRain", -20, loop=True)
def _():
    shots = sum((noise(0.06).bandpass(random.uniform(900, 3200), 1.2).decay(0.012).at(random.random() * 0.9) * random.uniform(0.5, 1) for _ in range(30)), noise(1) * 0.05)
    return shots.wrap(0.9)


@sound("Skill/Pulse", -19)
def _():
    beats = sum((sine(slide(520, 130, over=0.18), 0.24).decay(0.08, attack=0.004).at(i * 0.25) for i in range(16)), sine(100, 4.2) * 0)
    return beats + saw(98, 4.1).bandpass(900, 3).shape((0, 0), (0.1, 1), (3.9, 1), (4.1, 0)) * 0.3


@sound("Skill/Prisma", -24)
def _():
    return sum((ring((f, 0.6, 0.35)).at(i * 0.06) for i, f in enumerate((1568, 1976, 2349, 3136))), ring((1568, 0, 0.1))).room(0.7, 0.4)

# ---- Skills that throw, drop or place things

@sound("Skill/StarLands", -18)
def _():
    fall = ghostly(1900, 260, 0.8) + noise(0.8).bandpass(slide(4200, 700, over=0.8), 2).shape((0, 0), (0.7, 1), (0.8, 0)) * 0.8
    return (fall + thud(110, 0.6).at(0.75) * 1.2 + ring((1568, 0.3, 0.3), (2093, 0.2, 0.3)).at(0.76)).room(0.7, 0.4)


@sound("Skill/AxeWhirl", -22, loop=True)
def _():
    return noise(0.5).bandpass(path((0, 500), (0.12, 1900), (0.25, 500), (0.37, 1700), (0.5, 500)), 3).wobble(4, 0.8).wrap(0.5)


@sound("Skill/AxeSwing", -17)
def _():
    return (whoosh(500, 3200, 0.3) + ring((980, 0.5, 0.25), (1510, 0.4, 0.2), (2630, 0.2, 0.12)).at(0.16)).room(0.4, 0.3)


@sound("Skill/Knives", -24, loop=True)
def _():
    blades = sum((whoosh(1500, 5200, 0.3).at(i * 0.2) for i in range(3)), noise(0.1) * 0)
    return (blades + sum((click(near(3900), 0.03).at(0.08 + i * 0.2) * 0.25 for i in range(3)), click(3900) * 0)).wrap(0.6)


@sound("Skill/Rockfall", -19)
def _():
    pebbles = sum((click(random.uniform(500, 1300), 0.01).at(0.5 + random.random() * 0.5) * random.uniform(0.1, 0.4) for _ in range(9)), click(700) * 0)
    return whoosh(900, 200, 0.45) * 0.6 + thud(95, 0.6).at(0.42) * 1.4 + pebbles


@sound("Skill/Rift", -19)
def _():
    tear = saw(slide(60, 150, over=0.7), 1.3).bandpass(slide(300, 1600, over=0.6), 2).wobble(17, 0.7).shape((0, 0), (0.1, 1), (0.7, 0.7), (1.3, 0))
    return (tear + ghostly(240, 480, 1.3) * 0.5 + crackle(0.9, 30, 1900) * 0.3).room(0.9, 0.5)


@sound("Skill/Devil", -16)
def _():
    laugh = sum((giant(0.42, 150 - 9 * i, "ua").at(i * 0.34) for i in range(4)), noise(0.1) * 0)
    return (laugh + sine(slide(40, 80, over=0.6), 1.4).shape((0, 0), (0.4, 1), (1.4, 0))).room(1.1, 0.5, size=1.4)


@sound("Skill/Dragon", -17)
def _():
    return (giant(1.1, 210, "oae") + noise(1.3).bandpass(slide(500, 1800, over=0.9), 1).shape((0, 0), (0.3, 0.5), (0.8, 0.8), (1.3, 0))).room(0.8, 0.4)


@sound("Skill/Dread", -21)
def _():
    return (ghostly(311, 196, 1.2) + ghostly(330, 185, 1.2) * 0.8 + noise(1).lowpass(500).shape((0, 0), (0.2, 1), (1, 0)) * 0.6).room(1, 0.5)


@sound("Skill/Nova", -19)
def _():
    growth = sum((ring((random.uniform(2200, 5200), 0.4, 0.06)).at(0.055 * i) for i in range(23)), ring((2637, 0.4, 0.2)))
    return (growth + whoosh(400, 4200, 1.3) * 0.7 + thud(120, 0.5).at(1.25) + noise(0.2).highpass(4200).decay(0.05).at(1.26)).room(0.8, 0.4)


@sound("Skill/Maracas", -23)
def _():
    shakes = sum((noise(0.05).bandpass(5200, 1.5).decay(0.015, attack=0.008).at(t) * v for t, v in ((0, 1), (0.14, 0.5), (0.21, 0.7), (0.35, 1))),
        noise(0.1) * 0)
    return shakes + sine(slide(740, 990, over=0.3), 0.45).wobble(8, 0.4).shape((0, 0), (0.1, 0.2), (0.45, 0))


@sound("Skill/Dawn", -20)
def _():
    chord = sum((ghostly(f * 0.94, f, 1.6) * 0.6 for f in (262, 330, 392)), ghostly(523, 523, 1.6) * 0.3)
    return (chord + noise(1.6).lowpass(900).shape((0, 0), (0.9, 0.7), (1.6, 0))).room(1, 0.5)


@sound("Skill/Bats", -24)
def _():
    wings = sum((noise(0.06).lowpass(1400).decay(0.016, attack=0.01).at(i * 0.07) for i in range(6)), noise(0.1) * 0)
    return wings + sum((sine(slide(4600, 3600, over=0.04), 0.05).decay(0.02).at(t) * 0.3 for t in (0.05, 0.13, 0.29)), sine(4000, 0.05) * 0)


@sound("Skill/Sprout", -20)
def _():
    vines = saw(path((0, 60), (0.5, 130), (0.8, 90)), 0.9).bandpass(700, 4).wobble(21, 0.8).shape((0, 0), (0.1, 1), (0.9, 0))
    return vines + squelch(0.2) * 0.8 + sum((squelch(0.08).at(0.3 + i * 0.13) * 0.5 for i in range(4)), noise(0.1) * 0)


@sound("Skill/CardDrop", -21)
def _():
    flutter = noise(0.45).bandpass(2600, 1.2).wobble(slide(24, 60, over=0.4), 0.9).shape((0, 0.2), (0.4, 0.8), (0.45, 0))
    return flutter + noise(0.06).bandpass(1500, 1).decay(0.012).at(0.45) * 2.4 + thud(150, 0.3).at(0.45) * 0.6


@sound("Skill/PhoenixCry", -19)
def _():
    cry = path((0, 700), (0.12, 1500), (0.4, 1250), (1, 620))
    call = (saw(cry, 1) + sine(cry, 1)).lowpass(3600).wobble(23, 0.4).shape((0, 0), (0.08, 1), (0.5, 0.8), (1, 0))
    return (call + noise(1.2).lowpass(slide(1900, 500, over=1.2)).shape((0, 0), (0.3, 0.9), (1.2, 0))).room(0.9, 0.5)


@sound("Skill/FlakeFall", -25)
def _():
    return (ring((3136, 0.5, 0.2), (4699, 0.3, 0.15)) + noise(0.4).highpass(5200).shape((0, 0), (0.2, 0.4), (0.4, 0))).room(0.5, 0.4)


@sound("Skill/Kick", -17)
def _():
    return thud(210, 0.25) + noise(0.05).bandpass(1300, 1).decay(0.01) * 1.5 + ring((430, 0.4, 0.05))


@sound("Skill/Prism", -21)
def _():
    glass = sum((ring((f, 0.5, 0.35)).at(0.07 * i) for i, f in enumerate((1319, 1661, 1976, 2637))), ring((659, 0.4, 0.5)))
    return (glass + zap(500, 1500, 0.5) * 0.2).room(0.8, 0.4)


# ---- Cards and boxes

def whoosh(start, end, seconds):
    return noise(seconds).bandpass(slide(start, end, over=seconds), 1.5).shape((0, 0), (seconds * 0.3, 1), (seconds, 0))


def thud(pitch, seconds):
    return sine(slide(pitch, pitch * 0.35, over=seconds * 0.5), seconds).decay(seconds * 0.25) + noise(seconds).lowpass(600).decay(seconds * 0.15)


def rising_notes(pitches, step, decay=0.2):
    return sum((ring((pitch, 1, decay), (pitch * 2, 0.3, decay / 2)).at(i * step) for i, pitch in enumerate(pitches[1:], 1)),
               ring((pitches[0], 1, decay)))


for name, loudness, recipe in (
        ("Throw", -22, lambda: whoosh(400, 1800, 0.45)),
        ("FireWall", -17, lambda: thud(120, 0.6) + noise(2.6).lowpass(900).wobble(9, 0.4).shape((0, 0), (0.15, 1), (1.8, 0.6), (2.6, 0))),
        ("FireOut", -26, lambda: whoosh(1400, 300, 1.2)),
        ("Gravity", -17, lambda: saw(slide(260, 45, over=0.7), 2).lowpass(500, 3).wobble(7, 0.6).shape((0, 0), (0.05, 1), (2, 0))),
        ("Zap", -20, lambda: (saw(slide(900, 110, over=0.15), 0.7) + noise(0.7).highpass(2500) * 0.6).wobble(38, 0.9).decay(0.2)),
        ("Strike", -17, lambda: (sine(slide(2600, 300, over=0.12), 0.14) * 0.4 + thud(160, 0.7).at(0.1)).room(0.5)),
        ("Beam", -22, lambda: pulse(slide(1500, 350, over=0.25), 0.3).lowpass(3500).decay(0.09)),
        ("Burst", -17, lambda: thud(190, 0.6) + noise(0.4).bandpass(slide(1600, 250, over=0.3), 3).decay(0.1) * 3),
        ("Rocket", -23, lambda: whoosh(2800, 900, 0.7) + sine(slide(1700, 800, over=0.7), 0.7).decay(0.3, attack=0.1) * 0.1),
        ("Push", -19, lambda: thud(90, 0.5) + whoosh(250, 900, 0.4) * 2),
        ("Dodge", -23, lambda: whoosh(2200, 600, 0.22)),
        ("Heal", -25, lambda: rising_notes((659, 880), 0.09)),
        ("Boost", -25, lambda: rising_notes((523, 784, 1047), 0.05, 0.08)),
        ("FirstBullet", -20, lambda: thud(220, 0.3) + ring((1320, 0.4, 0.08))),
        ("Ice", -24, lambda: rising_notes((3136, 2349, 2794, 3520), 0.04, 0.1).room(0.4)),
        ("Revive", -19, lambda: (thud(70, 0.5) + rising_notes((262, 330, 392, 523, 659, 784), 0.35, 0.4).at(0.3) * 0.4).room(0.8)),
        ("BoxDrop", -12, lambda: thud(130, 0.4) + click(700, 0.03).at(0.02) * 0.4),
        ("BoxOpen", -12, lambda: (click(900, 0.02) + thud(170, 0.3).at(0.2) + rising_notes((523, 659, 784, 1047, 1319), 0.06).at(0.22) * 0.4).room(0.5)),
        ("Appear", -16, lambda: whoosh(1200, 3500, 0.12) + rising_notes((988, 1319), 0.07, 0.15).at(0.05) * 0.4),
        ("Tick", -20, lambda: click(1500)),
        ("Spin", -18, lambda: sum((click(1500).at(1.15 * (1 - math.sqrt(1 - i / 20))) for i in range(1, 21)), click(1500)))):
    sound(f"Cards/{name}", loudness)(recipe)


# ---- Bosses, with deeper voices and heavier steps than others

def giant(seconds, top, mouth, rough=0.8):
    pitch = path((0, top * 0.7), (seconds * 0.25, top), (seconds * 0.7, top * 0.92), (seconds, top * 0.5))
    call = voice(seconds, pitch, mouth, rough, 0.35).shape((0, 0), (0.08, 1), (seconds * 0.75, 0.9), (seconds, 0))
    return (call + sine(pitch, seconds).shape((0, 0), (0.1, 0.6), (seconds, 0))).drive(1.6).room(1.1, 0.45)


def blow(pitch, seconds=0.7):
    return (thud(pitch, seconds) * 1.4 + noise(0.5).lowpass(slide(1800, 200, over=0.3)).decay(0.09)).drive(1.8).room(0.5, 0.3)


for name, loudness, recipe in (
        ("Howl", -9, lambda: giant(2.2, 62, "uaoau")),
        ("Roar", -9, lambda: giant(1.6, 78, "oaea")),
        ("Step", -13, lambda: blow(48, 0.6)),
        ("Blow", -10, lambda: blow(70)),
        ("Slam", -7, lambda: (blow(44, 1.1) + noise(0.9).lowpass(700).decay(0.25).at(0.05)).room(0.9, 0.4)),
        ("Stagger", -11, lambda: giant(0.8, 96, "aou", 0.9) + blow(90) * 0.5),
        ("Knife", -15, lambda: whoosh(900, 3800, 0.4) + ring((2350, 0.6, 0.25), (3710, 0.4, 0.2)).at(0.22) * 0.4),
        ("ArmLost", -12, lambda: blow(110, 0.4) + noise(0.5).bandpass(900, 1.2).decay(0.12)),
        ("Claw", -15, lambda: whoosh(1400, 4200, 0.28) + click(1900, 0.04).at(0.16) * 0.4),
        ("Charge", -15, lambda: (saw(slide(46, 190, over=4), 4.2).lowpass(slide(300, 2200, over=4)).wobble(slide(6, 22, over=4), 0.5).shape((0, 0), (0.3, 0.4), (4, 1), (4.2, 0)) + whoosh(200, 2600, 4) * 0.6).drive(1.6)),
        ("Wings", -10, lambda: giant(1.9, 210, "eaeoe", 0.6))):
    sound(f"Boss/{name}", loudness)(recipe)


# ---- Warriors, weather, gods and pets that skills bring into the fight

def strum(notes, seconds=0.9):
    return (sum((pluck(note, seconds, 0.9).at(i * 0.012) for i, note in enumerate(notes[1:], 1)), pluck(notes[0], seconds, 0.9))).drive(6) * 0.5


def thunder(seconds):
    return noise(0.12).highpass(1500).decay(0.03) + noise(seconds).lowpass(slide(900, 120, over=seconds)).wobble(13, 0.6).decay(seconds * 0.28) * 2.5


def ticks(count, step, pitch):
    return sum((click(pitch if i % 2 else pitch * 1.25, 0.012).at(i * step) for i in range(1, count)), click(pitch * 1.25, 0.012))


def bubbling(seconds, count, low, high):
    return sum((sine(slide(f := random.uniform(low, high), f * 2, over=0.09), 0.13).decay(0.04).at(random.random() * (seconds - 0.2)) for _ in range(count)),
               noise(seconds).lowpass(260).shape((0, 0), (0.1, 1), (seconds * 0.8, 0.8), (seconds, 0)))


for name, loudness, recipe in (
        ("WolfHowl", -19, lambda: (saw(path((0, 240), (0.35, 520), (1.2, 500), (1.9, 330)), 1.9).bandpass(900, 1.3) + ghostly(480, 520, 1.9) * 0.4).shape(
            (0, 0), (0.25, 1), (1.3, 0.8), (1.9, 0)).room(1, 0.5)),
        ("WolfSlash", -18, lambda: whoosh(900, 4600, 0.5) + whoosh(200, 900, 0.6) * 2 + ring((1480, 0.3, 0.2)).at(0.1)),
        ("SwordsFly", -22, lambda: sum((whoosh(1600, 4800, 0.3).at(i * 0.09) for i in range(1, 4)), whoosh(1600, 4800, 0.3)) + ring((2093, 0.3, 0.5), (3136, 0.2, 0.4)).at(0.1)),
        ("SwordCut", -22, lambda: noise(0.08).highpass(2600).decay(0.015) + ring((2637, 0.5, 0.12), (3951, 0.3, 0.08))),
        ("Mind", -20, lambda: (ghostly(110, 330, 1.5) + sine(slide(55, 82, over=1.5), 1.5).wobble(6, 0.5).shape((0, 0), (1.3, 1), (1.5, 0))).room(1, 0.5)),
        ("Curse", -19, lambda: thud(90, 0.5) + (giant(1.4, 120, "ou") + ghostly(196, 147, 1.4) * 0.6).room(0.8, 0.5)),
        ("StormCloud", -20, lambda: thunder(1.6) * 0.6 + noise(3).highpass(1800).shape((0, 0), (0.5, 1), (2.4, 0.8), (3, 0)) * 0.3),
        ("ThunderClap", -14, lambda: thunder(1.5)),
        ("Zap", -21, lambda: (saw(slide(1200, 160, over=0.12), 0.35) + noise(0.35).highpass(3000) * 0.7).wobble(44, 0.9).decay(0.09)),
        ("Thorns", -17, lambda: noise(0.35).bandpass(slide(500, 2600, over=0.2), 2).decay(0.08) * 2 + thud(140, 0.4) + pluck(330, 0.5, 0.7).at(0.05) * 0.6),
        ("MeteorFalls", -20, lambda: whoosh(2400, 240, 0.9) + noise(0.9).lowpass(500).shape((0, 0), (0.8, 1), (0.9, 0)) * 1.5),
        ("SkyGate", -23, lambda: (ghostly(330, 990, 0.7) + rising_notes((784, 1175, 1568), 0.08, 0.2) * 0.5).room(0.7, 0.4)),
        ("Riff1", -18, lambda: strum((110, 165, 220))),
        ("Riff2", -18, lambda: strum((131, 196, 262, 330))),
        ("Riff3", -18, lambda: strum((98, 147, 196, 233))),
        ("Chord", -15, lambda: strum((82, 123, 165, 247), 1.3) + thud(110, 0.6) + noise(0.4).highpass(3500).decay(0.12) * 0.5),
        ("PlasmaBall", -23, lambda: sine(slide(1400, 420, over=0.25), 0.3).wobble(30, 0.5).decay(0.1) + noise(0.2).bandpass(2400, 2).decay(0.05)),
        ("ClockTicks", -23, lambda: ticks(8, 0.156, 2100)),
        ("ClockBurst", -17, lambda: ticks(5, 0.03, 2600) * 0.5 + (thud(150, 0.5) + bell("C6", 0.2) * 0.6).at(0.12)),
        ("Stampede", -15, lambda: sum((thud(near(75, 0.2), 0.25).at(i * 0.11 + random.uniform(0, 0.04)) for i in range(1, 18)), thud(75, 0.25)) + giant(1.1, 140, "ao") * 0.6),
        ("CrystalBurst", -17, lambda: (sum((ring((random.uniform(1800, 4600), 0.5, 0.1)).at(random.random() * 0.25) for _ in range(14)), ring((2093, 0.6, 0.4))) + thud(170, 0.4)).room(0.6, 0.4)),
        ("CrystalAppears", -25, lambda: rising_notes((1568, 2093, 2637), 0.05, 0.25).room(0.6, 0.4)),
        ("FruitPops", -24, lambda: sine(slide(300, 900, over=0.06), 0.09).decay(0.03)),
        ("FruitBursts", -17, lambda: thud(160, 0.4) + noise(0.4).bandpass(slide(1800, 400, over=0.3), 1.2).decay(0.08) * 2.5),
        ("Boo", -22, lambda: ghostly(520, 340, 0.9).room(0.8, 0.5)),
        ("WhirlPool", -19, lambda: noise(4.5).bandpass(path((0, 400), (1, 1100), (2, 500), (3, 1200), (4.5, 400)), 1.2).shape((0, 0), (0.4, 1), (4, 0.8), (4.5, 0)) + bubbling(4.5, 26, 200, 500) * 0.5),
        ("Bomber", -16, lambda: (saw(path((0, 62), (2.2, 66), (4.5, 52)), 4.5) + saw(path((0, 64.5), (2.2, 69), (4.5, 54)), 4.5)).lowpass(600).shape((0, 0), (1.4, 1), (4.5, 0))),
        ("LavaBubbles", -20, lambda: bubbling(4.5, 40, 70, 190)),
        ("BusHorn", -16, lambda: (saw(311, 0.9) + saw(392, 0.9)).lowpass(1800).shape((0, 0), (0.03, 1), (0.8, 1), (0.9, 0)) * 0.5 + whoosh(2200, 300, 1.9) * 1.4),
        ("Crash", -11, lambda: thud(80, 0.9) * 1.5 + sum((click(random.uniform(500, 2400), 0.04).at(random.random() ** 2 * 0.9) for _ in range(22)), noise(0.6).lowpass(2200).decay(0.14) * 2)),
        ("SleighBells", -22, lambda: sum((ring((near(3100, 0.05), 0.5, 0.08), (near(4700, 0.05), 0.3, 0.06)).at(i * 0.125) for i in range(1, 14)), ring((3100, 0.5, 0.08)))),
        ("Ascension", -17, lambda: (rising_notes((523, 659, 784, 1047, 1319), 0.06, 0.5) * 0.6 + ghostly(523, 1047, 1.2) * 0.6 + thud(120, 0.4)).room(1, 0.5)),
        ("LavaRoar", -17, lambda: noise(1.6).lowpass(slide(1400, 300, over=1.4)).wobble(11, 0.5).shape((0, 0), (0.08, 1), (1.6, 0)) * 1.5 + thud(70, 0.7)),
        ("LavaOpens", -18, lambda: thud(95, 0.5) + bubbling(1.2, 16, 80, 220)),
        ("PumpkinLaughs", -19, lambda: repeated(lambda i: yap(0.15, 620 - 40 * i, "ea", 0.2), 6, 0.16)),
        ("Beep", -24, lambda: sine(1760, 0.09).shape((0, 0), (0.005, 1), (0.07, 1), (0.09, 0))),
        ("SpearThunder", -17, lambda: thunder(1) * 0.5 + sum((whoosh(near(3000), 500, 0.5).at(i * 0.08) for i in range(1, 9)), whoosh(3000, 500, 0.5))),
        ("SpearStrikes", -24, lambda: whoosh(3400, 900, 0.16) + (click(820, 0.03) + thud(200, 0.15)).at(0.15)),
        ("BombLaser", -21, lambda: sum((pulse(880, 0.12).lowpass(2600).shape((0, 0), (0.01, 1), (0.1, 1), (0.12, 0)).at(i * 0.3) for i in range(1, 4)), pulse(880, 0.12).lowpass(2600) * 0.9))):
    sound(f"Skill/{name}", loudness)(recipe)


# ---- Bosses who follow a list of actions. The code asks for their sounds by these names, and each has a folder of his own.

def rubble(seconds, pitch=60):
    return sum((blow(pitch * k, 0.5).at(seconds * i / 5) * 0.6 for i, k in enumerate((1.3, 0.8, 1.6, 1.1, 0.9)[1:], 1)), blow(pitch, 0.7))


def discharge(seconds, rate=34):
    return (saw(slide(1500, 90, over=seconds * 0.7), seconds) * 0.6 + noise(seconds).highpass(2600)).wobble(rate, 0.95).shape((0, 0), (0.02, 1), (seconds, 0))


for name, loudness, recipe in (
        ("Rocky/incoming", -9, lambda: giant(1.7, 54, "oauo") + rubble(1.2) * 0.4),
        ("Rocky/Throwbigrock", -15, lambda: (noise(2.6).lowpass(slide(240, 900, over=2.4)).wobble(11, 0.7).shape((0, 0), (0.4, 0.5), (2.3, 1), (2.6, 0)) + whoosh(120, 500, 2.6)).drive(1.5)),
        ("Rocky/pickupRock", -12, lambda: rubble(0.7, 84)),
        ("Rocky/smash_hand5", -8, lambda: (blow(50, 1) + rubble(0.6, 110) * 0.5).room(0.7, 0.3)),
        ("Rocky/smash_hand6", -8, lambda: (blow(42, 1.2) + rubble(0.8, 90) * 0.5).room(0.8, 0.4)),
        ("Rocky/Dead", -8, lambda: giant(2.2, 60, "aouu", 0.9) + rubble(1.8, 48).at(0.5)),
        ("Sailor/Appear", -14, lambda: whoosh(200, 1500, 0.9)),
        ("Sailor/Jump", -9, lambda: blow(56, 0.8)),
        ("Sailor/Roar", -9, lambda: giant(1.8, 88, "aoea", 0.7)),
        ("Sailor/Charging", -14, lambda: (saw(slide(60, 210, over=1.8), 2.2).lowpass(slide(300, 1700, over=1.8)).shape((0, 0), (0.2, 0.5), (1.8, 1), (2.2, 0)) + whoosh(200, 1800, 2)).drive(1.5)),
        ("Sailor/Attack_Anchor", -8, lambda: blow(62, 0.9) + ring((311, 1, 0.6), (523, 0.6, 0.5), (1187, 0.35, 0.3)) * 0.7),
        ("Sailor/Attack_Hand", -10, lambda: blow(74)),
        ("Sailor/Attack_Barrel", -14, lambda: whoosh(300, 1700, 0.5) + thud(170, 0.4) * 0.6),
        ("Sailor/Flying", -20, lambda: whoosh(900, 500, 1.8) + noise(1.8).highpass(2500).wobble(17, 0.8).decay(0.9) * 0.3),
        ("Sailor/Dead", -9, lambda: giant(1.6, 84, "aouo", 0.9)),
        ("Sailor/Dead2", -10, lambda: blow(44, 1.1) + ring((294, 1, 0.7), (660, 0.5, 0.5)) * 0.5),
        ("Chief/Appear", -10, lambda: giant(0.9, 92, "ao", 0.6) + blow(66, 0.6) * 0.7),
        ("Chief/Stun", -11, lambda: giant(0.9, 110, "aou", 0.9) + discharge(0.5) * 0.4),
        ("Chief/Dead", -9, lambda: giant(1.8, 72, "aouu", 0.9) + discharge(1.1).at(0.3) * 0.5),
        ("Chief/Attack_Baton", -10, lambda: blow(82) + discharge(0.5) * 0.6),
        ("Chief/Attack_Lighting", -9, lambda: (discharge(0.9, 46) + thud(64, 1) * 1.4).drive(1.5).room(1, 0.4))):
    sound(f"Boss/{name}", loudness)(recipe)


def main():
    wanted = [name for name in RECIPES if not sys.argv[1:] or any(word in name for word in sys.argv[1:])]
    if not wanted:
        sys.exit("No sound has such a name. There are: " + " ".join(RECIPES))
    lock = open(__file__)  # if two builds run at the same time, the second one waits and then finds the sounds
    fcntl.flock(lock, fcntl.LOCK_EX)
    marks = {file: synth.mark_of(file) for file in ASSETS.rglob("*.wav")}
    for file in marks.keys() - map(file_of, RECIPES):
        if marks[file]:  # the recipe of this sound was deleted. Files without a mark are recordings and stay
            file.unlink()
    wanted = [name for name in wanted if marks.get(file_of(name)) != checksum(name)]
    wanted.sort(key=lambda name: not name.startswith(("Music", "Ambience")))  # the longest work first
    with multiprocessing.Pool(int(os.environ.get("JOBS") or os.cpu_count())) as pool:
        try:
            for name in pool.imap_unordered(make, wanted):
                print(name)
        except Discord as discord:
            sys.exit(str(discord))


if __name__ == "__main__":
    main()

#!/usr/bin/env python3
"""Calculates the keys of the legs for the walks of people, so that a foot on the ground doesn't slide.

    tools/make_steps.py [Upright/Run ...]     without names, it calculates all clips in WALKS

Everything else in a clip stays as it is. docs/animation.md explains how to make a new walk.
"""
import json
import sys
from dataclasses import dataclass
from itertools import pairwise
from math import acos, asin, atan2, cos, degrees, hypot, pi, radians, sin
from pathlib import Path

FOLDER = Path(__file__).parent.parent / "assets/Animation"
# Metres, as in assets/Skeletons/Upright.json: the place of the hip, and the lengths of thigh and shin
HIP_ASIDE, HIP_HEIGHT, THIGH, SHIN = 0.115, 0.96, 0.44, 0.43
SOLE, TOE, HEEL = 0.095, 0.22, 0.11  # metres below, before and behind the ankle


@dataclass
class Step:
    """One foot: first it is on the ground, then it swings forward to the next step.

    Moments are parts of the clip's lap, lengths are metres. An angle above 0 raises the heel, an angle below 0 raises the toes."""
    down: float   # the moment when the foot comes down
    up: float     # the moment when it leaves the ground
    ahead: float  # how far ahead of the pelvis it comes down
    heel: float   # its angle when it comes down
    toe: float    # its angle when it leaves the ground
    aside: float  # how far from the middle it is on the ground
    wide: float   # how much further from the middle it swings
    out: float    # degrees by which the foot points outward
    way: list     # points of the swing: (moment, distance of the ankle ahead of the pelvis, height of the sole, angle)


MARCH = [[Step(0, 0.6, 0.3, -8, 28, 0.14, 0.08, 14, [(0.72, -0.22, 0.06, 35), (0.86, 0.15, 0.09, 10), (0.96, 0.34, 0.07, -8)])]]
# The steps of the left foot and those of the right one. If the clip has "otherSide", the right foot follows the left one and needs no
# steps.
WALKS = {
    "Upright/Reach": [[Step(0, 0.56, 0.31, -12, 26, 0.07, 0.07, 10, [(0.69, -0.3, 0.03, 40), (0.85, 0.15, 0.03, 15), (0.955, 0.39, 0.035, -8)])]],
    "Upright/Lurch": [[Step(0, 0.56, 0.32, -12, 26, 0.08, 0.09, 14, [(0.69, -0.3, 0.05, 45), (0.85, 0.15, 0.06, 15), (0.955, 0.41, 0.045, -8)])]],
    "Upright/Limp": [[Step(0, 0.62, 0.34, -10, 30, 0.07, 0.04, 6, [(0.72, -0.25, 0.04, 45), (0.85, 0.15, 0.05, 15), (0.955, 0.4, 0.04, -8)])],
                     [Step(0.56, 1, 0.24, 0, 25, 0.09, 0.09, 24, [(1.15, -0.38, 0.03, 40), (1.35, -0.12, 0.03, 25), (1.5, 0.27, 0.03, 0)])]],
    "Upright/Hurry": [[Step(0.02, 0.52, 0.3, -14, 28, 0.06, 0.06, 8, [(0.645, -0.42, 0.08, 55), (0.82, 0.1, 0.06, 25), (0.96, 0.42, 0.05, -12)])]],
    "Upright/Run": [[Step(0.04, 0.44, 0.22, -10, 35, 0.05, 0.06, 8, [(0.56, -0.6, 0.2, 70), (0.77, -0.05, 0.25, 60), (0.95, 0.42, 0.1, -8)])]],
    "Upright/Flail": [[Step(0.06, 0.42, 0.25, -8, 35, 0.05, 0.08, 8, [(0.54, -0.62, 0.25, 75), (0.76, -0.05, 0.3, 65), (0.95, 0.5, 0.12, -8)])]],
    "Upright/Sprint": [[Step(0.08, 0.4, 0.26, 0, 40, 0.05, 0.04, 4, [(0.5, -0.6, 0.2, 75), (0.74, -0.08, 0.42, 75), (0.96, 0.54, 0.18, 0)])]],
    "Walker/Shamble": [[Step(0, 0.58, 0.32, -10, 30, 0.07, 0.06, 8, [(0.7, -0.28, 0.03, 40), (0.85, 0.15, 0.03, 15), (0.955, 0.38, 0.03, -8)])],
                       [Step(0.5, 1.06, 0.3, -4, 24, 0.08, 0.08, 16, [(1.2, -0.28, 0.02, 30), (1.35, 0.13, 0.02, 12), (1.455, 0.34, 0.02, -2)])]],
    "Singer/Stroll": [[Step(0, 0.56, 0.36, -12, 32, 0.04, 0.03, 6, [(0.69, -0.32, 0.03, 45), (0.85, 0.15, 0.03, 15), (0.955, 0.42, 0.03, -12)])]],
    "Ripper/Stalk": [[Step(0.02, 0.52, 0.36, -6, 35, 0.14, 0.06, 10, [(0.645, -0.4, 0.1, 50), (0.82, 0.12, 0.14, 20), (0.96, 0.47, 0.08, -6)])]],
    "Minion/Totter": [[Step(0.18, 0.37, 0.36, -5, 25, 0.1, 0.05, 10, [(0.45, -0.05, 0.06, 20)]),
                       Step(0.54, 1.01, 0.32, -5, 15, 0.1, 0.05, 10, [(1.09, 0.12, 0.06, 10)])],
                      [Step(0.36, 0.55, 0.34, -5, 25, 0.1, 0.05, 10, [(0.63, -0.05, 0.06, 20)]),
                       Step(0.72, 1.17, -0.08, 0, 25, 0.1, 0.05, 10, [(1.27, -0.05, 0.07, 20)])]],
    "Brute/Stomp": MARCH,
    "Boss/March": MARCH,
    "Boss/Chief2023/ShieldWalk": MARCH,
    "Boss/Butcher/Trudge": [[Step(0, 0.62, 0.23, -8, 22, 0.18, 0.1, 16, [(0.73, -0.17, 0.07, 30), (0.86, 0.08, 0.09, 10), (0.96, 0.26, 0.07, -8)])]],
    "Boss/Ripper/Stomp": [[Step(0, 0.58, 0.32, -8, 30, 0.15, 0.08, 12, [(0.71, -0.28, 0.08, 40), (0.85, 0.15, 0.12, 15), (0.96, 0.4, 0.09, -8)])]],
}
EIGHTHS = [0, 0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875]  # the moments of the keys in all clips except those in MOMENTS
MOMENTS = {"Upright/Limp": [0, 0.15, 0.3, 0.45, 0.6, 0.7, 0.8, 0.9],
           "Minion/Totter": [0, 0.09, 0.18, 0.27, 0.36, 0.45, 0.54, 0.63, 0.72, 0.86]}


# ---- Curves and turns, calculated as in engine/animation/curve.cpp and engine/math/rotation.cpp

def slope(previous, point, following):
    """The slope of the curve at a point. It is 0 at the highest and lowest points, so that the curve never goes beyond them."""
    (x0, y0), (x1, y1), (x2, y2) = previous, point, following
    before, after = (y1 - y0) / (x1 - x0), (y2 - y1) / (x2 - x1)
    a, b = 2 * (x2 - x1) + x1 - x0, x2 - x1 + 2 * (x1 - x0)
    return (a + b) / (a / before + b / after) if before * after > 0 else 0


def curve(points, time):
    """The value of the smooth curve through `points` at this time. It needs two points before the time and two after it."""
    place = next(i for i in range(2, len(points) - 1) if points[i][0] >= time)
    (x0, y0), (x1, y1) = points[place - 1:place + 1]
    length, t = x1 - x0, (time - x0) / (x1 - x0)
    return ((2 * t**3 - 3 * t**2 + 1) * y0 + (t**3 - 2 * t**2 + t) * length * slope(*points[place - 2:place + 1])
            + (3 * t**2 - 2 * t**3) * y1 + (t**3 - t**2) * length * slope(*points[place - 1:place + 2]))


def value_at(clip, part, bone, unit, time):
    """What the clip's keys say about a bone at a moment. A single number stands for that many times `unit`."""
    keys = clip[part].get(bone, [0])
    timed = [(at, key if isinstance(key, list) else [key * axis for axis in unit])
             for at, key in zip(clip["at"], keys) if key is not None]
    return [curve([(at + lap, key[axis]) for lap in (-2, -1, 0, 1, 2) for at, key in timed], time) for axis in range(3)]


def spin(vector, axis, angle):
    """Turns a vector around one axis: 0 is x, 1 is y, 2 is z."""
    a, b = [(1, 2), (2, 0), (0, 1)][axis]
    turned = list(vector)
    turned[a] = vector[a] * cos(radians(angle)) - vector[b] * sin(radians(angle))
    turned[b] = vector[a] * sin(radians(angle)) + vector[b] * cos(radians(angle))
    return turned


def turn(vector, angles):
    return spin(spin(spin(vector, 2, angles[2]), 0, angles[0]), 1, angles[1])


def turn_back(vector, angles):
    return spin(spin(spin(vector, 1, -angles[1]), 0, -angles[0]), 2, -angles[2])


# ---- A step

def distance_walked(clip, time):
    """How far the figure has walked by this moment. With two events, a clip can stop it for a part of each lap."""
    events = {event["call"]: event["at"] for event in clip.get("events", [])}
    starts, stops = events.get("ResumeInternalMovement", 0), events.get("StopInternalMovement", 1)
    laps, part = divmod(time - starts, 1)
    return clip["travel"] / clip.get("laps", 1) * (laps * (stops - starts) + min(part, stops - starts))


def rolled(angle):
    """How far the ankle moves forward and up when the foot rolls over the heel or the toes."""
    end = TOE if angle > 0 else -HEEL
    return end - end * cos(radians(angle)) + SOLE * sin(radians(angle)), SOLE * cos(radians(angle)) + end * sin(radians(angle))


def standing(clip, step, time):
    """A foot on the ground: how far it is aside and ahead, the height of the sole, and its angle. It lies flat from an eighth to three
    fifths of this time."""
    part = (time - step.down) / (step.up - step.down)
    angle = step.heel * max(0, 1 - part / 0.12) + step.toe * max(0, part / 0.4 - 1.5) ** 1.6
    return step.aside, step.ahead - distance_walked(clip, time) + distance_walked(clip, step.down) + rolled(angle)[0], 0, angle


def foot(clip, steps, time):
    """How far the ankle is aside, up and ahead at any moment, and the angle of the foot."""
    # The steps of the laps before and after are needed, too, because a swing may begin in one lap and end in the next.
    steps_of_laps = [(step, lap) for lap in (-1, 0, 1) for step in steps]
    (step, lap), (following, following_lap) = next(
        pair for pair in pairwise(steps_of_laps) if pair[1][0].down + pair[1][1] > time)
    if time - lap <= step.up:
        aside, ahead, lift, angle = standing(clip, step, time - lap)
    else:
        # The curve begins and ends with the movement that the foot has on the ground.
        leaves, lands = step.up, following.down + following_lap - lap
        points = [(at, *standing(clip, step, at)) for at in (leaves - 0.02, leaves)]
        points += [(at, step.aside + step.wide * sin((at - leaves) / (lands - leaves) * pi), *place) for at, *place in step.way]
        points += [(at, *standing(clip, following, at - following_lap + lap)) for at in (lands, lands + 0.02)]
        aside, ahead, lift, angle = [curve([(at, place[i]) for at, *place in points], time - lap) for i in range(4)]
    return aside, lift + rolled(angle)[1], ahead, angle


def leg(clip, sign, steps, time):
    """The angles of thigh, shin and foot, and how far the leg is stretched: 1 is its whole length. `sign` is -1 for the left leg."""
    aside, up, ahead, angle = foot(clip, steps, time)
    pelvis = value_at(clip, "turn", "Pelvis", (1, 0, 0), time)
    hip = [a + b for a, b in zip(turn([sign * HIP_ASIDE, 0, 0], pelvis), value_at(clip, "move", "Pelvis", (0, 1, 0), time))]
    yaw = sign * steps[0].out - pelvis[1]
    hip_to_ankle = spin(turn_back([sign * aside - hip[0], up - HIP_HEIGHT - hip[1], ahead - hip[2]], pelvis), 1, -yaw)
    distance = hypot(*hip_to_ankle)
    length = min(distance, 0.998 * (THIGH + SHIN))  # a leg that is too short ends above the ground
    knee = acos((length**2 - THIGH**2 - SHIN**2) / (2 * THIGH * SHIN))
    # The ankle in the directions of the thigh, which then turns until the ankle is in its place.
    down, back = THIGH + SHIN * cos(knee), SHIN * sin(knee)
    roll = asin(hip_to_ankle[0] / distance * length / down)
    pitch = degrees(atan2(hip_to_ankle[2], hip_to_ankle[1]) - atan2(-back, -down * cos(roll)))
    thigh = [(pitch + 180) % 360 - 180, yaw, degrees(roll)]
    # The foot keeps its own direction, whatever pelvis, thigh and shin do.
    forward = spin(spin([0, 0, 1], 0, angle), 1, sign * steps[0].out)
    forward = spin(turn_back(turn_back(forward, pelvis), thigh), 0, -degrees(knee))
    foot_pitch = degrees(atan2(-forward[1], forward[2]))
    return [round(each) for each in thigh], round(degrees(knee)), round(foot_pitch), distance / (THIGH + SHIN)


# ---- A clip's file

def is_timed(keys, clip):
    return isinstance(keys, list) and len(keys) == len(clip["at"])


def written(clip):
    """The text of the clip's file, in the form that people write: a line for each bone and a column for each moment."""
    tables = [clip["at"]] + [keys for part in ("turn", "move") for keys in clip[part].values() if is_timed(keys, clip)]
    widths = [max(len(json.dumps(key)) for key in column) + 2 for column in zip(*tables)]

    def line(name, keys):
        cells = [(json.dumps(key) + ",").ljust(width) for key, width in zip(keys, widths)] if is_timed(keys, clip) else []
        return f'{json.dumps(name) + ":":12} ' + (f'[{"".join(cells).rstrip(" ,")}]' if cells else json.dumps(keys))

    plain = {key: value for key, value in clip.items() if not isinstance(value, (dict, list))}
    members = [json.dumps(plain)[1:-1], line("at", clip["at"]).replace('"at":', '"at":  ')]
    members += [f'"{part}": {{\n' + ",\n".join("    " + line(*row) for row in clip[part].items()) + "\n  }" for part in ("turn", "move")]
    members += [f"{json.dumps(key)}: {json.dumps(clip[key])}" for key in clip if key not in ("at", "turn", "move", *plain)]
    return "{\n  " + ",\n  ".join(members) + "\n}\n"


for name in sys.argv[1:] or WALKS:
    file = FOLDER / (name + ".json")
    clip = json.loads(file.read_text())
    moments = MOMENTS.get(name, EIGHTHS)
    # All bones get the same moments. A key at any other moment is lost.
    for part in ("turn", "move"):
        for bone, keys in clip[part].items():
            if is_timed(keys, clip):
                clip[part][bone] = [dict(zip(clip["at"], keys)).get(at) for at in moments]
    clip["at"] = moments
    for side, sign, steps in zip("LR", (-1, 1), WALKS[name]):
        *angles, stretched = zip(*[leg(clip, sign, steps, at) for at in moments])
        clip["turn"] |= {bone + side: list(keys) for bone, keys in zip(("Thigh", "Shin", "Foot"), angles)}
        print(name, side, "stretches the leg to these parts of its length:", *[f"{part:.2f}" for part in stretched])
    file.write_text(written(clip))

"""A small synthesiser for tools/make_sounds.py. A sound is a Wave, which can be added to others, filtered and shaped:

    thump = sine(slide(170, 55, over=0.08), 0.2).decay(0.06)
    shot = (noise(0.3).lowpass(4000).decay(0.05) + thump * 0.8).drive(3)

Times are in seconds, pitches and cut-off frequencies in hertz. These may be numbers, or functions of the time such as `slide` and `path`.

After a change in this file, the next build makes all sounds again.
"""

import math
import random
import struct
from array import array
from operator import add

RATE = 44100  # samples per second
HIGHEST = 0.6  # the highest peak of a sound, where 1 is full scale. It leaves room for several sounds at the same time
BLOCK = 32  # a pitch or cut-off that changes is calculated anew after this number of samples


def count(seconds):
    """The number of samples."""
    return round(seconds * RATE)


def silence(seconds):
    return array("d", [0.0]) * count(seconds)


def slide(start, end, over):
    """A value that goes from `start` to `end` in `over` seconds. It changes by equal ratios, which sounds even to ears."""
    return lambda t: start * (end / start) ** min(t / over, 1)


def path(*points):
    """A value that follows straight lines through the points (seconds, value)."""
    def at(t):
        for (t0, a), (t1, b) in zip(points, points[1:]):
            if t < t1:
                return a + (b - a) * max(t - t0, 0) / (t1 - t0)
        return points[-1][1]
    return at


def moving(value):
    """Turns a number into a function of the time. Functions stay as they are."""
    return value if callable(value) else lambda t: value


class Wave:
    def __init__(self, samples):
        self.samples = array("d", samples)  # a list of them would take four times as much memory

    def __len__(self):
        return len(self.samples)

    def __add__(self, other):
        long, short = (self.samples, other.samples) if len(self) >= len(other) else (other.samples, self.samples)
        return Wave([*map(add, long, short), *long[len(short):]])

    def __mul__(self, factor):
        """Multiplies the wave by a number, or each sample by that of another wave."""
        if isinstance(factor, Wave):
            return Wave([a * b for a, b in zip(self.samples, factor.samples)])
        return Wave([a * factor for a in self.samples])

    def mix(self, part, seconds, loudness):
        """Adds another wave to this one, without making a copy. This is much faster for music, which has hundreds of notes."""
        start = count(seconds)
        end = start + len(part)
        self.samples.extend([0.0] * (end - len(self)))
        self.samples[start:end] = array("d", [a + b * loudness for a, b in zip(self.samples[start:end], part.samples)])
        return self

    def at(self, seconds):
        """The same sound, which begins later."""
        return Wave(silence(seconds) + self.samples)

    def cut(self, seconds):
        return Wave(self.samples[:count(seconds)])

    # ---- Loudness over time

    def shape(self, *points):
        """The loudness follows straight lines through the points (seconds, loudness). After the last point the wave ends."""
        result = []
        for (t0, a), (t1, b) in zip(points, points[1:]):
            part = self.samples[count(t0):count(t1)]
            step = (b - a) / max(len(part), 1)
            result += [v * (a + step * i) for i, v in enumerate(part)]
        return Wave(result)

    def decay(self, seconds, attack=0.0):
        """The loudness falls to about a third in `seconds`, and then again and again. Before that it rises for `attack` seconds."""
        factor, level = math.exp(-1 / (seconds * RATE)), 1.0
        rise = count(attack)
        result = []
        for i, v in enumerate(self.samples):
            result.append(v * level if i >= rise else v * i / rise)
            if i >= rise:
                level *= factor
        return Wave(result)

    def wobble(self, rate, depth):
        """The loudness sinks and rises `rate` times per second. `depth` 1 means that it sinks to silence."""
        rate, phase, result = moving(rate), 0.0, []
        for i, v in enumerate(self.samples):
            if i % BLOCK == 0:
                step = 2 * math.pi * rate(i / RATE) / RATE
            phase += step
            result.append(v * (1 - depth * (0.5 + 0.5 * math.sin(phase))))
        return Wave(result)

    # ---- Colour

    def lowpass(self, cutoff, q=0.7):
        return self._filter(cutoff, q, 0, 0, 1)

    def highpass(self, cutoff, q=0.7):
        return self._filter(cutoff, q, 1, -1 / q, -1)

    def bandpass(self, centre, q=2.0):
        """Only lets frequencies around `centre` through, which keep their loudness."""
        return self._filter(centre, q, 0, 1 / q, 0)

    def _filter(self, cutoff, q, all_of, middle, deep):
        # A state variable filter, which stays stable when its cut-off changes. The last three parameters say how much of the unfiltered
        # wave, of the band around the cut-off and of the frequencies below it can be heard.
        cutoff, k = moving(cutoff), 1 / q
        s1 = s2 = 0.0
        result = []
        hear = result.append
        for start in range(0, len(self.samples), BLOCK):
            g = math.tan(math.pi * min(cutoff(start / RATE), 0.45 * RATE) / RATE)
            a1 = 1 / (1 + g * (g + k))
            a2, a3 = g * a1, g * g * a1
            for v in self.samples[start:start + BLOCK]:
                rest = v - s2
                band = a1 * s1 + a2 * rest
                low = s2 + a2 * s1 + a3 * rest
                s1, s2 = 2 * band - s1, 2 * low - s2
                hear(all_of * v + middle * band + deep * low)
        return Wave(result)

    def drive(self, amount):
        """Distorts loud parts, like a microphone that is too near."""
        scale = 1 / math.tanh(amount)
        return Wave([math.tanh(v * amount) * scale for v in self.samples])

    # ---- Space

    def room(self, seconds, wet=0.25, bright=0.5, size=1.0):
        """Adds the reverberation of a room, which fades in `seconds`. `wet` is its loudness."""
        signal = self.samples + silence(seconds)
        total = array("d", bytes(8 * len(signal)))
        for delay in (0.0297, 0.0371, 0.0411, 0.0437):  # four echoes, each of which returns again and again, a little duller each time
            length = count(delay * size)
            feedback = 10 ** (-3 * delay * size / seconds)
            line, dull = [0.0] * length, 0.0
            for start in range(0, len(signal), length):
                total[start:start + length] = array("d", map(add, total[start:start + length], line))
                back = []
                for v, out in zip(signal[start:start + length], line):
                    dull += (out - dull) * bright
                    back.append(v + dull * feedback)
                line = back
        for delay in (0.005, 0.0017):
            length = count(delay * size)
            line = [0.0] * length
            for start in range(0, len(total), length):
                block = total[start:start + length]
                total[start:start + length] = heard = array("d", [out - 0.7 * v for out, v in zip(line, block)])
                line = [v + 0.7 * out for v, out in zip(block, heard)]
        wet *= 0.25
        return Wave([a + b * wet for a, b in zip(signal, total)])

    def echoes(self, *echoes):
        """Adds echoes, as from the fronts of houses. Each one is (seconds, loudness, highest frequency)."""
        result = self
        for seconds, loudness, highest in echoes:
            result += self.lowpass(highest).at(seconds) * loudness
        return result

    # ---- Loops

    def wrap(self, seconds):
        """A loop of this length. Notes that still sound at its end continue at its beginning."""
        length = count(seconds)
        result = [0.0] * length
        for start in range(0, len(self.samples), length):
            for i, v in enumerate(self.samples[start:start + length]):
                result[i] += v
        return Wave(result)

    def blend(self, seconds, over):
        """A loop of this length, made from an even sound such as wind, whose end fades into its beginning."""
        length, fade = count(seconds), count(over)
        result = self.samples[:length]
        for i in range(fade):
            angle = math.pi / 2 * i / fade
            result[i] = result[i] * math.sin(angle) + self.samples[length + i] * math.cos(angle)
        return Wave(result)


def sine(pitch, seconds, phase=0.0):
    sin, turn = math.sin, 2 * math.pi
    return oscillator(pitch, seconds, lambda phases: [sin(turn * p) for p in phases], phase)


def saw(pitch, seconds, phase=0.0):
    return oscillator(pitch, seconds, lambda phases: [2 * (p % 1) - 1 for p in phases], phase)


def pulse(pitch, seconds, width=0.5):
    low = -width / (1 - width)
    return oscillator(pitch, seconds, lambda phases: [1.0 if p % 1 < width else low for p in phases])


def oscillator(pitch, seconds, form, phase=0.0):
    pitch, result = moving(pitch), []
    for start in range(0, count(seconds), BLOCK):
        step = pitch(start / RATE) / RATE
        result += form([phase + step * i for i in range(min(BLOCK, count(seconds) - start))])
        phase = (phase + step * BLOCK) % 1
    return Wave(result)


def noise(seconds):
    chance = random.random
    return Wave([chance() * 2 - 1 for _ in range(count(seconds))])


def ring(*partials):
    """The sound of struck metal or glass. Each of its tones is (pitch, loudness, decay in seconds)."""
    result = Wave([])
    for pitch, loudness, decay in partials:
        result += sine(pitch, decay * 6).decay(decay) * loudness
    return result


def pluck(pitch, seconds, bright=0.5, ring=1.5):
    """A plucked string, which is silent after `ring` seconds. It is made from a short noise that repeats and becomes softer each time."""
    period = RATE / pitch - 0.5  # the averaging below takes half a sample
    size = int(period - 0.1)
    tune = (1 - (period - size)) / (1 + (period - size))
    loss = 10 ** (-3 / (pitch * ring))
    line = noise(size / RATE).lowpass(600 + 9000 * bright).samples
    middle = sum(line) / size
    line = [v - middle for v in line]
    last = before = after = 0.0
    result, i = [], 0
    for _ in range(count(seconds)):
        v = line[i]
        soft = 0.5 * loss * (v + last)
        after = tune * (soft - after) + before
        last, before, line[i] = v, soft, after
        i = i + 1 if i + 1 < size else 0
        result.append(v)
    return Wave(result)


def stage(*players):
    """Places instruments on the left or right, and returns a wave for each ear. Each instrument is (sound, side), where -1 is left and 1 is
    right."""
    ears = [Wave([]), Wave([])]
    for sound, side in players:
        for ear, towards in zip(ears, (-1, 1)):
            ear.mix(sound, 0, math.sqrt((1 + towards * side) / 2))
    return ears


def write(file, sound, loudness, loop, mark):
    """Saves a wave, or a pair of waves for both ears, as a WAV file with 16 bits.

    `loudness` is the loudness of the loudest twentieth of a second, in decibels below full scale. If the peaks of the sound would be higher
    than HIGHEST, the sound becomes quieter. `mark` is stored in the file, so that `mark_of` can read it."""
    ears = [ear.samples for ear in ([sound] if isinstance(sound, Wave) else sound)]
    window = RATE // 20
    powers = [[sum(v * v for v in heard[i:i + window]) / window for i in range(0, len(heard), window // 2)]
              for heard in map(without_depths, ears)]
    power = max(map(sum, zip(*powers)))
    gain = min(10 ** (loudness / 20) / math.sqrt(power), HIGHEST / max(max(map(abs, ear)) for ear in ears))
    ears = [array("d", (v * gain for v in ear)) for ear in ears]
    if not loop:
        audible = max(i for ear in ears for i, v in enumerate(ear) if abs(v) > 0.001) + 1
        fade = min(RATE // 50, audible // 4)
        ears = [[*ear[:audible - fade], *(v * i / fade for i, v in zip(range(fade, 0, -1), ear[audible - fade:]))] for ear in ears]
    samples = array("h", (round(v * 32767) for moment in zip(*ears) for v in moment)).tobytes()
    format = struct.pack("<HHIIHH", 1, len(ears), RATE, RATE * 2 * len(ears), 2 * len(ears), 16)
    chunks = b"".join(name + struct.pack("<I", len(data)) + data
                      for name, data in ((b"mark", mark), (b"fmt ", format), (b"data", samples)))
    file.parent.mkdir(parents=True, exist_ok=True)
    part = file.with_suffix(".part")  # if the script is interrupted, there is no WAV file with half a sound
    part.write_bytes(b"RIFF" + struct.pack("<I", 4 + len(chunks)) + b"WAVE" + chunks)
    part.rename(file)


def mark_of(file):
    """The 16 bytes of `mark` that `write` has stored, or None for a file that was not written by it."""
    with open(file, "rb") as wav:
        head = wav.read(36)
    return head[20:] if head[12:16] == b"mark" else None


def without_depths(samples):
    """The samples without low frequencies, to which ears are less sensitive."""
    pull = 1 - math.exp(-2 * math.pi * 500 / RATE)
    deep, result = 0.0, array("d")
    for v in samples:
        deep += (v - deep) * pull
        result.append(v - deep)
    return result

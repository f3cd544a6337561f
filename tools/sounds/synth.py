"""A little orchestra made of sines and noise, from struck metal to a choir, and a room for it."""
import numpy as np

RATE = 44100
chance = np.random.default_rng(5)

# Struck things: each partial as (ratio to the note, loudness, how long it rings in seconds).
VIBES = ((1, 1, 1.1), (4, 0.24, 0.4), (10, 0.08, 0.1))
CELESTA = ((1, 1, 0.9), (2, 0.12, 0.5), (3.02, 0.22, 0.3), (6.1, 0.05, 0.1))
GLOCKENSPIEL = ((1, 1, 0.8), (2.76, 0.3, 0.35), (5.4, 0.12, 0.15), (8.93, 0.05, 0.07))
MARIMBA = ((1, 1, 0.28), (3.93, 0.2, 0.08), (9.2, 0.05, 0.03))
COIN = ((1, 0.8, 0.28), (1.21, 0.7, 0.22), (1.62, 0.6, 0.16), (2.17, 0.45, 0.11), (2.61, 0.3, 0.08), (3.3, 0.15, 0.05))


def time(length):
    return np.arange(int(length * RATE)) / RATE


def pitch(note):
    """Frequency of a MIDI note: 69 is the A of 440 Hz."""
    return 440 * 2 ** ((note - 69) / 12)


def eased(sound, attack=0.002, release=0.02):
    """No sound begins or ends with a step."""
    sound = sound.copy()
    rise, fall = (max(1, min(len(sound), int(x * RATE))) for x in (attack, release))
    sound[:rise] *= np.linspace(0, 1, rise)
    sound[-fall:] *= np.linspace(1, 0, fall)
    return sound


def struck(frequency, partials, length=None, tremolo=0):
    length = length or min(3, max(p[2] for p in partials) * 5)
    t = time(length)
    sound = sum(
        gain * np.sin(2 * np.pi * frequency * ratio * t) * np.exp(-t / ring)
        for ratio, gain, ring in partials
        if frequency * ratio < 16000
    )
    if tremolo:
        sound *= 1 - tremolo * (0.5 - 0.5 * np.cos(2 * np.pi * 5.2 * t))
    return eased(sound, 0.002, length * 0.25)


def keys(frequency, length):
    """An electric piano, played softly."""
    t = time(length + 0.25)
    bark = 0.9 * np.exp(-t / 0.22) + 0.12
    sound = np.sin(2 * np.pi * frequency * t + bark * np.sin(2 * np.pi * frequency * t))
    sound += 0.1 * np.sin(2 * np.pi * frequency * 7 * t) * np.exp(-t / 0.09)
    return eased(sound * np.exp(-t / 1.3), 0.004, 0.22)


def bass(frequency, length):
    t = time(length + 0.06)
    sound = np.sin(2 * np.pi * frequency * t) + 0.35 * np.sin(4 * np.pi * frequency * t) * np.exp(-t / 0.18)
    sound += 0.12 * np.sin(6 * np.pi * frequency * t) * np.exp(-t / 0.08)
    return eased(np.tanh(1.1 * sound) * np.exp(-t / 0.9), 0.006, 0.06)


def brass(frequency, length, bite=1.0):
    """Brighter the louder it is, as brass is."""
    t = time(length)
    breath = np.minimum(1, t / 0.05) * (0.75 + 0.25 * np.exp(-t / 0.18)) * np.minimum(1, (length - t) / 0.12)
    glide = (
        frequency
        * (1 - 0.012 * np.exp(-t / 0.03))
        * (1 + 0.0025 * np.sin(2 * np.pi * 5.3 * t) * np.minimum(1, t / 0.5))
    )
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    sound = sum(
        np.sin(k * phase) / k**0.8 * breath ** (1 + k * 0.45 / bite) for k in range(1, 13) if k * frequency < 9000
    )
    return eased(sound * 0.5, 0.004, 0.03)


def strings(frequency, length, attack=0.4):
    t = time(length + 0.5)
    sound = 0
    for detune in (-0.0035, 0, 0.004):
        phase = 2 * np.pi * frequency * (1 + detune) * t + chance.uniform(0, 6)
        sound = sound + sum(np.sin(k * phase) / k**1.9 for k in range(1, 7))
    return eased(sound / 3, attack, 0.5)


def plucked(frequency, length, ring=1.4, soft=1.0):
    """A string under a finger. Short-ringing ones sound like a banjo or a koto, long and soft ones like a guitar."""
    t = time(min(length + 0.35, ring * 2.5))
    sound = sum(
        np.sin(np.pi * k * 0.19) / k**soft * np.sin(2 * np.pi * frequency * k * (1 + 0.00012 * k * k) * t)
        * np.exp(-t * (0.65 + 0.35 * k) / ring)
        for k in range(1, 19)
        if frequency * k < 9000
    )
    return eased(sound, 0.0015, 0.2)


def piano(frequency, length):
    return plucked(frequency, length, 1.1, 1.5) * 1.3


def upright(frequency, length):
    """A double bass. A small speaker has no lows: there its overtones are all that is heard of it."""
    t = time(length + 0.05)
    sound = sum(
        np.sin(2 * np.pi * k * frequency * t) / k**0.65 * np.exp(-t * (0.5 + 0.3 * k)) for k in range(1, 15)
    )
    return eased(np.tanh(0.7 * sound), 0.005, 0.06)


def blown(frequency, length, overtones, breath=0.0, vibrato=0.004, attack=0.05):
    """Any pipe: what it is shows in its overtones, the loudness of each against the first."""
    t = time(length + 0.06)
    swing = 1 + vibrato * np.sin(2 * np.pi * 5.1 * t) * np.clip((t - 0.18) / 0.3, 0, 1)
    phase = 2 * np.pi * np.cumsum(frequency * swing) / RATE
    sound = sum(gain * np.sin(k * phase) for k, gain in enumerate(overtones, 1) if k * frequency < 9000)
    if breath:
        sound = sound + breath * air(length + 0.06, frequency, 5 * frequency)[: len(t)]
    return eased(sound * (0.85 + 0.15 * np.exp(-t / 0.12)), attack, 0.07)


def flute(frequency, length):
    return blown(frequency, length, (1, 0.32, 0.14, 0.05), 0.1, 0.006, 0.06)


def clarinet(frequency, length):
    return 0.8 * blown(frequency, length, (1, 0.05, 0.55, 0.06, 0.3, 0.05, 0.14, 0.03, 0.07), 0.02, 0.003, 0.035)


def whistle(frequency, length):
    return 0.8 * blown(2 * frequency, length, (1, 0.06), 0.05, 0.009, 0.05)


def accordion(frequency, length):
    """Two reeds that are not quite in tune."""
    reeds = [1 / k**0.9 for k in range(1, 13)]
    two = [blown(frequency * detune, length, reeds, 0, 0.001, 0.03) for detune in (0.9975, 1.0035)]
    return 0.3 * (two[0] + two[1])


def choir(frequency, length, attack=0.3):
    """They sing "ah"."""
    t = time(length + 0.4)
    sound = 0
    for detune, rate in ((0.996, 4.7), (1, 5.2), (1.005, 5.6)):
        swing = frequency * detune * (1 + 0.005 * np.sin(2 * np.pi * rate * t + 9 * detune * rate))
        phase = 2 * np.pi * np.cumsum(swing) / RATE
        for k in range(1, 15):
            f = k * frequency
            vowel = np.exp(-(((f - 720) / 260) ** 2)) + 0.6 * np.exp(-(((f - 1180) / 260) ** 2)) + 0.12 / k
            if f < 3600:
                sound = sound + vowel * np.sin(k * phase)
    return eased(sound / 3, attack, 0.4)


def banded(sound, low, high):
    """Only what lies between two frequencies, with soft edges. Works in a circle, so that loops stay whole."""
    spectrum = np.fft.rfft(sound)
    f = np.fft.rfftfreq(len(sound), 1 / RATE)
    with np.errstate(divide='ignore', over='ignore'):
        gain = 1 / np.sqrt(1 + (low / np.maximum(f, 1e-9)) ** 6) / np.sqrt(1 + (f / high) ** 6)
    return np.fft.irfft(spectrum * gain, len(sound))


def air(length, low, high):
    sound = banded(chance.standard_normal(int(length * RATE)), low, high)
    return sound / np.max(np.abs(sound))


def kick(length=0.22):
    t = time(length)
    return eased(np.sin(2 * np.pi * (52 * t + 6 * (1 - np.exp(-t / 0.018)))) * np.exp(-t / 0.07), 0.002, 0.04)


def sweep(length, start, end, low_share=0.5):
    """Air that rushes past: noise whose colour glides from one frequency to another."""
    steps = 24
    size = int(length * RATE)
    noise = chance.standard_normal(size)
    t = np.linspace(0, 1, size)
    sound = np.zeros(size)
    for i in range(steps):
        centre = start * (end / start) ** (i / (steps - 1))
        window = np.maximum(0, 1 - np.abs(t * (steps - 1) - i))
        sound += banded(noise, centre * low_share, centre / low_share) * window
    return sound / np.max(np.abs(sound)) * np.sin(np.pi * t) ** 1.5


def tock(frequency, ring=0.03):
    """A knock on wood."""
    t = time(0.12)
    return eased(
        np.sin(2 * np.pi * frequency * t) * np.exp(-t / ring) + 0.25 * air(0.12, 900, 4000) * np.exp(-t / 0.004),
        0.001,
        0.03,
    )


def skin(frequency, ring=0.12, slap=0.3):
    """A drum under a hand or a stick."""
    t = time(ring * 4)
    glide = 2 * np.pi * frequency * (t + 0.006 * (1 - np.exp(-t / 0.02)))
    sound = (np.sin(glide) + 0.45 * np.sin(1.59 * glide) * np.exp(-t / ring)) * np.exp(-t / ring)
    return eased(sound + slap * air(ring * 4, 1200, 6000) * np.exp(-t / 0.012), 0.001, ring)


def rattle(ring, low=5000, high=11000, attack=0.002):
    """A shaker, a brush or a cymbal, as long as it rings."""
    t = time(ring * 5)
    return eased(air(ring * 5, low, high) * np.minimum(1, t / attack) * np.exp(-t / ring), 0.001, ring)


def snare(ring=0.07):
    drum, wires = skin(185, 0.06, 0), rattle(ring, 1500, 8000)
    wires[: len(drum)] += 0.5 * drum[: len(wires)]
    return wires


class Stage:
    """Where sounds are put at their time and place. A loop wraps round, so what rings at its end is heard at its start."""

    def __init__(self, length, loop=False):
        self.sound = np.zeros((2, int(round(length * RATE))))
        self.loop = loop

    def add(self, sound, at=0, volume=1.0, side=0.0):
        """Side goes from -1, left, to 1, right."""
        start = int(round(at * RATE))
        size = self.sound.shape[1]
        angle = (side + 1) * np.pi / 4
        for channel, gain in enumerate((np.cos(angle), np.sin(angle))):
            part, at = sound, start % size if self.loop else start
            while len(part) and at < size:
                fits = part[: size - at]
                self.sound[channel, at : at + len(fits)] += fits * volume * gain * 1.414
                part, at = part[len(fits) :], 0 if self.loop else size
        return self

    def overtones(self, loud=1.0):
        """A phone's speaker has no lows: there, these stand for them."""
        for channel in (0, 1):
            lows = banded(self.sound[channel], 50, 400)
            bright = banded(np.tanh(5 * lows / np.max(np.abs(lows))), 500, 3000)
            self.sound[channel] += loud * bright * np.std(lows) / np.std(bright)
        return self

    def room(self, wet=0.2, tail=1.2, high=5500):
        """Adds the sound of a warm room."""
        size = self.sound.shape[1]
        t = time(min(tail * 1.4, size / RATE) if self.loop else tail * 1.4)
        length = size if self.loop else size + len(t)
        for channel in (0, 1):
            echo = banded(
                chance.standard_normal(len(t)) * np.exp(-t * 6.9 / tail) * np.minimum(1, t / 0.012), 220, high
            )
            echo /= np.sqrt(np.sum(echo**2))
            heard = np.fft.irfft(np.fft.rfft(self.sound[channel], length) * np.fft.rfft(echo, length), length)
            self.sound[channel] += wet * heard[:size]
        return self


SOUNDS = {}


def sound(name, loudness):
    """Marks a function as the maker of a sound. Its loudness is in LUFS: tunes have -21, fanfares 5 more. None peaks above -3."""

    def add(make):
        SOUNDS[name] = (make, loudness)
        return make

    return add

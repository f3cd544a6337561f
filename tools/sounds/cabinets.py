"""Beasts, blades, stone and wheels: what single machines add to the usual sounds."""
import numpy as np

from general import bubble, coin_hit, horns
from synth import GLOCKENSPIEL, MARIMBA, RATE, Stage, air, banded, bass, chance, eased, kick, pitch, sound, struck, sweep
from synth import strings, time, tock


def of(machine, name):
    return f'packages/machines/{machine}/{machine}/{name}'


def growl(length, height):
    t = time(length)
    phase = np.cumsum(height * (0.8 + 0.4 * np.sin(np.pi * t / length))) / RATE
    voice = (phase % 1 - 0.5) * (1 + 0.7 * np.sin(2 * np.pi * 27 * t))
    return eased(banded(voice, 120, 1400) + 0.3 * air(length, 300, 2200), 0.08, length / 2)


@sound(of(1101, 'lamp'), -21)
def lamp():
    """A lamp is rubbed. Whether anybody lives in it is still to be seen."""
    stage = Stage(1.1)
    for stroke in range(3):
        stage.add(sweep(0.16, 1800, 4200), stroke * 0.13, 0.3 + 0.1 * stroke)
    return stage.add(struck(pitch(74), GLOCKENSPIEL, 0.6), 0.42, 0.35).room(0.2, 0.8)


@sound(of(1152, 'roar'), -15)
def roar():
    stage = Stage(2.6).add(growl(1.5, 85), 0, 0.8)
    for beat in range(8):
        stage.add(kick(), 1.1 + beat * 0.13, 0.6, (-1) ** beat * 0.3).add(tock(170, 0.04), 1.1 + beat * 0.13, 0.5)
    return stage.room(0.2, 1)


@sound(of(1152, 'belt'), -26)
def belt():
    stage = Stage(0.7)
    for cog in range(6):
        stage.add(tock(380 + 60 * (cog % 2), 0.015), cog * 0.08, 0.6)
    return stage


@sound(of(1124, 'clash'), -18)
def clash():
    stage = Stage(1.2).add(sweep(0.2, 600, 4000), 0, 0.4).add(kick(), 0.16, 0.7).add(growl(0.3, 130), 0.2, 0.4)
    for height in (1480, 2110, 3170):
        stage.add(struck(height, GLOCKENSPIEL, 0.6), 0.16, 0.3)
    return stage.room(0.2, 0.8)


@sound(of(1124, 'horn'), -17)
def horn():
    stage = Stage(2.2)
    for at, chord, length in ((0, (55, 62), 0.2), (0.25, (55, 62), 0.2), (0.5, (62, 67), 1.1)):
        horns(stage, chord, at, length)
    return stage.room(0.3, 1.4)


@sound(of(1133, 'stone'), -19)
def stone():
    grinding = air(0.8, 90, 900) * (1 + 0.6 * np.sin(2 * np.pi * 19 * time(0.8)))
    return Stage(1.4).add(eased(grinding, 0.1, 0.2), 0, 0.6).add(kick(), 0.75, 0.9).room(0.2, 0.8)


@sound(of(1135, 'drink'), -19)
def drink():
    stage = Stage(1.6).add(bubble(700, 240, 0.06), 0, 0.9)
    for gulp in range(5):
        stage.add(bubble(180 + 30 * gulp, 420 + 50 * gulp), 0.3 + gulp * 0.2, 0.7)
    return stage.room(0.15, 0.6)


@sound(of(1157, 'hum'), -32)
def hum():
    """The sea rolls along with the reels."""
    return Stage(2, loop=True).add(air(2, 90, 700) * (1 + 0.5 * np.cos(2 * np.pi * time(2))), 0, 0.5)


@sound(of(1159, 'rumble'), -29)
def rumble():
    stage = Stage(4, loop=True).add(air(4, 30, 160) * (1 + 0.4 * np.cos(np.pi * time(4))), 0, 0.9)
    for _ in range(14):
        stage.add(tock(chance.uniform(90, 190), 0.05), chance.uniform(0, 4), 0.3, chance.uniform(-0.7, 0.7))
    return stage.overtones().room(0.2, 1)


@sound(of(1163, 'click'), -20)
def click():
    """Gorgons turn the SPIN button to stone."""
    stage = Stage(0.3).add(tock(560, 0.025)).add(tock(1240, 0.01), 0.008, 0.5)
    return stage.add(struck(pitch(91), MARIMBA, 0.2), 0.008, 0.3).room(0.08, 0.3)


@sound(of(1163, 'coins'), -34)
def coins():
    """Heavy gold, poured out slowly."""
    stage = Stage(2, loop=True)
    for coin in range(24):
        stage.add(coin_hit(0.7), coin * 2 / 24, chance.uniform(0.4, 1), chance.uniform(-0.7, 0.7))
    return stage.room(0.2, 0.8)


@sound(of(1164, 'royal_match'), -21)
def royal_match():
    """The king has found his queen, and the machine's music rests."""
    stage, chords = Stage(7.5), ((50, 57, 62, 69), (51, 58, 63, 70), (50, 57, 62, 69))
    for at, chord, length in ((0, (62, 69), 0.2), (0.25, (62, 69), 0.2), (0.5, (62, 69, 74, 78), 1.2)):
        horns(stage, chord, at, length, 0.3)
    for bar, chord in enumerate(chords):
        for note in chord:
            stage.add(strings(pitch(note), 1.6, 0.3), 1 + bar * 1.8, 0.1 - 0.02 * bar, (note - 57) / 14)
        for at in (0, 0.45, 0.9, 1.35, 1.575):
            stage.add(kick(), 1 + bar * 1.8 + at, 0.6 - 0.12 * bar).add(tock(240, 0.04), 1 + bar * 1.8 + at, 0.25)
    return stage.room(0.3, 1.6)


def patter(beats):
    """Claws on stone, as fast as the reels turn."""
    stage = Stage(0.96, loop=True)
    for beat in range(beats):
        stage.add(tock(chance.uniform(700, 1100), 0.01), beat * 0.96 / beats, chance.uniform(0.5, 1), (-1) ** beat * 0.3)
    return stage.room(0.08, 0.3)


sound(of(1165, 'patter'), -38)(lambda: patter(8))
sound(of(1165, 'fast_patter'), -36)(lambda: patter(16))


def zone(height, beats):
    """The zone glows, and calls for one more gem."""
    stage = Stage(1.92, loop=True)
    for beat in range(beats):
        at = beat * 1.92 / beats
        stage.add(kick(), at, 0.7).add(bass(pitch(height - 24), 0.2), at, 0.4)
        stage.add(struck(pitch(height + (0, 7, 12, 7)[beat % 4]), MARIMBA, 0.4), at, 0.4, (-1) ** beat * 0.4)
    return stage.room(0.2, 0.8)


sound(of(1165, 'zone'), -26)(lambda: zone(60, 8))
sound(of(1165, 'hot_zone'), -24)(lambda: zone(67, 16))


@sound(of(1167, 'beast'), -19)
def beast():
    return Stage(2).add(growl(1.3, 70), 0, 0.8).room(0.25, 1.2)


@sound('Slots/Features/wheel_ticks', -23)
def wheel_ticks():
    """The pegs of a wheel that gathers speed for three seconds, and loses it for three more."""
    stage = Stage(6.2)
    for share in np.linspace(0.01, 0.995, 44):
        half = np.sqrt(1 - (1 - 2 * min(share, 1 - share)) ** 2) / 2
        stage.add(tock(1150, 0.008), 6 * (half if share < 0.5 else 1 - half), 0.6)
    return stage

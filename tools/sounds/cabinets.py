"""Beasts, blades, stone and wheels: what single machines add to the usual sounds."""
import numpy as np

from general import bubble, horns
from synth import GLOCKENSPIEL, RATE, Stage, air, banded, eased, kick, sound, struck, sweep, time, tock
from tunes import Tune


def of(machine, name):
    return f'packages/machines/{machine}/{machine}/{name}'


def growl(length, height):
    t = time(length)
    phase = np.cumsum(height * (0.8 + 0.4 * np.sin(np.pi * t / length))) / RATE
    voice = (phase % 1 - 0.5) * (1 + 0.7 * np.sin(2 * np.pi * 27 * t))
    return eased(banded(voice, 120, 1400) + 0.3 * air(length, 300, 2200), 0.08, length / 2)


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


sound(of(1157, 'under_water'), -22)(Tune('under water', 'minor', 57, 92, 'celesta').music)


@sound('Slots/Features/wheel_ticks', -23)
def wheel_ticks():
    """The pegs of a wheel that gathers speed for three seconds, and loses it for three more."""
    stage = Stage(6.2)
    for share in np.linspace(0.01, 0.995, 44):
        half = np.sqrt(1 - (1 - 2 * min(share, 1 - share)) ** 2) / 2
        stage.add(tock(1150, 0.008), 6 * (half if share < 0.5 else 1 - half), 0.6)
    return stage

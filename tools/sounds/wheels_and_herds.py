"""The prize wheels' ticking and waiting, and the hooves of the herds."""
import numpy as np

from general import run
from synth import CELESTA, Stage, air, chance, eased, kick, sound, sweep, tock


@sound('PrizeWheel/turning', -21)
def turning():
    stage, at = Stage(5.2), 0.05
    while at < 4.9:
        stage.add(tock(1100, 0.008), at, 0.6)
        at += 0.04 + 0.36 * (at / 5) ** 4
    return stage.room(0.1, 0.4)


@sound('PrizeWheel/suspense', -22)
def suspense():
    """The last reel turns on. Some machines roll the drum to it."""
    stage, at, gap = Stage(5).add(sweep(5, 200, 3000), 0, 0.3), 0, 0.3
    while at < 4.8:
        stage.add(kick(), at, 0.8).add(tock(500 + 120 * at, 0.02), at + gap / 2, 0.4, -0.3)
        at += gap
        gap = max(0.09, gap * 0.94)
    return stage.room(0.15, 0.7)


@sound('PrizeWheel/waiting', -34)
def waiting():
    """Its lights run round and round. There is music already, so it has no notes."""
    stage = Stage(1.92, loop=True)
    for step in range(16):
        stage.add(tock((900, 1200, 1500, 1900)[step % 4], 0.02), step * 0.12, 0.5, np.cos(step * np.pi / 8) * 0.7)
    return stage.room(0.15, 0.6)


@sound('PrizeWheel/hall', -34)
def hall():
    """Other machines, far away."""
    stage = Stage(6, loop=True)
    for at in (0.2, 1.7, 2.6, 4.3):
        run(stage, [note + int(chance.integers(2)) * 12 for note in (72, 76, 79, 84)], 0.09, at, 0.2, CELESTA)
    return stage.room(0.5, 1.6)


@sound('Machines/stampede', -18)
def stampede():
    stage = Stage(3.4).add(eased(air(3.2, 40, 260), 0.3, 1), 0, 0.5)
    for _ in range(60):
        stage.add(kick(0.15), chance.uniform(0, 2.9), chance.uniform(0.2, 0.7), chance.uniform(-0.8, 0.8))
    return stage.overtones().room(0.15, 0.7)

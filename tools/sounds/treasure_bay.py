"""The map mini-game: the cannon and the sea."""
import numpy as np

from synth import Stage, air, kick, sound, sweep, time, tock

FOLDER = 'packages/MINI_GAMES/'


@sound(FOLDER + 'mg_shot', -18)
def shot():
    stage = Stage(1.8)
    stage.add(kick(0.4), 0, 1)
    stage.add(air(0.6, 60, 1400) * np.exp(-8 * time(0.6)), 0, 0.9)
    stage.add(sweep(1.2, 2600, 700), 0.3, 0.15)
    return stage.room(0.2, 0.6)


@sound(FOLDER + 'mg_hit', -19)
def hit():
    stage = Stage(1.2)
    stage.add(air(0.8, 120, 4000) * np.exp(-6 * time(0.8)), 0, 0.9)
    for i, frequency in enumerate((220, 340, 280, 410)):
        stage.add(tock(frequency), 0.05 * i, 0.5)
    return stage.room(0.2, 0.5)


@sound(FOLDER + 'mg_waves', -28)
def waves():
    stage = Stage(3.2)
    stage.add(air(3, 250, 2200) * np.sin(np.pi * time(3) / 1.5) ** 2, 0, 0.6)
    return stage.room(0.1, 0.4)

"""What is heard in the free spins, the pick games and the jackpots of machines that bring nothing of their own."""
import numpy as np

from general import bubble, coin_hit, horns, run, sparkles
from synth import CELESTA, GLOCKENSPIEL, Stage, air, brass, chance, eased, kick, pitch
from synth import sound, struck, sweep, time, tock

FOLDER = 'Slots/Features/'


@sound(FOLDER + 'announce', -17)
def announce():
    stage = Stage(2.4).add(sweep(0.5, 400, 4500), 0, 0.2)
    for at, chord, length in ((0.2, (62, 67, 71), 0.14), (0.38, (62, 67, 71), 0.14), (0.56, (64, 67, 72, 76), 1)):
        horns(stage, chord, at, length, 0.25)
        stage.add(kick(), at, 0.5)
    sparkles(stage, 0.7, 0.9, 14)
    return stage.room(0.25, 1.3)


@sound(FOLDER + 'opening', -21)
def opening():
    """Free spins or a bonus begin. Fanfares and cheers sound with it, so it has no notes."""
    stage = Stage(2.2).add(sweep(1.1, 250, 4500), 0, 0.5)
    for beat, at in enumerate((0, 0.25, 0.5, 0.75, 0.875, 1)):
        stage.add(kick(), at, 0.4 + 0.1 * beat, (-1) ** beat * 0.3)
    sparkles(stage, 1, 0.7, 16)
    return stage.room(0.25, 1.2)


@sound(FOLDER + 'farewell', -19)
def farewell():
    stage = Stage(1.8)
    run(stage, (91, 88, 84, 79, 84), 0.1, partials=CELESTA)
    return stage.room(0.25, 1.2)


@sound(FOLDER + 'box_opens', -19)
def box_opens():
    stage = Stage(1.5).add(tock(420, 0.025), 0, 0.8).add(bubble(300, 800, 0.1), 0.04, 0.5)
    run(stage, (84, 88, 91), 0.05, 0.1, 0.4, GLOCKENSPIEL)
    return stage.add(coin_hit(), 0.2, 0.3).room(0.16, 0.7)


@sound(FOLDER + 'box_is_empty', -20)
def box_is_empty():
    stage = Stage(1.5)
    for i, note in enumerate((55, 54, 53)):
        stage.add(brass(pitch(note), 0.7 if i == 2 else 0.22, 0.5), i * 0.25, 0.6)
    return stage.overtones().room(0.15, 0.7)


@sound(FOLDER + 'fireworks', -20)
def fireworks():
    stage = Stage(4.5)
    for rocket in range(7):
        at, side = rocket * 0.48 + chance.uniform(0, 0.15), chance.uniform(-0.8, 0.8)
        stage.add(sweep(0.4, 900, 5000, 0.8), at, 0.12, side).add(kick(), at + 0.4, 0.9, side)
        stage.add(eased(air(0.6, 200, 6000) * np.exp(-time(0.6) / 0.1)), at + 0.4, 0.5, side)
        for _ in range(12):
            stage.add(tock(chance.uniform(2000, 5000), 0.003), at + chance.uniform(0.55, 1), 0.12, side)
    return stage.overtones().room(0.3, 1.6)


@sound(FOLDER + 'jackpot_bells', -19)
def jackpot_bells():
    stage = Stage(4.6)
    for i in range(40):
        stage.add(struck(pitch((84, 88, 91, 96)[i % 4]), GLOCKENSPIEL, 0.6), i * 0.075, 0.25, (-1) ** i * 0.5)
    for at, chord, length in ((0, (60, 64, 67), 0.7), (0.8, (65, 69, 72), 0.7), (1.6, (67, 71, 74), 0.7)):
        horns(stage, chord, at, length, 0.22)
        stage.add(kick(), at, 0.6)
    horns(stage, (67, 72, 76, 79), 2.4, 1.5, 0.24)
    return stage.add(kick(), 2.4, 0.8).room(0.25, 1.5)


@sound(FOLDER + 'thunder', -17)
def thunder():
    stage = Stage(5)
    for strike in range(4):
        stage.add(eased(air(0.3, 900, 7000) * np.exp(-time(0.3) / 0.06)), strike, 0.3, (-1) ** strike * 0.4)
        stage.add(eased(air(1.8, 35, 260) * np.exp(-time(1.8) / 0.6)), strike + 0.04, 1)
    return stage.overtones().room(0.3, 1.6)


@sound(FOLDER + 'fireball', -22)
def fireball():
    return Stage(1).add(sweep(0.55, 180, 1800), 0, 0.6).add(kick(), 0.45, 0.6).room(0.2, 0.7)

"""The sounds of scratch cards and of the mystery box."""
from general import horns, sparkles
from synth import Stage, air, eased, kick, sound, sweep


@sound('scratchAudio', -22)
def scratching():
    stage = Stage(3.1)
    for stroke in range(12):
        stage.add(eased(air(0.22, 1800 + stroke % 2 * 900, 7000), 0.05, 0.1), stroke * 0.25, 0.5)
    return stage.room(0.05, 0.3)


@sound('scratchWin', -16)
def scratch_win():
    stage = Stage(2.2)
    for at, chord, length in ((0, (67, 71), 0.12), (0.14, (69, 72), 0.12), (0.28, (67, 74, 79, 83), 0.8)):
        horns(stage, chord, at, length)
    sparkles(stage, 0.3, 0.9, 14)
    return stage.room(0.25, 1.2)


@sound('myst_box_start', -19)
def box_comes():
    stage = Stage(2.2)
    stage.add(kick(), 0.3, 0.7)
    sparkles(stage, 0.3, 1, 9)
    return stage.room(0.35, 1.5)


@sound('myst_box_reveal', -16)
def box_opens():
    stage = Stage(2.6)
    stage.add(sweep(0.5, 400, 6000), 0, 0.3)
    horns(stage, (65, 72, 77, 81), 0.35, 0.9)
    sparkles(stage, 0.35, 1.3, 22)
    return stage.room(0.3, 1.4)

"""The maze's doors."""
from synth import MARIMBA, Stage, kick, pitch, sound, struck, sweep, tock


@sound('packages/MAZE/maze_unlock', -22)
def unlock():
    stage = Stage(1)
    for at, frequency in ((0, 1500), (0.07, 1100), (0.18, 600)):
        stage.add(tock(frequency), at, 0.6)
    stage.add(sweep(0.5, 300, 900), 0.2, 0.25)
    return stage.room(0.15, 0.5)


@sound('packages/MAZE/maze_blocked', -20)
def blocked():
    stage = Stage(1.5)
    for at, note in ((0.45, 50), (0.7, 45)):
        stage.add(kick(), at, 0.5)
        stage.add(struck(pitch(note), MARIMBA), at, 0.6)
    return stage.overtones(2).room(0.15, 0.5)

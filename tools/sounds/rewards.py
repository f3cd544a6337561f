"""The sounds of rewards."""
from general import horns, sparkles
from synth import Stage, kick, sound


@sound('fanfare', -17)
def fanfare():
    stage = Stage(3.4)
    for at, chord, length in (
        (0, (67, 72), 0.12),
        (0.15, (67, 72), 0.12),
        (0.3, (67, 72), 0.12),
        (0.45, (64, 72, 76), 0.4),
        (0.9, (65, 72, 77), 0.25),
        (1.2, (60, 67, 76, 79, 84), 1.3),
    ):
        horns(stage, chord, at, length)
        stage.add(kick(), at, 0.4)
    sparkles(stage, 1.2, 1.2, 18)
    return stage.room(0.25, 1.4)

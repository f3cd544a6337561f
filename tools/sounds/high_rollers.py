"""The guests of the high rollers' lounge, and its opening."""
from general import clapping, horns, run, sparkles
from synth import Stage, sound

sound('packages/HIGH_ROLLERS_LOUNGE_SCENE/HighRollersGuests', -36)(lambda: clapping(6, 4, lambda share: 0.4, loop=True))


@sound('packages/HIGH_ROLLERS_LOUNGE_SCENE/HighRollersOpener', -14)
def opener():
    stage = Stage(5)
    run(stage, (57, 60, 64, 67, 71, 74, 76, 81), 0.14)
    horns(stage, (62, 65, 69, 72), 1.2, 0.5)
    horns(stage, (60, 64, 71, 76), 1.9, 1.6)
    sparkles(stage, 1.9, 1.6, 18)
    return stage.room(0.3, 1.4)

"""The album's pages and its envelopes."""
from synth import Stage, sound, sweep


@sound('Albums/page_turn', -24)
def page_turn():
    stage = Stage(0.7)
    stage.add(sweep(0.35, 900, 4200))
    stage.add(sweep(0.2, 3000, 700), 0.35, 0.6)
    return stage.room(0.1, 0.3)


@sound('packages/ENVELOPES/tear', -20)
def tear():
    stage = Stage(0.8)
    for i in range(9):
        stage.add(sweep(0.07, 1800 + 300 * i, 5000), i * 0.05, 0.5 + 0.05 * i)
    return stage.room(0.1, 0.3)

"""The album's music, its pages and its envelopes."""
from synth import SOUNDS, Stage, sound, sweep
from tunes import Tune

for name, tune in (
    ('STAMP_ALBUM_BASE/album_theme', Tune(13, beats=96, lead='celesta')),
    ('ENVELOPES/envelope_theme', Tune(14, key=67, beats=126, lead='bells')),
    ('WILD_GENIE/genie_theme', Tune(15, 'desert', 62, 104)),
    ('CLAW_REDEEM/claw_theme', Tune(16, 'blues', 60, 138, 'marimba')),
):
    SOUNDS['packages/' + name] = (tune.music, -22)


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

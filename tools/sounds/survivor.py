"""The survivor tournament's drums, its fire and its clock."""
from general import horns
from synth import Stage, air, bass, chance, kick, pitch, sound, tock

BEAT = 0.42
BARS = ((38, (62, 65, 69)), (38, (62, 65, 69)), (34, (62, 65, 70)), (33, (61, 64, 69))) * 2


@sound('packages/TOURNAMENT_ROYAL/survivor_theme', -22)
def theme():
    stage = Stage(len(BARS) * 4 * BEAT, loop=True)
    for bar, (root, chord) in enumerate(BARS):
        start = bar * 4 * BEAT
        for at in (0, 0.75, 1.5, 2, 2.75, 3.5):
            stage.add(kick(), start + at * BEAT, 0.35)
            stage.add(bass(pitch(root), BEAT * 0.45), start + at * BEAT, 0.3)
        for at in (1, 3, 3.25):
            stage.add(tock(420), start + at * BEAT, 0.25)
        for at, length in ((0, 3.2),) if bar < 4 else ((0, 0.6), (0.75, 0.6), (1.5, 2)):
            horns(stage, chord, start + at * BEAT, length * BEAT, 0.18)
    return stage.room(0.25, 1.4)


@sound('packages/TOURNAMENT_ROYAL/survivor_fire', -27)
def fire():
    stage = Stage(4, loop=True)
    stage.add(air(4, 60, 700), 0, 0.5)
    for _ in range(70):
        stage.add(tock(chance.uniform(1500, 4200), 0.004), chance.uniform(0, 4), chance.uniform(0.1, 0.5), chance.uniform(-0.7, 0.7))
    return stage.room(0.1, 0.5)


@sound('packages/TOURNAMENT_ROYAL/survivor_tick', -22)
def tick():
    stage = Stage(0.2)
    stage.add(tock(1200))
    return stage.room(0.1, 0.3)

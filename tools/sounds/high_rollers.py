"""Slow swing for the high rollers' lounge."""
from general import clapping, horns, run, sparkles
from synth import Stage, bass, keys, pitch, sound, tock

BARS = ((38, (60, 65, 69)), (43, (59, 65, 69)), (36, (59, 64, 67)), (45, (61, 64, 67))) * 2


def swing(beat, has_horns):
    stage = Stage(len(BARS) * 4 * beat, loop=True)
    for bar, (root, chord) in enumerate(BARS):
        start = bar * 4 * beat
        for step, interval in enumerate((0, 7, 12, 7)):
            stage.add(bass(pitch(root + interval), beat * 0.9), start + step * beat, 0.35)
            stage.add(tock(2400), start + (step + 0.66 * (step % 2)) * beat, 0.08)
        for at in (0, 1.66) if bar < 4 else (0.66, 2, 3.66):
            for note in chord:
                stage.add(keys(pitch(note), beat * 1.4), start + at * beat, 0.16)
        if has_horns:
            horns(stage, [note + 12 for note in chord], start + 2.66 * beat, beat, 0.14)
    return stage.room(0.25, 1.4)


sound('packages/HIGH_ROLLERS_LOUNGE_SCENE/HighRollersTheme', -17)(lambda: swing(0.62, False))  # played at half volume
sound('packages/HIGH_ROLLERS_LOUNGE/CelebLeagueTheme', -24)(lambda: swing(0.42, True))
sound('packages/HIGH_ROLLERS_LOUNGE_SCENE/HighRollersGuests', -36)(lambda: clapping(6, 4, lambda share: 0.4, loop=True))


@sound('packages/HIGH_ROLLERS_LOUNGE_SCENE/HighRollersOpener', -14)
def opener():
    stage = Stage(5)
    run(stage, (57, 60, 64, 67, 71, 74, 76, 81), 0.14)
    horns(stage, (62, 65, 69, 72), 1.2, 0.5)
    horns(stage, (60, 64, 71, 76), 1.9, 1.6)
    sparkles(stage, 1.9, 1.6, 18)
    return stage.room(0.3, 1.4)

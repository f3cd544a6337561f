"""The squads' march."""
from general import horns
from synth import Stage, bass, kick, pitch, sound, tock

BEAT = 0.5
BARS = ((45, (64, 69, 72)), (41, (65, 69, 72)), (48, (64, 67, 72)), (43, (62, 67, 71))) * 2


@sound('packages/SQUADS/SquadsTheme', -23)
def theme():
    stage = Stage(len(BARS) * 4 * BEAT, loop=True)
    for bar, (root, chord) in enumerate(BARS):
        start = bar * 4 * BEAT
        for beat in range(4):
            stage.add(bass(pitch(root + 7 * (beat % 2)), BEAT * 0.8), start + beat * BEAT, 0.35)
            stage.add(tock(900) if beat % 2 else kick(), start + beat * BEAT, 0.3)
        for at, length in ((0, 1.3), (1.5, 0.4), (2, 1.6)) if bar < 4 else ((0, 0.6), (0.75, 0.2), (1, 0.8), (2, 1.8)):
            horns(stage, chord, start + at * BEAT, length * BEAT, 0.2)
    return stage.room(0.2, 1.2)

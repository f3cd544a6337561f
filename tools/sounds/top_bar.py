"""What is heard at the top bar."""
from synth import COIN, Stage, pitch, sound, struck


@sound('hover', -24)
def coin_arrives():
    """Fifteen of them come in a row, so it is short and light."""
    stage = Stage(0.4)
    stage.add(struck(pitch(95), COIN, 0.25), 0, 0.7, -0.4)
    stage.add(struck(pitch(100), COIN, 0.3), 0.035, 0.6, -0.4)
    return stage.room(0.12, 0.4)

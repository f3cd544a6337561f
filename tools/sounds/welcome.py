"""The sound of a new player's first coins."""
from general import coin_hit, horns, sparkles
from synth import Stage, sound


@sound('WelcomeBonusPopup_Coins', -20)
def first_coins():
    stage = Stage(3.8)
    for i in range(36):
        stage.add(coin_hit(0.9 + i * 0.012), i * 0.068, 0.35, 0.5 if i % 2 else -0.5)
    horns(stage, (60, 67, 72, 76, 79), 2.5, 0.8)
    sparkles(stage, 2.5, 0.8, 12)
    return stage.room(0.2, 1.0)

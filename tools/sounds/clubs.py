"""The fanfares of the clubs."""
from general import clapping, horns, run, sparkles
from synth import Stage, sound


@sound('Clubs/levelUp_long', -17)
def level_up_long():
    stage = Stage(3.2)
    run(stage, (60, 64, 67, 72, 76, 79, 84, 88), 0.13)
    horns(stage, (60, 67, 76, 84), 1.1, 1.2)
    sparkles(stage, 1.1, 1.2, 16)
    return stage.room(0.25, 1.2)


def welcome(key):
    stage = Stage(2)
    horns(stage, (key, key + 7), 0, 0.16)
    horns(stage, (key, key + 7, key + 12, key + 16), 0.22, 0.9)
    return stage.room(0.25, 1)


for club, key in (('millionaire', 60), ('billionaire', 64), ('trillionaire', 67)):
    sound(f'Clubs/welcome_{club}', -18)(lambda key=key: welcome(key))
sound('Clubs/claps', -22)(lambda: clapping(2.5, 20, lambda share: 1 - share))

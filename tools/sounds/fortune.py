"""What the older wheels play around a spin."""
from general import clapping, run
from synth import Stage, sound


def jingle(name, notes, step):
    def make():
        stage = Stage(len(notes) * step + 1.4)
        run(stage, notes, step)
        return stage.room(0.2, 0.8)

    sound(name, -20)(make)


jingle('royal_trumpet', (67, 67, 67, 72, 76, 79, 84), 0.14)
jingle('party', (72, 76, 79, 84, 88, 91, 96), 0.06)
jingle('hey', (79, 84), 0.1)
jingle('Speech/wheel_of_riches', (79, 77, 84, 84), 0.2)
jingle('Speech/the_stars_wheel', (76, 84, 88), 0.2)


@sound('cheers', -20)
def cheers():
    return clapping(2, 30, lambda share: min(1, share * 8, (1 - share) * 2))

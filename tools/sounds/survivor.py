"""The survivor tournament's fire and its clock."""
from synth import Stage, air, chance, sound, tock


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

"""Midnight Vault: a raccoon after the bank's gold."""
from draw import INK, box, circle
from machines.bodies import seated
from machines.brush import around, ball, both_sides, eye, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.scenery import lights, sky

machine = Machine(
    1132,
    'Midnight Vault',
    colour='#34466e',
    board='#1a6a88',
    glass='#0c1c30',
    accent='#3ae8c8',
    metal='steel',
    face='round',
    studs='notches',
    crowned=True,
    tune={
        'band': 'night', 'scale': 'minor', 'key': 57, 'beats': 120, 'leads': 'vibes clarinet piano',
        'verse': '1:1.1.3-1 4:4.4.6-4 1:5.5.8-5 V:7-5-2',
        'bridge': '6:8-6-5-6 3:7-5-3-5 4:6-4-1-4 V:5-2-7',
        'finale': '1:8.8.7.5. 4:.6.4.6.8 6:6-3-5-6 V:7---5',
    },
)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#2a1400', '#8a5a10', '#2a1400') if free else ('#06101e', '#1c3a58', '#06101e')))
    lockers = [(x, y) for x in range(10, 1920, 128) for y in range(20, 720, 104)]
    pic.path(''.join(box(x, y, 116, 92, 8) for x, y in lockers), '#ffffff14', stroke='#9ac8e855', stroke_width=3)
    pic.path(''.join(circle(x + 58, y + 46, 7) for x, y in lockers), '#ffd34a', opacity=0.6)
    pic.path(box(0, 750, 1920, 210), pic.linear('#3a5a78 0, #08101c 1'))
    for width, opacity in ((16, 0.2), (4, 0.9)):
        pic.line('M0 240L1920 700M0 660L1920 180M0 460L1920 520', '#ff3a4a', width, opacity=opacity)
    for x in (290, 1640):
        with pic.at(x, 740, 1.5):
            ingots(pic)
    lights(pic, '#3ae8c8')


@machine.beside
def beside(pic, free):
    for thing, x, y, size in ((safe, 1570, 470, 1.2), (sack, 458, 694, 0.9)):
        with pic.at(x, y, size):
            thing(pic)


@machine.picture(6, 'Dynamite', '#e8b020')
def dynamite(pic):
    with pic.at(0, 6, 1, 24):
        pic.line('M0 -46Q-4 -72 -24 -70', INK, 5)
        for x in (-26, 26, 0):
            paint(pic, box(x - 14, -48, 28, 112, 8), '#e8203a', 4)
        paint(pic, box(-42, -2, 84, 20, 4), '#2c2050', 3)
        pic.twinkle(-26, -70, 20)


@machine.picture(7, 'Banknotes', '#9440f2')
def notes(pic):
    for y, turn in ((22, 10), (0, -4), (-20, -16)):
        with pic.at(0, y, 1, turn):
            paint(pic, box(-66, -32, 132, 64, 6), '#5ac86a', 4)
            pic.line(box(-54, -22, 108, 44, 12) + circle(0, 0, 14), '#0c6a2a', 4)


@machine.picture(8, 'Sack', '#2a93f5')
def sack(pic):
    paint(pic, 'M-18 -34L-36 -70Q0 -58 36 -70L18 -34C84 10 76 72 0 72S-84 10 -18 -34Z', '#d8a868')
    stroke(pic, 'M-22 -34H22', '#e8203a', 8, 3)
    words(pic, 'LOOT', 0, 26, 84, 32, '#3fc43a', edge=4)


@machine.picture(9, 'Gold', '#d3122f')
def ingots(pic):
    for x, y in ((-38, 18), (38, 18), (0, -28)):
        paint(pic, f'M{x - 26} {y}h52l12 42h-76Z', 'gold', 4)
        shine(pic, f'M{x - 18} {y + 9}h28', 4)


@machine.hero
@machine.wild(10, '#14a890')
def raccoon(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-58 -14L-60 -66L-20 -44Z', '#7a7a9a')
    paint(pic, 'M-76 20Q-56 -52 0 -52T76 20Q40 64 0 64T-76 20Z', '#b0b0c8')
    pic.path('M-66 12Q-44 -30 0 -10Q44 -30 66 12Q36 34 0 12Q-36 34 -66 12Z', '#241838')
    paint(pic, circle(0, 38, 26, 20), '#ffffff', 2)
    for _ in both_sides(pic):
        eye(pic, -28, 2, 12, '#ffffff')
    pic.path(circle(0, 28, 10, 7), INK)
    pic.line('M-12 44q14 10 26 -4', INK, 4)
    paint(pic, 'M-40 -40C-36 -84 36 -84 40 -40Z', '#e8203a')


@machine.scatter(11, '#7a2ad8')
def key(pic):
    with pic.at(0, 0, 1, 45):
        stroke(pic, 'M0 -14V70M0 44h24M0 64h20' + circle(0, -42, 26), '#ffc22b', 14)


@machine.jackpot(12, '#e8481a')
def safe(pic):
    paint(pic, circle(0, 0, 68), 'steel')
    paint(pic, circle(0, 0, 50), 'steel_deep', 3)
    for _ in around(pic, 3):
        stroke(pic, 'M0 -44V44', '#ffc22b', 8, 3)
    ball(pic, 0, 0, 17, '#ffc22b')


@machine.extra('alarms', 1620, 220)
def alarms(pic):
    for _ in both_sides(pic):
        with pic.at(-694, 0, 1, -90):
            pic.glow(0, 0, 110, '#ff3a4a')
            paint(pic, 'M-36 34V0A36 40 0 0 1 36 0V34Z', '#ff3a4a')
            shine(pic, 'M-20 16V0Q-18 -18 -4 -24')
            paint(pic, box(-48, 30, 96, 20, 8), 'steel')


@machine.companion
def companion(pic):
    seated(pic, raccoon, '#7a88a8', '#d8e0f0', sack)

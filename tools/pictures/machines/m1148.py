"""Madame Mystra: a fortune teller's tent."""
from draw import box, circle, sparkle, star
from machines.bodies import standing
from machines.brush import around, ball, both_sides, eye, paint, shine, stroke
from machines.cabinet import Machine
from machines.props import person
from machines.scenery import lights, sky, stars
from things import gold_star

machine = Machine(
    1148,
    'Madame Mystra',
    colour='#a01c8a',
    glass='#24083e',
    accent='#e08aff',
    crowned=True,
    tune={
        'band': 'fair', 'scale': 'minor', 'key': 57, 'beats': 138, 'leads': 'accordion clarinet celesta',
        'verse': '1:5-4-3 V:2-x-2 1:3-5-8 4:6---4',
        'bridge': '3:7-5-7 7:9-7-4 6:8-6-3 V:5---7',
        'finale': '1:8---7 6:6---5 4:4-6-8 V:7-5-2',
    },
)
FRAME = '<sprite name="featured" sprite="1148/featured" active="false"/>'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#0c0428', '#0a5a7a' if free else '#3a1478', '#12052e')
    stars(pic, 160, 900)
    for r in (560, 640):
        pic.line(circle(960, 480, r), '#ffd98a', 3, opacity=0.5)
    for _ in both_sides(pic, 960):
        for fold in range(5, 0, -1):
            drape = f'M0 0H{fold * 110}Q{fold * 90} 400 {fold * 22 + 120} 600Q{fold * 40 + 130} 800 {fold * 44 + 120} 960H0Z'
            pic.path(drape, pic.linear('#3a0630 0, #8a1468 .8, #d84aa8 1', 0, 0, 1, 0))
        pic.line('M100 590q70 40 140 4', '#ffd34a', 14)
        pic.line('M400 0V300', '#ffd34a', 3)
        pic.glow(400, 330, 90)
        gold_star(pic, 400, 330, 64)
    lights(pic, '#e08aff')


@machine.picture(6, 'Tea Leaves', '#18a8a0')
def cup(pic):
    pic.line('M-16 -34q-14 -16 0 -26t0 -18M14 -34q-14 -16 0 -26', '#fff', 5, opacity=0.8)
    paint(pic, circle(0, 54, 68, 14), 'pearl')
    stroke(pic, 'M46 -6C86 -14 74 34 34 32', '#ffc22b', 8, 4)
    paint(pic, 'M-54 -18H54C54 76 -54 76 -54 -18Z', '#ff9ad8')
    paint(pic, circle(0, -18, 54, 12), '#8a4a1a', 4)


@machine.picture(7, 'Cards', '#e0483a')
def cards(pic):
    for turn, colour in ((-24, '#2a4ad8'), (24, '#7a2ad8'), (0, 'pearl')):
        with pic.at(0, 70, 1, turn):
            paint(pic, box(-36, -130, 72, 116, 8), colour, 4)
    paint(pic, star(0, -2, 30, 18, 10), 'gold', 2)


@machine.picture(8, 'Amulet', '#2a6ae0')
def amulet(pic):
    paint(pic, 'M0 -72L74 58H-74Z', 'gold')
    paint(pic, 'M-42 18Q0 -24 42 18Q0 54 -42 18Z', '#ffffff', 4)
    eye(pic, 0, 16, 17, '#2ae0c8')


@machine.hero
@machine.picture(9, 'Madame', '#e8a020')
def madame(pic):
    paint(pic, 'M-50 -10Q-80 50 -54 76H54Q80 50 50 -10Z', '#341858')
    for _ in both_sides(pic):
        pic.line(circle(-42, 40, 12), '#ffd34a', 5)
    person(pic, '#9a4ae8', '#2a1438', 12, 0.6, '#e8a878', '#d8246a')
    paint(pic, 'M-52 2C-74 -92 74 -92 52 2Q20 -6 0 -22Q-20 -6 -52 2Z', '#c82aa8')
    pic.line('M-50 -26Q-20 -30 0 -48Q20 -30 50 -26', '#ffd34a', 4)
    ball(pic, 0, -28, 10, '#2ae0c8', 3)


@machine.wild(10, '#2a3ad0')
def palm(pic):
    fingers = ((-34, -2, -24, 46), (-14, -18, -7, 56), (8, -18, 6, 56), (29, -6, 18, 48))
    hand = 'M-40 -8C-36 -24 36 -24 40 -8C44 30 30 70 0 72C-30 70 -44 30 -40 -8Z'
    for x, y, turn, length in fingers:
        with pic.at(x, y, 1, turn):
            paint(pic, box(-10, -length, 20, length + 16, 10), '#f0b088')
    with pic.at(36, 32, 1, 52):
        paint(pic, box(-11, -50, 22, 62, 11), '#f0b088')
    paint(pic, hand, '#f0b088')
    pic.path('M-34 -6C-30 -16 30 -16 34 -6L28 12H-30Z', '#f3b892')
    pic.line('M-26 44Q-18 12 20 10M-28 22Q0 34 26 26', '#a8502a', 4)
    paint(pic, 'M-22 22Q0 -4 22 22Q0 46 -22 22Z', '#ffffff', 3)
    eye(pic, 0, 21, 10, '#2ae0c8')


@machine.scatter(11, '#b01ca0')
def crystal(pic):
    paint(pic, 'M-28 36H28L48 70H-48Z', 'gold')
    ball(pic, 0, -10, 58, '#7ac8ff')
    pic.path(sparkle(12, -4, 28), '#fff')


@machine.jackpot(12, '#d3122f')
def comet(pic):
    for shift, colour in ((-18, '#ff9ad8'), (0, '#ffe05a'), (18, '#2ae0c8')):
        stroke(pic, f'M{18 + shift * 0.6:.0f} {shift - 10}Q-30 {shift + 6} -66 {shift + 40}', colour, 13, 4)
    gold_star(pic, 24, -18, 92)


for symbol in machine.symbols.values():
    symbol.inside, symbol.fields['ChildObject'] = FRAME, 'featured'


@machine.extra('featured', 226, 216)
def featured(pic):
    edge = box(-100, -96, 200, 192, 26)
    for width, opacity in ((22, 0.25), (12, 0.9)):
        pic.line(edge, '#3af0e0', width, opacity=opacity)
    pic.line(edge, '#fff', 4)
    for _ in around(pic, 4):
        pic.twinkle(90, 88, 18)


@machine.extra('ball', 760, 860)
def large_ball(pic):
    pic.glow(0, -60, 380, '#b86aff')
    paint(pic, 'M-330 400Q-170 330 0 352Q170 330 330 400Q170 426 0 420Q-170 426 -330 400Z', '#8a1ab0', 6)
    paint(pic, 'M-150 190H150Q150 280 214 330V378H-214V330Q-150 280 -150 190Z', 'gold', 7)
    pic.line('M-176 306H176M-206 346H206', '#8f4a0a', 6)
    for x in (-110, 0, 110):
        ball(pic, x, 326, 24, '#c82aa8')
    pic.solid(circle(0, -60, 300), pic.radial('#e8d0ff 0, #8a4ae8 .5, #2a1488 .9, #7ac8ff 1'), 7, 5)
    pic.line('M-200 20Q-60 140 120 60T180 -160M160 -200Q20 -280 -120 -180', '#fff', 22, opacity=0.14)
    shine(pic, 'M-236 -130Q-200 -260 -70 -302', 20)
    for _ in both_sides(pic):
        paint(pic, 'M-150 250Q-270 232 -262 128Q-232 204 -128 202Z', 'gold', 6)


@machine.companion
def companion(pic):
    standing(pic, madame, '#7a2ab8', 'gold', crystal, '#e8a878')

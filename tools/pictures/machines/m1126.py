"""Pumpkin Manor: a haunted house under a green moon."""
from draw import INK, box, circle, star
from machines.bodies import standing
from machines.brush import ball, both_sides, eye, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.props import face, person
from machines.scenery import cloud, hills, lights, orb, sky, stars

machine = Machine(
    1126,
    'Pumpkin Manor',
    colour='#4a1a7a',
    glass='#1c1030',
    accent='#ff8a1f',
    metal='steel',
    studs='notches',
    tune={
        'band': 'night', 'scale': 'minor', 'key': 57, 'beats': 116,
        'verse': '1:1.3.5.3. V:x.2.5.2. 1:1.3.5.8. 4:6.5.4.1.',
        'bridge': '6:8-6-3-6 3:7-5-3-5 4:8-6-4-6 V:7---5',
        'finale': '1:8.7.5.3. 4:4.6.8.6. 1:5.3.1.3. V:2.5.7.5.',
    },
)
BAT = 'M0 -14L10 -30L16 -12Q44 -44 84 -22Q62 -14 64 10Q44 -2 36 20Q18 8 0 36Q-18 8 -36 20Q-44 -2 -64 10Q-62 -14 -84 -22Q-44 -44 -16 -12L-10 -30Z'


def gourd(pic, colour='#ff8a1f'):
    stroke(pic, 'M0 -44Q-2 -66 16 -72', '#4fa83a', 13)
    for x, rx in ((-36, 40), (36, 40), (0, 36)):
        paint(pic, circle(x, 10, rx, 58), colour, 4)


def manor(pic):
    """Somebody is at home: every window is lit."""
    pic.glow(400, 620, 300, '#ff9a3a', 0.5)
    stone = pic.linear('#4a3478 0, #2a1650 .6, #1a0c34 1')
    for x, top, width, roof in ((270, 560, 250, 80), (290, 430, 84, 130), (428, 480, 76, 120), (352, 370, 90, 150)):
        pic.path(box(x, top, width, 800 - top), stone, stroke='#120626', stroke_width=4)
        eaves = f'M{x - 16} {top}L{x + width / 2} {top - roof}L{x + width + 16} {top}Z'
        pic.path(eaves, pic.linear('#7a4a9a 0, #2a1048 1'), stroke='#120626', stroke_width=4)
    windows = [(332 - 14, 456), (397 - 14, 400), (397 - 14, 476), (466 - 14, 508), (284, 596), (332, 596), (440, 596), (484, 596), (284, 674), (484, 674)]
    for x, y in windows:
        pic.glow(x + 14, y + 22, 44, '#ffb83a', 0.8)
        pic.path(f'M{x} {y + 46}V{y + 14}a14 14 0 0 1 28 0V{y + 46}Z', pic.linear('#fff3a0 0, #ff9a1f 1'), stroke='#120626', stroke_width=4)
        pic.line(f'M{x + 14} {y + 2}v42M{x} {y + 24}h28', '#3a1458', 3)
    pic.path('M372 800V690a26 26 0 0 1 52 0V800Z', pic.linear('#ffd060 0, #d8581a 1'), stroke='#120626', stroke_width=5)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#0c0420', *(('#6a1a3a', '#ff7a2a') if free else ('#1c2a4a', '#3a9a6a')), '#101828')
    stars(pic, 60)
    orb(pic, 1590, 270, 120, '#ffd08a' if free else '#d8ffb0')
    cloud(pic, 1500, 380, 300, '#5a4a8a')
    for x, y, size in ((1570, 300, 0.6), (1680, 224, 0.35), (420, 190, 0.4)):
        with pic.at(x, y, size, 12):
            pic.path(BAT, '#140828')
    manor(pic)
    hills(pic, 740, 40, '#2a1650', 2, 2)
    pic.line(''.join(f'M{x} 780V640' for x in range(1440, 1920, 36)) + 'M1440 670H1920', '#140828', 9)
    for x, y, size in ((240, 770, 0.8), (380, 800, 0.55), (1640, 790, 0.75)):
        with pic.at(x, y, size):
            lantern(pic)
    lights(pic, '#9aff8a')


@machine.beside
def beside(pic, free):
    stroke(pic, 'M1560 830Q1550 690 1530 560M1544 650Q1600 600 1610 520M1540 600Q1490 560 1486 500', '#3a2458', 30)
    for x, y in ((1462, 752), (500, 764)):
        paint(pic, f'M{x - 50} {y}V{y - 90}a50 50 0 0 1 100 0V{y}Z', '#8a80b0')
        words(pic, 'RIP', x, y - 76, 58, 28, '#4a4070', 'steel', edge=3)
    with pic.at(1612, 488, 0.5):
        owl = 'M-46 40Q-60 -40 -40 -66L-20 -46H20L40 -66Q60 -40 46 40Q0 74 -46 40Z'
        paint(pic, owl, '#6a4a9a')
        for _ in both_sides(pic):
            eye(pic, -20, -14, 15, '#ffe05a')
        pic.path('M-8 0H8L0 14Z', '#ff8a1f')


@machine.picture(6, 'Bat', '#e8a020')
def bat(pic):
    paint(pic, BAT, '#4a2a7a')
    for _ in both_sides(pic):
        eye(pic, -9, -2, 7, '#ffe05a')


@machine.picture(7, 'Hat', '#3fb84a')
def hat(pic):
    paint(pic, circle(0, 44, 76, 22), '#3a2068')
    paint(pic, 'M-42 40Q-26 -30 4 -72Q36 -76 56 -46Q34 -54 24 -44Q30 0 42 40Q0 56 -42 40Z', '#5a30a0')
    paint(pic, 'M-38 18Q0 32 36 18L42 40Q0 56 -42 40Z', '#ff8a1f', 3)
    pic.line(box(-11, 24, 22, 24, 4), '#ffe05a', 6)


@machine.picture(8, 'Cat', '#c03ad8')
def cat(pic):
    paint(pic, 'M-58 -10L-60 -70L-22 -42H22L60 -70L58 -10C78 76 -78 76 -58 -10Z', '#342858')
    for _ in both_sides(pic):
        eye(pic, -25, -2, 15, '#b8ff4a')
        pic.line('M-26 28l-46 -6M-26 34l-42 12M0 28q-4 14 -16 10', '#e8dcff', 3)
    pic.path('M-8 18H8L0 28Z', '#ff8ab0')


@machine.picture(9, 'Ghost', '#2a5ad8')
def ghost(pic):
    paint(
        pic,
        'M-46 -10C-50 -92 50 -92 46 -10L74 -18Q72 14 50 22L56 70L30 56L14 72L-4 56L-24 72L-36 56L-56 66L-50 22Q-72 14 -74 -18Z',
        '#f0f4ff',
    )
    face(pic, -26, 17, 9, 22)


@machine.hero
@machine.wild(10, '#7a2ad8')
def lantern(pic):
    gourd(pic)
    pic.path(
        'M-46 4L-28 -24L-12 4ZM46 4L28 -24L12 4ZM-50 22L-26 30L-18 22L-8 34H8L18 22L26 30L50 22Q36 60 0 58Q-36 60 -50 22Z',
        '#fff08a',
        stroke=INK,
        stroke_width=4,
    )


@machine.scatter(11, '#18a878')
def candle(pic):
    pic.glow(0, -46, 50)
    paint(pic, 'M0 -84C26 -50 20 -28 0 -28S-26 -50 0 -84Z', 'gold', 3)
    paint(pic, box(-22, -22, 44, 76, 8), 'pearl')
    paint(pic, box(-50, 46, 100, 16, 8), 'steel')


@machine.bonus(12, '#e8481a')
def treat(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-30 0L-74 -32Q-62 0 -74 32Z', '#b8ff4a')
    ball(pic, 0, 0, 42, '#b03ae0')
    shine(pic, 'M0 0q12 -4 10 10t-22 6t0 -36t38 14')


@machine.extra('pumpkin', 240, 200)
def pumpkin(pic):
    with pic.at(0, 6, 1.2):
        gourd(pic)


@machine.extra('treats', 240, 200)
def treats(pic):
    pic.glow(0, 0, 100)
    pic.path(star(0, 0, 96, 56, 10, 8), '#ffd84a', opacity=0.8)
    with pic.at(0, -16, 1.15, -14):
        treat(pic)


@machine.extra('trick', 240, 200)
def trick(pic):
    with pic.at(0, 0, 1.2):
        ghost(pic)


def witch(pic):
    paint(pic, 'M-52 -10Q-74 40 -56 82H56Q74 40 52 -10Z', '#e8702a')
    person(pic, '#ffb020', '#3a1a5a', 12, 0.6, '#a8d878', '#8a1a6a')
    with pic.at(-4, -54, 0.94):
        hat(pic)


@machine.companion
def companion(pic):
    standing(pic, witch, '#4a2a8a', '#ff8a2a', lantern, '#a8d878', 0.8)

"""Honey Hollow: bees in a summer meadow."""
from draw import INK, box, circle, rounded, star
from machines.bodies import seated
from machines.brush import around, ball, both_sides, darker, paint, rays, shine, stroke
from machines.cabinet import Machine
from machines.props import face, slab
from machines.scenery import cloud, hills, leaves, lights, orb, scattered, sky

machine = Machine(
    1117,
    'Honey Hollow',
    colour='#f0a020',
    glass='#4a2406',
    accent='#ffc22b',
    studs='notches',
    tune={
        'band': 'meadow', 'scale': 'major', 'key': 67, 'beats': 124,
        'verse': '1:3.556-5 4:4.668-6 1:5.338-5 5:4-3-2',
        'bridge': '6:8-8-a-8 3:7-7-5 4:6-6-8-6 5:5-6-7',
        'finale': '1:8--78-5 6:6--56-3 2:4.4.6-9 5:7-5-7',
    },
)
HONEY = '#ffb020'


def cell(r, x=0, y=0):
    return rounded(
        [(x + r * a, y + r * b) for a, b in ((0, -1), (0.87, -0.5), (0.87, 0.5), (0, 1), (-0.87, 0.5), (-0.87, -0.5))],
        r / 8,
    )


def blossom(pic, colour):
    for _ in around(pic, 9):
        paint(pic, circle(0, -44, 16, 28), colour, 4)
    ball(pic, 0, 0, 24, HONEY)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#7a3ac8', '#ff8a6a', '#ffe08a') if free else ('#2a9af0', '#9ae4ff', '#fff4c0')))
    rays(pic, 330, 250, 1100, '#fff6c0', 22, 0.35)
    orb(pic, 330, 250, 70, '#fff0a0')
    for x, y in ((620, 130), (1200, 230), (140, 400)):
        cloud(pic, x, y, 220, '#ffffff')
    hills(pic, 560, 46, '#a8dc8a', 2.4, 2)
    for x, y, size in ((180, 546, 40), (290, 552, 56), (396, 560, 44), (480, 566, 34), (1400, 560, 50)):
        leaves(pic, x, y, size, size * 0.8, '#6abf5a', 0)
    hills(pic, 610, 40, '#8ad84a', 2, 1)
    path = 'M280 960C430 850 300 800 360 720C400 670 380 640 424 606L440 606C440 640 470 670 430 726C390 800 560 850 520 960Z'
    pic.path(path, pic.linear('#f8e4b0 0, #d8a860 1'))
    hills(pic, 790, 34, '#3fb03a', 1.5, 4)
    for x, y, size in sorted(scattered(64, 690, 940, 5), key=lambda place: place[1]):
        near = 0.25 + (y - 650) / 600
        pic.line(f'M{x} {y}v100m0 {-100 + 60 * near:.0f}q{30 * near:.0f} {-30 * near:.0f} {44 * near:.0f} {-24 * near:.0f}', '#1f7a2a', 3 + 6 * near)
        with pic.at(x, y, near):
            petals, shade = (('#ffffff', '#d8d0f0'), ('#ff9ad8', '#d84aa0'), ('#ffe05a', '#f0a020'))[int(size * 3)]
            pic.path(star(0, 0, 70, 34, 9, 30), pic.radial(f'{petals} .5, {shade} 1'))
            pic.path(circle(0, 0, 20), '#e98a10')
    lights(pic, '#fff0a0')


def hollow(pic):
    """Of an old oak, full of honey."""
    hole = 'M1552 470C1596 470 1610 520 1604 580C1600 630 1584 656 1552 656C1520 656 1504 630 1500 580C1494 520 1508 470 1552 470Z'
    pic.line(hole, '#3c1c0a', 30)
    pic.line(hole, '#c88a50', 17)
    pic.path(hole, '#7a3404')
    with pic.inside(hole):
        for row in range(7):
            for x in range(1504 + 17 * (row % 2), 1620, 34):
                pic.path(cell(16, x, 478 + 29 * row), pic.linear('#a84a08 0, #ffb020 1'), stroke='#ffe08a', stroke_width=4)
    drip = 'M1512 622Q1552 600 1594 622V664Q1590 694 1580 668V656Q1570 644 1564 660V726Q1554 756 1546 726V676Q1536 656 1528 676V700Q1518 718 1513 696Z'
    pic.solid(drip, pic.linear('#fff0a0 0, #ffb020 .4, #e07a08 1'), 4, 3)


@machine.beside
def beside(pic, free):
    leaf = '#e0822a' if free else '#4fae34'
    leaves(pic, 1660, 330, 170, 120, darker(leaf, 0.2))
    trunk = 'M1416 980C1466 900 1480 800 1476 700C1472 590 1466 500 1440 430L1500 330H1620L1640 430C1620 520 1624 620 1636 720C1650 840 1690 920 1740 980Z'
    pic.solid(trunk, pic.linear('#6a3a18 0, #c8844a .3, #8a4f22 .6, #3c1c0a 1', 0, 0, 1, 0), 7, 0)
    pic.line('M1500 950C1520 860 1506 800 1500 740M1640 950Q1606 860 1616 760M1490 450Q1500 500 1484 560M1618 470Q1606 520 1614 580', '#3c1c0a', 7, opacity=0.7)
    hollow(pic)
    for x, y, rx, ry in ((1440, 370, 110, 80), (1690, 400, 120, 84), (1560, 320, 170, 116)):
        leaves(pic, x, y, rx, ry, leaf)
    with pic.at(440, 700, 0.8):
        jar(pic)


@machine.companion
def companion(pic):
    """He has found the honey."""
    seated(pic, bear, '#b86a24', '#ffd9a0', jar)
    with pic.at(0, -46, 1.3):
        pic.solid('M-16 44Q0 54 18 43V58Q12 72 8 58Q2 54 -2 60V72Q-8 82 -11 70Z', '#ffc22b', 3, 0)


@machine.extra('flying_bee', 210, 170)
def flying_bee(pic):
    with pic.at(0, 6):
        bee(pic)


@machine.ornament
def comb(pic):
    for x, y in ((-6, -272), (-34, -224), (-6, -176), (-6, 90), (-34, 140)):
        paint(pic, cell(32, x, y), HONEY, 4)


@machine.picture(6, 'Daisy', '#2a93f5')
def daisy(pic):
    blossom(pic, 'pearl')


@machine.picture(7, 'Ladybird', '#3fc43a')
def ladybird(pic):
    for _ in both_sides(pic):
        pic.line('M-10 -58Q-18 -78 -34 -74M-50 -10l-20 -10M-54 20h-20M-42 48l-18 14', INK, 6)
    paint(pic, circle(0, -42, 28, 22), '#3a2a58')
    paint(pic, circle(0, 16, 56), '#f0263f')
    pic.line('M0 -38V72', INK, 4)
    for _ in both_sides(pic):
        pic.path(circle(-24, -6, 10) + circle(-34, 26, 8) + circle(-16, 48, 8), INK)
        pic.path(circle(-11, -50, 5), '#fff')


@machine.picture(8, 'Honey', '#9440f2')
def jar(pic):
    paint(pic, 'M-36 -40C-78 -10 -66 70 -30 70H30C66 70 78 -10 36 -40Z', HONEY)
    paint(pic, 'M-44 -66H44L54 -30L28 -38L14 -26L0 -38L-16 -26L-30 -38L-54 -30Z', '#f0465a')
    paint(pic, cell(28, 0, 22), 'pearl', 3)
    shine(pic, 'M-44 0Q-50 26 -40 48')


@machine.picture(9, 'Bear', '#18b8a8')
def bear(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-46, -46, 23), '#a8601e')
        pic.path(circle(-46, -46, 11), '#ffc08a')
    paint(pic, circle(0, 6, 64, 60), '#b86a24')
    paint(pic, circle(0, 28, 30, 25), '#ffd9a0', 2)
    face(pic, 0, 27, 8)
    pic.path(circle(0, 15, 12, 8), INK)


@machine.hero
@machine.wild(10, '#2a93f5')
def bee(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-20 -6C-50 -70 -104 -40 -76 -6C-96 24 -54 36 -20 10Z', '#d8f4ff', 4)
        pic.line('M-12 -54Q-16 -76 -32 -76', INK, 5)
    body = circle(0, 30, 40, 46)
    paint(pic, body, '#ffc22b')
    with pic.inside(body):
        pic.line('M-44 26q44 20 88 0M-44 52q44 20 88 0', INK, 12)
    paint(pic, circle(0, -22, 40, 36), '#ffd84a')
    face(pic, -30, 15)


@machine.extra('spread', 236, 624)
def tall_bee(pic):
    slab(pic, 220, 604, '#2a93f5')
    for y, size in ((-206, 0.8), (206, 0.8), (0, 1.24)):
        with pic.at(0, y, size):
            bee(pic)


@machine.scatter(11, '#e0389a')
def flower(pic):
    blossom(pic, '#ffe05a')


@machine.bonus(12, '#1fa32a')
def hive(pic):
    for y, half in ((40, 58), (14, 64), (-12, 58), (-38, 44), (-60, 24)):
        paint(pic, box(-half, y - 6, 2 * half, 32, 16), HONEY, 4)
    pic.path(circle(0, 28, 17), INK)


@machine.extra('wax', 250, 250)
def wax(pic):
    paint(pic, cell(119), 'gold')
    paint(pic, cell(90), '#ffd98a', 2)
    stroke(pic, 'M-22 -14q22 -24 44 0M-30 10q30 -24 60 0', HONEY, 9, 0)


@machine.extra('wasp', 250, 250)
def wasp(pic):
    paint(pic, cell(119), '#5a3a48')
    paint(pic, circle(0, 4, 60, 56), '#c8b83a')
    pic.line('M-14 -40l-14 -24M14 -40l14 -24', INK, 6)
    face(pic, 0, 20, 8, -12)


def sweet(name, draw):
    @machine.extra(name, 250, 250)
    def filled(pic):
        paint(pic, cell(119), '#b8620c')
        with pic.at(0, -14, 1):
            draw(pic)


for each in (('sweet_jar', jar), ('sweet_flower', flower), ('sweet_bee', bee)):
    sweet(*each)

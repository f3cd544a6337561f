"""Marble Bull: a white temple on a blue sea, by day and by night."""
from draw import INK, box, circle, polygon
from machines.brush import ball, both_sides, eye, paint, shine, stroke
from machines.cabinet import Machine
from machines.herd import herd
from machines.scenery import cloud, hills, lights, orb, sky, stars
from machines.town import Town

machine = Machine(
    1160,
    'Marble Bull',
    colour='#e8ecf8',
    board='#1a58d8',
    glass='#123a8a',
    accent='#3a9cff',
    face='round',
    crowned=True,
    tune={
        'band': 'desert', 'scale': 'minor', 'key': 62, 'beats': 108, 'leads': 'banjo clarinet accordion',
        'verse': '1:1-345-5 4:6-5-4 V:5-4-2-x 1:1---..5',
        'bridge': '3:7-8-9-7 7:9-8-7-4 6:8-7-6-3 V:5---7',
        'finale': '1:8-876-5 4:6-654-1 V:2-4-5-7 1:8---5',
    },
)
MARBLE = '#eef0fa'


def left_shore(town):
    town.cliff('M0 330C120 320 200 360 260 420C330 470 400 520 440 600C490 690 560 740 590 960H0Z')
    town.temple(160, 346, 200)
    town.cypress(40, 340, 130)
    town.cypress(284, 430, 100)
    town.house(292, 500, 84, 62)
    town.church(180, 520, 112)
    town.cypress(396, 560, 90)
    town.house(64, 520, 108, 84, '#ffb08a')
    town.belfry(20, 560, 44)
    town.house(330, 600, 104, 78, '#ffe08a')
    town.stairs(262, 640, 56, 7)
    town.house(146, 630, 110, 90)
    town.blossoms(170, 560, 40)
    town.house(24, 650, 112, 100)
    town.church(352, 700, 120)
    town.blossoms(336, 690, 30)
    town.house(206, 740, 130, 96, '#8ad0ff')
    town.house(54, 770, 136, 104)
    town.cypress(204, 770, 130)
    town.house(400, 810, 110, 80)
    town.church(250, 860, 130)
    town.house(90, 890, 130, 90, '#ffe08a')
    for x, y in ((400, 770), (80, 690), (110, 810)):
        town.blossoms(x, y, 34)


def right_shore(town):
    town.cliff('M1920 380C1800 350 1720 400 1660 450C1580 500 1530 540 1500 620C1440 710 1380 760 1340 960H1920Z')
    town.mill(1740, 400, 46)
    town.cypress(1850, 400, 130)
    town.house(1618, 500, 90, 66, '#ffb08a')
    town.house(1730, 500, 104, 90)
    town.belfry(1850, 520, 52)
    town.church(1530, 610, 130)
    town.cypress(1690, 600, 110)
    town.house(1710, 610, 120, 84, '#8ad0ff')
    town.blossoms(1740, 540, 40)
    town.house(1842, 640, 110, 110)
    town.house(1480, 700, 110, 70)
    town.stairs(1600, 720, 60, 8)
    town.church(1700, 730, 140)
    town.blossoms(1700, 720, 36)
    town.house(1430, 800, 130, 84, '#ffe08a')
    town.house(1580, 830, 130, 94)
    town.house(1760, 850, 150, 110)
    town.cypress(1744, 850, 120)
    town.blossoms(1590, 750, 40)


@machine.backdrop
def backdrop(pic, night):
    sky(pic, *(('#040828', '#142468', '#3a4aa8') if night else ('#1a6ae0', '#6ac0ff', '#e8f8ff')), '#ffffff')
    if night:
        stars(pic)
    else:
        cloud(pic, 1500, 210, 240, '#ffffff')
        cloud(pic, 560, 150, 200, '#ffffff')
    orb(pic, 430, 220, 56, '#dce8ff' if night else '#fff0a0')
    hills(pic, 560, 26, '#3a4a98' if night else '#8ac0ec', 2, 0.6)
    pic.path(box(0, 574, 1920, 400), pic.linear('#2a4ab0 0, #08123a 1' if night else '#7ae4f4 0, #2ab8e8 .15, #0a4ab8 1'))
    waves = 'M560 600h120M760 620h90M1000 604h160M640 660h180M1100 670h220M900 700h120M700 760h200M1060 780h260'
    pic.line(waves, '#fff', 4, opacity=0.4)
    town = Town(pic, night)
    left_shore(town)
    right_shore(town)
    lights(pic, '#ffd95a' if night else '#ffffff', 16)


@machine.extra('pillar', 130, 760)
def pillar(pic):
    pic.solid(box(-38, -320, 76, 640), pic.linear('#a8b0d8 0, #ffffff .35, #8a94c4 1', 0, 0, 1, 0), 5, 0)
    pic.line('M-20 -310V310M0 -310V310M20 -310V310', '#8a94c4', 4)
    for y in (-362, 326):
        paint(pic, box(-58, y, 116, 36, 8), MARBLE)
    for y in (-326, 306):
        paint(pic, box(-46, y, 92, 20, 8), 'gold', 4)


@machine.picture(6, 'Olives', '#f0b030')
def olives(pic):
    stroke(pic, 'M-56 60Q-10 20 48 -56', '#7a5a24', 7, 4)
    for x, y, turn in ((-30, 36, -20), (-4, 8, -14), (22, -22, -10), (40, -44, 50), (14, -12, 104)):
        with pic.at(x, y, 1, turn):
            paint(pic, 'M0 0Q-18 -28 0 -54Q18 -28 0 0Z', '#5ab04a', 3)
    ball(pic, -8, 52, 18, '#6a2a7a')
    ball(pic, 28, 32, 18, '#8ab82a')


@machine.picture(7, 'Ship', '#1ab0a0')
def ship(pic):
    stroke(pic, 'M-2 -78V20', '#b8783a', 7, 3)
    sail = 'M-50 -66H46Q64 -30 42 8H-54Q-32 -30 -50 -66Z'
    paint(pic, sail, 'pearl')
    with pic.inside(sail):
        pic.line('M-60 -46H70M-60 -18H70', '#d8283a', 13)
    pic.line('M-40 50L-52 76M-16 52L-26 78M8 52L0 78M32 50L26 76', '#ffd9a0', 6)
    paint(pic, 'M-84 -6Q-76 24 -56 26H48Q74 22 80 -10Q96 58 44 60H-48Q-88 52 -84 -6Z', '#a85a2a')
    pic.line('M-58 42H40', '#ffc22b', 5)
    eye(pic, 60, 36, 8, '#3ab0ff')


@machine.picture(8, 'Dolphin', '#e85a9a')
def dolphin(pic):
    paint(pic, 'M-20 -44Q-20 -72 -40 -76Q4 -78 14 -50Z', '#3a8ae8', 4)
    paint(
        pic, 'M78 -6L58 -18C40 -74 -76 -62 -54 38L-76 64L-48 56L-26 74L-36 38C-26 -4 20 -6 44 2Q70 8 78 -6Z', '#4aa8ff'
    )
    paint(pic, 'M6 -8Q6 22 -12 30Q22 26 28 -4Z', '#3a8ae8', 4)
    eye(pic, 38, -22, 6)
    shine(pic, 'M-40 -12Q-24 -44 10 -42')


@machine.picture(9, 'Double axe', '#d8283a')
def axe(pic):
    stroke(pic, 'M0 -66V72', '#8a4a1a', 11)
    for _ in both_sides(pic):
        paint(pic, 'M-6 -30Q-34 -34 -52 -66Q-92 -16 -52 34Q-34 2 -6 -2Z', 'gold')
    ball(pic, 0, -16, 14, '#3a9cff')


@machine.wild(10, '#1a58d8')
def maze(pic):
    paint(pic, box(-58, -58, 116, 116, 14), MARBLE)
    pic.line('M-42 42V-42H42V42H-21V-21H21V21H0V0', '#1a58d8', 10)


@machine.scatter(11, '#3a2aa0')
def thread(pic):
    stroke(pic, 'M10 46C50 64 56 8 84 34', '#ff7a8a', 8, 3)
    ball = circle(-6, -4, 56)
    paint(pic, ball, '#e8283f')
    with pic.inside(ball):
        for turn, colour in ((-40, '#a81838'), (35, '#ffb0b0')):
            with pic.at(-6, -4, 1, turn):
                pic.line('M-60 4Q0 -20 60 4M-60 20Q0 -4 60 20M-60 36Q0 12 60 36M-60 52Q0 28 60 52', colour, 6)


@herd(machine, 'Bull', '#2a7af0')
def bull(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-30 -24C-90 -26 -92 -62 -62 -86C-70 -56 -54 -50 -24 -50Z', 'gold', 4)
        paint(pic, 'M-40 -22Q-66 -28 -78 -6Q-56 8 -38 -4Z', MARBLE, 4)
    paint(pic, 'M0 -56Q48 -56 46 -14L30 44H-30L-46 -14Q-48 -56 0 -56Z', MARBLE)
    paint(pic, circle(0, 44, 36, 24), '#c8c4e8', 4)
    for _ in both_sides(pic):
        eye(pic, -23, -8, 9, '#5ac8ff')
        pic.line('M-38 -24L-12 -15M-20 36l7 6', INK, 5)
    stroke(pic, 'M-11 52A15 15 0 1 0 11 52', '#ffc22b', 6, 3)
    paint(pic, polygon([(0, -50), (9, -37), (0, -24), (-9, -37)]), '#3a9cff', 2)


@machine.extra('standing_bull', 360, 520)
def standing_bull(pic):
    """A statue that has come to life on its plinth."""
    paint(pic, box(-150, 176, 300, 76, 10), MARBLE)
    paint(pic, box(-166, 160, 332, 28, 10), 'gold', 4)
    pic.line(''.join(f'M{x} 238v-32h28v20h-14' for x in range(-130, 120, 38)), '#1a58d8', 6)
    stroke(pic, 'M92 20C150 10 160 70 138 110', '#c8c4e8', 12, 4)
    paint(pic, circle(136, 118, 13, 20), 'gold', 4)
    for x in (-70, 70):
        paint(pic, box(x - 30, 40, 60, 104, 18), '#c8c4e8')
        paint(pic, f'M{x - 34} 160L{x - 28} 130H{x + 28}L{x + 34} 160Z', 'gold', 4)
    paint(pic, 'M0 -110C84 -110 122 -54 110 16C100 74 62 104 0 104S-100 74 -110 16C-122 -54 -84 -110 0 -110Z', MARBLE)
    for x in (-38, 38):
        paint(pic, box(x - 29, 56, 58, 100, 18), MARBLE)
        paint(pic, f'M{x - 34} 164L{x - 28} 132H{x + 28}L{x + 34} 164Z', 'gold', 4)
    pic.line('M-74 -50Q-60 -86 -22 -94M-34 40Q0 60 34 40M-84 20Q-76 50 -58 66', '#b0b4dc', 6)
    with pic.at(0, -104, 1.5):
        bull(pic)

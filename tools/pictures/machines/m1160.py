"""Marble Bull: a white temple on a blue sea, by day and by night."""
from draw import INK, box, circle, polygon
from machines.brush import ball, both_sides, eye, paint, shine, stroke
from machines.cabinet import Machine
from machines.herd import herd
from machines.scenery import cloud, orb, sky, stars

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
    },
)
MARBLE = '#eef0fa'


@machine.backdrop
def backdrop(pic, night):
    sky(pic, *(('#040828', '#142468', '#3a4aa8') if night else ('#1a6ae0', '#6ac0ff', '#e8f8ff')), '#ffffff')
    stars(pic) if night else cloud(pic, 1580, 230, 220, '#ffffff')
    orb(pic, 300, 230, 56, '#dce8ff' if night else '#fff0a0')
    pic.path(box(0, 560, 1920, 400), pic.linear('#1a3a8a 0, #08123a 1' if night else '#2ab8e8 0, #0a4ab8 1'))
    wall = '#8a98d0' if night else '#ffffff'
    for _ in both_sides(pic, 960):
        pic.path(
            'M0 480Q260 480 520 800L600 960H0Z', pic.linear('#3a3a6a 0, #141438 1' if night else '#d8b888 0, #8a6a4a 1')
        )
        for x, y in ((60, 440), (170, 500), (40, 580), (270, 600), (150, 660), (330, 730), (50, 760), (210, 800)):
            pic.path(f'M{x + 14} {y}a36 36 0 0 1 72 0Z', '#1a58d8')
            pic.path(box(x, y, 100, 90, 4), pic.linear(f'{wall} 0, #9aa8d8 1'))
            pic.path(box(x + 20, y + 26, 18, 30, 9) + box(x + 60, y + 26, 18, 30, 9), '#ffd95a' if night else '#1a58d8')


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

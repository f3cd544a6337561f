"""Pirate Plunder: a captain, his parrot, and a cove at sunset."""
from draw import INK, box, circle, star
from machines.bodies import standing
from machines.brush import around, ball, both_sides, eye, paint, stroke
from machines.coin_game import CoinMachine
from machines.props import person
from machines.scenery import cloud, hills, orb, sky

machine = CoinMachine(1141, 'Pirate Plunder', colour='#7a3420', glass='#0e3440', accent='#ff5a3a', studs='notches',
    crowned=True,
    tune={
        'band': 'jig', 'scale': 'minor', 'key': 62, 'beats': 168, 'leads': 'accordion whistle banjo',
        'verse': '1:5-54-3 7:4-42-x 1:1-13-5 V:5--2',
        'bridge': '3:7-75-3 7:9-97-4 6:8-86-3 V:5--7',
        'finale': '1:8-87-5 6:6-65-3 4:4-46-8 V:7--9',
    })
WOOD, BONE, BLACK = '#a8602c', '#fff4dc', '#342c48'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#081030', '#1c3a78', '#48a0b8', '#103048') if free else ('#40205c', '#e8506a', '#ffc060', '#ff9a50')))
    orb(pic, 1580, 560, 110, '#e8f8ff' if free else '#fff0a0')
    for x, y in ((300, 160), (1000, 90), (1640, 220)):
        cloud(pic, x, y, 280, '#ffd0b0')
    hills(pic, 650, 8, '#1888a8', 14)
    with pic.at(320, 540, 2.3):
        ship(pic)
    hills(pic, 720, 12, '#10789c', 10, 1)
    hills(pic, 880, 30, '#f0c878', 1.5, 1)
    stroke(pic, 'M1700 920Q1740 660 1670 430', '#8a5028', 30)
    for turn in (-200, -160, -110, -60, -15, 25):
        with pic.at(1670, 430, 1, turn):
            paint(pic, 'M0 0Q100 -70 210 10Q100 -6 0 0Z', '#1f9a48')


@machine.ornament
def helm(pic):
    with pic.at(-16, 64, 0.74):
        for _ in around(pic, 8):
            stroke(pic, 'M0 0V-76', WOOD, 11, 4)
        stroke(pic, circle(0, 0, 50), WOOD, 14, 4)
        ball(pic, 0, 0, 18, '#ffc22b')


@machine.picture(6, 'Compass', '#38a858')
def compass(pic):
    paint(pic, circle(0, 0, 70), 'gold')
    paint(pic, circle(0, 0, 54), BONE, 3)
    pic.path(star(0, 0, 40, 12, 4, 0, 45), '#b89868')
    paint(pic, star(0, 0, 52, 12, 4), '#2a58a8', 2)
    pic.path('M0 -52L10 -8H-10Z', '#e8283f')
    ball(pic, 0, 0, 8, '#ffc22b', 2)


@machine.picture(7, 'Cannon', '#e8902a')
def cannon(pic):
    with pic.at(0, -4, 1, -24):
        paint(pic, 'M-46 -32L60 -20V20L-46 32C-86 28 -86 -28 -46 -32Z', '#4a4868')
        paint(pic, box(54, -27, 18, 54, 7), 'gold', 4)
        paint(pic, box(-14, -31, 12, 62, 5), 'gold', 3)
    with pic.at(-14, 42, 0.55):
        stroke(pic, circle(0, 0, 54) + 'M-54 0H54M0 -54V54', WOOD, 16, 7)


@machine.picture(8, 'Parrot', '#28a8e0')
def parrot(pic):
    paint(pic, 'M-20 -52L-52 -74L-40 -44L-68 -46L-48 -22Z', '#ffc22b', 4)
    paint(pic, 'M-58 78C-60 -20 -46 -64 0 -64C44 -64 46 -10 30 20L40 78Z', '#f0263f')
    paint(pic, 'M-62 78Q-60 20 -26 28Q0 40 -4 78Z', '#38c048', 4)
    pic.path(circle(6, -26, 22), '#fff')
    eye(pic, 6, -28, 10)
    paint(pic, 'M30 -42C76 -44 82 6 58 26Q54 2 22 0Z', 'gold')


@machine.hero
@machine.picture(9, 'Captain', '#9a40d8')
def captain(pic):
    paint(pic, 'M-50 -10C-66 50 -30 66 0 84C30 66 66 50 50 -10Z', '#d8541c')
    person(pic, '#2a9ad8', '#a83a10', -4, 0.62, '#f4b884')
    paint(pic, 'M-50 4Q-34 30 0 20Q34 30 50 4C62 52 30 68 0 86C-30 68 -62 52 -50 4Z', '#d8541c', 4)
    paint(pic, 'M-82 -18Q-60 -40 -46 -60Q0 -100 46 -60Q60 -40 82 -18Q0 -42 -82 -18Z', BLACK)
    pic.line('M-74 -22Q0 -44 74 -22', '#ffc22b', 5)
    with pic.at(0, -56, 0.27):
        skull(pic)
    pic.line('M-6 -30L46 8', INK, 5)
    pic.path(circle(20, -4, 17), INK)
    pic.line('M10 -10Q14 -16 20 -16', '#8a7ab0', 4)
    paint(pic, 'M-18 36H18Q0 60 -18 36Z', '#ffffff', 3)
    for _ in both_sides(pic):
        paint(pic, 'M0 20Q-24 12 -42 32Q-16 40 0 28Z', '#f07a2c', 3)
    ball(pic, 0, 15, 9, '#f49874', 2)


def skull(pic):
    stroke(pic, 'M-62 -44L62 56M62 -44L-62 56', BONE, 15, 4)
    paint(pic, 'M0 -64C62 -64 60 10 28 22V48H-28V22C-60 10 -62 -64 0 -64Z', BONE)
    pic.path(circle(-20, -14, 14) + circle(20, -14, 14) + 'M0 2L8 18H-8Z', INK)
    pic.line('M-13 32V46M0 32V46M13 32V46', INK, 4)


machine.wild(10, '#c81c38')(skull)


@machine.scatter(11, '#1888c8')
def ship(pic):
    stroke(pic, 'M-22 40V-62M28 40V-76', WOOD, 5, 2)
    paint(pic, 'M28 -78l30 7l-30 8Z', BLACK, 2)
    for x, top, width in ((-22, -48, 24), (28, -58, 27)):
        paint(pic, f'M{x - width} {top}h{2 * width}Q{x + width + 12} -14 {x + width} 20h{-2 * width}Q{x - width + 12} -14 {x - width} {top}Z', BONE, 3)
    paint(pic, 'M-72 16H-44V30H50L82 20Q64 66 36 66H-46Q-68 56 -72 16Z', WOOD, 4)
    pic.path(''.join(circle(x, 47, 5) for x in (-32, -8, 16, 40)), '#ffe070')


machine.coins('#f0a818')(skull)


@machine.companion
def companion(pic):
    standing(pic, captain, '#b01c34', 'gold', compass, lifted=0.8)

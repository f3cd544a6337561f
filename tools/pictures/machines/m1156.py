"""Moonlit Panda: a bamboo grove under a full moon, hung with lanterns."""
from draw import INK, box, circle
from machines.bodies import seated
from machines.brush import around, ball, both_sides, darker, eye, lighter, paint, stroke
from machines.cabinet import Machine
from machines.scenery import cloud, hills, lights, mountains, orb, scattered, sky, stars

machine = Machine(
    1156,
    'Moonlit Panda',
    colour='#2f9e5a',
    glass='#0b3a40',
    accent='#ff7a8a',
    crowned=True,
    tune={
        'band': 'east', 'scale': 'major', 'key': 67, 'beats': 92, 'leads': 'flute koto celesta',
        'verse': '1:8---6-5 6:6---5-3 2:2---3-5 5:5-----..',
        'bridge': '4:6---8-9 1:a---8 6:8---6-5 5:2---5',
        'finale': '1:3---5-6 4:8---6 2:9---8-6 5:5---2',
    },
)
FUR, BLACK = '#f4f2ff', '#332a4e'


def leaf(pic, x, y, size, turn, colour, ink=3):
    with pic.at(x, y, size, turn):
        paint(pic, 'M0 0Q30 -18 78 0Q30 18 0 0Z', colour, ink)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#2a0838', '#a01c50', '#ff9a5a') if free else ('#06183a', '#14587a', '#6ad0b8')))
    stars(pic, 80)
    orb(pic, 330, 250, 105, '#fff2c0')
    mountains(pic, 760, 330, '#5a2058' if free else '#1c5a70')
    cloud(pic, 1600, 330, 260, '#d8fff0')
    green = '#6a2a48' if free else '#1f8a58'
    for x, y, size in scattered(30, 100, 700, 5):
        shade = darker(green, 0.55 * (1 - size))
        pic.line(f'M{x} 960L{x + 30} 0', shade, 14 + 22 * size)
        pic.line(f'M{x} 960L{x + 30} 0', lighter(shade, 0.3), 18 + 22 * size, stroke_dasharray='7 150', stroke_linecap='butt')
        for turn in (-20, 25, 170):
            leaf(pic, x + 16, y, 1 + size, turn, shade, 0)
    hills(pic, 870, 24, darker(green, 0.4))
    lights(pic, '#ffd070', 70 if free else 36, 22)


@machine.ornament
def bamboo(pic):
    for y in range(-300, 300, 100):
        paint(pic, box(-26, y, 36, 96, 12), '#6acb3a', 4)
    for y, turn in ((-236, 200), (-236, 160), (100, 205), (200, 150)):
        leaf(pic, -14, y, 1, turn, '#3ab84a')


@machine.wild(1, '#1767dd')
def stalks(pic):
    for x, turn, top in ((-30, -9, -30), (30, 10, -20), (0, 0, -30)):
        with pic.at(x, 0, 1, turn):
            for y in range(60, top, -42):
                paint(pic, box(-13, y - 40, 26, 40, 7), '#7ad03a', 4)
    for x, y, size, turn in ((12, -40, 0.8, -28), (-12, -16, 0.8, 205), (14, 14, 0.7, 18), (-40, -48, 0.5, 215)):
        leaf(pic, x, y, size, turn, '#2fb04a', 4)


@machine.picture(6, 'Teapot', '#e8803a')
def teapot(pic):
    stroke(pic, 'M-34 -22C-40 -84 40 -84 34 -22', '#c88a3a', 8, 4)
    stroke(pic, 'M-44 26Q-66 20 -70 -12', '#3ac8a0', 14, 4)
    paint(pic, circle(4, 20, 58, 46), '#3ac8a0')
    paint(pic, box(-24, -34, 56, 14, 7), 'gold', 4)
    for _ in around(pic, 5, 6, 22):
        pic.path(circle(0, -13, 9), '#fff')
    ball(pic, 6, 22, 6, '#ffc22b', 2)


@machine.picture(7, 'Bonsai', '#b078e8')
def bonsai(pic):
    stroke(pic, 'M-4 44C-34 20 26 4 -2 -30M2 8Q30 2 42 -8', '#9a5a2a', 15)
    for x, y, across, down in ((-34, -18, 34, 20), (44, -14, 32, 19), (2, -52, 46, 27)):
        paint(pic, circle(x, y, across, down), '#3ab84a')
        pic.line(f'M{x - across * 0.5:.0f} {y - down * 0.3:.0f}q{across * 0.4:.0f} {-down * 0.5:.0f} {across * 0.8:.0f} 0', '#c8ff9a', 5)
    paint(pic, 'M-52 44H52L40 76H-40Z', '#1f6fd8')
    paint(pic, box(-60, 36, 120, 14, 6), '#2a93f5', 4)


@machine.picture(8, 'Rice', '#1fa8d8')
def rice(pic):
    stroke(pic, 'M14 -10L54 -78M32 -10L74 -68', '#a8481c', 7, 3)
    paint(pic, 'M-58 0C-54 -54 54 -54 58 0Z', FUR)
    grains = ((-34, -18), (-12, -32), (10, -20), (30, -14), (-16, -10), (26, -32))
    pic.line(''.join(f'M{x} {y}l7 -4' for x, y in grains), '#b8c0d8', 5)
    paint(pic, box(-26, 54, 52, 18, 6), '#a81c2c')
    paint(pic, 'M-72 -6H72C66 40 38 62 24 62H-24C-38 62 -66 40 -72 -6Z', '#e8283f')
    pic.line('M-62 14' + 'q10 12 20 0t20 0' * 3, '#ffd75a', 5)


@machine.hero
@machine.picture(9, 'Panda', '#e8283f')
def panda(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-50, -48, 25), BLACK)
    paint(pic, 'M0 -60C50 -60 74 -16 72 20C70 58 36 72 0 72C-36 72 -70 58 -72 20C-74 -16 -50 -60 0 -60Z', FUR)
    for _ in both_sides(pic):
        with pic.at(-30, 0, 1, 28):
            pic.path(circle(0, 0, 18, 25), BLACK)
        eye(pic, -28, -3, 9, '#ffffff')
        pic.path(circle(-50, 34, 11, 7), '#ffa8c0')
        pic.line('M0 34V42Q-8 52 -18 44', INK, 4)
    paint(pic, 'M-13 22Q0 16 13 22Q10 34 0 35Q-10 34 -13 22Z', BLACK, 2)


@machine.jackpot(10, '#1fa35a')
def pagoda(pic):
    for y, width in ((44, 42), (4, 32), (-34, 22)):
        paint(pic, box(-width, y - 12, 2 * width, 32), '#e8283f', 4)
        edge = width + 32
        paint(pic, f'M{-edge} {y - 18}Q{-width} {y - 14} {8 - width} {y - 32}H{width - 8}Q{width} {y - 14} {edge} {y - 18}Q{width} {y + 2} 0 {y}Q{-width} {y + 2} {-edge} {y - 18}Z', 'gold', 4)
    pic.path(box(-10, 46, 20, 18), BLACK)


@machine.scatter(11, '#8a2ad8')
def lantern(pic):
    pic.glow(0, 0, 90, '#ffd070')
    for y in (-62, 44):
        paint(pic, box(-26, y, 52, 18, 6), 'gold', 4)
    paint(pic, circle(0, 0, 60, 50), '#ff3a3a')
    pic.glow(0, 0, 50, '#ffe070')
    pic.line(circle(0, 0, 38, 49) + circle(0, 0, 14, 49), '#a8101c', 3)


@machine.extra('lamp', 190, 190)
def lamp(pic):
    lantern(pic)


@machine.extra('holder', 236, 208)
def holder(pic):
    pic.solid(box(-112, -98, 224, 196, 18), pic.radial('#ffe9a3 0, #e8503a .7, #8a1030 1', r=0.7), 4, 0)
    pic.line(box(-107, -93, 214, 186, 14), '#9aef5a', 10)
    pic.line(box(-107, -93, 214, 186, 14), '#1f7a38', 11, stroke_dasharray='1 62')


@machine.companion
def companion(pic):
    seated(pic, panda, '#2c2848', '#ffffff', rice)

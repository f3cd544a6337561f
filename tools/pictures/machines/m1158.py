"""Star of the Fair: a funfair at dusk, with its big wheel."""
import math

from draw import INK, box, circle, polygon
from machines.brush import ball, darker, paint, shine, stroke
from machines.prize_wheel import WheelMachine
from machines.scenery import hills, lights, sky, stars
from things import gem, gold_star

SWEETS = ('#e8283f', '#1f86ee', '#8a3fe0', '#1fb04a')
machine = WheelMachine(
    1158,
    'Star of the Fair',
    SWEETS,
    '#2a6af0',
    ('#1f86ee', '#1fb04a', '#b02ad8'),
    False,
    cherries=('green', '#8a2ad0'),
    colour='#2456d8',
    glass='#fff0d8',
    accent='#ffd23a',
    studs='bulbs',
    tune={
        'band': 'fair', 'scale': 'major', 'key': 67, 'beats': 156,
        'verse': '1:3-5-8 6:8---6 2:4-6-9 5:9---7',
        'bridge': '4:a-8-6 3:7-5 2:9-6-4 5:5---..',
    },
)


def big_wheel(pic, r):
    turns = [(math.cos(math.tau * i / 8), math.sin(math.tau * i / 8)) for i in range(8)]
    stroke(pic, f'M{-r * .55} {r * 1.3}L0 0L{r * .55} {r * 1.3}', '#ffe9c0', r / 12, r / 30)
    pic.line(''.join(f'M0 0L{r * x:.0f} {r * y:.0f}' for x, y in turns) + circle(0, 0, r * 0.55), '#fff', r / 24)
    stroke(pic, circle(0, 0, r), '#ffc22b', r / 11, r / 30)
    for i, (x, y) in enumerate(turns):
        with pic.at(r * x, r * y, r / 70):
            paint(pic, 'M-13 0Q0 -14 13 0V12Q0 26 -13 12Z', SWEETS[i % 4], 2)
            pic.path(box(-8, 0, 16, 7, 2), '#fff6c8')
    gold_star(pic, 0, 0, r * 0.6)


def tent(pic, x, y, size, colour):
    with pic.at(x, y, size):
        for i in range(6):
            stripe = colour if i % 2 else '#fff0d8'
            pic.path(box(-84 + 28 * i, 0, 28, 90), darker(stripe, 0.25))
            pic.path(f'M0 -90L{-102 + 34 * i} 0a17 14 0 0 0 34 0Z', stripe)
        pic.path('M-22 90V44Q0 14 22 44V90Z', '#ffd23a')
        pic.path('M0 -90V-124L34 -113L3 -104V-90Z', '#ffd23a')


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#0c1466', '#2a48c8', '#8a7af0', '#ffb8a0')
    stars(pic, 90, 420)
    hills(pic, 760, 30, '#1a3a8a')
    with pic.at(440, 470):
        big_wheel(pic, 180)
    pic.line('M1100 760C1300 760 1360 330 1500 330S1640 640 1760 620S1880 460 1920 440', '#ffe9c0', 9)
    for x, size, colour in ((230, 1.1, 0), (590, 0.9, 3), (1380, 1, 2), (1660, 1.2, 0)):
        tent(pic, x, 740, size, SWEETS[colour])
    for x in range(0, 1920, 48):
        y = 170 + 60 * abs(math.sin(x * math.pi / 640))
        pic.path(polygon([(x, y), (x + 40, y + 2), (x + 20, y + 46)]), (*SWEETS, '#ffd23a')[x // 48 % 5])
    lights(pic, '#ffd98a')


@machine.hero
def hero(pic):
    big_wheel(pic, 68)


@machine.wild(1, '#2456d8')
def star(pic):
    gold_star(pic, 0, -2, 116)


@machine.bare(7, 'Diamond', frequency=3)
def diamond(pic):
    gem(pic, 0, 0, 160)
    pic.twinkle(56, -48, 26)

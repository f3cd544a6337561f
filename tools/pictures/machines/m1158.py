"""Star of the Fair: a funfair at dusk, with its big wheel."""
import math

from draw import box, circle, fitted, polygon
from machines.brush import ball, darker, paint, stroke
from machines.cards import Hand, draw_letters
from machines.prize_wheel import WheelMachine
from machines.scenery import hills, lights, sky, stars
from things import gem, gold_star

SWEETS = ('#e8283f', '#1f86ee', '#8a3fe0', '#1fb04a')
machine = WheelMachine(
    1158,
    'Star of the Fair',
    SWEETS,
    ('#1f86ee', '#1fa34a', '#b02ad8'),
    '',
    colour='#2456d8',
    glass='#fff0d8',
    accent='#ffd23a',
    studs='bulbs',
    tune={
        'band': 'fair', 'scale': 'major', 'key': 67, 'beats': 156,
        'verse': '1:3-5-8 6:8---6 2:4-6-9 5:9---7',
        'bridge': '4:a-8-6 3:7-5 2:9-6-4 5:5---..',
        'finale': '1:5---6 4:6-5-4 2:9---8 5:7-5-7',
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


@machine.cherries
def bucket(pic):
    with pic.at(0, -1, 0.9):  # inside the frame of a win
        for x, y, bend in ((-52, -30, 26), (50, -28, -22), (-18, -46, 18), (22, -50, 10), (0, -16, 14)):
            stroke(pic, f'M{x} {y}q2 -26 {bend} -40', '#4fb83a', 6, 3)
            ball(pic, x, y, 30, '#e8102e')
        sides = 'M-80 -12H80L58 94H-58Z'
        paint(pic, sides, '#fff6e4')
        with pic.inside(sides):
            for x in (-60, -12, 36):
                pic.path(polygon([(x, -12), (x + 24, -12), (x * 0.72 + 17, 94), (x * 0.72, 94)]), pic.linear('#ff5a6a 0, #c8102e 1'))
        gold_star(pic, 0, 42, 56)


@machine.bar
def ticket(pic, height, colour):
    half, notch = height / 2, height / 6
    bites = f'M-98 {-half}H98V{-notch}A{notch} {notch} 0 0 0 98 {notch}V{half}H-98V{notch}A{notch} {notch} 0 0 0 -98 {-notch}Z'
    paint(pic, bites, colour)
    pic.line(f'M-66 {6 - half}V{half - 6}M66 {6 - half}V{half - 6}', '#fff6e4', 5, stroke_dasharray='1 10')
    pic.line(box(-55, 8 - half, 110, height - 16, 6), '#fff6e4', 3)
    word = fitted('BAR', 'swash', -46, -half * 0.58, 92, half * 1.16, 60)
    pic.path(word, darker(colour, 0.7), stroke=darker(colour, 0.7), stroke_width=8, stroke_linejoin='round')
    pic.path(word, '#ffe36a')


@machine.seven
def lit_seven(pic):
    shape = 'M-68 -84H70V-44C34 0 18 40 14 82H-40C-34 34 -14 -6 16 -38H-28V-16H-68Z'
    draw_letters(pic, shape, Hand('', 'badges', 'gold', '', trim='bulbs'), '#2a6af0')


@machine.wheel
def lit_wheel(pic):
    with pic.at(0, -22):
        big_wheel(pic, 66)


@machine.bare(7, 'Diamond', frequency=3)
def ring(pic):
    stroke(pic, circle(0, 44, 44, 42), '#ffc22b', 15)
    for x in (-26, 26):
        stroke(pic, f'M{x * 0.6} 8L{x} -16', '#ffc22b', 9, 4)
    gem(pic, 0, -38, 116)
    pic.twinkle(50, -64, 26)

"""Clover Sevens: luck at the end of the rainbow."""
from draw import INK, box, circle
from machines.bodies import standing
from machines.brush import around, both_sides, paint, stroke
from machines.cabinet import Machine
from machines.props import person, wheel
from machines.scenery import cloud, hills, lights, sky, stars
from machines.sevens import seven
from things import coin

machine = Machine(
    1144,
    'Clover Sevens',
    colour='#109a3e',
    glass='#08381e',
    accent='#6fe83a',
    cell=(208, 208),
    crowned=1.2,
    tune={
        'band': 'jig', 'scale': 'major', 'key': 67, 'beats': 180,
        'verse': '1:5-35-8 4:6-46-8 1:5-31-3 5:2-34-2',
        'bridge': '1:8-8a-8 5:9-79-7 4:8-68-6 5:7-65',
        'finale': '1:8--5-3 6:6--8-a 2:9-89-6 5:7--5',
    },
)
RAINBOW = ('#f0263f', '#ff9a1f', '#ffe03a', '#3fc43a', '#2a93f5', '#9440f2')
AMOUNT = '<text name="amount" extends="Slots/Amount" anchor="center" inset="0 0 0 0" y="-0.5" scale="0.01" width="170" height="60" maxSize="46" outline="5 #3A0A08" layer="Gameplay 0"/>'


def arc(pic, x, y, radius, width, opacity=1):
    for band, colour in enumerate(RAINBOW):
        r = radius - band * width
        pic.line(f'M{x - r} {y}a{r} {r} 0 0 1 {2 * r} 0', colour, width + 1, opacity=opacity, stroke_linecap='butt')


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#081a48', '#1a6a8a', '#8af0c0') if free else ('#18a0c8', '#b0f0e0', '#f4ffc8')))
    if free:
        stars(pic)
    arc(pic, 960, 820, 860, 30, 0.75)
    cloud(pic, 260, 250, 240, '#ffffff')
    cloud(pic, 1680, 200, 200, '#ffffff')
    hills(pic, 660, 56, '#3ab85a', 2.5, 2)
    hills(pic, 790, 40, '#0f8a3a', 2, 5)
    for x, y, size in ((230, 820, 0.7), (390, 860, 0.5), (1560, 850, 0.55), (1700, 810, 0.75)):
        with pic.at(x, y, size, x % 40):
            clover(pic)
    lights(pic, '#fff0a0')


@machine.picture(6, 'Horseshoe', '#2a93f5')
def horseshoe(pic):
    shoe = 'M-34 -56C-84 20 -36 56 0 56S84 20 34 -56'
    stroke(pic, shoe, '#dcd3f2', 26)
    pic.line(shoe, INK, 6, stroke_dasharray='0.1 34')


@machine.picture(7, 'Harp', '#9440f2')
def harp(pic):
    pic.line('M-26 -52V36M-8 -46V18M10 -38V0M28 -38V-18', '#fff', 3)
    stroke(pic, 'M-42 62Q-62 0 -46 -60Q-16 -66 6 -44Q30 -32 56 -50Z', '#ffc22b', 13)


def hat(pic):
    paint(pic, 'M-36 30L-46 -50Q0 -64 46 -50L36 30Z', '#22b04a')
    paint(pic, box(-39, 0, 78, 26), '#2c2050', 2)
    pic.line(box(-13, 1, 26, 24, 4), '#ffd34a', 7)
    paint(pic, box(-66, 26, 132, 18, 9), '#22b04a')


machine.picture(8, 'Hat', '#f09a28')(hat)


@machine.hero
@machine.picture(9, 'Leprechaun', '#18b8c8')
def leprechaun(pic):
    paint(pic, 'M-50 -4Q-66 66 0 80Q66 66 50 -4Z', '#f06a1a')
    person(pic, '#2aa04a', '#c84a10', 6, 0.6)
    paint(pic, 'M-49 6Q-40 38 0 30Q40 38 49 6Q66 66 0 84Q-66 66 -49 6Z', '#f06a1a', 4)
    pic.path('M-17 39Q0 35 17 39Q12 54 0 54Q-12 54 -17 39Z', '#fff', stroke='#5e1c06', stroke_width=4)
    with pic.at(0, -40, 0.8, -6):
        hat(pic)


@machine.wild(10, '#e8a010')
def clover(pic):
    for _ in around(pic, 4):
        paint(pic, 'M0 0C-62 -36 -26 -88 0 -58C26 -88 62 -36 0 0Z', '#3fd04a', 4)
        pic.line('M0 -10V-44', '#c8ffb0', 3)


@machine.bare(11, 'Seven', frequency=4)
def green_seven(pic):
    seven(pic, 'clover', '#1fb83a')


@machine.scatter(12, '#1767dd')
def rainbow(pic):
    arc(pic, 0, 30, 72, 8)
    for _ in both_sides(pic):
        paint(pic, circle(-52, 34, 28, 17), '#ffffff', 3)


@machine.bare(13, 'Coin', frequency=3, inside=AMOUNT)
def lucky_coin(pic):
    coin(pic, 0, -4, 80)


@machine.extra('pot', 220, 220)
def pot(pic):
    for x, y in ((-44, -34), (44, -34), (-16, -52), (20, -56), (0, -30)):
        coin(pic, x, y, 26)
    paint(pic, 'M-66 -20C-124 110 124 110 66 -20Z', '#342858')
    paint(pic, box(-80, -30, 160, 24, 12), '#4a4078')
    with pic.at(0, 36, 0.4):
        clover(pic)


@machine.extra('wheel', 800, 800)
def prize_wheel(pic):
    colours = {1: '#1fa84a', 2: '#2a93f5', 3: '#f08a1f', 5: '#9440f2', 10: '#f0263f'}
    wheel(
        pic,
        356,
        '#0c7a34',
        [(45 * i, colours[times], (f'X{times}',)) for i, times in enumerate((1, 3, 1, 2, 1, 10, 2, 5))],
    )
    with pic.at(0, 0, 0.8):
        clover(pic)


@machine.extra('leprechaun', 420, 440)
def large_leprechaun(pic):
    with pic.at(0, 10, 2.3):
        leprechaun(pic)


@machine.companion
def companion(pic):
    standing(pic, leprechaun, '#1f9a3a', 'gold', clover)

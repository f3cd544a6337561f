"""Sunset Sevens: the last light on a beach."""
from draw import INK, box, circle, star
from machines.brush import both_sides, eye, paint, stroke
from machines.prize_wheel import WheelMachine
from machines.scenery import cloud, hills, orb, sky

machine = WheelMachine(
    1168,
    'Sunset Sevens',
    ('#ff5c8a', '#12b4c8', '#ff7a1f', '#7a48e0'),
    '#ff7a1f',
    ('#12b4c8', '#ff5c8a', '#7a48e0'),
    True,
    'Slots::_1168::',
    cherries=('#12b4c8', '#ff7a1f'),
    colour='#f0508a',
    board='#8a34d8',
    glass='#d8f8f4',
    accent='#ffa83a',
    tune={
        'band': 'fiesta', 'scale': 'major', 'key': 62, 'beats': 112, 'leads': 'vibes guitar flute',
        'verse': '1:3-5--5-6 4:8-6--6-4 2:6-9--8-6 5:5---7',
        'bridge': '4:8--6-8-a 1:8--5-3-5 2:9--6-4-6 5:7---5',
    },
)


def palm(pic, x, y, size, trunk, leaves):
    with pic.at(x, y, size):
        pic.path('M-12 0Q-6 -110 36 -190L46 -186Q14 -100 14 0Z', trunk)
        for turn in (-200, -165, -125, -70, -25, 15):
            with pic.at(40, -190, 1, turn):
                pic.path('M0 0Q56 -38 112 14Q56 -6 0 6Z', leaves)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#6a2aa8', '#f0508a', '#ffa04a', '#ffe08a', '#ffe08a')
    orb(pic, 470, 580, 130, '#ffe45a')
    for x, y in ((260, 250), (1500, 200), (900, 150), (1750, 380)):
        cloud(pic, x, y, 200, '#ffd0d8')
    pic.path(box(0, 610, 1920, 350), pic.linear('#ff9a7a 0, #14b4c8 .25, #0a6aa0 1'))
    pic.line(''.join(f'M{470 - 130 + 16 * i} {624 + 20 * i}h{260 - 32 * i}' for i in range(7)), '#fff0a0', 6)
    hills(pic, 830, 26, '#ffd89a', 1.5)
    for _ in both_sides(pic, 960):
        palm(pic, 200, 880, 2.6, '#5a1a5a', '#3a1458')


@machine.hero
def flamingo(pic):
    stroke(pic, 'M-8 44V92M4 44L26 62L-6 72', '#ffa83a', 5, 3)
    stroke(pic, 'M26 16C70 -6 -4 -34 14 -62', '#ff7aa8', 17)
    paint(pic, 'M-72 4C-40 -26 44 -16 42 22C36 60 -44 60 -72 4Z', '#ff7aa8')
    paint(pic, 'M-52 8C-20 -6 18 6 14 22C4 42 -34 36 -52 8Z', '#f0407a', 3)
    paint(pic, 'M40 -76Q72 -72 68 -40Q56 -58 38 -56Z', 'pearl', 4)
    paint(pic, circle(26, -68, 20, 17), '#ff7aa8')
    eye(pic, 30, -71, 5)


@machine.wild(1, '#12b4c8')
def wild(pic):
    with pic.at(0, 8, 0.9):
        flamingo(pic)


@machine.bare(7, 'Sun', frequency=3)
def sun(pic):
    paint(pic, star(0, 0, 94, 66, 12, 8), '#ff7a1f')
    paint(pic, circle(0, 0, 60), 'gold', 3)
    for _ in both_sides(pic):
        paint(pic, 'M-52 -22H-4V-6Q-8 14 -28 14Q-50 12 -52 -22Z', '#3a1458', 2)
        pic.line('M-40 -12l10 0', '#fff', 4)
    pic.line('M-8 -16H8M-24 28Q0 48 24 28', INK, 6)

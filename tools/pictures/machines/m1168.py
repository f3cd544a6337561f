"""Sunset Sevens: the last light on a beach."""
from draw import INK, box, circle, fitted, star
from machines.brush import around, ball, both_sides, darker, eye, paint, stroke
from machines.cards import Hand, draw_letters
from machines.prize_wheel import WheelMachine
from machines.scenery import cloud, hills, orb, sky

machine = WheelMachine(
    1168,
    'Sunset Sevens',
    ('#ff5c8a', '#12b4c8', '#ff7a1f', '#7a48e0'),
    ('#12a4b8', '#ff4a7a', '#7a48e0'),
    'suns',
    'Slots::_1168::',
    colour='#f0508a',
    board='#8a34d8',
    glass='#d8f8f4',
    accent='#ffa83a',
    tune={
        'band': 'fiesta', 'scale': 'major', 'key': 67, 'beats': 112, 'leads': 'vibes guitar flute',
        'verse': '1:3-5--5-6 4:8-6--6-4 2:6-9--8-6 5:5---7',
        'bridge': '6:a--8-6-8 3:7--5-3-5 4:6--4-6-8 5:9---7',
        'finale': '1:5-8--a-8 6:8---6-3 4:4-6--8-a 5:9---7',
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


def parasol(pic, r):
    for i in around(pic, 8):
        paint(pic, f'M0 0L{-0.383 * r:.0f} {-0.924 * r:.0f}Q0 {-1.22 * r:.0f} {0.383 * r:.0f} {-0.924 * r:.0f}Z', ('#ff4a7a', '#fff4dc', '#12b4c8', '#ffd23a')[i % 4], 3)
    ball(pic, 0, 0, r * 0.14, '#ffffff', 3)


@machine.cherries
def cocktail(pic):
    with pic.at(0, -1, 0.92):  # inside the frame of a win
        with pic.at(48, -52, 0.9, 24):
            stroke(pic, 'M0 -10V70', '#c87a3a', 5, 3)
            paint(pic, 'M-44 0Q-40 -42 0 -46Q40 -42 44 0Q30 -12 15 0Q0 -12 -15 0Q-30 -12 -44 0Z', '#12b4c8', 4)
        stroke(pic, 'M0 50V84M-32 86H32', '#e8f8ff', 9, 4)
        glass = 'M-78 -12H78C74 34 40 56 0 56C-40 56 -74 34 -78 -12Z'
        paint(pic, glass, '#e8f8ff')
        pic.path('M-66 4H66C58 32 32 46 0 46C-32 46 -58 32 -66 4Z', pic.linear('#ffd84a 0, #ff8a3a .5, #f0407a 1'))
        stroke(pic, 'M-44 -24Q-36 -64 -10 -86Q-4 -58 6 -26', '#4fa83a', 6, 3)
        ball(pic, -42, -14, 30, '#e8102e', 5)
        ball(pic, 14, -12, 30, '#e8102e', 5)


@machine.bar
def signpost(pic, height, colour):
    half = height / 2
    board = f'M-98 {-half}L66 {3 - half}L98 0L62 {half}L-94 {half - 4}L-84 0Z'
    paint(pic, board, colour)
    with pic.inside(board):
        for y in (-0.55, 0.1, 0.62):
            pic.line(f'M-98 {half * y:.1f}q50 {half * 0.16:.1f} 100 0t100 0', darker(colour, 0.35), 3)
    for x in (-68, 66):
        pic.path(circle(x, 0, 5), '#fff4dc', stroke=INK, stroke_width=3)
    word = fitted('BAR', 'round', -52, -half * 0.6, 104, half * 1.2, 40)
    pic.path(word, darker(colour, 0.7), stroke=darker(colour, 0.7), stroke_width=9, stroke_linejoin='round')
    pic.path(word, '#ffffff')


@machine.seven
def seven_at_dusk(pic):
    shape = fitted('7', 'round', -70, -84, 140, 164)
    draw_letters(pic, shape, Hand('', 'sunset', '#fff4dc', ''), '#ff7a3a')


@machine.wheel
def turning_parasol(pic):
    with pic.at(0, -12):
        parasol(pic, 78)


@machine.bare(7, 'Sun', frequency=3)
def sun(pic):
    paint(pic, star(0, 0, 94, 66, 12, 8), '#ff7a1f')
    paint(pic, circle(0, 0, 60), 'gold', 3)
    for _ in both_sides(pic):
        paint(pic, 'M-52 -22H-4V-6Q-8 14 -28 14Q-50 12 -52 -22Z', '#3a1458', 2)
        pic.line('M-40 -12l10 0', '#fff', 4)
    pic.line('M-8 -16H8M-24 28Q0 48 24 28', INK, 6)

"""Neon Diner: a late meal in a bright city."""
from draw import INK, box, circle, polygon
from machines.brush import around, ball, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.scenery import lights, scattered, sky, stars
from things import gold_star

machine = Machine(
    1134,
    'Neon Diner',
    colour='#e8285a',
    glass='#f4e4d0',
    accent='#ff5cc8',
    metal='steel',
    studs='bulbs',
    reels=4,
    rows=5,
    cell=(264, 125),
    cards=False,
    classic=True,
    tune={
        'band': 'swing', 'scale': 'major', 'key': 60, 'beats': 132, 'leads': 'piano clarinet brass',
        'verse': '1:3.5.6.8 4:6.8.6.4 1:3.5.8.5 5:4.2.x',
        'bridge': '4:8--86-8 1:5--53-5 2:6--64-6 5:7--75',
        'finale': '1:8-.5.6.5 6:3-.5.6.8 2:9-.8.6.4 5:7---5',
    },
)
PAYING = (0, 1, 2)  # the reel after them multiplies
MINT, BUN = '#3ae8d0', '#f0a040'


def neon(pic, d, colour):
    for width, opacity in ((30, 0.14), (18, 0.3), (9, 1)):
        pic.line(d, colour, width, opacity=opacity)
    pic.line(d, '#fff', 3)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#10042e', *(('#0a4a6a', '#1fc7b4') if free else ('#48106e', '#e8389a')), '#ffb08c')
    stars(pic, 70, 360)
    for x, top, size in scattered(34, 300, 560, 6):
        width = 80 + round(50 * size)
        pic.path(box(x, top, width, 500), pic.linear('#38187a 0, #160838 1'))
        panes = [
            box(x + a, top + b, 10, 14)
            for a in range(12, width - 14, 24)
            for b in range(18, 300, 34)
            if (a * 7 + b * 3 + x) % 5 < 2
        ]
        pic.path(''.join(panes), '#ffd98a', opacity=0.8)
    pic.path(box(0, 720, 1920, 240), '#24104a')
    rows = (720, 748, 792, 860, 960)
    at = lambda column, y: (960 + column * (y - 560) * 0.55, y)
    tiles = [
        polygon([at(c, a), at(c + 1, a), at(c + 1, b), at(c, b)])
        for r, (a, b) in enumerate(zip(rows, rows[1:]))
        for c in range(-12, 12)
        if (r + c) % 2
    ]
    pic.path(''.join(tiles), pic.linear('#ff9ad8 0, #f4e4ff 1'))
    neon(pic, 'M0 718H1920', MINT)
    lights(pic, '#ff9ad8')


@machine.beside
def beside(pic, free):
    neon(pic, 'M396 320H516L456 400ZM456 400V470M422 472H490M472 350L506 286', MINT)
    neon(pic, circle(1532, 340, 66) + circle(1532, 340, 20), '#ff5cc8')


@machine.bare(1, 'Doughnut', grown=1.16, reels=PAYING)
def doughnut(pic):
    paint(pic, circle(0, 2, 80, 70), BUN)
    paint(
        pic,
        'M-72 0C-76 -84 76 -84 72 0C70 30 54 20 46 38C36 56 20 38 4 50C-14 60 -22 38 -40 40C-58 40 -52 22 -72 0Z',
        '#ff6fc0',
        2,
    )
    paint(pic, circle(0, -8, 22, 15), '#8a4a1a', 3)
    for i in around(pic, 9, 0, -8):
        pic.line('M-4 -42l9 5', ('#fff', MINT, '#ffdf57')[i % 3], 6)


@machine.bare(2, 'Fries', grown=1.12, reels=PAYING)
def fries(pic):
    for x, top, turn in ((-34, -66, -14), (34, -64, 14), (-18, -82, -6), (18, -78, 7), (0, -70, 0)):
        with pic.at(x * 0.7, 0, 1, turn):
            paint(pic, box(-9, top, 18, 100, 4), 'gold', 4)
    paint(pic, 'M-58 -20Q0 22 58 -20L44 80H-44Z', '#1f86ee')
    gold_star(pic, 0, 38, 40, 'pearl')


@machine.bare(3, 'Shake', grown=1.06, reels=PAYING)
def shake(pic):
    stroke(pic, 'M18 -30L34 -80L56 -86', '#ff4a55', 8, 4)
    paint(pic, 'M-46 -24C-60 -50 -30 -52 -26 -58C-16 -76 16 -76 26 -58C30 -52 60 -50 46 -24Z', 'pearl')
    paint(pic, 'M-48 -26H48L26 56L10 64V72L34 84H-34L-10 72V64L-26 56Z', MINT)
    shine(pic, 'M-30 -12L-17 46', 7)
    ball(pic, -4, -76, 13, '#f0263f')


@machine.hero
@machine.bare(4, 'Burger', grown=1.14, reels=PAYING)
def burger(pic):
    paint(pic, box(-76, 36, 152, 36, 17), BUN)
    paint(pic, box(-82, 14, 164, 28, 14), '#7a3414')
    paint(pic, 'M-78 8H78L50 22L30 40L0 20L-40 34Z', 'gold', 3)
    stroke(pic, 'M-78 2q10 14 20 0t20 0t20 0t20 0t20 0t20 0t20 0t16 0', '#4fc83a', 11, 3)
    paint(pic, 'M-78 -8C-80 -92 80 -92 78 -8Q0 0 -78 -8Z', BUN)
    pic.line('M-36 -42l7 -4M-4 -54h8M30 -46l7 4M-14 -30l8 -1M18 -26l8 2M48 -26l5 4', '#fff4dc', 6)


@machine.bare(5, 'Record', frequency=4, grown=1.12, reels=PAYING)
def record(pic):
    paint(pic, circle(0, 0, 82), '#2c2050')
    pic.line(''.join(circle(0, 0, r) for r in (44, 56, 68)), '#7d6cae', 2)
    for _ in around(pic, 2):
        pic.path('M0 0L-64 -48A80 80 0 0 1 -30 -74Z', '#fff', opacity=0.3)
    paint(pic, circle(0, 0, 30), '#ffc22b', 3)
    pic.path(circle(0, 0, 6), INK)


@machine.wild(6, '#e8285a', reels=PAYING)
def roller_skate(pic):
    with pic.at(2, -6, 1, -8):
        for x in (-42, 34):
            ball(pic, x, 56, 17, '#ffc22b')
            ball(pic, x, 56, 6, '#ffffff', 2)
        paint(pic, box(-62, 32, 120, 12, 6), 'steel', 4)
        paint(pic, 'M-54 -70H2C2 -30 8 -14 34 -8C60 -2 62 14 60 32H-58C-62 0 -50 -30 -54 -70Z', '#ffffff')
        pic.path('M-57 14H61V30H-59Z', '#ff5cc8')
        pic.line('M-14 -48H8M-10 -30H14M0 -12H26', '#1fc7b4', 7)
        paint(pic, box(-60, -78, 70, 18, 8), '#ff5cc8', 4)


@machine.scatter(7, '#1767dd', reels=PAYING)
def jukebox(pic):
    paint(pic, 'M-56 70V-16A56 56 0 0 1 56 -16V70Z', '#c8402a')
    for r, colour in ((44, '#ffdf57'), (32, MINT)):
        pic.line(f'M{-r} 66V-16A{r} {r} 0 0 1 {r} -16V66', colour, 9)
    paint(pic, circle(0, -12, 18), '#2c2050', 2)
    pic.line('M-16 18H16M-16 30H16M-16 42H16', '#fff', 5)


def multiplier(number, times, colour):
    @machine.bare(number, f'Times {times}', frequency=3, reels=(3,))
    def sign(pic):
        paint(pic, box(-92, -66, 184, 132, 40), '#2c1458')
        neon(pic, box(-80, -54, 160, 108, 30), colour)
        words(pic, f'x{times}', 0, -2, 124 if times > 9 else 100, 64, colour, 'steel', edge=9)


for each in ((8, 2, MINT), (9, 3, '#6fe03a'), (10, 5, '#ffc22b'), (11, 10, '#ff5cc8')):
    multiplier(*each)
machine.unseen(12, isEmpty=True)


@machine.extra('lines', 90, 420)
def line_lamps(pic):
    for y, line in zip(range(-164, 165, 82), '42135'):
        pic.glow(0, y, 45, MINT)
        ball(pic, 0, y, 27, '#1fa8c8')
        words(pic, line, 0, y - 1, 14 if line == '1' else 22, 28, '#ffffff', 'steel', edge=2)


@machine.extra('last_reel', 304, 665)
def last_reel(pic):
    neon(pic, box(-126, -306, 252, 612, 22), '#ff5cc8')
    neon(pic, box(-112, -78, 224, 156, 40), MINT)

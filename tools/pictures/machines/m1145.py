"""Prairie Stampede: buffalo below red mesas."""
from draw import INK, circle, polygon, star
from machines.bodies import seated
from machines.brush import around, ball, both_sides, eye, paint, stroke
from machines.cabinet import Machine
from machines.herd import herd
from machines.scenery import cloud, hills, sky, stars
from things import gold_star

machine = Machine(
    1145,
    'Prairie Stampede',
    colour='#9a4a1c',
    board='#c8601c',
    glass='#4a1c10',
    accent='#3ad8d0',
    face='round',
    studs='notches',
    crowned=True,
    tune={
        'band': 'meadow', 'scale': 'minor', 'key': 57, 'beats': 126, 'leads': 'whistle guitar accordion',
        'verse': '1:1-345 7:4-3-2 6:1-345-8 7:7---4',
        'bridge': '3:7--7-5-3 7:4--4-2-4 6:8--8-6-5 7:7---9',
        'finale': '1:8-7-5-3 6:6-5-3-1 3:5-567-5 7:4---2',
    },
)
CACTUS = 'M0 70V-56M0 24H-22Q-38 24 -38 6V-22M0 6H22Q38 6 38 -12V-36'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#140a40', '#5a2a8a', '#e8583a') if free else ('#1a9ad0', '#8ae0e8', '#ffe0a0')), '#ffb060')
    stars(pic) if free else [cloud(pic, x, y, 190, '#ffffff') for x, y in ((330, 220), (1000, 130), (1620, 260))]
    for x, width, top in ((120, 240, 380), (420, 90, 450), (820, 300, 420), (1420, 110, 400), (1600, 260, 330)):
        rock = [
            (x - 110, 760),
            (x - 20, 600),
            (x, top),
            (x + width, top + 8),
            (x + width + 24, 600),
            (x + width + 120, 760),
        ]
        pic.path(polygon(rock), pic.linear('#f08040 0, #b8401c .5, #d8703a .56, #8a2c14 1'))
        pic.line(
            ''.join(f'M{x + step} {top + 24}v{90 + step % 70}' for step in range(24, width, 44)),
            '#7a2410',
            6,
            opacity=0.5,
        )
    hills(pic, 750, 16, '#d8983a')
    hills(pic, 850, 22, '#b8742a', 2, 2)
    for x in (290, 1650):
        with pic.at(x, 760, 1.5):
            pic.line(CACTUS, '#2c6a34', 22)


@machine.beside
def beside(pic, free):
    for x, y, size in ((1590, 690, 0.8), (452, 716, 0.9)):
        with pic.at(x, y, size):
            pic.line('M-26 -214L12 -160M26 -214L-12 -160', '#7a3c10', 9)
            paint(pic, 'M0 -184L92 40H-92Z', '#ffe9c0', 6)
            pic.path('M-48 -66H48L58 -42H-58ZM-74 -4H74L84 20H-84Z', '#d8301c')
            pic.path('M0 -90L26 38H-26Z', '#5a2408')


@machine.ornament
def feathers(pic):
    for y in (-284, 110):
        for turn in (12, 40):
            with pic.at(0, y, 0.78, turn):
                paint(pic, 'M0 0C26 40 20 90 0 116C-20 90 -26 40 0 0Z', 'pearl', 4)
                pic.path('M-14 84H14L0 114Z', '#d8301c')
        ball(pic, 0, y, 15, '#3ad8d0')


@machine.picture(6, 'Cactus', '#f0a030')
def cactus(pic):
    stroke(pic, CACTUS, '#3fb04a', 26)
    ball(pic, 0, -68, 11, '#ff5cc8', 3)


@machine.picture(7, 'Hat', '#2aa86a')
def hat(pic):
    paint(pic, 'M-84 -2C-60 66 60 66 84 -2C66 22 50 26 40 26H-40C-50 26 -66 22 -84 -2Z', '#8a4a20')
    crown = 'M-44 30C-52 -16 -44 -62 -22 -62Q0 -44 22 -62C44 -62 52 -16 44 30Q0 46 -44 30Z'
    paint(pic, crown, '#b8703a')
    with pic.inside(crown):
        paint(pic, 'M-60 4Q0 24 60 4V30Q0 50 -60 30Z', '#d8283a', 3)
    gold_star(pic, 0, 24, 17, ink=3, lit=False)


@machine.picture(8, 'Coyote', '#6a48d0')
def coyote(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-52 -10L-56 -78L-10 -40Z', '#b89870')
        pic.path('M-46 -26L-48 -60L-24 -40Z', '#f0b8a8')
    paint(pic, 'M0 -48Q40 -48 54 -16L74 20L46 26L16 70H-16L-46 26L-74 20L-54 -16Q-40 -48 0 -48Z', '#b89870')
    pic.path('M0 0L16 22L62 16L42 26L14 66H-14L-42 26L-62 16L-16 22Z', '#fff4dc')
    paint(pic, circle(0, 46, 13, 10), '#2c2050', 2)
    for _ in both_sides(pic):
        eye(pic, -24, -6, 10, '#ffc22b')
        pic.line('M-40 -20L-12 -12', INK, 5)


@machine.picture(9, 'Eagle', '#1f86ee')
def eagle(pic):
    paint(pic, 'M-70 78Q-66 20 -40 10H30Q52 40 50 78Z', '#6a3414')
    paint(pic, 'M-58 46C-66 -30 -44 -68 4 -66C34 -64 44 -44 42 -24L36 50L18 34L6 56L-12 36L-28 56L-40 34Z', 'pearl')
    paint(pic, 'M26 -36C66 -44 84 -12 72 16Q62 -2 20 2Q34 -16 26 -36Z', 'gold', 4)
    eye(pic, 4, -30, 10, '#ffc22b')
    pic.line('M-14 -46L22 -34', INK, 6)


@machine.wild(10, '#c8401c')
def sheriff(pic):
    paint(pic, star(0, 0, 58, 34, 6, 4), '#ffc22b')
    for _ in around(pic, 6):
        ball(pic, 0, -58, 9, '#ffc22b')
    paint(pic, circle(0, 0, 30), '#c8401c', 4)
    gold_star(pic, 0, 0, 44)


@machine.scatter(11, '#14a0a8')
def wagon_wheel(pic):
    stroke(pic, 'M-56 0H56M0 -56V56M-40 -40L40 40M40 -40L-40 40', '#e8b060', 7, 3)
    stroke(pic, circle(0, 0, 58), '#a85a24', 14)
    ball(pic, 0, 0, 16, '#ffc22b')


@herd(machine, 'Buffalo', '#ff8a1f')
def buffalo(pic):
    paint(pic, 'M0 -72C56 -74 80 -30 70 14C62 44 40 50 0 84C-40 50 -62 44 -70 14C-80 -30 -56 -74 0 -72Z', '#5a2c14')
    for _ in both_sides(pic):
        paint(pic, 'M-40 -18C-92 -14 -94 -58 -68 -80C-74 -52 -62 -42 -36 -42Z', 'pearl', 4)
    paint(pic, 'M-40 -24H40Q42 10 28 46H-28Q-42 10 -40 -24Z', '#96562a', 3)
    paint(
        pic,
        'M-46 -22Q-56 -56 -22 -58Q0 -76 22 -58Q56 -56 46 -22Q30 -10 18 -20Q0 0 -18 -20Q-30 -10 -46 -22Z',
        '#6e3818',
        3,
    )
    paint(pic, circle(0, 42, 30, 20), '#3a2430', 3)
    for _ in both_sides(pic):
        eye(pic, -24, 2, 8, '#ffe9c0')
        pic.line('M-17 38q6 -4 9 4', '#c89890', 5)


@machine.companion
def companion(pic):
    seated(pic, buffalo, '#7a3c1c', '#c8844a', wagon_wheel)

"""Dragon Keep: a castle, its knight, and the dragon that wants its gold."""
from draw import INK, box, circle, polygon
from machines.bodies import seated
from machines.brush import ball, both_sides, eye, paint, stroke
from machines.cards import CARDS
from machines.coin_game import CoinMachine
from machines.scenery import firs, lights, mountains, orb, sky, stars
from things import crown

machine = CoinMachine(1137, 'Dragon Keep', colour='#6a7488', board='#2e8a5a', glass='#182a26', accent='#8ae83a', cards=False,
    crowned=True,
    tune={
        'band': 'march', 'scale': 'minor', 'key': 62, 'beats': 108, 'leads': 'flute brass violins',
        'verse': '1:5-5-8 7:7-6-7-4 6:5-6-8-6 V:7---5-..',
        'bridge': '3:a---9-8 7:9---7 4:8---6-4 V:5-6-7',
        'finale': '1:8--7-8-5 4:6--4-6-8 6:a--8-6-3 V:5---7',
    })
machine.jackpot_popup = '1137/Jackpot'
STONE, SCALES = '#9a9ab8', '#38b848'
for number, card in enumerate(CARDS, 2):
    machine.card(number, card)


def tower(pic, x, top, bottom, width, stone=STONE):
    paint(pic, box(x - width / 2, top, width, bottom - top), stone, 4)
    paint(pic, polygon([(x - width * 0.7, top), (x, top - width * 1.2), (x + width * 0.7, top)]), '#d3283f', 4)
    pic.path(box(x - width / 7, top + width / 3, width / 3.5, width / 2, width / 7), '#ffd860', stroke=INK, stroke_width=3)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#0a1c24', '#7a1c20' if free else '#14504a', '#ff8a30' if free else '#78c088', '#f0f0b0')
    stars(pic, 60)
    orb(pic, 1580, 230, 90, '#f4ffd0')
    mountains(pic, 800, 340, '#28484c')
    for _ in both_sides(pic, 960):
        paint(pic, 'M60 860V620' + 'h30v24h30v-24' * 7 + 'V860Z', '#565c78')
        for x, top, width in ((150, 500, 90), (400, 470, 84), (275, 350, 110)):
            tower(pic, x, top, 860, width, '#6c7290')
    firs(pic, 880, 150, '#14402c', 50)
    lights(pic, '#ffb040', 40, 10)


def flame(pic, colour='#ff6a1a', heart='#ffe95a'):
    shape = 'M4 -74C14 -36 56 -22 52 22C48 80 -52 80 -52 22C-52 0 -40 -16 -32 -30Q-26 -10 -16 -8C-24 -40 -10 -58 4 -74Z'
    paint(pic, shape, colour)
    with pic.at(0, 28, 0.5):
        pic.path(shape, heart)


@machine.ornament
def torch(pic):
    with pic.at(-12, -26, 0.64):
        flame(pic)
    paint(pic, 'M-52 10H28L-4 144H-20Z', 'steel')


@machine.hero
@machine.wild(1, '#d3283f')
def dragon(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-26 -44Q-56 -56 -52 -90Q-78 -50 -48 -24Z', 'pearl', 4)
        paint(pic, 'M-44 -24L-84 -26L-68 -4L-84 14L-62 16L-66 36L-38 22Z', '#f08a20', 4)
    paint(pic, 'M0 -62C40 -62 58 -36 54 0L38 28C48 84 -48 84 -38 28L-54 0C-58 -36 -40 -62 0 -62Z', SCALES)
    paint(pic, 'M0 -80L13 -50L0 -26L-13 -50Z', '#f08a20', 3)
    paint(pic, circle(0, 38, 38, 25), '#8ae060', 3)
    for _ in both_sides(pic):
        eye(pic, -26, -10, 13, '#ffd21f')
        pic.line('M-46 -30L-10 -16', INK, 7)
        pic.path(circle(-15, 30, 5, 7), INK)
        paint(pic, 'M-28 54L-20 74L-12 60Z', '#ffffff', 2)


@machine.picture(7, 'Sword', '#8a48d8')
def sword(pic):
    with pic.at(0, 0, 1.1, 42):
        paint(pic, 'M0 -88L15 -64V34H-15V-64Z', 'steel')
        pic.line('M0 -66V30', '#7d6cae', 3)
        stroke(pic, 'M0 40V70', '#a8402a', 11, 4)
        stroke(pic, 'M-34 32Q0 44 34 32', '#ffb91f', 11, 4)
        ball(pic, 0, 76, 10, '#e8283f')


@machine.picture(8, 'Shield', '#e89a20')
def shield(pic):
    shape = 'M0 -74Q30 -56 62 -60C66 20 40 56 0 78C-40 56 -66 20 -62 -60Q-30 -56 0 -74Z'
    paint(pic, shape, 'steel')
    with pic.at(0, 0, 0.8):
        paint(pic, shape, '#2a58d8', 3)
    crown(pic, 0, -6, 62, 4)


@machine.picture(9, 'Knight', '#1f86ee')
def knight(pic):
    paint(pic, 'M-8 -44C-20 -90 50 -92 70 -40Q40 -62 12 -42Z', '#e8283f')
    paint(pic, 'M-50 0C-54 -70 54 -70 50 0V54L0 78L-50 54Z', 'steel')
    paint(pic, 'M-56 -12L0 -2L56 -12V20L0 36L-56 20Z', 'gold', 4)
    pic.line('M-42 3L-8 12M42 3L8 12M-28 42v12M-12 48v12M12 48v12M28 42v12', INK, 7)


@machine.picture(10, 'Egg', '#d8388c')
def egg(pic):
    paint(pic, 'M0 -76C40 -76 60 -10 58 20C54 92 -54 92 -58 20C-60 -10 -40 -76 0 -76Z', '#28c0a0')
    for y, count in ((-44, 2), (-18, 3), (8, 4), (34, 3)):
        pic.line(f'M{-13 * count} {y}' + 'q13 24 26 0' * count, '#0c6a60', 5)
    pic.twinkle(-22, -46, 18)


@machine.scatter(12, '#2a70d8')
def keep(pic):
    for x, top, width in ((-42, -14, 34), (42, -14, 34), (0, -30, 46)):
        tower(pic, x, top, 62, width)


machine.coins('#e8481c')(flame)
machine.huge_symbols(keep, '#2a70d8')

for lit in range(4):

    @machine.extra(f'flames_{lit}', 300, 120)
    def flames(pic, lit=lit):
        for place in range(3):
            with pic.at(96 * (place - 1), 2, 0.68):
                flame(pic) if place < lit else flame(pic, '#3a3850', '#4a4860')


@machine.companion
def companion(pic):
    seated(pic, dragon, SCALES, '#c8f08a', egg)

"""Royal Nile: a king, a queen, and their scarabs."""
from draw import INK, box, circle, polygon
from machines.bodies import standing
from machines.brush import ball, both_sides, eye, paint, shades, stroke, words
from machines.coin_game import CoinMachine
from machines.props import person
from machines.scenery import hills, orb, sky, stars

machine = CoinMachine(1164, 'Royal Nile', colour='#14a0a0', glass='#3a2410', accent='#30c8ff', face='round', studs='notches',
    crowned=True,
    tune={
        'band': 'desert', 'scale': 'desert', 'key': 62, 'beats': 100, 'leads': 'clarinet oud brass',
        'verse': '1:8-7-8-5 2:6-5-6-4 1:5-4-3-5 2:4---2',
        'bridge': '7:7-9-b-9 1:8-a-8-5 4:6-8-6-4 2:9---6',
        'finale': '1:1-1-3-5 4:6--5-4-1 7:2-4-7-9 2:8---6',
    })
machine.jackpot_popup = '1164/Jackpot'
machine.rules = (
    '\n         bonusText="A queen and a king in one row make a ROYAL MATCH, except in free spins."'
    '\n         jackpotText="They and all between them turn into coins, which pay in place of the lines."'
)
LAPIS, SKIN, SAND = '#2450d0', '#d89458', '#f0c068'
COIN = {'component': 'RoyalCoin RoyalMatchLinkCoinIncomingExperience'}


def pyramid(pic, x, y, size, ink=0):
    paint(pic, polygon([(x - size, y), (x, y - size * 1.1), (x + size, y)]), SAND, ink)
    pic.path(polygon([(x, y - size * 1.1), (x + size, y), (x + size * 0.3, y)]), '#7a3410', opacity=0.45)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#060a30', '#1c2478', '#7a48a8', '#e08858') if free else ('#1888c0', '#70d0e0', '#ffe8a8', '#ffc060')))
    if free:
        stars(pic)
    orb(pic, 330, 220, 80, '#f0f4ff' if free else '#fff4b0')
    for x, size in ((120, 190), (340, 300), (1600, 330), (1840, 180), (960, 420)):
        pyramid(pic, x, 740, size)
    hills(pic, 740, 18, '#e8a850', 2)
    hills(pic, 840, 8, '#18a0b8', 9)
    for _ in both_sides(pic, 960):
        for x, top in ((210, 760), (260, 700), (320, 780), (400, 810)):
            stroke(pic, f'M{x + 16} 960Q{x + 12} 850 {x} {top}', '#1f9a48', 7, 3)
            paint(pic, f'M{x} {top}l-38 -44q38 -28 76 0Z', '#48c060', 3)


@machine.ornament
def wing(pic):
    for step, colour in enumerate((LAPIS, '#14c0b0', '#e8402a', LAPIS, '#14c0b0')):
        with pic.at(8, 64 + step * 26, 1, 50 - step * 25):
            paint(pic, 'M0 -16Q-70 -22 -100 0Q-70 22 0 16Z', colour, 4)
    ball(pic, 0, 116, 30, '#ffc22b')


@machine.picture(6, 'Ankh', '#d8402a')
def ankh(pic):
    stroke(pic, 'M0 -6C-58 -84 58 -84 0 -6V66M-44 4H44', '#ffb91f', 19)
    ball(pic, 0, 4, 11, '#14c0b0', 3)


@machine.picture(7, 'Eye', '#e8b050')
def painted_eye(pic):
    stroke(pic, 'M-64 -36Q-10 -72 68 -42M-16 18V62M4 18Q34 76 60 50Q66 30 48 34', LAPIS, 10, 3)
    pic.path('M-66 0Q-8 -54 52 -10H72Q-4 46 -66 0Z', '#fff', stroke=INK, stroke_width=9, stroke_linejoin='round')
    eye(pic, -6, -6, 21, '#14c0b0')


@machine.picture(8, 'Cat', '#28b070')
def cat(pic):
    paint(pic, 'M-30 30H30L46 78H-46Z', 'gold')
    paint(pic, 'M-52 -78L-18 -42H18L52 -78Q62 -30 52 4Q36 46 0 52Q-36 46 -52 4Q-62 -30 -52 -78Z', '#3a3458')
    for _ in both_sides(pic):
        pic.path('M-47 -60L-28 -38L-47 -28Z', '#ffc22b')
        pic.path('M-44 -10Q-20 -20 -10 6Q-36 12 -44 -10Z', '#b8f050')
        pic.line('M-26 -10V4', INK, 6)
        pic.line('M0 28Q-8 40 -18 33', '#ffc22b', 3)
    pic.path('M-8 19H8L0 29Z', '#ffc22b')


@machine.wild(9, '#7a30c8')
def cobra(pic):
    paint(pic, 'M0 -72C74 -66 62 6 20 40V70H-20V40C-62 6 -74 -66 0 -72Z', '#20a878')
    paint(pic, box(-16, -24, 32, 94, 8), 'gold', 2)
    pic.line('M-15 14h30M-15 30h30M-15 46h30', '#a8500b', 3)
    paint(pic, 'M0 -62C44 -60 30 -16 0 -6C-30 -16 -44 -60 0 -62Z', '#48d090', 3)
    for x in (-13, 13):
        eye(pic, x, -38, 8, '#ff4a3a')


def face(pic, lips=None):
    """Painted as on the walls: a dark line leads from the eyes to the temples."""
    person(pic, '#14a8c0', '#28204a', 4, 0.52, SKIN, lips)
    if not lips:
        pic.line('M-13 29Q0 36 13 29', '#6a2c10', 5)
    for _ in both_sides(pic):
        pic.line('M-27 5L-38 9', INK, 4)


def queen(pic):
    paint(pic, 'M0 -64C56 -64 58 0 60 56H-60C-58 0 -56 -64 0 -64Z', '#28204a')
    paint(pic, 'M-46 52Q0 34 46 52Q0 104 -46 52Z', '#14c0b0', 4)
    face(pic, '#e0183f')
    paint(pic, 'M-48 -22L-54 -62L-26 -50L0 -82L26 -50L54 -62L48 -22Q0 -40 -48 -22Z', 'gold', 4)
    for x, y in ((0, -50), (-46, 26), (46, 26)):
        ball(pic, x, y, 9, '#ff4a8a', 3)


@machine.hero
def king(pic):
    cloth = 'M0 -72C50 -72 62 -30 78 26L44 70H-44L-78 26C-62 -30 -50 -72 0 -72Z'
    paint(pic, cloth, 'gold')
    with pic.inside(cloth):
        pic.line(''.join(f'M-80 {y}H80' for y in range(-54, 70, 22)), LAPIS, 10)
    paint(pic, box(-9, 44, 18, 38, 6), LAPIS, 3)
    face(pic)
    paint(pic, box(-38, -40, 76, 16, 5), 'gold', 3)
    ball(pic, 0, -48, 12, '#e8283f', 3)


machine.picture(10, 'Queen', '#e0409a', kind='bonus', frequency=2)(queen)
machine.picture(11, 'King', '#e8601c', kind='jackpot', frequency=2)(king)


@machine.scatter(12, '#2450d0')
def great_pyramid(pic):
    ball(pic, 0, -40, 32, '#ff7a2a', 3)
    pyramid(pic, 0, 52, 76, 5)
    pic.line('M-54 28H54M-34 2H34', '#a8500b', 3)


def scarab(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-26 -22L-58 -36L-46 -68M-36 12H-66M-30 40L-58 52L-54 72', '#ffb91f', 8, 4)
    paint(pic, circle(0, -44, 22, 18), 'gold')
    paint(pic, circle(0, 16, 42, 54), '#14c0b0')
    pic.line('M-38 -6Q0 6 38 -6M0 0V68', INK, 5)


machine.coins('#2450d0', ('normal', 'normal'), **COIN)(scarab)
machine.huge_symbols(great_pyramid, '#2450d0', **COIN)
for number in (13, 29):
    machine.symbols[number].fields['_coinText'] = 'textAmount'
machine.extra('scarab', 170, 170)(scarab)


@machine.extra('royal_match', 1100, 330)
def banner(pic):
    pic.glow(0, 0, 550, '#ffd860', 1, 165)
    for x, figure in ((-420, queen), (420, king)):
        with pic.at(x, 0, 1.5):
            figure(pic)
    words(pic, 'ROYAL', 0, -66, 480, 110, '#14c0b0', edge=20)
    words(pic, 'MATCH', 0, 70, 520, 110, '#2a68f0', edge=20)


def plate(pic, colour):
    """Between the two: the king and the queen still show through it."""
    edge = box(10 - pic.width / 2, 10 - pic.height / 2, pic.width - 20, pic.height - 20, 30)
    pic.path(edge, pic.linear(f'{colour}/.1 0, {colour}/.85 .3, {colour}/.85 .7, {colour}/.1 1', 0, 0, 1, 0))
    pic.line(edge, INK, 18)
    pic.line(edge, pic.linear(shades('gold')), 10)
    with pic.at(0, 0, 0.8):
        scarab(pic)


ACROSS = machine.cell[0] / machine.scale
for cells in range(2, 6):
    for kind, colour in (('plate', '#14c0b0'), ('link_plate', '#e8402a')):
        machine.extra(f'{kind}_{cells}', round(cells * ACROSS), 206)(lambda pic, colour=colour: plate(pic, colour))
machine.popups.append(
    lambda: '\n'.join(
        f'  <sprite name="1164/{kind}_{cells}" extends="1164/Plate" sprite="1164/{kind}_{cells}" x="{(cells - 1) * ACROSS / 200:.2f}"/>'
        for kind in ('plate', 'link_plate')
        for cells in range(2, 6)
    )
)
machine.extra('lucky_link', 1300, 380)(lambda pic: words(pic, 'LUCKY LINK', 0, 0, 1120, 180, '#14c0b0', edge=34))


@machine.companion
def companion(pic):
    standing(pic, king, '#f4ecd8', 'gold', ankh, '#c88a58')

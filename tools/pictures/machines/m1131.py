"""Pot of Plenty: red lacquer, gold, and a pot that fills with coins."""
from draw import INK, box, circle, picture
from machines.bodies import seated
from machines.brush import ball, both_sides, burst, eye, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.scenery import lights, sky
from slot_ui import title

machine = Machine(
    1131,
    'Pot of Plenty',
    colour='#d8142c',
    glass='#5a0614',
    accent='#ffd23a',
    cell=(222, 208),
    crowned=1.2,
    tune={
        'band': 'east', 'scale': 'major', 'key': 67, 'beats': 120, 'leads': 'koto bells flute',
        'verse': '1:5-6-8-6 6:5-3-5 4:6-8-9-8 5:5-3-2',
        'bridge': '6:a-9-8-6 1:5-6-8 2:9-8-6-5 5:5-6-9',
        'finale': '1:3-5-6-8 4:6---5-3 2:4-6-5-2 5:5---6',
    },
)
RED, JADE = '#e0182c', '#1fb878'
JACKPOTS = ((6, 'MINOR', '#2f8bff'), (7, 'MAJOR', '#b14bff'), (8, 'MEGA', '#ff7a1a'), (9, 'ULTIMATE', '#ff3048'))


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#3a1a00', '#c8800c', '#ffd23a', '#8a4a08') if free else ('#3a020c', '#a80c20', '#e8301c', '#5a0614')))
    for row, y in enumerate(range(40, 1000, 60)):
        scales = ''.join(
            f'M{x + row % 2 * 60 - 60} {y}a60 60 0 0 1 120 0m-24 0a36 36 0 0 0 -72 0' for x in range(0, 2040, 120)
        )
        pic.line(scales, '#ffc22b', 3, opacity=0.22)
    for _ in both_sides(pic, 960):
        pic.line('M330 0V400', '#ffc22b', 4)
        for y in range(170, 400, 44):
            for turn in (-50, 50):
                with pic.at(330, y, 1, turn):
                    paint(pic, box(-10, 0, 20, 54, 5), RED, 2)
                    pic.path(box(-10, 38, 20, 7), '#ffd23a')
    lights(pic, '#ffd23a', 36)


def coin(pic, x=0, y=0, size=1):
    with pic.at(x, y, size):
        paint(pic, circle(0, 0, 76), 'gold')
        pic.line(circle(0, 0, 60), '#b8680c', 4)
        paint(pic, box(-18, -18, 36, 36, 4), 'red_deep', 3)
        pic.line('M-12 -40H12M-12 40H12M-40 -12V12M40 -12V12', '#b8680c', 7)


def ingot(pic, x, y, size):
    with pic.at(x, y, size):
        paint(pic, circle(0, -12, 36, 32), 'gold', 4)
        paint(pic, 'M-80 -28Q0 16 80 -28Q66 46 0 46Q-66 46 -80 -28Z', 'gold', 4)
        shine(pic, 'M-52 0Q-40 26 -16 30')


@machine.extra('light', machine.width, machine.height)
def light(pic):
    """Behind the reels, in free spins."""
    for reel in range(machine.reels):
        x = (reel - machine.reels / 2) * machine.cell[0]
        pic.path(
            box(x + 6, -machine.height / 2, machine.cell[0] - 12, machine.height),
            pic.linear('#ffa51e/.1 0, #ffa51e/.6 .5, #ffa51e/.1 1'),
        )


@machine.extra('pot', 300, 240)
def pot(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-100 -36C-156 -56 -146 34 -106 30', '#ffc22b', 13)
        paint(pic, box(-78, 76, 40, 34, 10), 'gold')
    paint(pic, 'M-84 -72C-156 10 -100 96 0 96S156 10 84 -72Z', 'gold')
    paint(pic, box(-104, -94, 208, 32, 16), 'gold')
    with pic.at(0, 14, 1, 45):
        paint(pic, box(-42, -42, 84, 84, 10), RED, 4)
    coin(pic, 0, 14, 0.4)
    shine(pic, 'M-84 -30Q-104 14 -78 48', 9)


@machine.extra('stand', 320, 400)
def stand(pic):
    """High enough for a tablet; a phone shows its top."""
    paint(pic, box(-100, -30, 200, 22, 8), '#7a1420')
    for _ in both_sides(pic):
        paint(pic, 'M-124 -166H-66C-78 -110 -86 -40 -84 190H-124C-126 -40 -132 -110 -124 -166Z', '#8a1824')
    paint(pic, 'M-112 -166H112V-140Q56 -112 0 -130Q-56 -112 -112 -140Z', '#a81c2a')
    paint(pic, box(-142, -190, 284, 30, 12), 'gold')


@machine.extra('pile', 220, 150)
def pile(pic):
    for row, count in enumerate((1, 2, 3, 4, 5)):
        for i in range(count):
            coin(pic, (i - (count - 1) / 2) * 37, -46 + 23 * row, 0.31)


@machine.hero
def full_pot(pic):
    with pic.at(0, 30, 0.6):
        with pic.at(0, -140):
            pile(pic)
        pot(pic)


@machine.picture(6, 'Orange', JADE)
def orange(pic):
    ball(pic, 0, 12, 58, '#ff8a14', 5)
    for _ in both_sides(pic):
        paint(pic, 'M0 -44Q-18 -80 -56 -62Q-36 -30 0 -44Z', 'green', 4)


@machine.picture(7, 'Fan', '#7a3ad8')
def fan(pic):
    for turn in (-52, 52, -26, 26, 0):
        with pic.at(0, 52, 1, turn):
            paint(pic, 'M0 0L-23 -98Q0 -110 23 -98Z', 'gold' if turn % 52 else RED, 3)
    ball(pic, 0, 52, 12, JADE)


@machine.picture(8, 'Turtle', '#f0a020')
def turtle(pic):
    for x in (-46, 14):
        paint(pic, box(x, 20, 28, 38, 12), '#8ad85a', 4)
    paint(pic, circle(54, -2, 24, 22), '#8ad85a')
    eye(pic, 60, -8, 6)
    paint(pic, 'M-72 30C-72 -70 44 -70 44 30Z', JADE)
    pic.line('M-30 -22H2L12 4L-14 20L-40 4ZM-30 -22L-38 -34M2 -22L10 -34M12 4H38M-40 4H-66', '#ffd23a', 5)


@machine.picture(9, 'Lucky cat', '#1f78e0')
def cat(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-60 -14L-58 -72L-14 -46Z', 'pearl')
        pic.path('M-52 -30L-51 -58L-28 -44Z', RED)
    paint(pic, circle(0, 0, 68, 54), 'pearl')
    for _ in both_sides(pic):
        pic.line('M-42 -4Q-30 -20 -16 -4M0 14Q-6 30 -18 22M-44 14H-62M-44 22L-58 28', INK, 4)
    pic.path(circle(0, 10, 7, 5), RED)
    stroke(pic, 'M-42 46Q0 68 42 46', RED, 10, 3)
    ball(pic, 0, 64, 14, '#ffc22b')


def gold(number, places):
    @machine.bare(number, f'Gold {len(places)}', frequency=1)
    def symbol(pic):
        burst(pic, RED, points=11)
        for place in places:
            ingot(pic, *place)
        words(pic, str(len(places)), 0, 66, 24 if len(places) == 1 else 36, 44, '#ffffff', edge=8)


gold(10, [(0, -8, 0.85)])
gold(11, [(-22, -28, 0.62), (20, 10, 0.66)])
gold(12, [(0, -40, 0.56), (-36, 10, 0.54), (36, 10, 0.54)])


@machine.wild(13, JADE)
def knot(pic):
    with pic.at(0, 0, 1, 45):
        stroke(pic, box(-44, -16, 88, 32, 16) + box(-16, -44, 32, 88, 16) + box(-32, -32, 64, 64, 8), RED, 10, 4)


@machine.scatter(14, '#7a3ad8')
def gong(pic):
    stroke(pic, 'M-60 60V-54M60 60V-54M-72 -58Q0 -46 72 -58', RED, 10, 4)
    paint(pic, circle(0, 6, 46), 'gold')
    ball(pic, 0, 6, 16, '#ffc22b', 2)


machine.bare(15, 'Coin', frequency=2)(coin)


@machine.extra('dragon', 260, 220)
def dragon(pic):
    stroke(pic, 'M-110 80C-60 110 -90 10 -40 30S10 70 20 -20', JADE, 34)
    pic.line('M-110 80C-60 110 -90 10 -40 30S10 70 20 -20', '#ffd23a', 8, stroke_dasharray='2 16')
    stroke(pic, 'M20 -56L-14 -92M0 -78L-28 -74', '#ffc22b', 8, 4)
    paint(pic, 'M0 -50Q30 -80 62 -54L106 -48Q118 -26 96 -22L66 -20L92 0Q50 16 10 -4Q-12 -24 0 -50Z', JADE)
    eye(pic, 44, -44, 10, '#ffe45a')
    pic.line('M100 -40Q126 -60 112 -86', '#ffd23a', 5)


@machine.extra('scroll', 1300, 700)
def scroll(pic):
    pic.solid(box(-600, -310, 1200, 620), pic.linear('#fffaf0 0, #fff0cc .7, #f4d69c 1'), 5, 3)
    pic.line(box(-560, -286, 1120, 572, 16), RED, 6)
    for _ in both_sides(pic):
        paint(pic, box(-632, -342, 40, 684, 18), 'gold')
        paint(pic, box(-642, -318, 60, 636, 16), RED)


def face(name, word, colour):
    @machine.extra(name, 206, 206)
    def draw(pic):
        paint(pic, circle(0, 0, 80), 'gold')
        paint(pic, circle(0, 0, 68), colour, 3)
        ingot(pic, 0, -26, 0.46)
        words(pic, word, 0, 26, 176 if len(word) > 5 else 136, 40, '#ffffff', 'gold_deep', edge=4)


for value, word, colour in JACKPOTS:
    face(f'face_{value}', word, colour)
    face(f'face_{value}0', word, '#77708a')
picture('packages/machines/1131/1131/title_bet', 1130, 330, None, 'YOUR BET', 'gold', 170)(title)


@machine.companion
def companion(pic):
    seated(pic, cat, '#ffffff', '#ffd8d0', coin)

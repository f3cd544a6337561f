"""Thorn & Rose: a maiden, a beast and an enchanted rose, in the garden of a palace."""
from draw import INK, box, circle, polygon
from machines.bodies import standing
from machines.brush import around, ball, both_sides, burst, darker, eye, label, lighter, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.link_coins import add_coins
from machines.props import person
from machines.scenery import cloud, hills, lights, orb, scattered, sky, stars
from slot_ui import title
from things import heart

machine = Machine(
    1167,
    'Thorn & Rose',
    colour='#c0184a',
    glass='#3c0a2c',
    accent='#ff7aa8',
    crowned=1.2,
    tune={
        'band': 'fair', 'scale': 'major', 'key': 67, 'beats': 112, 'leads': 'celesta flute violins',
        'verse': '1:5---3 5:2---5 6:8---6 4:6-5-4',
        'bridge': '4:8---6 1:5---8 2:9---8 5:7---5',
        'finale': '1:8-5-3 6:6-3-1 4:4-6-8 5:9---7',
    },
)
ROSE, LEAF, SKIN, HAIR, FUR = '#e8184a', '#2a9a48', '#ffd0b0', '#2a2050', '#8a90b8'


def bloom(pic, x, y, size, colour=ROSE):
    with pic.at(x, y, size):
        for _ in around(pic, 5):
            paint(pic, circle(0, -26, 27, 22), darker(colour, 0.12), 3)
        for _ in around(pic, 3):
            paint(pic, circle(0, 13, 21, 17), colour, 2)
        pic.line('M2 2Q-8 0 -3 -8Q10 -12 12 2Q8 16 -8 12', darker(colour, 0.6), 3)


def leaf(pic, x, y, turn, size=1):
    with pic.at(x, y, size, turn):
        paint(pic, 'M0 0Q18 -24 52 0Q18 24 0 0Z', LEAF, 3)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#0a0828', '#24185a', '#5a2a88') if free else ('#7a5ad0', '#ff9ac0', '#ffe0b0', '#ffe0b0')))
    if free:
        stars(pic)
    orb(pic, 1560, 200, 76, '#e4ecff' if free else '#fff2c0')
    cloud(pic, 380, 170, 240, '#7a68c0' if free else '#ffffff')
    wall = '#30205a' if free else '#e8b8e0'
    for _ in both_sides(pic, 960):
        for x, top, width in ((130, 430, 90), (250, 330, 110), (390, 420, 90), (560, 280, 130)):
            pic.path(
                box(x - width / 2, top, width, 500),
                pic.linear(f'{lighter(wall, .2)} 0, {darker(wall, .25)} 1', 0, 0, 1, 0),
            )
            pic.path(
                polygon([(x - width * 0.65, top), (x, top - width * 1.5), (x + width * 0.65, top)]),
                '#1c1040' if free else '#a83a80',
            )
            pic.path(box(x - 12, top + 40, 24, 54, 12), '#ffd86a' if free else '#7a3a88')
    hills(pic, 730, 24, '#123048' if free else '#2a8a50', 9)
    hills(pic, 830, 20, '#0c2030' if free else '#1a6a3c', 6, 1)
    for x, y, size in scattered(34, 750, 950, 5):
        bloom(pic, x, y, 0.3 + 0.3 * size, '#7a58e0' if free else ROSE)
    lights(pic, '#ffb0d0', 40, 14)


@machine.ornament
def briar(pic):
    stroke(pic, 'M0 -290Q-36 -210 0 -140T0 0T0 140T0 290', '#1f7a3c', 9, 3)
    for y in (-220, -70, 70, 220):
        leaf(pic, -4, y, 150 if y % 20 else 210, 0.8)
    for y in (-150, 0, 150):
        bloom(pic, 0, y, 0.62)


@machine.picture(6, 'Key', '#2a9a78')
def key(pic):
    with pic.at(0, 0, 1, 40):
        stroke(pic, 'M0 -20V78M0 70H24M0 48H18', '#ffc22b', 12)
        for _ in around(pic, 3, 0, -46):
            stroke(pic, circle(0, -18, 16), '#ffc22b', 9, 4)
        ball(pic, 0, -46, 10, ROSE, 3)


@machine.picture(7, 'Mirror', '#7a48e0')
def mirror(pic):
    with pic.at(0, 0, 1, -24):
        stroke(pic, 'M0 30V76', '#ffc22b', 15)
        paint(pic, circle(0, -22, 46, 56), 'gold')
        paint(pic, circle(0, -22, 34, 44), '#8fe0ff', 3)
        shine(pic, 'M-18 -18L10 -50M-12 0L20 -36')
        bloom(pic, 0, 36, 0.36)


def beast(pic):
    mane = 'M0 -68L22 -60L46 -62L52 -40L74 -26L66 -4L80 18L60 30L62 56L36 56L22 80L0 68'
    for _ in both_sides(pic):
        paint(pic, mane + 'Z', '#4a4080')
        paint(pic, 'M-26 -46Q-70 -50 -58 -88Q-48 -66 -16 -62Z', 'pearl', 4)
    paint(pic, 'M0 -52C56 -52 52 10 36 36Q0 78 -36 36C-52 10 -56 -52 0 -52Z', FUR)
    paint(pic, circle(0, 26, 30, 24), '#d8daf0', 2)
    paint(pic, 'M-15 4Q0 -4 15 4L0 20Z', '#2c2a5a', 2)
    for _ in both_sides(pic):
        eye(pic, -21, -16, 10, '#ffc22b')
        pic.line('M-38 -32L-8 -23M0 20V30Q-10 38 -22 32', INK, 5)
        paint(pic, 'M-23 36L-19 18L-12 37Z', '#ffffff', 2)


def maiden(pic):
    paint(pic, 'M0 -74C62 -74 58 -10 60 10Q80 50 52 76H-52Q-80 50 -60 10C-58 -10 -62 -74 0 -74Z', HAIR)
    paint(pic, 'M-50 80Q-44 52 -12 46V26H12V46Q44 52 50 80Z', SKIN, 3)
    paint(pic, 'M-52 82Q-50 58 -34 54Q0 84 34 54Q50 58 52 82Z', '#28b890', 3)
    person(pic, '#3ac080', '#4a2a4a', -12, 0.58, SKIN, ROSE)
    paint(pic, 'M-44 -12C-52 -78 52 -78 44 -12Q30 -36 8 -46Q-16 -26 -44 -12Z', HAIR, 2)
    bloom(pic, 42, -48, 0.48)


machine.picture(8, 'Beast', '#1f60c8')(beast)
machine.picture(9, 'Maiden', '#f078b8')(maiden)


@machine.hero
def pair(pic):
    with pic.at(32, -26, 0.78):
        beast(pic)
    with pic.at(-28, 22, 0.8):
        maiden(pic)


@machine.wild(10, '#1fa32a')
def rose(pic):
    leaf(pic, 20, 30, 20)
    leaf(pic, -20, 30, 160)
    bloom(pic, 0, 0, 1.25)


@machine.scatter(18, '#3a2ab0', reels=(0, 2, 4))
def clock(pic):
    paint(pic, 'M-62 58C-40 40 -54 20 -54 -8C-54 -84 54 -84 54 -8C54 20 40 40 62 58Z', '#b0602a')
    paint(pic, circle(0, -12, 42), 'gold', 4)
    paint(pic, circle(0, -12, 32), '#fff8e0', 3)
    pic.line('M0 -36V-12L14 -4', INK, 6)


@machine.bare(19, 'Collect', frequency=3, reels=(4,))
def locket(pic):
    burst(pic, '#ff9ac8', points=18)
    heart(pic, 0, -14, 104)
    label(pic, 'COLLECT', ROSE)


def petals(pic):
    for _ in around(pic, 12):
        paint(pic, circle(0, -74, 23, 20), 'gold', 3)


add_coins(machine, '#e8288a', petals, rose)


def portrait(name, draw, colour):
    @machine.extra(name, 340, 440)
    def framed(pic):
        paint(pic, circle(0, 0, 152, 196), 'gold', 6)
        glass = circle(0, 0, 134, 178)
        pic.path(glass, pic.radial(f'{lighter(colour)} 0, {colour} .7, {darker(colour)} 1'), stroke=INK, stroke_width=4)
        with pic.inside(glass):
            draw(pic)
        for x in (-52, 52, 0):
            bloom(pic, x, 180 - abs(x) / 4, 0.55 if x else 0.7)


def bust(draw, coat):
    def whole(pic):
        paint(pic, circle(0, 190, 116, 110), coat)
        with pic.at(0, -14, 1.6):
            draw(pic)

    return whole


def wilting(spins):
    """The rose loses a ring of petals with each spin."""

    def draw(pic):
        stroke(pic, 'M0 -60Q14 -10 0 30', LEAF, 8, 3)
        leaf(pic, 6, -6, -10)
        for fallen in range(3 - spins):
            paint(pic, circle((-78, 76, -96)[fallen], (40, 24, -14)[fallen], 18, 11), ROSE, 3)
        bloom(pic, 0, -88, 0.6 + 0.27 * spins, darker(ROSE, 0.15 * (3 - spins)))
        words(pic, str(spins), 0, 52, 40 if spins == 1 else 60, 72, '#ffe36a', edge=12)
        words(pic, 'SPINS', 0, 118, 120, 28, '#ffffff', edge=6)

    return draw


portrait('maiden', bust(maiden, '#28b890'), '#ff9ac8')
portrait('beast', bust(beast, '#a01838'), '#3a48b8')
for left in range(4):
    portrait(f'rose_{left}', wilting(left), '#40207a')


@machine.extra('kiss', 220, 220)
def kiss(pic):
    pic.glow(0, 0, 110, '#ff9ac8')
    paint(pic, 'M-80 0Q-36 -58 0 -30Q36 -58 80 0Q44 56 0 52Q-44 56 -80 0Z', ROSE)
    pic.line('M-74 0Q-30 -4 0 6Q30 -4 74 0', INK, 5)
    shine(pic, 'M-26 30Q0 38 26 30')


@machine.extra('link_title', 1300, 380)
def link_title(pic):
    with pic.at(-650, -190):
        title(pic, 'ROSE LINK', 'pink', 204)


@machine.companion
def companion(pic):
    standing(pic, beast, '#2a4ab8', 'gold', rose, '#5a6a9a')

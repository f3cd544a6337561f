"""Honey Hollow: bees in a summer meadow."""
from draw import INK, box, circle, rounded, star
from machines.brush import around, ball, both_sides, paint, shine, stroke
from machines.cabinet import Machine
from machines.props import face, slab
from machines.scenery import cloud, hills, lights, orb, scattered, sky

machine = Machine(
    1117,
    'Honey Hollow',
    colour='#f0a020',
    glass='#4a2406',
    accent='#ffc22b',
    studs='notches',
    tune={
        'band': 'meadow', 'scale': 'major', 'key': 67, 'beats': 124,
        'verse': '1:3.556-5 4:4.668-6 1:5.338-5 5:4-3-2',
        'bridge': '6:8-8-a-8 3:7-7-5 4:6-6-8-6 5:5-6-7',
    },
)
HONEY = '#ffb020'


def cell(r, x=0, y=0):
    return rounded(
        [(x + r * a, y + r * b) for a, b in ((0, -1), (0.87, -0.5), (0.87, 0.5), (0, 1), (-0.87, 0.5), (-0.87, -0.5))],
        r / 8,
    )


def blossom(pic, colour):
    for _ in around(pic, 9):
        paint(pic, circle(0, -44, 16, 28), colour, 4)
    ball(pic, 0, 0, 24, HONEY)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#7a3ac8', '#ff8a6a', '#ffe08a') if free else ('#2a9af0', '#9ae4ff', '#fff4c0')))
    orb(pic, 330, 220, 70, '#fff0a0')
    for x, y in ((620, 130), (1600, 230), (140, 400)):
        cloud(pic, x, y, 220, '#ffffff')
    hills(pic, 590, 50, '#8ad84a', 2, 1)
    hills(pic, 730, 40, '#3fb03a', 1.5, 4)
    for x, y, size in sorted(scattered(46, 650, 940, 5), key=lambda place: place[1]):
        pic.line(f'M{x} {y}v90', '#1f7a2a', 7)
        with pic.at(x, y, 0.25 + (y - 650) / 700):
            pic.path(star(0, 0, 70, 34, 9, 30), ('#ffffff', '#ff9ad8', '#ffe05a')[int(size * 3)])
            pic.path(circle(0, 0, 20), '#e98a10')
    lights(pic, '#fff0a0')


@machine.beside
def beside(pic, free):
    stroke(pic, 'M1600 860Q1580 640 1610 470M1596 620Q1560 560 1510 548', '#9a5a28', 40)
    for x, y, r in ((1500, 400, 96), (1720, 400, 110), (1610, 300, 140), (1600, 430, 110)):
        paint(pic, circle(x, y, r), '#58b83a', 6)
    for thing, x, y, size in ((hive, 1498, 640, 0.85), (jar, 452, 694, 0.8), (bee, 446, 330, 0.55), (bee, 1690, 640, 0.5)):
        with pic.at(x, y, size):
            thing(pic)


@machine.ornament
def comb(pic):
    for x, y in ((-6, -272), (-34, -224), (-6, -176), (-6, 90), (-34, 140)):
        paint(pic, cell(32, x, y), HONEY, 4)


@machine.picture(6, 'Daisy', '#2a93f5')
def daisy(pic):
    blossom(pic, 'pearl')


@machine.picture(7, 'Ladybird', '#3fc43a')
def ladybird(pic):
    for _ in both_sides(pic):
        pic.line('M-10 -58Q-18 -78 -34 -74M-50 -10l-20 -10M-54 20h-20M-42 48l-18 14', INK, 6)
    paint(pic, circle(0, -42, 28, 22), '#3a2a58')
    paint(pic, circle(0, 16, 56), '#f0263f')
    pic.line('M0 -38V72', INK, 4)
    for _ in both_sides(pic):
        pic.path(circle(-24, -6, 10) + circle(-34, 26, 8) + circle(-16, 48, 8), INK)
        pic.path(circle(-11, -50, 5), '#fff')


@machine.picture(8, 'Honey', '#9440f2')
def jar(pic):
    paint(pic, 'M-36 -40C-78 -10 -66 70 -30 70H30C66 70 78 -10 36 -40Z', HONEY)
    paint(pic, 'M-44 -66H44L54 -30L28 -38L14 -26L0 -38L-16 -26L-30 -38L-54 -30Z', '#f0465a')
    paint(pic, cell(28, 0, 22), 'pearl', 3)
    shine(pic, 'M-44 0Q-50 26 -40 48')


@machine.picture(9, 'Bear', '#18b8a8')
def bear(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-46, -46, 23), '#a8601e')
        pic.path(circle(-46, -46, 11), '#ffc08a')
    paint(pic, circle(0, 6, 64, 60), '#b86a24')
    paint(pic, circle(0, 28, 30, 25), '#ffd9a0', 2)
    face(pic, 0, 27, 8)
    pic.path(circle(0, 15, 12, 8), INK)


@machine.hero
@machine.wild(10, '#2a93f5')
def bee(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-20 -6C-50 -70 -104 -40 -76 -6C-96 24 -54 36 -20 10Z', '#d8f4ff', 4)
        pic.line('M-12 -54Q-16 -76 -32 -76', INK, 5)
    body = circle(0, 30, 40, 46)
    paint(pic, body, '#ffc22b')
    with pic.inside(body):
        pic.line('M-44 26q44 20 88 0M-44 52q44 20 88 0', INK, 12)
    paint(pic, circle(0, -22, 40, 36), '#ffd84a')
    face(pic, -30, 15)


@machine.extra('spread', 236, 624)
def tall_bee(pic):
    slab(pic, 220, 604, '#2a93f5')
    for y, size in ((-206, 0.8), (206, 0.8), (0, 1.24)):
        with pic.at(0, y, size):
            bee(pic)


@machine.scatter(11, '#e0389a')
def flower(pic):
    blossom(pic, '#ffe05a')


@machine.bonus(12, '#1fa32a')
def hive(pic):
    for y, half in ((40, 58), (14, 64), (-12, 58), (-38, 44), (-60, 24)):
        paint(pic, box(-half, y - 6, 2 * half, 32, 16), HONEY, 4)
    pic.path(circle(0, 28, 17), INK)


@machine.extra('wax', 250, 250)
def wax(pic):
    paint(pic, cell(119), 'gold')
    paint(pic, cell(90), '#ffd98a', 2)
    stroke(pic, 'M-22 -14q22 -24 44 0M-30 10q30 -24 60 0', HONEY, 9, 0)


@machine.extra('wasp', 250, 250)
def wasp(pic):
    paint(pic, cell(119), '#5a3a48')
    paint(pic, circle(0, 4, 60, 56), '#c8b83a')
    pic.line('M-14 -40l-14 -24M14 -40l14 -24', INK, 6)
    face(pic, 0, 20, 8, -12)


def sweet(name, draw):
    @machine.extra(name, 250, 250)
    def filled(pic):
        paint(pic, cell(119), '#b8620c')
        with pic.at(0, -14, 1):
            draw(pic)


for each in (('sweet_jar', jar), ('sweet_flower', flower), ('sweet_bee', bee)):
    sweet(*each)

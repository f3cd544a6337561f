"""Savanna Horns: the animals of the grassland, under a large sun."""
from draw import INK, box, circle
from machines.bodies import seated
from machines.brush import ball, both_sides, eye, paint, stroke
from machines.cabinet import Machine
from machines.herd import herd
from machines.scenery import hills, mountains, orb, sky, stars

machine = Machine(
    1166,
    'Savanna Horns',
    colour='#7a8a1c',
    board='#c8681c',
    glass='#2c300c',
    accent='#f2601c',
    studs='notches',
    crowned=True,
    tune={
        'band': 'jungle', 'scale': 'major', 'key': 60, 'beats': 116, 'leads': 'marimba flute brass',
        'verse': '1:5.5.6.5. 4:6---4 1:5.5.8.5. 5:2---5',
        'bridge': '6:8-6-8-a 2:9---6 4:8-a-8-6 5:5---2',
        'finale': '1:8.8.a.8. 6:6---3 4:4.4.6.8. 5:9---7',
    },
)


def acacia(pic, x, y, size, colour):
    with pic.at(x, y, size):
        pic.line('M0 0Q4 -40 -4 -62L-44 -100M-2 -56L36 -102M-4 -62V-108', colour, 8)
        pic.path(circle(-44, -104, 50, 13) + circle(38, -108, 54, 14) + circle(-4, -122, 62, 15), colour)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#1a0c40', '#7a1a5a', '#f0481c') if free else ('#e8a01c', '#ffd84a', '#fff4b0')), '#ffe08a')
    if free:
        stars(pic, 80, 360)
    orb(pic, 1590, 470, 140, '#ff5a1c')
    mountains(pic, 680, 250, '#b8804a', '#fff4dc', 4)
    hills(pic, 690, 12, '#5a4414' if free else '#c8b02a')
    hills(pic, 820, 20, '#3a3410' if free else '#8a941c', 2, 1)
    acacia(pic, 310, 790, 2.7, '#34280c')
    acacia(pic, 1640, 740, 1.6, '#34280c')
    pic.line(''.join(f'M{x} 960l{x % 37 - 18} {-60 - x % 53}' for x in range(0, 1920, 17)), '#4a5410', 5)


@machine.picture(6, 'Drum', '#1aa890')
def drum(pic):
    paint(pic, 'M-54 -52Q-54 6 -20 20L-36 68Q0 82 36 68L20 20Q54 6 54 -52Z', '#b8541c')
    pic.line('M-50 -40L-30 2L-16 -34L0 12L16 -34L30 2L50 -40', '#fff0c8', 4)
    paint(pic, circle(0, -52, 56, 20), 'pearl', 4)


def long_face(pic, coat, muzzle, marks):
    for _ in both_sides(pic):
        paint(pic, 'M-26 -36Q-54 -66 -72 -52Q-62 -22 -30 -20Z', coat, 4)
    face = 'M0 -58Q40 -56 38 -10L26 50H-26L-38 -10Q-40 -56 0 -58Z'
    paint(pic, face, coat)
    with pic.inside(face):
        for _ in both_sides(pic):
            marks()
    paint(pic, circle(0, 52, 31, 24), muzzle, 4)
    for _ in both_sides(pic):
        eye(pic, -20, -10, 10, '#ffffff')
        pic.line('M-15 46l4 6', INK, 5)


@machine.picture(7, 'Zebra', '#e8483a')
def zebra(pic):
    paint(pic, box(-11, -80, 22, 40, 8), '#2c2040', 3)
    long_face(
        pic, '#f4f0ff', '#6a6080', lambda: pic.line('M-40 -38L-6 -28M-24 -56L-4 -44M-38 14L-10 8M-34 30L-8 22', INK, 6)
    )


@machine.picture(8, 'Giraffe', '#2a8ae8')
def giraffe(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-14 -50L-19 -70', '#ffc23a', 8, 4)
        ball(pic, -19, -72, 8, '#8a4a1a', 3)
    long_face(
        pic,
        '#ffc23a',
        '#ffe0b0',
        lambda: pic.path(circle(-20, -40, 10) + circle(-26, 16, 9) + circle(0, 10, 7), '#b8601c'),
    )


@machine.picture(9, 'Elephant', '#b03ac8')
def elephant(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-28 -46C-96 -84 -96 40 -34 34Z', '#8a90b8')
        pic.path('M-38 -32C-78 -50 -76 16 -40 18Z', '#e8b0c0')
        stroke(pic, 'M-22 22Q-30 50 -46 54', '#fff4dc', 9, 4)
    paint(pic, 'M0 -62C52 -62 48 4 18 26Q14 54 30 60Q30 80 10 76Q-18 68 -18 26C-48 4 -52 -62 0 -62Z', '#a0a6cc')
    for _ in both_sides(pic):
        eye(pic, -19, -18, 7)
    pic.line('M-9 20H9M-8 34H8', '#5a6090', 4)


@machine.wild(10, '#d8501c')
def paw(pic):
    paint(pic, 'M0 -6C26 -6 52 34 30 50Q0 40 -30 50C-52 34 -26 -6 0 -6Z', 'gold')
    for _ in both_sides(pic):
        paint(pic, circle(-20, -40, 15, 21) + circle(-52, -10, 13, 18), 'gold', 4)


@machine.scatter(11, '#8a1a6a')
def tree(pic):
    ball(pic, 0, 0, 60, '#ffa81f')
    acacia(pic, 0, 56, 0.72, INK)


@herd(machine, 'Rhino', '#9ab81c')
def rhino(pic):
    paint(pic, 'M-52 -30Q-78 -56 -64 -76Q-36 -68 -32 -40Z', '#8a90b0', 4)
    paint(
        pic, 'M-80 62C-90 -20 -56 -54 -14 -42Q14 -30 26 -2Q78 2 78 40Q76 68 36 66Q0 76 -30 62Q-54 80 -80 62Z', '#9aa0c0'
    )
    paint(pic, 'M34 6Q62 -22 58 -82Q92 -30 72 18Q50 22 34 6Z', 'pearl', 4)
    paint(pic, 'M6 -18Q20 -30 22 -52Q40 -28 30 -2Q14 -4 6 -18Z', 'pearl', 4)
    eye(pic, -14, 4, 10, '#ffffff')
    pic.line('M-30 -14L0 -6M30 48Q52 56 72 50M56 30l5 5M-52 -8Q-62 26 -44 50', INK, 5)


@machine.companion
def companion(pic):
    seated(pic, elephant, '#a0a4c0', '#d8dcf0', drum)

"""Storm Titan: the thunderer on his mountain of clouds."""
from draw import INK, box, circle, polygon
from machines.bodies import standing
from machines.brush import ball, both_sides, eye, paint, stroke
from machines.coin_game import ThemedMachine
from machines.props import person
from machines.scenery import cloud, lights, mountains, sky

machine = ThemedMachine(1130, 'Storm Titan', colour='#3a48c8', glass='#1c2258', accent='#ffe95a', face='round', studs='notches',
    tune={
        'band': 'march', 'scale': 'minor', 'key': 57, 'beats': 96, 'leads': 'brass violins voices',
        'verse': '1:1---5-3 7:4---7-9 6:8---6-5 V:5---2',
        'bridge': '6:3---6-8 7:4---7-9 3:5---a-9 V:7---5',
        'finale': '1:8---7-5 4:6---4-1 6:3-5-6-8 V:7---9',
    })
MARBLE, SKIN = '#ece6f8', '#f4b884'
BOLT = [(22, -78), (-44, 10), (-6, 10), (-26, 80), (46, -20), (6, -20), (44, -78)]


def column(pic, x, top, bottom, width):
    paint(pic, box(x - width / 2, top, width, bottom - top), MARBLE, 4)
    pic.line(''.join(f'M{x + i * width / 4} {top}V{bottom}' for i in (-1, 0, 1)), '#9d8cc9', width / 14)
    for y in (top, bottom):
        paint(pic, box(x - width * 0.72, y - width / 6, width * 1.44, width / 3, width / 8), 'gold', 4)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#0c0c30', '#4a1a78' if free else '#34408c', '#c060c8' if free else '#8a9cd8', '#ffe6b8')
    for x, y, size in ((330, 250, 2.6), (1600, 210, 3), (900, 130, 1.8)):
        pic.glow(x, y, 260, '#cfe0ff', 0.7)
        with pic.at(x, y, size, 8):
            pic.path(polygon([(a * 0.5, b) for a, b in BOLT]), '#fffbd0')
    for x in range(60, 1920, 260):
        cloud(pic, x, 50 + x % 70, 330, '#20204e')
    mountains(pic, 860, 360, '#5a62a8', '#fff', 7)
    for _ in both_sides(pic, 960):
        for x in (110, 240, 370):
            column(pic, x, 520, 860, 56)
        paint(pic, polygon([(40, 508), (240, 410), (440, 508)]), MARBLE)
    for x in range(0, 1921, 190):
        cloud(pic, x, 880 + x % 50, 300, '#ffffff')
    lights(pic, '#ffffff', 30, 14)


@machine.ornament
def pillar(pic):
    column(pic, -8, -250, 250, 58)


@machine.picture(6, 'Vase', '#20b0a0')
def vase(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-20 -50C-70 -60 -66 -10 -42 0', '#d8702a', 8, 4)
    paint(pic, 'M-30 -72H30L18 -44C70 -20 50 40 16 58L30 74H-30L-16 58C-50 40 -70 -20 -18 -44Z', '#f08a30')
    pic.path('M-48 -10H48L44 20H-44Z', INK)
    pic.line('M-38 13V-3H-24V13H-8V-3H8V13H24V-3H38V13', '#ffd75a', 4)


@machine.picture(7, 'Lyre', '#d8388c')
def lyre(pic):
    pic.line(''.join(f'M{x} -48V52' for x in (-18, -6, 6, 18)), '#fff', 3)
    for _ in both_sides(pic):
        stroke(pic, 'M0 58C-90 54 -34 -20 -36 -50Q-38 -76 -58 -62', '#ffb91f', 15, 4)
    stroke(pic, 'M-42 -46H42', '#ffb91f', 8, 4)
    ball(pic, 0, 58, 13, '#45bdff')


@machine.picture(8, 'Eagle', '#e8502a')
def eagle(pic):
    paint(pic, 'M-66 78C-76 0 -60 -70 4 -68C30 -68 46 -52 48 -34L30 20L44 78L18 58L2 78L-18 58L-38 78L-50 58Z', '#b8682a')
    paint(pic, 'M26 -36C66 -46 86 -14 72 16C62 0 44 -2 8 -4Z', 'gold')
    eye(pic, 4, -32, 12, '#ffc22b')
    pic.line('M-18 -52L24 -38M26 -14Q50 -18 66 -6', INK, 5)


@machine.picture(9, 'Winged helmet', '#6a30d8')
def winged_helmet(pic):
    with pic.at(0, -2, 0.8):
        for _ in both_sides(pic):
            for turn, length in ((-74, 62), (-52, 74), (-30, 80)):
                with pic.at(-34, 30, 1, turn):
                    paint(pic, f'M-10 0C-22 -24 -18 {-length} 4 {-length - 8}C18 {-length + 18} 16 -22 10 0Z', '#ffffff', 4)
        paint(pic, 'M-48 34C-56 -84 56 -84 48 34Q0 22 -48 34Z', 'gold')
        pic.line('M0 -50V20', '#b4530a', 5)
        paint(pic, 'M-60 34Q0 14 60 34L54 56Q0 38 -54 56Z', '#ff8a1f', 4)
        ball(pic, 0, 34, 12, '#45bdff', 3)


@machine.hero
@machine.wild(10, '#2a60e8')
def titan(pic):
    paint(pic, 'M0 -76C70 -76 74 -10 72 34L52 24L44 62L22 54L0 88L-22 54L-44 62L-52 24L-72 34C-74 -10 -70 -76 0 -76Z', MARBLE)
    person(pic, '#2aa0f0', '#ffffff', -10, 0.6, SKIN)
    paint(pic, 'M-48 2Q-30 22 0 12Q30 22 48 2L52 36L44 62L22 54L0 88L-22 54L-44 62L-52 36Z', MARBLE, 3)
    pic.path(circle(0, 30, 12, 8), INK)
    paint(pic, 'M-50 -14C-54 -80 54 -80 50 -14Q36 -44 0 -46Q-36 -44 -50 -14Z', MARBLE, 3)
    for _ in both_sides(pic):
        stroke(pic, 'M-36 -32L-8 -23', '#ffffff', 7, 2)
        paint(pic, 'M0 12Q-26 6 -42 34Q-14 34 0 22Z', MARBLE, 3)
        for x, y, turn in ((-52, -42, -50), (-36, -58, -25), (-14, -64, -5)):
            with pic.at(x, y, 1, turn):
                paint(pic, 'M-14 0Q0 -16 14 0Q0 12 -14 0Z', 'gold', 3)


@machine.scatter(11, '#7a28c8')
def bolt(pic):
    paint(pic, polygon(BOLT), 'gold')


@machine.extra('lightning', 260, 760)
def lightning(pic):
    path = 'M10 -370L-40 -210L36 -130L-34 10L40 110L-20 230L6 360M36 -130L84 -60M-34 10L-86 96M40 110L82 200'
    for colour, width, opacity in (('#6a8cff', 80, 0.2), ('#8fd0ff', 44, 0.4), ('#ffffff', 16, 1)):
        pic.line(path, colour, width, opacity=opacity)


@machine.companion
def companion(pic):
    standing(pic, titan, MARBLE, 'gold', bolt)

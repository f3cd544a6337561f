"""Gorgon Garden: marble and cypresses by day, serpents by night."""
from draw import INK, box, circle
from machines.bodies import standing
from machines.brush import ball, both_sides, darker, eye, paint, plaque, shine, stroke
from machines.cabinet import Machine
from machines.scenery import cloud, hills, lights, orb, scattered, sky, stars

machine = Machine(
    1163,
    'Gorgon Garden',
    colour='#e8e0d0',
    board='#2f9a3a',
    glass='#1c3a1c',
    accent='#a8e82a',
    studs='notches',
    crowned=True,
    tune={
        'band': 'desert', 'scale': 'desert', 'key': 62, 'beats': 96, 'leads': 'flute oud voices',
        'verse': '1:1-2-3 2:4-3-2 1:3-5-6-5 7:4---2',
        'bridge': '4:6---8-6 1:5---3 2:4-6-9-8 7:7---4',
        'finale': '1:8-7-6-5 2:6---4-2 1:1-3-5-8 7:9---7',
    },
)
SCALES, MARBLE = '#48c03a', '#e8e4f0'


@machine.backdrop
def backdrop(pic, free):
    dim = (lambda colour: darker(colour, 0.6)) if free else (lambda colour: colour)
    sky(pic, *(('#0c0428', '#38187a', '#1f8a68') if free else ('#58b0e8', '#d8f0d0', '#fff0b0')))
    if free:
        stars(pic)
    orb(pic, 1590, 190, 80, '#d8ffc8' if free else '#fff6c0')
    cloud(pic, 380, 160, 260, dim('#ffffff'))
    hills(pic, 600, 50, dim('#98c060'), 2)
    for x, y, size in scattered(26, 660, 740, 9):
        with pic.at(x, y, 0.8 + size):
            pic.path('M0 0Q-52 -30 0 -210Q52 -30 0 0Z', pic.linear(f'{dim("#3a9848")} 0, {dim("#14502c")} 1'))
    hills(pic, 750, 20, dim('#58a838'), 3, 1)
    for x, top in ((230, 330), (380, 470), (1540, 500), (1690, 360)):
        paint(pic, box(x - 30, top, 60, 840 - top), dim(MARBLE), 0)
        pic.line(f'M{x - 14} {top}V840M{x + 14} {top}V840', dim('#b0a8c0'), 5)
        paint(pic, box(x - 46, top - 20, 92, 26, 10) + box(x - 46, 830, 92, 30, 6), dim(MARBLE), 0)
    lights(pic, '#b8ff6a' if free else '#ff9ac0', 60, 12)


@machine.beside
def beside(pic, free):
    paint(pic, box(396, 700, 112, 110, 8), darker(MARBLE, 0.6) if free else MARBLE, 5)
    with pic.at(452, 630):
        helmet(pic)


def snake(pic, body, x, y, width=13):
    stroke(pic, body, SCALES, width, 3)
    paint(pic, circle(x, y, width, width * 0.8), SCALES, 3)
    for side in (-1, 1):
        pic.path(circle(x + side * width * 0.4, y - 1, width * 0.2), INK)


@machine.ornament
def creeper(pic):
    snake(pic, 'M0 280' + 'q-56 -40 0 -80t0 -80' * 3 + 'q-30 -20 -36 -50', -36, -254, 22)


def big(number, name, colour):
    """A picture symbol that also comes as large as two cells by two."""

    def mark(draw):
        machine.picture(number, name, colour)(draw)

        @machine.extra(f'big_{number}', 472, 416)
        def large(pic):
            with pic.group(transform='scale(2.48 2.18)'):
                plaque(pic, colour)
            with pic.at(0, 0, 2.2):
                draw(pic)

        return draw

    return mark


def vase(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-20 -52Q-70 -62 -44 -10', '#e8782a', 8, 4)
    paint(pic, 'M-28 -70H28L18 -44C70 -26 52 34 16 58L28 72H-28L-16 58C-52 34 -70 -26 -18 -44Z', '#e8782a')
    pic.line('M-42 6v-18h16v18h14v-18h16v18h14v-18h16v18h8', INK, 5)


@big(6, 'Golden apple', '#2a98d8')
def apple(pic):
    stroke(pic, 'M2 -34Q4 -56 -6 -72', '#8a5a28', 8, 4)
    paint(pic, 'M4 -46Q14 -82 60 -76Q52 -42 4 -46Z', '#4ac83a', 4)
    paint(pic, 'M0 -34C-22 -52 -76 -42 -72 12C-66 56 -28 80 0 66C28 80 66 56 72 12C76 -42 22 -52 0 -34Z', 'gold')
    shine(pic, 'M-50 8Q-52 -22 -28 -28', 10)
    pic.twinkle(40, -4, 22)


@big(7, 'Statue', '#c83a98')
def statue(pic):
    """Of somebody who has looked at her."""
    paint(pic, 'M-66 76Q-62 42 -20 38V20H20V38Q62 42 66 76Z', MARBLE)
    paint(pic, 'M0 -62C46 -62 42 -8 32 12Q18 34 0 34T-32 12C-42 -8 -46 -62 0 -62Z', MARBLE)
    for x, y in ((-34, -36), (34, -36), (-20, -58), (20, -58), (0, -66)):
        paint(pic, circle(x, y, 15), '#c8c0d8', 4)
    pic.line('M-24 -12Q-15 -4 -6 -12M6 -12Q15 -4 24 -12M0 -10V4', INK, 4)
    pic.path(circle(0, 18, 7, 8), INK)
    pic.line('M-48 74L-34 54L-40 46M30 32L24 20', '#9088a8', 4)


@machine.hero
@machine.picture(8, 'Gorgon', '#6a28c0', frequency=6)
def gorgon(pic):
    for _ in both_sides(pic):
        snake(pic, 'M-30 20Q-70 20 -56 52', -58, 56, 12)
        snake(pic, 'M-30 -6Q-50 10 -66 -12', -66, -14, 12)
        snake(pic, 'M-24 -24Q-62 -24 -52 -52', -54, -56, 12)
        snake(pic, 'M-10 -30Q-6 -50 -20 -64', -20, -66, 12)
    paint(pic, 'M0 -40C54 -40 44 40 0 68C-44 40 -54 -40 0 -40Z', '#b8e8a0')
    stroke(pic, 'M-36 -20Q0 -42 36 -20', '#ffc22b', 8, 3)
    ball(pic, 0, -31, 8, '#e8283f', 2)
    for _ in both_sides(pic):
        eye(pic, -16, 6, 9, '#ffe030')
        pic.line('M-30 -8L-7 -1', INK, 4)
    paint(pic, 'M-13 38Q0 30 13 38Q0 52 -13 38Z', '#c8205a', 2)


@machine.scatter(9, '#28188a')
def temple(pic):
    """By night, with the moon behind its gable."""
    pic.path(circle(30, -44, 30), '#fff0a0')
    paint(pic, 'M-66 -16L0 -54L66 -16Z', MARBLE, 4)
    for x in (-48, -16, 16, 48):
        paint(pic, box(x - 9, -12, 18, 52, 3), MARBLE, 3)
    paint(pic, box(-66, -18, 132, 12, 3) + box(-70, 38, 140, 14, 3), MARBLE, 3)
    pic.path(box(-7, 10, 14, 28), '#ffb84a')
    pic.twinkle(-44, -50, 16)


@machine.wild(10, '#c8202a')
def serpent(pic):
    pic.line('M22 -40L52 -34l8 -8m-8 8l6 10', '#ffe030', 4)
    snake(pic, 'M54 44C-70 74 -66 8 -4 12C50 12 -44 -30 8 -48', 12, -48, 22)


@big(11, 'Helmet', '#f0a020')
def helmet(pic):
    paint(pic, 'M-16 -40L-26 -72Q0 -86 26 -72L16 -40Z', '#e8283f')
    paint(pic, 'M0 -52C58 -52 54 10 52 52L14 76V24H-14V76L-52 52C-54 10 -58 -52 0 -52Z', '#a8b8d8')
    pic.path('M-40 -6L-7 0V26L0 34L7 26V0L40 -6Q36 16 14 20V70H-14V20Q-36 16 -40 -6Z', INK)
    shine(pic, 'M-36 -20Q-28 -38 -10 -40')


@machine.companion
def companion(pic):
    standing(pic, gorgon, '#e8e4f4', 'gold', apple, '#a8d8a0', 0.8)

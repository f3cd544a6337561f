"""Lotus Pond: a still morning on the water."""
import math
import random

from draw import INK, box, circle
from machines.bodies import seated
from machines.brush import ball, both_sides, eye, lighter, paint, shine, stroke
from machines.cabinet import Machine
from machines.scenery import lights, mountains, orb, scattered, sky

machine = Machine(
    1143,
    'Lotus Pond',
    colour='#f08ab8',
    board='#e85aa0',
    glass='#0c5458',
    accent='#ff9ad0',
    metal='pearl',
    crowned=True,
    tune={
        'band': 'east', 'scale': 'major', 'key': 72, 'beats': 84, 'leads': 'flute koto bells',
        'verse': '1:5---6-5 4:6---8 1:5---3-2 5:2---5',
        'bridge': '6:8---9-a 2:9---6 4:8---6-5 5:5---2',
        'finale': '1:8-6-5-3 6:5---3-1 2:6-5-3-2 5:5---9',
    },
)
PINK, LEAF = '#ff7ab8', '#3fb85a'
PETAL = 'M0 0C-34 -24 -26 -66 0 -92C26 -66 34 -24 0 0Z'


def pad(pic, x, y, size):
    with pic.at(x, y, size):
        paint(pic, 'M0 0L44 26A84 30 0 1 1 70 16Z', LEAF, 3)


def lotus(pic, x=0, y=46, size=1, colour=PINK):
    with pic.at(x, y, size):
        for turn in (-76, 76, -50, 50, -24, 24, 0):
            with pic.at(0, 0, 0.9 + 0.25 * (1 - abs(turn) / 76), turn):
                paint(pic, PETAL, colour, 3)
        paint(pic, circle(0, -10, 20, 13), 'gold', 3)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#3a2a8a', '#c86ac8', '#ffc0a8') if free else ('#ffc8e0', '#fff0e0', '#c8f4e8')), '#c8f4e8')
    orb(pic, 1580, 270, 70, '#fff4d0')
    mountains(pic, 520, 280, '#7a6ac0' if free else '#8ac8c0', None, 8)
    pic.path(box(0, 500, 1920, 460), pic.linear('#c88ad0 0, #2a3a8a 1' if free else '#9aecdc 0, #14909a 1'))
    for x, y, size in sorted(scattered(46, 530, 950, 5), key=lambda place: place[1]):
        pad(pic, x, y, (y - 400) / 480)
        if size > 0.55:
            lotus(pic, x, y, (y - 400) / 800)
    lights(pic, '#ffffff')


@machine.ornament
def blossoms(pic):
    for y in (-212, 230):
        lotus(pic, -6, y, 0.7)


@machine.picture(6, 'Dragonfly', '#f0b040')
def dragonfly(pic):
    with pic.at(0, 0, 1, 24):
        for _ in both_sides(pic):
            paint(pic, 'M0 -26C-40 -62 -90 -52 -76 -32Q-50 -16 0 -26Z', '#d8f4ff', 3)
            paint(pic, 'M0 -18C-40 -20 -82 -4 -64 12Q-36 16 0 -18Z', '#d8f4ff', 3)
        stroke(pic, 'M0 -36V70', '#2a9cf0', 12, 4)
        ball(pic, 0, -48, 15, '#2a9cf0')


@machine.picture(7, 'Frog', '#8a5ae0')
def frog(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-36, -36, 26), '#6fd03a')
    paint(pic, circle(0, 16, 72, 50), '#6fd03a')
    for _ in both_sides(pic):
        eye(pic, -36, -38, 17, '#ffffff')
        pic.path(circle(-50, 20, 10, 7), PINK)
    pic.line('M-36 20Q0 54 36 20', INK, 6)


@machine.picture(8, 'Crane', '#e8506a')
def crane(pic):
    stroke(pic, 'M-10 40V78M6 40V78', '#3a3050', 4, 2)
    paint(pic, 'M-40 4L-78 30L-40 40Z', '#3a3050', 4)
    stroke(pic, 'M24 14C56 -10 6 -30 20 -54', '#ffffff', 14)
    paint(pic, 'M-60 18C-30 -18 44 -10 38 22C30 54 -34 52 -60 18Z', 'pearl')
    paint(pic, 'M36 -64L78 -50L34 -50Z', 'gold', 3)
    paint(pic, circle(26, -58, 16, 14), 'pearl', 4)
    pic.path(circle(24, -68, 9, 5), '#e8182c')
    eye(pic, 30, -57, 4)


@machine.picture(9, 'Koi', '#1aa8d8')
def koi(pic):
    with pic.at(0, 0, 1, -30):
        paint(pic, 'M-44 0L-84 -34Q-70 0 -84 34ZM4 -28L-18 -56L-26 -20ZM16 26L0 56L-8 26Z', '#ffb070', 4)
        body = 'M-56 0C-20 -46 64 -46 78 0C64 46 -20 46 -56 0Z'
        paint(pic, body, 'pearl')
        with pic.inside(body):
            pic.path(circle(22, -22, 24) + circle(-20, 12, 19) + circle(74, -14, 16), '#ff5a1c')
        eye(pic, 52, 2, 6)


@machine.wild(10, '#14a098')
def parasol(pic):
    stroke(pic, 'M0 -20V64', '#a8682a', 6, 4)
    paint(pic, 'M-76 6Q-50 -52 0 -62Q50 -52 76 6Q0 -8 -76 6Z', '#f0405a')
    pic.line('M0 -60L-42 -2M0 -60V-4M0 -60L42 -2', '#ffe0b0', 4)


@machine.scatter(11, '#2a6ae0')
def drop(pic):
    paint(pic, 'M0 -70C20 -34 48 -10 48 18A48 44 0 0 1 -48 18C-48 -10 -20 -34 0 -70Z', '#8ae4ff')
    shine(pic, 'M-28 8Q-32 32 -10 42', 8)


@machine.hero
def hero(pic):
    pad(pic, 0, 56, 1.05)
    lotus(pic)


@machine.bonus(12, '#c02a8a')
def bonus(pic):
    lotus(pic, 0, 48, 0.95, '#ffd0e8')


@machine.extra('bud', 220, 190)
def bud(pic):
    pad(pic, 0, 52, 1.15)
    for turn, colour in ((-34, '#d8468e'), (34, '#d8468e'), (-17, PINK), (17, PINK), (0, lighter(PINK, 0.25))):
        with pic.at(0, 52, 1.36 - abs(turn) / 90, turn):
            paint(pic, PETAL, colour, 3)
            pic.line('M0 -18V-66', '#fff', 4, opacity=0.35)


@machine.extra('bloom', 220, 190)
def bloom(pic):
    pad(pic, 0, 52, 1.15)
    pic.glow(0, 0, 94)
    lotus(pic, 0, 50, 1.12, '#fff0f8')


@machine.extra('pond', 1300, 680)
def pond(pic):
    """Within a shore of stones; koi swim in its depth."""
    chance = random.Random(7)
    pic.solid(box(-600, -290, 1200, 580, 150), pic.radial('#7af0dc 0, #1ea8a8 .6, #0a5a70 1', r=0.65), 4, 0)
    for x, y, turn in ((-300, 40, 24), (40, 80, -160), (330, -60, 60), (-60, -170, 200)):
        with pic.at(x, y, 1.5, turn):
            fish = 'M-56 -6C-20 -24 50 -26 70 0C50 26 -20 24 -56 6ZM-48 0L-92 -26Q-78 0 -92 26Z'
            pic.path(fish, '#ff7a3a', opacity=0.75)
            pic.path(circle(20, -6, 14, 9) + circle(-18, 6, 11, 7), '#fff', opacity=0.7)
    for x, y in ((-380, -120), (300, 150), (60, -210), (-130, 190), (480, -90)):
        pic.line(circle(x, y, 60, 16) + circle(x, y, 110, 32), '#fff', 3, opacity=0.35)
    gone = 56
    for step in range(20000):  # they follow each other closely where the shore is straight, too
        turn = math.tau * step / 20000
        x, y = (math.copysign(abs(part) ** 0.4, part) for part in (math.cos(turn), math.sin(turn)))
        x, y = x * 596, y * 286
        if step and (gone := gone + math.dist((x, y), before)) > 56:
            gone, size = 0, chance.uniform(32, 42)
            paint(pic, circle(x, y, size * 1.15, size * 0.9), chance.choice(('#c8b8d0', '#a898b8', '#e0d0d8')), 4)
        before = x, y
    for x, y, size in ((-560, 262, 0.8), (556, -236, 0.7), (548, 270, 0.9), (-560, -240, 0.6)):
        pad(pic, x, y, size)
        lotus(pic, x, y, size)


@machine.companion
def companion(pic):
    seated(pic, frog, '#6fd03a', '#f0f8b0', lotus)

"""Totem Thunder: carved poles in a forest at sundown."""
from draw import INK, box, circle, polygon
from machines.bodies import seated
from machines.brush import around, both_sides, eye, paint, rays, stroke, words
from machines.cabinet import Machine
from machines.scenery import cloud, firs, lights, mountains, orb, sky

machine = Machine(
    1121,
    'Totem Thunder',
    colour='#9a4a1c',
    glass='#3c1a10',
    accent='#22d8c0',
    face='round',
    studs='notches',
    crowned=True,
    tune={
        'band': 'jungle', 'scale': 'minor', 'key': 57, 'beats': 112, 'leads': 'flute marimba voices',
        'verse': '1:1-3-4-5 7:7---4 1:8-7-5-4 7:2-4-2',
        'bridge': '6:8-8-7-5 7:7---5-4 6:5-5-3-4 7:4---x',
        'finale': '6:8--a-8-5 7:9--7-4 1:5-7-8-5 7:4---2',
    },
)
WOOD, TEAL, RED, CREAM = '#c8742a', '#18b8a8', '#e0322a', '#ffeccc'
BOLT = polygon([(6, -78), (44, -78), (16, -20), (46, -20), (-26, 80), (-8, 6), (-40, 6)])


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#0c0c30', '#28307a', '#3a8aa0', '#9ae0d0') if free else ('#5a1450', '#e0482a', '#ffb03a', '#ffe9a3')))
    orb(pic, 330, 420, 100, '#d8f6ff' if free else '#fff0a0')
    for x, y, size in ((240, 210, 240), (1620, 260, 280), (900, 110, 320)):
        cloud(pic, x, y, size, '#8a9ae0' if free else '#ffc8a0')
    if free:
        with pic.at(1620, 380, 1.6):
            pic.glow(0, 0, 130, '#b5f1ff')
            pic.path(BOLT, '#fff')
    mountains(pic, 700, 270, '#3a3a80' if free else '#9a3a58', seed=8)
    firs(pic, 720, 200, '#3a3a58', 60)
    firs(pic, 850, 380, '#124a3a', 26, 9)
    lights(pic, '#ffc24a', 40, 12)


def carved_face(pic, colour, trim, has_beak=False):
    paint(pic, box(-68, -90, 136, 180, 24), colour)
    pic.line('M-64 -66l16 -14l16 14l16 -14l16 14l16 -14l16 14l16 -14l16 14', trim, 8)
    for _ in both_sides(pic):
        paint(pic, box(-58, -42, 50, 42, 18), CREAM, 3)
        eye(pic, -31, -20, 13)
        pic.line('M-60 -50L-8 -42', INK, 9)
    if has_beak:
        paint(pic, 'M0 -14C34 -6 34 40 0 80C-34 40 -34 -6 0 -14Z', 'gold')
    else:
        paint(pic, box(-52, 30, 104, 44, 18), trim, 4)
        pic.path(box(-40, 41, 80, 22, 8), '#fff', stroke=INK, stroke_width=3)
        pic.line('M-20 42v20M0 42v20M20 42v20', INK, 3)
        paint(pic, 'M-8 -14H8L20 20H-20Z', trim, 3)


def wings(pic):
    for _ in both_sides(pic):
        for i, colour in enumerate((CREAM, TEAL, RED)):
            paint(pic, box(-92 - 8 * i, 8 - 30 * i, 60, 30, 15), colour, 4)


def pole(pic):
    for y, colour, trim in ((200, TEAL, RED), (6, RED, TEAL)):
        with pic.at(0, y, 1.06):
            carved_face(pic, colour, trim)
    with pic.at(0, -192):
        thunderbird(pic, 1.02)


@machine.hero
def thunderbird(pic, size=0.84):
    with pic.at(0, 0, size):
        wings(pic)
        carved_face(pic, WOOD, TEAL, True)


@machine.ornament
def small_pole(pic):
    with pic.at(-22, 140, 0.52):
        pole(pic)


@machine.picture(6, 'Feather', '#3a9a3a')
def feather(pic):
    with pic.at(0, 0, 1, 36):
        vane = 'M0 -94C36 -60 40 -20 30 8L18 10L26 22C20 42 10 52 0 58C-30 40 -38 10 -34 -16L-22 -14L-32 -32C-28 -56 -16 -78 0 -94Z'
        paint(pic, vane, CREAM)
        with pic.inside(vane):
            pic.path('M-40 -100H40V-56L0 -34L-40 -56Z', RED)
            pic.line('M-40 -44L0 -22L40 -44', TEAL, 11)
        stroke(pic, 'M0 -50V88', '#ffd9a0', 5, 3)


@machine.picture(7, 'Drum', '#8a48d0')
def drum(pic):
    paint(pic, 'M-62 -14L-54 54Q0 88 54 54L62 -14Z', RED)
    pic.line('M-58 0L-40 58L-22 12L0 68L22 12L40 58L58 0', CREAM, 6)
    paint(pic, circle(0, -14, 62, 26), CREAM)
    for _ in both_sides(pic):
        stroke(pic, 'M-66 -72L-24 -32', WOOD, 7, 4)
        paint(pic, circle(-20, -28, 12), TEAL, 4)


@machine.picture(8, 'Wolf', '#1f78d8')
def wolf(pic):
    side = [(-24, -48), (-58, -82), (-64, -24), (-80, 12), (-62, 14), (-68, 38), (-28, 56)]
    paint(pic, polygon(side + [(0, 80)] + [(-x, y) for x, y in reversed(side)]), '#8a94b8')
    pic.path('M-60 16L-20 4L0 -30L20 4L60 16L26 52L0 74L-26 52Z', '#f4f4ff')
    for _ in both_sides(pic):
        pic.path('M-53 -66L-34 -46L-55 -32Z', '#3a3060')
        pic.path('M-48 -18L-14 -6Q-38 8 -48 -18Z', '#ffc22b', stroke=INK, stroke_width=4, stroke_linejoin='round')
        eye(pic, -30, -6, 4)
        pic.line('M0 46V54Q-10 62 -20 50', INK, 4)
    paint(pic, 'M-15 30H15Q12 46 0 47Q-12 46 -15 30Z', '#2c2a5a', 2)


# The pole stands on its lowest cell, and reaches over two empty ones.
POLE_PARTS = (
    '<sprite name="pole" sprite="1121/pole" y="2.06"/>'
    '<sprite name="wild" sprite="1121/wild_pole" y="2.06" layer="Gameplay 1" active="false"/>'
)
machine.extra('pole', 230, 620)(pole)


@machine.bare(9, 'Totem', frequency=2, inside=POLE_PARTS, isLong=True, ChildObject='wild')
def foot_of_pole(pic):
    with pic.at(0, -6):
        carved_face(pic, TEAL, RED)


machine.unseen(13, isEmpty=True)


@machine.extra('wild_pole', 230, 620)
def wild_pole(pic):
    panel = box(-106, -302, 212, 604, 24)
    paint(pic, panel, '#1767dd')
    with pic.inside(panel):
        rays(pic, 0, -190, 520, '#b5f1ff', 18, 0.9)
    pic.line(panel, 'gold', 9)
    with pic.at(0, -200):
        thunderbird(pic)
    for i, letter in enumerate('WILD'):
        words(pic, letter, 0, -56 + 98 * i, 44 if letter == 'I' else 104, 76, '#ffc22b', 'steel')


@machine.wild(10, '#1767dd')
def bow(pic):
    with pic.at(0, 0, 1, 45):
        pic.line('M-70 18L0 46L70 18', CREAM, 5)
        stroke(pic, 'M-70 18C-48 -34 -20 -30 0 -30C20 -30 48 -34 70 18', WOOD, 13, 4)
        stroke(pic, 'M0 66V-56', CREAM, 7, 3)
        paint(pic, 'M0 -84L20 -48H-20Z', TEAL, 4)
        paint(pic, 'M0 48L18 62V84L0 70L-18 84V62Z', RED, 4)


@machine.scatter(11, '#e0322a')
def sun(pic):
    for i in around(pic, 12):
        paint(pic, 'M-13 -44L0 -76L13 -44Z', TEAL if i % 2 else CREAM, 3)
    paint(pic, circle(0, 0, 46), 'gold')
    for _ in both_sides(pic):
        eye(pic, -17, -8, 7)
    pic.line('M-20 14Q0 34 20 14', INK, 5)


@machine.jackpot(12, '#8a2ad8')
def golden_mask(pic):
    with pic.at(0, -4, 0.72):
        wings(pic)
        carved_face(pic, 'gold', RED)


@machine.companion
def companion(pic):
    seated(pic, wolf, '#8a94b8', '#ffffff', drum)

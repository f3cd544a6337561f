"""Tide King: the lord of the sea, his shore at dusk and his coral court."""
from draw import INK, box, circle, polygon
from machines.bodies import standing
from machines.brush import ball, both_sides, eye, paint, shine, stroke
from machines.cabinet import Machine
from machines.scenery import cloud, hills, mountains, orb, sky
from machines.sea import sea_floor
from things import crown

machine = Machine(
    1161,
    'Tide King',
    colour='#12a8a0',
    glass='#0a2c5c',
    accent='#ff8a70',
    crowned=True,
    tune={
        'band': 'deep', 'scale': 'major', 'key': 60, 'beats': 92, 'leads': 'flute brass celesta',
        'verse': '1:1---5 4:6---8-6 2:4---6-9 5:9---7',
        'bridge': '6:8---a-8 4:6---8 2:9---8-6 5:7---5',
        'finale': '1:a---8-5 6:3---6 2:6-8-9-6 5:5---7',
    },
)
CORAL, FOAM = '#ff6a7a', '#e0fbff'


@machine.backdrop
def backdrop(pic, free):
    if free:
        sky(pic, '#20d0c0', '#1060a8', '#281868')
        return sea_floor(pic, '#b888c0', CORAL, '#c058e0', '#ffb04a')
    sky(pic, '#203078', '#c868b0', '#ffc890', '#ffc890')
    orb(pic, 340, 470, 80, '#ffe0a0')
    cloud(pic, 420, 200, 300, '#ffd8e0')
    cloud(pic, 1560, 150, 280, '#ffd8e0')
    mountains(pic, 620, 150, '#584890', count=5, seed=8)
    for y, height, colour in ((590, 8, '#28b8c8'), (680, 24, '#1498b0'), (800, 40, '#0c7098')):
        hills(pic, y - 8, height, FOAM, 7, y)
        hills(pic, y, height, colour, 7, y)


@machine.ornament
def coral(pic):
    stroke(pic, 'M0 310V150M0 260Q-50 250 -54 190M0 214Q-26 200 -28 140M-38 246L-76 240', CORAL, 15, 4)


@machine.picture(6, 'Anchor', '#f0903a')
def anchor(pic):
    stroke(pic, 'M0 -42V64M-30 -24H30M-56 20Q-46 64 0 64Q46 64 56 20' + circle(0, -56, 13), '#b8c8e8', 12, 4)
    for _ in both_sides(pic):
        paint(pic, polygon([(-60, 0), (-40, 28), (-72, 32)]), '#b8c8e8', 4)


@machine.picture(7, 'Turtle', '#b858e0')
def turtle(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-30 -24Q-76 -40 -76 10Q-56 -6 -34 0ZM-26 44Q-54 54 -44 74Q-24 70 -14 54Z', '#8ae06a', 4)
    paint(pic, circle(0, -52, 22), '#8ae06a')
    paint(pic, circle(0, 14, 44, 50), '#1f9a6a')
    pic.line('M-16 -8H16L26 16L14 38H-14L-26 16ZM-16 -8L-26 -24M16 -8L26 -24M26 16H42M-26 16H-42', '#c8ffb0', 4)
    for _ in both_sides(pic):
        eye(pic, -9, -56, 5)


@machine.picture(8, 'Crab', '#18a8a0')
def crab(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-40 26L-76 22M-38 40L-70 48M-30 52L-52 72', '#d8382a', 8, 4)
        stroke(pic, 'M-42 8Q-66 -2 -62 -28', '#d8382a', 11, 4)
        paint(pic, 'M-60 -20C-90 -28 -88 -74 -52 -78L-62 -54L-38 -66C-28 -42 -40 -20 -60 -20Z', '#f0503a', 4)
    for _ in both_sides(pic):
        stroke(pic, 'M-16 0V-22', '#d8382a', 7, 4)
    paint(pic, circle(0, 26, 54, 38), '#f0503a')
    for _ in both_sides(pic):
        pic.path(circle(-16, -26, 16), '#fff', stroke=INK, stroke_width=4)
        eye(pic, -15, -25, 10)
    pic.line('M-16 34Q0 48 16 34', INK, 5)


@machine.hero
@machine.picture(9, 'King', '#1f60d8')
def king(pic):
    paint(pic, 'M0 -52C60 -56 58 -10 72 18Q56 20 60 46Q38 44 30 66Q12 62 0 80Q-12 62 -30 66Q-38 44 -60 46Q-56 20 -72 18C-58 -10 -60 -56 0 -52Z', '#8af0e0')
    paint(pic, circle(0, -6, 36, 38), '#f0b080', 3)
    for _ in both_sides(pic):
        eye(pic, -15, -10, 8, '#ffffff')
        stroke(pic, 'M-28 -26L-8 -21', FOAM, 6, 2)
        paint(pic, 'M0 12Q-24 4 -44 30Q-14 38 0 20Z', FOAM, 3)
    paint(pic, circle(0, 6, 9, 7), '#e89060', 2)
    crown(pic, 0, -56, 62)


@machine.wild(10, '#0f8a78')
def trident(pic):
    stroke(pic, 'M0 70V-50M-40 -44Q-46 14 0 14Q46 14 40 -44', '#ffc22b', 12, 4)
    for x, y in ((-40, -38), (0, -50), (40, -38)):
        paint(pic, polygon([(x - 15, y), (x, y - 30), (x + 15, y)]), 'gold', 4)


@machine.jackpot(11, '#d3122f')
def pearl(pic):
    for turn in (-60, 60, -30, 30, 0):
        with pic.at(0, 36, 1, turn):
            paint(pic, 'M0 0L-20 -76Q0 -104 20 -76Z', '#c888f0', 3)
    paint(pic, circle(0, 38, 62, 20), '#e0a8ff', 4)
    ball(pic, 0, 8, 31, '#fff0f4')


@machine.scatter(12, '#8a2ad8')
def wave(pic):
    paint(pic, 'M-68 56C-66 -30 -10 -76 40 -54Q66 -40 56 -12Q36 -34 16 -16C-4 14 36 36 68 30V56Z', '#28c0f0')
    stroke(pic, 'M-34 -34Q0 -72 40 -54Q62 -40 56 -16', FOAM, 12, 2)
    shine(pic, 'M-40 36Q-38 0 -14 -22', 5)


@machine.extra('pearl', 170, 170)
def lone_pearl(pic):
    pearl(pic)


@machine.extra('shade', machine.width, machine.height)
def shade(pic):
    pic.soft = True
    pic.path(box(-machine.width / 2, -machine.height / 2, machine.width, machine.height), '#04001c', opacity=0.6)


for symbol in machine.symbols.values():
    symbol.fields['layer'] = 'Gameplay 15'


@machine.companion
def companion(pic):
    standing(pic, king, '#12a0a0', 'gold', trident)

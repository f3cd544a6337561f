"""Ruby Sevens: polished fruit in a salon of red velvet."""
import hall
from draw import box, circle, polygon
from machines.brush import ball, both_sides, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.hostess import closed_eyes, hostess
from machines.scenery import lights, sky
from machines.sevens import seven
from things import bell, crown, gem

machine = Machine(
    1128,
    'Ruby Sevens',
    colour='#c8102e',
    glass='#f4e8dc',
    accent='#ff3a4a',
    reels=3,
    cards=False,
    crowned=1.2,
    tune={
        'band': 'swing', 'scale': 'major', 'key': 65, 'beats': 126, 'leads': 'vibes clarinet brass',
        'verse': '1:.5.68-5 6:.5.38-6 2:.4.69-8 5:7-6-5-2',
        'bridge': '4:8-6-8-a 1:8-5-3-5 2:9-6-4-6 5:7---9',
        'finale': '1:8.8.5-3 6:.6.8a-8 2:9-6-.4.6 5:.5.79-7',
    },
)


HORIZON = 540


def at(x, y, near):
    """Where something stands on the left of the hall, which leads away from us."""
    return 960 - x * near, HORIZON + y * near


def wall(pic):
    def strip(top, bottom, colours):
        corners = [at(800, top, 1.3), at(800, top, 0.38), at(800, bottom, 0.38), at(800, bottom, 1.3)]
        pic.path(polygon(corners), pic.linear(colours, 0, 0, 1, 0))

    strip(-520, 270, '#1c020a 0, #6a0a20 .45, #c81c38 .8, #ff8a5a 1')
    for top, bottom in ((-330, -318), (-120, -112), (150, 176)):
        strip(top, bottom, '#7a3a08 0, #ffcf45 .6, #fff3b5 1')


def column(pic, near):
    """With a lamp."""
    (x, foot), (_, top) = at(770, 270, near), at(770, -440, near)
    half, gilt = 34 * near, pic.linear('#6b2a08 0, #ffb92a .25, #fff3b5 .42, #e9800f .75, #6b2a08 1', 0, 0, 1, 0)
    velvet = '#3a0414 0, #b0142e .25, #ff7a70 .4, #a00f2a .65, #2e0210 1'
    pic.path(box(x - half, top, 2 * half, foot - top), pic.linear(velvet, 0, 0, 1, 0))
    for y, more, height in ((top, 24, 26), (top + 26 * near, 10, 18), (foot - 50 * near, 12, 20), (foot - 32 * near, 28, 34)):
        wide = half + more * near
        pic.path(box(x - wide, y, 2 * wide, height * near, 5 * near), gilt, stroke='#3d1404', stroke_width=3 * near)
    lamp = at(770, -190, near)
    pic.glow(*lamp, 150 * near, '#ffd98a', 0.95)
    pic.path(circle(*lamp, 15 * near, 22 * near), '#fffbe0', stroke='#e9800f', stroke_width=5 * near)


def floor(pic):
    pic.path(box(0, HORIZON + 100, 1920, 320), pic.linear('#ffb07a 0, #d0243a .12, #6a0a20 .5, #240008 1'))
    seams = ''.join(f'M0 {at(0, 270, near)[1]:.0f}H1920' for near in (0.45, 0.54, 0.66, 0.82, 1.04, 1.34))
    seams += ''.join('M{:.0f} {:.0f}L{:.0f} {:.0f}'.format(*at(x, 270, 0.38), *at(x, 270, 1.6)) for x in range(-900, 901, 150))
    pic.line(seams, '#ffd0a0', 3, opacity=0.3)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#4a2400', '#c8780c', '#ffe08a') if free else ('#24020c', '#8a0c28', '#ff8a5a')))
    floor(pic)
    for _ in both_sides(pic, 960):
        wall(pic)
        for i, near in enumerate((0.44, 0.53, 0.64, 0.78, 0.95, 1.16)):
            column(pic, near * 0.94)
            hue, (x, foot) = ('#ffd75a', '#ff9df0', '#8fe6ff')[i % 3], at(690, 272, near)
            pic.glow(x, foot + 34 * near, 100 * near, hue, 0.6, 60 * near)
            hall.slot_machine(pic, x, foot, 0.98 * near, hue)
        hall.chandelier(pic, *at(400, -560, 0.74), 0.6)
    if free:
        pic.path(box(0, 0, 1920, 960), pic.linear('#ffb01f/.5 0, #ffe08a/.1 1'))
    lights(pic, '#ffd98a', 34)


@machine.extra('hostess', 470, 840)
def whole_hostess(pic):
    with pic.at(34, -250):
        hostess(pic)


machine.extra('closed_eyes', 130, 60)(closed_eyes)


@machine.extra('pedestal', 340, 300)
def pedestal(pic):
    """For the large seven."""
    pic.glow(0, -96, 168, '#ffd98a', 1, 52)
    paint(pic, 'M-84 -70H84L72 150H-72Z', '#b0142e')
    for x in (-50, -17, 17, 50):
        pic.line(f'M{x} -40L{x * .9:.0f} 140', '#5a0618', 7, opacity=0.6)
    for y, half, height in ((-104, 112, 26), (-80, 96, 18), (104, 96, 46)):
        paint(pic, box(-half, y, 2 * half, height, 8), 'gold', 4)
    gem(pic, 0, 26, 74, 'red')


def leaf(pic, x, y):
    paint(pic, f'M{x} {y}q22 -30 56 -12q-22 32 -56 12Z', '#4fc83a', 4)


@machine.bare(1, 'Cherries', grown=1.12)
def cherries(pic):
    stroke(pic, 'M-38 20Q-26 -36 8 -66Q36 -20 38 30', '#4fa83a', 7, 4)
    leaf(pic, 8, -66)
    ball(pic, -40, 32, 38, '#e8102e', 5)
    ball(pic, 38, 44, 38, '#e8102e', 5)


@machine.bare(2, 'Lemon', grown=1.14)
def lemon(pic):
    with pic.at(0, 4, 1, -22):
        paint(
            pic,
            'M-88 0Q-84 -12 -72 -16C-50 -76 50 -76 72 -16Q84 -12 88 0Q84 12 72 16C50 76 -50 76 -72 16Q-84 12 -88 0Z',
            '#ffdc1f',
        )
        shine(pic, 'M-48 -20Q-26 -44 8 -42', 8)


@machine.bare(3, 'Orange', grown=1.16)
def orange(pic):
    ball(pic, 0, 10, 70, '#ff8a10', 5)
    leaf(pic, 0, -58)


@machine.bare(4, 'Grapes', grown=1.1)
def grapes(pic):
    leaf(pic, 0, -64)
    for x, y in ((0, 62), (-22, 30), (22, 30), (-44, -4), (44, -4), (0, -2), (-24, -38), (24, -38)):
        ball(pic, x, y, 24, '#9a30e0')


@machine.bare(5, 'Melon', grown=1.08)
def melon(pic):
    with pic.at(0, -22, 1, -12):
        paint(pic, 'M-88 0A88 88 0 0 0 88 0Z', '#2fa83a')
        paint(pic, 'M-72 0A72 72 0 0 0 72 0Z', '#ff4a62', 0)
        pic.line('M-42 18l-4 7M-18 38l-2 8M16 38l2 8M42 18l4 7M0 14v8', '#2a0944', 7)


@machine.bare(6, 'Bell', frequency=4)
def golden_bell(pic):
    bell(pic, 0, 4, 148)


def bars(number, name, colour, places):
    @machine.bare(number, name, frequency=4, grown=1.08)
    def stack(pic):
        for y in places:
            paint(pic, box(-88, y - 32, 176, 64, 12), colour)
            words(pic, 'BAR', 0, y - 2, 130, 36, '#ffffff', edge=4)


bars(7, 'Bar', '#1767dd', (0,))
bars(8, 'Double Bar', '#2c2050', (-38, 38))


@machine.bare(9, 'Ruby', frequency=3)
def ruby(pic):
    gem(pic, 0, 0, 160, 'red')


@machine.wild(10, '#7a2ad8')
def royal(pic):
    crown(pic, 0, -4, 124)


@machine.hero
@machine.bare(11, 'Seven', frequency=4)
def red_seven(pic):
    seven(pic, 'facets', '#e8102e')


@machine.scatter(12, '#1767dd')
def dice(pic):
    for x, y, size, turn, spots in ((-26, -24, 0.86, -16, ((0, -4),)), (28, 14, 1, 12, ((-18, -20), (18, 12), (0, -4)))):
        with pic.at(x, y, size, turn):
            paint(pic, box(-40, -44, 80, 80, 16), '#f0142f')
            pic.path(''.join(circle(*spot, 10) for spot in spots), '#fff')

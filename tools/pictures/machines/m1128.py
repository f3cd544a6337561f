"""Ruby Sevens: polished fruit on red velvet."""
from draw import box, circle
from machines.brush import ball, paint, rays, shine, stroke, words
from machines.cabinet import Machine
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
    },
)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#5a2a00', '#e89a10', '#5a1a00') if free else ('#30020e', '#b00c2a', '#30020e')))
    rays(pic, 960, 480, 1200, '#ffb08a', 28, 0.55)
    pic.line(''.join(f'M{x} 0l960 960M{x + 960} 0l-960 960' for x in range(-960, 1920, 160)), '#ffd34a', 2, opacity=0.3)
    lights(pic, '#ffd98a', 40)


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

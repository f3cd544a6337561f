"""Stone Idol: a stepped temple in the mist."""
from draw import INK, box, circle, star
from machines.bodies import seated
from machines.brush import ball, both_sides, eye, paint, stroke, words
from machines.cabinet import Machine
from machines.props import face, slab
from machines.scenery import cloud, hills, lights, orb, sky
from sea_life import palm

machine = Machine(
    1133,
    'Stone Idol',
    colour='#7a8a78',
    board='#1e8a6a',
    glass='#22302c',
    accent='#2ae0a8',
    face='round',
    studs='notches',
    crowned=True,
    tune={
        'band': 'jungle', 'scale': 'minor', 'key': 62, 'beats': 100, 'leads': 'flute vibes voices',
        'verse': '1:5---4-3 7:4---2-x 6:3---1-3 7:2---4',
        'bridge': '3:5-7-8-7 7:9-7-4 6:8-6-5-3 7:4---7',
        'finale': '1:1--5-4-3 3:3--5-7 4:8--6-4-6 7:7---4',
    },
)
STONE, JADE = '#a0a890', '#22c890'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#200a38', '#8a1a4a', '#ff7a2a') if free else ('#0a5a68', '#6ad0b0', '#fff0b0')))
    orb(pic, 1600, 230, 84, '#ffe9a0')
    hills(pic, 620, 50, '#2a7a62', 3)
    for x, foot, size in ((290, 780, 1), (1640, 760, 0.8)):
        with pic.at(x, foot, size):
            for step in range(6):
                half = 290 - 42 * step
                pic.path(box(-half, -72 * (step + 1), 2 * half, 72), pic.linear('#d8cc98 0, #6a6a4a 1'))
            pic.path('M-34 -432H34L64 0H-64Z', '#e8dcb0')
            pic.line(''.join(f'M-40 {y}h80' for y in range(-420, 0, 24)), '#6a6a4a', 4)
            pic.path(box(-56, -510, 112, 80), '#b8b080')
            pic.path(box(-18, -486, 36, 56), '#20302a')
    cloud(pic, 400, 740, 400, '#ffffff')
    hills(pic, 830, 30, '#14583a', 5, 1)
    lights(pic, '#c8ffb0')


@machine.beside
def beside(pic, free):
    with pic.at(452, 690):
        mask(pic)
    for x, y, size in ((1610, 800, 260), (330, 800, 260)):
        palm(pic, x, y, size)


@machine.ornament
def glyphs(pic):
    for y in (-170, -56, 58, 172):
        paint(pic, box(-42, y - 44, 66, 88, 10), STONE)
        pic.line(f'M-28 {y + 26}v-52h38v38h-22v-20', '#3a4a3a', 6)


@machine.picture(6, 'Frog', '#e8a020')
def frog(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-36 36L-62 24L-54 62H-72', '#1f86ee', 14, 4)
    paint(pic, circle(0, 14, 52, 44), '#2a9aff')
    for _ in both_sides(pic):
        paint(pic, circle(-28, -30, 20), '#2a9aff', 4)
        eye(pic, -28, -30, 13, '#ffe05a')
    pic.line('M-32 8q32 26 64 0', INK, 4)


@machine.picture(7, 'Serpent', '#b03ae0')
def serpent(pic):
    stroke(pic, 'M62 40C50 76 -60 72 -52 36S50 24 40 -14Q30 -44 -6 -40', JADE, 24)
    paint(pic, star(-14, -40, 40, 24, 8), '#f0263f', 3)
    paint(pic, circle(-26, -36, 32, 21), JADE)
    eye(pic, -28, -42, 8, '#ffe05a')


@machine.picture(8, 'Jaguar', '#18885a')
def jaguar(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-44, -44, 19), '#f0a828')
    paint(pic, circle(0, 4, 62, 58), '#ffb830')
    for _ in both_sides(pic):
        pic.line(circle(-44, 18, 6) + circle(-18, -36, 5) + circle(-42, -20, 4), '#5a2a0a', 4)
    paint(pic, circle(0, 32, 28, 22), 'pearl', 2)
    face(pic, 0, 23, 8, -8)
    pic.path('M-11 10H11L0 22Z', INK)


@machine.picture(9, 'Mask', '#d3122f')
def mask(pic):
    for turn in range(-60, 61, 30):
        with pic.at(0, 0, 1, turn):
            paint(pic, circle(0, -52, 13, 28), JADE, 3)
    paint(pic, 'M-44 -34H44V30Q30 70 0 72Q-30 70 -44 30Z', 'gold')
    pic.path('M-34 -10h24v14h-24ZM34 -10h-24v14h24Z' + box(-18, 34, 36, 14, 6), INK)
    pic.line('M0 -8L-7 22H7', '#a8500b', 4)


@machine.hero
@machine.wild(10, '#e8781a')
def idol(pic):
    for _ in both_sides(pic):
        paint(pic, box(-70, -20, 26, 58, 10), STONE)
        ball(pic, -58, 44, 12, '#ffc22b', 3)
    paint(pic, box(-52, -50, 104, 122, 22), STONE)
    paint(pic, 'M-62 -34V-60H-38V-72H-14V-84H14V-72H38V-60H62V-34Z', 'gold')
    for _ in both_sides(pic):
        paint(pic, box(-40, -18, 28, 20, 6), JADE, 3)
    paint(pic, 'M-7 -12H7L16 24H-16Z', '#c0c8b0', 3)
    paint(pic, box(-30, 36, 60, 20, 8), 'pearl', 4)
    pic.line('M-14 36v20M0 36v20M14 36v20', INK, 3)


@machine.bonus(11, '#7a2ad8')
def coffer(pic):
    paint(pic, box(-62, -14, 124, 76, 6), STONE)
    paint(pic, 'M-70 -12V-34H-50V-52H50V-34H70V-12Z', '#c0c8b0')
    pic.line('M-50 48V4h24v28h-12M50 48V4h-24v28h12', '#4a5a48', 5)
    paint(pic, circle(0, -10, 22), 'gold', 3)
    ball(pic, 0, -10, 12, JADE, 2)


@machine.extra('box', 300, 250)
def large_coffer(pic):
    """Below the gem is the tablet on which its prize appears."""
    with pic.at(0, -8, 1.95):
        coffer(pic)
    paint(pic, box(-122, 8, 244, 98, 14), '#1e3a34', 4)


@machine.extra('big_wild', 472, 416)
def big_wild(pic):
    slab(pic, 452, 396, '#5a7060')
    with pic.at(0, -34, 1.8):
        idol(pic)
    words(pic, 'WILD', 0, 134, 330, 86, '#2ae0a8')


@machine.companion
def companion(pic):
    seated(pic, jaguar, '#f0a83a', '#fff0c0', mask)

"""Lava Isle: dinosaurs at the foot of a volcano."""
from draw import INK, box, circle, polygon, star
from machines.bodies import seated
from machines.brush import ball, both_sides, eye, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.scenery import cloud, hills, lights, mountains, scattered, sky

machine = Machine(
    1159,
    'Lava Isle',
    colour='#54384a',
    board='#d8400f',
    glass='#2c1420',
    accent='#ff7a1a',
    face='round',
    studs='notches',
    crowned=1.2,
    tune={
        'band': 'jungle', 'scale': 'minor', 'key': 57, 'beats': 112, 'leads': 'brass flute marimba',
        'verse': '1:1---1-3 7:4---..2 1:5---5-7 6:8---6',
        'bridge': '4:8-6-4 1:8-5-3 6:6-8-a 7:9---7',
        'finale': '1:8---8-7 3:7---5-3 6:3-5-6 7:7---4',
    },
)
ROCK, BONE = '#6a4658', '#fff0cc'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#1c0410', '#8a1010', '#ff6a10') if free else ('#3a1858', '#e8604a', '#ffd070')))
    for x, y in ((300, 170), (1000, 110), (1620, 230)):
        cloud(pic, x, y, 300, '#2c1420' if free else '#ffd0b0')
    mountains(pic, 740, 340, '#4a2040', '#ff8a1a' if free else None, 7)
    hills(pic, 780, 30, '#ff5a10' if free else '#2a7a48')
    for x, y, size in scattered(22, 880, 980, 7):
        for turn in range(-60, 61, 30):
            with pic.at(x, y, 0.8 + size, turn):
                pic.path('M0 0Q-30 -70 0 -130Q30 -70 0 0Z', pic.linear('#3a1420 0, #14060c 1' if free else '#58b83a 0, #0c3a28 1'))
    lights(pic, '#ffa030', 80 if free else 24, 12)


def fireball(pic):
    paint(pic, 'M-50 14Q-60 -30 -34 -52Q-30 -34 -18 -32Q-18 -66 8 -82Q10 -50 28 -42Q36 -48 38 -62Q66 -24 50 18Z', '#ff8a1a', 4)
    ball(pic, 0, 14, 48, '#ff4a1a')
    pic.line('M-30 -2L-10 10L-14 36M-10 10L14 2L32 20M14 2L12 -20', '#ffe970', 5)


machine.wild(1, '#8a1a9a')(fireball)


@machine.picture(6, 'Egg', '#2aa8a0')
def egg(pic):
    shell = 'M0 -72C40 -72 56 -6 56 20C56 88 -56 88 -56 20C-56 -6 -40 -72 0 -72Z'
    paint(pic, shell, BONE)
    with pic.inside(shell):
        pic.path(circle(-26, 32, 16) + circle(30, 40, 12) + circle(10, -46, 12) + circle(50, 6, 10), '#6ac83a')
    pic.line('M-50 -12L-28 0L-12 -18L6 2L24 -16L48 -18', INK, 4)


@machine.picture(7, 'Longneck', '#f0b030')
def longneck(pic):
    paint(pic, 'M6 78C22 30 18 -4 0 -14C-30 0 -72 -6 -70 -32C-68 -52 -44 -50 -32 -60C10 -96 70 -50 62 78Z', '#4a9af0')
    pic.path(circle(42, 0, 7) + circle(46, 30, 9) + circle(38, 58, 7), '#2a58b8')
    eye(pic, -10, -48, 11, '#ffffff')
    pic.line('M-60 -24Q-30 -14 -10 -28M-58 -40h1', INK, 4)


@machine.picture(8, 'Threehorn', '#3a78e0')
def threehorn(pic):
    paint(pic, star(0, -8, 76, 62, 11, 8), '#ff8a3a')
    paint(pic, 'M0 -44C56 -44 58 30 30 56Q0 86 -30 56C-58 30 -56 -44 0 -44Z', '#b060e0')
    for _ in both_sides(pic):
        paint(pic, 'M-38 -22Q-52 -48 -46 -74Q-32 -48 -16 -32Z', BONE, 3)
        eye(pic, -22, -2, 11, '#ffffff')
        pic.line('M0 58Q-12 56 -22 46', INK, 4)
    paint(pic, 'M-12 36L0 2L12 36Q0 44 -12 36Z', BONE, 3)


@machine.hero
@machine.picture(9, 'Rex', '#d8283f')
def rex(pic):
    for x, y in ((-44, -56), (-66, -30), (-70, 6)):
        paint(pic, star(x, y, 20, 11, 3, turn=-40), '#ffb020', 3)
    pic.path('M-20 0L66 0L54 44L-20 40Z', '#7a0c28')
    paint(pic, 'M-60 76C-76 0 -64 -66 -8 -66C10 -66 18 -52 40 -50C78 -48 80 -14 72 4L-14 14Q10 42 62 38Q60 68 0 66L-6 76Z', '#4ac03a')
    for x in (6, 24, 42, 58):
        paint(pic, polygon([(x - 7, 11 - x / 9), (x + 7, 10 - x / 9), (x, 27 - x / 9)]), BONE, 2)
    eye(pic, -12, -32, 13, '#ffd43a')
    pic.line('M-30 -52L6 -42M56 -30h2', INK, 6)


@machine.jackpot(10, '#1f8a58')
def amber(pic):
    paint(pic, polygon([(-26, -60), (30, -56), (58, -4), (32, 56), (-34, 54), (-58, -8)]), '#ffa81a')
    pic.line('M2 2a6 6 0 0 1 -12 0a14 14 0 0 1 28 0a22 22 0 0 1 -44 0a30 30 0 0 1 44 -26', '#8a3a08', 6)
    shine(pic, 'M-42 -12L-20 -48')


@machine.scatter(11, '#1767dd')
def volcano(pic):
    paint(pic, star(0, -46, 36, 18, 7), '#ffc22b', 3)
    paint(pic, 'M-76 58Q-36 20 -24 -34H24Q36 20 76 58Z', ROCK)
    paint(pic, 'M-24 -36H24Q32 -6 30 6Q20 12 16 -6Q14 34 2 32Q-8 30 -8 -4Q-16 18 -30 6Z', '#ff5a1a', 3)


@machine.extra('volcano', 420, 420)
def great_volcano(pic):
    paint(pic, 'M-196 190Q-90 70 -56 -130Q0 -112 56 -130Q90 70 196 190Q0 214 -196 190Z', '#8a4a2c')
    pic.line('M-30 -60L-56 40L-100 130M24 -40L50 70L44 160M-10 40L-24 150M90 110L130 170', '#3a2038', 7)
    paint(pic, circle(0, -130, 56, 14), '#ff5a1a', 4)


@machine.extra('lava', 420, 420)
def lava(pic):
    pic.glow(0, -120, 90, '#ffb020')
    for flow in ('M-36 -122Q-40 -40 -70 20T-120 160', 'M2 -118Q-12 -20 8 50T0 180', 'M38 -122Q44 -50 68 10T128 164'):
        stroke(pic, flow, '#ff6a10', 20, 2)


@machine.extra('icon', 180, 180)
def icon(pic):
    ball(pic, 0, 0, 82, '#1767dd')
    with pic.at(0, 0, 0.82):
        volcano(pic)


@machine.extra('holder', 236, 208)
def holder(pic):
    pic.solid(box(-112, -98, 224, 196, 22), pic.radial('#ffe070 0, #ff6a10 .6, #a81010 1', r=0.7), 4, 0)
    pic.line(box(-106, -92, 212, 184, 18), ROCK, 13)
    pic.line(box(-106, -92, 212, 184, 18), '#ffb020', 5, stroke_dasharray='14 30')


def announcement(name, text):
    @machine.extra(name, 1100, 300)
    def draw(pic):
        width = min(920, 110 * len(text))
        pic.solid(box(-width / 2 - 60, -120, width + 120, 240, 50), pic.linear('#54384a 0, #1c0410 1'), 8, 4)
        words(pic, text, 0, 0, width, 140, '#ffe030', '#ff4a1a', edge=16)


announcement('respin', 'RESPIN')
for spins in (10, 15, 20):
    announcement(f'spins_{spins}', f'{spins} FREE SPINS')


@machine.companion
def companion(pic):
    seated(pic, rex, '#3fae4a', '#d8f0a0', egg)

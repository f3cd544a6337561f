"""Elf Workshop: toys by the fire on a winter's night."""
from draw import box, circle
from machines.bodies import standing
from machines.brush import ball, both_sides, paint, stroke, words
from machines.cabinet import Machine
from machines.props import SKIN, person, slab, wedge, wheel
from machines.scenery import lights, sky
from things import gold_star

machine = Machine(
    1129,
    'Elf Workshop',
    colour='#168a3a',
    glass='#4a0c18',
    accent='#ff4a4a',
    studs='bulbs',
    crowned=True,
    tune={
        'band': 'night', 'scale': 'major', 'key': 72, 'beats': 138, 'leads': 'bells celesta flute',
        'verse': '1:5.3.5.3. 4:6.4.6.8. 1:5.3.8.5. 5:4.3.2',
        'bridge': '6:8-7-8-a 3:7-5-7 4:6-5-6-8 5:7-6-5',
        'finale': '1:1.3.5.8. 6:a.8.6.3. 2:4.6.9.6. 5:7.5.2',
    },
)
RED, GREEN = '#e8203a', '#22a83e'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#2a1048', '#6a2a6a', '#2a1030') if free else ('#4a1c0c', '#a85a24', '#4a1c0c')))
    pic.line(''.join(f'M0 {y}H1920' for y in range(60, 760, 76)), '#2a0c04', 5, opacity=0.5)
    pane = 'M1500 560V330A110 110 0 0 1 1720 330V560Z'
    pic.path(pane, pic.linear('#10246a 0, #6ab8ff .8, #ffffff .85'), stroke='#ffe0b0', stroke_width=16)
    pic.line('M1610 220V560M1500 390H1720', '#ffe0b0', 10)
    pic.path(box(0, 760, 1920, 200), pic.linear('#8a1424 0, #3a0614 1'))
    for y, half in ((560, 170), (440, 135), (330, 95)):
        pic.path(f'M300 {y - 60}l{half} 220h{-2 * half}Z', pic.linear('#4fd05a 0, #0c5a2a 1'))
        for x in (-0.5, 0.1, 0.55):
            ball(pic, 300 + half * x, y + 120 - 30 * x, 13, (RED, '#ffc22b')[x > 0.2 or x < 0], 0)
    gold_star(pic, 300, 262, 70)
    for x, size in ((220, 0.7), (380, 0.55), (1620, 0.9)):
        with pic.at(x, 770, size):
            present(pic)
    pic.line('M0 130' + 'q120 90 240 0' * 8, '#0c6a2a', 22)
    lights(pic, '#ffd98a', 36)


@machine.ornament
def cane(pic):
    crook = 'M-6 250V-214A36 36 0 0 0 -78 -214'
    stroke(pic, crook, '#ffffff', 24)
    pic.line(crook, RED, 24, stroke_dasharray='20 22', stroke_linecap='butt')


@machine.picture(6, 'Snow globe', '#35b8ff')
def globe(pic):
    glass = circle(0, -14, 62)
    paint(pic, glass, '#7ac8f0')
    with pic.inside(glass):
        paint(pic, circle(0, 58, 80, 42), 'pearl', 3)
        paint(pic, 'M0 -58L22 -28H12L30 -4H16L36 24H-36L-16 -4H-30L-12 -28H-22Z', GREEN, 3)
        flakes = ((-42, -30), (40, -36), (-26, -58), (46, 2), (-48, 4), (20, -62))
        pic.path(''.join(circle(x, y, 5) for x, y in flakes), '#fff')
    pic.line('M-46 -18Q-42 -48 -18 -58', '#fff', 8, opacity=0.8)
    paint(pic, 'M-46 38Q0 54 46 38L58 74H-58Z', RED)
    pic.line('M-50 58Q0 70 50 58', '#ffc22b', 6)


@machine.picture(7, 'Train', '#f0a028')
def train(pic):
    paint(pic, 'M-54 -10L-62 -54H-26L-34 -10Z', '#2c2050', 4)
    paint(pic, box(-70, -14, 100, 52, 22), GREEN)
    paint(pic, box(10, -48, 58, 86, 6), RED)
    paint(pic, box(24, -34, 30, 28, 5), '#bfeaff', 3)
    for x, r in ((-46, 16), (-8, 16), (40, 24)):
        ball(pic, x, 64 - r, r, '#ffc22b')


@machine.picture(8, 'Stocking', '#9440f2')
def stocking(pic):
    sock = 'M-30 -40H34V18C34 30 10 34 4 52C-4 78 -62 78 -66 48C-68 26 -30 30 -30 2Z'
    paint(pic, sock, RED)
    with pic.inside(sock):
        paint(pic, circle(-66, 50, 34) + circle(42, 26, 26), GREEN, 4)
    paint(pic, box(-42, -72, 88, 36, 16), 'pearl')


@machine.picture(9, 'Present', '#18a878')
def present(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M0 -36C-30 -90 -70 -40 0 -36', '#ffc22b', 10, 4)
    paint(pic, box(-54, -14, 108, 84, 6), RED)
    paint(pic, box(-62, -36, 124, 28, 6), RED)
    paint(pic, box(-12, -36, 24, 106), 'gold', 2)


@machine.hero
@machine.wild(10, '#1767dd')
def elf(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-32 8L-80 -14Q-72 36 -32 40Z', SKIN, 4)
        pic.path('M-44 14L-68 2Q-62 26 -44 30Z', '#ff9a8a', opacity=0.6)
    person(pic, '#2aa04a', '#a8541c', 13, 0.58, lips='#e0486a')
    paint(pic, 'M-44 -10Q-30 -84 22 -80Q56 -74 62 -44Q40 -60 28 -50L44 -10Z', GREEN)
    paint(pic, box(-50, -20, 100, 20, 10), RED, 4)
    ball(pic, 62, -38, 11, '#ffc22b', 3)


@machine.bonus(11, '#b01ca0')
def peppermint(pic):
    paint(pic, circle(0, 0, 64), 'pearl')
    for turn in range(0, 360, 60):
        with pic.at(0, 0, 1, turn):
            pic.path(wedge(62, 30), RED)
    ball(pic, 0, 0, 14, '#ffc22b', 3)


machine.wild(12, '#e8203a', 'STICKY', frequency=0, isSticky=True)(elf)


@machine.extra('big_wild', 236, 624)
def big_wild(pic):
    slab(pic, 220, 606, '#168a3a')
    with pic.at(0, -186, 1.25):
        elf(pic)
    for i, letter in enumerate('WILD'):
        words(pic, letter, 0, -36 + 92 * i, 36 if letter == 'I' else 96, 72, '#ff4a4a')


@machine.extra('wheel', 800, 800)
def prize_wheel(pic):
    wedges = (
        (173.1, '#9440f2', ('MAJOR',)),
        (223, GREEN, ('RANDOM', 'WILD')),
        (274.5, RED, ('GRAND',)),
        (326, '#18a8b8', ('WILD', 'REEL 3')),
        (17.87, '#1f6fe8', ('MINOR',)),
        (70, '#f08a1f', ('STICKY', 'WILD')),
        (121.5, '#e038a8', ('WINS', 'X3')),
    )
    wheel(pic, 356, '#a8142a', wedges)


@machine.extra('wheel_shade', 800, 800)
def wheel_shade(pic):
    with pic.at(0, 0, 1, 180):
        pic.path(wedge(356, 360 * 6 / 7).replace(' 0 0 1 ', ' 0 1 1 '), '#0c001c', opacity=0.62)
    pic.line(wedge(356, 360 / 7), '#fffbe0', 9)


@machine.extra('elf', 420, 420)
def large_elf(pic):
    with pic.at(0, 14, 2.4):
        elf(pic)


@machine.companion
def companion(pic):
    standing(pic, elf, '#2fa83a', '#f0263f', present, lifted=0.8)

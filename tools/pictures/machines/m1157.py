"""Deep Dive Lab: a yellow research station on the sea, and what lives below it."""
from draw import INK, box, circle, star
from machines.brush import ball, both_sides, eye, paint, shine, stroke
from machines.cabinet import Machine
from machines.scenery import cloud, hills, orb, sky
from machines.sea import sea_floor
from sea_life import reef, turtle, volcano

machine = Machine(
    1157,
    'Deep Dive Lab',
    colour='#ffc81f',
    board='#1478b8',
    glass='#12405a',
    accent='#7dff6a',
    metal='steel',
    face='round',
    studs='bulbs',
    rows=4,
    cell=(220, 156),
    crowned=1.2,
    tune={
        'band': 'deep', 'scale': 'dorian', 'key': 62, 'beats': 104, 'leads': 'vibes clarinet keys',
        'verse': '1:1-3-5 4:6---4-6 1:8-7-5 7:4---2',
        'bridge': '3:7---5-7 4:8---6 3:7---a-9 7:9---7',
        'finale': '1:5-8-a 4:8---6-8 3:7-5-3 7:2---4',
    },
)
YELLOW, POTION = '#ffc81f', '#5aef4a'


@machine.backdrop
def backdrop(pic, free):
    if free:
        sky(pic, '#1498b8', '#0a4a80', '#061c48')
        return sea_floor(pic, '#3a78a0', '#1fa878', '#6ad84a', '#e8803a')
    sky(pic, '#2a8af0', '#8adcff', '#fff4d0')
    orb(pic, 1560, 170, 70, '#fff2a0')
    for x, y in ((280, 190), (760, 90), (1740, 380)):
        cloud(pic, x, y, 240, '#ffffff')
    pic.line('M250 330q18 -22 36 0q18 -22 36 0M370 270q12 -16 26 0q12 -16 26 0', '#fff', 6)
    hills(pic, 600, 8, '#2ab0e0', 14)
    hills(pic, 660, 12, '#1a88d0', 10, 2)


@machine.beside
def beside(pic, free):
    if not free:
        return volcano(pic, 1560, 612, 330)
    for x, y, size, seed in ((1610, 780, 420, 2), (400, 800, 300, 3)):
        reef(pic, x, y, size, seed)
    turtle(pic, 1560, 420, 190, 12)


def porthole(pic, x, y, r):
    paint(pic, circle(x, y, r), 'steel', 3)
    ball(pic, x, y, r * 0.68, '#2ab8f0', 2)


@machine.picture(6, 'Starfish', '#3a68e0')
def starfish(pic):
    paint(pic, star(0, 6, 82, 36, 5, 18, 8), '#ff7a4a')
    for _ in both_sides(pic):
        eye(pic, -13, -2, 9, '#ffffff')
    pic.line('M-12 18Q0 30 12 18', INK, 4)


@machine.picture(7, 'Puffer', '#9a48e0')
def puffer(pic):
    paint(pic, star(0, 0, 76, 54, 14), '#ff9a1f', 4)
    paint(pic, circle(0, 0, 57), '#ffd84a')
    for _ in both_sides(pic):
        eye(pic, -23, -12, 15, '#ffffff')
    paint(pic, circle(0, 22, 13, 10), '#ff5a7a', 3)


@machine.picture(8, 'Octopus', '#1fb890')
def octopus(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-28 10Q-50 50 -66 30T-62 8M-12 16Q-14 70 -40 62', '#f058b0', 15, 4)
    paint(pic, 'M0 -72C62 -72 58 30 0 30C-58 30 -62 -72 0 -72Z', '#f058b0')
    for _ in both_sides(pic):
        eye(pic, -18, -14, 13, '#ffffff')
    pic.line('M-10 10Q0 18 10 10', INK, 4)


@machine.picture(9, 'Diver', '#e8384f')
def diver(pic):
    paint(pic, 'M-62 74Q-60 40 0 40Q60 40 62 74Z', '#e8902a')
    paint(pic, box(-72, -26, 144, 40, 12) + box(-14, -76, 28, 24, 6), 'steel', 4)
    ball(pic, 0, -4, 60, '#f0a030')
    porthole(pic, 0, -2, 42)
    for _ in both_sides(pic):
        eye(pic, -11, -2, 9, '#ffffff')


@machine.jackpot(10, '#d3122f')
def treasure(pic):
    paint(pic, 'M-60 52V-14Q-60 -54 0 -54Q60 -54 60 -14V52Z', '#b0602a')
    paint(pic, box(-64, -10, 128, 14, 4) + box(-42, -50, 14, 102) + box(28, -50, 14, 102), 'gold', 3)
    ball(pic, 0, 2, 15, '#7dff6a')


@machine.hero
@machine.scatter(11, '#1767dd')
def submarine(pic):
    stroke(pic, 'M4 -30V-62H22', '#dcd3f2', 8, 3)
    paint(pic, 'M-52 12L-78 -14V38Z' + box(-22, -42, 46, 30, 8), '#ff7a1a', 4)
    paint(pic, circle(6, 12, 68, 40), YELLOW)
    for x in (-26, 8, 42):
        porthole(pic, x, 10, 15)


@machine.wild(12, '#8a2ad8')
def flask(pic):
    paint(pic, 'M-16 -62H16V-22L52 44Q56 58 40 58H-40Q-56 58 -52 44L-16 -22Z', '#d8f6ff')
    paint(pic, 'M-26 4H26L47 46Q48 53 40 53H-40Q-48 53 -47 46Z', POTION, 0)
    paint(pic, box(-23, -70, 46, 13, 6), 'steel', 3)
    pic.path(circle(-10, 26, 7) + circle(14, 36, 5) + circle(4, -12, 5), '#fff')


@machine.extra('beaker', 240, 500)
def beaker(pic):
    pic.solid(box(-78, -224, 156, 440, 40), pic.linear('#1c5878 0, #0c2848 1'), 5, 3)


@machine.extra('potion', 140, 410)
def potion(pic):
    pic.path(box(-70, -205, 140, 410, 30), pic.linear('#2aa82a 0, #b8ff7a .35, #5aef4a .6, #1f9a3a 1', 0, 0, 1, 0))
    pic.path(''.join(circle((y * 7) % 90 - 45, y, 5 + y % 7) for y in range(-180, 190, 37)), '#fff', opacity=0.6)


@machine.extra('beaker_glass', 240, 500)
def beaker_glass(pic):
    pic.line(''.join(f'M{24 + y % 80 // 2} {y}H70' for y in range(-160, 180, 40)), '#fff', 4)
    shine(pic, 'M-54 -190V170', 12)
    for y in (-240, 204):
        paint(pic, box(-100, y, 200, 36, 14), YELLOW)


@machine.extra('holder', 220, 156)
def holder(pic):
    pic.solid(box(-105, -73, 210, 146, 26), pic.radial('#fffbd0 0, #ffb91f .6, #d8600f 1', r=0.7), 4, 3)
    for _ in both_sides(pic):
        for y in (-54, 54):
            ball(pic, -88, y, 6, '#dcd3f2', 2)


@machine.extra('info', 80, 80)
def info(pic):
    ball(pic, 0, 0, 34, '#2a93f5')
    pic.line('M0 -17v1M0 -1V18', '#fff', 10)

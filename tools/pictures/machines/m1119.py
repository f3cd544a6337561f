"""Frost Crown: the animals of the far north, under its lights."""
from draw import INK, box, circle, polygon, star
from machines.bodies import seated
from machines.brush import around, ball, both_sides, darker, eye, lighter, paint, stroke
from machines.cabinet import Machine
from machines.scenery import firs, hills, lights, mountains, sky, stars
from things import crown, gem

machine = Machine(
    1119,
    'Frost Crown',
    colour='#5ac8f0',
    board='#1f8ad8',
    glass='#0c3a6a',
    accent='#8ff0ff',
    metal='steel',
    crowned=True,
    tune={
        'band': 'deep', 'scale': 'minor', 'key': 69, 'beats': 88,
        'verse': '1:5---3-4 6:5---8 3:7---5-4 7:4---2',
        'bridge': '4:8---9-8 1:7---5 6:6---8-7 7:9---7',
        'finale': '1:3---5-7 6:8---6 3:5---7-9 7:4---2',
    },
)
SNOW = '#e4f2ff'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#031430', '#3a1a78' if free else '#0a4a7a', '#c85ad0' if free else '#3ab0c8', '#d8f6ff')
    stars(pic)
    for y, colour in ((300, '#ff7ae0' if free else '#5affb0'), (190, '#9a8aff')):
        veil = f'M0 {y}C300 {y + 190} 520 {y - 170} 900 {y}S1600 {y + 150} 1920 {y - 90}v-230C1500 {y - 40} 1300 {y - 160} 900 {y - 230}S300 {y - 60} 0 {y - 230}Z'
        pic.path(veil, pic.linear(f'{colour}/0 0, {colour}/.2 .45, {colour}/.75 1'))
    mountains(pic, 720, 380, '#4a78c0', SNOW)
    firs(pic, 760, 220, '#16587a', 44)
    hills(pic, 810, 26, '#c8e6ff', 2, 1)
    lights(pic, '#ffffff', 90, 12)


def shard(pic, x, y, size, turn=0, colour='#7adcff'):
    with pic.at(x, y, size, turn):
        paint(pic, polygon([(0, -120), (24, -86), (16, 0), (-16, 0), (-24, -86)]), colour)
        pic.path(polygon([(0, -116), (-20, -85), (-13, -3), (0, -3)]), '#fff', opacity=0.5)


@machine.ornament
def ice(pic):
    for y, size, turn in ((210, 1.1, -24), (290, 0.85, -48), (300, 1.3, -6), (-290, 1.2, 184), (-290, 0.8, 214)):
        shard(pic, 0, y, size, turn)


@machine.picture(6, 'Mitten', '#28b890')
def mitten(pic):
    with pic.at(4, 0, 1, 14):
        paint(pic, 'M-34 44V24C-78 0 -66 -40 -38 -16C-44 -92 48 -92 42 -10L34 44Z', '#e8283f')
        pic.line('M-34 16l11 -10l12 10l12 -10l12 10l12 -10l11 10', '#fff', 5)
        for _ in around(pic, 3, 2, -32):
            pic.line('M0 -17V17', '#fff', 5)
        paint(pic, box(-44, 38, 88, 34, 16), SNOW)


@machine.picture(7, 'Penguin', '#f078b8')
def penguin(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-40 -6C-70 10 -78 40 -70 50C-56 46 -44 34 -38 24Z', '#2c3a6a')
    paint(pic, 'M0 -76C46 -76 46 -24 50 14C56 90 -56 90 -50 14C-46 -24 -46 -76 0 -76Z', '#2c3a6a')
    pic.path('M0 -42C14 -66 38 -50 32 -20C50 82 -50 82 -32 -20C-38 -50 -14 -66 0 -42Z', '#fff')
    for _ in both_sides(pic):
        eye(pic, -16, -36, 7)
        paint(pic, circle(-22, 72, 19, 8), '#ff9a1f', 4)
    paint(pic, 'M-13 -26Q0 -34 13 -26L0 -10Z', '#ff9a1f', 3)
    stroke(pic, 'M-40 -2Q0 14 40 -2M24 6L30 36', '#e8283f', 13, 3)


@machine.picture(8, 'Owl', '#7a48e0')
def owl(pic):
    paint(pic, 'M-58 -70L-26 -56Q0 -64 26 -56L58 -70C84 20 50 78 0 78C-50 78 -84 20 -58 -70Z', SNOW)
    for _ in both_sides(pic):
        pic.path(circle(-27, -16, 29), '#b8d4f4')
        eye(pic, -27, -16, 19, '#ffc22b')
        pic.line('M-54 -46Q-24 -48 -4 -28', INK, 6)
        pic.line('M-38 32l8 8l8 -8M-22 54l8 8l8 -8', '#6a88c0', 4)
    paint(pic, 'M0 -10L11 2L0 26L-11 2Z', '#ff9a1f', 3)


@machine.hero
def crowned_bear(pic):
    with pic.at(0, 18):
        bear(pic)
    crown(pic, 0, -62, 72)


@machine.picture(9, 'Bear', '#1f86ee')
def bear(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-50, -48, 22), SNOW)
        pic.path(circle(-50, -48, 11), '#9ab4e0')
    paint(
        pic,
        'M0 -62C46 -62 66 -30 68 0L78 22L66 24C60 60 30 74 0 74C-30 74 -60 60 -66 24L-78 22L-68 0C-66 -30 -46 -62 0 -62Z',
        SNOW,
    )
    pic.path(circle(0, 32, 34, 30), '#fff', stroke='#9ab4e0', stroke_width=3)
    paint(pic, 'M-17 12Q0 4 17 12Q14 28 0 30Q-14 28 -17 12Z', '#2c2a5a', 2)
    for _ in both_sides(pic):
        eye(pic, -28, -10, 9)
        pic.line('M0 30V38Q-10 50 -20 41M-40 -26Q-30 -32 -18 -26', INK, 4)


@machine.wild(10, '#1767dd')
def snowflake(pic):
    for colour, width in ((INK, 19), ('#fff', 9)):
        for _ in around(pic, 6):
            pic.line('M0 0V-68M-17 -56L0 -40L17 -56', colour, width)
    ball(pic, 0, 0, 15, '#8ff0ff')


def badge(pic, colour, spikes, metal):
    """Carries by how much a snowflake multiplies; the larger, the grander."""
    paint(pic, star(0, 0, 62, 50, spikes, 6), metal, 4)
    pic.path(circle(0, 0, 43), pic.radial(f'{lighter(colour)} 0, {colour} .6, {darker(colour)} 1'), stroke=INK, stroke_width=3)


for step, look in enumerate((('#1767dd', 8, 'steel'), ('#9a2ae0', 10, 'steel'), ('#e8283f', 12, 'gold'), ('#ff7a00', 16, 'gold')), 1):
    machine.extra(f'times_{step}', 136, 136)(lambda pic, look=look: badge(pic, *look))


@machine.extra('times_glow', 220, 220)
def badge_glow(pic):
    pic.glow(0, 0, 106, '#bff6ff', 1)


@machine.scatter(11, '#c02ab8')
def crystals(pic):
    for x, size, turn in ((-14, 0.85, -32), (14, 0.85, 32), (0, 1.2, 0)):
        shard(pic, x, 66, size, turn)


@machine.jackpot(12, '#d3122f')
def jewelled_crown(pic):
    for x, size, turn in ((-52, 0.54, -20), (52, 0.54, 20), (-28, 0.72, -9), (28, 0.72, 9), (0, 0.88, 0)):
        shard(pic, x, 36, size, turn, '#5ac8ff')
    paint(pic, 'M-66 16Q0 36 66 16L60 48Q0 66 -60 48Z', SNOW)
    for x, y, hue in ((-38, 36, 'pink'), (38, 36, 'pink'), (0, 42, 'blue')):
        gem(pic, x, y, 26, hue)


@machine.companion
def companion(pic):
    seated(pic, crowned_bear, '#dce8f8', '#ffffff', jewelled_crown)

"""Deco Diamonds: a ballroom of the twenties, in black, silver and mint."""
from draw import INK, box, circle, polygon, star
from machines.brush import around, both_sides, darker, lighter, paint, rays, stroke
from machines.prize_wheel import WheelMachine
from machines.scenery import lights, sky
from things import gem

MINT = '#3ae0c0'
machine = WheelMachine(
    1162,
    'Deco Diamonds',
    ('#14a088', '#2a2a48', '#d83a8a', '#2a2a48'),
    ('#e8eef8', MINT, '#ff6ab0'),
    'diamonds',
    colour='#14786c',
    glass='#1c2434',
    accent='#7af5dc',
    metal='steel',
    face='round',
    studs='notches',
    tune={
        'band': 'swing', 'scale': 'major', 'key': 67, 'beats': 124, 'leads': 'brass clarinet piano',
        'verse': '1:5-3.5.8 6:6-3.6.8 2:9-6.4.6 5:7---5-..',
        'bridge': '3:7-5.7.a 6:8-6.8.a 2:9-9-8-6 5:7---9',
        'finale': '1:8.8.a-8 4:.6.8a-6 2:6.6.9-6 5:7-5-2',
    },
)


def fan(pic, x, y, r, colour='#c8d4e0'):
    with pic.at(x, y):
        for turn in (-72, 72, -48, 48, -24, 24, 0):
            with pic.at(0, 0, r / 100, turn):
                paint(pic, 'M0 0L-17 -80Q0 -110 17 -80Z', MINT if turn % 48 else colour, 2)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#04100f', '#0a2c2c', '#0f4a44', '#04100f')
    rays(pic, 960, 760, 1300, MINT, 26, 0.5)
    for r in (620, 660, 800, 820):
        pic.line(circle(960, 760, r), '#c8d4e0', 4, opacity=0.5)
    for _ in both_sides(pic, 960):
        for width, top in ((230, 560), (170, 420), (110, 300), (50, 200)):
            tower = box(330 - width / 2, top, width, 800 - top)
            pic.path(
                tower, pic.linear('#1c2c38 0, #3a5060 .5, #101820 1', 0, 0, 1, 0), stroke='#c8d4e0', stroke_width=3
            )
        pic.line('M330 220V780M300 330V780M360 330V780', MINT, 4)
        fan(pic, 330, 790, 170)
    pic.path(box(0, 780, 1920, 180), pic.linear('#24383c 0, #04100f 1'))
    pic.line('M0 830' + 'l40 -30l40 30' * 24 + 'M0 890' + 'l40 -30l40 30' * 24, '#c8d4e0', 5, opacity=0.5)
    lights(pic, '#d8fff4')


@machine.hero
def hero(pic):
    fan(pic, 0, 30, 104)
    gem(pic, 0, 24, 124)


@machine.wild(1, '#d83a8a')
def top_hat(pic):
    with pic.at(0, 0, 1, -10):
        paint(pic, circle(0, 38, 72, 18), '#34345a')
        paint(pic, 'M-48 -62Q0 -76 48 -62L40 34Q0 46 -40 34Z', '#34345a')
        pic.path('M-42 8Q0 20 42 8L40 30Q0 42 -40 30Z', MINT)


def cut_stone(pic, x, y, r, colour):
    """Seen from above."""
    with pic.at(x, y, r / 100):
        paint(pic, star(0, 0, 100, 100, 4, turn=22.5), colour, 13)
        for i in around(pic, 8):
            tone = (lighter(colour, 0.65), colour, darker(colour, 0.35), lighter(colour, 0.25))[i % 4]
            pic.path('M0 0L-38 -92H38Z', tone, stroke='#ffffff', stroke_width=4)
        pic.path(star(0, 0, 56, 56, 4, turn=22.5), pic.linear(f'#ffffff 0, {lighter(colour, .4)} .5, {colour} 1'), stroke='#fff', stroke_width=4)


@machine.cherries
def jewelled_cherries(pic):
    stroke(pic, 'M-42 10L6 -72L44 18', '#e8eef8', 7, 4)
    for turn in (-8, 24, 56):
        with pic.at(8, -74, 1, turn):
            paint(pic, 'M0 0Q40 -22 74 0Q40 22 0 0Z', MINT, 4)
    cut_stone(pic, -44, 40, 44, '#f0307a')
    cut_stone(pic, 46, 44, 46, '#f0307a')


@machine.bar
def deco_sign(pic, height, colour):
    half = height / 2
    for inset, fill in ((0, colour), (6, '#0a1420')):
        x, y, step = 97 - inset, half - inset, 13
        steps = f'M{-x} {step - y}H{step - x}V{-y}H{x - step}V{step - y}H{x}V{y - step}H{x - step}V{y}H{step - x}V{y - step}H{-x}Z'
        paint(pic, steps, fill, 0 if inset else 4)
    with pic.at(0, 0, height / 100):
        b, a, r = 'M0 -27V27H17C40 27 38 0 17 0H0M17 0C34 0 34 -27 17 -27H0', 'M0 27V-8Q0 -27 18 -27T36 -8V27M0 8H36', 'M0 27V-27H17C40 -27 40 2 17 2H0M15 2L36 27'
        for x, letter in zip((-76, -18, 42), (b, a, r)):
            with pic.at(x, 0):
                pic.line(letter, colour, 17)
                pic.line(letter, '#0a1420', 2.5)


@machine.seven
def striped_seven(pic):
    seven = 'M-70 -86H72V-50L10 86H-42L14 -40H-70Z'
    for drop in (7, 0):
        pic.path(seven, INK, stroke=INK, stroke_width=22, transform=f'translate(0 {drop})')
    pic.path(seven, '#0a1420', stroke='steel', stroke_width=12)
    with pic.inside(seven):
        for inset, colour in ((0, '#ffffff'), (15, MINT), (30, '#14a088')):
            line = f'M-62 {inset - 76}H{64 - inset}V{inset * 0.5 - 54}L{-8 - inset * 0.9} 110'
            pic.line(line, colour, 7, stroke_linecap='butt', stroke_linejoin='miter')


@machine.wheel
def deco_wheel(pic):
    paint(pic, star(0, -10, 90, 90, 4, turn=22.5), 'steel')
    for i in around(pic, 16, 0, -10):
        pic.path('M0 0L-14 -72H14Z', ('#14a088', '#101c2c', '#e83a90', '#101c2c')[i % 4], stroke='#e8eef8', stroke_width=2.5)
    gem(pic, 0, -12, 62)


@machine.bare(7, 'Diamonds', frequency=3)
def diamonds(pic):
    paint(pic, polygon([(0, -92), (96, 0), (0, 92), (-96, 0)]), 'steel')
    paint(pic, polygon([(0, -76), (80, 0), (0, 76), (-80, 0)]), '#14786c', 2)
    gem(pic, -26, -8, 92, 'pink')
    gem(pic, 24, 12, 104)
    pic.twinkle(58, -34, 24)

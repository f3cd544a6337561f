"""Deco Diamonds: a ballroom of the twenties, in black, silver and mint."""
from draw import box, circle, polygon
from machines.brush import both_sides, paint, rays
from machines.prize_wheel import WheelMachine
from machines.scenery import lights, sky
from things import gem

MINT = '#3ae0c0'
machine = WheelMachine(
    1162,
    'Deco Diamonds',
    ('#14a088', '#2a2a48', '#d83a8a', '#2a2a48'),
    MINT,
    ('#5a5a88', '#14a088', '#d83a8a'),
    True,
    cherries=(MINT, '#e83a90'),
    colour='#14786c',
    glass='#1c2434',
    accent='#7af5dc',
    metal='steel',
    face='round',
    studs='notches',
    tune={
        'band': 'swing', 'scale': 'major', 'key': 58, 'beats': 124, 'leads': 'brass clarinet piano',
        'verse': '1:5-3.5.8 6:6-3.6.8 2:9-6.4.6 5:7---5-..',
        'bridge': '3:7-5.7.a 6:8-6.8.a 2:9-9-8-6 5:7---9',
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


@machine.bare(7, 'Diamonds', frequency=3)
def diamonds(pic):
    paint(pic, polygon([(0, -92), (96, 0), (0, 92), (-96, 0)]), 'steel')
    paint(pic, polygon([(0, -76), (80, 0), (0, 76), (-80, 0)]), '#14786c', 2)
    gem(pic, -26, -8, 92, 'pink')
    gem(pic, 24, 12, 104)
    pic.twinkle(58, -34, 24)

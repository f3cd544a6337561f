"""Ember Forge: a dwarf's smithy deep in the rock, where coins are struck from molten gold."""
from draw import INK, box, circle, polygon, star
from machines.bodies import standing
from machines.brush import around, ball, both_sides, burst, label, paint, shine, stroke
from machines.cabinet import Machine
from machines.link_coins import add_coins
from machines.props import person
from machines.scenery import lights, sky
from slot_ui import title
from things import coin

machine = Machine(
    1155,
    'Ember Forge',
    colour='#4a4658',
    board='#b0400f',
    glass='#2a1418',
    accent='#ff7a1a',
    face='round',
    studs='notches',
    crowned=True,
    tune={
        'band': 'march', 'scale': 'minor', 'key': 62, 'beats': 104, 'leads': 'brass clarinet voices',
        'verse': '1:1-1-1-3 1:5---3 6:6-6-5-3 7:4---2',
        'bridge': '4:4-4-6-8 1:5---8 6:8-6-5-3 V:5---7',
        'finale': '1:8-8-8-5 4:6---8 6:a-8-6-5 V:5---7',
    },
)
IRON, WOOD, BEARD, SKIN = '#8a90a8', '#9a5a2a', '#e0501a', '#ffc090'


def flame(pic, x, y, size):
    for scale, colour, ink in ((1, '#ff4a1a', 5), (0.62, '#ffc22b', 0)):
        with pic.at(x, y, size * scale):
            paint(
                pic,
                'M0 0C-62 0 -62 -52 -36 -84Q-34 -62 -20 -60C-30 -98 -6 -124 10 -136C8 -104 34 -96 32 -68Q44 -74 44 -88C68 -52 58 0 0 0Z',
                colour,
                ink,
            )


@machine.backdrop
def backdrop(pic, free):
    heat = '#4ad0ff' if free else '#ff7a1a'
    sky(pic, '#120a14', '#1c2450' if free else '#3a1a1c', '#2060a0' if free else '#8a2e10', heat)
    for row in range(13):
        bricks = ''.join(box(x * 160 - row % 2 * 80 + 4, row * 64 + 4, 152, 56, 10) for x in range(13))
        pic.path(bricks, pic.linear('#4a3c48/.6 0, #1a1018/.75 1'))
    for _ in both_sides(pic, 960):
        pic.glow(320, 700, 460, heat, 0.9)
        pic.path(
            'M170 840V620A150 150 0 0 1 470 620V840Z',
            pic.linear(f'#2a0c0c 0, {heat} .6, #fff2b0 1'),
            stroke='#2a2230',
            stroke_width=44,
        )
        pic.line('M170 840V620A150 150 0 0 1 470 620V840', '#6a6078', 34, stroke_dasharray='1 52')
        for x, length in ((230, 7), (400, 4)):
            pic.path(
                ''.join(circle(x, 40 * link, 12, 24) for link in range(length + 1)),
                'none',
                stroke='#70687e',
                stroke_width=8,
            )
    pic.path(box(0, 830, 1920, 130), pic.linear('#3a3040 0, #140c18 1'))
    pic.line('M0 890Q240 860 480 895T960 890T1440 895T1920 885', heat, 22)
    pic.line('M0 890Q240 860 480 895T960 890T1440 895T1920 885', '#fff2b0', 7)
    lights(pic, heat, 80, 10)


@machine.beside
def beside(pic, free):
    for x in (456, 1540):
        pic.glow(x, 680, 170, '#4ad0ff' if free else '#ff7a1a', 0.8)
    with pic.at(456, 694):
        anvil(pic)


@machine.ornament
def brazier(pic):
    flame(pic, -14, 150, 0.9)
    paint(pic, 'M-70 140H42Q36 196 -4 204V250H-24V204Q-64 196 -70 140Z', IRON)


@machine.picture(6, 'Drinking horn', '#2a9a78')
def horn(pic):
    paint(pic, 'M-64 -40H8C10 4 34 28 78 20C58 74 -58 76 -64 -40Z', '#e0b880')
    pic.line('M-48 -12C-38 34 0 48 30 46', '#fff', 7, opacity=0.6)
    paint(pic, 'M52 24Q66 24 78 18Q72 36 58 44Z', 'gold', 4)
    for x, y, r in ((-50, -54, 16), (-6, -56, 17), (-28, -62, 19)):
        paint(pic, circle(x, y, r), 'pearl', 4)
    paint(pic, box(-72, -50, 88, 22, 9), 'gold')


@machine.picture(7, 'Shield', '#7a48e0')
def shield(pic):
    paint(pic, circle(0, 0, 72), IRON)
    boards = circle(0, 0, 58)
    paint(pic, boards, '#a8602c', 3)
    with pic.inside(boards):
        pic.line('M-36 -60V60M-12 -60V60M12 -60V60M36 -60V60', '#4a2410', 4)
        pic.line('M-24 -50V-30M0 30V56M24 -46V-20M-48 -10V14M48 4V30', '#d89050', 3)
        stroke(pic, 'M-60 0H60M0 -60V60', IRON, 14, 4)
    for _ in around(pic, 10):
        pic.path(circle(0, -65, 3.5), INK)
    ball(pic, 0, 0, 24, IRON)


@machine.picture(8, 'Anvil', '#1f86ee')
def anvil(pic):
    pic.glow(14, -36, 66, '#ffd04a')
    paint(pic, 'M-80 -22H72V2Q34 6 30 32Q34 46 56 50V68H-42V50Q-18 46 -16 28Q-20 10 -40 6Q-68 0 -80 -22Z', '#5a6078')
    shine(pic, 'M-56 -14H62', 4)
    paint(pic, polygon([(-12, -48), (38, -48), (48, -26), (-22, -26)]), '#ff9a1f', 4)


@machine.picture(9, 'Smith', '#d3122f')
def smith(pic):
    person(pic, '#2a9ad8', '#a83a10', -8, 0.64, SKIN)
    paint(
        pic,
        'M-50 4Q-70 44 -38 58L-30 52L-18 76L-8 68L0 84L8 68L18 76L30 52L38 58Q70 44 50 4Q30 24 0 18Q-30 24 -50 4Z',
        BEARD,
    )
    pic.path('M-14 32Q0 50 14 32Z', INK)
    for _ in both_sides(pic):
        paint(pic, 'M0 16Q-30 12 -48 40Q-18 42 0 28Z', '#ff8a3a', 3)
        paint(pic, 'M-44 -40Q-84 -44 -72 -82Q-62 -58 -36 -60Z', 'pearl', 4)
    ball(pic, 0, 11, 11, '#ff9a78', 3)
    paint(pic, 'M-50 -30C-48 -88 48 -88 50 -30Z', IRON)
    paint(pic, box(-55, -40, 110, 17, 7), 'gold', 4)


@machine.wild(10, '#1767dd')
def hammer(pic):
    with pic.at(0, 4, 1, 32):
        stroke(pic, 'M0 -20V70', WOOD, 16)
        paint(pic, box(-54, -62, 108, 56, 10), '#c8cce0')
        paint(pic, box(-14, -66, 28, 64, 5), 'gold', 4)


@machine.hero
def smith_at_work(pic):
    flame(pic, 0, 70, 1.45)
    with pic.at(0, 14, 0.95):
        smith(pic)


@machine.scatter(18, '#8a2be0', reels=(0, 2, 4))
def fire(pic):
    flame(pic, 0, 62, 1.05)


@machine.bare(19, 'Collect', frequency=3, reels=(4,))
def tongs(pic):
    burst(pic, '#1fa32a', points=18)
    coin(pic, 0, -48, 30)
    for _ in both_sides(pic):
        stroke(pic, 'M-28 -62Q-58 -24 0 4L40 44', '#c8cce0', 11, 4)
    ball(pic, 0, 4, 9, '#ffb91f', 3)
    label(pic, 'COLLECT', '#1fa32a')


def cog(pic):
    paint(pic, star(0, 0, 98, 80, 16, 14), 'gold')


add_coins(machine, '#f0500f', cog, hammer)


@machine.extra('cells', machine.width, machine.height)
def cells(pic):
    width, height = machine.cell
    pic.path(box(-machine.width / 2, -machine.height / 2, machine.width, machine.height), '#ff8a1f')
    for reel in range(5):
        for row in range(3):
            cell = box((reel - 2.5) * width + 4, (row - 1.5) * height + 4, width - 8, height - 8, 14)
            pic.path(cell, pic.radial('#3a1410 0, #180a10 .8, #7a2408 1', r=0.72), stroke='#ffe08a', stroke_width=2)


@machine.extra('link_title', 1300, 380)
def link_title(pic):
    with pic.at(-650, -190):
        title(pic, 'FORGE LINK', 'gold', 184)


@machine.companion
def companion(pic):
    standing(pic, smith, '#8a4a24', '#5a6078', hammer)

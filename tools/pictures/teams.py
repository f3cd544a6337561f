"""The teams' club house, ticket and tiles, and the squads' field and banners."""
from draw import INK, box, circle, picture, polygon, rounded
from things import bell, crown, gem, gold_star, heart

TEAMS, SQUADS = 'packages/TEAMS/teams_', 'packages/SQUADS/'
CLOTH = {
    'red': '#ff7a6b 0, #e0253c .5, #8d0f2c 1',
    'blue': '#7cd0ff 0, #2478ea .5, #14369c 1',
    'green': '#9cf07a 0, #25a844 .5, #0d5e30 1',
    'purple': '#d79bff 0, #8c35e0 .5, #4a1291 1',
}
MARKS = {
    'red': lambda pic, x, y, size: heart(pic, x, y, size, 'gold'),
    'blue': gem,
    'green': bell,
    'purple': crown,
}


def bunting(pic, x0, x1, y, sag, count):
    def at(share):
        return x0 + (x1 - x0) * share, y + sag * 4 * share * (1 - share)

    pic.line(f'M{x0} {y}Q{(x0 + x1) / 2} {y + 2 * sag} {x1} {y}', '#ffd75a', 4)
    for i in range(count):
        left, right = at((i + 0.1) / count), at((i + 0.9) / count)
        tip = ((left[0] + right[0]) / 2, (left[1] + right[1]) / 2 + 84)
        pic.path(polygon([left, right, tip]), pic.linear(list(CLOTH.values())[i % 4]), stroke=INK, stroke_width=3)


def hall(pic, sky, light):
    pic.path(box(0, 0, 1920, 1080), pic.linear(sky))
    for i in range(-5, 6):
        pic.path(polygon([(960, 1300), (900 + i * 330, 0), (1040 + i * 330, 0)]), light, opacity=0.07)
    pic.glow(960, 1080, 1000, light, 0.35, 420)


@picture('Squads/bunting', 1920, 130)
def hung_bunting(pic):
    for x in (0, 640, 1280):
        bunting(pic, x, x + 640, -6, 50, 8)


picture(TEAMS + 'hall', 1920, 1080, None, '#06203f 0, #0b4a6e .6, #0d6c7e 1', '#8ff3ff')(hall)
picture(SQUADS + 'squads_field', 1920, 1080, None, '#2a0718 0, #6d1226 .6, #b0381c 1', '#ffd27a')(hall)


def banner(pic, colour, x=100, y=0, scale=1, turn=0):
    with pic.at(x, y, scale, turn):
        cloth = rounded([(-72, 22), (72, 22), (72, 150), (0, 192), (-72, 150)], 8)
        pic.solid(cloth, pic.linear(CLOTH[colour]), 5, 3)
        pic.line('M-58 34V142L0 176L58 142V34', '#ffd75a', 4)
        pic.solid(box(-88, 10, 176, 18, 9), 'gold', 4, 2)
        MARKS[colour](pic, 0, 98, 80)


for number, colour in enumerate(CLOTH):
    picture(f'{SQUADS}Squad{number + 1}_Dynamic_Icon', 200, 200, None, colour)(banner)


@picture('Squads/banners', 200, 200)
def squads_button(pic):
    banner(pic, 'blue', 71, 16, 0.62, 14)
    banner(pic, 'green', 129, 16, 0.62, -14)
    banner(pic, 'red', 100, 22, 0.84)


def shield(pic, colour, x, y, scale, turn=0):
    with pic.at(x, y, scale, turn):
        outer = 'M0 -140Q54 -106 118 -106C122 22 88 98 0 144C-88 98 -122 22 -118 -106Q-54 -106 0 -140Z'
        inner = 'M0 -112Q44 -86 94 -83C92 18 66 78 0 116C-66 78 -92 18 -94 -83Q-44 -86 0 -112Z'
        pic.solid(outer, 'gold', 7, 4)
        pic.solid(inner, pic.linear(CLOTH[colour]), 3, 4)
        pic.gloss(inner, 0, -90, 110, 62, 0.5)
        MARKS[colour](pic, 0, 0, 120)


@picture(TEAMS + 'crest', 640, 420)
def crest(pic):
    pic.glow(320, 210, 320, '#9fe4ff', 0.7, 210)
    shield(pic, 'red', 140, 240, 0.9, -14)
    shield(pic, 'green', 500, 240, 0.9, 14)
    shield(pic, 'purple', 320, 215, 1.25)
    for x, y, size in ((70, 70, 26), (570, 80, 30), (450, 380, 20)):
        pic.twinkle(x, y, size)


def ticket(pic, metal, paper):
    pic.solid(box(8, 8, 584, 384, 40), metal, 6, 3)
    pic.path(box(22, 22, 556, 356, 28), pic.linear(paper), stroke=INK, stroke_width=4)
    pic.path(box(32, 32, 536, 336, 20), 'none', stroke='#ffffff', stroke_opacity=0.3, stroke_width=2)
    for x in (30, 570):
        for y in (30, 370):
            gold_star(pic, x, y, 34, ink=4)


picture(TEAMS + 'ticket', 600, 400, (64, 64, 64, 64), 'steel', '#2f8fe8 0, #1a56b8 .2, #12307e 1')(ticket)
picture(TEAMS + 'ticket_grand', 600, 400, (64, 64, 64, 64), 'gold', '#b04ae8 0, #7a1fb8 .2, #40107a 1')(ticket)


def plate(pic, face, edge):
    pic.path(box(3, 3, 194, 114, 24), pic.linear(face), stroke=INK, stroke_width=5)
    pic.path(box(8, 8, 184, 104, 19), 'none', stroke=pic.linear(f'{edge}/.9 0, {edge}/.25 1'), stroke_width=3)


for name, looks in {
    TEAMS + 'plate': ('#2d86b8 0, #175382 1', '#bff3ff'),
    TEAMS + 'plate_own': ('#e8a322 0, #b05c0c 1', '#fff3b5'),
    TEAMS + 'plate_done': ('#4cc45a 0, #17803c 1', '#e4ff9c'),
    TEAMS + 'plate_premium': ('#b858f0 0, #6a1cae 1', '#ffe08a'),
    TEAMS + 'plate_dark': ('#14386a 0, #0a1f47 1', '#6fc4ff'),
    SQUADS + 'squads_plate': ('#a8324a 0, #6d1634 1', '#ffb9a0'),
    SQUADS + 'squads_plate_own': ('#e8a322 0, #b05c0c 1', '#fff3b5'),
}.items():
    picture(name, 200, 120, (30, 30, 30, 30), *looks)(plate)


def lamp(pic, colour):
    pic.solid(circle(20, 20, 14), colour, 4, 2)


picture(TEAMS + 'online', 40, 40, None, 'green')(lamp)
picture(TEAMS + 'offline', 40, 40, None, 'steel_deep')(lamp)


def arrow(pic, colour, tip, foot):
    pic.solid(rounded([(24, tip), (43, foot), (5, foot)], 4), colour, 3, 2)


picture(SQUADS + 'squads_up', 48, 48, None, 'green', 7, 39)(arrow)
picture(SQUADS + 'squads_down', 48, 48, None, 'red', 41, 9)(arrow)


@picture('Squads/points', 100, 100)
def squad_points(pic):
    pic.solid(circle(50, 50, 43), pic.linear(CLOTH['red']), 4, 4)
    gold_star(pic, 50, 50, 62, ink=3)

"""Scratch cards, the endless and the rapid sale, the mystery boxes, the news feed and the carousel."""
import random

import icons
import prizes
from draw import INK, box, circle, fitted, picture, polygon, rounded, sparkle
from lobby import gold_frame
from machines import m1124
from purchase import AMETHYST, EMERALD, RUBY, SAPPHIRE, banner, framed, headline
from rewards import framed as lit_frame
from rewards import placed
from store import NIGHT, ROSE, card
from things import bell, coin, crown, gem, gold_star

LAGOON = '#35d6c8 0, #0f8fa8 .35, #0b3a6e 1'
EMBER = '#ffb52e 0, #f0561c .35, #8f0f22 1'


def well(pic, x, y, width, height, face='#12001f/.7 0, #12001f/.55 1'):
    pic.path(box(x, y, width, height, 28), pic.linear(face), stroke='#ffd34a', stroke_width=5)


# ---- Scratch cards


def ticket(pic, face, title, rule):
    card(pic, face)
    headline(pic, title, 300, 48, 800, 88, ink=10)
    pic.solid(fitted(rule, 'round', 470, 158, 460, 30, 30), '#fff', 4, 0)
    for x, turn in ((170, -14), (1230, 14)):
        with pic.at(x, 115, turn=turn):
            gold_star(pic, 0, 0, 66)
    well(pic, 70, 210, 440, 620)
    well(pic, 562, 212, 756, 616, '#3a1769 0, #1d0440 1')


picture('Desk/scratch_ticket', 1400, 900, None, EMERALD, 'LUCKY SCRATCH', 'MATCH 3 SYMBOLS')(ticket)
picture('Desk/scratch_classic', 1400, 900, None, RUBY, 'SCRATCH AND WIN', 'MATCH 3 AMOUNTS')(ticket)


def foil(pic):
    w, h = pic.width, pic.height
    sheet = box(2, 2, w - 4, h - 4, 26)
    pic.path(sheet, pic.linear('#f4f6fb 0, #aab2c8 .35, #e2e6f0 .55, #8790ab 1', x2=1), stroke='#5a6280', stroke_width=4)
    with pic.inside(sheet):
        for x in range(-h, w, 70):
            pic.path(polygon([(x, h), (x + 30, h), (x + h + 30, 0), (x + h, 0)]), '#fff', opacity=0.16)
        dice = random.Random(w)
        spots = [(dice.randint(10, w - 10), dice.randint(10, h - 10), dice.uniform(0.2, 1) ** 3) for _ in range(w * h // 3600)]
        for colour, part in (('#ffffff', 0), ('#ffe9a3', 1), ('#b8e8ff', 2)):
            pic.path(''.join(sparkle(x, y, 5 + 20 * size, 0.16) for x, y, size in spots[part::3]), colour, opacity=0.9)


@picture('Desk/scratch_cover', 760, 620)
def cover(pic):
    foil(pic)
    coin(pic, 380, 210, 110)
    headline(pic, 'SCRATCH', 130, 360, 500, 90, '#fff')
    headline(pic, 'HERE', 250, 474, 260, 70, '#fff')


@picture('Desk/scratch_cell_cover', 240, 194)
def cell_cover(pic):
    foil(pic)
    coin(pic, 120, 94, 54)


@picture('Desk/scratch_symbols', 1200, 200)
def symbols(pic):
    """From the best to the least."""
    for i, draw in enumerate((icons.crown, icons.gem, icons.star, icons.bell, icons.heart, icons.coin)):
        with pic.at(200 * i + 8, 8, 1.15):
            draw(pic)


@picture('Scratch/win_frame', 240, 194)
def win_frame(pic):
    pic.path(box(6, 6, 228, 182, 24), pic.radial('#fff3a8/.9 0, #ff9d1f/.55 1'), stroke='#ffe066', stroke_width=8)


@picture('Scratch/double', 600, 290)
def double(pic):
    pic.glow(300, 145, 280, '#ffe9a3', 0.7, 140)
    with pic.at(40, 20, 1.25):
        prizes.scratch_card(pic, 'gold')
    with pic.at(330, 20, 1.25):
        prizes.treasure(pic)
    with pic.at(305, 150, turn=90):
        prizes.up_arrow(pic, 0, 0, 50)


picture('Scratch/offer', 780, 640, None, AMETHYST)(card)
picture('Scratch/end', 1140, 660, None, EMERALD)(card)
picture('Scratch/you_won', 700, 150, None, 'YOU WON')(banner)

# ---- The endless sale and the reward

picture('Offers/endless_board', 1560, 840, None, LAGOON)(card)
picture('Offers/endless_title', 1040, 150, None, 'ENDLESS TREASURES', ROSE)(banner)
for name, face in (('free', SAPPHIRE), ('sold', AMETHYST), ('last', '#ffe27a 0, #e08a12 .5, #7a3206 1')):
    picture(f'Offers/stage_{name}', 326, 600, None, face)(card)
picture('Offers/reward_board', 1280, 800, None, ROSE)(card)
picture('Offers/reward_title', 860, 150, None, 'YOUR REWARD', SAPPHIRE)(banner)


@picture('Offers/endless_icon', 160, 160)
def endless_icon(pic):
    with pic.at(10, 0, 0.64):
        icons.chest(pic)
    loop = 'M80 124C60 96 28 102 28 124C28 146 60 152 80 124C100 96 132 102 132 124C132 146 100 152 80 124Z'
    pic.line(loop, INK, 21)
    pic.line(loop, '#5ff0e0', 11)


@picture('Offers/podium', 340, 170)
def podium(pic):
    pic.solid('M12 40V128A158 34 0 0 0 328 128V40Z', 'purple_deep', 6, 2)
    pic.solid(circle(170, 40, 158, 30), 'gold', 6, 2)


# ---- The mystery boxes


def straps(pic, shape):
    with pic.inside(shape):
        for x in (80, 420):
            pic.path(box(x, 0, 60, 300), 'gold', stroke='#5e2406', stroke_width=4)


def chest_body(pic, face, mark):
    pic.solid(circle(280, 44, 246, 34), 'gold_pale', 6, 0)
    front = rounded([(22, 44), (538, 44), (510, 250), (50, 250)], 20)
    pic.solid(front, pic.linear(face), 10, 3)
    straps(pic, front)
    pic.solid(circle(280, 156, 70), 'gold_deep', 6, 3)
    mark(pic)


def chest_lid(pic, face):
    dome = 'M22 186C10 70 80 14 160 14H400C480 14 550 70 538 186Z'
    pic.solid(dome, pic.linear(face), 10, 3)
    straps(pic, dome)
    pic.gloss(dome, 280, 20, 260, 70, 0.5)
    pic.solid(box(12, 160, 536, 44, 16), 'gold', 7, 3)
    gem(pic, 280, 100, 76, 'pink')


def drape(pic, colour):
    """Half of an open curtain, tied back at the left: folds that fall from the top to a golden cord."""
    cloth = 'M0 0H300C300 200 190 330 104 440C150 520 170 620 172 800H0Z'
    pic.solid(cloth, pic.linear(colour), 7, 0)
    with pic.inside(cloth):
        for x, foot in ((40, 24), (92, 52), (146, 84), (200, 112), (252, 140)):
            pic.line(f'M{x} -10C{x} 200 {x * 0.6:.0f} 330 {x * 0.34:.0f} 440C{foot * 0.8:.0f} 540 {foot} 640 {foot} 800', '#14002b', 15, opacity=0.22)
            pic.line(f'M{x + 16} -10C{x + 16} 200 {x * 0.6 + 10:.0f} 330 {x * 0.34 + 6:.0f} 440C{foot * 0.8 + 10:.0f} 540 {foot + 12} 640 {foot + 12} 800', '#fff', 7, opacity=0.2)
    pic.line('M-10 424Q60 466 112 434', INK, 30)
    pic.line('M-10 424Q60 466 112 434', 'gold', 18)


def box_stage(pic, wall, cloth):
    """The chest stands on the round platform, and what it may hold lies along the front."""
    lit_frame(pic, 10, 50, 1460, 840, wall)
    opening = box(40, 80, 1400, 780, 30)
    with pic.inside(opening):
        pic.glow(740, 400, 560, '#fff', 0.55, 420)
        pic.path(box(0, 600, 1480, 300), pic.linear('#2a0944/.1 0, #14002b/.75 .3, #14002b/.9 1'))
        pic.glow(740, 626, 560, '#ffe9a3', 0.6, 70)
        for side in (1, -1):
            with pic.group(transform=f'translate({740 - side * 704} 76) scale({side} 1)'):
                drape(pic, cloth)
        drum = 'M400 604V652A340 52 0 0 0 1080 652V604Z'
        pic.solid(drum, 'gold_deep', 7, 0)
        pic.line(''.join(f'M{x} {628 + 52 * (1 - ((x - 740) / 340) ** 2) ** 0.5:.0f}h1' for x in range(440, 1060, 50)), '#fffbe8', 16)
        pic.solid(circle(740, 604, 340, 52), 'gold', 7, 3)
        pic.path(circle(740, 601, 300, 40), pic.linear(wall), stroke='#7d330a', stroke_width=4)
        pic.glow(740, 600, 290, '#fff', 0.7, 38)


def question_mark(pic):
    prizes.stroke(pic, 'M258 136C258 106 304 106 304 134C304 152 280 150 280 170M280 196v1', '#fff', 15)


for index, (title, face, mark, *stage) in enumerate(
    (
        ('MYSTERY BOX', AMETHYST, question_mark, '#4a8cff 0, #2a38c0 .5, #150c50 1', '#b45cff 0, #6a22c8 .55, #34087c 1'),
        ('ROYAL BOX', RUBY, lambda pic: crown(pic, 280, 154, 96), '#ffd06a 0, #c25a1c .5, #48100c 1', '#ff4a58 0, #b8142e .55, #5e0522 1'),
        ('JESTER BOX', EMERALD, lambda pic: bell(pic, 280, 154, 90), '#ff8ad0 0, #a02aa0 .5, #3a0a58 1', '#3fd98a 0, #0f8a50 .55, #05402c 1'),
    )
):
    folder = f'packages/MYSTBOX_{index}/Box{index}'
    picture(f'{folder}/stage', 1480, 900, None, *stage)(box_stage)
    picture(f'{folder}/title', 860, 150, None, title, face)(banner)
    picture(f'{folder}/body', 560, 262, None, face, mark)(chest_body)
    picture(f'{folder}/lid', 560, 214, None, face)(chest_lid)

picture('Offers/box_board', 1100, 760, None, AMETHYST)(card)


@picture('Offers/coins_and_card', 200, 200)
def coins_and_card(pic):
    with pic.at(-8, 0, 0.82):
        prizes.scratch_card(pic, 'red')
    with pic.at(56, 56, 0.72):
        prizes.piled_coins(pic)


# ---- The news feed

picture('Offers/news_board', 1740, 1020, None, SAPPHIRE)(card)


@picture('Offers/news_window', 1256, 798)
def news_window(pic):
    framed(pic, 0, 0, 1256, 798, 30, NIGHT, 6)


@picture('Offers/news_title', 390, 180)
def news_title(pic):
    headline(pic, 'VORA', 90, 14, 210, 60, '#fff')
    headline(pic, 'SPECIALS', 14, 92, 362, 72)


@picture('Offers/news_icon', 160, 160)
def news_icon(pic):
    with pic.at(80, 80, turn=-7):
        pic.solid(box(-62, -60, 124, 122, 12), 'pearl', 6, 2)
        pic.solid(box(-68, -56, 136, 44, 10), 'red', 4, 2)
        pic.path(fitted('NEWS', 'round', -56, -48, 112, 28, 30), '#fff')
        for y in (6, 24, 42):
            pic.line(f'M8 {y}H48', '#7b68a6', 8)
        coin(pic, -28, 24, 25)


def sign(name, strokes='', shape=''):
    def draw(pic):
        if strokes:
            prizes.stroke(pic, strokes, '#fff', 7, 3)
        if shape:
            pic.solid(shape, '#fff', 3, 0)

    picture(f'Offers/{name}', 80, 80)(draw)


sign('expand', 'M44 24H56V36M36 56H24V44M55 25L25 55')
sign('shrink', 'M46 22V34H58M34 58V46H22')
sign('play', shape=rounded([(22, 14), (66, 40), (22, 66)], 5))
sign('pause', shape=box(19, 16, 15, 48, 4) + box(46, 16, 15, 48, 4))
sign('replay', 'M20 46A22 22 0 1 0 24 26M20 12V30H38')
sign('speaker', shape=rounded([(8, 30), (22, 30), (40, 14), (40, 66), (22, 50), (8, 50)], 3))
sign('sound_on', 'M52 30Q58 40 52 50M63 20Q76 40 63 60')
sign('sound_off', 'M52 30L70 50M70 30L52 50')


@picture('Offers/cinema', 1340, 780)
def cinema(pic):
    framed(pic, 0, 0, 1340, 780, 40, '#12001f 0, #12001f 1', 22)


# ---- The rapid sale


@picture('Offers/rapid', 800, 98)
def rapid(pic):
    with pic.inside(framed(pic, 0, 0, 800, 98, 28, EMBER, 4)):
        pic.glow(430, 30, 260, '#ffe08a', 0.8, 70)
        pic.path('M0 0H246L216 98H0Z', pic.linear('#b3102f 0, #4a0418 1'), stroke='#ffd75a', stroke_width=5)
    headline(pic, 'FLASH SALE', 272, 64, 156, 21, '#fff', 4)


@picture('Offers/rapid_badge', 180, 98)
def rapid_badge(pic):
    framed(pic, 0, 0, 180, 98, 28, EMBER, 4)
    prizes.bolt(pic, 52, 30, 25)
    headline(pic, 'SALE', 72, 16, 84, 26, '#fff', 5)


# ---- The carousel


@picture('Offers/carousel', 424, 604)
def carousel(pic):
    framed(pic, 0, 0, 424, 604, 26, NIGHT, 6)


def sunburst(pic, sheet, face, x, y, half_ray, glow):
    pic.path(sheet, pic.linear(face))
    with pic.inside(sheet):
        for turn in range(0, 360, 30):
            with pic.at(x, y, turn=turn):
                pic.path(polygon([(0, 0), (-half_ray, -460), (half_ray, -460)]), '#fff', opacity=0.09)
        pic.glow(x, y, glow, '#fff', 0.5)


def special(pic, face, first, second, draw):
    sunburst(pic, box(0, 0, 400, 580, 16), face, 200, 340, 60, 220)
    headline(pic, first, 60, 40, 280, 56, '#fff')
    headline(pic, second, 36, 116, 328, 68)
    with pic.at(55, 195, 1.45):
        draw(pic)


def vip_badge(pic):
    prizes.vip_badge(pic, 5, 'gold', 'red', 'pink')


def gladiator(pic):
    with pic.at(100, 112, 1.4):
        m1124.machine._hero(pic)


for name, *looks in (
    ('machine', SAPPHIRE, 'SANDS', 'OF GLORY', gladiator),
    ('store', RUBY, 'COINS OF', 'THE DAY', prizes.treasure),
    ('sale', RUBY, 'DOUBLE', 'COINS', prizes.treasure),
    ('scratch', EMERALD, 'LUCKY', 'SCRATCH', lambda pic: prizes.scratch_card(pic, 'red')),
    ('tournaments', SAPPHIRE, 'JOIN THE', 'TOURNAMENTS', lambda pic: placed(pic, icons.trophy, 160, 100, 110, 200)),
):
    picture(f'Desk/special_{name}', 400, 580, None, *looks)(special)


# ---- What the server shows in the lobby, and beside the faces


@picture('Desk/tag_store', 170, 40)
def tag_store(pic):
    pic.solid(rounded([(4, 4), (166, 4), (156, 20), (166, 36), (4, 36), (14, 20)], 3), 'gold', 3, 1)
    pic.path(rounded([(14, 7), (156, 7), (149, 20), (156, 33), (14, 33), (21, 20)], 3), pic.linear(RUBY))
    headline(pic, 'DEALS', 38, 10, 94, 20, '#fff', 3)


@picture('Desk/vip_tile', 400, 600)
def vip_tile(pic):
    sunburst(pic, box(20, 20, 360, 560, 36), AMETHYST, 200, 260, 56, 200)
    with pic.at(44, 110, 1.56):
        vip_badge(pic)
    gold_frame(pic, 20, 20, 360, 560, 36, 14)
    headline(pic, 'VIP BENEFITS', 56, 486, 288, 44)


@picture('Desk/side_vip', 680, 300)
def side_vip(pic):
    with pic.inside(framed(pic, 0, 0, 680, 300, 44, AMETHYST, 10)):
        pic.glow(150, 150, 190, '#fff', 0.4)
    with pic.at(36, 36, 1.14):
        vip_badge(pic)
    headline(pic, 'LOOK WHAT', 290, 70, 330, 56, '#fff')
    headline(pic, 'VIPS GET', 290, 160, 330, 72)

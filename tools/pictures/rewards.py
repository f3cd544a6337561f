"""The pop-ups that hand out rewards, and the hourly and daily bonus."""
import math

import icons
import prizes
from draw import INK, bent, box, circle, picture, points_of, polygon, rounded, star, word
from prizes import shape
from things import coin, crown, gem, gold_star


def framed(pic, x, y, width, height, face, r=56, bulbs=True):
    """A board in a gold frame, with light that fans out from its upper middle."""
    pic.solid(box(x, y, width, height, r), 'gold', 6, 4)
    inner = box(x + 26, y + 26, width - 52, height - 52, r - 22)
    pic.path(inner, pic.radial(face, 0.5, 0.2, 0.85), stroke=INK, stroke_width=5)
    with pic.inside(inner):
        cx, cy = x + width / 2, y + height * 0.18
        for i in range(20):
            edges = [math.radians(i * 18 + turn) for turn in (0, 9)]
            pic.path(polygon([(cx, cy)] + [(cx + 1200 * math.cos(a), cy + 1200 * math.sin(a)) for a in edges]), '#fff', opacity=0.07)
    if not bulbs:
        return
    across, down = int((width - 2 * r) / 62), int((height - 2 * r) / 62)
    spots = [(x + r + i * (width - 2 * r) / across, edge) for i in range(across + 1) for edge in (y + 13, y + height - 13)]
    spots += [(edge, y + r + i * (height - 2 * r) / down) for i in range(down + 1) for edge in (x + 13, x + width - 13)]
    pic.path(''.join(circle(round(a), round(b), 7) for a, b in spots), '#fffbe8', stroke='#a8500b', stroke_width=2)


def title(pic, text, size, cx, base, arch=40, side='#7d330a', over_frame=False):
    """Thick gold letters on an arch."""
    bend = lambda x, y: (x, y + arch * ((x - cx) / 400) ** 2)
    letters = ''.join(word(text, 'round', size, cx, base, 3))
    if over_frame:
        every = [x for _, points in points_of(letters) for x, _ in points]
        plate(pic, min(every), base - size * 0.75, max(every), base, bend)
    letters = bent(letters, bend)
    with pic.at(0, size * 0.07):
        pic.outline(letters, size * 0.11)
    pic.outline(letters, size * 0.11)
    with pic.at(0, size * 0.06):
        pic.outline(letters, size * 0.03, side)
    pic.outline(letters, size * 0.03, side)
    pic.path(letters, 'gold')


def plate(pic, left, top, right, bottom, bend=lambda x, y: (x, y)):
    """Behind letters that fill the given box and lie over a frame, which would else show between them."""

    def board(margin):
        x, y = 26 + margin, 12 + margin
        edges = [(left - x, top - y), (right + x, top - y), (right + x, bottom + y + 6), (left - x, bottom + y + 6)]
        return bent(rounded(edges, 22 + margin), bend)

    pic.solid(board(9), 'gold', 6, 3)
    pic.path(board(0), pic.linear('#8f3ae6 0, #5417a4 .35, #31086b 1'), stroke=INK, stroke_width=5)


def placed(pic, draw, natural, cx, cy, size):
    with pic.at(cx - size / 2, cy - size / 2, size / natural):
        draw(pic)


def scatter(pic, coins):
    for x, y, r in coins:
        coin(pic, x, y, r)


def slot_for_amount(pic, x, y, width, height):
    pic.path(box(x, y, width, height, height / 2), '#16022e', opacity=0.6)
    pic.path(box(x, y, width, height, height / 2), 'none', stroke='gold', stroke_width=5)


# --- A new level ---------------------------------------------------------------------------------------------------


@picture('Rewards/level_medal', 900, 680)
def level_medal(pic):
    for side in (-1, 1):
        with pic.group(transform=f'translate(450 410) scale({side} 1)'):
            shape(pic, rounded([(30, 100), (150, 70), (240, 230), (172, 214), (140, 262)], 6), 'red', 6)
            for i in range(5):
                with pic.at(150, 50 - i * 14, 0.72 + i * 0.07, 22 - i * 15):
                    shape(pic, 'M0 -26Q170 -64 280 -30Q200 50 0 26Z', 'gold_pale' if i % 2 else 'gold', 6)
    shape(pic, star(450, 410, 222, 194, 18, 16), 'gold', 7, 5)
    face = circle(450, 410, 166)
    pic.path(face, pic.radial('#63d3ff 0, #1767dd .6, #0b2470 1', 0.5, 0.35, 0.7), stroke='gold_back', stroke_width=12)
    pic.gloss(face, 450, 290, 140, 80, 0.35)
    for x, y, size in ((350, 590, 66), (550, 590, 66), (450, 604, 92)):
        gold_star(pic, x, y, size)
    title(pic, 'LEVEL UP!', 150, 450, 140)


@picture('Rewards/level_card', 540, 170)
def level_card(pic):
    framed(pic, 8, 8, 524, 154, '#2f8cf0 0, #123a9a .7, #0b2470 1', 48, False)


# --- Welcome back --------------------------------------------------------------------------------------------------


def balloon(pic, x, y, hue, turn):
    with pic.at(x, y, turn=turn):
        pic.line('M0 80Q16 150 0 220', '#fff4dc', 4)
        shape(pic, polygon([(0, 66), (14, 92), (-14, 92)]), hue, 4, 0)
        shape(pic, circle(0, 0, 62, 76), hue, 5, 4)
        pic.path(circle(-22, -32, 13, 22), '#fff', opacity=0.6)


@picture('Rewards/welcome_back', 1360, 920)
def welcome_back(pic):
    for looks in ((110, 330, 'blue', -18), (120, 170, 'pink', -10), (1250, 330, 'green', 18), (1240, 170, 'gold', 10)):
        balloon(pic, *looks)
    framed(pic, 130, 110, 1100, 770, '#ffb648 0, #f0503c .45, #8a0f4a 1')
    pic.glow(680, 340, 300)
    placed(pic, icons.coins_pile, 280, 470, 440, 280)
    placed(pic, icons.coins_pile, 280, 890, 440, 280)
    placed(pic, icons.chest, 220, 680, 370, 370)
    slot_for_amount(pic, 250, 620, 860, 150)
    title(pic, 'WELCOME BACK!', 116, 680, 128, 22, over_frame=True)


# --- The raffle ----------------------------------------------------------------------------------------------------


@picture('packages/RAFFLE_POPUP/raffle_board', 1300, 900)
def raffle_board(pic):
    framed(pic, 70, 110, 1160, 750, '#4fe8c8 0, #0e8c8c .5, #06354a 1')
    pic.glow(650, 350, 280, '#d8fff4')
    for side in (-1, 1):
        for i, hue in enumerate(('red', 'blue')):
            with pic.at(650 + side * (250 + i * 110), 350 + i * 50, 1.15, side * (18 + i * 16)), pic.at(-100, -100):
                prizes.ticket(pic, hue)
                gold_star(pic, 100, 99, 44, 'pearl', 4, False)
    shape(pic, rounded([(590, 430), (710, 430), (760, 520), (540, 520)], 10), 'gold', 6)
    drum = circle(650, 340, 140)
    shape(pic, drum, 'ice', 7, 5)
    for i, (x, y) in enumerate(((580, 400), (650, 430), (720, 400), (615, 345), (690, 335), (560, 320), (742, 310), (645, 270))):
        shape(pic, circle(x, y, 34), ('red', 'gold', 'purple', 'green', 'pink')[i % 5], 4)
        pic.path(circle(x, y, 15), '#fff')
    pic.gloss(drum, 620, 240, 110, 60, 0.7)
    pic.path(drum, 'none', stroke='gold', stroke_width=12)
    slot_for_amount(pic, 210, 610, 880, 150)
    title(pic, 'RAFFLE WIN!', 130, 650, 134, 26, over_frame=True)


@picture('packages/RAFFLE_POPUP/raffle_burst', 220, 220)
def raffle_burst(pic):
    shape(pic, star(110, 110, 102, 82, 12, 8), 'red', 6, 4)


# --- Backgrounds that the stand-in server hands out ------------------------------------------------------------------


def collect_board(pic, face, emblem):
    framed(pic, 20, 160, 1160, 700, face)
    pic.glow(600, 220, 300)
    scatter(pic, ((330, 250, 50), (400, 140, 36), (235, 320, 32), (870, 250, 50), (800, 140, 36), (965, 320, 32)))
    emblem(pic)
    slot_for_amount(pic, 130, 560, 940, 160)


for name, looks in {
    'trophy': ('#5fc0ff 0, #1450b8 .55, #0b1c5c 1', lambda pic: placed(pic, icons.trophy, 160, 600, 195, 380)),
    'crown': ('#ff7a6a 0, #b3102f .55, #4a0418 1', lambda pic: crown(pic, 600, 200, 270)),
    'gift': ('#8ff05a 0, #158a3a .55, #053a22 1', lambda pic: placed(pic, icons.gift, 160, 600, 195, 380)),
}.items():
    picture('Desk/collect_' + name, 1200, 900, None, *looks)(collect_board)


# --- The version bonus and the hourly bonus --------------------------------------------------------------------------


@picture('Bonuses/hourly_waiting', 420, 170, None, '#8137dd 0, #43128c .6, #24064f 1', icons.clock, 160)
@picture('Bonuses/hourly_ready', 420, 170, None, '#a6f55a 0, #27ad32 .6, #0c6a26 1', prizes.stacked_coins, 200)
def hourly_plate(pic, face, emblem, natural):
    pic.solid(box(30, 16, 382, 144, 56), 'gold', 6, 4)
    inner = box(42, 28, 358, 120, 46)
    pic.path(inner, pic.linear(face), stroke=INK, stroke_width=4)
    pic.gloss(inner, 220, 24, 200, 50, 0.4)
    placed(pic, emblem, natural, 72, 84, 146)


@picture('Bonuses/power', 100, 100)
def power(pic):
    with pic.at(0, 0, 0.5):
        prizes.disc(pic, 'red', 90)
        prizes.bolt(pic, 100, 100, 120)


# --- The daily bonus -----------------------------------------------------------------------------------------------


def daily(name, width, height, *arguments):
    return picture('packages/DAILY_BONUS/' + name, width, height, None, *arguments)


@daily('daily_board', 1400, 940)
def daily_board(pic):
    framed(pic, 10, 100, 1380, 790, '#8fe6ff 0, #2f8cf0 .45, #17307f 1')
    for x in (170, 1230):
        shape(pic, box(x - 17, 56, 34, 108, 17), 'steel', 5)
    title(pic, 'DAILY BONUS', 124, 700, 126, 20, over_frame=True)


@daily('daily_page', 270, 290, 'paper', 'red')
def page(pic, paper, head):
    sheet = box(8, 8, pic.width - 16, pic.height - 16, 26)
    shape(pic, sheet, paper, 5)
    with pic.inside(sheet):
        pic.path(box(0, 0, pic.width, 68), head, stroke=INK, stroke_width=4)
        pic.path(box(0, pic.height - 72, pic.width, 72), INK, opacity=0.8)


daily('daily_vault_page', 400, 590, 'purple', 'gold')(page)


@daily('daily_today', 300, 320)
def today(pic):
    edge = box(14, 14, pic.width - 28, pic.height - 28, 34)
    for width, opacity in ((28, 0.25), (20, 0.45), (11, 1)):
        pic.line(edge, '#fff27a', width, opacity=opacity)


daily('daily_vault_today', 430, 620)(today)


@daily('daily_vault', 340, 340)
def vault(pic):
    shape(pic, box(10, 10, 320, 320, 40), 'steel', 6, 5)
    hole = circle(170, 170, 122)
    pic.path(hole, pic.radial('#fff3b5 0, #e9800f .6, #5e2406 1'), stroke=INK, stroke_width=6)
    with pic.inside(hole):
        placed(pic, icons.coins_pile, 280, 170, 210, 270)
        gem(pic, 110, 240, 46, 'pink')
    pic.path(''.join(circle(x, y, 10) for x in (44, 296) for y in (44, 296)), 'gold', stroke=INK, stroke_width=3)


@daily('daily_door', 270, 270)
def door(pic):
    shape(pic, circle(135, 135, 126), 'gold', 5, 5)
    pic.path(circle(135, 135, 100), 'steel_deep', stroke='gold_back', stroke_width=7)


@daily('daily_handle', 190, 190)
def handle(pic):
    for turn in (0, 60, 120):
        with pic.at(95, 95, turn=turn):
            shape(pic, box(-74, -8, 148, 16, 8), 'gold_pale', 4, 0)
            shape(pic, circle(-72, 0, 15) + circle(72, 0, 15), 'gold', 4, 2)
    coin(pic, 95, 95, 36, False)

"""The pictures of prizes, VIP ranks, missions and teams. All are 200 by 200, so that any of them fits any cell."""
import math

import icons
from draw import INK, box, circle, fitted, picture, polygon, rounded, star
from things import bell, coin, crown, gem, gold_star, heart, ribbon_text

HUES = {
    'bronze': '#ffd9b0 0, #e59a55 .4, #a85a1f .82, #d98a4a 1',
    'black': '#7d6c9e 0, #3d2d5c .4, #1c1030 .85, #4a3870 1',
    'orange': '#ffe0a0 0, #ff9d2e .4, #e85a0c .82, #ff9a3c 1',
    'teal': '#c8fff4 0, #3fe3c8 .4, #0e9c9c .82, #4de0d0 1',
    'ice': '#ffffff 0, #c9f6ff .4, #6cc8f5 .85, #c0f0ff 1',
    'rainbow': '#ffd0f4 0, #c9a6ff .3, #7fe3ff .6, #c6ffb0 .85, #fff2a0 1',
    'paper': '#fffdf5 0, #ffe9c0 .7, #ffd28f 1',
    'wood': '#e8b070 0, #b9702e .5, #7d4215 1',
}


def prize(name, *arguments):
    return picture('Prizes/' + name, 200, 200, None, *arguments)


def paint(pic, hue):
    return pic.linear(HUES[hue]) if hue in HUES else hue


def shape(pic, d, hue, ink=5, rim=3):
    pic.solid(d, paint(pic, hue), ink, rim)


def stroke(pic, d, colour, width, ink=4):
    pic.line(d, INK, width + 2 * ink)
    pic.line(d, colour, width)


def letters(pic, text, x, y, width, height, face='round'):
    pic.solid(fitted(text, face, x, y, width, height, 40), 'pearl', 4, 0)


def disc(pic, hue, r=84):
    shape(pic, circle(100, 100, r), 'gold', 6)
    pic.path(circle(100, 100, r - 13), paint(pic, hue), stroke='gold_back', stroke_width=4)
    pic.gloss(circle(100, 100, r - 15), 100, 46, 60, 34, 0.45)


def bolt(pic, cx, cy, size, hue='gold'):
    with pic.at(cx, cy, size / 100):
        shape(pic, rounded([(14, -56), (-34, 10), (-4, 10), (-16, 56), (34, -14), (4, -14)], 4), hue, 6)


def up_arrow(pic, cx, cy, size):
    with pic.at(cx, cy, size / 100):
        shape(pic, rounded([(0, -50), (44, 2), (19, 2), (19, 46), (-19, 46), (-19, 2), (-44, 2)], 7), 'green', 8)


def turning_arrows(pic, r, colour='#fff', width=11):
    for turn in (0, 180):
        with pic.at(100, 100, turn=turn):
            stroke(pic, f'M{-r * .94:.1f} {-r * .34:.1f}A{r} {r} 0 0 1 {r * .77:.1f} {-r * .64:.1f}', colour, width)
            with pic.at(r * 0.8, -r * 0.6, turn=52):
                pic.solid(rounded([(-5, -17), (21, 0), (-5, 17)], 3), colour, 4, 0)


def general(pic, draw, size=160):
    """One of the general icons, as large as a prize."""
    with pic.at(0, 0, 200 / size):
        draw(pic)


# --- Coins ---------------------------------------------------------------------------------------------------------


def stack(pic, cx, base, count):
    for i in range(count):
        icons.lying_coin(pic, cx + (i % 2) * 3, base - i * 15, 36)


@prize('coins_1')
def few_coins(pic):
    coin(pic, 128, 76, 50)
    coin(pic, 80, 114, 60)
    pic.twinkle(160, 40, 18)


@prize('coins_2')
def stacked_coins(pic):
    stack(pic, 120, 140, 7)
    stack(pic, 52, 156, 4)
    coin(pic, 140, 146, 38)


@prize('coins_3')
def piled_coins(pic):
    with pic.at(0, 26, 200 / 280):
        icons.coins_pile(pic)


@prize('coins_4', 'wood')
@prize('coins_bag', 'purple')
def bag(pic, hue):
    shape(pic, 'M72 60L56 22Q78 30 86 18Q100 30 114 18Q122 30 144 22L128 60Z', hue)
    body = 'M74 58H126Q176 98 174 146Q172 184 100 184Q28 184 26 146Q24 98 74 58Z'
    shape(pic, body, hue, 6, 4)
    pic.gloss(body, 74, 96, 34, 28, 0.5)
    shape(pic, box(66, 50, 68, 16, 8), 'gold', 4)
    coin(pic, 100, 126, 36, False)


@prize('coins_5')
def pot(pic):
    for x, y in ((100, 44), (66, 62), (134, 62), (44, 86), (156, 86), (82, 82), (120, 82)):
        coin(pic, x, y, 24, False)
    shape(pic, 'M32 100H168Q190 184 100 184Q10 184 32 100Z', 'black', 6, 4)
    shape(pic, box(18, 90, 164, 22, 11), 'gold')
    gem(pic, 100, 144, 42, 'green')


@prize('coins_6')
def treasure(pic):
    with pic.at(0, 8, 200 / 220):
        icons.chest(pic)


# --- Envelopes -----------------------------------------------------------------------------------------------------


def envelope(pic, body_hue, flap_hue):
    body = box(14, 42, 172, 120, 14)
    shape(pic, body, body_hue, 6, 3)
    with pic.inside(body):
        pic.path('M10 166L84 98H116L190 166', 'none', stroke=INK, stroke_width=3, opacity=0.3)
        flap = 'M8 38H192L110 106Q100 114 90 106Z'
        pic.path(flap, INK, opacity=0.35, transform='translate(0 7)')
        pic.path(flap, paint(pic, flap_hue), stroke=INK, stroke_width=3)
        pic.path('M20 170L110 30H140L50 170Z', '#fff', opacity=0.16)


def seal(pic, hue):
    shape(pic, star(100, 102, 28, 24, 12, 5), hue, 4)
    gold_star(pic, 100, 100, 24, 'pearl', 0, False)


def sealed_envelope(pic, body_hue, flap_hue, seal_hue):
    envelope(pic, body_hue, flap_hue)
    seal(pic, seal_hue)


def starred_envelope(pic, stars, kind, is_wanted):
    flap = ('green', 'blue', 'purple', 'red', 'gold')[stars - 1]
    envelope(pic, {'plain': 'paper', 'diamond': 'ice', 'glossy': 'rainbow'}[kind], flap)
    if kind == 'diamond':
        gem(pic, 100, 96, 48)
    else:
        seal(pic, 'pink' if kind == 'glossy' else 'gold')
    if kind == 'glossy':
        pic.twinkle(166, 56, 20)
    for i in range(stars):
        gold_star(pic, 100 + (i - (stars - 1) / 2) * 35, 156, 32, ink=11, lit=False)
    if is_wanted:
        ribbon_text(pic, 100, 38, 150, 42, 'WANTED', ('#ff7a6a 0, #d3122f .6, #8a0a22 1', '#4a0412'))


for number, hues in enumerate(
    (
        ('paper', 'pink', 'pink'),
        ('bronze', 'bronze', 'red'),
        ('steel', 'steel', 'blue'),
        ('gold', 'gold_pale', 'red'),
        ('black', 'black', 'gold'),
        ('pink', 'pink', 'purple'),
        ('red', 'gold', 'green'),
        ('purple', 'teal', 'gold'),
    ),
    1,
):
    prize(f'envelope_{number}', *hues)(sealed_envelope)

for index in range(15):
    looks = index % 5 + 1, ('plain', 'diamond', 'glossy')[index // 5]
    prize(f'envelope_{index + 10}', *looks, False)(starred_envelope)
    prize(f'wanted_{index + 1}', *looks, True)(starred_envelope)


@prize('envelope_package')
def envelope_package(pic):
    for x, y, turn, hue in ((8, 44, -18, 'blue'), (42, 16, 6, 'gold'), (20, 50, 0, 'pink')):
        with pic.at(x, y, 0.78, turn):
            sealed_envelope(pic, 'paper', hue, hue)


# --- Tickets and cards ---------------------------------------------------------------------------------------------


def ticket(pic, hue):
    outer = 'M20 52H180Q190 52 190 62V84A16 16 0 0 0 190 116V138Q190 148 180 148H20Q10 148 10 138V116A16 16 0 0 0 10 84V62Q10 52 20 52Z'
    shape(pic, outer, 'gold', 6)
    pic.path(box(34, 62, 132, 76, 10), paint(pic, hue), stroke='#7d330a', stroke_width=3)


def tilted(pic, turn, scale=0.92):
    return pic.group(transform=f'translate(100 100) rotate({turn}) scale({scale}) translate(-100 -100)')


@prize('voucher', 'green')
@prize('store_voucher', 'blue')
@prize('popup_voucher', 'red')
def voucher(pic, hue):
    with tilted(pic, -12):
        ticket(pic, hue)
        stroke(pic, 'M118 76L82 124' + circle(78, 85, 10) + circle(122, 115, 10), '#fff', 7, 3)


@prize('team_ticket')
def team_ticket(pic):
    with tilted(pic, -12):
        ticket(pic, 'teal')
        heart(pic, 92, 100, 46)
    up_arrow(pic, 156, 140, 72)


@prize('team_pass', 'teal', False)
@prize('club_pass', 'black', True)
def member_card(pic, hue, is_club):
    with tilted(pic, -8):
        shape(pic, box(12, 40, 176, 120, 16), 'gold', 6)
        pic.path(box(21, 49, 158, 102, 10), paint(pic, hue), stroke='#7d330a', stroke_width=3)
        pic.line('M116 84H164M116 104H156M116 124H164', '#ffe9a3', 8)
        if is_club:
            crown(pic, 68, 102, 54)
        else:
            gold_star(pic, 66, 100, 60)


def scratch_card(pic, hue):
    with tilted(pic, -9):
        shape(pic, box(34, 12, 132, 176, 16), hue, 6)
        shape(pic, box(46, 78, 108, 94, 10), 'steel', 3, 2)
        pic.line('M62 112L92 94L64 144L118 96L88 154L138 110', '#fff6d6', 19)
        letters(pic, '7', 82, 104, 36, 44, 'swash')
        letters(pic, 'WIN', 54, 30, 92, 34)
    coin(pic, 158, 152, 28)


for suffix, hue in (('', 'red'), ('_1', 'green'), ('_2', 'blue'), ('_3', 'purple'), ('_4', 'gold'), ('_5', 'black')):
    prize('scratch_card' + suffix, hue)(scratch_card)


# --- Things --------------------------------------------------------------------------------------------------------


@prize('free_spins')
def free_spins(pic):
    disc(pic, 'blue')
    turning_arrows(pic, 56, width=9)
    pic.solid(fitted('7', 'swash', 78, 72, 46, 58), 'red', 4, 2)


@prize('multi_xp')
def multi_xp(pic):
    general(pic, icons.xp)
    up_arrow(pic, 160, 150, 66)


@prize('piggy')
def piggy(pic):
    coin(pic, 98, 38, 25, False)
    for x in (50, 112):
        shape(pic, box(x, 140, 28, 42, 10), 'pink')
    stroke(pic, 'M28 110Q6 104 14 88', '#ff8fd8', 6)
    body = circle(96, 112, 72, 56)
    shape(pic, body, 'pink', 6, 4)
    pic.gloss(body, 84, 76, 44, 18, 0.7)
    shape(pic, 'M118 70Q124 40 146 42Q156 60 148 84Z', 'pink', 4)
    shape(pic, box(152, 98, 36, 38, 15), 'pink', 4)
    pic.path(circle(166, 117, 3, 6) + circle(178, 117, 3, 6) + circle(136, 98, 7, 9) + box(74, 64, 40, 7, 3), INK)
    pic.path(circle(138, 94, 2.6), '#fff')


@prize('collectable')
def collectable(pic):
    shape(pic, 'M74 22H126L118 52Q168 78 150 126Q140 152 120 164H80Q60 152 50 126Q32 78 82 52Z', 'teal', 6, 4)
    shape(pic, box(66, 14, 68, 16, 8) + box(66, 162, 68, 22, 8), 'gold')
    pic.line('M52 88Q100 104 148 88M56 132Q100 146 144 132', '#ffdf57', 6)
    gem(pic, 100, 116, 30, 'pink')
    pic.twinkle(156, 48, 20)


@prize('cannon_balls')
def cannon_balls(pic):
    for x, y in ((100, 66), (56, 136), (144, 136)):
        pic.solid(circle(x, y, 43), pic.radial('#a79bc9 0, #4a3c6e .45, #1c1030 1', 0.35, 0.3, 0.75), 5, 2)
        pic.path(circle(x - 14, y - 18, 11, 7), '#fff', opacity=0.7)


@prize('swap_token')
def swap_token(pic):
    disc(pic, 'green')
    turning_arrows(pic, 42, width=14)


@prize('genie_1', 'gold', 'purple')
@prize('genie_2', 'ice', 'blue')
def lamp(pic, metal, smoke):
    shape(pic, 'M24 92Q6 60 40 52Q34 20 70 22Q92 4 112 24Q142 26 130 52Q112 72 78 62Q44 66 24 92Z', smoke)
    gold_star(pic, 84, 40, 24, 'pearl', 0, False)
    stroke(pic, 'M156 118Q192 100 184 130Q178 152 144 152', '#ffdf57' if metal == 'gold' else '#c9f6ff', 8)
    shape(pic, 'M88 160H128L142 184H74Z', metal)
    shape(pic, 'M82 112Q108 76 134 112Z', metal)
    shape(pic, 'M14 100Q48 122 72 110H150Q168 166 108 166Q52 166 14 100Z', metal, 6, 4)
    gem(pic, 110, 136, 30, 'red' if metal == 'gold' else 'blue')


@prize('main_bar', 'orange')
@prize('secondary_bar', 'blue')
def points(pic, hue):
    shape(pic, star(100, 100, 90, 90, 3, 16), 'gold', 6)
    pic.path(star(100, 100, 74, 74, 3, 10), paint(pic, hue), stroke='gold_back', stroke_width=4)
    if hue == 'orange':
        gold_star(pic, 100, 98, 80)
    else:
        bolt(pic, 100, 100, 96)


@prize('claw_1', 'steel', 'green')
@prize('claw_2', 'gold', 'red')
@prize('claw_3', 'ice', 'pink')
def claw(pic, metal, stone):
    shape(pic, box(92, 8, 16, 40, 4), 'steel')
    gem(pic, 100, 128, 62, stone)
    shape(pic, 'M84 62Q20 70 22 126Q28 166 70 186Q48 154 48 126Q52 94 92 88Z', metal)
    shape(pic, 'M116 62Q180 70 178 126Q172 166 130 186Q152 154 152 126Q148 94 108 88Z', metal)
    shape(pic, circle(100, 66, 30), metal)
    shape(pic, circle(100, 66, 11), 'red', 3, 2)


@prize('juice')
def juice(pic):
    bottle = 'M82 34H118V66Q164 84 164 130Q162 186 100 186Q38 186 36 130Q36 84 82 66Z'
    shape(pic, bottle, 'ice', 6, 0)
    with pic.inside(bottle):
        pic.path('M30 98Q66 84 100 98Q134 112 170 96V190H30Z', 'green')
    pic.line('M54 126Q54 100 74 88', '#fff', 7, opacity=0.8)
    shape(pic, box(76, 12, 48, 28, 8), 'wood')
    bolt(pic, 102, 140, 60)


@prize('cookie')
def cookie(pic):
    pic.solid(star(100, 100, 88, 80, 9, 26), pic.radial('#ffe2a6 0, #f0b560 .65, #c27a2c 1', 0.45, 0.38, 0.65), 6, 4)
    for x, y, turn in ((70, 60, 0), (124, 56, 20), (100, 102, 45), (52, 112, 10), (146, 106, 60), (84, 148, 30), (130, 146, 5)):
        with pic.at(x, y, turn=turn):
            pic.path(box(-11, -9, 22, 19, 7), '#5e2a10')
            pic.path(circle(-3, -3, 4, 2.5), '#b9702e')


@prize('quest_points')
def compass(pic):
    disc(pic, 'paper')
    pic.path(star(100, 100, 56, 14, 4), '#d9a35a')
    with tilted(pic, 40, 1):
        shape(pic, polygon([(100, 38), (117, 100), (83, 100)]), 'red', 3, 0)
        shape(pic, polygon([(100, 162), (117, 100), (83, 100)]), 'blue', 3, 0)
    shape(pic, circle(100, 100, 10), 'gold', 3, 2)


def wheel(pic, rim, wedges, rings):
    shape(pic, circle(100, 106, 86), rim, 6)
    for ring in range(rings):
        r = 74 - ring * 19
        for i in range(10):
            a, b = (math.radians(turn * 36 - 108) for turn in (i, i + 1))
            ends = [f'{100 + r * math.cos(t):.1f} {106 + r * math.sin(t):.1f}' for t in (a, b)]
            hue = wedges[(i + ring) % 2]
            pic.path(f'M100 106L{ends[0]}A{r} {r} 0 0 1 {ends[1]}Z', hue, stroke='#fff3b5', stroke_width=2.5)
    pic.gloss(circle(100, 106, 74), 100, 50, 62, 32, 0.4)
    shape(pic, circle(100, 106, 17), rim, 4)
    shape(pic, rounded([(80, 8), (120, 8), (100, 52)], 7), 'red')


prize('wheel_1')(icons.wheel)
prize('wheel_2', 'gold', ('#2b1a4a', '#ffb91f'), 3)(wheel)
prize('wheel_3', 'steel', ('#1f86ee', '#b5f1ff'), 1)(wheel)
prize('wheel_4', 'bronze', ('#1fa32a', '#e9ffb0'), 1)(wheel)
prize('wheel_5', 'gold', ('#d3122f', '#fff4dc'), 1)(wheel)
prize('wheel_6', 'ice', ('#8b3df0', '#ff8fd8'), 2)(wheel)


@prize('game_booster')
def game_booster(pic):
    with pic.at(-2, -12, 1.15):
        icons.ticket(pic)
    bolt(pic, 150, 136, 100)


@prize('album_booster')
def album_booster(pic):
    with tilted(pic, -8):
        shape(pic, box(34, 28, 126, 154, 12), 'paper')
        shape(pic, box(26, 18, 128, 150, 12), 'red')
        pic.line('M46 24V162', '#ffdf57', 6)
        gold_star(pic, 100, 86, 62)
    bolt(pic, 156, 136, 100)


@prize('chosen_1')
def chosen_gift(pic):
    general(pic, icons.gift)


@prize('chosen_2')
def chosen_trophy(pic):
    general(pic, icons.trophy)


@prize('chosen_3')
def chosen_gems(pic):
    gem(pic, 58, 132, 72, 'pink')
    gem(pic, 144, 134, 70, 'green')
    gem(pic, 100, 84, 108)


# --- Ranks, missions, teams ----------------------------------------------------------------------------------------

SHIELD = 'M100 22Q132 42 166 38Q176 142 100 188Q24 142 34 38Q68 42 100 22Z'


def shield(pic, metal, face):
    shape(pic, SHIELD, metal, 6, 4)
    with tilted(pic, 0, 0.8):
        pic.path(SHIELD, paint(pic, face), stroke=INK, stroke_width=4)
        pic.gloss(SHIELD, 100, 40, 80, 44, 0.4)


def vip_badge(pic, rank, metal, face, stone):
    if rank >= 3:
        shape(pic, 'M50 60L6 52Q4 84 26 92Q14 110 40 122Q36 142 66 146ZM150 60L194 52Q196 84 174 92Q186 110 160 122Q164 142 134 146Z', metal)
    shield(pic, metal, face)
    letters(pic, 'VIP', 60, 68, 80, 38)
    if stone:
        gem(pic, 100, 134, 38, stone)
    else:
        gold_star(pic, 100, 134, 36, paint(pic, metal), 8, False)
    if rank >= 5:
        crown(pic, 100, 32, 44)


for rank, looks in enumerate(
    (
        ('bronze', 'wood', None),
        ('steel', 'steel_deep', None),
        ('gold', 'orange', None),
        ('ice', 'teal', 'green'),
        ('steel', 'blue', 'blue'),
        ('gold', 'red', 'red'),
        ('gold', 'purple', 'pink'),
        ('gold', 'black', 'blue'),
    )
):
    picture(f'Prizes/Vip/badge_{rank}', 200, 200, None, rank, *looks)(vip_badge)


def small(draw, size=160):
    def in_the_middle(pic):
        with pic.at(42, 42, 116 / size):
            draw(pic)

    return in_the_middle


def word_mark(text):
    return lambda pic: letters(pic, text, 46, 80, 108, 40)


def mission(pic, hue, mark):
    disc(pic, hue, 90)
    mark(pic)


for name, looks in {
    'spin': ('blue', lambda pic: turning_arrows(pic, 44, width=14)),
    'win': ('green', lambda pic: coin(pic, 100, 96, 48)),
    'bet': ('purple', word_mark('BET')),
    'big_win': ('red', small(icons.trophy)),
    'free_spins': ('teal', lambda pic: letters(pic, '777', 44, 72, 112, 58, 'swash')),
    'bonus': ('pink', small(icons.gift)),
    'level_up': ('blue', lambda pic: up_arrow(pic, 100, 98, 104)),
    'collect': ('orange', small(icons.chest, 210)),
    'stamps': ('purple', small(icons.envelope)),
    'wheel': ('teal', small(icons.wheel, 200)),
    'jackpot': ('black', lambda pic: crown(pic, 100, 100, 80)),
    'wild': ('orange', word_mark('WILD')),
    'friends': ('green', small(icons.friends)),
    'any': ('purple', lambda pic: gold_star(pic, 100, 98, 88)),
}.items():
    picture('Prizes/Missions/' + name, 200, 200, None, *looks)(mission)


def emblem(pic, face, mark, size):
    shield(pic, 'gold', face)
    mark(pic, 100, 98, size)


for number in range(12):
    face = ('blue', 'red', 'green', 'purple', 'black', 'orange', 'teal')[number % 7]
    mark = ((gold_star, 66), (crown, 62), (gem, 68), (bolt, 84), (heart, 62), (bell, 62))[number % 6]
    picture(f'Prizes/Teams/emblem_{number}', 200, 200, None, face, *mark)(emblem)


@prize('Teams/points')
def team_points(pic):
    gem(pic, 100, 94, 146)
    pic.twinkle(152, 48, 22)

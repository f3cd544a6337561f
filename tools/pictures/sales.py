"""Sales: the posters that the stand-in server serves, and the parts that the game brings itself."""
import albums
import clubs
import hall
import icons
import prizes
import quests
import slot_ui
from draw import INK, box, circle, picture, polygon, star
from rewards import framed, placed, scatter
from things import gem, gold_star

# The face of the board, and of its ribbon.
COLOURS = {
    'red': ('#ff8a4a 0, #d8203c .5, #5e0522 1', 'purple'),
    'blue': ('#6fdcff 0, #1767dd .5, #0b2470 1', 'red'),
    'green': ('#a6f060 0, #169a3c .5, #06401f 1', 'red'),
    'pink': ('#ff9be4 0, #c4198f .5, #4d0552 1', 'blue'),
}


def ribbon(pic, cx, cy, width, fill):
    for side in (-1, 1):
        near, far = cx + side * (width / 2 - 40), cx + side * (width / 2 + 110)
        tail = polygon([(near, cy - 36), (far, cy - 36), (far - side * 44, cy + 26), (far, cy + 88), (near, cy + 88)])
        pic.solid(tail, fill + '_deep', 6, 3)
    plate = box(cx - width / 2, cy - 68, width, 136, 30)
    pic.solid(plate, 'gold', 6, 3)
    pic.solid(box(cx - width / 2 + 10, cy - 58, width - 20, 116, 22), fill, 2, 3)


def board(pic, colour):
    face, band = COLOURS[colour]
    framed(pic, 30, 80, 1340, 790, face)
    ribbon(pic, 700, 84, 820, band)
    scatter(pic, [(52, 812, 44), (112, 850, 36), (1348, 812, 44), (1288, 850, 36), (70, 120, 34)])
    for x, y, size in ((190, 190, 22), (1230, 200, 18), (330, 815, 16), (1080, 820, 20)):
        pic.twinkle(x, y, size)


def well(pic, x, y, width, height):
    pic.path(box(x, y, width, height, 36), pic.linear('#1b0436/.55 0, #1b0436/.85 1'), stroke='#ffd75a', stroke_width=5)


def treasure(pic, draw, cx, cy, size):
    pic.glow(cx, cy, size * 0.72, '#ffd36b', 0.8)
    placed(pic, draw, 200, cx, cy, size)


def poster_of_three(pic, colour):
    board(pic, colour)
    for i, draw in enumerate((prizes.piled_coins, prizes.pot, prizes.treasure)):
        well(pic, 90 + 420 * i, 236, 380, 490)
        treasure(pic, draw, 280 + 420 * i, 366, 200 + 20 * i)


def speedometer(pic):
    quests.dial(pic)
    placed(pic, quests.needle, 140, 100, 100, 110)


# What a sale with one price is about, with its natural size, and the colours in which such sales come.
THINGS = {
    'balls': (prizes.cannon_balls, 200, ('blue', 'green')),
    'club': (lambda pic: clubs.crest(pic, 'blue', 'gold', 'B'), 400, ('blue', 'green', 'red')),
    'clock': (icons.clock, 160, ('green', 'blue')),
    'crown': (icons.crown, 160, ('green',)),
    'envelopes': (prizes.envelope_package, 200, ('pink',)),
    'keys': (icons.key, 160, ('blue', 'green')),
    'speedometer': (speedometer, 200, ('green',)),
    'star': (icons.star, 160, ('blue',)),
}


def poster_of_thing(pic, colour, draw, natural):
    board(pic, colour)
    pic.glow(370, 490, 360, '#ffd36b', 0.8)
    placed(pic, draw, natural, 370, 480, 480)
    scatter(pic, [(160, 700, 46), (250, 736, 54), (350, 744, 58), (456, 736, 52), (552, 704, 46)])
    well(pic, 690, 270, 610, 420)


def poster_of_one(pic, colour):
    board(pic, colour)
    treasure(pic, prizes.treasure, 370, 500, 500)
    gem(pic, 130, 330, 40)
    gold_star(pic, 610, 320, 40)
    well(pic, 690, 270, 610, 420)


for colour in COLOURS:
    picture(f'Desk/sale_{colour}', 1400, 900, None, colour)(board)
    picture(f'Desk/sale_{colour}_1', 1400, 900, None, colour)(poster_of_one)
    picture(f'Desk/sale_{colour}_3', 1400, 900, None, colour)(poster_of_three)
for name, (draw, natural, colours) in THINGS.items():
    for colour in colours:
        picture(f'Desk/sale_{colour}_{name}', 1400, 900, None, colour, draw, natural)(poster_of_thing)


def burst(pic, percent):
    pic.solid(star(110, 110, 100, 80, 14, 6), 'gold', 5, 3)
    pic.solid(circle(110, 110, 72), 'red', 3, 3)
    prizes.letters(pic, f'{percent}%', 56, 66, 108, 46)
    prizes.letters(pic, 'MORE', 60, 118, 100, 36)


for percent in (80, 100, 120, 130, 150, 200, 250, 300, 400):
    picture(f'Desk/sale_more_{percent}', 220, 220, None, percent)(burst)


@picture('Desk/news', 1400, 900)
def news(pic):
    board(pic, 'blue')
    treasure(pic, lambda pic: prizes.lamp(pic, 'gold', 'purple'), 370, 500, 480)
    well(pic, 690, 270, 610, 420)


@picture('Desk/chase', 1400, 900)
def chase(pic):
    board(pic, 'pink')
    treasure(pic, quests.dial, 370, 500, 470)
    placed(pic, quests.needle, 140, 370, 500, 260)
    well(pic, 690, 270, 610, 420)


@picture('Sales/card', 380, 490)
def card(pic):
    well(pic, 3, 3, 374, 484)
    pic.glow(190, 130, 151, '#ffd36b', 0.8)


def plate(pic, fill):
    pic.solid(box(6, 6, 148, 68, 34), 'gold', 4, 2)
    pic.path(box(13, 13, 134, 54, 27), fill, stroke=INK, stroke_width=2)


picture('Sales/plate_dark', 160, 80, (44, 0, 44, 0), 'purple_deep')(plate)
picture('Sales/plate_light', 160, 80, (44, 0, 44, 0), 'pearl')(plate)


def rosette(pic, fill):
    pic.solid(star(110, 110, 102, 88, 18, 6), 'gold', 5, 3)
    pic.solid(circle(110, 110, 78), fill, 3, 3)


picture('Sales/voucher_blue', 220, 220, None, 'blue')(rosette)
picture('Sales/voucher_green', 220, 220, None, 'green')(rosette)


# ---- The first pictures of the videos


def video(pic, heading, draw, natural):
    hall.hall(pic)
    pic.glow(960, 620, 640, '#ffd36b', 0.9)
    placed(pic, draw, natural, 960, 640, 660)
    slot_ui.headline(pic, heading, 'gold', 190, 230)


picture('Desk/video_album', 1920, 1080, None, 'STAMP ALBUM', lambda pic: albums.closed_book(pic, '#b8283a'), 520)(video)
picture('Desk/video_coins', 1920, 1080, None, 'MORE COINS', prizes.treasure, 200)(video)
picture('Desk/video_wins', 1920, 1080, None, 'BIG WINS', prizes.free_spins, 200)(video)

"""The summary of a purchase, and vouchers. The stores take their frames from here."""
from draw import INK, box, circle, fitted, picture, polygon, rounded
from things import coin

RUBY = '#e0304f 0, #a8123c .3, #5e0630 1'
EMERALD = '#3fd98a 0, #129a62 .3, #07503f 1'
SAPPHIRE = '#4fa8ff 0, #1f5fd6 .3, #14247e 1'
AMETHYST = '#c65cff 0, #7d24cf .3, #3c0d7e 1'


def framed(pic, x, y, width, height, radius, face, border=12):
    """A face of deep colour in a rim of gold."""
    pic.path(box(x, y, width, height, radius), INK)
    pic.path(box(x + 4, y + 4, width - 8, height - 8, radius - 4), 'gold')
    inset = border + 4
    inner = box(x + inset, y + inset, width - 2 * inset, height - 2 * inset, max(radius - inset, 4))
    pic.path(inner, pic.linear(face), stroke='#5e2406', stroke_width=3)
    return inner


def headline(pic, text, x, y, width, height, fill='gold', ink=8):
    pic.solid(fitted(text, 'round', x, y, width, height, 30), fill, ink, 2)


def banner(pic, text, face=RUBY):
    """A ribbon with swallow tails, as wide as the picture."""
    w, h = pic.width, pic.height
    for edge, inward in ((8, 1), (w - 8, -1)):
        tail = [(0, 0.3), (150, 0.3), (150, 0.94), (0, 0.94), (44, 0.62)]
        pic.solid(rounded([(edge + inward * x, h * y) for x, y in tail], 6), 'gold_deep', 5, 2)
    pic.gloss(framed(pic, 90, 4, w - 180, h * 0.82, 30, face, 8), w / 2, 20, w / 2, h * 0.3, 0.35)
    headline(pic, text, 150, h * 0.2, w - 300, h * 0.46)


@picture('Purchase/frame', 1300, 700)
def frame(pic):
    with pic.inside(framed(pic, 0, 0, 1300, 700, 70, EMERALD, 22)):
        for x in range(-700, 1300, 120):
            pic.path(polygon([(x, 700), (x + 60, 700), (x + 760, 0), (x + 700, 0)]), '#fff', opacity=0.04)
        pic.glow(650, 200, 620, '#d8ff9c', 0.35, 260)
    bulbs = [(x, y) for x in range(90, 1211, 70) for y in (15, 685)]
    bulbs += [(x, y) for y in range(105, 600, 70) for x in (15, 1285)]
    for x, y in bulbs:
        pic.path(circle(x, y, 8), '#fffbe6', stroke='#a8500b', stroke_width=2)


@picture('Purchase/plate', 400, 170, (70, 70, 70, 70))
def plate(pic):
    framed(pic, 0, 0, 400, 170, 64, '#12001f 0, #35105f 1', 5)


@picture('Purchase/tile', 210, 230, (44, 44, 44, 44))
def tile(pic):
    framed(pic, 0, 0, 210, 230, 34, AMETHYST, 4)


@picture('Purchase/thank_you', 860, 160)
def thank_you(pic):
    banner(pic, 'THANK YOU')


def percent_sign(pic, cx, cy, size):
    with pic.at(cx, cy, size / 100):
        pic.solid(rounded([(22, -50), (40, -50), (-22, 50), (-40, 50)], 5), 'pearl', 5, 0)
        for side in (-1, 1):
            pic.line(circle(side * 30, side * 28, 16), INK, 23)
            pic.line(circle(side * 30, side * 28, 16), '#fff', 13)


def voucher(pic, face, word):
    with pic.inside(framed(pic, 0, 0, 1100, 480, 50, face, 16)):
        pic.glow(620, 200, 460, '#fff', 0.3, 240)
        pic.path(box(0, 0, 220, 480), '#12001f', opacity=0.3)
    for y in range(44, 450, 36):
        pic.path(circle(220, y, 7), '#ffe9a3')
    with pic.at(122, 240, turn=-90):
        headline(pic, word, -165, -42, 330, 84, ink=6)
    percent_sign(pic, 760, 185, 160)
    headline(pic, 'MORE COINS', 300, 325, 700, 96)
    coin(pic, 985, 105, 62)
    coin(pic, 1010, 215, 40)


picture('Purchase/store_voucher', 1100, 480, None, SAPPHIRE, 'STORE')(voucher)
picture('Purchase/sale_voucher', 1100, 480, None, RUBY, 'SALE')(voucher)

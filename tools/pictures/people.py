"""People, as full of life as the pets: their eyes have an iris and two lights, chins throw a shadow, hands have fingers."""
from contextlib import contextmanager

from draw import INK, circle, rounded
from machines.brush import darker, lighter

FAIR, TANNED = '#ffd9b8', '#f3b98c'


def both_sides(pic, draw):
    draw()
    with pic.group(transform='scale(-1 1)'):
        draw()


def eye(pic, iris, has_lashes):
    """The right one, half covered by its lid: a ring of white all around would stare."""
    white = 'M8 9C10 -14 24 -23 36 -21C50 -18 58 -3 55 10C46 25 20 27 8 9Z'
    pic.path(white, '#fff', stroke='#7a4a6a', stroke_width=3)
    with pic.inside(white):
        pic.path(circle(31, 1, 18, 21), pic.radial(f'{lighter(iris, .6)} 0, {iris} .5, {darker(iris, .6)} 1', 0.5, 0.8, 0.7))
        pic.path(circle(31, -1, 9, 11), INK)
        pic.path('M0 -30H62V-2Q34 -26 6 4Z', '#4a1a5a', opacity=0.3)
    pic.line('M8 9C10 -14 24 -23 36 -21C48 -19 56 -8 56 6', INK, 7 if has_lashes else 5.5)
    if has_lashes:
        pic.line('M51 -13L61 -21M56 -3L67 -7', INK, 5)


def lights(pic):
    for x in (-31, 31):
        pic.path(circle(x - 6, -7, 6), '#fff')
        pic.path(circle(x + 8, 9, 3.2), '#fff', opacity=0.9)


def head(pic, skin, iris, brows, is_woman):
    """Around its own middle, some 150 wide and 180 high."""
    both_sides(pic, lambda: pic.solid(circle(76, 12, 13, 18), darker(skin, 0.08), 5, 0))
    skull = 'M0 -90C54 -90 80 -50 77 0C74 44 38 88 0 90C-38 88 -74 44 -77 0C-80 -50 -54 -90 0 -90Z'
    pic.solid(skull, pic.radial(f'{lighter(skin, .55)} 0, {skin} .6, {darker(skin, .16)} 1', 0.42, 0.36, 0.7), 6, 3)
    both_sides(pic, lambda: pic.glow(47, 37, 25, '#ff5c7a', 0.62, 19))
    both_sides(pic, lambda: eye(pic, iris, is_woman))
    lights(pic)
    brow = 'M14 -36Q34 -50 56 -34' if is_woman else 'M12 -34Q34 -50 58 -35'
    both_sides(pic, lambda: pic.line(brow, brows, 6 if is_woman else 10))
    pic.line('M-7 31Q0 38 8 31', darker(skin, 0.4), 4.5)
    pic.path(circle(-1, 23, 4.5, 6), '#fff', opacity=0.55)


def smile(pic, lips=None):
    mouth = 'M-27 46Q0 55 27 46Q22 73 0 73Q-22 73 -27 46Z'
    pic.path(mouth, '#8a1238', stroke=lips or INK, stroke_width=6 if lips else 4, stroke_linejoin='round')
    with pic.inside(mouth):
        pic.path('M-30 42Q0 53 30 42V51Q0 61 -30 51Z', '#fff')
        pic.path(circle(0, 75, 15, 10), '#ff7a96')
    pic.line('M-34 42Q-32 48 -27 47M34 42Q32 48 27 47', INK, 3.5)


def neck(pic, skin):
    """With the shadow that the chin throws on it."""
    shape = 'M-27 62H27V112Q0 136 -27 112Z'
    pic.solid(shape, darker(skin, 0.06), 6, 0)
    with pic.inside(shape):
        pic.path(circle(0, 74, 44, 30), darker(skin, 0.42), opacity=0.8)


def limb(pic, d, colour, width):
    """A sleeve or an arm, lit from above."""
    pic.line(d, INK, width + 12)
    pic.line(d, darker(colour, 0.12), width)
    pic.line(d, lighter(colour, 0.3), width * 0.4, transform=f'translate(0 {-width * .2:.1f})')


def open_hand(pic, skin):
    """The palm up, the thumb to the right: it offers something."""
    fingers = 'M-8 -4L-44 -34M-4 -10L-24 -58M4 -12L4 -64M12 -8L30 -54M14 8L50 -8'
    palm = circle(2, 4, 27, 25)
    pic.line(fingers, INK, 28)
    pic.outline(palm, 6)
    pic.line(fingers, skin, 17)
    pic.path(palm, skin)
    pic.line(fingers, lighter(skin, 0.5), 5, transform='translate(-3 -2)')
    pic.line('M-12 10Q4 18 18 6', darker(skin, 0.25), 4)


def fist(pic, skin):
    """Closed around something: what it holds is drawn before."""
    for y in (-24, -8, 8, 24):
        pic.solid(rounded([(-24, y - 9), (22, y - 9), (22, y + 9), (-24, y + 9)], 9), skin, 4.5, 0)
        pic.line(f'M-14 {y - 3}H8', lighter(skin, 0.55), 4)
    pic.line('M16 -30L-8 -38', INK, 27)
    pic.line('M16 -30L-8 -38', skin, 17)


@contextmanager
def portrait(pic, ground='#ffd9f5 0, #ff6fd0 .6, #a3148c 1'):
    """A round gold frame in a square picture; what is inside has 0, 0 in the middle."""
    with pic.at(pic.width / 2, pic.width / 2, pic.width / 300):
        pic.solid(circle(0, 0, 140), 'gold', 6, 4)
        pic.path(circle(0, 0, 124), pic.radial(ground), stroke=INK, stroke_width=4)
        with pic.inside(circle(0, 0, 122)):
            yield

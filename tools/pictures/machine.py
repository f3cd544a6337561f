"""The symbols on the reels and the window they run in."""
from draw import INK, box, circle, fitted, picture, star
from things import bell as draw_bell, coin, crown, gem, ribbon_text


def letter(pic, text, tones, left, top, width, height):
    """A card's letter as a golden piece of jewellery with a coloured heart."""
    face, dark = tones
    shape = fitted(text, 'swash', left, top, width, height, -20)
    pic.path(
        shape,
        '#14002b',
        stroke='#14002b',
        stroke_width=24,
        stroke_linejoin='round',
        opacity=0.45,
        transform='translate(0 12)',
        filter=pic.blur(4),
    )
    for drop in (8, 0):
        pic.path(shape, INK, stroke=INK, stroke_width=27, stroke_linejoin='round', transform=f'translate(0 {drop})')
    pic.path(shape, 'none', stroke='#9c4708', stroke_width=18, stroke_linejoin='round', transform='translate(0 6)')
    pic.path(shape, 'none', stroke='gold', stroke_width=18, stroke_linejoin='round')
    pic.path(shape, dark, stroke=dark, stroke_width=6, stroke_linejoin='round')
    pic.path(shape, pic.linear(face))
    with pic.inside(shape):
        pic.path(
            f'M0 0H200V{top + height * .42:.0f}Q100 {top + height * .62:.0f} 0 {top + height * .42:.0f}Z',
            pic.linear('#fff/.65 0, #fff/.12 1'),
        )
        pic.path(shape, 'none', stroke='rim', stroke_width=6)


for index, (text, place, tones) in enumerate(
    (
        ('A', (30, 38, 140, 124), ('#ff9a8c 0, #f0263f .55, #a80a2c 1', '#5e0522')),
        ('K', (28, 38, 144, 124), ('#8fe6ff 0, #2a93f5 .55, #1048b0 1', '#0b2470')),
        ('Q', (30, 32, 140, 136), ('#ffb3ec 0, #f03bb4 .55, #9c0f7c 1', '#560a4c')),
        ('J', (46, 32, 108, 136), ('#c8ff7a 0, #3fc43a .55, #0f7d2c 1', '#07481f')),
        ('10', (28, 42, 144, 116), ('#e0b3ff 0, #9440f2 .55, #5314a8 1', '#31086b')),
        ('9', (50, 34, 100, 132), ('#a0fff0 0, #1fc7b4 .55, #0a7a7c 1', '#064650')),
    )
):
    picture(f'Machine/symbol_{index}', 200, 200, None, text, tones, *place)(letter)


@picture('Machine/symbol_6', 200, 200)
def cherry(pic):
    pic.path(circle(100, 176, 70, 12), '#14002b', opacity=0.45, filter=pic.blur(4))
    stems = 'M62 118Q70 60 122 30M136 124Q138 70 122 30'
    pic.line(stems, INK, 21)
    pic.line(stems, pic.linear('#b9f06a 0, #2b9a30 1', 0, 30, 0, 124, True), 10)
    leaf = 'M122 32C142 2 176 8 190 22C176 46 144 54 122 32Z'
    pic.solid(leaf, 'green', 6, 3)
    pic.line('M128 32Q156 30 178 22', '#0b6a22', 3.5)
    for x, y, r in ((62, 134, 42), (138, 140, 44)):
        ball = circle(x, y, r)
        pic.outline(ball, 7)
        pic.path(ball, pic.radial('#ff9a8c 0, #f5283f .35, #b00a2a .75, #6b041c 1', 0.5, 0.5, 0.62, fx=0.36, fy=0.28))
        with pic.inside(ball):
            pic.path(ball, 'none', stroke='rim', stroke_width=7)
        pic.path(
            circle(x - r * 0.36, y - r * 0.42, r * 0.3, r * 0.18),
            '#fff',
            opacity=0.9,
            transform=f'rotate(-32 {x - r * .36:.1f} {y - r * .42:.1f})',
        )
        pic.path(circle(x - r * 0.62, y - r * 0.05, 3.5), '#fff', opacity=0.8)


@picture('Machine/symbol_7', 200, 200)
def bell(pic):
    pic.path(circle(100, 160, 68, 20), '#14002b', opacity=0.45, filter=pic.blur(4))
    draw_bell(pic, 100, 103, 142)
    pic.twinkle(150, 52, 20)


@picture('Machine/symbol_8', 200, 200)
def seven(pic):
    pic.glow(100, 100, 98, '#ffb04a', 0.7)
    letter(pic, '7', ('#ffb08c 0, #ff2d3f .5, #b3062c 1', '#5e0522'), 42, 34, 116, 132)
    pic.twinkle(150, 40, 20)
    pic.twinkle(46, 128, 12)


@picture('Machine/symbol_9', 200, 200)
def diamond(pic):
    pic.glow(100, 100, 98, '#9fe8ff', 0.7)
    gem(pic, 100, 94, 148)
    pic.twinkle(154, 48, 26)
    pic.twinkle(40, 118, 14)


@picture('Machine/symbol_10', 200, 200)
def wild(pic):
    burst = star(100, 94, 85, 69, 14, 10)
    pic.shadow(burst, 7, 4)
    pic.solid(burst, 'gold', 6, 4)
    pic.path(circle(100, 92, 66), pic.radial('#ff8fe6 0, #b02ad8 .5, #4a1093 1'), stroke='#5e2406', stroke_width=4)
    pic.path(circle(100, 64, 50, 30), pic.linear('#fff/.4 0, #fff/0 1'))
    crown(pic, 100, 80, 84)
    ribbon_text(pic, 100, 150, 180, 60, 'WILD')
    pic.twinkle(152, 34, 18)


@picture('Machine/symbol_11', 200, 200)
def scatter(pic):
    burst = star(100, 92, 84, 62, 10, 8)
    pic.shadow(burst, 7, 4)
    pic.solid(burst, 'purple', 6, 4)
    coin(pic, 100, 84, 56)
    ribbon_text(pic, 100, 156, 184, 52, 'SCATTER', ('#8fe6ff 0, #2a93f5 .5, #1048b0 1', '#0b2470'))
    pic.twinkle(146, 40, 20)


@picture('Machine/reel', 200, 600, (12, 40, 12, 40))
def reel(pic):
    """What the symbols of one reel run over."""
    pic.path(box(0, 0, 200, 600), pic.linear('#1a0440 0, #4a1b92 .3, #5d27ad .5, #4a1b92 .7, #1a0440 1'))
    pic.path(box(0, 0, 200, 600), pic.linear('#12001f/.6 0, #12001f/0 .06, #12001f/0 .94, #12001f/.6 1', 0, 0, 1, 0))
    for x in (0, 197):
        pic.path(box(x, 0, 3, 600), pic.linear('#a8500b 0, #ffd34a .5, #a8500b 1'))


@picture('Machine/reel_frame', 1140, 740, (90, 90, 90, 90))
def reel_frame(pic):
    """Lies over the reels: 50 pixels of frame, and a shade on the glass at the top and the bottom."""

    def ring(inset, r, width, fill):
        pic.path(box(inset, inset, 1140 - 2 * inset, 740 - 2 * inset, r), 'none', stroke=fill, stroke_width=width)

    pic.path(box(48, 48, 1044, 42), pic.linear('#12001f/.75 0, #12001f/0 1'))
    pic.path(box(48, 650, 1044, 42), pic.linear('#12001f/0 0, #12001f/.75 1'))
    ring(26, 44, 50, INK)
    ring(10, 56, 12, pic.linear('#fffbe0 0, #ffd34a .15, #f5a31d .6, #a8500b 1'))
    ring(17, 50, 4, pic.linear('#a8500b 0, #ffcf45 .8, #fff3b5 1'))
    ring(29, 40, 20, pic.linear('#a847f5 0, #6a1dcb .5, #3f0d86 1'))
    ring(22, 46, 3, pic.linear('#e9c7ff/.9 0, #b07cf5/.3 1'))
    ring(43, 30, 8, pic.linear('#a8500b 0, #ffb92a .4, #ffe58a 1'))
    ring(47, 26, 2.5, INK)
    for x in (34, 1106):
        for y in (34, 706):
            pic.path(circle(x, y + 4, 27), '#12001f', opacity=0.5)
            pic.solid(circle(x, y, 23), 'gold', 4, 3)
            gem(pic, x, y + 1, 28, 'pink')

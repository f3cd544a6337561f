"""The things players win, spend and collect, and the signs that tell them something."""
from draw import picture
from things import coin as draw_coin, gem as draw_gem, gold_star, padlock


@picture('General/coin', 160, 160)
def coin(pic):
    pic.path('M14 92a66 60 0 0 0 132 0Z', '#14002b', opacity=.45, filter=pic.blur(4))
    draw_coin(pic, 80, 75, 64)


@picture('General/coins_pile', 280, 220)
def coins_pile(pic):
    pic.glow(140, 120, 138, '#ffd36b', .5, 100)
    stacks = ((70, 178, 5), (212, 178, 4), (140, 186, 8))
    for x, foot, count in stacks:
        for i in range(count):
            lying_coin(pic, x + (i * 7 % 5 - 2) * 1.6, foot - i * 13, 46)
    draw_coin(pic, 44, 172, 31)
    draw_coin(pic, 232, 170, 34)
    draw_coin(pic, 174, 184, 26)
    pic.twinkle(150, 66, 22)
    pic.twinkle(224, 110, 14)
    pic.twinkle(60, 96, 12)


def lying_coin(pic, cx, cy, r):
    """A coin that lies flat, for stacks."""
    flat, thick = r * .42, 12
    edge = f'M{cx - r:.1f} {cy}v{thick}a{r} {flat:.1f} 0 0 0 {2 * r} 0v{-thick}Z'
    top = f'M{cx - r:.1f} {cy}a{r} {flat:.1f} 0 1 1 {2 * r} 0a{r} {flat:.1f} 0 1 1 {-2 * r} 0Z'
    pic.outline(edge + top, 4)
    pic.path(edge, pic.linear('#8f3d06 0, #ffb52e .22, #fff1a8 .38, #e07f10 .65, #7d330a 1', 0, 0, 1, 0))
    pic.line(f'M{cx - r + 2:.1f} {cy + 7}a{r - 2} {flat:.1f} 0 0 0 {2 * r - 4} 0', '#7d330a', 7, stroke_dasharray='2 6', stroke_linecap='butt', opacity=.4)
    pic.path(top, 'gold')
    inner = r * .7
    pic.path(f'M{cx - inner:.1f} {cy}a{inner:.1f} {inner * .42:.1f} 0 1 1 {2 * inner:.1f} 0a{inner:.1f} {inner * .42:.1f} 0 1 1 {-2 * inner:.1f} 0Z',
             pic.linear('#e08a14 0, #ffc83a 1'), stroke='#fff1a8', stroke_width=2)


@picture('General/gem', 160, 160)
def gem(pic):
    pic.path('M22 80L80 146L138 80Z', '#14002b', opacity=.5, filter=pic.blur(4))
    draw_gem(pic, 80, 74, 112)
    pic.twinkle(122, 38, 18)


@picture('General/star', 160, 160)
def star(pic):
    pic.path('M34 70L46 142L80 128L114 142L126 70Z', '#14002b', opacity=.45, filter=pic.blur(4))
    gold_star(pic, 80, 76, 108)


@picture('General/star_empty', 160, 160)
def star_empty(pic):
    gold_star(pic, 80, 76, 108, pic.linear('#1d0547 0, #4a1b92 1'), lit=False)


@picture('General/lock', 160, 160)
def lock(pic):
    pic.path('M28 80H132V146H28Z', '#14002b', opacity=.5, filter=pic.blur(4))
    padlock(pic, 80, 82, 100)


@picture('General/lock_broken', 160, 160)
def lock_broken(pic):
    pic.path('M34 86H126V148H34Z', '#14002b', opacity=.5, filter=pic.blur(4))
    padlock(pic, 80, 90, 92, True)

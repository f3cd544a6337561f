"""What a player sees first: the game's name."""
from draw import INK, bent, picture, word
from things import coin, crown, gem


@picture('General/title', 900, 420)
def title(pic):
    def arch(x, y):
        return x, y + 34 * ((x - 450) / 380) ** 2

    pic.glow(450, 215, 445, '#ff9df0', 0.55, 205)
    pic.glow(450, 190, 330, '#ffd36b', 0.6, 190)

    name = ''.join(bent(letter, arch) for letter in word('Vora', 'swash', 300, 444, 264, 12))
    # A soft shadow without a blur, which is slow to draw: this is the first thing to be seen.
    for width in range(66, 20, -6):
        pic.line(name, '#12001f', width, opacity=0.1, transform='translate(0 26)')
    # The block behind the letters: dark plum, a gold edge, and a deep purple side that gives them weight.
    for drop in (20, 10, 0):
        pic.path(name, INK, stroke=INK, stroke_width=44, stroke_linejoin='round', transform=f'translate(0 {drop})')
    for drop in (14, 7):
        pic.path(
            name, 'none', stroke='#a8500b', stroke_width=34, stroke_linejoin='round', transform=f'translate(0 {drop})'
        )
    pic.path(
        name,
        'none',
        stroke=pic.linear('#fff6bf 0, #ffcf45 .35, #e9800f .7, #ffd75a 1'),
        stroke_width=34,
        stroke_linejoin='round',
    )
    pic.path(
        name, 'none', stroke=pic.linear('#8b2be0 0, #4a1093 .6, #2f0869 1'), stroke_width=24, stroke_linejoin='round'
    )
    for drop in (9, 6, 3):
        pic.path(
            name, '#8f3d06', stroke='#8f3d06', stroke_width=3, stroke_linejoin='round', transform=f'translate(0 {drop})'
        )
    pic.path(
        name, pic.linear('#fffdf0 0, #fff0a0 .25, #ffcb3a .5, #f8951a .72, #ffd65c 1'), stroke='#fff3b5', stroke_width=2
    )
    with pic.inside(name):
        pic.path('M0 0H900V150Q450 90 0 190Z', pic.linear('#fff/.75 0, #fff/.25 1'))
        pic.path(name, 'none', stroke='rim', stroke_width=7)

    # The ribbon with the second word.
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(900 0) scale(-1 1)'):
            tail = 'M220 322L92 338L124 368L96 402L262 384Z'
            pic.solid(tail, pic.linear('#b03be0 0, #6a14a8 1'), 7, 0)
            pic.line('M108 346L135 369L113 393L250 376', '#ffcf45', 4)
            pic.path('M190 370L262 384L262 350Z', '#21043c')
    plate = bent(
        'M190 300L710 300Q722 300 722 312L722 366Q722 378 710 378L190 378Q178 378 178 366L178 312Q178 300 190 300Z',
        lambda x, y: (x, y + 22 * ((x - 450) / 300) ** 2 - 14),
    )
    pic.path(plate, INK, stroke=INK, stroke_width=16, stroke_linejoin='round', transform='translate(0 5)')
    pic.path(plate, 'none', stroke='gold', stroke_width=9, stroke_linejoin='round')
    pic.path(plate, pic.linear('#ff6fd8 0, #d024ac .45, #8a0f86 1'), stroke=INK, stroke_width=2)
    with pic.inside(plate):
        pic.path('M170 270H730V330Q450 308 170 338Z', pic.linear('#fff/.5 0, #fff/.08 1'))
    second = ''.join(
        bent(letter, lambda x, y: (x, y + 22 * ((x - 450) / 300) ** 2 - 14))
        for letter in word('CASINO', 'round', 78, 450, 367, 16)
    )
    pic.path(second, '#4d0552', stroke='#4d0552', stroke_width=8, stroke_linejoin='round', transform='translate(0 4)')
    pic.path(second, 'pearl')

    crown(pic, 452, 62, 84)
    coin(pic, 118, 316, 44)
    coin(pic, 172, 350, 34)
    gem(pic, 790, 322, 84, 'blue')
    gem(pic, 728, 352, 56, 'green')
    for x, y, size in (
        (204, 104, 24),
        (690, 132, 28),
        (580, 60, 14),
        (806, 268, 16),
        (96, 262, 18),
        (330, 120, 14),
        (395, 396, 10),
    ):
        pic.twinkle(x, y, size)

"""The pets, limb by limb, their eggs and their valley, and what their screens are made of."""
from draw import INK, box, circle, picture, polygon, rounded, star
from things import crown, heart

GREEN, SKY, FIRE = '#c4ff7a 0, #56d24a .5, #1f9448 1', '#9df3ff 0, #2fb4f0 .5, #1a62c9 1', '#ffb070 0, #f5483c .5, #b3123a 1'
WHITE, BLACK, ORANGE = '#ffffff 0, #f1edf9 .6, #bdb4d8 1', '#5c5578 0, #2b2540 1', '#ffc36b 0, #ff8a2a .55, #d8520f 1'
BLUSH, PLUM = '#ffc4dc 0, #ff7fb2 .55, #d63f86 1', '#c9a2ff 0, #8a4fe0 .55, #4f1fa8 1'
CREAM, WOOD = '#fffbe0 0, #ffd98a 1', '#d99a52 0, #a9652a .5, #73401a 1'

# By template: the package, the coat, the limbs and the form.
PETS = {
    'dragon1': ('DRAGON', GREEN, GREEN, 1),
    'dragon2': ('DRAGON', SKY, SKY, 2),
    'dragon3': ('DRAGON', FIRE, FIRE, 3),
    'panda1': ('PANDA', WHITE, BLACK, 1),
    'panda2': ('PANDA', WHITE, SKY, 2),
    'panda3': ('PANDA', WHITE, FIRE, 3),
    'fox1': ('FOX', ORANGE, ORANGE, 1),
    'fox2': ('FOX', BLUSH, BLUSH, 2),
    'fox3': ('FOX', PLUM, PLUM, 3),
}


def both_sides(pic, middle, draw):
    draw()
    with pic.group(transform=f'translate({2 * middle} 0) scale(-1 1)'):
        draw()


def head(pic, name, coat, form):
    def ear():
        if name.startswith('panda'):
            return pic.solid(circle(72, 110, 46), pic.linear(PETS[name][2]), 6)
        if name.startswith('fox'):
            pic.solid(rounded([(44, 170), (40, 24), (150, 100)], 18), pic.linear(coat), 6)
            return pic.path(rounded([(62, 130), (58, 58), (116, 100)], 10), '#ffe3d0')
        pic.solid(rounded([(60, 170), (8, 128), (22, 180), (6, 214), (56, 230)], 8), 'gold' if form == 3 else 'pink', 5)
        tip = 72 - 22 * form
        pic.solid(f'M84 128Q{64 - 8 * form} 90 {88 - 12 * form} {tip}Q108 80 134 104Z', 'gold' if form > 1 else 'pearl', 6)

    both_sides(pic, 170, ear)
    if name in ('dragon1', 'dragon2'):
        pic.solid(rounded([(140, 104), (170, 66 - 16 * form), (200, 104)], 10), 'pink', 5)
    skull = 'M170 88C262 88 304 146 306 214C308 284 246 310 170 310C94 310 32 284 34 214C36 146 78 88 170 88Z'
    pic.solid(skull, pic.linear(coat), 7, 5)
    with pic.inside(skull):
        if name.startswith('panda'):
            both_sides(pic, 170, lambda: pic.path(circle(112, 196, 44, 50), '#4a4366'))
        else:
            pic.path(circle(170, 280, 140 if name.startswith('fox') else 92, 58), pic.linear(CREAM))
    pic.gloss(skull, 150, 112, 84, 26, 0.7)
    both_sides(pic, 170, lambda: pic.glow(72, 246, 34, '#ff5c9a', 0.8, 24))
    if name.startswith('dragon'):
        both_sides(pic, 170, lambda: pic.path(circle(156, 238, 4, 5), INK))
    else:
        pic.path(rounded([(152, 228), (188, 228), (170, 250)], 9), INK)
        if form == 2:
            pic.solid(star(170, 124, 27, 13, radius=3), 'gold', 4, 0)
    if form == 3:
        crown(pic, 170, 66, 96)


def face(pic, mood):
    def eye():
        if mood == 'asleep':
            return pic.line('M86 198Q112 222 138 198', INK, 9)
        if mood in ('laughing', 'chewing'):
            return pic.line('M86 206Q112 168 138 206', INK, 9)
        pic.solid(circle(113, 192, 28, 33), '#fff', 4, 0)
        if mood == 'starry':
            return pic.solid(star(114, 193, 25, 12, radius=3), 'gold', 3, 0)
        pic.path(circle(118, 195, 19, 24), pic.linear('#2a0944 0, #7a3ad0 1'))
        pic.path(circle(111, 183, 8), '#fff')

    both_sides(pic, 170, eye)
    if mood == 'asleep':
        pic.solid(circle(170, 272, 9, 11), '#a8204a', 4, 0)
    elif mood == 'chewing':
        pic.line('M140 270Q155 282 170 270Q185 282 200 270', INK, 7)
    else:
        deep = 292 if mood == 'awake' else 312
        mouth = f'M132 258Q170 268 208 258Q204 {deep} 170 {deep - 8}Q136 {deep} 132 258Z'
        pic.solid(mouth, '#a8204a', 4, 0)
        with pic.inside(mouth):
            pic.path(circle(170, deep - 6, 24, 16), '#ff8aa8')


def portrait(pic, name, coat, form):
    head(pic, name, coat, form)
    face(pic, 'awake')


def body(pic, name, coat, form):
    shape = 'M110 8C170 8 210 90 210 136C210 184 160 192 110 192C60 192 10 184 10 136C10 90 50 8 110 8Z'
    pic.solid(shape, pic.linear(coat), 7, 4)
    pic.path(circle(110, 122, 58, 62), pic.linear(CREAM))
    for y in (96, 124, 152) if name.startswith('dragon') else ():
        pic.line(f'M68 {y}Q110 {y + 14} 152 {y}', '#e0a24a', 4)


def arm(pic, coat):
    pic.solid(box(8, 8, 44, 84, 22), pic.linear(coat), 6)


def foot(pic, coat):
    pic.solid(circle(50, 35, 42, 27), pic.linear(coat), 6)
    for x in (30, 50, 70):
        pic.path(circle(x, 48, 7, 8), '#fff4dc')


def tail(pic, name, coat, form):
    if name.startswith('panda'):
        return pic.solid(circle(46, 140, 28), pic.linear(coat), 6)
    if name.startswith('fox'):
        shape = 'M10 160C60 180 190 150 150 10C70 30 70 110 10 120Z'
        pic.solid(shape, pic.linear(coat), 6)
        with pic.inside(shape):
            return pic.path(circle(150, 20, 62), '#fff4dc')
    pic.solid(rounded([(104, 66), (146, 8), (168, 76)], 10), 'gold' if form > 1 else 'pink', 5)
    pic.solid('M10 166C90 180 150 140 144 62L126 60C110 110 70 118 10 110Z', pic.linear(coat), 6)


def wing(pic, form):
    shape = 'M12 170C30 70 100 16 206 12Q176 56 196 92Q150 92 148 138Q106 122 86 168Q50 150 12 170Z'
    with pic.at(12 - 12 * (size := 0.5 + form / 6), 170 - 170 * size, size):
        pic.solid(shape, ('pink', 'purple', 'gold')[form - 1], 7)
        pic.line('M20 162Q90 80 186 88M20 162Q80 116 142 132', INK, 4, opacity=0.4)


EGG = 'M170 12C262 12 326 170 326 270C326 366 256 412 170 412C84 412 14 366 14 270C14 170 78 12 170 12Z'
BREAK = 'L300 262L262 312L218 268L170 318L124 266L82 314L40 262L0 290'


def egg(pic, spots, part='whole'):
    def shell():
        pic.solid(EGG, 'pearl', 7, 5)
        with pic.inside(EGG):
            for x, y, r in ((96, 150, 36), (240, 110, 30), (222, 250, 48), (60, 330, 42), (170, 380, 30), (312, 340, 34)):
                pic.path(circle(x, y, r), pic.linear(spots))
        pic.gloss(EGG, 130, 80, 50, 54, 0.8)

    if part == 'whole':
        return shell()
    if part == 'back':
        return pic.solid(circle(170, 290, 148, 36), '#c99a62', 6, 0)
    with pic.inside(f'M340 290{BREAK}V424H340Z'):
        shell()
    with pic.inside(EGG):
        pic.line(f'M340 290{BREAK}', INK, 7)


def shards(pic, spots):
    for x, y, size, turn in ((50, 56, 1, -20), (130, 74, 0.6, 30), (430, 70, 0.7, -40), (510, 54, 1.05, 24)):
        with pic.at(x, y, size, turn):
            pic.solid(rounded([(-36, 20), (-26, -24), (-4, -6), (14, -30), (38, 22)], 5), 'pearl', 5)
            pic.path(circle(4, 8, 9), pic.linear(spots))


def cracks(pic, count):
    for line in ('M170 14L150 70L186 104L160 150', 'M160 150L110 180L120 226L60 250', 'M160 150L214 186L204 232L270 262',
                 'M120 226L170 280L146 340M204 232L170 280')[:count]:
        pic.line(line, INK, 7)


def platform(pic, top):
    pic.solid('M20 70V112C20 190 620 190 620 112V70Z', 'steel_deep', 7)
    pic.line('M22 100C40 170 600 170 618 100', '#ffcf4d', 9)
    pic.solid(circle(320, 70, 300, 58), pic.linear(top), 7, 5)
    pic.glow(320, 70, 230, '#ffffff', 0.5, 42)


def valley(pic, sky):
    pic.path(box(0, 0, 1920, 1080), pic.linear(sky))
    pic.glow(960, 520, 720, '#fff2b0', 0.8)
    for x, y, size in ((260, 190, 1.2), (1500, 140, 1), (1780, 330, 0.7), (720, 110, 0.6)):
        with pic.at(x, y, size):
            pic.path(box(-150, 0, 300, 60, 30) + circle(-40, 0, 56) + circle(44, 6, 44), '#ffffff', opacity=0.35)
    for shift, base, colour in ((0, 380, '#6a56c4'), (170, 500, '#46449f')):
        peaks = [(x * 240 - shift, base + (200 if x % 2 else x * 37 % 110)) for x in range(10)]
        pic.path(rounded([(-200, 1100)] + peaks + [(2200, 1100)], 40), colour)
    pic.path('M0 720Q420 620 960 720T1920 690V1080H0Z', pic.linear('#4fc26a 0, #14714f 1'))
    pic.path('M0 900Q560 790 1060 880T1920 850V1080H0Z', pic.linear('#2a9a58 0, #0b4a44 1'))
    for i in range(26):
        x, y = i * 331 % 1920, 780 + i * 97 % 270
        pic.path(star(x, y, 13, 8, radius=5), ('#ffd75a', '#ff9be0', '#ffffff')[i % 3])


def ribbon(pic, cloth):
    both_sides(pic, 230, lambda: pic.solid(polygon([(8, 34), (90, 34), (90, 102), (8, 102), (32, 68)]), 'steel_deep', 5))
    pic.solid(box(56, 8, 348, 80, 14), pic.linear(cloth), 6)


def neon(pic, colour):
    for width, opacity in ((44, 0.12), (26, 0.25), (11, 1)):
        pic.line('M34 560V250A216 216 0 0 1 466 250V560', colour, width, opacity=opacity)


for name, (package, coat, limbs, form) in PETS.items():
    at = f'packages/{package}/{name}_'
    picture(at + 'head', 340, 320, None, name, coat, form)(head)
    picture(at + 'portrait', 340, 320, None, name, coat, form)(portrait)
    picture(at + 'body', 220, 200, None, name, coat, form)(body)
    picture(at + 'tail', 180, 180, None, name, coat, form)(tail)
    picture(at + 'arm', 60, 100, None, limbs)(arm)
    picture(at + 'foot', 100, 70, None, limbs)(foot)
    if package == 'DRAGON':
        picture(at + 'wing', 220, 180, None, form)(wing)

for kind, colour, light, sky in (
    ('dragon', GREEN, '#a6ff6e', '#2b2a8f 0, #b565d6 .4, #ffc08a .66'),
    ('panda', SKY, '#6ee6ff', '#16589c 0, #7fd6e6 .66'),
    ('fox', ORANGE, '#ffb04a', '#6a1d6e 0, #ff9a5c .66'),
):
    at = f'packages/{kind.upper()}/{kind}_'
    for part in ('whole', 'front', 'back'):
        picture(at + 'egg_' + part, 340, 424, None, colour, part)(egg)
    picture(at + 'shards', 560, 100, None, colour)(shards)
    picture(at + 'platform', 640, 184, None, colour)(platform)
    picture(at + 'ribbon', 460, 110, None, colour)(ribbon)
    picture(at + 'neon', 500, 580, None, light)(neon)
    picture(at + 'valley', 1920, 1080, None, sky)(valley)

for mood in ('awake', 'asleep', 'laughing', 'chewing', 'starry'):
    picture('Pets/face_' + mood, 340, 320, None, mood)(face)
for count in range(1, 5):
    picture(f'packages/PETS_ONBOARDING/pets_cracks_{count}', 340, 424, None, count)(cracks)
picture('Pets/egg', 340, 424, None, GREEN)(egg)
picture('Pets/podium', 640, 184, None, GREEN)(platform)
picture('Pets/portrait', 340, 320, None, 'dragon1', GREEN, 1)(portrait)
picture('packages/PETS_STORE/pets_clerk', 340, 320, None, 'fox1', ORANGE, 1)(portrait)
picture('packages/PETS_STORE/pets_clerk_body', 220, 200, None, 'fox1', ORANGE, 1)(body)


@picture('Pets/card', 200, 200, (50, 50, 50, 50))
def card(pic):
    pic.solid(box(6, 6, 188, 188, 40), 'gold', 5, 0)
    pic.solid(box(15, 15, 170, 170, 32), pic.linear('#11707a 0, #083c52 1'), 3, 0)


@picture('Pets/bubble', 160, 160, (44, 44, 44, 44))
def bubble(pic):
    pic.solid(box(6, 6, 148, 148, 36), pic.linear('#ffffff 0, #fff1cf 1'), 5, 0)


@picture('Pets/bolt', 100, 130)
def bolt(pic):
    pic.solid(rounded([(66, 8), (12, 74), (44, 76), (32, 122), (88, 52), (56, 50)], 4), 'gold', 5)


@picture('Pets/heart', 100, 100)
def small_heart(pic):
    heart(pic, 50, 50, 76, 'pink')


@picture('Pets/energy', 400, 40)
def energy(pic):
    shape = box(0, 0, 400, 40, 20)
    pic.path(shape, pic.linear('#2f8bff 0, #08e5ff .55, #fff608 .62, #ff9a1f 1', 0, 0, 1, 0))
    pic.gloss(shape, 200, 4, 230, 14, 0.7)


@picture('packages/PETS_STORE/pets_stall', 1500, 1000)
def stall(pic):
    pic.solid(box(70, 120, 1360, 760), pic.linear('#3a1d12 0, #6b3a1c 1'), 6, 0)
    for x in range(200, 1400, 140):
        pic.line(f'M{x} 130V870', '#2a1208', 4, opacity=0.5)
    both_sides(pic, 750, lambda: pic.solid(box(44, 100, 54, 800, 12), pic.linear(WOOD), 6))
    pic.solid(box(40, 830, 1420, 160, 18), pic.linear(WOOD), 7)
    pic.solid(box(14, 800, 1472, 50, 20), pic.linear('#ffd08a 0, #c9843c 1'), 7)
    for i in range(12):
        left, top = 12 + i * 123, 90 + i * 110
        cloth = '#5fe0b0 0, #12917c 1' if i % 2 else '#ffffff 0, #ffe2a8 1'
        pic.solid(f'M{top} 10h110L{left + 123} 140a61 52 0 0 1 -123 0Z', pic.linear(cloth), 5)

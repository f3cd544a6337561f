"""Gorilla Gorge: a waterfall in the jungle."""
from draw import INK, box, circle, rounded
from machines.brush import around, both_sides, darker, eye, lighter, paint, stroke, words
from machines.cabinet import Machine
from machines.props import face
from machines.scenery import cloud, hills, lights, sky

machine = Machine(
    1152,
    'Gorilla Gorge',
    colour='#7a4a1c',
    board='#2a8a2a',
    glass='#0e2c14',
    accent='#ffd82b',
    face='round',
    studs='notches',
    cell=(204, 184),
    crowned=True,
    tune={
        'band': 'jungle', 'scale': 'minor', 'key': 64, 'beats': 128, 'leads': 'marimba brass flute',
        'verse': '1:8.8.7.5. 3:5.7.5.3. 6:3.5.6.5. 7:4.2.4',
        'bridge': '6:8-8-6-5 7:7-7-4-2 6:8-8-a-8 7:9---7',
        'finale': '1:1.3.5.7. 4:8.6.4.6. 6:8.a.8.6. 7:7.4.2',
    },
)
FUR, HIDE, FEATHERS = '#3e3858', '#a898b0', '#2c2050'


def frond(pic, colour):
    pic.path('M0 0C60 -90 220 -80 320 10C220 70 70 70 0 0Z', pic.linear(f'{colour} 0, #06381c 1'))
    pic.line(
        'M0 0Q160 -20 310 10' + ''.join(f'M{x} -8l40 -36M{x} -8l36 42' for x in range(50, 250, 48)), '#04281488', 4
    )


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#3a0c30', '#e8582a', '#ffc86a') if free else ('#0c4a3a', '#4ab878', '#d8f8a0')))
    for _ in both_sides(pic, 960):
        pic.path('M0 160L240 200L420 300L470 520L560 960H0Z', pic.linear('#5a6a48 0, #14281c 1'))
        pic.path('M270 214L370 272L400 860H250Z', pic.linear('#e8fcff 0, #4ab8e8 .6, #ffffff 1'))
        cloud(pic, 320, 820, 220, '#ffffff')
        for x, y, turn in ((0, 60, 20), (120, -20, 50), (420, -40, 70), (0, 900, -40), (160, 980, -60)):
            with pic.at(x, y, 1.1, turn):
                frond(pic, '#3ac84a')
    hills(pic, 900, 20, '#0c4a24', 6)
    lights(pic, '#e8ff9a')


@machine.picture(6, 'Coconut', '#2ab8e8')
def coconut(pic):
    stroke(pic, 'M8 -10L26 -62L50 -70', '#ff5cc8', 7, 3)
    paint(pic, 'M-64 -12C-70 92 70 92 64 -12Z', '#8a4a1a')
    paint(pic, circle(0, -12, 64, 20), '#ffffff')
    pic.path(circle(0, -10, 48, 11), '#cfeeff')


@machine.picture(7, 'Pineapple', '#b03ae0')
def pineapple(pic):
    paint(pic, 'M-14 -20L-44 -56L-16 -48L0 -82L16 -48L44 -56L14 -20Z', '#3fc43a', 4)
    fruit = circle(0, 24, 42, 50)
    paint(pic, fruit, '#ffb81f')
    with pic.inside(fruit):
        pic.line(''.join(f'M{x} -30l100 110M{-x} -30l-100 110' for x in range(-130, 50, 26)), '#a8580b', 3)


@machine.picture(8, 'Hibiscus', '#18a878')
def hibiscus(pic):
    for _ in around(pic, 5):
        paint(pic, 'M0 0C-60 -50 -20 -76 0 -68C20 -76 60 -50 0 0Z', '#ff3a6a', 4)
    stroke(pic, 'M0 0L26 -24', '#ffe05a', 7, 3)


@machine.picture(9, 'Toucan', '#f08a28')
def toucan(pic):
    paint(pic, 'M-62 72C-80 -20 -60 -62 -22 -60C20 -56 14 20 4 72Z', FEATHERS)
    paint(pic, circle(-22, -6, 24, 40), '#fff4c0', 0)
    paint(pic, 'M-6 -50Q70 -62 78 6Q40 -16 -4 -10Z', '#7ae02a')
    pic.path('M54 -36Q74 -22 77 4L52 -8Z', '#f0263f')
    eye(pic, -26, -30, 10, '#35c8ff')


@machine.wild(10, '#1f9a3a')
def bananas(pic):
    for turn in (26, 0, -26):
        with pic.at(30, -56, 1, turn):
            paint(pic, 'M0 0C20 70 -20 118 -76 112C-36 90 -14 60 -12 0Z', '#ffdc2b', 4)


@machine.picture(11, 'Monkey', '#2a6ae0')
def monkey(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-56, 0, 20), '#ffc08a')
    paint(pic, circle(0, 0, 54, 58), '#a8601e')
    paint(pic, 'M0 -20C-50 -56 -50 10 -32 16C-46 62 46 62 32 16C50 10 50 -56 0 -20Z', '#ffd0a0', 0)
    face(pic, -4, 17, 7, 18)


@machine.hero
def gorilla(pic, roars=False):
    for _ in both_sides(pic):
        paint(pic, circle(-62, -14, 13, 17), HIDE, 4)
    paint(pic, 'M0 -92C34 -90 52 -62 60 -24C78 30 54 76 0 76S-78 30 -60 -24C-52 -62 -34 -90 0 -92Z', FUR)
    pic.path('M0 -86C20 -84 32 -64 36 -44Q0 -58 -36 -44C-32 -64 -20 -84 0 -86Z', lighter(FUR, 0.25))
    paint(pic, 'M0 -30C-58 -56 -56 4 -36 10C-62 78 62 78 36 10C56 4 58 -56 0 -30Z', HIDE, 2)
    for _ in both_sides(pic):
        eye(pic, -20, -8, 9, '#ffb020')
        paint(pic, 'M-42 -26Q-22 -36 2 -18L0 -10Q-22 -24 -42 -14Z', darker(FUR, 0.2), 3)
        pic.path(circle(-10, 14, 7, 5), INK)
    if not roars:
        return pic.line('M-24 38q24 8 48 -2', INK, 5)
    paint(pic, circle(0, 44, 28, 22), '#8a0a24', 4)
    pic.path('M-22 28l7 18l7 -22ZM22 28l-7 18l-7 -22Z', '#fff')


machine.bonus(13, '#e8481a', 'PRIZE', frequency=1, reels=())(gorilla)
machine.symbols[13].kind = 'normal'


def limb(pic, d, width=66):
    pic.line(d, INK, width + 10)
    pic.line(d, pic.linear(f'{lighter(FUR, .22)} 0, {FUR} .5, {darker(FUR, .35)} 1', -150, -40, -150, 220, True), width)


def figure(name, roars):
    @machine.extra(name, 400, 520)
    def whole(pic):
        """Leans on his fists, or beats his chest."""
        for _ in both_sides(pic):
            limb(pic, 'M-50 160L-66 212')
            paint(pic, box(-108, 204, 76, 34, 16), HIDE, 4)
        trunk = 'M0 -110C110 -116 168 -60 148 30C136 130 96 190 0 196S-136 130 -148 30C-168 -60 -110 -116 0 -110Z'
        paint(pic, trunk, FUR)
        paint(pic, 'M0 4C-96 -36 -104 66 -58 76C-62 166 62 166 58 76C104 66 96 -36 0 4Z', HIDE, 2)
        for _ in both_sides(pic):
            limb(pic, 'M-112 -30L-158 62L-74 52' if roars else 'M-116 -30L-158 76L-140 196', 72)
            fist = (-104, 28) if roars else (-174, 190)
            paint(pic, box(*fist, 64, 46, 18), HIDE, 4)
            pic.line(''.join(f'M{fist[0] + x} {fist[1] + 14}v20' for x in (18, 32, 46)), INK, 4)
            tufts = ''.join(f'M{x} {y}l5 18m9 -20l5 18' for x, y in ((-150, -22), (-166, 24), (-174, 70), (-100, 140)))
            pic.line(tufts, darker(FUR, 0.5), 5)
        pic.line('M0 26V140M-44 100Q0 114 44 100', '#5a5478', 5, opacity=0.6)
        with pic.at(0, -116, 1.36):
            gorilla(pic, roars)


figure('gorilla', False)
figure('gorilla_roars', True)


@machine.companion
def companion(pic):
    """The toucan keeps his bananas on the other side, on a stump."""
    paint(pic, 'M-96 120C-92 190 -112 214 -140 250H140C112 214 92 190 96 120Z', '#8a5a2c')
    pic.line('M-60 150L-72 240M-8 154V244M50 148L64 240', '#4a2a10', 6)
    paint(pic, circle(0, 120, 98, 24), '#e0b070')
    pic.line(circle(4, 120, 58, 13) + circle(8, 120, 24, 5), '#a8743a', 4)
    with pic.at(84, 96, 0.62, 14):
        bananas(pic)
    paint(pic, 'M34 40L84 158L50 166L8 84Z', darker(FEATHERS, 0.25))
    for x in (-26, 10):
        stroke(pic, f'M{x} 92V116M{x - 16} 118H{x + 12}', '#f08a28', 9, 3)
    paint(pic, 'M-22 -152C46 -166 84 -96 82 -16C80 60 44 102 -8 102C-58 102 -78 54 -74 -14C-74 -92 -66 -144 -22 -152Z', FEATHERS)
    paint(pic, circle(-34, -62, 40, 62), '#fff4c0', 0)
    paint(pic, 'M34 -50C94 -30 96 50 40 86C8 48 4 -10 34 -50Z', lighter(FEATHERS, 0.18), 4)
    paint(pic, 'M-52 -138Q-176 -156 -184 -32Q-122 -74 -50 -66Z', '#7ae02a')
    pic.path('M-148 -126Q-180 -96 -183 -36L-134 -62Z', '#f0263f')
    pic.line('M-58 -98Q-120 -112 -172 -66', INK, 4, opacity=0.5)
    eye(pic, -26, -104, 17, '#35c8ff')


@machine.extra('ledge', 460, 340)
def ledge(pic):
    """He sits on it. Its foot is seen on a tablet only."""
    rock = [(-196, -120), (196, -120), (178, 10), (204, 190), (-210, 190), (-172, 20)]
    paint(pic, rounded(rock, 24), '#6a7056')
    pic.line('M-110 -60L-84 10L-120 90M60 -50L96 30L70 120M-20 20L10 70', '#2a3426', 6)
    edge = 'Q196 -70 164 -88Q130 -50 92 -84Q50 -52 12 -86Q-34 -46 -76 -84Q-118 -54 -150 -88Q-196 -72 -214 -112Z'
    paint(pic, 'M-214 -112Q-214 -148 -170 -146H170Q214 -148 214 -112' + edge, '#4ab83a')
    pic.line('M-172 -130H150', '#c8f08a', 7, opacity=0.7)


@machine.extra('belt', 1180, 128)
def belt(pic):
    paint(pic, box(-580, -52, 1160, 104, 26), '#3a2410')
    for y in (-51, 51):
        stroke(pic, f'M-566 {y}H566', '#b8c84a', 12, 4)
        pic.line(f'M-500 {y}H566', '#4a5a14', 12, stroke_dasharray='4 104', stroke_linecap='butt')


@machine.extra('crate', 204, 98)
def crate(pic):
    paint(pic, box(-94, -42, 188, 84, 16), '#b8702a', 4)
    pic.line('M-88 -16H88M-88 16H88', '#5a2a0a66', 3)


@machine.extra('big_prize', 260, 160)
def big_prize(pic):
    edge = box(-106, -54, 212, 108, 20)
    pic.line(edge, '#ffd82b', 30, opacity=0.3)
    stroke(pic, edge, '#ffc22b', 10, 3)
    paint(pic, 'M-24 56H24L0 76Z', 'gold', 3)


@machine.extra('flames', 1280, 782)
def flames(pic):
    edge = box(-526, -292, 1052, 584, 30)
    for width, colour, opacity in ((90, '#ff3a10', 0.3), (54, '#ff7a10', 0.7), (20, '#ffe05a', 1)):
        pic.line(edge, colour, width, opacity=opacity)
    for x, y in [(x, 296) for x in range(-510, 511, 60)] + [(x, y) for x in (-530, 530) for y in range(-271, 301, 66)]:
        pic.path(f'M{x - 24} {y}q-6 -34 26 -70q-2 30 20 46q10 36 -46 24Z', pic.linear('#ffe05a 0, #ff5a10 1'))


def jackpot(name, colour):
    @machine.extra(name, 204, 98)
    def sign(pic):
        paint(pic, box(-94, -42, 188, 84, 16), colour, 4)
        words(pic, name.upper(), 0, -2, 30 * len(name), 48, '#ffffff', edge=7)


for each in (('mini', '#2fc84a'), ('minor', '#2f8bff'), ('major', '#b14bff'), ('grand', '#ff3048')):
    jackpot(*each)

"""The screens around the play: settings, prompts, adverts, VIP ranks, invitations and the profile."""
import avatars
import people
from draw import INK, box, circle, picture, polygon, rounded
from things import coin, gem, glory, gold_star

# --- Frames: each of these places has a colour of its own ------------------------------------------------------------

CLOTHS = {
    'teal': '#27b5c4 0, #12809c .16, #0c5a7d .6, #083a5c 1',
    'blue': '#4a8df5 0, #2357c9 .16, #173a9c .6, #0e2268 1',
    'green': '#46c470 0, #1c9150 .16, #116b42 .6, #094630 1',
    'wine': '#e84a68 0, #b01e4c .16, #82123f .6, #530a30 1',
    'night': '#8a5ad8 0, #56319e .16, #371c72 .6, #200e4a 1',
}


def frame(pic, cloth):
    pic.path(box(2, 2, 596, 396, 56), '#1a0433')
    pic.path(box(6, 6, 588, 388, 52), pic.linear('#fff6bf 0, #ffd34a .12, #ffb121 .5, #d9720d .9, #a8500b 1'))
    pic.path(box(12, 12, 576, 376, 46), pic.linear('#c4670c 0, #e08a14 .3, #ffcf45 .85, #fff3b5 1'))
    pic.path(box(17, 17, 566, 366, 41), '#1d0440')
    pic.path(box(20, 20, 560, 360, 38), pic.linear(CLOTHS[cloth]))
    glory(pic, 300, 200, 478, 278, CLOTHS[cloth].split()[0])
    pic.path(box(22, 22, 556, 356, 36), 'none', stroke=pic.linear('#fff/.7 0, #fff/.15 .2, #fff/.1 1'), stroke_width=3)
    for x in (27, 573):
        for y in (27, 373):
            gold_star(pic, x, y, 32, ink=4)


for name in CLOTHS:
    picture(f'Services/frame_{name}', 600, 400, (60, 60, 60, 60), name)(frame)


@picture('Services/well', 200, 120, (32, 32, 32, 32))
def well(pic):
    pic.path(box(2, 2, 196, 116, 28), '#07021c', opacity=0.42)
    pic.path(box(2, 2, 196, 116, 28), 'none', stroke=pic.linear('#000/.45 0, #fff/.3 1'), stroke_width=3)


# --- Signs -----------------------------------------------------------------------------------------------------------


@picture('Services/music', 160, 160)
def music(pic):
    notes = 'M56 34L132 18V108H118V52L70 62V124H56Z' + circle(46, 124, 24, 19) + circle(108, 108, 24, 19)
    pic.solid(notes, 'gold', 6, 0)
    for x, y in ((38, 117), (100, 101)):
        pic.path(circle(x, y, 9, 5), '#fff', opacity=0.7)


@picture('Services/speaker', 160, 160)
def speaker(pic):
    pic.solid(rounded([(14, 58), (44, 58), (86, 22), (86, 138), (44, 102), (14, 102)], 9), 'gold', 6, 3)
    for wave in ('M106 58Q120 80 106 102', 'M124 38Q156 80 124 122'):
        pic.line(wave, INK, 21)
        pic.line(wave, '#8fe6ff', 10)


@picture('Services/slash', 160, 160)
def slash(pic):
    pic.line('M28 28L132 132', INK, 28)
    pic.line('M28 28L132 132', '#ff4a55', 16)


@picture('Services/pencil', 100, 100)
def pencil(pic):
    with pic.at(50, 50, 1, 45):
        pic.solid(rounded([(-13, -48), (13, -48), (13, 24), (0, 50), (-13, 24)], 4), 'gold', 5, 2)
        pic.path(box(-13, -48, 26, 16, 4), 'pink')
        pic.path(polygon([(-12, 24), (12, 24), (0, 48)]), '#fff4dc')
        pic.path(polygon([(-5, 38), (5, 38), (0, 49)]), INK)


def tick(pic, d, width):
    pic.line(d, INK, width + 14)
    pic.line(d, '#fff', width)


@picture('Services/shield', 300, 320)
def shield(pic):
    pic.glow(150, 160, 150, '#9fe4ff', 0.6)
    outer = 'M150 18Q204 52 268 52C272 180 238 256 150 302C62 256 28 180 32 52Q96 52 150 18Z'
    inner = 'M150 46Q194 72 244 75C242 176 216 236 150 274C84 236 58 176 56 75Q106 72 150 46Z'
    pic.solid(outer, 'gold', 7, 4)
    pic.solid(inner, 'blue', 3, 4)
    pic.gloss(inner, 150, 70, 110, 62, 0.6)
    tick(pic, 'M104 160L138 196L200 120', 24)
    pic.twinkle(246, 62, 24)


@picture('packages/PREMIUM_SUPPORT/host', 400, 400)
def host(pic):
    """The one who answers, day and night."""
    skin, hair = '#c98556', pic.linear('#6a4a8a 0, #2a1848 .6, #160a2c 1')
    with people.portrait(pic, '#ffe9b0 0, #ffab3c .6, #c2461a 1'), pic.at(0, -10, 0.78):
        pic.solid('M0 -126C86 -128 122 -70 112 -6C134 30 124 96 92 116C64 132 -64 132 -92 116C-124 96 -134 30 -112 -6C-122 -70 -86 -128 0 -126Z', hair, 7, 4)
        pic.solid('M-158 256C-158 176 -116 138 -44 116H44C116 138 158 176 158 256Z', 'purple', 7, 4)
        pic.solid('M-44 112Q0 150 44 112L60 124Q34 176 0 210Q-34 176 -60 124Z', 'pearl', 5, 0)
        people.neck(pic, skin)
        people.head(pic, skin, '#7a4a1c', '#2a1848', True)
        people.smile(pic, '#d8285c')
        pic.solid('M-84 8C-108 -70 -62 -116 0 -116C62 -116 108 -70 84 8C78 -34 58 -62 6 -82C-50 -62 -76 -34 -84 8Z', hair, 5, 3)
        pic.line('M-64 -66Q-40 -96 -8 -100M30 -98Q54 -90 68 -66', '#b08ae0', 6, opacity=0.7)
        for line, width in (('M-98 8C-108 -164 108 -164 98 8', 15), ('M98 36Q96 84 46 82', 7)):
            pic.line(line, INK, width + 12)
            pic.line(line, 'gold', width)
        for x in (-118, 82):
            pic.solid(box(x, -14, 36, 62, 16), 'pink', 6, 3)
        pic.solid(box(22, 70, 34, 22, 11), 'gold', 5, 2)


@picture('packages/SAVE_PROGRESSION_POPUP/safe', 360, 340)
def safe(pic):
    pic.glow(180, 170, 170, strength=0.7)
    for x in (74, 238):
        pic.solid(box(x, 276, 48, 34, 10), 'steel_deep', 6, 2)
    pic.solid(box(50, 36, 260, 252, 34), 'steel', 7, 4)
    pic.solid(box(76, 62, 208, 200, 20), 'blue_deep', 4, 3)
    with pic.at(180, 162):
        for turn in (0, 60, 120):
            with pic.at(0, 0, 1, turn):
                pic.solid(box(-76, -8, 152, 16, 8), 'gold', 4, 2)
    coin(pic, 180, 160, 48)
    for x, y, r in ((46, 286, 34), (96, 304, 26), (312, 290, 34)):
        coin(pic, x, y, r)
    pic.twinkle(296, 48, 26)


@picture('Services/television', 420, 380)
def television(pic):
    for aerial, (x, y) in (('M210 84L146 24', (146, 24)), ('M210 84L282 20', (282, 20))):
        pic.line(aerial, INK, 18)
        pic.line(aerial, '#dcd3f2', 7)
        pic.solid(circle(x, y, 12), 'pink', 5, 2)
    for x in (86, 290):
        pic.solid(box(x, 326, 44, 36, 12), 'gold_deep', 6, 2)
    pic.solid(box(26, 76, 368, 264, 52), 'gold', 8, 5)
    screen = box(52, 102, 262, 212, 38)
    pic.solid(screen, pic.radial('#8fe6ff 0, #2b8cf0 .6, #1450b8 1'), 5, 3)
    pic.gloss(screen, 170, 110, 150, 62, 0.6)
    pic.solid(rounded([(146, 150), (246, 208), (146, 266)], 16), 'pearl', 6, 3)
    for y in (136, 190):
        pic.solid(circle(354, y, 17), 'red', 4, 3)
    pic.line('M338 240H370M338 262H370M338 284H370', '#a8500b', 8)
    coin(pic, 46, 326, 38)
    coin(pic, 378, 334, 32)
    pic.twinkle(376, 84, 26)


# --- VIP -------------------------------------------------------------------------------------------------------------


def rank_row(pic, face, edge):
    pic.path(box(3, 3, 294, 94, 24), pic.linear(face), stroke=edge, stroke_width=4)
    pic.path(box(10, 8, 280, 38, 18), '#fff', opacity=0.07)


picture('packages/VIP/row_own', 300, 100, (30, 30, 30, 30), '#c9821a 0, #7d3f0a 1', '#ffe58a')(rank_row)
picture('packages/VIP/row_other', 300, 100, (30, 30, 30, 30), '#4a3870 0, #2c2048 1', '#6a559a')(rank_row)


@picture('packages/VIP/leather', 1000, 720)
def leather(pic):
    """Grey, so that each rank can tint it."""
    cushion = box(4, 4, 992, 712, 70)
    pic.path(cushion, pic.radial('#fff 0, #b4b4b4 .55, #5c5c5c 1', 0.5, 0.35, 0.75))
    with pic.inside(cushion):
        seams = ''.join(f'M{x} 0l720 720M{x + 720} 0l-720 720' for x in range(-700, 1001, 120))
        pic.line(seams, '#000', 5, opacity=0.28)
        pic.line(seams, '#fff', 2, opacity=0.25, transform='translate(0 4)')
        studs = ''.join(
            circle(20 + column * 120 + row % 2 * 60, row * 60, 7) for row in range(13) for column in range(9)
        )
        pic.path(studs, '#e6e6e6', stroke='#333', stroke_width=2)


@picture('packages/VIP/neon', 400, 400, (110, 110, 110, 110))
def neon(pic):
    tube = box(30, 30, 340, 340, 70)
    for width, opacity in ((56, 0.1), (42, 0.16), (30, 0.25)):
        pic.line(tube, '#fff', width, opacity=opacity)
    pic.line(tube, '#444', 22)
    pic.line(tube, '#ddd', 16)
    pic.line(tube, '#fff', 7)


@picture('packages/VIP/band', 200, 120, (50, 50, 50, 50))
def band(pic):
    pic.path(box(4, 4, 192, 112, 44), pic.linear('#999 0, #444 1'), stroke='#fff', stroke_width=5)


# --- Faces -----------------------------------------------------------------------------------------------------------

PROFILE = 'packages/AVATARSELECTIONANDUSERPROFILE/'


def face_frame(pic, metal, stones):
    """Of the same measures as the frame of the VIP faces."""
    for width, paint in ((20, INK), (13, metal)):
        pic.path(box(12, 32, 216, 216, 42), 'none', stroke=paint, stroke_width=width)
    for x in (24, 216)[: 2 if stones else 0]:
        gem(pic, x, 236, 28, stones)


for level, looks in enumerate((('steel', None), ('gold', None), ('gold', 'blue')), 1):
    picture(f'{PROFILE}frame_{level}', 240, 260, None, *looks)(face_frame)


def vip_face(pic, animal, stone):
    animal(pic)
    gem(pic, 100, 174, 34, stone)
    for x, y, size in ((24, 28, 18), (176, 40, 14), (180, 146, 16), (20, 132, 12)):
        pic.twinkle(x, y, size)


for rank, animal, stone in (
    (1, avatars.rabbit, 'pink'),
    (2, avatars.cat, 'green'),
    (3, avatars.fox, 'green'),
    (4, avatars.bear, 'blue'),
    (5, avatars.frog, 'blue'),
    (6, avatars.penguin, 'pink'),
    (7, avatars.panda, 'red'),
    (8, avatars.lion, 'red'),
):
    picture(f'Avatars/vip{rank}', 200, 200, None, animal, stone)(vip_face)

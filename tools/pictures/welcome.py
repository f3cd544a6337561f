"""A new player's first minutes: the two hosts, the greeting, and the boards of the welcome missions."""
import icons
from avatars import cheeks, eyes, mirrored, suit
from draw import INK, box, circle, picture, rounded
from rewards import framed, placed, scatter, title
from things import gem, gold_star

LAGOON = '#35d6c4 0, #0e8aa6 .45, #0a3d73 1'
SKIN = '#ffe6cc 0, #ffd0a6 .6, #f2ab7c 1'


def face(pic):
    pic.solid(box(86, 132, 28, 34, 12), '#eaa070', 4, 0)
    mirrored(pic, lambda: pic.solid(circle(52, 102, 8, 11), '#f7bd90', 4, 0))
    pic.solid('M100 36C134 36 148 62 148 94C148 128 124 150 100 150C76 150 52 128 52 94C52 62 66 36 100 36Z', pic.linear(SKIN), 4, 2)
    mirrored(pic, lambda: pic.path(circle(80, 97, 12.5, 13), '#fff'))
    eyes(pic, 98, 20, 8.5)
    cheeks(pic, 118, 32)
    mirrored(pic, lambda: pic.line('M69 80Q79 73 90 79', '#6b2a10', 3.5))
    pic.line('M96 114Q100 118 104 114', '#c9784a', 2.5)
    pic.path('M84 124Q100 129 116 124Q112 141 100 141Q88 141 84 124Z', '#a3123f', stroke=INK, stroke_width=2.5, stroke_linejoin='round')
    pic.path('M87 126Q100 130 113 126L111 131Q100 134 89 131Z', '#fff')


def bust(pic, draw):
    """A host in a round gold frame."""
    pic.solid(circle(150, 150, 140), 'gold', 6, 4)
    pic.path(circle(150, 150, 124), pic.radial('#ffd9f5 0, #ff6fd0 .6, #a3148c 1'), stroke=INK, stroke_width=4)
    with pic.inside(circle(150, 150, 122)), pic.at(20, 18, 1.3):
        draw()


@picture('Welcome/anna', 300, 300)
def anna(pic):
    hair = pic.linear('#ffb04a 0, #e0621a .5, #9c3210 1')

    def draw():
        pic.solid('M100 18C156 18 170 70 164 112C176 140 172 172 140 176H60C28 172 24 140 36 112C30 70 44 18 100 18Z', hair, 5, 3)
        pic.solid('M40 214C40 172 66 158 100 158C134 158 160 172 160 214Z', 'green', 5, 3)
        pic.path('M78 160Q100 192 122 160Z', '#f7bd90', stroke=INK, stroke_width=3)
        face(pic)
        pic.solid('M48 96C40 44 70 24 102 24C140 24 160 52 152 96C146 74 134 60 120 52C104 68 70 64 48 96Z', hair, 4, 2)
        mirrored(pic, lambda: pic.line('M68 92L62 87', INK, 3))
        mirrored(pic, lambda: pic.solid(circle(51, 120, 6), 'gold', 2.5, 0))
        gold_star(pic, 138, 46, 17, ink=3)

    bust(pic, draw)


@picture('Welcome/marco', 300, 300)
def marco(pic):
    def draw():
        suit(pic, 'blue')
        face(pic)
        pic.solid('M50 92C36 50 56 30 78 28C92 12 150 16 152 52C158 64 154 80 150 92C144 76 140 66 134 60C110 70 84 66 68 58C60 66 54 78 50 92Z', pic.linear('#6b4a3a 0, #2e1a1c 1'), 4, 2)

    bust(pic, draw)


@picture('Welcome/greeting', 1300, 900)
def greeting(pic):
    framed(pic, 40, 150, 1220, 700, LAGOON)
    pic.glow(650, 400, 380, ry=260)
    placed(pic, icons.chest, 220, 650, 430, 400)
    scatter(pic, [(390, 480, 46), (310, 390, 34), (440, 330, 28), (910, 480, 46), (990, 380, 36), (860, 320, 26)])
    gem(pic, 200, 470, 44)
    gem(pic, 1100, 470, 44, 'red')
    pic.solid(box(190, 660, 920, 150, 75), pic.linear('#06224a 0, #0c4a7c 1'), 6, 4, 'gold_back')
    title(pic, 'WELCOME!', 170, 650, 190, 26)
    for x, y, size in ((250, 290, 26), (1060, 280, 30), (770, 290, 22)):
        pic.twinkle(x, y, size)


@picture('Welcome/completed', 1160, 800)
def completed(pic):
    framed(pic, 30, 100, 1100, 670, LAGOON)
    pic.solid(box(420, 450, 640, 150, 75), pic.linear('#06224a 0, #0c4a7c 1'), 6, 4, 'gold_back')
    title(pic, 'MISSION COMPLETE', 96, 580, 130, 16)


@picture('Welcome/panel', 264, 560)
def panel(pic):
    framed(pic, 10, 10, 244, 540, LAGOON, 44, False)


@picture('Welcome/bubble', 520, 190)
def bubble(pic):
    outline = rounded([(50, 10), (510, 10), (510, 180), (50, 180), (50, 110), (8, 80), (50, 66)], [36, 36, 36, 36, 0, 3, 0])
    pic.solid(outline, 'pearl', 5, 0)

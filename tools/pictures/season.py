"""The season pass: a throne room in royal blue, crimson for what belongs to the pass."""
import icons
from draw import INK, box, circle, picture, polygon, rounded, star
from rewards import framed, placed, scatter, title
from things import crown, gem

HERE = 'packages/MISSIONS_ROYALE/'
ROYAL = '#3f7dff 0, #1b3fb8 .45, #0d1660 1'
BLUE = '#3a74e8 0, #1a3aa8 .6, #142a80 1'
CRIMSON = '#e8385a 0, #a8103c .6, #780a34 1'
NIGHT = '#0a1148/.88 0, #0a0c38/.88 1'


def banner(pic, x, y, width, height):
    cloth = polygon([(x, y), (x + width, y), (x + width, y + height), (x + width / 2, y + height - width * 0.35), (x, y + height)])
    pic.solid(cloth, pic.linear(CRIMSON), 5, 7, 'gold')
    crown(pic, x + width / 2, y + height * 0.5, width * 0.3, 4)


def hall(pic, walls, carpet):
    pic.path(box(0, 0, 2560, 1440), pic.radial(walls, 0.5, 0.25, 0.8))
    for x in range(160, 2560, 320):
        window = f'M{x - 90} 1080V480Q{x - 90} 330 {x} 250Q{x + 90} 330 {x + 90} 480V1080Z'
        pic.path(window, pic.linear('#8fd8ff/.4 0, #6a5cff/.1 1'), stroke='#0d1660', stroke_width=12)
        pic.line(f'M{x} 260V1080M{x - 90} 520H{x + 90}M{x - 90} 800H{x + 90}', '#0d1660', 7)
        pic.path(box(x + 130, 0, 60, 1160), pic.linear('#101c70 0, #3558d0 .4, #101c70 1', 0, 0, 1, 0))
    pic.path(box(0, 1150, 2560, 290), pic.linear('#1a1f78 0, #090a34 1'))
    pic.path(polygon([(1000, 1150), (1560, 1150), (1800, 1440), (760, 1440)]), pic.linear(carpet), stroke='#ffb91f', stroke_width=10)
    for x in (90, 2290):
        banner(pic, x, -10, 180, 760)


@picture(HERE + 'Season/band', 400, 156)
def band(pic):
    """Behind the head of the screen, as long as that."""
    pic.path(box(0, 0, 400, 146), pic.linear('#090a34/.95 0, #101a66/.9 1'))
    pic.solid(box(-20, 140, 440, 10), 'gold', 3, 0)


picture(HERE + 'Season/hall', 2560, 1440, None, ROYAL, CRIMSON)(hall)
picture('Desk/season_hall', 2560, 1440, None, '#2fd0a0 0, #0f7a70 .55, #063a48 1', '#c070ff 0, #6a22b8 1')(hall)

@picture(HERE + 'Season/logo', 500, 250)
def logo(pic):
    pic.glow(250, 110, 240, ry=120)
    crown(pic, 250, 58, 52)
    title(pic, 'MISSIONS', 66, 250, 150, 0)
    title(pic, 'ROYALE', 88, 250, 228, 0)


def plate(pic, colours, edge):
    pic.solid(box(5, 5, pic.width - 10, pic.height - 10, 28), edge, 4, 2)
    inner = box(12, 12, pic.width - 24, pic.height - 24, 22)
    pic.path(inner, pic.linear(colours), stroke=INK, stroke_width=2.5)
    pic.path(box(18, 16, pic.width - 36, 20, 10), pic.linear('#fff/.28 0, #fff/0 1'))


for name, colours, edge in (
    ('Season/plate_free', BLUE, 'steel'),
    ('Season/plate_pass', CRIMSON, 'gold'),
    ('Season/plate_own', '#3ccf6a 0, #128a48 .6, #0b6238 1', 'gold'),
    ('MissionPanel_GameplayWidget', BLUE, 'steel'),
    ('MissionPanel_Premium_GameplayWidget', CRIMSON, 'gold'),
):
    picture(HERE + name, 160, 160, (44, 44, 44, 44), colours, edge)(plate)


@picture(HERE + 'Season/well', 120, 120, (36, 36, 36, 36))
def well(pic):
    pic.path(box(3, 3, 114, 114, 26), pic.linear(NIGHT), stroke='#6f8cf0', stroke_width=3, stroke_opacity=0.6)


@picture(HERE + 'Season/shield', 100, 110)
def shield(pic):
    pic.solid('M50 8Q70 18 90 16V56Q90 88 50 103Q10 88 10 56V16Q30 18 50 8Z', 'gold', 5, 2)
    pic.path('M50 18Q66 25 81 25V56Q81 81 50 93Q19 81 19 56V25Q34 25 50 18Z', pic.linear(BLUE), stroke=INK, stroke_width=2)


@picture(HERE + 'Season/pass', 420, 280)
def pass_card(pic):
    with pic.at(210, 140, 1, -6):
        pic.solid(box(-185, -108, 370, 216, 26), 'gold', 6, 4)
        pic.path(box(-168, -91, 336, 182, 16), pic.radial(CRIMSON, 0.5, 0.3, 0.8), stroke=INK, stroke_width=3)
        crown(pic, 0, -32, 50, 5)
        title(pic, 'VORA PASS', 52, 0, 70, 0)
        for side in (-1, 1):
            gem(pic, side * 118, -30, 22)
    pic.twinkle(372, 36, 26)


@picture(HERE + 'Season/board', 1300, 900)
def board(pic):
    framed(pic, 30, 110, 1240, 760, ROYAL)
    banner(pic, 80, 120, 110, 260)
    banner(pic, 1110, 120, 110, 260)
    pic.glow(650, 90, 200, ry=100)
    crown(pic, 650, 86, 80)


@picture(HERE + 'Season/hoard', 420, 300)
def hoard(pic):
    pic.glow(210, 160, 210, ry=150)
    pic.path(star(210, 150, 146, 96, 14), '#ffe9a3', opacity=0.3)
    placed(pic, icons.chest, 220, 210, 180, 270)
    scatter(pic, [(70, 240, 32), (350, 240, 32), (44, 170, 20), (378, 166, 22)])
    crown(pic, 210, 52, 44, 5)


@picture(HERE + 'Season/swap', 100, 100)
def swap(pic):
    pic.solid(circle(50, 50, 43), 'blue', 5, 3)
    for turn in (0, 180):
        with pic.at(50, 50, 1, turn):
            pic.solid(rounded([(-24, -18), (6, -18), (6, -29), (28, -13), (6, 2), (6, -8), (-24, -8)], 2), '#fff', 2.5, 0)

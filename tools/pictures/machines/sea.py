"""What the machines that dive have in common: the sea from above and from below."""
from draw import box, circle, picture
from machines.brush import darker, rays
from machines.scenery import hills, lights, scattered


def sea_floor(pic, sand, *weeds):
    rays(pic, 960, -200, 1300, '#c8fff8', 22, 0.5)
    hills(pic, 760, 60, darker(sand, 0.6), 3, 2)
    for index, (x, y, size) in enumerate(scattered(44, 840, 940, 6)):
        step = round(50 + 70 * size)
        pic.line(f'M{x} {y}q-34 {-step // 2} 0 {-step}t0 {-step}t0 {-step}', weeds[index % len(weeds)], 10 + 14 * size)
    hills(pic, 890, 22, sand)
    lights(pic, '#d8ffff', 60, 18)


# Its surface is 700 above its middle.
@picture('Machines/water', 1500, 750)
def water(pic):
    pic.soft = True
    surface = 'M0 25' + 'q25 -12 50 0t50 0' * 15
    pic.path(surface + 'V750H0Z', pic.linear('#2ad0f0/.75 0, #0a5ac0/.8 .12, #06307a/.8 1'))
    pic.line(surface, '#e8ffff', 5)


@picture('Machines/bubble', 64, 64)
def bubble(pic):
    pic.path(circle(32, 32, 28), pic.radial('#d8ffff/.05 .5, #d8ffff/.6 1'), stroke='#f0ffff', stroke_width=2)
    pic.path(box(17, 16, 13, 9, 5), '#fff')

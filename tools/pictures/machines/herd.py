"""What the machines with herds share: the best symbol, and its picture as high as a reel."""
from draw import INK, box
from machines.brush import darker, lighter, paint, rays, words


def herd(machine, name, colour):
    """Marks a function as the one that draws the animal's head."""

    def mark(head):
        @machine.extra('spread', 236, 624)
        def spread(pic):
            paint(pic, box(-112, -306, 224, 612, 26), machine.metal)
            inner = box(-102, -296, 204, 592, 18)
            pic.path(
                inner,
                pic.linear(f'{darker(colour)} 0, {lighter(colour, .4)} .5, {darker(colour)} 1'),
                stroke=INK,
                stroke_width=3,
            )
            with pic.inside(inner):
                rays(pic, 0, 20, 340, '#fff', 14, 0.7)
                for x, y, size in ((-46, -222, 0.6), (46, -186, 0.7), (-30, -104, 0.85), (0, 60, 1.32)):
                    with pic.at(x, y, size):
                        head(pic)
            words(pic, name.upper(), 0, 236, 184, 52, machine.accent, machine.metal, edge=9)

        machine.hero(head)
        return machine.picture(12, name, colour, frequency=7)(head)

    return mark

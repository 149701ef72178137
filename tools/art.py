"""Draws the pictures of products: objects in isometric view, lit from the top left, with a dark outline.

Shapes have coordinates in a small world: x runs down to the right, y down to the left, z up; the picture's middle is the
origin. Sizes are pixels of the picture. Draw from the back to the front.

    with Picture("Salary") as p:
        p.shadow(56)
        p.box(-20, -14, 0, 40, 28, 12, CASH)
"""
import math
import pathlib
import sys

INK = "#12181D"
SPRITES = pathlib.Path(__file__).parent.parent / "assets/ui/sprites"

# A material: top, left and right side, and the light on its edge.
WOOD = ("#C98A4B", "#9A6331", "#784A22", "#F0BE83")
OLIVE = ("#8B9A52", "#5F6E34", "#4A5728", "#C3D084")
STEEL = ("#9FB0BC", "#6C7D8A", "#4F5E69", "#DCE7EE")
DARK = ("#56646F", "#37434C", "#262F36", "#93A3AF")
GOLD = ("#FFE584", "#E59A1C", "#B9690C", "#FFF8D6")
CASH = ("#8FD25C", "#4E9A35", "#367425", "#D6F5B4")
RED = ("#FF7A5C", "#CE3D2A", "#9B281B", "#FFC2AE")
BLUE = ("#7FD0FF", "#2F8FD6", "#1F67A6", "#D8F2FF")
PURPLE = ("#B98BFF", "#7443C4", "#512B94", "#E6D6FF")
WHITE = ("#FFFFFF", "#D5DDE2", "#AEB9C1", "#FFFFFF")
SKIN = ("#F4EFE2", "#D8CFB8", "#B3A98F", "#FFFFFF")


def flat(x, y, z=0):
    """Converts a position in the world to pixels of the picture."""
    return ((x - y) * 0.866, (x + y) * 0.5 - z)


class Picture:
    def __init__(self, name, width=170, height=130, ground=76):
        self.name, self.width, self.height, self.ground = name, width, height, ground
        self.parts, self.definitions = [], []

    def __enter__(self):
        return self

    def __exit__(self, kind, *_):
        if kind is None:
            text = (f'<!-- Drawn by tools/{pathlib.Path(sys.argv[0]).name}: change it there. -->\n'
                    f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width}" height="{self.height}">'
                    f'<defs>{"".join(self.definitions)}</defs>\n<g transform="translate({self.width / 2} {self.ground})">'
                    + "\n".join(self.parts) + "</g></svg>\n")
            (SPRITES / f"{self.name}.svg").write_text(text)

    def add(self, text):
        self.parts.append(text)

    # Flat shapes, in pixels of the picture.
    def polygon(self, points, fill, outline=0, stroke=INK):
        at = " ".join(f"{x:.1f},{y:.1f}" for x, y in points)
        line = f' stroke="{stroke}" stroke-width="{outline}" stroke-linejoin="round"' if outline else ""
        self.add(f'<polygon points="{at}" fill="{fill}"{line}/>')

    def ellipse(self, x, y, rx, ry, fill, outline=0, opacity=1):
        line = f' stroke="{INK}" stroke-width="{outline}"' if outline else ""
        clear = f' fill-opacity="{opacity}"' if opacity < 1 else ""
        self.add(f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="{fill}"{clear}{line}/>')

    def path(self, d, fill="none", stroke=INK, width=3):
        self.add(f'<path d="{d}" fill="{fill}" stroke="{stroke}" stroke-width="{width}" '
                 'stroke-linejoin="round" stroke-linecap="round"/>')

    def shadow(self, radius, x=0, y=6):
        self.ellipse(x, y, radius, radius * 0.34, "#000000", opacity=0.35)

    # Solid shapes in the world.
    def face(self, corners, fill):
        self.polygon([flat(*corner) for corner in corners], fill, 0.6, fill)

    def box(self, x, y, z, w, d, h, material, outline=6):
        top, left, right, light = material
        X, Y, Z = x + w, y + d, z + h
        self.polygon([flat(x, y, Z), flat(X, y, Z), flat(X, y, z), flat(X, Y, z), flat(x, Y, z), flat(x, Y, Z)],
                     INK, outline)
        self.face([(x, Y, Z), (X, Y, Z), (X, Y, z), (x, Y, z)], left)
        self.face([(X, y, Z), (X, Y, Z), (X, Y, z), (X, y, z)], right)
        self.face([(x, y, Z), (X, y, Z), (X, Y, Z), (x, Y, Z)], top)
        edge = min(2.2, w / 4, d / 4)
        self.face([(x + edge, Y - edge, Z), (X - edge, Y - edge, Z), (X - edge, Y - 2 * edge, Z),
                   (x + edge, Y - 2 * edge, Z)], light)

    def band(self, x, y, z, w, d, h, material, has_top=True):
        """Around a box: a strap, a paper strip, a fitting. Without an outline of its own."""
        top, left, right, _ = material
        X, Y, Z = x + w, y + d, z + h
        self.face([(x, Y, Z), (X, Y, Z), (X, Y, z), (x, Y, z)], left)
        self.face([(X, y, Z), (X, Y, Z), (X, Y, z), (X, y, z)], right)
        if has_top:
            self.face([(x, y, Z), (X, y, Z), (X, Y, Z), (x, Y, Z)], top)

    def cylinder(self, x, y, z, r, h, material, outline=3):
        """Upright: coins, cans, barrels."""
        top, left, right, light = material
        cx, cy = flat(x, y, z)
        rx, ry = r * 1.22, r * 0.7
        side = f"side{len(self.definitions)}"
        self.definitions.append(f'<linearGradient id="{side}"><stop stop-color="{left}"/><stop offset=".28" '
                                f'stop-color="{top}"/><stop offset=".6" stop-color="{left}"/><stop offset="1" '
                                f'stop-color="{right}"/></linearGradient>')
        self.path(f"M{cx - rx:.1f} {cy - h:.1f}v{h:.1f}a{rx:.1f} {ry:.1f} 0 0 0 {2 * rx:.1f} 0v{-h:.1f}z",
                  f"url(#{side})", INK, outline)
        self.ellipse(cx, cy - h, rx, ry, top, outline)
        self.ellipse(cx, cy - h, rx * 0.68, ry * 0.68, left, opacity=0.45)
        self.ellipse(cx - rx * 0.3, cy - h - ry * 0.3, rx * 0.28, ry * 0.2, light)

    def coins(self, x, y, count, r=13, z=0):
        for i in range(count):
            self.cylinder(x, y, z + i * 6, r, 6, GOLD, 2.6)

    def star(self, x, y, r, material=BLUE, outline=3):
        """Upright, facing the viewer."""
        top, left, right, light = material
        points = [(x + math.sin(i * math.pi / 5) * (r if i % 2 == 0 else r * 0.48),
                   y - math.cos(i * math.pi / 5) * (r if i % 2 == 0 else r * 0.48)) for i in range(10)]
        self.polygon(points, left, outline * 2)
        self.polygon(points, left)
        for i in range(0, 10, 2):
            self.polygon([(x, y), points[i], points[(i + 1) % 10]], right)
            self.polygon([(x, y), points[i], points[i - 1]], top)
        self.ellipse(x - r * 0.3, y - r * 0.32, r * 0.12, r * 0.08, light)

    def on_left(self, x, y, z, w, h):
        """Starts a group that lies on the left face of a box: draw in it as on paper, from its upper left corner."""
        px, py = flat(x, y, z + h)
        self.add(f'<g transform="matrix(0.866 0.5 0 1 {px:.1f} {py:.1f})">')

    def on_right(self, x, y, z, w, h):
        px, py = flat(x, y, z + h)
        self.add(f'<g transform="matrix(0.866 -0.5 0 1 {px:.1f} {py:.1f})">')

    def end(self):
        self.add("</g>")
